namespace Zorvik.Vehicle;

/// <summary>Computes the pedal positions for a requested speed. Also estimates accelerations and braking distances.</summary>
public partial class DynamicsAnalyzer
{
    // Limits for the radius of a curve, in metres. Larger curves count as straight, smaller ones can't be driven.
    private const float StraightRadius = 100000f;
    private const float MinRadius = 1f;

    // Measured values at the current speed and at the speed after braking.
    private readonly LinearMotionData _motiondata = new();
    private readonly LinearMotionData _otherMotiondata = new();

    // Accelerations at the current speed, in m/s²: without throttle, with full throttle, and with full braking.
    private float _maxEngineDeceleration = -1f;
    private float _maxEngineAcceleration;
    private float _maxBrakingDeceleration = -1f;

    private float _enginePedalPosition;
    private float _brakingControlPedalPosition;

    /// <summary>Pedal positions of the speed control, from 0 to 1.</summary>
    public float EnginePedalPosition => _enginePedalPosition;
    public float BrakingControlPedalPosition => _brakingControlPedalPosition;

    public float MaxBrakingDeceleration => _maxBrakingDeceleration;

    public float EstimateLongitudinalAcceleration() => EstimateLongitudinalAcceleration(_enginePedalPosition, _brakingControlPedalPosition);

    /// <summary>Returns the acceleration for these pedal positions at the current speed, in m/s².</summary>
    public float EstimateLongitudinalAcceleration(float enginePedalPosition, float brakingControlPedalPosition)
    {
        float acceleration = Maths.Lerp(_maxEngineDeceleration, _maxEngineAcceleration, enginePedalPosition);
        if (brakingControlPedalPosition != 0f)
            acceleration = Maths.Lerp(acceleration, _maxBrakingDeceleration, brakingControlPedalPosition);
        return acceleration >= 0f ? acceleration * (1f + _dynamics.ExtraAccelerationCoefficient) : acceleration;
    }

    /// <summary>Computes the pedal positions that change the speed within the anticipation time. Returns false if there is no solution.</summary>
    /// <param name="velocityCommand">The requested speed, in m/s.</param>
    /// <param name="anticipationTime">In seconds. If 0, the pedals are pressed completely or not at all.</param>
    public bool TryGetVelocityControls(
        float velocityCommand,
        float velocity,
        float anticipationTime,
        out float enginePedalPosition,
        out float brakingControlPedalPosition
    )
    {
        enginePedalPosition = 0f;
        brakingControlPedalPosition = 0f;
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
            if (_maxEngineDeceleration == _maxEngineAcceleration)
                return false;
            enginePedalPosition = Maths.Clamp01((change - rolling) / (_maxEngineAcceleration * anticipationTime - rolling));
            return true;
        }
        if (_maxBrakingDeceleration == 0f)
            return false;
        brakingControlPedalPosition = Maths.Clamp01(change / (_maxBrakingDeceleration * anticipationTime));
        return true;
    }

    /// <summary>Computes the pedal positions for a requested speed. Returns false if there is an obstacle ahead.</summary>
    /// <param name="velocityCommand">In m/s. `float.MaxValue` always results in full throttle.</param>
    public bool TryGetVelocityControls(
        float velocityCommand,
        float anticipationTime,
        out float enginePedalPosition,
        out float brakingControlPedalPosition
    )
    {
        bool isFullThrottle = velocityCommand == float.MaxValue;
        if (!isFullThrottle && !_dynamics.HasObstacleAhead)
        {
            return TryGetVelocityControls(
                velocityCommand,
                _dynamics.LongitudinalVelocity,
                anticipationTime,
                out enginePedalPosition,
                out brakingControlPedalPosition
            );
        }
        enginePedalPosition = isFullThrottle ? 1f : 0f;
        brakingControlPedalPosition = 0f;
        return isFullThrottle;
    }

    /// <summary>Updates the vehicle's pedal positions.</summary>
    /// <param name="forceBrakingVelocityCommand">Whether to set the vehicle's speed directly instead of braking lightly.</param>
    public bool TryUpdateVelocityControls(float velocityCommand, float anticipationTime, bool forceBrakingVelocityCommand, float deltaTime)
    {
        bool isKnown = TryGetVelocityControls(velocityCommand, anticipationTime, out float enginePedal, out float brakePedal);
        _enginePedalPosition = enginePedal;
        _brakingControlPedalPosition = brakePedal;
        if (!isKnown)
            return false;
        // Drive slowly after the finish.
        if (_dynamics.IsRaceFinished)
            _enginePedalPosition *= 0.5f;
        if (!forceBrakingVelocityCommand || brakePedal is <= 0f or >= 1f)
            return true;
        _brakingControlPedalPosition = 0f;
        _dynamics.LongitudinalVelocity = velocityCommand;
        return true;
    }

    /// <summary>Updates the pedal positions for the speed that the AI requests.</summary>
    public bool TryUpdateVelocityControls(float anticipationTime, bool forceBrakingVelocityCommand, float deltaTime) =>
        TryComputeAnticipatedData(out float velocity, deltaTime)
        && TryUpdateVelocityControls(velocity, anticipationTime, forceBrakingVelocityCommand, deltaTime);

    /// <summary>Computes the maximum speed for the road ahead. Only works for vehicles with an AI.</summary>
    public bool TryComputeAnticipatedData(out float anticipatedMaxVelocity, float deltaTime)
    {
        anticipatedMaxVelocity = -1f;
        if (!TryUpdateMotionData() || _dynamics.AiBehaviour is not { } behaviour)
            return false;
        anticipatedMaxVelocity = behaviour.ComputeAnticipatedMaxVelocity(deltaTime);
        return true;
    }

    /// <summary>Estimates the distance for braking from the current speed to the requested one, in metres.</summary>
    /// <param name="velocityCommand">The requested speed, in m/s.</param>
    /// <param name="absCurvatureRadius">Radius of the road, in metres.</param>
    /// <param name="levelTypeRatios">Weights of the settings that affect braking. Null stands for equal weights.</param>
    /// <param name="brakingDistance">`float.MaxValue` if it can't be estimated.</param>
    public bool TryEstimateBrakingDistance(
        float velocityCommand,
        float absCurvatureRadius,
        LevelingModel.LevelTypeRatio[]? levelTypeRatios,
        out float brakingDistance
    ) =>
        TryEstimateBrakingDistance(
            _dynamics.LongitudinalVelocity,
            velocityCommand,
            absCurvatureRadius,
            GetBrakingLevel(levelTypeRatios),
            isExtrapolated: false,
            out brakingDistance
        );

    /// <summary>
    /// Estimates the braking distance from a given speed, even if the vehicle only reaches this speed at a higher level of its settings.
    /// </summary>
    public bool TryEstimateBrakingDistance(
        float currentVelocity,
        float velocityCommand,
        float absCurvatureRadius,
        LevelingModel.LevelTypeRatio[]? levelTypeRatios,
        out float brakingDistance
    ) =>
        TryEstimateBrakingDistance(
            currentVelocity,
            velocityCommand,
            absCurvatureRadius,
            GetBrakingLevel(levelTypeRatios),
            isExtrapolated: true,
            out brakingDistance
        );

    private bool TryEstimateBrakingDistance(
        float currentVelocity,
        float velocityCommand,
        float absCurvatureRadius,
        float level,
        bool isExtrapolated,
        out float brakingDistance
    )
    {
        brakingDistance = float.MaxValue;
        if (
            !_dynamics.TryGetStraightLineMotionData(_otherMotiondata, velocityCommand, level)
            || !_dynamics.TryGetStraightLineMotionData(_motiondata, currentVelocity, level)
        )
            return false;
        if (absCurvatureRadius < MinRadius)
            return true;
        float start = _motiondata.MaxBrakingMeasure.Distance;
        float end = _otherMotiondata.MaxBrakingMeasure.Distance;
        if (
            isExtrapolated
            && _dynamics.IsStartStraightLineMotionVelocityObsolete(currentVelocity)
            && _dynamics.TryExtrapolateBrakingDistance(currentVelocity, _motiondata, level, out float extrapolated)
        )
            start = extrapolated;
        brakingDistance = MathF.Max(0f, start - end);
        if (absCurvatureRadius < StraightRadius)
            brakingDistance /= MathF.Cos(1f / absCurvatureRadius);
        return true;
    }

    private float GetBrakingLevel(LevelingModel.LevelTypeRatio[]? levelTypeRatios)
    {
        DynamicSettings settings = _dynamics.CurrentDynamicSettings;
        return levelTypeRatios is null
            ? settings.GetLevel(LevelingBrakingModel.LevelTypes)
            : settings.GetLevelWithLevelTypeRatio(levelTypeRatios);
    }

    /// <summary>Reads the measured values for the current speed. Returns false if there are none.</summary>
    private bool TryUpdateMotionData()
    {
        if (!_dynamics.TryGetStraightLineMotionData(_motiondata))
            return false;
        _maxEngineDeceleration = _motiondata.UnloadedEngineDeceleration;
        _maxEngineAcceleration = _motiondata.LoadedEngineMeasure.LongitudinalAcceleration;
        _maxBrakingDeceleration = _motiondata.MaxBrakingMeasure.LongitudinalAcceleration;
        return true;
    }

    private void ReleasePedals() => _enginePedalPosition = _brakingControlPedalPosition = 0f;
}
