using Zorvik.Ai.Settings;
using Zorvik.Vehicle;

namespace Zorvik.Ai;

/// <summary>
/// A driver's view of the other cars. It contains data about each car, and maps of the road. In metres, seconds and metres per second.
/// </summary>
public sealed partial class AvoidanceSystem
{
    /// <summary>A car just ahead that is slower than this has to be avoided at all costs.</summary>
    public const float SLOW_EMERGENCY_AVOIDANCE_SPEED = 10f;
    public const float SLOW_EMERGENCY_AVOIDANCE_DISTANCE = 2f;
    public const float MIN_TTC = 0.001f;
    public const float MIN_SAFETY_DISTANCE = 0.001f;

    /// <summary>The width by which maps extend beyond the road.</summary>
    public const float MAP_BORDER_ADDITIONAL_WIDTH = 2f;

    private const float Never = float.MinValue;

    private readonly IStatesAiBehaviour _aiBehaviour;
    private readonly Dynamics _dynamics;
    private readonly DynamicsAnalyzer _dynamicsAnalyzer;
    private readonly RaceAvoidanceSettings _raceAvoidanceSettings;
    private readonly AvoidanceMapSettings _avoidanceMapSettings;
    private readonly AnimationCurve _ttcAvoidanceCurve;
    private readonly TrackAvoidanceMap[] _maps;
    private readonly List<Dynamics> _noAvoidanceDynamics = [];

    // The size of the car, with some room at its sides.
    private readonly float _vehicleWidth;
    private readonly float _vehicleLength;

    // Data about the other cars; null until the race's cars are known.
    private OpponentAvoidanceData[]? _opponentsAvoidanceData;
    private Dictionary<Dynamics, OpponentAvoidanceData>? _dynamicsToOpponentData;

    private float _previousRacingLineUpdateTime = Never;
    private float _previousAvoidanceInfluenceUpdateTime = Never;
    private float _followSpeed = float.MaxValue;
    private Vector2 _lateralOpponentsDistances = AiAvoidanceData.MAX_VECTOR2;
    private OpponentAvoidanceData? _followedOpponent;

    /// <summary>
    /// Delays each driver's map updates by a random time, so that not all drivers update in the same step. Seeded by the car's index, so that races
    /// can be repeated.
    /// </summary>
    private Random _randomTimeOffsetGenerator = new(0);

    public AvoidanceSystem(
        IStatesAiBehaviour aiBehaviour,
        RaceAvoidanceSettings raceAvoidanceSettings,
        AvoidanceMapSettings avoidanceMapSettings
    )
    {
        _aiBehaviour = aiBehaviour;
        _dynamics = aiBehaviour.Dynamics;
        _dynamicsAnalyzer = aiBehaviour.DynamicsAnalyzer;
        _raceAvoidanceSettings = raceAvoidanceSettings;
        _avoidanceMapSettings = avoidanceMapSettings;
        _ttcAvoidanceCurve = avoidanceMapSettings.AvoidanceInfluenceSettings.TtcAvoidanceCurve;
        _maps = avoidanceMapSettings
            .MapsDistances.Select(_ => new TrackAvoidanceMap(avoidanceMapSettings.MapResolution, _dynamics.MaxVelocity))
            .ToArray();
        Vector3 size = _dynamics.Collider.LocalBounds.Size;
        _vehicleWidth = size.X + 0.8f;
        _vehicleLength = size.Z;
    }

    /// <summary>The predicted positions of the cars; null before the race has begun.</summary>
    public AiExtrapolationDataContainer? AiExtrapolationDataContainer { get; set; }

    /// <summary>Only set with <see cref="IAiManager.DebugAI"/>.</summary>
    public DebugAvoidanceData? DebugData { get; private set; }

    public int AvoidanceMapsCount => _maps.Length;
    public TrackAvoidanceMap[] Maps => _maps;
    public OpponentAvoidanceData[]? OpponentsAvoidanceData => _opponentsAvoidanceData;
    public bool UseAvoidanceWithAssistance => true;

    public float VehicleWidth => _vehicleWidth;
    public float VehicleHalfWidth => _vehicleWidth * 0.5f;
    public float VehicleLength => _vehicleLength;
    public float VehicleHalfLength => _vehicleLength * 0.5f;
    public float NoseLocalDistanceFromPivot => GetVehicleBounds().Center.Z + GetVehicleBounds().Extents.Z;

    /// <summary>The distance to keep beside another car.</summary>
    public float LateralMinSafetyDistance => _raceAvoidanceSettings.LateralSafetyDistance;

    /// <summary>The car behind which the driver stays; null if no car is in the way.</summary>
    public OpponentAvoidanceData? FollowedOpponent => _followedOpponent;
    public float FollowSpeed => _followSpeed;

    /// <summary>The distances to the cars alongside, on the left (X) and right (Y); <see cref="float.MaxValue"/> for none.</summary>
    public Vector2 LateralOpponentsDistances => _lateralOpponentsDistances;

    private RacingLineAnalyzer? RacingLineAnalyzer => _dynamicsAnalyzer.RacingLineAnalyzer;

    /// <summary>Returns whether the race's cars are known.</summary>
    public bool IsReady() => _opponentsAvoidanceData is not null;

    /// <summary>Clears all data and starts again.</summary>
    public void Start()
    {
        ResetMaps();
        InitAvoidanceData(reset: true);
        _previousRacingLineUpdateTime = Never;
        _previousAvoidanceInfluenceUpdateTime = Never;
        _followSpeed = float.MaxValue;
        _followedOpponent = null;
        _lateralOpponentsDistances = AiAvoidanceData.MAX_VECTOR2;
        _randomTimeOffsetGenerator = new Random(DynamicsManager.Instance.DynamicsList.IndexOf(_dynamics));
    }

    public void Restart() => Start();

    public void ResetMaps()
    {
        foreach (TrackAvoidanceMap map in _maps)
            map.Reset();
    }

    public void TryPrepareAvoidanceData() => InitAvoidanceData(reset: false);

    /// <summary>Creates the data about the other cars as soon as the race's cars are known.</summary>
    public void InitAvoidanceData(bool reset)
    {
        if (_opponentsAvoidanceData is null)
            CreateOpponentsData();
        if (!reset || _opponentsAvoidanceData is null)
            return;
        foreach (OpponentAvoidanceData opponent in _opponentsAvoidanceData)
            opponent.Reset();
    }

    /// <summary>Makes the driver ignore a car.</summary>
    public void AddDynamicsToIgnoreAvoidanceList(Dynamics dynamics)
    {
        if (!_noAvoidanceDynamics.Contains(dynamics))
            _noAvoidanceDynamics.Add(dynamics);
    }

    public void RemoveDynamicsToIgnoreAvoidanceList(Dynamics dynamics) => _noAvoidanceDynamics.Remove(dynamics);

    /// <summary>Releases all maps. The system can't be used afterwards.</summary>
    public void Delete()
    {
        foreach (TrackAvoidanceMap map in _maps)
            map.Delete();
        foreach (OpponentAvoidanceData opponent in _opponentsAvoidanceData ?? [])
            opponent.Delete();
        _opponentsAvoidanceData = null;
        _dynamicsToOpponentData = null;
        _followedOpponent = null;
        AiExtrapolationDataContainer = null;
        _noAvoidanceDynamics.Clear();
        DebugData?.Delete();
    }

    private void CreateOpponentsData()
    {
        OpponentRaceData[] opponents = _dynamicsAnalyzer.OpponentRaceDataArray;
        if (RacingLineAnalyzer is null || opponents.Length == 0 || opponents[0].Dynamics is null)
            return;
        _opponentsAvoidanceData = opponents
            .Select(opponent => new OpponentAvoidanceData(
                opponent.Dynamics!,
                _avoidanceMapSettings.AvoidanceInfluenceUpdatePeriod,
                _raceAvoidanceSettings.ClrSamplingPeriod
            ))
            .ToArray();
        _dynamicsToOpponentData = _opponentsAvoidanceData.ToDictionary(opponent => opponent.Dynamics);
        foreach (TrackAvoidanceMap map in _maps)
            map.InitOpponents(opponents.Length);
        if (!IAiManager.DebugAI)
            return;
        DebugData ??= new DebugAvoidanceData(opponents.Length);
        DebugData.Initialize(opponents);
        foreach (TrackAvoidanceMap map in _maps)
            map.InitVehicleBounds(opponents.Length);
    }
}
