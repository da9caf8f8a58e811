using GhostGeneratorInternal;
using Zorvik.Brenik.Catalogs.MapElement;

/// <summary>The zone of the map whose ghosts are made in one go.</summary>
public sealed class GhostGeneratorBatching : DataAsset
{
    [Authored] internal int _zoneId;

    public int ZoneId { get => _zoneId; set => _zoneId = value; }
}

/// <summary>The championships for which ghosts are made, how many, and how their drivers drive.</summary>
public sealed class GhostGeneratorSettings : DataAsset
{
    [Authored] internal List<ChampionshipSettings> _settings = [];
    [Authored(Optional = true)] internal GhostGeneratorIpRanges? _ipRanges;
    [Authored] internal bool _isGeneratorEnabled;
    [Authored] internal bool _preview;
    [Authored] internal bool _writeMinMaxInCatalog = true;
    [Authored] internal bool _writeMinMaxInTextFile = true;

    /// <summary>How many ghosts are made for each race.</summary>
    [Authored] internal int _ghostCount = 100;
    [Authored] internal bool _useDummies = true;
    [Authored(Optional = true)] internal GhostAISettings? _defaultAISettings;

    public List<ChampionshipSettings> Settings => _settings;
    public GhostGeneratorIpRanges? IpRanges => _ipRanges;
    public bool IsGeneratorEnabled => _isGeneratorEnabled;
    public bool Preview => _preview;
    public bool WriteMinMaxInCatalog => _writeMinMaxInCatalog;
    public bool WriteMinMaxInTextFile => _writeMinMaxInTextFile;
    public int GhostCount => _ghostCount;
    public bool UseDummies => _useDummies;
    public GhostAISettings? DefaultAISettings => _defaultAISettings;

    public bool HasSettingsForChampionship(int uniqueID) => GetSettingsForChampionship(uniqueID) is not null;
    public ChampionshipSettings? GetSettingsForChampionship(int uniqueID) => _settings.Find(own => own.ChampionshipUniqueId == uniqueID);
    public bool IsChampionshipEnabled(int uniqueID) => GetSettingsForChampionship(uniqueID) is { Enabled: true };

    [Storable]
    public sealed class ChampionshipSettings
    {
        private const string StatsFolder = "Assets/../GhostsStats/";

        [Authored] internal int _championshipUniqueId = -1;
        [Authored] internal string _championshipName = "";
        [Authored] internal bool _enabled = true;
        [Authored(Optional = true)] internal GhostAISettings? _ghostAISettings;
        [Authored] internal List<GhostsResults> _ghostsAnalyzedResults = [];

        public ChampionshipSettings(int uniqueId, string name) => (_championshipUniqueId, _championshipName) = (uniqueId, name);

        private ChampionshipSettings()
        {
        }

        public int ChampionshipUniqueId => _championshipUniqueId;
        public string ChampionshipName => _championshipName;
        public bool Enabled { get => _enabled; set => _enabled = value; }

        /// <summary>How the championship's drivers drive; none for the settings that all championships have.</summary>
        public GhostAISettings? GhostAISettings { get => _ghostAISettings; set => _ghostAISettings = value; }

        /// <summary>How the ghosts of each race went that were exported.</summary>
        public List<GhostsResults> GhostsAnalyzedResults { get => _ghostsAnalyzedResults; set => _ghostsAnalyzedResults = value; }

        public void Clear() => _ghostAISettings = null;

        /// <summary>Compares the exported ghosts of each race with the times that count there.</summary>
        public void AnalyzeGhosts(MapElementCatalog map)
        {
            var analyser = new GhostsAnalyser();
            _ghostsAnalyzedResults = [];
            foreach (int id in map.FindMapElementEvent(_championshipUniqueId)?.RacesUIDs ?? [])
                if (map.FindMapElementRace(id) is { } race
                    && analyser.AnalyseGhosts(StatsFolder, _championshipUniqueId, id, race.ScoreMin, race.ScoreMax) is { } results)
                    _ghostsAnalyzedResults.Add(results);
        }
    }
}
