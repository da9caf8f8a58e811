using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Catalogs;

/// <summary>One season of the series. Tyres, teams, drivers and helmets are stored by ID, in the order in which they were added.</summary>
public sealed class KivoSeasonData : StoredRecord, IUnique
{
    private const int NoOrder = -1;

    [DtdSerializeField]
    internal int _uniqueID;

    [DtdSerializeField]
    internal bool _isVessa;

    [DtdSerializeField]
    internal int _year = -1;

    [DtdSerializeField]
    internal bool _useCustomPerformanceStatsBindings;

    [DtdSerializeField, ComparedIfSet]
    internal string _customPerformanceStatsBindingsId = "";

    [DtdSerializeField]
    internal Dictionary<int, KivoTire> _tires = [];

    [DtdSerializeField]
    internal Dictionary<int, KivoTeam> _teams = [];

    [DtdSerializeField]
    internal Dictionary<int, KivoPilot> _pilots = [];

    [DtdSerializeField]
    internal Dictionary<int, KivoHelmet> _helmets = [];

    [DtdSerializeField]
    internal List<int> _teamsOrder = [];

    public KivoSeasonData(int uniqueID) => _uniqueID = uniqueID;

    /// <summary>
    /// Copies a season's tyres, teams, drivers and helmets with new IDs. The year and the other settings keep their default values, and the order of
    /// the teams is fixed.
    /// </summary>
    /// <param name="uniqueIDs">The new IDs: first the season's, then those of its tyres, teams, drivers and helmets.</param>
    public KivoSeasonData(int[] uniqueIDs, KivoSeasonData source)
        : this(uniqueIDs[0])
    {
        _teamsOrder = [25609, 25608, 25610, 25611, 25612, 25613, 25614, 25615, 25616, 25617];
        int next = 1;
        foreach (KivoTire tire in source._tires.Values)
            _tires.Add(uniqueIDs[next], tire.Copy(uniqueIDs[next++]));
        foreach (KivoTeam team in source._teams.Values)
            _teams.Add(uniqueIDs[next], team.Copy(uniqueIDs[next++]));
        foreach (KivoPilot pilot in source._pilots.Values)
            _pilots.Add(uniqueIDs[next], pilot.Copy(uniqueIDs[next++]));
        foreach (KivoHelmet helmet in source._helmets.Values)
            _helmets.Add(uniqueIDs[next], helmet.Copy(uniqueIDs[next++]));
    }

    public int UniqueID => _uniqueID;

    /// <summary>Whether the season belongs to the feeder series.</summary>
    public bool IsVessa => _isVessa;
    public int Year => _year;
    public bool UseCustomPerformanceStatsBindings => _useCustomPerformanceStatsBindings;
    public string CustomPerformanceStatsBindingsId => _customPerformanceStatsBindingsId;
    public Dictionary<int, KivoTire> Tires => _tires;
    public Dictionary<int, KivoTeam> Teams => _teams;
    public Dictionary<int, KivoPilot> Pilots => _pilots;
    public Dictionary<int, KivoHelmet> Helmets => _helmets;

    /// <summary>The ids of the teams, in the order in which screens display them.</summary>
    public List<int> TeamsOrder => _teamsOrder;

    public KivoHelmet? GetHelmetByUID(int helmetId) => _helmets.FindValue(helmet => helmet.UniqueID == helmetId);

    /// <summary>
    /// Returns the position of the helmet's team in <see cref="TeamsOrder"/>, or -1 if the team is unknown. Helmets that no driver wears come last.
    /// </summary>
    public int GetTeamOrderForHelmetId(int helmetId)
    {
        if (_pilots.FindValue(pilot => pilot.HelmetUID == helmetId) is not { } wearer)
            return _teamsOrder.Count;
        return _teams.TryGetValue(wearer.TeamUID, out KivoTeam? team) ? _teamsOrder.IndexOf(team.UniqueID) : NoOrder;
    }

    /// <summary>Copies everything except the id.</summary>
    public void CopySeasonData(KivoSeasonData dataToCopy)
    {
        _isVessa = dataToCopy._isVessa;
        _year = dataToCopy._year;
        _useCustomPerformanceStatsBindings = dataToCopy._useCustomPerformanceStatsBindings;
        _customPerformanceStatsBindingsId = dataToCopy._customPerformanceStatsBindingsId;
        _tires = dataToCopy._tires.ToDictionary(static entry => entry.Key, static entry => entry.Value.Copy());
        _teams = dataToCopy._teams.ToDictionary(static entry => entry.Key, static entry => entry.Value.Copy());
        _pilots = dataToCopy._pilots.ToDictionary(static entry => entry.Key, static entry => entry.Value.Copy());
        _helmets = dataToCopy._helmets.ToDictionary(static entry => entry.Key, static entry => entry.Value.Copy());
        _teamsOrder = [.. dataToCopy._teamsOrder];
    }
}
