/*
 * Plays a flash as one tween sequence: the rectangle grows from zero height while fading in, then
 * changes to a line of _endLength while fading out. _animSeq holds the running sequence and is
 * null otherwise. OnComplete clears it and deactivates the object, whether the sequence ends by
 * itself or StopAnim cuts it off.
 */
namespace Zorvik.UI.Animation;

/// <summary>A flash that grows, shrinks to a thin line and disappears.</summary>
public sealed class FusionAnimation : Component
{
    [Authored]
    internal UiRect _rect = null!;

    [Authored]
    internal CanvasGroup _canvasGroup = null!;

    // In seconds.
    [Authored]
    internal float _step1Duration = 0.5f;

    [Authored]
    internal float _step2Duration = 0.5f;

    /// <summary>Length of the line in canvas units.</summary>
    [Authored]
    internal float _endLength = 1000f;

    /// <summary>
    /// Peak height relative to the initial height: at 1.5, a rectangle 200 high grows to 300.
    /// </summary>
    [Authored]
    internal float _heigthCoef = 1.5f;

    /// <summary>
    /// The first step fades up to this value and the second starts from it, so the steps join
    /// without a jump.
    /// </summary>
    [Authored]
    internal float _maxAlpha = 0.8f;

    [Authored]
    internal AnimationCurve _step1Curve = new();

    [Authored]
    internal AnimationCurve _step2ScaleCurve = new();

    [Authored]
    internal AnimationCurve _step2FadeCurve = new();

    /// <summary>
    /// Size before the first run; zero means that it hasn't been measured.
    /// </summary>
    private Vector2 _initSize;
    private TweenSequence? _animSeq;

    public UiRect Rect
    {
        get => _rect;
        set => _rect = value;
    }

    public CanvasGroup CanvasGroup
    {
        get => _canvasGroup;
        set => _canvasGroup = value;
    }

    public float Step1Duration
    {
        get => _step1Duration;
        set => _step1Duration = value;
    }

    public float Step2Duration
    {
        get => _step2Duration;
        set => _step2Duration = value;
    }

    public float EndLength
    {
        get => _endLength;
        set => _endLength = value;
    }

    public float HeigthCoef
    {
        get => _heigthCoef;
        set => _heigthCoef = value;
    }

    public float MaxAlpha
    {
        get => _maxAlpha;
        set => _maxAlpha = value;
    }

    public AnimationCurve Step1Curve
    {
        get => _step1Curve;
        set => _step1Curve = value;
    }

    public AnimationCurve Step2ScaleCurve
    {
        get => _step2ScaleCurve;
        set => _step2ScaleCurve = value;
    }

    public AnimationCurve Step2FadeCurve
    {
        get => _step2FadeCurve;
        set => _step2FadeCurve = value;
    }

    public void Play()
    {
        // Must precede the activation, because stopping a running sequence deactivates the object.
        StopAnim();
        SceneObject.SetActive(true);
        // Must precede the next line, which sets the height to zero and would spoil the
        // measurement.
        CheckInit();
        _rect.SizeDelta = new Vector2(_initSize.X, 0f);
        _animSeq = new TweenSequence();
        // Join runs a tween alongside the one just appended, so the sequence lasts the sum of both
        // durations, 1 second by default.
        _animSeq
            .Append(Tween.Size(_rect, new Vector2(_initSize.X, _initSize.Y * _heigthCoef), _step1Duration).With(_step1Curve))
            .Join(TweenAnimUtils.Fade(_canvasGroup, 0f, _maxAlpha, _step1Duration).With(_step1Curve))
            .Append(Tween.Size(_rect, new Vector2(_endLength, 0f), _step2Duration).With(_step2ScaleCurve))
            .Join(TweenAnimUtils.Fade(_canvasGroup, _maxAlpha, 0f, _step2Duration).With(_step2FadeCurve))
            .OnComplete(OnComplete);
        // Hides the flash at once, without relying on when the first tween update comes.
        _canvasGroup.Alpha = 0f;
    }

    public void StopAnim()
    {
        if (_animSeq is not { } running)
            return;
        // Rewinding before the kill returns size and alpha to their starting values instead of
        // leaving them halfway.
        running.Rewind();
        running.Kill();
        OnComplete();
    }

    public void CheckInit()
    {
        // Keeps the first measurement, since a finished run leaves the rectangle with the size of
        // the line.
        if (_initSize.Equals(Vector2.Zero))
            _initSize = _rect.SizeDelta;
    }

    public void OnComplete()
    {
        _animSeq = null;
        SceneObject.SetActive(false);
    }

    protected override void OnFirstFrame()
    {
        // If Play was called before the first frame, its sequence continues instead of being
        // restarted.
        if (_animSeq is null)
            Play();
    }
}
