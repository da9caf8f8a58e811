/*
 * Controls a menu's visibility through `EnableUI`, which switches the child objects and, on a
 * change, updates the focus and raises the shown or hidden event. `OnEnable` prepares the canvas,
 * fader and buttons, then applies the default behaviour. Fades run in a `UIFader`, whose end comes
 * back through `OnFadeFinished`: a fade-in enables the menu at its start, a fade-out disables it
 * at its end.
 */
namespace Zorvik.UI;

public enum MenuEnableBehaviour
{
    Hide = 0,
    Show = 1,
    FadeIn = 2,
}

/// <summary>A menu that can be shown, hidden and faded.</summary>
public abstract class IMenu : BaseUIHandler, IPausable
{
    [Authored]
    internal MenuEnableBehaviour _defaultBehaviourOnEnable = MenuEnableBehaviour.FadeIn;

    /// <summary>In seconds.</summary>
    [Authored]
    internal float _fadeDuration = 1f;

    [Authored]
    internal Canvas? _canvas;

    private protected bool _enabled;
    private bool _paused;
    private bool _destroyAfterFadeOut;
    private bool _isCanvasLookedUp;
    private Button[]? _buttons;
    private UIFader? _fader;
    private Listeners<Action<bool>> _fadeFinishedEvent;
    private Listeners<Action> _menuShownEvent;
    private Listeners<Action> _menuHiddenEvent;

    /// <summary>Raised with true when the menu has faded in, with false when it has faded out.</summary>
    public event Action<bool> FadeFinishedEvent
    {
        add => _fadeFinishedEvent.Add(value);
        remove => _fadeFinishedEvent.Remove(value);
    }

    public event Action MenuShownEvent
    {
        add => _menuShownEvent.Add(value);
        remove => _menuShownEvent.Remove(value);
    }

    public event Action MenuHiddenEvent
    {
        add => _menuHiddenEvent.Add(value);
        remove => _menuHiddenEvent.Remove(value);
    }

    public Canvas? Canvas => _canvas.Alive;

    /// <summary>The menu's current opacity. Fades don't exceed the value that was last set here.</summary>
    public float Alpha
    {
        // Until the first `OnEnable` has found or added a fader, this reads as 1 and setting it
        // has no effect.
        get => Fader?.Alpha ?? 1f;
        set
        {
            if (Fader is { } fader)
                fader.Alpha = value;
        }
    }

    private UIFader? Fader => _fader.Alive;
    private UIFader.FadeType OngoingFade => Fader?.OngoingFade ?? UIFader.FadeType.None;

    /// <summary>Returns whether the menu is visible, including while it fades out.</summary>
    public bool IsEnabled() => _enabled;

    public bool IsFading() => OngoingFade != UIFader.FadeType.None;

    public bool IsFadingIn() => OngoingFade == UIFader.FadeType.FadeIn;

    public bool IsFadingOut() => OngoingFade == UIFader.FadeType.FadeOut;

    public virtual void Show()
    {
        if (CanvasGroup is { } group)
            group.Alpha = 1f;
        EnableUI(true);
    }

    public virtual void Hide()
    {
        // Without this, a fade-in that is still running would end in `OnFadeFinished`, which would
        // find the menu disabled and show it again.
        if (Fader is { } fader)
            fader.FadeFinished -= OnFadeFinished;
        EnableUI(false);
    }

    public virtual void FadeIn()
    {
        // The children must be active to be seen during the fade, so `MenuShownEvent` comes at its
        // start and `FadeFinishedEvent` at its end.
        EnableUI(true);
        // A fade-in that interrupts a fade-out also cancels the destruction requested with it.
        _destroyAfterFadeOut = false;
        if (Fader is not { } fader)
            return;
        fader.FadeFinished += OnFadeFinished;
        fader.FadeIn(_fadeDuration);
    }

    /// <summary>Fades the menu out. It stays usable until the end.</summary>
    public virtual void FadeOut(bool destroyAfterFade)
    {
        _destroyAfterFadeOut = destroyAfterFade;
        if (Fader is not { IsActiveAndEnabled: true } fader)
        {
            // An inactive fader doesn't report the end of the fade.
            if (Fader is { } idle)
                idle.FadeOut(_fadeDuration);
            // Here the menu is disabled, `FadeFinishedEvent` raised and any requested destruction
            // started before `FadeOut` returns, so callers can't count on a delay.
            OnFadeFinished(UIFader.FadeType.FadeOut);
            return;
        }
        fader.FadeFinished += OnFadeFinished;
        fader.FadeOut(_fadeDuration);
    }

    public void Fade()
    {
        // Still true during a fade-out, so a call at that time requests another fade-out, now
        // without destruction, instead of a fade-in.
        if (_enabled)
            FadeOut(destroyAfterFade: false);
        else
            FadeIn();
    }

    public virtual void EnableUI(bool enable)
    {
        bool hasChanged = _enabled != enable;
        // Set before the focus methods and events run, so `IsEnabled` already returns the new
        // state to them. The children are switched on every call, which also covers those added
        // since the last one.
        _enabled = enable;
        if (SceneObject != null)
            SceneObject.EnableChildren(enable);
        if (!hasChanged)
            return;
        if (enable)
        {
            OnFocusEnter();
            _menuShownEvent.Alive?.Invoke();
        }
        else
        {
            OnFocusExit();
            _menuHiddenEvent.Alive?.Invoke();
        }
    }

    public void TriggerMenuShownEvent() => _menuShownEvent.Alive?.Invoke();

    public void EnableInputs() => SetInputs(true);

    public void DisableInputs() => SetInputs(false);

    /// <summary>Finds the menu's canvas if content doesn't set one.</summary>
    public void LookForCanvas()
    {
        if (_isCanvasLookedUp)
            return;
        // Set even if the search finds nothing, so it isn't repeated.
        _isCanvasLookedUp = true;
        _canvas = GetComponentInChildren<Canvas>(includeInactive: true) ?? LookForCanvasInParent();
    }

    /// <summary>
    /// Replaces the stored canvas whether or not a search has been made, with null if no parent has
    /// one.
    /// </summary>
    public Canvas? LookForCanvasInParent() => _canvas = GetComponentInParent<Canvas>(includeInactive: true);

    public virtual void OnGamePaused()
    {
        if (_paused)
            return;
        // The flag changes only after `OnPause`, so an override that calls `OnGamePaused` again
        // would recurse.
        OnPause(true);
        _paused = true;
    }

    public virtual void OnGameResumed()
    {
        if (!_paused)
            return;
        OnPause(false);
        _paused = false;
    }

    protected virtual void OnPause(bool paused) { }

    protected override void OnWake()
    {
        base.OnWake();
        // A canvas set by content counts as found, which keeps `LookForCanvas` from replacing it.
        _isCanvasLookedUp = _canvas != null;
    }

    protected override void OnEnable()
    {
        // A menu that was disabled during a pause starts as not paused, without a call of
        // `OnPause(false)`.
        _paused = false;
        LookForCanvas();
        // The fader must exist before the default behaviour is applied, as `FadeIn` would
        // otherwise show the menu without a fade.
        if (_fader == null)
            _fader = GetComponent<UIFader>() ?? SceneObject.AddComponent<UIFader>();
        // Collected once, so `EnableInputs` and `DisableInputs` don't reach buttons added later.
        _buttons ??= GetComponentsInChildren<Button>();
        if (_defaultBehaviourOnEnable == MenuEnableBehaviour.Hide)
            Hide();
        else if (_defaultBehaviourOnEnable == MenuEnableBehaviour.Show)
            Show();
        else if (_defaultBehaviourOnEnable == MenuEnableBehaviour.FadeIn)
            FadeIn();
        else
            throw new ArgumentOutOfRangeException(nameof(_defaultBehaviourOnEnable), _defaultBehaviourOnEnable, null);
        PauseManager.Instance.RegisterPausable(this);
    }

    protected override void OnFirstFrame() => LookForCanvas();

    protected override void OnDisable()
    {
        PauseManager.Instance.UnregisterPausable(this);
        // If the menu was visible, this still handles the loss of focus and raises
        // `MenuHiddenEvent`; the base method then removes the input callbacks.
        Hide();
        base.OnDisable();
    }

    protected override void OnDestroy()
    {
        _buttons = null;
        _fader = null;
        // Cleared before the base method notifies the context, so nothing the context does in
        // response can reach subscribers of these events.
        _fadeFinishedEvent = default;
        _menuShownEvent = default;
        _menuHiddenEvent = default;
        base.OnDestroy();
    }

    private void SetInputs(bool areEnabled)
    {
        // The array is null before the first `OnEnable` and after destruction; single buttons may
        // have been destroyed since they were collected.
        foreach (Button button in _buttons ?? [])
            if (button != null)
                button.Enabled = areEnabled;
    }

    private void OnFadeFinished(UIFader.FadeType fade)
    {
        if (Fader is { } fader)
            fader.FadeFinished -= OnFadeFinished;
        bool isIn = fade == UIFader.FadeType.FadeIn;
        // A fade-in normally finds the menu enabled already. It is disabled here if, for example,
        // `EnableUI(false)` was called during the fade, and is then shown again.
        if (!isIn)
            EnableUI(false);
        else if (!_enabled)
            EnableUI(true);
        Utils.InvokeEach(_fadeFinishedEvent.Alive, handler => handler(isIn));
        // Read after the handlers are invoked, so they can still use the menu, and one that calls
        // `FadeIn` keeps it from being destroyed.
        if (!isIn && _destroyAfterFadeOut)
            Destroy(SceneObject);
    }
}
