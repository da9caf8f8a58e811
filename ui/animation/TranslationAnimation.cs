namespace Zorvik.UI.Animation;

public enum TranslationAnimationWrapMode
{
    Once = 0,
    Loop = 1,
    PingPong = 2,
}

/// <summary>Moves its object along a curve to a goal.</summary>
public sealed class TranslationAnimation : Component
{
    /// <summary>The fraction of the distance that is covered at each fraction of the time.</summary>
    [Authored]
    internal AnimationCurve _movementCurve = AnimationCurve.Linear((0f, 0f), (1f, 1f));

    /// <summary>Additional height, as a fraction of the height difference between start and goal.</summary>
    [Authored]
    internal AnimationCurve _verticalDevCurve = new();

    /// <summary>Duration in seconds.</summary>
    [Authored]
    internal float _movementTime = 1f;

    /// <summary>Playback speed; negative values play backwards.</summary>
    [Authored]
    internal float _speed = 1f;

    [Authored]
    internal TranslationAnimationWrapMode _animWrapMode;

    [Authored]
    internal SoundClip? _soundAtLaunch;

    [Authored]
    internal ClipPlayer? _animToPlayDuringTranslation;

    [Authored]
    internal Transform? _start;

    [Authored]
    internal Transform? _goal;

    [Authored]
    internal Vector3 _goalOffset;

    private Vector3 _startPosSetter;
    private bool _animate;
    private bool _autoUnplugNextEvent;
    private float _animationCurrentTime;
    private Listeners<Action> _endTranslationEvent;

    /// <summary>Raised when the object arrives at the goal or, when playing backwards, at the start.</summary>
    public event Action EndTranslationEvent
    {
        add => _endTranslationEvent.Add(value);
        remove => _endTranslationEvent.Remove(value);
    }

    public Vector3 StartPos
    {
        get => _start != null ? _start.Position : _startPosSetter;
        set => _startPosSetter = value;
    }

    /// <summary>Whether all listeners are removed when the next movement ends.</summary>
    public bool AutoUnplugNextEvent
    {
        get => _autoUnplugNextEvent;
        set => _autoUnplugNextEvent = value;
    }

    /// <summary>The position of the goal; the object's own position if there is no goal.</summary>
    private Vector3 GoalPos => _goal != null ? _goal.Position + _goalOffset : Transform.Position;

    /// <summary>Prepares an animation. If an optional parameter is null or 0, the current setting is kept.</summary>
    /// <param name="start">Null starts at the object's current position.</param>
    public void SetAnimation(
        Transform? start,
        Transform goal,
        float duration = 0f,
        AnimationCurve? newCurve = null,
        SoundClip? newClip = null
    )
    {
        if (duration > 0f)
            _movementTime = duration;
        if (newCurve is not null)
            _movementCurve = newCurve;
        if (newClip != null)
            _soundAtLaunch = newClip;
        _start = start;
        _goal = goal;
        if (start == null)
            _startPosSetter = Transform.Position;
    }

    public void Animate(Transform? start, Transform goal)
    {
        SetAnimation(start, goal);
        Launch();
    }

    public void Animate(Transform? start, Transform goal, float duration, AnimationCurve? newCurve = null, SoundClip? newClip = null)
    {
        _movementTime = duration;
        SetAnimation(start, goal, duration, newCurve, newClip);
        Launch();
    }

    public void SetGoalOffset(Vector3 offset) => _goalOffset = offset;

    /// <summary>Removes all listeners of <see cref="EndTranslationEvent"/>.</summary>
    public void ClearEndListeners() => _endTranslationEvent = default;

    public void Reset()
    {
        Transform.Position = _startPosSetter;
        _endTranslationEvent = default;
        _start = null;
        _goal = null;
        _animate = false;
    }

    /// <summary>Jumps to the goal if the object is moving.</summary>
    public void EndAnim(bool allowTriggerEnd)
    {
        if (!_animate)
            return;
        Transform.Position = GoalPos;
        End(allowTriggerEnd);
    }

    protected override void OnFirstFrame()
    {
        ReadOnlySpan<AnimationCurve> curves = [_movementCurve, _verticalDevCurve];
        foreach (AnimationCurve curve in curves)
        {
            if (curve.Length > 0)
                continue;
            curve.AddKey(0f, 0f);
            curve.AddKey(1f, 0f);
        }
    }

    protected override void OnFrame()
    {
        if (!_animate)
            return;
        _animationCurrentTime += _speed * Clock.FrameTime;
        float part = _animationCurrentTime / _movementTime;
        Vector3 start = StartPos;
        Vector3 goal = GoalPos;
        Transform.Position =
            Vector3.Lerp(start, goal, _movementCurve.Evaluate(part)) + Vector3.Up * ((goal.Y - start.Y) * _verticalDevCurve.Evaluate(part));
        bool isOver = _speed > 0f ? _animationCurrentTime >= _movementTime : _animationCurrentTime <= 0f;
        if (isOver)
            End(allowTriggerEnd: true);
    }

    protected override void OnDestroy() => _endTranslationEvent = default;

    private void Launch()
    {
        _animate = true;
        _animationCurrentTime = _speed > 0f ? 0f : _movementTime;
        if (_animToPlayDuringTranslation != null)
        {
            _animToPlayDuringTranslation.Stop();
            _animToPlayDuringTranslation.Play();
        }
        if (_soundAtLaunch != null)
            UISoundManager.TryGetInstance?.PlayUISound(_soundAtLaunch);
        if (_movementTime <= 0f)
            EndAnim(allowTriggerEnd: true);
    }

    private void End(bool allowTriggerEnd)
    {
        _animate = false;
        Action? translationEnded = allowTriggerEnd ? _endTranslationEvent.Alive : null;
        if (allowTriggerEnd && _autoUnplugNextEvent)
            _endTranslationEvent = default;
        _autoUnplugNextEvent = false;
        translationEnded?.Invoke();
        // A listener may have started another animation. With a duration of 0, repeating would never end.
        if (_animate || _movementTime <= 0f || _animWrapMode == TranslationAnimationWrapMode.Once)
            return;
        if (_animWrapMode == TranslationAnimationWrapMode.PingPong)
            _speed = -_speed;
        else
            Transform.Position = StartPos;
        Launch();
    }
}
