/*
 * Places the camera behind the car in each physics step, opposite to a smoothed horizontal
 * heading. Speed sets both the distance and the field of view, and an obstacle on the ray from the
 * car brings the camera nearer.
 */
using Zorvik.Vehicle;

/// <summary>Follows a car. The faster the car is, the closer the camera gets.</summary>
public sealed class CameraBehind : Component
{
    private const float FullSpeed = 80f;
    private const float SlowView = 55f;
    private const float FastView = 72f;

    [Authored]
    internal Transform? _target;

    // In metres.
    [Authored]
    internal float _height = 1f;

    [Authored]
    internal float _minDistance = 1f;

    [Authored]
    internal float _maxDistance = 5f;

    [Authored]
    internal float _positionDamping = 3f;

    [Authored]
    internal float _velocityDamping = 2.5f;

    /// <summary>Layers of obstacles that the camera ignores. By default, these are all layers.</summary>
    [Authored]
    internal int _ignoreLayers = -1;

    private Dynamics? _vehicleDynamics;
    private Camera? _selfCamera;
    private Vector3 _prevVelocity;

    protected override void OnFirstFrame()
    {
        _vehicleDynamics = _target.Alive?.GetComponent<Dynamics>();
        _selfCamera = GetComponent<Camera>();
    }

    protected override void OnPhysicsStep()
    {
        if (_target == null || _vehicleDynamics == null || _selfCamera == null)
            return;
        Vector3 velocity = _vehicleDynamics.Velocity;
        // The old heading has length 1, but the velocity has its full length, so a fast car pulls
        // the camera round sooner. At a weight of 0.05, a velocity of length 19 counts as much as
        // the old heading.
        Vector3 way = Vector3.Lerp(_prevVelocity, velocity, _velocityDamping * Clock.FixedStep) with { Y = 0f };
        float speed = Maths.Clamp01(velocity.Length / FullSpeed);
        _selfCamera.FieldOfView = Maths.Lerp(SlowView, FastView, speed);
        // At a standstill the blend only shortens the old heading. Normalizing restores it, so the
        // camera stays behind the car.
        _prevVelocity = way.Normalized;

        Vector3 origin = _target.Position + Vector3.Up * _height;
        // At speed 40, halfway to `FullSpeed`, the defaults give a distance of 3 and a view of
        // 63.5.
        float distance = Maths.Lerp(_maxDistance, _minDistance, speed);
        Vector3 aim = Physics.RayCast(origin, -_prevVelocity, distance, out RayHit hit, ~_ignoreLayers)
            ? hit.Point
            : origin - _prevVelocity * distance;
        Transform.Position = Vector3.Lerp(Transform.Position, aim, _positionDamping * Clock.FixedStep);
        Transform.LookAt(origin);
    }
}
