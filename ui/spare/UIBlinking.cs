using System.Collections;

/// <summary>Makes a UI element blink.</summary>
public sealed class UIBlinking : Component
{
    // In seconds.
    [Authored]
    internal float _startDelay;

    [Authored]
    internal float _blinkPeriod = 0.1f;

    [Authored]
    internal CanvasGroup _blinkingUIElement = null!;

    [Authored]
    internal bool _blinkOnStart = true;

    /// <summary>Opacity over each period, evaluated backwards.</summary>
    [Authored]
    internal AnimationCurve _fadeCurve = new();

    private bool _isBlinking;

    public void StartBlinking()
    {
        if (_isBlinking || !IsActiveAndEnabled)
            return;
        _isBlinking = true;
        StartRoutine(Blink());
    }

    public void StopBlinking()
    {
        _isBlinking = false;
        StopAllRoutines();
        ResetState();
    }

    public void RestartBlinking()
    {
        StopBlinking();
        StartBlinking();
    }

    public void ResetState() => _blinkingUIElement.Alpha = 1f;

    protected override void OnFirstFrame()
    {
        if (_blinkOnStart)
            StartBlinking();
    }

    /// <summary>
    /// Makes the element opaque again. The engine stops the routine of a disabled component, so the element would keep its current opacity.
    /// </summary>
    protected override void OnDisable()
    {
        if (_isBlinking)
            StopBlinking();
    }

    private IEnumerator Blink()
    {
        _blinkingUIElement.Alpha = 0f;
        for (float delay = _startDelay; delay > 0f; delay -= Clock.FrameTime)
            yield return null;
        float time = 0f;
        while (true)
        {
            time += Clock.FrameTime;
            if (time > _blinkPeriod)
                time -= _blinkPeriod;
            _blinkingUIElement.Alpha = _fadeCurve.Evaluate(1f - time / _blinkPeriod);
            yield return null;
        }
    }
}
