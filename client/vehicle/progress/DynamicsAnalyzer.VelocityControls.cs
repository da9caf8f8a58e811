namespace Zorvik.Vehicle;

/// <summary>Turns a wanted speed into pedals, and foresees accelerations and braking distances, by the vehicle's tables.</summary>
public partial class DynamicsAnalyzer
{
    /// <summary>Curves wider than the first are as good as straight, and tighter ones than the second can't be driven. In metres.</summary>
    private const float StraightRadius = 100000f, MinRadius = 1f;

    // What the vehicle can do at its own speed and at another, from the tables.
    private readonly LinearMotionData _motiondata = new(), _otherMotiondata = new();

    // The acceleration at the vehicle's present speed, in m/s²: with the throttle released, with full throttle, and under full braking.
    private float _maxEngineDeceleration = -1f, _maxEngineAcceleration, _maxBrakingDeceleration = -1f;
    private float _enginePedalPosition, _brakingControlPedalPosition;

    /// <summary>The pedals that the speed control has chosen, from 0 to 1.</summary>
    public float EnginePedalPosition => _enginePedalPosition;
    public float BrakingControlPedalPosition => _brakingControlPedalPosition;

    public float MaxBrakingDeceleration => _maxBrakingDeceleration;

    public float EstimateLongitudinalAcceleration() => EstimateLongitudinalAcceleration(_enginePedalPosition, _brakingControlPedalPosition);

    /// <summary>What these pedals do to the vehicle at its present speed, in m/s².</summary>
    public float EstimateLongitudinalAcceleration(float enginePedalPosition, float brakingControlPedalPosition)
    {
        float acceleration = Maths.Lerp(_maxEngineDeceleration, _maxEngineAcceleration, enginePedalPosition);
        if (brakingControlPedalPosition != 0f)
            acceleration = Maths.Lerp(acceleration, _maxBrakingDeceleration, brakingControlPedalPosition);
        return acceleration >= 0f ? acceleration * (1f + _dynamics.ExtraAccelerationCoefficient) : acceleration;
    }

    /// <summary>The pedals that bring the vehicle from one speed to another in that time. False, and both 0, when it can't tell.</summary>
    /// <param name="velocityCommand">In m/s, like the velocity.</param>
    /// <param name="anticipationTime">In seconds; 0 gives all or nothing.</param>
    public bool TryGetVelocityControls(float velocityCommand, float velocity, float anticipationTime, out float enginePedalPosition,
        out float brakingControlPedalPosition)
    {
        enginePedalPosition = brakingControlPedalPosition = 0f;
        float change = velocityCommand - velocity;
        if (anticipationTime == 0f)
        {
            enginePedalPosition = change > 0f ? 1f : 0f;
            brakingControlPedalPosition = change < 0f ? 1f : 0f;
            return true;
        }
        float rolling = _maxEngineDeceleration * anticipationTime;
        if (change >= rolling)
        {
            if (_maxEngineDeceleration == _maxEngineAcceleration) return false;
            enginePedalPosition = Maths.Clamp01((change - rolling) / (_maxEngineAcceleration * anticipationTime - rolling));
            return true;
        }
        if (_maxBrakingDeceleration == 0f) return false;
        brakingControlPedalPosition = Maths.Clamp01(change / (_maxBrakingDeceleration * anticipationTime));
        return true;
    }

    /// <summary>
    /// The pedals that bring the vehicle from its own speed to another. The largest float asks for full throttle, whatever stands ahead.
    /// </summary>
    public bool TryGetVelocityControls(float velocityCommand, float anticipationTime, out float enginePedalPosition,
        out float brakingControlPedalPosition)
    {
        bool isFullThrottle = velocityCommand == float.MaxValue;
        if (!isFullThrottle && !_dynamics.HasObstacleAhead)
            return TryGetVelocityControls(velocityCommand, _dynamics.LongitudinalVelocity, anticipationTime, out enginePedalPosition,
                out brakingControlPedalPosition);
        enginePedalPosition = isFullThrottle ? 1f : 0f;
        brakingControlPedalPosition = 0f;
        return isFullThrottle;
    }

    /// <summary>Chooses the vehicle's pedals.</summary>
    /// <param name="forceBrakingVelocityCommand">Gives the vehicle the speed itself where it would have to brake a little.</param>
    public bool TryUpdateVelocityControls(float velocityCommand, float anticipationTime, bool forceBrakingVelocityCommand, float deltaTime)
    {
        bool isKnown = TryGetVelocityControls(velocityCommand, anticipationTime, out float enginePedal, out float brakePedal);
        _enginePedalPosition = enginePedal;
        _brakingControlPedalPosition = brakePedal;
        if (!isKnown) return false;
        // Who has finished drives home.
        if (_dynamics.IsRaceFinished) _enginePedalPosition *= 0.5f;
        if (!forceBrakingVelocityCommand || brakePedal is <= 0f or >= 1f) return true;
        _brakingControlPedalPosition = 0f;
        _dynamics.LongitudinalVelocity = velocityCommand;
        return true;
    }

    /// <summary>Chooses the pedals for the speed that the vehicle's driver wants to reach.</summary>
    public bool TryUpdateVelocityControls(float anticipationTime, bool forceBrakingVelocityCommand, float deltaTime) =>
        TryComputeAnticipatedData(out float velocity, deltaTime)
        && TryUpdateVelocityControls(velocity, anticipationTime, forceBrakingVelocityCommand, deltaTime);

    /// <summary>Foresees the speed for the road ahead. False, and -1, without tables or without a driver who isn't a person.</summary>
    public bool TryComputeAnticipatedData(out float anticipatedMaxVelocity, float deltaTime)
    {
        anticipatedMaxVelocity = -1f;
        if (!TryUpdateMotionData() || _dynamics.AiBehaviour is not { } behaviour) return false;
        anticipatedMaxVelocity = behaviour.ComputeAnticipatedMaxVelocity(deltaTime);
        return true;
    }

    /// <summary>Metres from the vehicle's present speed down to another.</summary>
    /// <param name="velocityCommand">In m/s.</param>
    /// <param name="absCurvatureRadius">The radius of the way there.</param>
    /// <param name="levelTypeRatios">How much each tuning level counts for braking; none for all that matter alike.</param>
    /// <param name="brakingDistance">The largest float when nobody knows.</param>
    public bool TryEstimateBrakingDistance(float velocityCommand, float absCurvatureRadius, LevelingModel.LevelTypeRatio[]? levelTypeRatios,
        out float brakingDistance) =>
        TryEstimateBrakingDistance(_dynamics.LongitudinalVelocity, velocityCommand, absCurvatureRadius, GetBrakingLevel(levelTypeRatios),
            isExtrapolated: false, out brakingDistance);

    /// <summary>The way from any speed down to another, also from one that the vehicle reaches only with better tuning.</summary>
    public bool TryEstimateBrakingDistance(float currentVelocity, float velocityCommand, float absCurvatureRadius,
        LevelingModel.LevelTypeRatio[]? levelTypeRatios, out float brakingDistance) =>
        TryEstimateBrakingDistance(currentVelocity, velocityCommand, absCurvatureRadius, GetBrakingLevel(levelTypeRatios),
            isExtrapolated: true, out brakingDistance);

    private bool TryEstimateBrakingDistance(float currentVelocity, float velocityCommand, float absCurvatureRadius, float level,
        bool isExtrapolated, out float brakingDistance)
    {
        brakingDistance = float.MaxValue;
        if (!_dynamics.TryGetStraightLineMotionData(_otherMotiondata, velocityCommand, level)
            || !_dynamics.TryGetStraightLineMotionData(_motiondata, currentVelocity, level)) return false;
        if (absCurvatureRadius < MinRadius) return true;
        float start = _motiondata.MaxBrakingMeasure.Distance, end = _otherMotiondata.MaxBrakingMeasure.Distance;
        if (isExtrapolated && _dynamics.IsStartStraightLineMotionVelocityObsolete(currentVelocity)
            && _dynamics.TryExtrapolateBrakingDistance(currentVelocity, _motiondata, level, out float extrapolated)) start = extrapolated;
        brakingDistance = MathF.Max(0f, start - end);
        if (absCurvatureRadius < StraightRadius) brakingDistance /= MathF.Cos(1f / absCurvatureRadius);
        return true;
    }

    private float GetBrakingLevel(LevelingModel.LevelTypeRatio[]? levelTypeRatios)
    {
        DynamicSettings settings = _dynamics.CurrentDynamicSettings;
        return levelTypeRatios is null
            ? settings.GetLevel(LevelingBrakingModel.LevelTypes)
            : settings.GetLevelWithLevelTypeRatio(levelTypeRatios);
    }

    /// <summary>A vehicle without tables keeps the last values.</summary>
    private bool TryUpdateMotionData()
    {
        if (!_dynamics.TryGetStraightLineMotionData(_motiondata)) return false;
        _maxEngineDeceleration = _motiondata.UnloadedEngineDeceleration;
        _maxEngineAcceleration = _motiondata.LoadedEngineMeasure.LongitudinalAcceleration;
        _maxBrakingDeceleration = _motiondata.MaxBrakingMeasure.LongitudinalAcceleration;
        return true;
    }

    private void ReleasePedals() => _enginePedalPosition = _brakingControlPedalPosition = 0f;
}
