namespace Zorvik.Inputs;

/// <summary>The conditions that affect the steering besides the player's input.</summary>
/// <param name="SpeedInKmph">Never negative, even when the car reverses.</param>
/// <param name="SlipAngleInDeg">Angle between the car's heading and its direction of movement.</param>
/// <param name="Drift">Slip angle of the rear axle, from 0 to 1 (90°).</param>
/// <param name="Sensitivity">The player's setting.</param>
public readonly record struct SteeringConditions(float SpeedInKmph, float SlipAngleInDeg, float Drift, float Sensitivity);

/// <summary>Converts the player's input to steering. How fast and how far the steering moves depends on the car's speed and sliding.</summary>
public sealed class SteeringResponse
{
    private const float TargetTolerance = 0.001f;
    private const float HistoryStep = 1f / 60f;

    private float[] _filteredGamepadInput = [];
    private int _inputCount;
    private int _inputIndex;
    private float _unrecordedTime;
    private TouchController.HorizontalZone _previousSteerZone = TouchController.HorizontalZone.Center;

    /// <summary>Steering from -1 to 1, before it is reduced at high speed.</summary>
    private float _steeringInternal;

    public void Reset() => _steeringInternal = 0f;

    /// <summary>Moves the steering towards the player's input. Returns the new steering, from -1 (left) to 1 (right).</summary>
    /// <param name="raw">Deflection of the control, from -1 to 1.</param>
    public float Turn(float raw, ControllerSteeringSetup setup, in SteeringConditions car, float seconds)
    {
        float target = MathF.CopySign(Read(setup.StickResponseCurve, MathF.Abs(raw), MathF.Abs(raw)), raw);
        RecordInput(target, setup.InputDeltaBufferSize, seconds);
        _previousSteerZone = FindZone(setup);
        if (MathF.Abs(target - _steeringInternal) > TargetTolerance)
        {
            (AnimationCurve pace, AnimationCurve sensitivity) = ChooseCurves(setup, target);
            float factor = ComputeFactor(setup, target, car) * Read(sensitivity, car.Sensitivity, 1f);
            _steeringInternal =
                pace.Length == 0
                    ? target
                    : Maths.MoveTowards(_steeringInternal, target, factor * pace.Evaluate(MathF.Abs(_steeringInternal)) * seconds);
        }
        float slide = Maths.InverseLerp(setup.SlideBound.X, setup.SlideBound.Y, MathF.Abs(car.SlipAngleInDeg));
        return _steeringInternal * Maths.Lerp(Read(setup.SpeedToSteeringFactor, car.SpeedInKmph, 1f), 1f, slide);
    }

    /// <summary>Returns the zone of the current steering. The centre zone is smaller on the way back to the centre than on the way out.</summary>
    private TouchController.HorizontalZone FindZone(ControllerSteeringSetup setup)
    {
        float size = MathF.Abs(_steeringInternal);
        TouchController.HorizontalZone side = GetSide(_steeringInternal);
        return size > setup.NeutralZoneSize || (_previousSteerZone == side && size >= setup.ReturnToNeutralValue)
            ? side
            : TouchController.HorizontalZone.Center;
    }

    private (AnimationCurve Pace, AnimationCurve Sensitivity) ChooseCurves(ControllerSteeringSetup setup, float target)
    {
        bool isSameSide = IsSameSide(target, _steeringInternal);
        bool isDescending = !isSameSide || MathF.Abs(target) < MathF.Abs(_steeringInternal);
        bool wantsMuch = MathF.Abs(target) > setup.NeutralZoneSize;
        if (_previousSteerZone == TouchController.HorizontalZone.Center)
        {
            return (wantsMuch, isSameSide, isDescending) switch
            {
                (true, true, _) => (setup.SteeringNeutralToMaxZoneAngularVelocity, setup.SensitivityOnMax),
                (true, false, _) => (setup.SteeringNeutralToMaxOppositeDirZoneAngularVelocity, setup.SensitivityOnMax),
                (false, _, true) => (setup.SteeringDescendingNeutralZoneAngularVelocity, setup.SensitivityOnNeutral),
                _ => (setup.SteeringAscendingNeutralZoneAngularVelocity, setup.SensitivityOnNeutral),
            };
        }
        AnimationCurve pace =
            !wantsMuch ? setup.SteeringMaxToNeutralZoneAngularVelocity
            : !isSameSide ? setup.SteeringMaxToOtherMaxZoneAngularVelocity
            : isDescending ? setup.SteeringDescendingMaxZoneAngularVelocity
            : setup.SteeringMaxZoneAngularVelocity;
        return (pace, setup.SensitivityOnMax);
    }

    private float ComputeFactor(ControllerSteeringSetup setup, float target, in SteeringConditions car)
    {
        float size = MathF.Abs(_steeringInternal);
        float away = MathF.Abs(_steeringInternal - target);
        float factor = 1f;
        bool isSameSide = IsSameSide(target, _steeringInternal);
        float mean = ComputeMean();
        if (IsWithin(size, setup.InputDeltaSteeringBound) && IsSameSide(mean, target) && MathF.Abs(target) > MathF.Abs(mean))
            factor *= Read(setup.InputDeltaVelocityFactorCurve, MathF.Abs(mean - target), 1f);
        if (IsWithin(away, setup.InputSteeringDeltaLowVelocityBound))
            factor *= Read(setup.LowSpeedVelocityFactorCurve, car.SpeedInKmph, 1f);
        if (IsWithin(away, setup.InputSteeringDeltaHighVelocityBound) && isSameSide && MathF.Abs(target) < size)
            factor *= Read(setup.HighSpeedVelocityFactorCurve, car.SpeedInKmph, 1f);
        return isSameSide ? factor : factor * Read(setup.CounterSteeringVelocityFactorCurve, car.Drift, 1f);
    }

    /// <summary>Records the wanted steering in fixed time steps, so that the history covers the same time at any frame rate.</summary>
    private void RecordInput(float target, int size, float seconds)
    {
        if (_filteredGamepadInput.Length == 0)
            _filteredGamepadInput = new float[Math.Max(size, 1)];
        _unrecordedTime = MathF.Min(_unrecordedTime + seconds, _filteredGamepadInput.Length * HistoryStep);
        for (; _unrecordedTime >= HistoryStep * 0.99f; _unrecordedTime -= HistoryStep)
        {
            _filteredGamepadInput[_inputIndex] = target;
            _inputIndex = (_inputIndex + 1) % _filteredGamepadInput.Length;
            _inputCount = Math.Min(_inputCount + 1, _filteredGamepadInput.Length);
        }
    }

    private float ComputeMean()
    {
        float sum = 0f;
        for (int i = 0; i < _inputCount; i++)
            sum += _filteredGamepadInput[i];
        return _inputCount == 0 ? 0f : sum / _inputCount;
    }

    private static TouchController.HorizontalZone GetSide(float place) =>
        place < 0f ? TouchController.HorizontalZone.Left : TouchController.HorizontalZone.Right;

    /// <summary>Returns whether two values are on the same side. The centre belongs to both sides.</summary>
    private static bool IsSameSide(float one, float other) => one * other >= 0f;

    private static bool IsWithin(float value, Vector2 bound) => value >= bound.X && value <= bound.Y;

    private static float Read(AnimationCurve curve, float at, float without) => curve.Length == 0 ? without : curve.Evaluate(at);
}
