using MessageBoard;
using Zorvik.Inputs;
using Zorvik.Localization;

namespace Zorvik.UI;

/// <summary>
/// Lists what a driver can do, with the keys and the gamepad's control for it. A press on one of them waits for another to take its place.
/// </summary>
public sealed class UIControlsMenu_desktop : IControlsMenu
{
    private const string Hint = "CONTROLS_HINT", AskForKey = "CONTROLS_PRESS_KEY", AskForButton = "CONTROLS_PRESS_BUTTON", IsLast = "CONTROLS_LAST", DefaultValuesDialog = "CONTROLS_DEFAULT";

    /// <summary>Every button may be the new one, so who wants none of them only waits.</summary>
    private const float SecondsToAnswer = 5f;

    [Authored] internal LocalizedRichText _hint = null!;

    private ControlCell? _asking;
    private int _askedAt;
    private float _secondsLeft;

    // Still held after it was taken: it must not walk through the menu.
    private Key _takenKey;
    private InputControlType _takenControl;
    private bool _holdsNavigation;

    /// <summary>The next key or button is for this cell.</summary>
    public void Ask(ControlCell cell)
    {
        if (_asking != null) _asking.ShowBinding();
        (_asking, _askedAt, _secondsLeft) = (cell, Clock.FrameCount, SecondsToAnswer);
        // No button does now what is said there.
        HelpBarHelpers.AddPreventer(this);
        cell.ShowWaiting();
        ZorvikStandaloneInputModule.Module()?.SeeAnew();
        _hint.SetUniqueId(cell.IsForGamepad ? AskForButton : AskForKey);
        HoldNavigation(true);
    }

    // Bound to the button.
    public void ResetAll() => ConfirmDialogManager.TryGetInstance?.QueueDialog(DefaultValuesDialog, static answer =>
    {
        if (answer.Result == DialogButtonResult.Confirm) ControlBindings.Reset();
    }, removeCloseButton: false, removeDefaultButton: false, shouldCloseMessageBoardAfterClick: true);

    protected override void OnFrame()
    {
        if (_asking == null)
        {
            if (_holdsNavigation && !Keyboard.IsHeld(_takenKey) && !IsHeld(_takenControl)) HoldNavigation(false);
            return;
        }
        _secondsLeft -= Clock.UnscaledFrameTime;
        // The press that asked is no answer, nor is the second one of a double press.
        if (Clock.FrameCount == _askedAt || (ZorvikStandaloneInputModule.Module() is { ActionSet.submit.WasPressed: true } menus && !menus.IsMeant())) return;
        Key key = FindKey();
        InputControlType control = FindControl();
        if (key == Key.Escape || Mouse.WentDown(Mouse.Left) || _secondsLeft <= 0f) Finish(key, control);
        else if (_asking.IsForGamepad && control != InputControlType.None)
            Finish(key, control, isTaken: ControlBindings.Set(_asking.Action, control));
        // A gamepad has no key to offer: its player wants to go on.
        else if (!_asking.IsForGamepad && (key != Key.None || control != InputControlType.None))
            Finish(key, control, isTaken: ControlBindings.Set(_asking.Action, _asking.Place, key));
    }

    protected override void OnDisable()
    {
        if (_asking != null) Finish(Key.None, InputControlType.None);
        if (_holdsNavigation) HoldNavigation(false);
        base.OnDisable();
    }

    private static Key FindKey()
    {
        foreach (KeyStroke stroke in Keyboard.Strokes)
            if (Keyboard.WentDown(stroke.Key)) return stroke.Key;
        return Key.None;
    }

    /// <summary>What has just been pressed on a gamepad.</summary>
    private static InputControlType FindControl()
    {
        foreach (InputDevice device in InputManager.ActiveDevices)
        {
            if (device is KeyboardInputDevice) continue;
            foreach (InputControl? control in device.Controls)
                if (control is { Value: >= InputDevice.PressPoint, LastValue: < InputDevice.PressPoint }) return control.Target;
        }
        return InputControlType.None;
    }

    private static bool IsHeld(InputControlType control) =>
        InputManager.ActiveDevices.Any(device => device.GetControl(control).Value >= InputDevice.PressPoint);

    private void Finish(Key key, InputControlType control, bool isTaken = true)
    {
        (_takenKey, _takenControl) = (key, control);
        // Nobody else hears a tap that is over before the next frame.
        InputManager.UsePresses();
        _asking!.ShowBinding();
        _asking = null;
        _hint.SetUniqueId(isTaken ? Hint : IsLast);
        HelpBarHelpers.RemovePreventer(this);
    }

    private void HoldNavigation(bool hold)
    {
        _holdsNavigation = hold;
        if (EventSystem.Current is { } events) events.SendsNavigation = !hold;
    }
}

/// <summary>One key or button for one action.</summary>
public sealed class ControlCell : Component
{
    private const string Waiting = "…";

    [Authored] internal InputActionType _action;

    /// <summary>The first key, the second, or the gamepad.</summary>
    [Authored] internal int _place;
    [Authored] internal UIControlsMenu_desktop _menu = null!;
    [Authored] internal Button _button = null!;
    [Authored] internal Label _label = null!;
    [Authored] internal SceneObject _light = null!;

    public InputActionType Action => _action;
    public int Place => _place;
    public bool IsForGamepad => _place == ControlBindings.PadPlace;

    // Bound to the button.
    public void Change() => _menu.Ask(this);

    public void ShowWaiting()
    {
        _light.SetActive(true);
        _label.Text = Waiting;
    }

    public void ShowBinding()
    {
        _light.SetActive(false);
        _label.Text = ControlNames.Of(_action, _place);
    }

    protected override void OnEnable()
    {
        _button.Interactable = !ControlBindings.IsFixed(_action, _place);
        ControlBindings.Changed += ShowBinding;
        ShowBinding();
    }

    protected override void OnDisable() => ControlBindings.Changed -= ShowBinding;
}
