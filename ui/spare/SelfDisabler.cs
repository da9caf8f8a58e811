/// <summary>Deactivates its object after some time, and activates others instead.</summary>
public sealed class SelfDisabler : Component
{
    [Authored]
    internal bool _startCountdownOnEnable = true;

    /// <summary>In seconds.</summary>
    [Authored]
    internal float _disablingTime = 1f;

    [Authored]
    internal bool _fade;

    /// <summary>In seconds, after the disabling time.</summary>
    [Authored]
    internal float _fadeTime;

    [Authored]
    internal List<SceneObject?> objectsToEnableOnDisable = [];

    [Authored]
    internal CanvasGroup? _canvasGroup;

    private float _currentTime;
    private float _currentFadingTime;
    /// <summary>
    /// Never true together with _isFading: the fade begins when the countdown ends, and a new start
    /// cancels it.
    /// </summary>
    private bool _inCountdown;
    private bool _isFading;

    /// <summary>
    /// Can be called again at any time to start over. Full opacity undoes a fade that had already
    /// begun.
    /// </summary>
    public void StartDisableCountdown()
    {
        _currentTime = _disablingTime;
        _currentFadingTime = _fadeTime;
        _inCountdown = true;
        _isFading = false;
        if (_canvasGroup != null)
            _canvasGroup.Alpha = 1f;
    }

    protected override void OnEnable()
    {
        if (_startCountdownOnEnable)
            StartDisableCountdown();
        if (_canvasGroup == null)
            _canvasGroup = GetComponent<CanvasGroup>();
    }

    /// <summary>
    /// Clears the progress, so that an object activated again does not continue an old countdown or
    /// fade.
    /// </summary>
    protected override void OnDisable()
    {
        _currentTime = 0f;
        _currentFadingTime = 0f;
        _inCountdown = false;
        _isFading = false;
    }

    protected override void OnFrame()
    {
        if (_inCountdown)
            CountDown();
        if (_isFading)
            FadeOut();
    }

    private void CountDown()
    {
        // The frame that uses up the time still returns, so the fade or the switch happens one
        // frame later.
        if (_currentTime > 0f)
        {
            _currentTime -= Clock.FrameTime;
            return;
        }
        _currentTime = 0f;
        _inCountdown = false;
        _isFading = _fade;
        if (!_fade)
            SwitchOff();
    }

    private void FadeOut()
    {
        // Checked before the division, so a fade time of zero switches off at once. With a fade
        // time of 2 seconds and 0.5 left, the opacity is 0.25.
        if (_currentFadingTime <= 0f)
        {
            _isFading = false;
            SwitchOff();
            return;
        }
        _currentFadingTime -= Clock.FrameTime;
        // Without a group nothing visibly fades, but the fade time still passes before the switch.
        if (_canvasGroup != null)
            _canvasGroup.Alpha = _currentFadingTime / _fadeTime;
    }

    private void SwitchOff()
    {
        SceneObject.SetActive(false);
        foreach (SceneObject? other in objectsToEnableOnDisable)
            if (other != null)
                other.SetActive(true);
    }
}
