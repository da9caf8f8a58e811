/// <summary>Whether a fade enables or disables the controls of its groups, or leaves them unchanged.</summary>
public enum InteractableOption
{
    Nothing = 0,
    Enable = 1,
    Disable = 2,
}

/// <summary>Fades canvas groups in and out together. Its own object is normally only active during fades.</summary>
public sealed class CanvasGroupFader : Component
{
    [Authored]
    internal List<CanvasGroup?> _canvasGroups = [];

    [Authored]
    internal float _fadeOutAlpha;

    [Authored]
    internal float _fadeInAlpha = 1f;

    // Seconds for a complete fade.
    [Authored]
    internal float _fadeOutDuration = 0.5f;

    [Authored]
    internal float _fadeInDuration = 0.5f;

    // Delay in seconds. Only applies to complete fades, not to those that start halfway.
    [Authored]
    internal float _fadeOutDelay;

    [Authored]
    internal float _fadeInDelay;

    [Authored]
    internal bool _desactivateAtfadeFinished = true;

    /// <summary>Whether to disable groups while they are invisible.</summary>
    [Authored]
    internal bool _enableCanvasGroupWithAlpha;

    [Authored]
    internal InteractableOption _interactableDuringFadeIn;

    [Authored]
    internal InteractableOption _interactableAfterFadeIn;

    [Authored]
    internal InteractableOption _interactableDuringFadeOut;

    [Authored]
    internal InteractableOption _interactableAfterFadeOut;

    [Authored]
    internal EngineEvent _onFadeOutFinished = new();

    private readonly InterpolationTimer _interpolationTimer = new();
    private float _delayTimer;
    private bool _fadeInAfterDelay = true;

    /// <summary>Returns the progress, from 0 (faded out) to 1 (faded in).</summary>
    public float GetValue() => _interpolationTimer.GetValue();

    /// <summary>
    /// Returns whether the groups are fading in. Unreliable: always returns true before the first delayed fade-out, and again after the next delayed
    /// fade-in.
    /// </summary>
    public bool IsFadeingIn() => _fadeInAfterDelay || _interpolationTimer.IsFadingIn();

    public bool IsFadingOut() => _interpolationTimer.IsFadingOut();

    public bool IsFadedIn() => _interpolationTimer.IsFadedIn();

    public bool IsFadedOut() => _interpolationTimer.IsFadedOut();

    public void FadeIn()
    {
        _delayTimer = 0f;
        bool isDelayed = _fadeInDelay > 0f && GetValue() <= 0f;
        if (isDelayed)
        {
            _fadeInAfterDelay = true;
            _delayTimer = _fadeInDelay;
        }
        if (isDelayed || TryStartFadeIn())
            Begin();
    }

    public void FadeOut()
    {
        _delayTimer = 0f;
        bool isDelayed = _fadeOutDelay > 0f && GetValue() >= 1f;
        if (isDelayed)
        {
            _fadeInAfterDelay = false;
            _delayTimer = _fadeOutDelay;
        }
        if (isDelayed || TryStartFadeOut())
            Begin();
    }

    /// <summary>Starts fading in. Returns false if there is nothing left to fade.</summary>
    public bool TryStartFadeIn()
    {
        if (_fadeInDuration > 0f)
            SetInteractable(_interactableDuringFadeIn);
        _interpolationTimer.Start(_fadeInDuration, way: true);
        if (_interpolationTimer.IsActive())
            return true;
        SetInteractable(_interactableAfterFadeIn);
        SetAlpha(_fadeInAlpha);
        return false;
    }

    /// <summary>Starts fading out. Returns false if there is nothing left to fade.</summary>
    public bool TryStartFadeOut()
    {
        if (_fadeOutDuration > 0f)
            SetInteractable(_interactableDuringFadeOut);
        _interpolationTimer.Start(_fadeOutDuration, way: false);
        if (_interpolationTimer.IsActive())
            return true;
        SetInteractable(_interactableAfterFadeOut);
        SetAlpha(_fadeOutAlpha);
        _onFadeOutFinished.Invoke();
        return false;
    }

    public void ForceFadeIn()
    {
        _interpolationTimer.ForceValueEnd();
        SetInteractable(_interactableAfterFadeIn);
        End(_fadeInAlpha);
    }

    /// <summary>Fades out immediately without raising the event.</summary>
    public void ForceFadeOut()
    {
        _interpolationTimer.ForceValueBegin();
        SetInteractable(_interactableAfterFadeOut);
        End(_fadeOutAlpha);
    }

    public void ForceAlpha(float alpha)
    {
        _interpolationTimer.Clear();
        End(alpha);
    }

    protected override void OnFrame()
    {
        if (_delayTimer > 0f)
        {
            _delayTimer -= Clock.FrameTime;
            if (_delayTimer > 0f)
                return;
            if (_fadeInAfterDelay)
                TryStartFadeIn();
            else
                TryStartFadeOut();
        }
        if (!_interpolationTimer.IsActive())
            return;
        _interpolationTimer.Update();
        ShowValue();
        if (_interpolationTimer.IsActive())
            return;
        SetInteractable(_interpolationTimer.GetWay() ? _interactableAfterFadeIn : _interactableAfterFadeOut);
        if (!_interpolationTimer.GetWay())
            _onFadeOutFinished.Invoke();
        // A listener may have started the next fade.
        if (_desactivateAtfadeFinished && !_interpolationTimer.IsActive() && _delayTimer <= 0f)
            SceneObject.SetActive(false);
    }

    private void Begin()
    {
        SceneObject.SetActive(true);
        ShowValue();
    }

    private void End(float alpha)
    {
        _delayTimer = 0f;
        SetAlpha(alpha);
        if (_desactivateAtfadeFinished)
            SceneObject.SetActive(false);
    }

    private void ShowValue() => SetAlpha(Maths.Lerp(_fadeOutAlpha, _fadeInAlpha, GetValue()));

    private void SetAlpha(float alpha)
    {
        foreach (CanvasGroup? group in _canvasGroups)
        {
            if (group == null)
                continue;
            group.Alpha = alpha;
            if (_enableCanvasGroupWithAlpha)
                group.SceneObject.SetActive(alpha > 0f);
        }
    }

    private void SetInteractable(InteractableOption option)
    {
        if (option == InteractableOption.Nothing)
            return;
        foreach (CanvasGroup? group in _canvasGroups)
            if (group != null)
                group.Interactable = option == InteractableOption.Enable;
    }
}
