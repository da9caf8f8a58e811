/*
 * Polls a control in each update and invokes the target button's Clicked listeners, either on
 * release or after a hold of _chargeTime seconds. In release mode, ShowPressed also makes the
 * button look pressed while the control is down. OnEnable finds the menu around the button and
 * listens for context changes, and RefreshVisibility then shows the icon only while that menu is
 * interactable. Hide and OnDisable take the pressed look away again.
 */
using Zorvik.UI;

namespace Zorvik.Inputs;

/// <summary>Presses a button on the screen when the player uses a control, and shows the control's icon.</summary>
public sealed class MultiplatformButtonShortcut : IMultiplatformButton
{
    public enum ActivationMode
    {
        /// <summary>The button acts when the control is released.</summary>
        WasClick = 0,

        /// <summary>The button acts when the control was held long enough.</summary>
        Pressed = 1,
    }

    [Authored]
    internal Button? _targetButton;

    [Authored]
    internal ActivationMode _activationMode;

    /// <summary>
    /// If false, no menu is searched for and context changes are ignored, but a _menuHandler that
    /// was set by hand still decides the visibility on enabling.
    /// </summary>
    [Authored]
    internal bool _linkToMenuHandler = true;

    [Authored]
    internal BaseUIHandler? _menuHandler;

    [Authored]
    internal bool _triggerAction = true;

    [Authored]
    internal bool _pressTargetButtonWhenPressed = true;

    /// <summary>
    /// Colours this shortcut's own icon, not the target button.
    /// </summary>
    [Authored]
    internal bool _highlightButtonWhenPressed;

    [Authored]
    internal Color _highlightButtonColor = new(0f, 1f, 0f);

    /// <summary>Seconds for which the control must be held. Only used with <see cref="ActivationMode.Pressed"/>.</summary>
    [Authored]
    internal float _chargeTime;

    private Color _baseColor = Color.White;
    /// <summary>
    /// The look applied last, so that ShowPressed only does its work when it changes.
    /// </summary>
    private bool _targetIsPress;
    private bool _triggered;
    private float _pressDuration;

    /// <summary>Whether the control really presses the button. If false, the button only looks pressed.</summary>
    public bool TriggerAction
    {
        get => _triggerAction;
        set => _triggerAction = value;
    }

    public static MenuContextManager MenuContextMgr => MenuContextContainer.Instance.MenuContextManager;

    private bool CanTrigger => _triggerAction && _targetButton != null && _targetButton.IsInteractable();

    public void OnContextChanged(MenuContext? newMenuContext) => RefreshVisibility();

    public void RefreshVisibility()
    {
        if (!IsCurrentInputStyleSupported || _menuHandler == null)
            return;
        bool isWanted = _menuHandler.IsInteractable;
        if (isWanted && !IsActive)
            Show();
        else if (!isWanted && IsActive)
            Hide();
    }

    public override void Hide()
    {
        // Must happen before the icon goes, or the target button could keep its pressed look.
        ShowPressed(false);
        ResetInternals();
        base.Hide();
    }

    protected override void OnFirstFrame() => _baseColor = ButtonImage.Color;

    protected override void OnEnable()
    {
        base.OnEnable();
        if (_linkToMenuHandler)
        {
            if (_menuHandler == null)
                FindParentMenu();
            MenuContextMgr.ContextChange += OnContextChanged;
        }
        // Needs _menuHandler, so it follows the search. It also catches up on context changes
        // missed while disabled.
        RefreshVisibility();
    }

    protected override void OnDisable()
    {
        // The container may be gone already, for example at shutdown, and then there is nothing to
        // unsubscribe from.
        if (_linkToMenuHandler && MenuContextContainer.HasInstance)
            MenuContextMgr.ContextChange -= OnContextChanged;
        ShowPressed(false);
        base.OnDisable();
    }

    protected override void _Update()
    {
        if (_activationMode == ActivationMode.Pressed)
            _PressedModeUpdate();
        else
            _WasPressedModeUpdate();
    }

    protected override void ResetInternals()
    {
        _pressDuration = 0f;
        _triggered = false;
    }

    private void _WasPressedModeUpdate()
    {
        bool isPressed = IsPressed();
        ShowPressed(isPressed);
        // CanTrigger comes first, so a release isn't consumed while the button can't act.
        if (CanTrigger && TryConsumeRelease())
            OnActionTriggered();
    }

    private void _PressedModeUpdate()
    {
        if (!IsPressed())
        {
            ResetInternals();
            return;
        }
        // Compares before adding this frame's time: with a _chargeTime of 0.5 and frames of 0.25
        // seconds, the checks see 0, 0.25 and 0.5, so the third frame clicks. _triggered then
        // blocks further clicks until the control is released.
        if (_pressDuration >= _chargeTime && !_triggered && CanTrigger)
            OnActionTriggered();
        _pressDuration += Clock.UnscaledFrameTime;
    }

    private void OnActionTriggered()
    {
        // Set before the call, because a listener may hide this icon, and the reset in Hide must
        // not be overwritten. Both callers have checked CanTrigger, so _targetButton isn't null.
        _triggered = true;
        _targetButton!.Clicked.Invoke();
    }

    private void ShowPressed(bool isPressed)
    {
        if (isPressed == _targetIsPress)
            return;
        _targetIsPress = isPressed;
        if (_highlightButtonWhenPressed)
            ButtonImage.Color = isPressed ? _highlightButtonColor : _baseColor;
        if (!_pressTargetButtonWhenPressed || _targetButton == null)
            return;
        (_targetButton as ButtonClassic)?.ForceRectToMovePressed(isPressed);
        if (_targetButton.Transition != Transition.SpriteSwap || _targetButton.Image is not { } face)
            return;
        if (isPressed && _targetButton.Sprites.Pressed == null)
            Logger.LogError(nameof(MultiplatformButtonShortcut), "pressedSprite null");
        face.OverrideSprite = isPressed ? _targetButton.Sprites.Pressed : null;
    }

    private void FindParentMenu()
    {
        // Starts from the target button if there is one, since the icon may lie outside the
        // button's menu.
        _menuHandler = (_targetButton != null ? _targetButton.Transform : Transform).GetComponentInParent<BaseUIHandler>();
        if (_menuHandler == null)
            Logger.LogWarning(nameof(MultiplatformButtonShortcut), "Could not find an associated MenuContext.");
    }
}
