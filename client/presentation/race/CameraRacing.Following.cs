using Zorvik.Vehicle;

// Positions the camera behind the car, clear of walls and the ground.
public sealed partial class CameraRacing
{
    // In metres. BlockedRiseRatio is how far the camera rises for each metre that a wall brings it closer to the car.
    private const float WallHeight = 0.5f;
    private const float WallClearance = 0.4f;
    private const float MinEyeDistance = 1.6f;
    private const float BlockedRiseRatio = 0.4f;
    private const float MinGroundClearance = 0.7f;

    /// <summary>Seconds over which the car's height is smoothed, to soften kerbs and bumps.</summary>
    private const float GroundSmoothTime = 0.07f;

    private float _ground;
    private float _freeDistance = float.MaxValue;

    private Vector3 CarPosition => Target!.Position with { Y = _ground };

    private void Measure()
    {
        ApplySettings();
        _currentTargetVelocity = Car.Velocity;
        _currentTargetSpeed = _currentTargetVelocity.Length;
        _dampedTargetSpeed = Damp(_dampedTargetSpeed, _currentTargetSpeed, ref _targetSpeedDampSpeed, _velocityDampingDuration);
        CameraRacingSettings.Data settings = Settings;
        float ratio = Maths.InverseLerp(settings.VelocityForLowSpeed, settings.VelocityForHighSpeed, _dampedTargetSpeed);
        _currentSpeedRatio = ratio;
        _currentCameraDistance = Maths.Lerp(_distanceAtLowSpeed, _distanceAtHighSpeed, ratio);
        _currentCameraAltitude = Maths.Lerp(settings.AltitudeAtLowSpeed, settings.AltitudeAtHighSpeed, ratio);
        _currentCameraFov = Maths.Lerp(_fovAtLowSpeed, _fovAtHighSpeed, ratio);
        _currentCameraPitch = Maths.Lerp(settings.PitchAtLowSpeed, settings.PitchAtHighSpeed, ratio);
        _ground += (Target!.Position.Y - _ground) * (1f - MathF.Exp(-Clock.FrameTime / GroundSmoothTime));
    }

    private void SwingPendulum()
    {
        Vector3 back = -Target!.Forward;
        _pendulumOrigin = CarPosition + Vector3.Up * OffsetedCameraAltitude;
        _pendulumPosition = Maths.SmoothDamp(
            _pendulumPosition,
            _pendulumOrigin,
            ref _pendulumPositionDampVelocity,
            _pendulumDampingDuration,
            Clock.FrameTime
        );
        float squared = (_pendulumPosition - _pendulumOrigin).SquareLength;
        if (squared > Epsilon)
            _pendulumDir = (_pendulumPosition - _pendulumOrigin).Normalized;
        if (_pendulumDir == Vector3.Zero)
            _pendulumDir = back;
        if (squared < 0.01f)
            _pendulumPosition = _pendulumOrigin + _pendulumDir * 0.1f;
        float angle = Vector3.Angle(_pendulumDir, back);
        if (angle > _pendulumAngle)
        {
            float attenuation = MathF.Pow(
                Maths.InverseLerp(_pendulumStartAttenuateAngle, _pendulumMaxAttenuatedAngle, _pendulumAngle),
                _pendulumAngleAttenuationPow
            );
            float limited = MathF.Min(_pendulumAngle + (1f - attenuation) * (angle - _pendulumAngle), _pendulumMaxAttenuatedAngle);
            if (limited != angle)
            {
                float length = (_pendulumPosition - _pendulumOrigin).Length;
                _pendulumDir = Vector3.Slerp(back, _pendulumDir, limited / angle).Normalized;
                _pendulumPosition = _pendulumOrigin + _pendulumDir * length;
                angle = limited;
            }
        }
        _pendulumAngle = angle;
    }

    private void UpdateAccelerationOffsets()
    {
        _curSpeed = _currentTargetSpeed;
        _curAccel = _accelChangeScanner.AccelGain + _accelChangeScanner.BrakeGain;
        CameraRacingSettings.Data settings = Settings;
        bool isSpeedingUp = _curAccel > -Epsilon;
        float most = isSpeedingUp ? settings.MaxAcceleration : settings.MaxDeceleration;
        float pitch = isSpeedingUp ? settings.AccelerationPitchOffset : settings.DecelerationPitchOffset;
        float distance = isSpeedingUp ? settings.AccelerationDistanceToTargetOffset : settings.DecelerationDistanceToTargetOffset;
        float fov = isSpeedingUp ? settings.AccelerationFovOffset : settings.DecelerationFovOffset;
        float strength = most == 0f ? 0f : Maths.Clamp01(MathF.Abs(_curAccel) / MathF.Abs(most));
        float time = _accelFeedbackTransitionTime.Evaluate(MathF.Abs(_curAccel));
        _accelCurPitchOffset = Damp(_accelCurPitchOffset, strength * pitch, ref _accelPitchOffsetDampSpeed, time);
        _accelCurDistToTargetOffset = Damp(_accelCurDistToTargetOffset, strength * distance, ref _accelDistToTargetOffsetDampSpeed, time);
        _accelCurFovOffset = Damp(_accelCurFovOffset, strength * fov, ref _accelFovOffsetDampSpeed, time);
    }

    /// <summary>
    /// Returns the camera's position. A slow car drags the camera along as on a rope. Behind a fast car, the camera swings like a pendulum.
    /// </summary>
    private Vector3 Follow()
    {
        float targetDistance = OffsetedCameraDistance;
        _curDragToDampRatio = Damp(_curDragToDampRatio, ComputeDampRatio(), ref _dragToDampSmoothDampSpeed, _DragToDampBlendDuration);
        Vector3 toOrigin = _pendulumOrigin - _previousDragPosition;
        float distance = toOrigin.Length;
        if (distance > targetDistance)
            _previousDragPosition += toOrigin.Normalized * (distance - targetDistance);
        else if (distance <= _minDistanceEvenDragged)
            _previousDragPosition += toOrigin.Normalized * (distance - _minDistanceEvenDragged);
        return Vector3.Lerp(_previousDragPosition, _pendulumOrigin + _pendulumDir * targetDistance, _curDragToDampRatio);
    }

    private float ComputeDampRatio()
    {
        float velocity = Car.LongitudinalVelocity;
        if (velocity <= _velocityUnderWhichPureDrag)
            return 0f;
        if (velocity >= _velocityOverWhichPureDamp)
            return 1f;
        DriftContext drift = Car.DriftContext;
        if (drift.IsActivating || drift.IsActivated)
            return 0f;
        float ratio = Maths.InverseLerp(_velocityUnderWhichPureDrag, _velocityOverWhichPureDamp, velocity);
        return drift.IsDeactivating ? ratio * (1f - drift.ActivationCoefficient) : ratio;
    }

    private Vector3 ComputeLookAt() => CarPosition + Target!.Forward * Settings.LookAtZOffset + Vector3.Up * OffsetedCameraAltitude;

    private void Place(Vector3 position, Vector3 lookAt)
    {
        Camera.FieldOfView = _currentCameraFov + FovOffset + _accelCurFovOffset;
        Vector3 way = lookAt - position with { Y = MathF.Max(lookAt.Y - 0.5f, position.Y) };
        Vector3 axis = Vector3.Cross(way, Vector3.Up);
        axis = axis.SquareLength < Epsilon ? Vector3.Right : axis.Normalized;
        way = Quaternion.AngleAxis(_roadReaderCurPitchOffset + _accelCurPitchOffset, axis) * way;
        Transform.Position = AvoidWallsAndGround(lookAt - way);
        Transform.LookAt(lookAt + Vector3.Up * _roadReaderCurTargetYOffset);
        _currentCameraTilt = _targetRacer?.TouchController is { IsSteeredByTilt: true }
            ? -_maxTiltCorrection * _targetRacer.TouchController.SteeringControlPosition
            : 0f;
        Transform.Rotation *= Quaternion.Euler(_currentCameraPitch, 0f, _currentCameraTilt);
    }

    /// <summary>Keeps the camera on the car's side of walls and above the ground.</summary>
    private Vector3 AvoidWallsAndGround(Vector3 eye)
    {
        Vector3 car = CarPosition;
        Vector3 way = eye - car with { Y = eye.Y };
        float distance = way.Length;
        if (distance < MinEyeDistance)
            return eye;
        bool isBlocked =
            Physics.RayCast(car + Vector3.Up * WallHeight, way / distance, distance + WallClearance, out RayHit wall)
            && wall.Collider.Surface == SurfaceKind.Wall;
        float room = isBlocked ? MathF.Max(wall.Distance - WallClearance, MinEyeDistance) : distance;
        // The camera comes closer quickly and moves away slowly.
        float smoothTime = room < _freeDistance ? 0.1f : 0.5f;
        if (_freeDistance > distance && !isBlocked)
            _freeDistance = distance;
        else
            _freeDistance += (room - _freeDistance) * (1f - MathF.Exp(-Clock.FrameTime / smoothTime));
        if (_freeDistance < distance)
            eye = car with { Y = eye.Y } + way * (_freeDistance / distance) + Vector3.Up * ((distance - _freeDistance) * BlockedRiseRatio);
        if (Physics.RayCast(eye + Vector3.Up * 4f, Vector3.Down, 8f, out RayHit ground))
            eye.Y = MathF.Max(eye.Y, ground.Point.Y + MinGroundClearance);
        return eye;
    }

    private static float Damp(float current, float target, ref float velocity, float smoothTime) =>
        smoothTime <= 0f ? target : Maths.SmoothDamp(current, target, ref velocity, smoothTime, float.PositiveInfinity, Clock.FrameTime);
}
