namespace Zorvik.UI;

public enum TranslationState
{
    Begin = 0,
    End = 1,
    ToBegin = 2,
    ToEnd = 3,
}

public enum AutoMode
{
    None = 0,
    ForcePlay = 1,
    ForcePlayBack = 2,
}

/// <summary>Slides an element between its initial position and a second one, in game time.</summary>
public class RectTranslator : Component
{
    [Authored]
    internal UiRect _rect = null!;

    /// <summary>Seconds for the whole distance.</summary>
    [Authored]
    internal float _totalTime = 0.5f;

    [Authored]
    internal Vector3 _endRelativePosition;

    [Authored]
    internal AutoMode _autoModeAtStart;

    [Authored]
    internal SoundClip? _audioOnPlay;

    [Authored]
    internal SoundClip? _audioOnPlayBack;

    private float _timer;
    private Vector3 _beginPosition;
    private Vector3 _animBeginPos;
    private Vector3 _animEndPos;
    private bool _isInit;
    private TranslationState _state;
    private Listeners<Action<bool>> _animFinishedEvent;

    /// <summary>Raised with true at the end position, with false when back at the beginning.</summary>
    public event Action<bool> AnimFinished
    {
        add => _animFinishedEvent.Add(value);
        remove => _animFinishedEvent.Remove(value);
    }

    public UiRect Rect
    {
        get => _rect;
        set => _rect = value;
    }

    public float TotalTime
    {
        get => _totalTime;
        set => _totalTime = value;
    }

    public Vector3 EndRelativePosition
    {
        get => _endRelativePosition;
        set => _endRelativePosition = value;
    }

    public AutoMode AutoModeAtStart
    {
        get => _autoModeAtStart;
        set => _autoModeAtStart = value;
    }

    public SoundClip? AudioOnPlay
    {
        get => _audioOnPlay;
        set => _audioOnPlay = value;
    }

    public SoundClip? AudioOnPlayBack
    {
        get => _audioOnPlayBack;
        set => _audioOnPlayBack = value;
    }

    public TranslationState State => _state;

    protected Vector3 From => _animBeginPos;
    protected Vector3 To => _animEndPos;

    public bool IsStateBegin() => _state == TranslationState.Begin;

    public bool IsStateEnd() => _state == TranslationState.End;

    public bool IsMoving() => _timer > 0f && _state is TranslationState.ToBegin or TranslationState.ToEnd;

    public void Play()
    {
        if (_state is not (TranslationState.End or TranslationState.ToEnd))
            Start(isForward: true);
    }

    public void PlayBack()
    {
        if (_state is not (TranslationState.Begin or TranslationState.ToBegin))
            Start(isForward: false);
    }

    // Jump to the position without a sound and without raising the event.

    public void ForceBeginPosition() => Jump(TranslationState.Begin, _beginPosition);

    public void ForceEndPosition() => Jump(TranslationState.End, _beginPosition + _endRelativePosition);

    /// <summary>Returns the position for a progress of the animation.</summary>
    /// <param name="coef">Progress from 0 to 1.</param>
    public virtual Vector3 GetCurrentPosition(float coef) => Vector3.Lerp(_animBeginPos, _animEndPos, coef);

    protected override void OnEnable()
    {
        if (_isInit)
            return;
        _isInit = true;
        _beginPosition = (Vector3)_rect.AnchoredPosition;
        // Start an animation that was requested before the component was enabled.
        if (_state is TranslationState.End or TranslationState.ToBegin)
            _rect.AnchoredPosition = (Vector2)(_beginPosition + _endRelativePosition);
        if (_state == TranslationState.ToEnd)
            Restart(TranslationState.Begin, isForward: true);
        else if (_state == TranslationState.ToBegin)
            Restart(TranslationState.End, isForward: false);
        if (_autoModeAtStart == AutoMode.ForcePlayBack)
        {
            ForceEndPosition();
            PlayBack();
        }
        else if (_autoModeAtStart == AutoMode.ForcePlay)
        {
            ForceBeginPosition();
            Play();
        }
    }

    protected override void OnFrame()
    {
        if (_timer <= 0f)
            return;
        _timer -= Clock.FrameTime;
        if (_timer > 0f)
        {
            _rect.AnchoredPosition = (Vector2)GetCurrentPosition(Maths.Clamp01(1f - _timer / _totalTime));
            return;
        }
        Finish();
        _animFinishedEvent.Alive?.Invoke(IsStateEnd());
    }

    protected override void OnDestroy() => _animFinishedEvent = default;

    private void Restart(TranslationState from, bool isForward)
    {
        _state = from;
        _timer = 0f;
        Start(isForward);
    }

    /// <summary>Starts moving. An element that is already moving turns round at its current position.</summary>
    private void Start(bool isForward)
    {
        bool isOnItsWay = _state is TranslationState.ToBegin or TranslationState.ToEnd;
        Vector3 end = _beginPosition + _endRelativePosition;
        (_animBeginPos, _animEndPos) = isForward ? (_beginPosition, end) : (end, _beginPosition);
        _timer = isOnItsWay ? _totalTime - _timer : _totalTime;
        if ((isForward ? _audioOnPlay : _audioOnPlayBack) is { } sound && !DeviceHelper.IsSwitch())
            UISoundManager.TryGetInstance?.PlayUISound(sound);
        _state = isForward ? TranslationState.ToEnd : TranslationState.ToBegin;
        if (_timer <= 0f)
            Finish();
    }

    private void Finish()
    {
        _timer = 0f;
        if (_isInit)
            _rect.AnchoredPosition = (Vector2)_animEndPos;
        _state = _state == TranslationState.ToEnd ? TranslationState.End : TranslationState.Begin;
    }

    private void Jump(TranslationState state, Vector3 position)
    {
        if (_isInit)
            _rect.AnchoredPosition = (Vector2)position;
        _timer = 0f;
        _state = state;
    }
}

/// <summary>Uses separate curves for the two directions. They may overshoot the target.</summary>
public sealed class RectTranslatorAdvanced : RectTranslator
{
    [Authored]
    internal AnimationCurve _playCurve = new();

    [Authored]
    internal AnimationCurve _playBackCurve = new();

    public AnimationCurve PlayCurve
    {
        get => _playCurve;
        set => _playCurve = value;
    }

    public AnimationCurve PlayBackCurve
    {
        get => _playBackCurve;
        set => _playBackCurve = value;
    }

    public override Vector3 GetCurrentPosition(float coef)
    {
        bool isForward = State is TranslationState.End or TranslationState.ToEnd;
        return From + (To - From) * (isForward ? _playCurve : _playBackCurve).Evaluate(coef);
    }
}
