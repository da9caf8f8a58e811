using MessageBoard;
using Zorvik.Inputs;
using Zorvik.Localization;

namespace Zorvik.UI;

/// <summary>Lists the actions with their keys and gamepad controls. The player presses a field, and then the new key or button.</summary>
public sealed class UIControlsMenu_desktop : IControlsMenu
{
    private const string HintTextId = "CONTROLS_HINT";
    private const string PressKeyTextId = "CONTROLS_PRESS_KEY";
    private const string PressButtonTextId = "CONTROLS_PRESS_BUTTON";
    private const string LastControlTextId = "CONTROLS_LAST";
    private const string DefaultValuesDialog = "CONTROLS_DEFAULT";

    /// <summary>
    /// Seconds until rebinding is cancelled. Players with only a gamepad can't cancel it themselves, because the next button that they press becomes
    /// the new one.
    /// </summary>
    private const float RebindTimeout = 5f;

    [Authored]
    internal LocalizedRichText _hint = null!;

    private ControlCell? _rebindingCell;
    private int _rebindStartFrame;
    private float _secondsLeft;

    // The key or gamepad control that ended the rebinding. Menu navigation is blocked until the player releases it.
    private Key _capturedKey;
    private InputControlType _capturedControl;
    private bool _isNavigationBlocked;

    /// <summary>Assigns the next key or button to this cell.</summary>
    public void StartRebinding(ControlCell cell)
    {
        if (_rebindingCell != null)
            _rebindingCell.ShowBinding();
        _rebindingCell = cell;
        _rebindStartFrame = Clock.FrameCount;
        _secondsLeft = RebindTimeout;
        // The help bar's buttons don't work while rebinding.
        HelpBarHelpers.AddPreventer(this);
        cell.ShowWaiting();
        ZorvikStandaloneInputModule.Module()?.RestartVisibility();
        _hint.SetUniqueId(cell.IsForGamepad ? PressButtonTextId : PressKeyTextId);
        BlockNavigation(true);
    }

    // Bound to the button.
    public void ResetAll() =>
        ConfirmDialogManager.TryGetInstance?.QueueDialog(
            DefaultValuesDialog,
            static answer =>
            {
                if (answer.Result == DialogButtonResult.Confirm)
                    ControlBindings.Reset();
            },
            removeCloseButton: false,
            removeDefaultButton: false,
            shouldCloseMessageBoardAfterClick: true
        );

    protected override void OnFrame()
    {
        if (_rebindingCell == null)
        {
            if (_isNavigationBlocked && !Keyboard.IsHeld(_capturedKey) && !IsHeld(_capturedControl))
                BlockNavigation(false);
            return;
        }
        _secondsLeft -= Clock.UnscaledFrameTime;
        // Ignore the press that started the rebinding, and the second one of a double press.
        if (
            Clock.FrameCount == _rebindStartFrame
            || (ZorvikStandaloneInputModule.Module() is { ActionSet.submit.WasPressed: true } menus && !menus.IsPressIntended())
        )
            return;
        Key key = FindKey();
        InputControlType control = FindControl();
        if (key == Key.Escape || Mouse.WasPressed(Mouse.Left) || _secondsLeft <= 0f)
            Finish(key, control);
        else if (_rebindingCell.IsForGamepad && control != InputControlType.None)
            Finish(key, control, isTaken: ControlBindings.Set(_rebindingCell.Action, control));
        // A gamepad button can't be assigned to a cell for keys. It cancels the rebinding.
        else if (!_rebindingCell.IsForGamepad && (key != Key.None || control != InputControlType.None))
            Finish(key, control, isTaken: ControlBindings.Set(_rebindingCell.Action, _rebindingCell.Index, key));
    }

    protected override void OnDisable()
    {
        if (_rebindingCell != null)
            Finish(Key.None, InputControlType.None);
        if (_isNavigationBlocked)
            BlockNavigation(false);
        base.OnDisable();
    }

    private static Key FindKey()
    {
        foreach (KeyStroke stroke in Keyboard.Strokes)
            if (Keyboard.WasPressed(stroke.Key))
                return stroke.Key;
        return Key.None;
    }

    /// <summary>Returns the gamepad control that was pressed in this frame.</summary>
    private static InputControlType FindControl()
    {
        foreach (InputDevice device in InputManager.ActiveDevices)
        {
            if (device is KeyboardInputDevice)
                continue;
            foreach (InputControl? control in device.Controls)
                if (control is { Value: >= InputDevice.PressPoint, LastValue: < InputDevice.PressPoint })
                    return control.Target;
        }
        return InputControlType.None;
    }

    private static bool IsHeld(InputControlType control) =>
        InputManager.ActiveDevices.Any(device => device.GetControl(control).Value >= InputDevice.PressPoint);

    private void Finish(Key key, InputControlType control, bool isTaken = true)
    {
        _capturedKey = key;
        _capturedControl = control;
        // A short tap may end before the next frame and must not trigger anything else.
        InputManager.ConsumePresses();
        _rebindingCell!.ShowBinding();
        _rebindingCell = null;
        _hint.SetUniqueId(isTaken ? HintTextId : LastControlTextId);
        HelpBarHelpers.RemovePreventer(this);
    }

    private void BlockNavigation(bool hold)
    {
        _isNavigationBlocked = hold;
        if (EventSystem.Current is { } events)
            events.SendsNavigation = !hold;
    }
}

/// <summary>One key or button of an action.</summary>
public sealed class ControlCell : Component
{
    private const string Waiting = "…";

    [Authored]
    internal InputActionType _action;

    /// <summary>0 and 1 for the keys, 2 for the gamepad.</summary>
    [Authored]
    internal int _index;

    [Authored]
    internal UIControlsMenu_desktop _menu = null!;

    [Authored]
    internal Button _button = null!;

    [Authored]
    internal Label _label = null!;

    [Authored]
    internal SceneObject _light = null!;

    public InputActionType Action => _action;
    public int Index => _index;
    public bool IsForGamepad => _index == ControlBindings.GamepadSlot;

    // Bound to the button.
    public void Change() => _menu.StartRebinding(this);

    public void ShowWaiting()
    {
        _light.SetActive(true);
        _label.Text = Waiting;
    }

    public void ShowBinding()
    {
        _light.SetActive(false);
        _label.Text = ControlNames.GetName(_action, _index);
    }

    protected override void OnEnable()
    {
        _button.Interactable = !ControlBindings.IsFixed(_action, _index);
        ControlBindings.Changed += ShowBinding;
        ShowBinding();
    }

    protected override void OnDisable() => ControlBindings.Changed -= ShowBinding;
}
