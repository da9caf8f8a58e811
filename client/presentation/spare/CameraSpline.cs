/*
 * Turns finger movement into a distance along a spline. `OnTouch` collects the movement,
 * `OnLateFrame` converts it to a step and a speed, and `PutAtSplinePosition` clamps the distance
 * and places the camera. After the release, the last speed is damped to zero and drives the camera
 * meanwhile. The touch handler is attached only while the component is enabled and not paused.
 */
using Zorvik.Common;
using Zorvik.TrackCommon;

/// <summary>Moves a camera along a spline when the player drags, and keeps it moving a little after the release.</summary>
public sealed class CameraSpline : Engine.Component, IPausable
{
    /// <summary>
    /// Samples for each curve of the spline, not for the whole spline.
    /// </summary>
    private const int NearestPointSamples = 20;

    [Authored]
    internal Spline? _spline;

    /// <summary>Distance from the spline's start, in metres.</summary>
    [Authored]
    internal float _initialPosition;

    [Authored]
    internal float _touchSensitivity = 2f;

    // Smoothing times in seconds.
    [Authored]
    internal float _inertiaDurationOnRelease = 0.2f;

    [Authored]
    internal float _inertiaSpeedBuildDuration = 0.05f;

    // Offset from the position and direction of the spline, in metres and degrees.
    [Authored]
    internal Vector3 _localPositionOffset;

    [Authored]
    internal Vector3 _localEulerAngles;

    private bool _paused;
    private bool _touching;
    private bool _inertia;

    /// <summary>Movement of the finger since the last frame, in pixels.</summary>
    private Vector2 _touchMotion;
    /// <summary>
    /// Request made before `OnWake` has loaded the spline, which carries it out then.
    /// </summary>
    private Vector3? _userRequestedPosition;
    /// <summary>
    /// The spline's own parameter at `Distance`, as its position and tangent are looked up by
    /// parameter and not by metres.
    /// </summary>
    private float _linearTime;
    /// <summary>
    /// How long the finger has rested on the screen, in seconds.
    /// </summary>
    private float _timeStatic;

    // The camera's speed along the spline in m/s, and the rate of its change.
    private float _currentVelocity;
    /// <summary>
    /// State that `SmoothDamp` carries from one frame to the next.
    /// </summary>
    private float _currentInertiaVelocity;

    public Spline? Spline
    {
        get => _spline;
        set => _spline = value;
    }

    public LinearSpline? LinearSpline { get; private set; }
    public float SplineLength => LinearSpline?.Length ?? 0f;
    public float Distance { get; private set; }

    public void PutAtSplinePosition(float position)
    {
        // Without a spline the length is 0, so the distance becomes 0 and the camera stays where
        // it is.
        Distance = Maths.Clamp(position, 0f, SplineLength);
        if (LinearSpline is null)
            return;
        _linearTime = LinearSpline.GetLinearTime(Distance);
        // Rotating the offset by the spline's direction keeps it relative to the path, also in
        // bends.
        Quaternion way = Quaternion.LookRotation(_spline!.GetTangent(_linearTime));
        Transform.LocalPosition = _spline.GetPosition(_linearTime) + way * _localPositionOffset;
        Transform.LocalRotation = way * Quaternion.Euler(_localEulerAngles);
    }

    /// <summary>Moves the camera to the point of the spline that is nearest to a position in the world.</summary>
    public void PutClosestTo(Vector3 position)
    {
        if (LinearSpline is null)
        {
            _userRequestedPosition = position;
            return;
        }
        // The spline's points are relative to its parent, so the position must be converted before
        // distances are compared.
        if (_spline!.Transform.Parent is { } parent)
            position = parent.InverseTransformPoint(position);
        float nearest = 0f;
        float least = float.MaxValue;
        float start = 0f;
        for (int i = 0; i < LinearSpline.ArcLengths.Length; i++)
        {
            if (
                _spline.GetBezier(i).TryFindNearest(position, NearestPointSamples, out _, out float squared, out float along)
                && squared < least
            )
            {
                least = squared;
                // Adds the lengths of the curves before this one: with lengths 4 and 6, a point 2
                // metres into the second curve gives 6.
                nearest = start + along;
            }
            start += LinearSpline.ArcLengths[i].Length;
        }
        PutAtSplinePosition(nearest);
    }

    public void StopMove(bool keepInertia)
    {
        // With inertia, `_currentVelocity` is kept for `OnLateFrame` to use up. The damping state
        // is reset in both cases, so that the slowdown starts afresh.
        _inertia = keepInertia;
        _touching = false;
        _touchMotion = Vector2.Zero;
        _currentInertiaVelocity = 0f;
        if (!keepInertia)
            _currentVelocity = 0f;
    }

    public void OnGamePaused()
    {
        TouchDeviceInputManager.Touch -= OnTouch;
        _paused = true;
        StopMove(keepInertia: false);
    }

    public void OnGameResumed()
    {
        TouchDeviceInputManager.Touch += OnTouch;
        _paused = false;
    }

    protected override void OnWake()
    {
        // Must come before the placement, which needs the loaded spline.
        LinearSpline = _spline?.LinearSpline;
        if (_userRequestedPosition is { } place)
            PutClosestTo(place);
        else
            PutAtSplinePosition(_initialPosition);
        _userRequestedPosition = null;
    }

    protected override void OnEnable()
    {
        TouchDeviceInputManager.Touch += OnTouch;
        // If the game is already paused, this detaches the handler just attached, and
        // `OnGameResumed` attaches it again.
        if (GameManager.TryGetInstance?.IsPaused() == true)
            OnGamePaused();
    }

    protected override void OnFirstFrame() => PauseManager.Instance.RegisterPausable(this);

    protected override void OnLateFrame()
    {
        float time = Clock.FrameTime;
        // Also guards the division by `time` below.
        if (_paused || time <= 0f)
            return;
        float step = 0f;
        if (_touching && _touchMotion != Vector2.Zero)
        {
            step = ComputeStep();
            // While dragging, the camera follows `step` directly. The smoothed speed matters only
            // after the release.
            _currentVelocity = Damp(step / time, _inertiaSpeedBuildDuration, time);
            _timeStatic = 0f;
            // Used up here, otherwise the next frame would apply the same movement again.
            _touchMotion = Vector2.Zero;
        }
        else if (_touching)
        {
            _timeStatic += time;
            // A finger that rests before it lifts leaves less speed for the inertia. At a duration
            // of 0.2, the weight is 0.5 after 0.1 s of rest.
            _currentVelocity = Maths.Lerp(_currentVelocity, 0f, _timeStatic / _inertiaDurationOnRelease);
        }
        else if (_inertia)
        {
            _currentVelocity = Damp(0f, _inertiaDurationOnRelease, time);
            _inertia = _currentVelocity != 0f;
            step = _currentVelocity * time;
        }
        if (step != 0f)
            PutAtSplinePosition(Distance + step);
    }

    protected override void OnDisable()
    {
        // Resuming clears `_paused` but also attaches the touch handler, so the handler must be
        // removed after this and not before.
        if (_paused)
            OnGameResumed();
        TouchDeviceInputManager.Touch -= OnTouch;
        _inertia = false;
    }

    protected override void OnDestroy()
    {
        if (PauseManager.HasInstance)
            PauseManager.Instance.UnregisterPausable(this);
    }

    private void OnTouch(Vector2 touchPosition, Vector2 touchMotion, TouchPhase touchPhase)
    {
        if (touchPhase == TouchPhase.Began)
        {
            _touching = true;
            _inertia = false;
        }
        else if (touchPhase is TouchPhase.Ended or TouchPhase.Canceled)
            StopMove(keepInertia: true);
        else
            _touchMotion += touchMotion;
    }

    /// <summary>
    /// Returns how far the finger moves the camera along the spline. The camera moves opposite to the finger, as if the finger dragged the scene.
    /// </summary>
    private float ComputeStep()
    {
        Vector3 way = _spline!.GetTangent(_linearTime);
        // Dividing by the screen width makes the step independent of the resolution. With a
        // tangent of (1, 0) and a sensitivity of 2, a drag over half the width to the right gives
        // -1.
        return -Vector2.Dot(_touchMotion, new Vector2(way.X, way.Y)) * _touchSensitivity / Screen.Width;
    }

    /// <summary>
    /// Moves `_currentVelocity` towards a target without a limit on its rate. Callers must store
    /// the result, as only the damping state is updated here.
    /// </summary>
    private float Damp(float targetVelocity, float duration, float time) =>
        Maths.SmoothDamp(_currentVelocity, targetVelocity, ref _currentInertiaVelocity, duration, float.MaxValue, time);
}
