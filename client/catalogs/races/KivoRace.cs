/*
 * Describes a race for the race framework, through IRace, and as something that can be bought,
 * through IPurchasable. It refers to its track by ID, so the track itself must be looked up in
 * KivoRacesCatalog. The list properties hand out the stored lists, whereas ReturnCheckpointIndices
 * copies in both directions. This matters after Duplicate, whose copy starts out with the same
 * lists as the original.
 */
using Purchase;
using RaceData;
using Zorvik.AI;
using Zorvik.Catalogs;
using Zorvik.Kivo.Race;
using Zorvik.Race;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Catalogs;

/// <summary>A race outside the world map: its track, its mode, its rivals and its length.</summary>
public sealed class KivoRace(int uniqueID) : StoredRecord, IRace, IUnique, IPurchasable
{
    internal const float StandardRollingStartTime = 0.975f;

    /// <summary>
    /// Can't be readonly, because Duplicate changes it on the copy after the object has been
    /// created.
    /// </summary>
    [DtdSerializeField]
    internal int _uniqueID = uniqueID;

    [DtdSerializeField]
    internal string _name = "";

    /// <summary>
    /// Must equal the UniqueID of a track: KivoRacesCatalog.TryGetIdsFromLevelName matches races
    /// with tracks by this number.
    /// </summary>
    [DtdSerializeField, DtdFormerlySerializedAs("_trackID")]
    internal int _trackUID;

    [DtdSerializeField]
    internal KivoWeather _weather = KivoWeather.None;

    [DtdSerializeField]
    internal GameManager.DunvikGameModes _gameMode;

    [DtdSerializeField]
    internal SegmentType _segmentType = SegmentType.NoSegment;

    [DtdSerializeField]
    internal bool _allowRaceInBuild = true;

    [DtdSerializeField]
    internal PlayerStartRank _playerStartRank = new();

    [DtdSerializeField]
    internal List<int> _predefinedModelDescUIDs = [];

    [DtdSerializeField]
    internal bool _overrideVehicleProfiles;

    [DtdSerializeField]
    internal int _opponentsMinIP;

    [DtdSerializeField]
    internal int _opponentsMaxIP;

    [DtdSerializeField]
    internal int _suggestedIPOverride;

    [DtdSerializeField]
    internal float _bestScoreRatio;

    [DtdSerializeField]
    internal float _worstScoreRatio;

    [DtdSerializeField]
    internal int _opponentCount = 19;

    [DtdSerializeField]
    internal AiSetup? _aiSetup = new();

    [DtdSerializeField]
    internal int _checkpointCount;

    [DtdSerializeField]
    internal bool _autoPlaceCheckpoints = true; // Stored; nothing reads it.

    /// <summary>The climates that the race allows. If null, the track's own filter applies.</summary>
    [DtdSerializeField, ComparedIfSet]
    internal ClimateFilterSettings? _climateSettings;

    [DtdSerializeField]
    internal RaceModeDataParameters _currentRaceModeParameters = RaceDataPresets.Default;

    [DtdSerializeField]
    internal bool _dontLoop;

    [DtdSerializeField]
    internal int _lapCount;

    /// <summary>
    /// RollingStartTime returns the race's own value even while this is false, so callers must
    /// check the flag before they use the time.
    /// </summary>
    [DtdSerializeField]
    internal bool _overrideRollingStartTime;

    [DtdSerializeField]
    internal float _rollingStartTime = StandardRollingStartTime;

    [DtdSerializeField]
    internal List<float> _markerTimes = [];

    [DtdSerializeField]
    internal RouteMode _routeMode;

    [DtdSerializeField]
    internal List<int> _returnCheckpointIndices = [];

    [DtdSerializeField]
    internal bool _reverseTrack;

    public int UniqueID => _uniqueID;
    public string Name => _name;
    public int TrackUID => _trackUID;
    public KivoWeather Weather => _weather;
    public GameManager.DunvikGameModes GameMode => _gameMode;
    public SegmentType Segment => _segmentType;
    public bool AllowRaceInBuild => _allowRaceInBuild;
    public PlayerStartRank StartRank => _playerStartRank;
    public List<int> PredefinedModelDescUIDs => _predefinedModelDescUIDs;
    public bool OverrideVehicleProfiles => _overrideVehicleProfiles;
    public int OpponentsMinIP => _opponentsMinIP;
    public int OpponentsMaxIP => _opponentsMaxIP;
    public int SuggestedIPOverride => _suggestedIPOverride;
    public float BestScoreRatio => _bestScoreRatio;
    public float WorstScoreRatio => _worstScoreRatio;
    public int OpponentCount => _opponentCount;
    public bool AutoPlaceCheckpoints => _autoPlaceCheckpoints;

    /// <summary>Whether the race's rolling start time replaces the track's.</summary>
    public bool OverrideRollingStartTime => _overrideRollingStartTime;
    public float RollingStartTime => _rollingStartTime;

    public AiSetup? AiSetup
    {
        get => _aiSetup;
        set => _aiSetup = value;
    }

    public int CheckpointCount
    {
        get => _checkpointCount;
        set => _checkpointCount = value;
    }

    public ClimateFilterSettings? ClimateSettings
    {
        get => _climateSettings;
        set => _climateSettings = value;
    }

    public RaceModeDataParameters CurrentRaceModeParameters
    {
        get => _currentRaceModeParameters;
        set => _currentRaceModeParameters = value;
    }

    public bool DontLoop
    {
        get => _dontLoop;
        set => _dontLoop = value;
    }

    public int LapCount
    {
        get => _lapCount;
        set => _lapCount = value;
    }

    /// <summary>
    /// Getter and setter pass on the list itself. Code that keeps a list after assigning it here
    /// still changes the race when it adds a time.
    /// </summary>
    public List<float> MarkerTimes
    {
        get => _markerTimes;
        set => _markerTimes = value;
    }

    public RouteMode Mode
    {
        get => _routeMode;
        set => _routeMode = value;
    }

    public bool ReverseTrack
    {
        get => _reverseTrack;
        set => _reverseTrack = value;
    }

    /// <summary>A copy of the checkpoints at which the course turns back.</summary>
    public int[]? ReturnCheckpointIndices
    {
        // Builds a new array for each call and never returns null. To change the checkpoints, edit
        // the array and assign it back, because writing into it alone has no effect on the race.
        get => [.. _returnCheckpointIndices];
        // Null becomes an empty list, since the getter would throw when spreading a null field.
        // The new list also keeps later changes to the caller's array out of the race.
        set => _returnCheckpointIndices = [.. value ?? []];
    }

    /// <summary>Returns a copy with another ID. The copy and the original share their lists and settings.</summary>
    public KivoRace Duplicate(int uniqueID)
    {
        // Copies the fields only one level deep. Adding a time to the copy's MarkerTimes therefore
        // adds it to the original too, while assigning a new list to the property changes the copy
        // alone.
        var copy = (KivoRace)MemberwiseClone();
        // The clone is made without running the constructor and still has the old ID. The catalog
        // finds races by ID, so the copy needs its own.
        copy._uniqueID = uniqueID;
        return copy;
    }

    /// <summary>
    /// The modifier has no influence on the mode of these races; the parameter is there because
    /// IRace requires it.
    /// </summary>
    public GameManager.DunvikGameModes GetGameMode(RaceModeModifier modifier) => _gameMode;

    /// <summary>Always returns the same type, because these races are all on circuits.</summary>
    public RoadType GetRoadType() => RoadType.Circuit;

    /// <summary>
    /// This is the bare number without a prefix, so it identifies a race only together with
    /// GetPurchasableType.
    /// </summary>
    public string GetItemId() => $"{_uniqueID}";

    public string GetName() => _name;

    public PurchaseType GetPurchasableType() => PurchaseType.Race;

    public bool IsInstantRewards() => false;

    public ConsumableState GetConsumableState() => ConsumableState.BoughtOnce;

    public bool PlaceInInventory() => false;

    // The game doesn't call these methods.
    public void _SetWeather(KivoWeather weather) => _weather = weather;

    public void _SetOpponentCount(int opponentCount) => _opponentCount = opponentCount;

    public void _SetAllowRaceInBuildCount(bool allowRaceInBuild) => _allowRaceInBuild = allowRaceInBuild;

    public void _SetPlayerStartRank(PlayerStartRank playerStartRank) => _playerStartRank = playerStartRank;
}
