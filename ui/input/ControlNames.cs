using Zorvik.Localization;
using static Zorvik.Inputs.InputControlType;

namespace Zorvik.Inputs;

/// <summary>Short names of keys and gamepad controls, as printed on the devices.</summary>
public static class ControlNames
{
    private const string None = "–";

    private static readonly Dictionary<Key, string> _keyNames = new()
    {
        [Key.None] = None,
        [Key.UpArrow] = "↑",
        [Key.DownArrow] = "↓",
        [Key.LeftArrow] = "←",
        [Key.RightArrow] = "→",
        [Key.Escape] = "Esc",
        [Key.Tab] = "Tab",
        [Key.KeypadPeriod] = "Num .",
        [Key.KeypadDivide] = "Num /",
        [Key.KeypadMultiply] = "Num *",
        [Key.KeypadMinus] = "Num -",
        [Key.KeypadPlus] = "Num +",
        [Key.KeypadEnter] = "Num Enter",
    };

    private static readonly Dictionary<InputControlType, (string Letters, string Shapes)> _controls = new()
    {
        [InputControlType.None] = (None, None),
        [Action1] = ("A", "×"),
        [Action2] = ("B", "○"),
        [Action3] = ("X", "□"),
        [Action4] = ("Y", "△"),
        [LeftBumper] = ("LB", "L1"),
        [RightBumper] = ("RB", "R1"),
        [LeftTrigger] = ("LT", "L2"),
        [RightTrigger] = ("RT", "R2"),
        [LeftStickButton] = ("LS", "L3"),
        [RightStickButton] = ("RS", "R3"),
        [Back] = ("View", "Share"),
        [Start] = ("Menu", "Options"),
        [LeftStickUp] = ("L ↑", "L ↑"),
        [LeftStickDown] = ("L ↓", "L ↓"),
        [LeftStickLeft] = ("L ←", "L ←"),
        [LeftStickRight] = ("L →", "L →"),
        [RightStickUp] = ("R ↑", "R ↑"),
        [RightStickDown] = ("R ↓", "R ↓"),
        [RightStickLeft] = ("R ←", "R ←"),
        [RightStickRight] = ("R →", "R →"),
        [DPadUp] = ("D-Pad ↑", "D-Pad ↑"),
        [DPadDown] = ("D-Pad ↓", "D-Pad ↓"),
        [DPadLeft] = ("D-Pad ←", "D-Pad ←"),
        [DPadRight] = ("D-Pad →", "D-Pad →"),
    };

    public static string GetName(Key key)
    {
        if (_keyNames.TryGetValue(key, out string? sign))
            return sign;
        if (key is >= Key.Keypad0 and <= Key.Keypad9)
            return $"Num {key - Key.Keypad0}";
        if (key is >= Key.F1 and <= Key.F12 or Key.Pause or Key.Menu)
            return key.ToString();
        if (Keyboard.GetKeyLabel(key) is { Length: > 0 } printed)
            return printed;
        string name = LocalizationTools.GetText($"KEY_{key.ToString().ToUpperInvariant()}");
        return name.Length > 0 ? name : key.ToString();
    }

    /// <summary>Returns the control's name on the current gamepad.</summary>
    public static string GetName(InputControlType control) => GetName(control, StyleInUse);

    /// <param name="place">One of the slots in <see cref="ControlBindings"/>.</param>
    public static string GetName(InputActionType action, int place) =>
        place == ControlBindings.GamepadSlot ? GetName(ControlBindings.GetControl(action)) : GetName(ControlBindings.GetKey(action, place));

    /// <summary>Returns the name of the key or gamepad control for an action on this device.</summary>
    public static string GetName(InputActionType action, InputDevice device) =>
        device is KeyboardInputDevice ? GetName(action, 0) : GetName(ControlBindings.GetControl(action), device.InputStyle);

    private static InputStyle StyleInUse =>
        InputManager.CurrentMainInputStyle is InputStyle.Windows && InputManager.ActiveDevices.Count > 0
            ? InputManager.ActiveDevices[0].InputStyle
            : InputManager.CurrentMainInputStyle;

    private static string GetName(InputControlType control, InputStyle style)
    {
        if (!_controls.TryGetValue(control, out (string Letters, string Shapes) name))
            return None;
        return style is InputStyle.PS3 or InputStyle.PS4 ? name.Shapes : name.Letters;
    }
}
