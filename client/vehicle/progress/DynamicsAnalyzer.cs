namespace Zorvik.Vehicle;

/// <summary>Watches how a vehicle drives: its accelerations, its way along the racing line, its opponents.</summary>
public partial class DynamicsAnalyzer(Dynamics dynamics)
{
    protected Dynamics _dynamics = dynamics;

    private OpponentRaceData[] _opponentRaceData = [];

    // What the vehicle can do at its present speed, in m/s².
    private readonly LinearMotionData _motiondata = new();
    private float _maxEngineDeceleration = -1f, _maxEngineAcceleration, _maxBrakingDeceleration = -1f;

    /// <summary>The pedals that the speed control has chosen, from 0 to 1.</summary>
    public float EnginePedalPosition { get; protected set; }
    public float BrakingControlPedalPosition { get; protected set; }
    public float MaxBrakingDeceleration => _maxBrakingDeceleration;

    public OpponentRaceData[] OpponentRaceData => _opponentRaceData;

    /// <summary>The nearest opponent ahead in the same lane, or none.</summary>
    public OpponentRaceData? FrontOpponentRaceData { get; protected internal set; }

    public int OpponentCount
    {
        get => _opponentRaceData.Length;
        set
        {
            if (_opponentRaceData.Length == value) return;
            _opponentRaceData = new OpponentRaceData[value];
            for (int i = 0; i < value; i++) _opponentRaceData[i] = new OpponentRaceData();
        }
    }

    public virtual void Start() => EnginePedalPosition = BrakingControlPedalPosition = 0f;

    public virtual void Restart()
    {
        TryRestoreRacingLineInitialPosition();
        EnginePedalPosition = BrakingControlPedalPosition = 0f;
    }

    public virtual void PreSimulate(float timeStep)
    {
        if (!_dynamics.HasDataExtracted) _dynamics.UpdateObstacleStates();
        UpdateMotionData();
    }

    public virtual void PostSimulate(float timeStep)
    {
    }

    /// <summary>Once a frame.</summary>
    public virtual void Update() => TryUpdateRacingLineFromNearestItem();

    public virtual void Destroy()
    {
        DestroyRacingLineAnalyzer();
        _dynamics = null!;
        _opponentRaceData = [];
    }

    public float EstimateLongitudinalAcceleration() => EstimateLongitudinalAcceleration(EnginePedalPosition, BrakingControlPedalPosition);

    /// <summary>What these pedals do to the vehicle at its present speed, in m/s².</summary>
    public float EstimateLongitudinalAcceleration(float enginePedalPosition, float brakingControlPedalPosition)
    {
        float acceleration = Maths.Lerp(_maxEngineDeceleration, _maxEngineAcceleration, enginePedalPosition);
        if (brakingControlPedalPosition != 0f)
            acceleration = Maths.Lerp(acceleration, _maxBrakingDeceleration, brakingControlPedalPosition);
        return acceleration >= 0f ? acceleration * (1f + _dynamics.ExtraAccelerationCoefficient) : acceleration;
    }

    /// <summary>A vehicle without tables keeps the last values.</summary>
    private void UpdateMotionData()
    {
        if (!_dynamics.TryGetStraightLineMotionData(_motiondata)) return;
        _maxEngineDeceleration = _motiondata.UnloadedEngineDeceleration;
        _maxEngineAcceleration = _motiondata.LoadedEngineMeasure.LongitudinalAcceleration;
        _maxBrakingDeceleration = _motiondata.MaxBrakingMeasure.LongitudinalAcceleration;
    }
}
