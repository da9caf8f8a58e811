using Zorvik.Inputs;
using Zorvik.Vehicle;

// Adjusts the view to slopes ahead, and rotates it with the gamepad's right stick.
public sealed partial class CameraRacing
{
    /// <summary>Value of <see cref="_axisAlignedTargetYaw"/> while the view isn't snapped to an axis.</summary>
    private const float NoAxis = -1f;

    /// <summary>In degrees.</summary>
    private const float DELTA_ANGLE_THRESHOLD_TO_UPDATE_REF_YAW = 5f;

    // Seconds.
    private const float ROAD_READER_PITCH_OFFSET_DAMPING_DURATION = 0.5f;
    private const float ROAD_READER_TARGET_Y_OFFSET_DAMPING_DURATION = 0.5f;

    /// <summary>Squared deflection below which the stick is ignored.</summary>
    [Authored]
    internal float _manualYawStickDeadZone = 0.2f;

    /// <summary>
    /// In degrees per second. If the player turns the stick faster than this, or has just started to use it, the view snaps to the nearest of 0, 90,
    /// 180 and 270 degrees.
    /// </summary>
    [Authored]
    internal float _manualYawSpeedRotationThresholdToSnap = 900f;

    [Authored]
    internal float _manualYawDeltaAngleFromStraightAxis = 45f;

    /// <summary>Seconds of damping when the view rotates, by the angle of the rotation in degrees.</summary>
    [Authored]
    internal AnimationCurve _manualYawDampingDuration = new(new Keyframe(0f, 0.25f), new Keyframe(180f, 0.1f));

    /// <summary>
    /// What the camera looks at, by the rotation of the view in degrees. A value of 0 is a point in front of the car, 1 is the car itself.
    /// </summary>
    [Authored]
    internal AnimationCurve _targetOnFrontOrHotSpot = new(new Keyframe(0f, 0f), new Keyframe(45f, 1f));

    private float _curYaw;
    private float _refYaw;
    private float _curInputYaw;
    private float _lastInputYaw;
    private float _axisAlignedTargetYaw = NoAxis;
    private float _curYawDampSpeed;
    private float _lookAtTargetPositionRatio;
    private bool _wasPlayerIsManipulatingYaw;
    private float _roadReaderCurPitchOffset;
    private float _roadReaderPitchOffsetDampSpeed;
    private float _roadReaderCurTargetYOffset;
    private float _roadReaderTargetYOffsetDampSpeed;

    /// <summary>Returns the nearest of 0, 90, 180 and 270 degrees. Halfway angles are rounded up.</summary>
    public static float ClampAngleTo90Degres(float angle) => MathF.Floor(Maths.Repeat(angle, 360f) / 90f + 0.5f) % 4f * 90f;

    private void ResetLook()
    {
        _curYaw = 0f;
        _refYaw = 0f;
        _curYawDampSpeed = 0f;
        _lookAtTargetPositionRatio = 0f;
        _roadReaderCurPitchOffset = 0f;
        _roadReaderPitchOffsetDampSpeed = 0f;
        _roadReaderCurTargetYOffset = 0f;
        _roadReaderTargetYOffsetDampSpeed = 0f;
    }

    private void ReadRoad()
    {
        CameraRacingSettings.Data settings = Settings;
        float length = 0f;
        if (Car.RacingLineAnalyzer is not { } line)
            return;
        bool isFound = line.TryGetData(
            ComputeReadingTime(settings),
            ref length,
            float.MaxValue,
            0f,
            out _,
            out Zorvik.TrackNetwork.RacingLineItem? item,
            out _
        );
        if (!isFound || item is null)
            return;
        float slope = MathF.Asin(Maths.Clamp(item.Forward.Y, -1f, 1f)) * Constants.RadToDeg * Vector3.Dot(Target!.Forward, item.Forward);
        (float most, float pitch, float height) =
            slope > -Epsilon
                ? (settings.AscendingSlopeMaxAngle, settings.AscendingSlopeMaxPitchOffset, settings.AscendingSlopeCameraTargetYOffset)
                : (settings.DescendingSlopeMaxAngle, settings.DescendingSlopeMaxPitchOffset, settings.DescendingSlopeCameraTargetYOffset);
        float strength = most == 0f ? 0f : Maths.Clamp01(MathF.Abs(slope) / MathF.Abs(most));
        _roadReaderCurPitchOffset = Damp(
            _roadReaderCurPitchOffset,
            strength * pitch,
            ref _roadReaderPitchOffsetDampSpeed,
            ROAD_READER_PITCH_OFFSET_DAMPING_DURATION
        );
        _roadReaderCurTargetYOffset = Damp(
            _roadReaderCurTargetYOffset,
            strength * height,
            ref _roadReaderTargetYOffsetDampSpeed,
            ROAD_READER_TARGET_Y_OFFSET_DAMPING_DURATION
        );
    }

    private float ComputeReadingTime(CameraRacingSettings.Data settings)
    {
        float low = settings.VelocityForLowSpeed;
        if (low <= Epsilon || _currentTargetSpeed <= Epsilon)
            return 0f;
        return _currentTargetSpeed >= low
            ? Maths.Lerp(settings.RoadReadingDistanceAtLowSpeed, settings.RoadReadingDistanceAtHighSpeed, _currentSpeedRatio)
                / _currentTargetSpeed
            : Maths.Lerp(0f, settings.RoadReadingDistanceAtLowSpeed / low, _currentTargetSpeed / low);
    }

    private (Vector3 Position, Vector3 LookAt) LookAround(Vector3 position, Vector3 lookAt)
    {
        float target = ReadStick(out bool isManipulating);
        _curYaw = Maths.Repeat(_curYaw, 360f);
        float aim = _curYaw + Maths.DeltaAngle(_curYaw, target);
        _curYaw = Damp(
            _curYaw,
            aim,
            ref _curYawDampSpeed,
            _manualYawDampingDuration.Evaluate(MathF.Abs(Maths.DeltaAngle(_refYaw, target)))
        );
        if (MathF.Abs(Maths.DeltaAngle(_curYaw, target)) < DELTA_ANGLE_THRESHOLD_TO_UPDATE_REF_YAW)
            _refYaw = target;
        _wasPlayerIsManipulatingYaw = isManipulating;
        _lookAtTargetPositionRatio = _targetOnFrontOrHotSpot.Evaluate(MathF.Abs(Maths.DeltaAngle(0f, _curYaw)));
        Vector3 center = CarPosition with { Y = lookAt.Y };
        return (
            Quaternion.AngleAxis(_curYaw, Vector3.Up) * (position - center) + center - position,
            (center - lookAt) * Maths.Clamp01(_lookAtTargetPositionRatio)
        );
    }

    /// <summary>Returns the angle at which the player wants to look, in degrees from straight ahead.</summary>
    private float ReadStick(out bool isManipulating)
    {
        TwoAxisInputControl stick = (_targetRacer?.TouchController?.InputDevice ?? InputManager.MainDevice).RightStick;
        isManipulating = stick.Value.SquareLength > _manualYawStickDeadZone && !ControlBindings.IsRightStickBound;
        _lastInputYaw = _curInputYaw;
        if (!isManipulating)
        {
            _axisAlignedTargetYaw = NoAxis;
            return 0f;
        }
        float target = stick.Angle;
        _curInputYaw = target;
        float speed = MathF.Abs(Maths.DeltaAngle(_curInputYaw, _lastInputYaw)) / (Clock.FrameTime > 0f ? Clock.FrameTime : 1f);
        if (_axisAlignedTargetYaw >= 0f)
        {
            float axis = _axisAlignedTargetYaw;
            if (axis == _refYaw && MathF.Abs(Maths.DeltaAngle(target, axis)) > _manualYawDeltaAngleFromStraightAxis)
                _axisAlignedTargetYaw = NoAxis;
            return axis;
        }
        if (speed <= _manualYawSpeedRotationThresholdToSnap && _wasPlayerIsManipulatingYaw)
            return target;
        float snapped = ClampAngleTo90Degres(target);
        bool isNearAxis = MathF.Abs(Maths.DeltaAngle(target, snapped)) < _manualYawDeltaAngleFromStraightAxis;
        if (!isNearAxis)
            return target;
        _axisAlignedTargetYaw = snapped;
        return snapped;
    }
}
