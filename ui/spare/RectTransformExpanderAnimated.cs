/// <summary>Expands before the content fades in, and collapses after it has faded out.</summary>
public sealed class RectTransformExpanderAnimated : RectTransformExpander
{
    /// <summary>In seconds; 0 changes the size immediately.</summary>
    [Authored]
    internal float _changeSizeTime;

    /// <summary>The content that is only visible while the rectangle is expanded.</summary>
    [Authored]
    internal CanvasGroup? _targetCanvasAtExpand;

    [Authored]
    internal float _fadeTime = 0.5f;

    /// <summary>
    /// Drives the size: started with true it grows, with false it shrinks. OnFrame passes its value
    /// to SetSize as the share.
    /// </summary>
    private readonly InterpolationTimer _changeSizeInterpolationTimer = new();
    /// <summary>
    /// Drives the alpha of the content. When it has faded out, OnFrame starts the shrinking.
    /// </summary>
    private readonly InterpolationTimer _fadeInterpolationTimer = new();

    public float ChangeSizeTime
    {
        get => _changeSizeTime;
        set => _changeSizeTime = value;
    }

    public CanvasGroup? TargetCanvasAtExpand
    {
        get => _targetCanvasAtExpand;
        set => _targetCanvasAtExpand = value;
    }

    public float FadeTime
    {
        get => _fadeTime;
        set => _fadeTime = value;
    }

    public override void Expand()
    {
        if (_changeSizeTime > 0f)
        {
            // Only the growth starts here; OnFrame begins the fade-in once this timer has
            // finished.
            _changeSizeInterpolationTimer.Start(_changeSizeTime, true);
            return;
        }
        ShowContent(true);
        base.Expand();
    }

    public override void Collapse()
    {
        // Without a size time, all happens at once; without content, the shrinking starts right
        // away; otherwise the content fades out first. With _changeSizeTime 0.3 and _fadeTime 0.5,
        // the last case takes about 0.8 s.
        if (_changeSizeTime <= 0f)
        {
            ShowContent(false);
            base.Collapse();
        }
        else if (_targetCanvasAtExpand == null)
            _changeSizeInterpolationTimer.Start(_changeSizeTime, false);
        else
            Fade(isIn: false);
    }

    protected override void OnFrame()
    {
        if (_changeSizeInterpolationTimer.IsActive())
        {
            _changeSizeInterpolationTimer.Update();
            SetSize(_changeSizeInterpolationTimer.GetValue());
            if (_changeSizeInterpolationTimer.IsFadedIn() && _targetCanvasAtExpand != null)
                Fade(isIn: true);
        }
        if (!_fadeInterpolationTimer.IsActive())
            return;
        _fadeInterpolationTimer.Update();
        if (_targetCanvasAtExpand != null)
            _targetCanvasAtExpand.Alpha = _fadeInterpolationTimer.GetValue();
        if (!_fadeInterpolationTimer.IsFadedOut())
            return;
        // The content is now invisible, so it is switched off, and the shrinking that Collapse put
        // off begins.
        if (_targetCanvasAtExpand != null)
            _targetCanvasAtExpand.SceneObject.SetActive(false);
        _changeSizeInterpolationTimer.Start(_changeSizeTime, false);
    }

    /// <summary>
    /// Callers must have checked _targetCanvasAtExpand for null. The content is activated for both
    /// directions, since a fade can only be seen on an active object.
    /// </summary>
    private void Fade(bool isIn)
    {
        _targetCanvasAtExpand!.SceneObject.SetActive(true);
        _fadeInterpolationTimer.Start(_fadeTime, isIn);
    }

    private void ShowContent(bool isShown)
    {
        if (_targetCanvasAtExpand == null)
            return;
        _targetCanvasAtExpand.SceneObject.SetActive(isShown);
        _targetCanvasAtExpand.Alpha = isShown ? 1f : 0f;
    }
}
