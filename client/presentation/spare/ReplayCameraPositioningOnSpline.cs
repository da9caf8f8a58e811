using Vehicle;
using Zorvik.TrackNetwork;

/// <summary>Keeps the camera beside the car or a point of the racing line, and above the ground.</summary>
public sealed class ReplayCameraPositioningOnSpline : IReplayCameraPositioning
{
    public enum CoordinateRelativeTo
    {
        Spline = 0,
        World = 1,
    }

    // In metres. The ray to the ground starts above the camera.
    private const float _verticalOffset = 5f;
    private const float _minGroundDistance = 0.3f;
    private const float GroundRayLength = 10f;

    /// <summary>Whether the camera stays at its first position.</summary>
    [Authored]
    internal bool _transformStatic;

    /// <summary>Speed of the camera relative to the car's. Below 1 it falls behind.</summary>
    [Authored]
    internal float _ratioSpeedCar = 1f;

    [Authored]
    internal CoordinateRelativeTo _offsetRelativeTo;

    [Authored]
    internal Vector3 _offset;

    /// <summary>
    /// Whether the camera follows a point on the racing line instead of the car. The offset's Z says how far ahead of the car this point is.
    /// </summary>
    [Authored]
    internal bool _isProjectedOnSpline;

    private RacingLineItem? _racingLineItemTarget;
    private ReplayFollower _onLine;
    private ReplayFollower _onVehicle;
    private bool _isCalculated;

    public override void Initialize(Camera camera, Actor actor)
    {
        base.Initialize(camera, actor);
        ComputePosition();
    }

    public override void ComputePosition()
    {
        if (TryGetRacingLinePoint(_offset.Z, out Vector3 linePoint, out _racingLineItemTarget))
            _onLine = new ReplayFollower(linePoint);
        Vector3 vehicle = VehicleTarget!.Transform.Position;
        _onVehicle = new ReplayFollower(vehicle);
        Transform.Position = ComputeOffset() + (_isProjectedOnSpline ? linePoint : vehicle);
    }

    public override void UpdateCamera()
    {
        if (VehicleTarget is not { } vehicle || (_transformStatic && _isCalculated))
            return;
        _isCalculated = true;
        TryGetRacingLinePoint(_offset.Z, out Vector3 linePoint, out _racingLineItemTarget);
        _position = _isProjectedOnSpline
            ? _onLine.Follow(linePoint, _ratioSpeedCar)
            : _onVehicle.Follow(vehicle.Transform.Position, _ratioSpeedCar);
        _position = AvoidGround(_position + ComputeOffset());
        _cameraTransform.Position = _position;
    }

    public override void ReattachToOriginalParent()
    {
        _racingLineItemTarget = null;
        _onLine = default;
        _onVehicle = default;
        _isCalculated = false;
    }

    /// <summary>Raises a position that is below the ground or too close to it.</summary>
    public Vector3 AvoidGround(Vector3 position)
    {
        Vector3 up = _cameraTransform.Up;
        Vector3 above = position + _cameraTransform.Forward * _camera.NearPlane + up * _verticalOffset;
        if (!Physics.RayCast(above, -up, GroundRayLength, out RayHit hit, Camera.EverythingMask))
            return position;
        return position + Vector3.Up * MathF.Max(0f, _minGroundDistance - (hit.Distance - _verticalOffset));
    }

    protected override void OnEnable()
    {
        if (VehicleTarget is not null)
            ComputePosition();
    }

    private Vector3 ComputeOffset()
    {
        if (_offsetRelativeTo == CoordinateRelativeTo.World || _racingLineItemTarget is null)
            return _offset;
        _vehicleActorTarget!.TryGetRacingLineTransform(out _, out _, out Vector3 forward);
        return Quaternion.LookRotation(forward) * (_isProjectedOnSpline ? _offset with { Z = 0f } : _offset);
    }
}
