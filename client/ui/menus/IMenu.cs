/*
 * Switches a screen on and off, at once or by a fade, and tells listeners about it. Show, Hide and
 * the fades go through EnableUI, which holds the state in _enabled and raises the shown and hidden
 * events only when it changes. A fade-in enables the menu at its start, a fade-out disables it at
 * its end, in OnFadeFinished. OnEnable must have run before a fade, since it supplies the fader,
 * and it also registers the menu for pauses until OnDisable.
 */
namespace Zorvik.UI;

public enum MenuEnableBehaviour
{
    Hide = 0,
    Show = 1,
    FadeIn = 2,
}

/// <summary>A whole screen, which can be shown, hidden and faded, and follows the game's pauses.</summary>
public abstract class IMenu : BaseUIHandler, IPausable
{
    [Authored] internal MenuEnableBehaviour _defaultBehaviourOnEnable = MenuEnableBehaviour.FadeIn;

    /// <summary>Seconds.</summary>
    [Authored] internal float _fadeDuration = 1f;
    [Authored(Optional = true)] internal Canvas? _canvas;

    private bool _enabled, _paused, _destroyAfterFadeOut;
    private UIFader? _fader;
    private Listeners<Action<bool>> _fadeFinishedEvent;
    private Listeners<Action> _menuShownEvent, _menuHiddenEvent;

    /// <summary>Told whether the menu has faded in, or else out.</summary>
    public event Action<bool> FadeFinishedEvent { add => _fadeFinishedEvent.Add(value); remove => _fadeFinishedEvent.Remove(value); }

    public event Action MenuShownEvent { add => _menuShownEvent.Add(value); remove => _menuShownEvent.Remove(value); }

    public event Action MenuHiddenEvent { add => _menuHiddenEvent.Add(value); remove => _menuHiddenEvent.Remove(value); }

    public Canvas? Canvas => _canvas != null ? _canvas : null;

    /// <summary>Dims the menu, beside any fade.</summary>
    public float Alpha
    {
        // Without a fader the menu reads as fully opaque, and a value that is set is dropped.
        get => _fader != null ? _fader!.Alpha : 1f;
        set
        {
            if (_fader != null) _fader!.Alpha = value;
        }
    }

    /// <summary>Shown, or on its way out.</summary>
    public bool IsEnabled() => _enabled;

    public virtual void Show()
    {
        if (CanvasGroup is { } group) group.Alpha = 1f;
        EnableUI(true);
    }

    public virtual void Hide()
    {
        // A fade-in that ended after this would otherwise enable the menu again through
        // OnFadeFinished.
        if (_fader != null) _fader!.FadeFinished -= OnFadeFinished;
        EnableUI(false);
    }

    public virtual void FadeIn()
    {
        EnableUI(true);
        Fade(static (fader, seconds) => fader.FadeIn(seconds));
        // Takes back the destruction that an earlier FadeOut(true) asked for.
        _destroyAfterFadeOut = false;
    }

    /// <summary>The menu stays usable until it is gone.</summary>
    public virtual void FadeOut(bool destroyAfterFade)
    {
        Fade(static (fader, seconds) => fader.FadeOut(seconds));
        _destroyAfterFadeOut = destroyAfterFade;
    }

    public virtual void EnableUI(bool enable)
    {
        bool hasChanged = _enabled != enable;
        _enabled = enable;
        // Runs even without a change: a new menu has _enabled false, so its first Hide still
        // switches the children off but raises no event.
        if (SceneObject != null) SceneObject.EnableChildren(enable);
        if (!hasChanged) return;
        if (enable) _menuShownEvent.Alive?.Invoke();
        if (!enable) _menuHiddenEvent.Alive?.Invoke();
    }

    /// <summary>
    /// Replaces the stored canvas, with null too if no parent has one.
    /// </summary>
    public Canvas? LookForCanvasInParent() => _canvas = GetComponentInParent<Canvas>(includeInactive: true);

    public virtual void OnGamePaused()
    {
        if (_paused) return;
        OnPause(true);
        _paused = true;
    }

    public virtual void OnGameResumed()
    {
        if (!_paused) return;
        OnPause(false);
        _paused = false;
    }

    protected virtual void OnPause(bool paused)
    {
    }

    protected override void OnEnable()
    {
        _paused = false;
        if (_canvas == null) _canvas = GetComponentInChildren<Canvas>(includeInactive: true) ?? LookForCanvasInParent();
        // Must come before the default behaviour, because Fade does nothing without a fader.
        if (_fader == null) _fader = GetComponent<UIFader>() ?? SceneObject.AddComponent<UIFader>();
        if (_defaultBehaviourOnEnable == MenuEnableBehaviour.Hide) Hide();
        else if (_defaultBehaviourOnEnable == MenuEnableBehaviour.Show) Show();
        else FadeIn();
        PauseManager.Instance.RegisterPausable(this);
    }

    protected override void OnDisable()
    {
        PauseManager.Instance.UnregisterPausable(this);
        Hide();
    }

    protected override void OnDestroy()
    {
        _fadeFinishedEvent = default;
        _menuShownEvent = _menuHiddenEvent = default;
        base.OnDestroy();
    }

    private void Fade(Action<UIFader, float> fade)
    {
        if (_fader == null) return;
        // Attached anew for each fade, as OnFadeFinished and Hide take the handler off.
        _fader!.FadeFinished += OnFadeFinished;
        fade(_fader, _fadeDuration);
    }

    /// <summary>
    /// After a fade-out the order is MenuHiddenEvent, FadeFinishedEvent with false, then
    /// destruction if it was asked for, so listeners run before the menu is destroyed. After a
    /// fade-in EnableUI is needed only if the menu was disabled meanwhile.
    /// </summary>
    private void OnFadeFinished(UIFader.FadeType fade)
    {
        _fader!.FadeFinished -= OnFadeFinished;
        bool isIn = fade == UIFader.FadeType.FadeIn;
        if (!isIn) EnableUI(false);
        else if (!_enabled) EnableUI(true);
        _fadeFinishedEvent.Alive?.Invoke(isIn);
        if (!isIn && _destroyAfterFadeOut) Destroy(SceneObject);
    }
}
