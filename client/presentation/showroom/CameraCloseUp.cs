using Zorvik.Common;
using Zorvik.Graphics;

namespace DeduzazovudIrad;

/// <summary>
/// Shows a car or a place at close range. The player can turn the camera around the target and zoom. Angles are in degrees, distances in metres.
/// </summary>
public sealed partial class CameraCloseUp : Component, IPausable
{
    private const float FarPointDistance = 100f;
    private const float MaxDistanceRatio = 0.99f;

    /// <summary>The camera's maximum distance from the target if no <see cref="OrbitalCamLimitsExtern"/> is set.</summary>
    [Authored]
    internal float _maxDistanceToCollider = 4f;

    [Authored]
    internal float _minDistance = 0.1f;

    /// <summary>Whether the camera stays at least <see cref="_collisionOffsetDistance"/> away from colliders.</summary>
    [Authored]
    internal bool _enableCollisionTest = true;

    [Authored]
    internal float _rayOriginBackDistance = 5f;

    [Authored]
    internal float _collisionOffsetDistance = 0.5f;

    // Limits of the downward pitch.
    [Authored]
    internal float _minPitch = 20f;

    [Authored]
    internal float _maxPitch = 35f;

    /// <summary>Pitch of a new view, as a fraction between the two limits.</summary>
    [Authored]
    internal float _startingPitchRatio = 0.5f;

    /// <summary>The camera looks at a point this far above the target's position.</summary>
    [Authored]
    internal float _YOffset = 0.5f;

    [Authored]
    internal float _worldMinAltitude;

    private readonly Preventer<object> _movePreventers = new();
    private Transform? _targetTransform;
    private Vector3 _targetPosition;
    private OrbitalCamLimitsExtern? _camLimitsExtern;
    private OrbitalCamLimitsIntern? _camLimitsIntern;
    private float _currentDistance;
    private float _wantedDistance;
    private float _currentMinDistance;
    private float _currentMaxDistance;
    private float _currentDistanceRatio = 1f;
    private float _currentPitch;
    private bool _paused;

    public Transform? TargetTransform => _targetTransform.Alive;
    public Vector3 TargetPosition => _targetPosition;
    public bool CanMove => _movePreventers.IsEmpty();
    public float CurrentDistance => _currentDistance;
    public float CurrentMinDistance => _currentMinDistance;
    public float MinDistance => _minDistance;

    /// <summary>The camera's distance, from 0 (nearest) to 1 (farthest).</summary>
    public float CurrentDistanceRatio => _currentDistanceRatio;
    public bool IsAtMaxDistance => _currentDistanceRatio >= MaxDistanceRatio;

    public float MinPitch
    {
        get => _minPitch;
        set
        {
            _minPitch = value;
            _maxPitch = MathF.Max(_maxPitch, value);
        }
    }

    public float MaxPitch
    {
        get => _maxPitch;
        set
        {
            _minPitch = MathF.Min(_minPitch, value);
            _maxPitch = value;
        }
    }

    /// <summary>Looks at a target and follows it.</summary>
    /// <param name="wantedAt">Direction of the view. Only its yaw is used.</param>
    /// <param name="distanceRatio">0 is the nearest distance.</param>
    public void LookAtTarget(Transform target, Vector3 wantedAt, float distanceRatio)
    {
        _targetTransform = target;
        LookAt(OffsetPosition(target.Position), wantedAt, distanceRatio);
    }

    /// <summary>Looks at a fixed position.</summary>
    /// <param name="wantedAt">Direction of the view. Only its yaw is used.</param>
    /// <param name="distanceRatio">0 is the nearest distance.</param>
    public void LookAtWorldPosition(Vector3 position, Vector3 wantedAt, float distanceRatio)
    {
        _targetTransform = null;
        StopZoom();
        LookAt(OffsetPosition(position), wantedAt, distanceRatio);
    }

    public void LookAt(Vector3 targetPosition, Vector3 wantedAt, float distanceRatio)
    {
        _targetPosition = targetPosition;
        _currentPitch = Maths.Lerp(_minPitch, _maxPitch, _startingPitchRatio);
        Place(
            targetPosition
                - Quaternion.LookRotation((wantedAt with { Y = 0f }).Normalized) * Quaternion.Euler(_currentPitch, 0f, 0f) * Vector3.Forward
        );
        ComputeMinMaxDistance();
        _wantedDistance = Maths.Lerp(_currentMinDistance, _currentMaxDistance, Maths.Clamp01(distanceRatio));
        ChangeDistance(_wantedDistance);
    }

    /// <summary>Places the camera, which then keeps turning at its current speed.</summary>
    public void ForcePosition(Vector3 localPosition)
    {
        _force = true;
        Transform.LocalPosition = localPosition;
        Transform.LookAt(_targetPosition);
    }

    public void SetCamLimitsExtern(OrbitalCamLimitsExtern? limits)
    {
        _camLimitsExtern = limits;
        limits?.Init();
    }

    public void SetCamLimitsIntern(OrbitalCamLimitsIntern? limits)
    {
        _camLimitsIntern = limits;
        limits?.Init();
    }

    public void RemoveCamLimitsExtern() => _camLimitsExtern = null;

    public void AddMovePreventer(object preventer)
    {
        _movePreventers.Add(preventer);
        if (_touching)
            StopMove(keepInertia: false);
    }

    public void RemoveMovePreventer(object preventer) => _movePreventers.Remove(preventer);

    public Vector3 OffsetPosition(Vector3 position) => position + Vector3.Up * _YOffset;

    public void ChangeDistance(float distance)
    {
        _currentDistance = distance;
        Transform.Position = _targetPosition + (Transform.Position - _targetPosition).Normalized * distance;
        _currentDistanceRatio = Maths.InverseLerp(_currentMinDistance, _currentMaxDistance, distance);
    }

    /// <summary>Updates the distance limits, from the limiting shapes and obstacles.</summary>
    public void ComputeMinMaxDistance()
    {
        _currentMinDistance = _minDistance;
        _currentMaxDistance = _maxDistanceToCollider;
        Vector3 sight = (_targetPosition - Transform.Position).Normalized;
        Vector3 far = _targetPosition - sight * FarPointDistance;
        if (_camLimitsExtern != null)
            _currentMaxDistance = _camLimitsExtern.GetLimitedMaxDistance(_targetPosition, far);
        if (_camLimitsIntern != null)
            _currentMinDistance = _camLimitsIntern.GetLimitedMinDistance(_targetPosition, far, _currentPitch);
        if (_enableCollisionTest)
            _currentMinDistance = MathF.Max(_currentMinDistance, GetMinColisionDistance(sight));
        _currentMaxDistance = MathF.Max(_currentMaxDistance, _currentMinDistance);
        _wantedDistance = Maths.Clamp(_wantedDistance, _currentMinDistance, _currentMaxDistance);
    }

    /// <param name="sight">Direction from the camera to its target.</param>
    public float GetMinColisionDistance(Vector3 sight)
    {
        Vector3 origin = Transform.Position - sight * _rayOriginBackDistance;
        float length = Vector3.Distance(origin, _targetPosition);
        float free = Physics.RayCast(origin, sight, length, out RayHit hit, 1 << SceneLayers.Clearance)
            ? Maths.Clamp(hit.Distance, 0f, length)
            : length;
        return Maths.Clamp(length - free + _collisionOffsetDistance, 0f, _maxDistanceToCollider);
    }

    /// <summary>Returns the minimum pitch, raised if necessary to keep the camera above the floor.</summary>
    public float ComputeConstrainedMinPitch()
    {
        float floor =
            MathF.Asin((_worldMinAltitude - _targetPosition.Y) / Vector3.Distance(Transform.Position, _targetPosition)) * Maths.ToDegrees;
        return floor > _minPitch ? floor : _minPitch;
    }

    public void OnGamePaused()
    {
        UnsubscribeFromTouches();
        _paused = true;
        StopMove(keepInertia: false);
    }

    public void OnGameResumed()
    {
        SubscribeToTouches();
        _paused = false;
    }

    protected override void OnEnable()
    {
        SubscribeToTouches();
        ComputeMinMaxDistance();
        if (GameManager.TryGetInstance?.IsPaused() == true)
            OnGamePaused();
        PauseManager.Instance.RegisterPausable(this);
    }

    protected override void OnDisable()
    {
        if (PauseManager.HasInstance)
            PauseManager.Instance.UnregisterPausable(this);
        _paused = false;
        UnsubscribeFromTouches();
        StopZoom();
        StopMove(keepInertia: false);
    }

    protected override void OnFrame()
    {
        if (_paused)
            return;
        ReadWheel();
        if (Zorvik.Inputs.ZorvikStandaloneInputModule.IsRemoteZoomRequested())
            OnGamepadRequestChangeZoom();
        Vector2 turn = ConsumeMotion();
        ComputeMinMaxDistance();
        bool isNearer = _wantedDistance != _currentDistance;
        if (isNearer)
            ChangeDistance(_wantedDistance);
        if (isNearer || turn != Vector2.Zero)
            Turn(turn);
        if (Keyboard.WasPressed(Key.F))
            _force = !_force;
    }

    protected override void OnLateFrame()
    {
        if (_paused || TargetTransform is not { } target)
            return;
        Vector3 position = OffsetPosition(target.Position);
        if (position == _targetPosition)
            return;
        Transform.Position += position - _targetPosition;
        _targetPosition = position;
    }

    protected override void OnDestroy()
    {
        _targetTransform = null;
        _camLimitsExtern = null;
        _camLimitsIntern = null;
        _slideEvent = default;
        _movePreventers.Delete();
    }

    /// <param name="turn">How far the camera moves around its target, in degrees: horizontally (X) and downwards (Y).</param>
    private void Turn(Vector2 turn)
    {
        float pitch = Maths.Clamp(_currentPitch - turn.Y, ComputeConstrainedMinPitch(), _maxPitch);
        Vector3 old = Transform.Position;
        Vector3 position = old.OrbitAround(_targetPosition, Transform.Right, pitch - _currentPitch)
            .OrbitAround(_targetPosition, Vector3.Up, turn.X);
        _currentPitch = pitch;
        Place(
            _camLimitsExtern is { UseYawLimits: true } limits && limits != null ? limits.ClampYaw(_targetPosition, old, position) : position
        );
    }

    private void Place(Vector3 position)
    {
        Transform.Position = position;
        Transform.LookAt(_targetPosition);
    }
}
