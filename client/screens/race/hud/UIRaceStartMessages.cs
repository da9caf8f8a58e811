/*
 * Runs the message after a start as one timeline, measured by _time. OnEnable attaches to the
 * start context of the main racer's car, whose event chooses a label, and Show makes that label
 * the current one. OnFrame then takes it through flying in, staying and fading out until Hide
 * clears _shown, which doubles as the flag that a message is running. Show ignores calls until
 * OnEnable has found a race mode with the start mini-game.
 */
using Zorvik.Vehicle;

namespace Zorvik.UI;

/// <summary>Shows a message after a good start. It flies in, stays for a while with a halo and fades out.</summary>
public sealed class UIRaceStartMessages : Component
{
    private const float PerfectStart = 1f;

    [Authored]
    internal Label _perfect = null!;

    [Authored]
    internal Label _good = null!;

    [Authored]
    internal float _startFontSize = 2000f;

    [Authored]
    internal float _endFontSize = 100f;

    // In seconds, for flying in, staying and fading out.
    [Authored]
    internal float _animationDuration = 0.4f;

    [Authored]
    internal float _displayDuration = 1f;

    [Authored]
    internal float _fadeOutDuration = 1f;

    [Authored]
    internal Vector3 _fadeOutEndScale = Vector3.One;

    [Authored]
    internal SoundClip? _sfx;

    [Authored]
    internal Image _halo = null!;

    /// <summary>
    /// Null while no message is running, which makes OnFrame return at once.
    /// </summary>
    private Label? _shown;
    private float _time;
    private IRaceMode? _raceMode;
    private CarDynamics? _dynamics;

    public void ShowPerfect() => Show(_perfect);

    public void ShowGood() => Show(_good);

    protected override void OnEnable()
    {
        _raceMode = GameManager.TryGetInstance?.CurrentGameMode as IRaceMode;
        // Don't hide a message that was interrupted by a pause.
        if (_raceMode is not { IsRaceStarted: true } || _shown == null)
            Hide();
        if (_raceMode is not { StartMiniGameEnabled: true, MainRacer.Actor: { HasDynamics: true, Dynamics: CarDynamics car } })
            return;
        // Kept so that OnDisable can unsubscribe without looking up the main racer again.
        _dynamics = car;
        if (car.StartContext is { } start)
            start.EventHandler += OnStartContextEvent;
    }

    protected override void OnDisable()
    {
        if (_dynamics?.StartContext is { } start)
            start.EventHandler -= OnStartContextEvent;
    }

    protected override void OnDestroy() => _dynamics = null;

    protected override void OnFrame()
    {
        if (_shown is not { } message || GameManager.TryGetInstance?.IsPaused() == true)
            return;
        // The old time tells which frame crosses the end of the flight. With 0.4 s, a step from
        // 0.39 to 0.41 calls FinishMessage, and the next frame doesn't.
        float before = _time;
        _time += Clock.FrameTime;
        if (_time < _animationDuration)
            ScaleMessage(message, _time / _animationDuration);
        else if (_time < _animationDuration + _displayDuration)
        {
            if (before < _animationDuration)
                FinishMessage(message);
            // The halo brightens during the whole stay: with the default durations, its opacity is
            // 0.5 at 0.9 s.
            _halo.SetAlpha((_time - _animationDuration) / _displayDuration);
        }
        else if (_time < _animationDuration + _displayDuration + _fadeOutDuration)
            Fade(message, (_time - _animationDuration - _displayDuration) / _fadeOutDuration);
        else
            Hide();
    }

    private void Show(Label message)
    {
        if (_raceMode is not { StartMiniGameEnabled: true })
            return;
        // Hide must come first because it clears _shown. It also removes a message that is still
        // running and undoes the scale left by its fade.
        Hide();
        _shown = message;
        _time = 0f;
        message.SceneObject.SetActive(true);
        ScaleMessage(message, 0f);
    }

    private void Hide()
    {
        _shown = null;
        _halo.SceneObject.SetActive(false);
        ReadOnlySpan<Label> messages = [_perfect, _good];
        foreach (Label message in messages)
        {
            message.SceneObject.SetActive(false);
            message.Transform.LocalScale = Vector3.One;
        }
    }

    /// <summary>
    /// A share of 0.5 gives half opacity and, with the default sizes, a font size of 1050.
    /// </summary>
    private void ScaleMessage(Label message, float share)
    {
        message.SetAlpha(share);
        message.FontSize = Utils.Lerp(_startFontSize, _endFontSize, share);
    }

    private void FinishMessage(Label message)
    {
        ScaleMessage(message, 1f);
        UISoundManager.TryGetInstance?.PlayUISound(_sfx);
        _halo.Transform.LocalScale = Vector3.One;
        _halo.SceneObject.SetActive(true);
    }

    private void Fade(Label message, float share)
    {
        message.SetAlpha(1f - share);
        _halo.SetAlpha(1f - share);
        message.Transform.LocalScale = _halo.Transform.LocalScale = Vector3.Lerp(Vector3.One, _fadeOutEndScale, share);
    }

    private void OnStartContextEvent(object? sender, StartContextEventArgs start)
    {
        // Only a coefficient of exactly 1 is perfect and 0.99 is good. At 0 or below, nothing is
        // shown.
        if (start.SuccessCoefficient == PerfectStart)
            ShowPerfect();
        else if (start.SuccessCoefficient is > 0f and < PerfectStart)
            ShowGood();
    }
}
