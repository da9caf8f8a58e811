/*
 * Builds one labeled button per InputControlType in the first frame, then writes the stick
 * positions of the main device into four labels in each frame. The button from the scene serves
 * the first control type and is the template for the rest.
 */
using Zorvik.Inputs;

/// <summary>Shows the icon of every gamepad control, and the positions of the sticks.</summary>
public sealed class InputBindingsTest : Component
{
    /// <summary>The template for the other buttons.</summary>
    [Authored]
    internal MultiplatformButton _originalButton = null!;

    [Authored]
    internal Label _leftStickHorizontal = null!;

    [Authored]
    internal Label _leftStickVertical = null!;

    [Authored]
    internal Label _rightStickHorizontal = null!;

    [Authored]
    internal Label _rightStickVertical = null!;

    protected override void OnFirstFrame()
    {
        InputControlType[] controls = Enum.GetValues<InputControlType>();
        var buttons = new List<MultiplatformButton> { _originalButton };
        // Makes the clones before any button gets its control type, so they copy the untouched
        // template.
        while (buttons.Count < controls.Length)
            buttons.Add(EngineObject.Clone(_originalButton, _originalButton.Transform.Parent));
        for (int i = 0; i < controls.Length; i++)
        {
            buttons[i].ChangeControlType(controls[i]);
            buttons[i].SceneObject.Name = $"{controls[i]}";
            // Each button needs a Label among its children, or this throws.
            buttons[i].GetComponentInChildren<Label>()!.Text = $"{controls[i]}";
        }
    }

    protected override void OnFrame()
    {
        // Read anew in each frame, so the labels follow a change of the main device.
        InputDevice device = InputManager.MainDevice;
        _leftStickHorizontal.Text = $"LeftStickHorizontal={device.LeftStick.X}";
        _leftStickVertical.Text = $"LeftStickVertical={device.LeftStick.Y}";
        _rightStickHorizontal.Text = $"RightStickHorizontal={device.RightStick.X}";
        _rightStickVertical.Text = $"RightStickVertical={device.RightStick.Y}";
    }
}
