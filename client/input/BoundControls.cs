namespace Zorvik.Inputs;

/// <summary>What the player does with the keys and controls that he has chosen. Read once a frame.</summary>
public sealed class BoundControls
{
    private readonly Gamepads _pads = new();

    public void Read() => _pads.Read();

    public bool IsHeld(InputActionType action) => Keyboard.IsHeld(ControlBindings.GetKey(action, 0))
        || Keyboard.IsHeld(ControlBindings.GetKey(action, 1)) || _pads.IsHeld(ControlBindings.GetControl(action));

    public bool WentDown(InputActionType action) => Keyboard.WentDown(ControlBindings.GetKey(action, 0))
        || Keyboard.WentDown(ControlBindings.GetKey(action, 1)) || _pads.WentDown(ControlBindings.GetControl(action));

    /// <summary>All or nothing, by a key or a button.</summary>
    public float GetPress(InputActionType action)
    {
        InputControlType control = ControlBindings.GetControl(action);
        bool isPressed = Keyboard.IsHeld(ControlBindings.GetKey(action, 0)) || Keyboard.IsHeld(ControlBindings.GetKey(action, 1))
            || (!Gamepads.IsGradual(control) && _pads.IsHeld(control));
        return isPressed ? 1f : 0f;
    }

    /// <summary>0 to 1, by a stick or a trigger.</summary>
    public float GetPull(InputActionType action)
    {
        InputControlType control = ControlBindings.GetControl(action);
        return Gamepads.IsGradual(control) ? _pads.GetValue(control) : 0f;
    }
}
