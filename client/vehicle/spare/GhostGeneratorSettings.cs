/*
 * Holds the authored choices for generating ghosts: a zone in one asset, and general switches with
 * a list of championship entries in another. Entries are looked up by the unique ID of their
 * championship. Each entry can carry its own driving style and keeps the results of its last
 * analysis, which AnalyzeGhosts builds from the races in the map catalog.
 */
using GhostGeneratorInternal;
using Zorvik.Brenik.Catalogs.MapElement;

/// <summary>The zone of the map whose ghosts are generated together.</summary>
public sealed class GhostGeneratorBatching : DataAsset
{
    [Authored]
    internal int _zoneId;

    public int ZoneId
    {
        get => _zoneId;
        set => _zoneId = value;
    }
}

/// <summary>Championships for which ghosts are generated, and the number and driving style of these ghosts.</summary>
public sealed class GhostGeneratorSettings : DataAsset
{
    /// <summary>
    /// Should hold one entry per championship: the lookups return the first match, so a second
    /// entry with the same ID has no effect on them.
    /// </summary>
    [Authored]
    internal List<ChampionshipSettings> _settings = [];

    [Authored]
    internal GhostGeneratorIpRanges? _ipRanges;

    /// <summary>
    /// Independent of the switch in each entry; IsChampionshipEnabled doesn't take it into account.
    /// </summary>
    [Authored]
    internal bool _isGeneratorEnabled;

    [Authored]
    internal bool _preview;

    [Authored]
    internal bool _writeMinMaxInCatalog = true;

    [Authored]
    internal bool _writeMinMaxInTextFile = true;

    /// <summary>Number of ghosts per race.</summary>
    [Authored]
    internal int _ghostCount = 100;

    [Authored]
    internal bool _useDummies = true;

    [Authored]
    internal GhostAISettings? _defaultAISettings;

    public List<ChampionshipSettings> Settings => _settings;
    public GhostGeneratorIpRanges? IpRanges => _ipRanges;
    public bool IsGeneratorEnabled => _isGeneratorEnabled;
    public bool Preview => _preview;
    public bool WriteMinMaxInCatalog => _writeMinMaxInCatalog;
    public bool WriteMinMaxInTextFile => _writeMinMaxInTextFile;
    public int GhostCount => _ghostCount;
    public bool UseDummies => _useDummies;
    public GhostAISettings? DefaultAISettings => _defaultAISettings;

    /// <summary>
    /// Also true for an entry that is disabled.
    /// </summary>
    public bool HasSettingsForChampionship(int uniqueID) => GetSettingsForChampionship(uniqueID) is not null;

    /// <summary>
    /// Null if the championship has no entry. The result is the stored entry itself, so a change to
    /// it changes these settings.
    /// </summary>
    public ChampionshipSettings? GetSettingsForChampionship(int uniqueID) => _settings.Find(own => own.ChampionshipUniqueId == uniqueID);

    /// <summary>
    /// A championship without an entry counts as disabled.
    /// </summary>
    public bool IsChampionshipEnabled(int uniqueID) => GetSettingsForChampionship(uniqueID) is { Enabled: true };

    [Storable]
    public sealed class ChampionshipSettings
    {
        /// <summary>
        /// The two dots lead back out of Assets, so the folder lies beside it. The path is relative
        /// and depends on the working directory.
        /// </summary>
        private const string StatsFolder = "Assets/../GhostsStats/";

        /// <summary>
        /// Stays -1 in an entry made with the parameterless constructor.
        /// </summary>
        [Authored]
        internal int _championshipUniqueId = -1;

        [Authored]
        internal string _championshipName = "";

        [Authored]
        internal bool _enabled = true;

        [Authored]
        internal GhostAISettings? _ghostAISettings;

        [Authored]
        internal List<GhostsResults> _ghostsAnalyzedResults = [];

        public ChampionshipSettings(int uniqueId, string name) => (_championshipUniqueId, _championshipName) = (uniqueId, name);

        private ChampionshipSettings() { }

        public int ChampionshipUniqueId => _championshipUniqueId;
        public string ChampionshipName => _championshipName;
        public bool Enabled
        {
            get => _enabled;
            set => _enabled = value;
        }

        /// <summary>Driving style in this championship. Null uses the common settings.</summary>
        public GhostAISettings? GhostAISettings
        {
            // Returns null as it is, without putting the common settings in its place; the reader
            // has to turn to DefaultAISettings.
            get => _ghostAISettings;
            set => _ghostAISettings = value;
        }

        /// <summary>Results of the exported ghosts for each race.</summary>
        public List<GhostsResults> GhostsAnalyzedResults
        {
            get => _ghostsAnalyzedResults;
            set => _ghostsAnalyzedResults = value;
        }

        /// <summary>
        /// Resets only the driving style. The switch and the analysed results stay.
        /// </summary>
        public void Clear() => _ghostAISettings = null;

        /// <summary>Compares the exported ghosts of each race with its range of times.</summary>
        public void AnalyzeGhosts(MapElementCatalog map)
        {
            var analyser = new GhostsAnalyser();
            // A new list keeps a repeated analysis from adding to the old results, and leaves a
            // list handed out earlier untouched.
            _ghostsAnalyzedResults = [];
            // An unknown championship has no races here and ends with an empty list. Races that
            // the catalog doesn't know or the analyser returns null for are skipped, so a position
            // in the results need not match that in RacesUIDs.
            foreach (int id in map.FindMapElementEvent(_championshipUniqueId)?.RacesUIDs ?? [])
                if (
                    map.FindMapElementRace(id) is { } race
                    && analyser.AnalyseGhosts(StatsFolder, _championshipUniqueId, id, race.ScoreMin, race.ScoreMax) is { } results
                )
                    _ghostsAnalyzedResults.Add(results);
        }
    }
}
