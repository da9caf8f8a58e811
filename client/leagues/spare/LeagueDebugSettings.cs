/// <summary>For developers: settings for simulated players of a league.</summary>
public sealed class LeagueDebugSettings : DataAsset
{
    [Authored]
    internal int _startPlayersIndex;

    /// <summary>
    /// A new asset begins with a start of 0 and this end; both are stored as given, independently
    /// of each other.
    /// </summary>
    [Authored]
    internal int _endPlayersIndex = 25;

    [Authored]
    internal string _playersName = "PlayerLeague";

    /// <summary>
    /// Null until a simulation is set, so readers have to expect that.
    /// </summary>
    [Authored]
    internal RaceSimulationData? _defaultRaceSimulationData;

    public int StartPlayersIndex
    {
        get => _startPlayersIndex;
        set => _startPlayersIndex = value;
    }

    public int EndPlayersIndex
    {
        get => _endPlayersIndex;
        set => _endPlayersIndex = value;
    }

    public string PlayersName
    {
        get => _playersName;
        set => _playersName = value;
    }

    /// <summary>
    /// Hands out the stored object itself, so changing its values changes these settings too. The
    /// copying constructor of RaceSimulationData gives one that can be changed apart.
    /// </summary>
    public RaceSimulationData? DefaultRaceSimulationData
    {
        get => _defaultRaceSimulationData;
        set => _defaultRaceSimulationData = value;
    }
}

/// <summary>The result of a simulated race.</summary>
[Storable]
public sealed class RaceSimulationData
{
    [Authored]
    internal int _wantedRank = 1;

    // In seconds.
    [Authored]
    internal float _bestTime = 1f;

    [Authored]
    internal float _deltaTime = 1f;

    /// <summary>
    /// Keeps the defaults of the fields: rank 1 and 1 for both times. It has to be declared,
    /// because C# adds no parameterless constructor to a class that has others.
    /// </summary>
    public RaceSimulationData() { }

    public RaceSimulationData(int wantedRank, float bestTime, float deltaTime) =>
        (_wantedRank, _bestTime, _deltaTime) = (wantedRank, bestTime, deltaTime);

    /// <summary>
    /// Takes over the three values, so later changes to either object don't reach the other.
    /// Passing null fails.
    /// </summary>
    public RaceSimulationData(RaceSimulationData other)
        : this(other._wantedRank, other._bestTime, other._deltaTime) { }

    public int WantedRank
    {
        get => _wantedRank;
        set => _wantedRank = value;
    }

    public float BestTime
    {
        get => _bestTime;
        set => _bestTime = value;
    }

    public float DeltaTime
    {
        get => _deltaTime;
        set => _deltaTime = value;
    }
}
