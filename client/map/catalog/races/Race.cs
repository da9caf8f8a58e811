/*
 * Stores the settings of one race and hands them out through properties, most of which read or
 * write a field directly. Values that a mode can override, such as laps, opponents, AI setup and
 * instant reward, are instead read through Read or TryGetOverride, which put an entry of
 * _currentOverrides before the stored field. Lists and nested objects are passed by reference,
 * except for ReturnCheckpointIndices, and a race made by Duplicate shares them with its source.
 * Road type and needed races are looked up in MapElementCatalog.Current when asked for, with a
 * fallback while no catalog is loaded.
 */
using RaceData;
using Zorvik.AI;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Catalogs;
using Zorvik.Races;
using Zorvik.Serialization;
using ClimateFilterSettings = Zorvik.Race.ClimateFilterSettings;
using PlayerPosition = Zorvik.Kivo.Race.PlayerStartRank.PlayerPosition;

namespace Zorvik.Brenik.Catalogs;

/// <summary>A race that starts from the world map.</summary>
public partial class Race : Element, IRace
{
    /// <summary>
    /// Marks a value as not set, and becomes -1f in the float fields. Zero is a real value: a
    /// _derbyMinIP of 0 is used as it is, while -1 makes OpponentsMinIP ask the event.
    /// </summary>
    private const int None = -1;

    [DtdSerializeField]
    internal int _trackId = None;

    [DtdSerializeField]
    internal bool _playableInCheckpoint;

    [DtdSerializeField]
    internal bool _playableInDerby;

    [DtdSerializeField]
    internal int _cooldownMinutes;

    [DtdSerializeField]
    internal int _checkpointCount;

    [DtdSerializeField]
    internal List<float> _markerTimes = [];

    [DtdSerializeField]
    internal bool _reverseTrack;

    [DtdSerializeField]
    internal bool _dontLoop;

    [DtdSerializeField]
    internal RouteMode _mode;

    /// <summary>
    /// The LapCount getter prefers an override, but its setter writes here. With an override of 5,
    /// setting 3 still reads as 5 until RemoveOverride is called.
    /// </summary>
    [DtdSerializeField]
    internal int _lapCount = 1;

    [DtdSerializeField]
    internal int _opponentCount = 7;

    [DtdSerializeField]
    internal float _difficultyGaugeBonus;

    [DtdSerializeField]
    internal List<int> _returnCheckpointIndices = [];

    [DtdSerializeField]
    internal int _suggestedIPOverride = None;

    /// <summary>
    /// A DerbyMinIP override comes first. If that override is negative, OpponentsMinIP goes
    /// straight to the event and doesn't return to this field.
    /// </summary>
    [DtdSerializeField]
    internal int _derbyMinIP = None;

    /// <summary>
    /// With neither a value of its own nor an event, OpponentsMaxIP ends at int.MaxValue, which
    /// means no upper limit.
    /// </summary>
    [DtdSerializeField]
    internal int _derbyMaxIP = None;

    [DtdSerializeField]
    internal bool _overridePosition;

    /// <summary>
    /// GetInstantReward prefers a Rewards override, even a null one, so an override can also take
    /// the reward away. RemoveInstantReward and CreateInstantRewardPool change this field and leave
    /// the override standing.
    /// </summary>
    [DtdSerializeField]
    internal RewardBase? _instantReward;

    [DtdSerializeField]
    internal float _scoreMin;

    [DtdSerializeField]
    internal float _scoreMax;

    [DtdSerializeField]
    internal float _minScoreRatio = 0.95f;

    [DtdSerializeField]
    internal float _maxScoreRatio = 1.05f;

    [DtdSerializeField]
    internal float _minPartUpgradesRequirement;

    /// <summary>
    /// The list itself is handed out and shared with duplicates, so adding an id through a
    /// duplicate also changes the race in the catalog.
    /// </summary>
    [DtdSerializeField]
    internal List<int> _neededRacesToUnlock = [];

    [DtdSerializeField]
    internal string _introCameraName = "";

    /// <summary>
    /// An override of the wrong type reads as null, because the getter casts with `as`. The numeric
    /// overrides throw in that case.
    /// </summary>
    [DtdSerializeField]
    internal AiSetup? _aiSetup = new();

    /// <summary>
    /// An override must be a boxed float as well: Read unboxes without converting, so a boxed int
    /// such as 500 throws an InvalidCastException.
    /// </summary>
    [DtdSerializeField]
    internal float _ipRequirement = None;

    [DtdSerializeField]
    internal int _wearRequirement = None;

    [DtdSerializeField]
    internal float _aiControllerTimeScaleAtFullAssistance = 0.925f;

    [DtdSerializeField]
    internal PlayerPosition _playerStartingPosition = PlayerPosition.Last;

    [DtdSerializeField, NotCompared]
    internal int _manualPlayerStartingPosition = None; // Stored; nothing reads it.

    [DtdSerializeField]
    internal PlayerSide _playerSide = PlayerSide.Right;

    [DtdSerializeField]
    internal bool _overrideVehicleProfiles;

    [DtdSerializeField]
    internal List<int> _predifinedModelDescUIDs = [];

    [DtdSerializeField]
    internal CheckpointData? _checkpointRaceData = new();

    [DtdSerializeField]
    internal ClimateFilterSettings? _climateSettings = new();

    [DtdSerializeField]
    internal bool _hasSpecialVehicleProfile;

    [DtdSerializeField]
    internal VehicleProfileGeneratorSettings? _vehicleprofileSettings;

    public Race() { }

    /// <summary>
    /// Derives both flags from the kind: RaceCheckpoint sets the first, RaceDerby the second, and
    /// RaceTimeAttack neither.
    /// </summary>
    public Race(MapElementType raceType)
    {
        _type = raceType;
        _playableInCheckpoint = raceType == MapElementType.RaceCheckpoint;
        _playableInDerby = raceType == MapElementType.RaceDerby;
    }

    public int TrackUID => _trackId;
    public bool PlayableInCheckpoint => _playableInCheckpoint;
    public bool PlayableInDerby => _playableInDerby;

    /// <summary>Minutes before the player may enter again. Has no effect.</summary>
    public int CooldownMinutes => _cooldownMinutes;
    public int CheckpointCount
    {
        get => _checkpointCount;
        set => _checkpointCount = value;
    }

    public List<float> MarkerTimes
    {
        get => _markerTimes;
        // Keeps the caller's list without copying it, so later changes to that list show up in the
        // race.
        set => _markerTimes = value;
    }

    public bool ReverseTrack
    {
        get => _reverseTrack;
        set => _reverseTrack = value;
    }

    public bool DontLoop
    {
        get => _dontLoop;
        set => _dontLoop = value;
    }

    public RouteMode Mode
    {
        get => _mode;
        set => _mode = value;
    }

    public float DifficultyGaugeBonus
    {
        get => _difficultyGaugeBonus;
        set => _difficultyGaugeBonus = value;
    }

    /// <summary>A copy of the indices.</summary>
    public int[]? ReturnCheckpointIndices
    {
        // Builds a new array on each call, so writing to its elements doesn't change the race.
        // Assign a whole array instead; null empties the list.
        get => [.. _returnCheckpointIndices];
        set => _returnCheckpointIndices = [.. value ?? []];
    }

    /// <summary>Recommended performance index, or -1 for that of the championship.</summary>
    public int SuggestedIPOverride
    {
        get => _suggestedIPOverride;
        set => _suggestedIPOverride = value;
    }

    // The range of the rivals' performance indices. If a value is -1, the event's value is used.
    public int MinIPOverride
    {
        // Bypasses the DerbyMinIP override and the event, so the result can differ from
        // OpponentsMinIP.
        get => _derbyMinIP;
        set => _derbyMinIP = value;
    }

    public int MaxIPOverride
    {
        get => _derbyMaxIP;
        set => _derbyMaxIP = value;
    }

    /// <summary>Whether the race has its own position on the map instead of its track's.</summary>
    public bool OverridePosition
    {
        get => _overridePosition;
        set => _overridePosition = value;
    }

    // The shortest and longest time that the race's ghosts should have, in seconds. Nothing reads the ratios.
    public float ScoreMin
    {
        get => _scoreMin;
        set => _scoreMin = value;
    }

    public float ScoreMax
    {
        get => _scoreMax;
        set => _scoreMax = value;
    }

    public float BestScoreRatio
    {
        // Scores are times, so the best ratio is the smallest one.
        get => _minScoreRatio;
        set => _minScoreRatio = value;
    }

    public float WorstScoreRatio
    {
        get => _maxScoreRatio;
        set => _maxScoreRatio = value;
    }

    /// <summary>The races that unlock this one. The player needs a star in at least one of them.</summary>
    public List<int> NeededRacesToUnlock => _neededRacesToUnlock;
    public string IntroCameraName => _introCameraName;
    public int WearRequirement => _wearRequirement;
    public float AiControllerTimeScaleAtFullAssistance
    {
        get => _aiControllerTimeScaleAtFullAssistance;
        set => _aiControllerTimeScaleAtFullAssistance = value;
    }

    public PlayerPosition PlayerStartingPosition
    {
        get => _playerStartingPosition;
        set => _playerStartingPosition = value;
    }

    /// <summary>Stored; nothing reads it.</summary>
    public int ManualPlayerStartingPosition
    {
        get => _manualPlayerStartingPosition;
        set => _manualPlayerStartingPosition = value;
    }

    public PlayerSide PlayerSide => _playerSide;
    public bool OverrideVehicleProfiles => _overrideVehicleProfiles;
    public List<int> PredefinedModelDescUIDs => _predifinedModelDescUIDs;
    public CheckpointData? CheckpointRaceData
    {
        get => _checkpointRaceData;
        // Assign a Clone here before changing the times of a duplicate, which otherwise still
        // points to its source's object.
        set => _checkpointRaceData = value;
    }

    public ClimateFilterSettings? ClimateSettings
    {
        get => _climateSettings;
        set => _climateSettings = value;
    }

    /// <summary>Whether the player drives a car that is created for this race.</summary>
    public bool HasSpecialVehicleProfile => _hasSpecialVehicleProfile;
    public VehicleProfileGeneratorSettings? VehicleprofileSettings => _vehicleprofileSettings;
    /// <summary>
    /// Isn't marked for serialisation, so a new object starts from the preset. A duplicate takes
    /// over what its source holds at that moment.
    /// </summary>
    public RaceModeDataParameters CurrentRaceModeParameters { get; set; } = RaceDataPresets.Default;

    public string GetName() => $"Race {_uniqueID}";

    /// <summary>
    /// The modifier is checked before the kind, so a derby against friends runs as TimeAttack. With
    /// other modifiers, a kind that has no case here throws.
    /// </summary>
    public GameManager.DunvikGameModes GetGameMode(RaceModeModifier modifier) =>
        modifier == RaceModeModifier.VsFriends
            ? GameManager.DunvikGameModes.TimeAttack
            : Type switch
            {
                MapElementType.RaceTimeAttack => GameManager.DunvikGameModes.TimeAttack,
                MapElementType.RaceCheckpoint => GameManager.DunvikGameModes.Checkpoint,
                MapElementType.RaceDerby => GameManager.DunvikGameModes.Derby,
                MapElementType.SegmentQualifying => GameManager.DunvikGameModes.SegmentQualifying,
                MapElementType.Duel => GameManager.DunvikGameModes.Duel,
                _ => throw new NotImplementedException($"No game mode for {Type}"),
            };

    public RoadType GetRoadType()
    {
        // ContainsTrack has to come first, because the `!` after FindTrack relies on it. A missing
        // catalog and an unknown track both end in the warning below.
        if (MapElementCatalog.Current is { } map && map.ContainsTrack(_trackId))
            return map.FindTrack(_trackId)!.RoadType;
        Logger.LogWarning(GetType().Name, "The track id associated with this race does lead to valid track. Return the normal road type.");
        return RoadType.Normal;
    }

    /// <summary>
    /// An empty result doesn't prove that no race is needed, as it is also returned while no
    /// catalog is loaded.
    /// </summary>
    public List<Race> GetVisibleNeededRacesToUnlock() => MapElementCatalog.Current?.FindVisibleRaces(_neededRacesToUnlock) ?? [];

    /// <summary>The times of a checkpoint race. Stored; nothing reads them.</summary>
    public sealed class CheckpointData : StoredRecord
    {
        [DtdSerializeField]
        internal float _startTime = None;

        [DtdSerializeField]
        internal List<float> _checkpointBonusTimes = [];

        /// <summary>In seconds, or -1 if it isn't set.</summary>
        public float StartTime
        {
            get => _startTime;
            set => _startTime = value;
        }

        public List<float> CheckpointBonusTimes
        {
            get => _checkpointBonusTimes;
            set => _checkpointBonusTimes = value;
        }

        /// <summary>
        /// Copies the bonus times into a new list, so that editing them in the clone leaves the
        /// source alone.
        /// </summary>
        public CheckpointData Clone() => new() { _startTime = _startTime, _checkpointBonusTimes = [.. _checkpointBonusTimes] };
    }
}
