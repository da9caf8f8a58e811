/*
 * Holds a camera at a distance from an aimed point and moves that point over the ground. The point
 * isn't stored: it follows from position, forward direction and _currentDistance, and LookAt does
 * the reverse. OnFrame applies a pending _wantedDistance, lets UpdateIntent settle the requested
 * velocity, fits it to the ground, constrains the new point and calls LookAt. It does nothing
 * while the game is paused or the current control is Travel. Other objects block movement or
 * zooming by registering as preventers, and the camera registers itself for pauses and travels.
 */
using Zorvik.Common;
using Zorvik.Inputs;

namespace DeduzazovudIrad;

/// <summary>
/// A camera that hovers over the ground and looks down at it. Its pitch and field of view depend on the distance. Angles are in degrees, distances in
/// metres.
/// </summary>
public sealed partial class CameraFreeRoam : Engine.Component, IPausable
{
    public enum ControlType
    {
        None = 0,
        TouchGrip = 1,
        PinchGrip = 2,
        Stick = 3,
        Travel = 4,
    }

    [Flags]
    public enum PreventedMotion
    {
        Move = 1,
        Zoom = 2,
        /// <summary>
        /// Has the bits of both Move and Zoom set, so the flag tests in AddMotionPreventer and
        /// RemoveMotionPreventer match both.
        /// </summary>
        Any = int.MaxValue,
    }

    /// <summary>How the requested movement follows the ground.</summary>
    public enum RefiningAlgorithm
    {
        WorldSpace = 0,

        /// <summary>The camera moves as fast uphill as on the flat.</summary>
        NormalProject = 1,
        ProjectionMatrix = 2,
    }

    private const float MaxDistanceTolerance = 0.1f;

    [Authored]
    internal float _minDistance = 5f;

    [Authored]
    internal float _maxDistance = 10f;

    /// <summary>Initial distance, as a fraction between the smallest and the largest.</summary>
    [Authored]
    internal float _startingDistanceRatio = 0.5f;

    [Authored]
    internal float _fovAtMinDistance = 50f;

    [Authored]
    internal float _fovAtMaxDistance = 50f;

    [Authored]
    internal float _pitchAtMinDistance = 45f;

    [Authored]
    internal float _pitchAtMaxDistance = 45f;

    [Authored]
    internal RefiningAlgorithm _roamingIntentRefining;

    // Seconds until the camera reaches the requested speed, and until it comes to rest.
    [Authored]
    internal float _inertiaBuildDuration = 0.1f;

    [Authored]
    internal float _inertiaDurationOnRelease = 0.3f;

    /// <summary>Squared speed at which the camera stops.</summary>
    [Authored]
    internal float _inertiaSqrMagnitudeMinThreshold = 0.1f;

    /// <summary>Logs the camera's movement, for tuning.</summary>
    [Authored]
    internal bool _enableLogging;

    /// <summary>
    /// Movement is allowed only while this is empty, so several objects can block it independently
    /// and each lifts just its own block.
    /// </summary>
    private readonly Preventer<object> _movePreventers = new();
    private readonly Preventer<object> _zoomPreventers = new();
    private Camera? _selfCamera;
    private bool _paused;
    /// <summary>
    /// Set by AimAt, so that OnFirstFrame doesn't replace a view chosen before the first frame with
    /// the starting view.
    /// </summary>
    private bool _alreadyAimed;
    private bool _inertia;
    private ControlType _currentControl;
    private float _currentDistance;
    /// <summary>
    /// Differs from _currentDistance while a zoom is pending. OnFrame applies the difference in one
    /// step.
    /// </summary>
    private float _wantedDistance;

    /// <summary>Requested velocity of the point at which the camera looks, in metres per second.</summary>
    private Vector3 _roamingIntentVelocity;
    /// <summary>
    /// Smoothed copy of the requested velocity. It doesn't move the camera during control, but
    /// supplies the speed of the glide after release.
    /// </summary>
    private Vector3 _currentInertiaVelocity;
    /// <summary>
    /// State that SmoothDamp carries from frame to frame. Building up and slowing down share it, so
    /// the change of speed continues smoothly on release.
    /// </summary>
    private Vector3 _inertiaSmoothVelocity;
    private Listeners<Action> _cameraViewUpdatedEvent;
    private Listeners<Action> _travelEndedEvent;
    private Listeners<Action> _zoomAppliedEvent;
    private Listeners<Action<bool>> _canMoveChangeEvent;

    public event Action ViewUpdated
    {
        add => _cameraViewUpdatedEvent.Add(value);
        remove => _cameraViewUpdatedEvent.Remove(value);
    }

    /// <summary>Raised when the camera has arrived, but not when a travel was stopped.</summary>
    public event Action TravelEnded
    {
        add => _travelEndedEvent.Add(value);
        remove => _travelEndedEvent.Remove(value);
    }

    public event Action<bool> CanMoveChangeEvent
    {
        add => _canMoveChangeEvent.Add(value);
        remove => _canMoveChangeEvent.Remove(value);
    }

    /// <summary>Raised when a gamepad has zoomed in or out.</summary>
    public event Action ZoomAppliedEvent
    {
        add => _zoomAppliedEvent.Add(value);
        remove => _zoomAppliedEvent.Remove(value);
    }

    public Camera Camera => _selfCamera ??= GetComponent<Camera>()!;
    public bool CanMove => _movePreventers.IsEmpty();
    public bool CanZoom => _zoomPreventers.IsEmpty();
    public ControlType CurrentControl => _currentControl;

    /// <summary>Whether the camera is slowing down after the player has released it.</summary>
    public bool Inertia => _inertia;
    public float CurrentDistance => _currentDistance;
    public float CurrentDistanceRatio => GetRatioFromDistance(_currentDistance);
    /// <summary>
    /// With a maximum of 10 m this becomes true from about 9.9 m, so a tiny remainder doesn't count
    /// as room to zoom out.
    /// </summary>
    public bool IsAtMaxDistance => _currentDistance >= _maxDistance - MaxDistanceTolerance;

    public float GetRatioFromDistance(float distance) => Maths.InverseLerp(_minDistance, _maxDistance, distance);

    /// <summary>
    /// The ratio is clamped, so 1.3 gives the largest distance. With limits of 5 and 10 m, 0.5
    /// gives 7.5 m.
    /// </summary>
    public float GetDistanceFromRatio(float ratio) => Maths.Lerp(_minDistance, _maxDistance, Maths.Clamp01(ratio));

    public float GetPitchForDistance(float distance) =>
        Maths.Lerp(_pitchAtMinDistance, _pitchAtMaxDistance, GetRatioFromDistance(distance));

    /// <summary>
    /// Valid only while rotation, position and _currentDistance belong together. After changing the
    /// rotation or the distance, call LookAt, or this point shifts.
    /// </summary>
    public Vector3 GetCurrentlyAimedPoint() => Transform.Position + Transform.Forward * _currentDistance;

    /// <summary>
    /// True if nothing blocks movement, or if the given object is the sole blocker. With a second
    /// blocker it is false.
    /// </summary>
    public bool CanMoveAppartFrom(object preventer) => CanMove || (_movePreventers.Count() == 1 && _movePreventers.Contains(preventer));

    /// <summary>Blocks movement or zooming. Blocking movement also ends the player's current control.</summary>
    public void AddMotionPreventer(object preventer, PreventedMotion motions)
    {
        bool could = CanMove;
        if ((motions & PreventedMotion.Move) != 0)
            _movePreventers.Add(preventer);
        if ((motions & PreventedMotion.Zoom) != 0)
            _zoomPreventers.Add(preventer);
        // Ending the control without inertia makes the next UpdateIntent set the requested
        // velocity to zero, so a drag doesn't go on.
        if (!CanMove && _currentControl != ControlType.None)
        {
            _currentControl = ControlType.None;
            CancelInertia();
        }
        RaiseIfCanMoveChanged(could);
    }

    public void RemoveMotionPreventer(object preventer, PreventedMotion motions)
    {
        bool could = CanMove;
        if ((motions & PreventedMotion.Move) != 0)
            _movePreventers.Remove(preventer);
        if ((motions & PreventedMotion.Zoom) != 0)
            _zoomPreventers.Remove(preventer);
        RaiseIfCanMoveChanged(could);
    }

    public void CancelInertia()
    {
        _inertia = false;
        _currentInertiaVelocity = Vector3.Zero;
        _inertiaSmoothVelocity = Vector3.Zero;
    }

    /// <summary>
    /// Every algorithm except WorldSpace projects the intent onto the ground's plane. Projection
    /// shortens it, so its length is restored: 3 m/s against a 45° slope becomes about 2.12 across
    /// and 2.12 up, which is 3 m/s again.
    /// </summary>
    public Vector3 RefineRoamingIntent(Vector3 intent, RefiningAlgorithm algorithm) =>
        algorithm == RefiningAlgorithm.WorldSpace
            ? intent
            : intent.ProjectOnPlane(GetAimColliderNormal(GetCurrentlyAimedPoint())).Normalized * intent.Length;

    public void OnGamePaused()
    {
        if (_paused)
            return;
        _paused = true;
        AddMotionPreventer(this, PreventedMotion.Any);
    }

    public void OnGameResumed()
    {
        if (!_paused)
            return;
        _paused = false;
        RemoveMotionPreventer(this, PreventedMotion.Any);
    }

    protected override void OnWake() => InitializeFromCollider();

    protected override void OnEnable()
    {
        TouchDeviceInputManager.Touch += OnTouch;
        TouchDeviceInputManager.Pinched += OnPinch;
        // Drops a zoom that was still pending when the camera was disabled.
        _wantedDistance = _currentDistance;
        // Catches up with a pause that began while the camera wasn't enabled.
        if (GameManager.TryGetInstance?.IsPaused() == true)
            OnGamePaused();
    }

    protected override void OnFirstFrame()
    {
        if (!_alreadyAimed)
        {
            // Both distances are set together, so the first OnFrame sees no pending zoom.
            _wantedDistance = _currentDistance = GetDistanceFromRatio(_startingDistanceRatio);
            ResetAim(0f);
        }
        PauseManager.Instance.RegisterPausable(this);
    }

    protected override void OnFrame()
    {
        if (_paused || _currentControl == ControlType.Travel)
            return;
        if (_allowRemoteZoom && ZorvikStandaloneInputModule.IsRemoteZoomRequested())
        {
            OnGamepadRequestChangeZoom();
            return;
        }
        ReadWheel();
        // Read before ApplyDistance, which changes pitch and distance. LookAt later puts the
        // camera back around this point, so a zoom keeps the same ground in the centre.
        Vector3 aimed = GetCurrentlyAimedPoint();
        bool isMoved = _wantedDistance != _currentDistance;
        if (isMoved)
            ApplyDistance(_wantedDistance);
        UpdateIntent(Clock.FrameTime);
        // A zoom alone still has to reach LookAt, because the position depends on the distance.
        // Otherwise the view is unchanged and ViewUpdated isn't raised.
        if (!isMoved && _roamingIntentVelocity == Vector3.Zero)
            return;
        Vector3 nextPoint = aimed + RefineRoamingIntent(_roamingIntentVelocity, _roamingIntentRefining) * Clock.FrameTime;
        Vector3 target = GetConstrainedAimTarget(nextPoint, Transform.Forward, _currentXZAimedBounds);
        if (_enableLogging)
            LogMove(Vector3.Distance(aimed, target), Clock.FrameTime);
        LookAt(target);
    }

    protected override void OnDisable()
    {
        // Clears the pause state and its block. OnEnable asks for the pause state again.
        OnGameResumed();
        TouchDeviceInputManager.Touch -= OnTouch;
        TouchDeviceInputManager.Pinched -= OnPinch;
        StopTravel();
        _currentControl = ControlType.None;
        CancelInertia();
    }

    protected override void OnDestroy()
    {
        if (PauseManager.HasInstance)
            PauseManager.Instance.UnregisterPausable(this);
        _movePreventers.Delete();
        _zoomPreventers.Delete();
        _cameraViewUpdatedEvent = default;
        _travelEndedEvent = default;
        _zoomAppliedEvent = default;
        _canMoveChangeEvent = default;
    }

    /// <summary>Follows the requested speed while the player controls the camera, and slows down afterwards.</summary>
    private void UpdateIntent(float time)
    {
        if (_currentControl != ControlType.None)
        {
            _currentInertiaVelocity = Maths.SmoothDamp(
                _currentInertiaVelocity,
                _roamingIntentVelocity,
                ref _inertiaSmoothVelocity,
                _inertiaBuildDuration,
                time
            );
        }
        else if (_inertia)
        {
            // The glide replaces the requested velocity, which is what OnFrame moves by. It is
            // copied before slowing down, so the first step uses the full smoothed speed.
            _roamingIntentVelocity = _currentInertiaVelocity;
            _currentInertiaVelocity = Maths.SmoothDamp(
                _currentInertiaVelocity,
                Vector3.Zero,
                ref _inertiaSmoothVelocity,
                _inertiaDurationOnRelease,
                time
            );
            // The threshold is a square: 0.1 stops the glide at about 0.32 m/s. The next frame
            // then sets the requested velocity to zero.
            if (_currentInertiaVelocity.SquareLength <= _inertiaSqrMagnitudeMinThreshold)
                CancelInertia();
        }
        else
        {
            _roamingIntentVelocity = Vector3.Zero;
        }
    }

    /// <summary>
    /// Leaves the position alone, so the caller must call LookAt afterwards. Only the pitch is
    /// replaced; the other two angles stay.
    /// </summary>
    private void ApplyDistance(float distance)
    {
        _currentDistance = distance;
        _currentXZAimedBounds = ComputeTargetBounds(distance);
        Transform.EulerAngles = Transform.EulerAngles with { X = GetPitchForDistance(distance) };
        Camera.FieldOfView = FovAt(distance);
    }

    /// <summary>
    /// Steps back from the point against the viewing direction. At a pitch of 45° and 10 m, the
    /// camera ends about 7.07 m above the point.
    /// </summary>
    private void LookAt(Vector3 aimed)
    {
        Transform.Position = aimed - Transform.Forward * _currentDistance;
        _cameraViewUpdatedEvent.Alive?.Invoke();
    }

    /// <summary>
    /// The second value is the speed after the constraints, the third the requested speed, so a gap
    /// between them shows where the camera was held back.
    /// </summary>
    private void LogMove(float distance, float time) =>
        DataLogger.Instance.LogValues(
            [time, distance / time, _roamingIntentVelocity.Length, SlopeInDeg(_stickAimedNormalRaw), SlopeInDeg(_stickAimedNormalDamped)],
            "CameraFreeRoam-Logs"
        );

    /// <summary>
    /// Rounding can push Y slightly past 1, for which Acos returns NaN, hence the clamp. Y = 1
    /// gives 0° and Y = 0.5 gives 60°.
    /// </summary>
    private static float SlopeInDeg(Vector3 normal) => MathF.Acos(Maths.Clamp(normal.Y, -1f, 1f)) * Constants.RadToDeg;

    private float FovAt(float distance) => Maths.Lerp(_fovAtMinDistance, _fovAtMaxDistance, GetRatioFromDistance(distance));

    /// <summary>
    /// Callers read CanMove before their change and pass it in, so a second blocker on top of a
    /// first raises nothing.
    /// </summary>
    private void RaiseIfCanMoveChanged(bool could)
    {
        if (could != CanMove)
            _canMoveChangeEvent.Alive?.Invoke(CanMove);
    }
}
