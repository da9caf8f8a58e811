/*
 * Ties one control, or the controls bound to an action, to an icon and to queries for presses.
 * PatchSprites takes the icon from the sheet of an input style and shows or hides the button
 * accordingly, for example after a change of control, device or sheet. FindControl serves
 * IsPressed, WasClick, WasReleased and TryConsumeRelease by testing the controls on the button's
 * device. While the button is active, OnFrame calls _Update, which a derived class can override.
 */
namespace Zorvik.Inputs;

/// <summary>Shows the icon of a control on the player's device, and detects whether the control is pressed.</summary>
public abstract class IMultiplatformButton : Component
{
    public enum Mode
    {
        /// <summary>Shows one particular control.</summary>
        ControlType = 0,

        /// <summary>Shows the control that is bound to an action.</summary>
        ActionType = 1,
    }

    public const float ANALOG_THRESHOLD = 0.8f;

    /// <summary>Stands for the device that the player used last.</summary>
    private const int MainDeviceId = -1;

    /// <summary>Triggers and sticks count as released once they fall below the threshold.</summary>
    private static readonly Predicate<InputControl> _isReleased = static control =>
        control.IsButton ? control.WasReleased : control.LastValue >= ANALOG_THRESHOLD && control.Value < ANALOG_THRESHOLD;

    [Authored]
    internal Mode _mode = Mode.ActionType;

    [Authored]
    internal InputControlType _controlType = InputControlType.Action1;

    [Authored]
    internal InputActionType _actionType = InputActionType.Submit;

    [Authored]
    internal Image _buttonImage = null!;

    [Authored]
    internal EngineEventBool _activeStateChangedEvent = new();

    [Authored]
    internal int _inputDeviceId = MainDeviceId;

    private bool _isActive = true;
    private bool _isCurrentInputStyleSupported;
    private ulong _shownTick;

    public InputControlType CurrentControlType =>
        _mode == Mode.ControlType ? _controlType : InputManager.GetInputControlTypeFromInputActionType(_actionType, GetInputDevice());

    public Image ButtonImage => _buttonImage;
    public bool IsCurrentInputStyleSupported => _isCurrentInputStyleSupported;

    /// <summary>Whether the button is shown, and updated in each frame.</summary>
    public bool IsActive => _isActive;

    private bool FollowsMainDevice => _inputDeviceId == MainDeviceId;

    public virtual void ChangeControlType(InputControlType action)
    {
        _controlType = action;
        if (_mode == Mode.ControlType)
            PatchSpritesWithCurrentMainInputStyle();
    }

    public virtual void ChangeActionType(InputActionType command)
    {
        _actionType = command;
        if (_mode == Mode.ActionType)
            PatchSpritesWithCurrentMainInputStyle();
    }

    /// <summary>
    /// Uses the style of the given device, not of the main one. If no such device is active, the
    /// old icon stays for now.
    /// </summary>
    public virtual void SetInputDeviceId(int inputDeviceId)
    {
        _inputDeviceId = inputDeviceId;
        if (InputManager.GetActiveDeviceById(inputDeviceId) is EngineInputDevice device)
            PatchSprites((int)device.InputStyle);
    }

    /// <summary>
    /// A fixed device that is no longer active becomes InputDevice.Null, so FindControl finds
    /// nothing on it and callers need no null check.
    /// </summary>
    public InputDevice GetInputDevice() =>
        FollowsMainDevice ? InputManager.MainDevice : InputManager.GetActiveDeviceById(_inputDeviceId) ?? InputDevice.Null;

    /// <summary>
    /// CurrentControlType gives one control for the icon, this gives the whole set for the action.
    /// A missing set becomes an empty array.
    /// </summary>
    public InputControlType[] ComputeAllControlsType() =>
        _mode == Mode.ControlType
            ? [_controlType]
            : InputManager.GetAllInputControlsTypeFromInputActionType(_actionType, GetInputDevice()) ?? [];

    public void SetActive(bool isActive)
    {
        // Only the change from hidden to shown moves the tick. Showing an active button again, as
        // PatchSprites does with a new icon, doesn't discard a press in progress.
        if (isActive && !_isActive)
            _shownTick = InputManager.CurrentTick;
        _isActive = isActive;
        _activeStateChangedEvent.Invoke(isActive);
    }

    public bool IsPressed() =>
        FindControl(static control => control.IsButton ? control.IsPressed : control.Value >= ANALOG_THRESHOLD) is not null;

    public bool WasClick() => FindControl(static control => control.IsButton && control.WasClick) is not null;

    /// <summary>
    /// An analog control counts only in the step that crosses 0.8: from 0.85 to 0.7 is a release,
    /// from 0.7 to 0.5 is not.
    /// </summary>
    public bool WasReleased() => FindControl(_isReleased) is not null;

    public void PatchSpritesWithCurrentMainInputStyle()
    {
        if (FollowsMainDevice)
            PatchSprites((int)InputManager.CurrentMainInputStyle);
    }

    /// <param name="newButtonSpriteSheetIndex">Value of the <see cref="InputStyle"/> whose icons are shown.</param>
    public virtual void PatchSprites(int newButtonSpriteSheetIndex)
    {
        ButtonsSpriteSheet? sheet = MultiplatformInputsUIManager.TryGetInstance?.GetSpriteSheet(newButtonSpriteSheetIndex);
        // Depends on the sheet alone. A sheet without an icon for this control still counts as
        // supported, and the image then has no sprite.
        _isCurrentInputStyleSupported = sheet is not null;
        _buttonImage.Sprite = sheet?.GetSprite(CurrentControlType);
        if (sheet is not null)
            Show();
        else
            Hide();
    }

    public virtual void Show()
    {
        if (!_isCurrentInputStyleSupported)
            return;
        _buttonImage.Enabled = true;
        SetActive(true);
    }

    public virtual void Hide()
    {
        SetActive(false);
        _buttonImage.Enabled = false;
    }

    public virtual void OnButtonSpriteSheetChanged(int newButtonSpriteSheetIndex)
    {
        if (FollowsMainDevice)
            PatchSprites(newButtonSpriteSheetIndex);
    }

    /// <summary>
    /// For buttons with a device of their own, whose sheet may arrive after PatchSprites has hidden
    /// them. Those that follow the main device use OnButtonSpriteSheetChanged.
    /// </summary>
    public void OnSpriteSheetLoadedEvent(int newButtonSpriteSheetIndex)
    {
        if (!FollowsMainDevice && GetInputDevice() is EngineInputDevice device && (int)device.InputStyle == newButtonSpriteSheetIndex)
            PatchSprites(newButtonSpriteSheetIndex);
    }

    protected virtual void _Update() { }

    protected virtual void ResetInternals() { }

    protected override void OnEnable()
    {
        // Ignore earlier presses, which were meant for something else.
        _shownTick = InputManager.CurrentTick;
        PatchSpritesWithCurrentMainInputStyle();
        ResetInternals();
        if (MultiplatformInputsUIManager.TryGetInstance is not { } manager)
            return;
        manager.ButtonSpriteSheetChangedEvent += OnButtonSpriteSheetChanged;
        manager.SpriteSheetLoadedEvent += OnSpriteSheetLoadedEvent;
    }

    protected override void OnFrame()
    {
        if (_isActive)
            _Update();
    }

    /// <summary>
    /// Takes back both subscriptions of OnEnable, or the manager would go on patching a disabled
    /// button and a second enabling would subscribe twice.
    /// </summary>
    protected override void OnDisable()
    {
        if (MultiplatformInputsUIManager.TryGetInstance is not { } manager)
            return;
        manager.ButtonSpriteSheetChangedEvent -= OnButtonSpriteSheetChanged;
        manager.SpriteSheetLoadedEvent -= OnSpriteSheetLoadedEvent;
    }

    /// <summary>
    /// Returns whether the player has just released the control, and consumes the press. Ignores presses that began before the icon was shown.
    /// </summary>
    protected bool TryConsumeRelease()
    {
        // The checks come before ConsumePress, so a rejected release is not consumed. The press
        // must have begun after the button was shown: with _shownTick 100, a press at 100 is
        // ignored and one at 101 counts.
        if (
            GetInputDevice().IsIgnoredInMenus
            || FindControl(_isReleased) is not { } released
            || released.PressTick <= _shownTick
            || InputManager.IsPressConsumed(released)
        )
            return false;
        InputManager.ConsumePress(released);
        return true;
    }

    /// <summary>
    /// Returns the first control that passes the test, in the order of the bindings. Null also
    /// stands for a missing main device, even if the button has a device of its own.
    /// </summary>
    private InputControl? FindControl(Predicate<InputControl> test)
    {
        InputDevice device = GetInputDevice();
        if (!InputManager.HasMainDevice() || ReferenceEquals(device, InputDevice.Null))
            return null;
        if (_mode == Mode.ControlType)
            return FindControlIf(device, _controlType, test);
        if (InputManager.GetPlayerAction((int)_actionType, device) is not PlayerAction action)
            return null;
        for (int i = 0; i < action.Bindings.Count; i++)
            if (action.Bindings[i] is DeviceBindingSource { Control: var bound } && FindControlIf(device, bound, test) is { } found)
                return found;
        return null;
    }

    /// <summary>
    /// A control whose Target is None is treated like a missing one, and the test never sees it.
    /// </summary>
    private static InputControl? FindControlIf(InputDevice device, InputControlType type, Predicate<InputControl> test) =>
        device.GetControl(type) is { Target: not InputControlType.None } control && test(control) ? control : null;
}
