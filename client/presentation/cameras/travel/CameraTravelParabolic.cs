/*
 * Moves its own transform from a start view to an end view over a given time, adding height along
 * the way for longer distances. The Travel overloads store the flight and place the camera at its
 * start, and OnFrame then advances it through the speed curve until progress reaches 1. Both use
 * Apply, which blends position and rotation and adds the arc from HeightAt. Listeners are told
 * near the end and at the end, while a duration of 0 finishes inside the call.
 */
using Zorvik.Common;

/// <summary>Flies from one view to another, in an arc if they are far apart.</summary>
public sealed class CameraTravelParabolic : Component
{
    [Authored]
    internal Camera _camera = null!;

    /// <summary>Height of the arc, depending on the distance travelled. Both are fractions from 0 to 1.</summary>
    [Authored]
    internal AnimationCurve _parabolicCurve = new();

    /// <summary>Distance travelled, depending on the elapsed time. Both are fractions from 0 to 1.</summary>
    [Authored]
    internal AnimationCurve _speedCurve = new();

    /// <summary>Fraction of the distance at which <see cref="TravelNearEndedEvent"/> is raised.</summary>
    [Authored]
    internal float _nearEndCoef = 0.6f;

    // In metres. Up to the minimum distance, the path is flat. From the maximum distance on, the arc has its full height.
    [Authored]
    internal float _parabolicMinDistance = 20f;

    [Authored]
    internal float _parabolicMaxDistance = 50f;

    /// <summary>In metres.</summary>
    [Authored]
    internal float _parabolicHeight;

    private float _totalTime;
    private float _timer;
    /// <summary>
    /// Horizontal distance only. It decides the height of the arc, not the speed.
    /// </summary>
    private float _totalDistance;
    private Vector3 _startPosition;
    private Vector3 _endPosition;
    private Quaternion _startRotation;
    private Quaternion _endRotation;
    private bool _nearEventDone;
    private Listeners<Action> _travelEndedEvent;
    private Listeners<Action> _travelNearEndedEvent;

    public event Action TravelEnded
    {
        add => _travelEndedEvent.Add(value);
        remove => _travelEndedEvent.Remove(value);
    }

    public event Action TravelNearEndedEvent
    {
        add => _travelNearEndedEvent.Add(value);
        remove => _travelNearEndedEvent.Remove(value);
    }

    public Camera Camera
    {
        get => _camera;
        set => _camera = value;
    }

    public AnimationCurve ParabolicCurve
    {
        get => _parabolicCurve;
        set => _parabolicCurve = value;
    }

    public AnimationCurve SpeedCurve
    {
        get => _speedCurve;
        set => _speedCurve = value;
    }

    public float NearEndCoef
    {
        get => _nearEndCoef;
        set => _nearEndCoef = value;
    }

    /// <summary>
    /// The value is capped at the current maximum, so set the maximum first when raising both. With
    /// a maximum of 50, a minimum of 80 is stored as 50.
    /// </summary>
    public float ParabolicMinDistance
    {
        get => _parabolicMinDistance;
        set => _parabolicMinDistance = MathF.Min(value, _parabolicMaxDistance);
    }

    public float ParabolicMaxDistance
    {
        get => _parabolicMaxDistance;
        set => _parabolicMaxDistance = value;
    }

    public bool IsTravelling { get; private set; }

    /// <summary>
    /// The target's view is read once, at the call. The flight doesn't follow a target that moves
    /// later.
    /// </summary>
    public void TravelToTransform(Transform target, float duration) => Travel(target.Position, target.Rotation, duration);

    /// <summary>
    /// Starts from where the camera is now, so a flight can be redirected midway without a jump.
    /// </summary>
    public void Travel(Vector3 endPosition, Quaternion endRotation, float duration) =>
        Travel(Transform.Position, Transform.Rotation, endPosition, endRotation, duration);

    /// <param name="duration">In seconds. With 0 the camera arrives before the call returns.</param>
    public void Travel(Vector3 startPosition, Quaternion startRotation, Vector3 endPosition, Quaternion endRotation, float duration)
    {
        // A new flight replaces one that is still running, and the replaced flight raises no end
        // event.
        _nearEventDone = false;
        _totalTime = duration;
        _timer = 0f;
        _startPosition = startPosition;
        _startRotation = startRotation;
        _endPosition = endPosition;
        _endRotation = endRotation;
        // Height is left out: from (0, 0, 0) to (30, 25, 40) the distance is 50.
        _totalDistance = ((endPosition - startPosition) with { Y = 0f }).Length;
        IsTravelling = duration > 0f;
        // Places the camera at once, so that no frame shows it at an old position before OnFrame
        // runs.
        Apply(IsTravelling ? 0f : 1f);
        if (!IsTravelling)
            _travelEndedEvent.Alive?.Invoke();
    }

    /// <summary>
    /// Stops the flight where it is, without raising TravelEnded, and drops the listeners.
    /// </summary>
    public void Delete()
    {
        IsTravelling = false;
        _travelEndedEvent = default;
        _travelNearEndedEvent = default;
    }

    protected override void OnFrame()
    {
        if (!IsTravelling)
            return;
        _timer += Clock.FrameTime;
        // The speed curve has to reach 1, because the flight ends on progress and not on elapsed
        // time.
        float progress = Maths.Clamp01(_speedCurve.Evaluate(_totalTime > 0f ? _timer / _totalTime : 1f));
        Apply(progress);
        if (!_nearEventDone && progress >= _nearEndCoef)
        {
            _nearEventDone = true;
            _travelNearEndedEvent.Alive?.Invoke();
        }
        if (progress < 1f)
            return;
        // Cleared before the event, because a listener may start another flight, which sets it
        // again.
        IsTravelling = false;
        _travelEndedEvent.Alive?.Invoke();
    }

    /// <summary>
    /// The arc is added on top of the straight line, so the height curve should be 0 at both ends
    /// for the camera to meet the start and end views exactly.
    /// </summary>
    private void Apply(float progress) =>
        Transform.SetPositionAndRotation(
            Vector3.Lerp(_startPosition, _endPosition, progress) + Vector3.Up * HeightAt(progress),
            Quaternion.Lerp(_startRotation, _endRotation, progress)
        );

    private float HeightAt(float progress)
    {
        // With the limits at 20 and 50, a distance of 35 gives a share of 0.5. Where the curve is
        // 1 and the full height is 10, the camera is then raised by 5.
        float range = _parabolicMaxDistance - _parabolicMinDistance;
        float share =
            range > 0f ? Maths.Clamp01((_totalDistance - _parabolicMinDistance) / range)
            : _totalDistance == _parabolicMinDistance ? 1f
            : 0f;
        return share * _parabolicCurve.Evaluate(progress) * _parabolicHeight;
    }
}
