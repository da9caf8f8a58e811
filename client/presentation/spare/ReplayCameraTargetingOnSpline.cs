using Vehicle;

/// <summary>Looks at the car, at the racing line beside it, or at a fixed place.</summary>
public sealed class ReplayCameraTargetingOnSpline : IReplayCameraTargeting
{
    /// <summary>Speed of the target point relative to the car's. Below 1 it falls behind.</summary>
    [Authored]
    internal float _ratioSpeedCar = 1f;

    /// <summary>Whether the target point stays in its first position.</summary>
    [Authored]
    internal bool _transformStatic;

    /// <summary>
    /// Offset of the target point from the car or the racing line, along the car's axes. With <see cref="_isWorldTarget"/>, a position in the world.
    /// </summary>
    [Authored]
    internal Vector3 _offset;

    [Authored]
    internal bool _isProjectedOnSpline;

    [Authored]
    internal bool _isWorldTarget;

    private ReplayFollower _onLine;
    private ReplayFollower _onVehicle;
    private Vector3 _racingLinePosition;
    private bool _isCalculated;

    public override void Initialize(Camera camera, Actor actor)
    {
        base.Initialize(camera, actor);
        if (TryGetRacingLinePoint(_offset.Z, out _racingLinePosition, out _))
            _onLine = new ReplayFollower(_racingLinePosition);
        _onVehicle = new ReplayFollower(actor.Transform.Position);
        if (_transformStatic)
            ComputeTarget();
    }

    public override void UpdateCamera()
    {
        if (VehicleTarget is not { } vehicle)
            return;
        TryGetRacingLinePoint(0f, out _racingLinePosition, out _);
        if (!_transformStatic)
        {
            ComputeTarget();
            UpdateFOV(_targetPosition);
            Shake(vehicle);
        }
        else
        {
            UpdateFOV(vehicle.Transform.Position);
            if (!_isCalculated)
                ComputeTarget();
            _isCalculated = true;
        }
        _cameraTransform.LookAt(_targetPosition);
    }

    public override void ReattachToOriginalParent()
    {
        _onLine = default;
        _onVehicle = default;
        _isCalculated = false;
    }

    private void ComputeTarget()
    {
        Transform vehicle = VehicleTarget!.Transform;
        if (_isWorldTarget)
            _targetPosition = _offset;
        else if (_isProjectedOnSpline)
            _targetPosition = vehicle.TransformVector(_offset) + _onLine.Follow(_racingLinePosition, _ratioSpeedCar);
        else
            _targetPosition = vehicle.TransformVector(_offset) + _onVehicle.Follow(vehicle.Position, _ratioSpeedCar);
    }

    private void Shake(SceneObject vehicle)
    {
        _cameraShakeCarDistance?.UpdateCamera(Vector3.Distance(vehicle.Transform.Position, _cameraTransform.Position));
        _cameraShakeStatic?.UpdateCamera();
    }
}
