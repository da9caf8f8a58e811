using Zorvik.Localization;
using static Zorvik.Inputs.InputControlType;

namespace Zorvik.Inputs;

/// <summary>What keys and the controls of gamepads are called, as short as they are printed on them.</summary>
public static class ControlNames
{
    private const string None = "–";

    private static readonly Dictionary<Key, string> _signs = new()
    {
        [Key.None] = None, [Key.UpArrow] = "↑", [Key.DownArrow] = "↓", [Key.LeftArrow] = "←", [Key.RightArrow] = "→",
        [Key.Escape] = "Esc", [Key.Tab] = "Tab", [Key.KeypadPeriod] = "Num .", [Key.KeypadDivide] = "Num /",
        [Key.KeypadMultiply] = "Num *", [Key.KeypadMinus] = "Num -", [Key.KeypadPlus] = "Num +", [Key.KeypadEnter] = "Num Enter",
    };

    private static readonly Dictionary<InputControlType, (string Letters, string Shapes)> _controls = new()
    {
        [InputControlType.None] = (None, None), [Action1] = ("A", "×"), [Action2] = ("B", "○"), [Action3] = ("X", "□"), [Action4] = ("Y", "△"),
        [LeftBumper] = ("LB", "L1"), [RightBumper] = ("RB", "R1"), [LeftTrigger] = ("LT", "L2"), [RightTrigger] = ("RT", "R2"),
        [LeftStickButton] = ("LS", "L3"), [RightStickButton] = ("RS", "R3"), [Back] = ("View", "Share"), [Start] = ("Menu", "Options"),
        [LeftStickUp] = ("LS ↑", "L ↑"), [LeftStickDown] = ("LS ↓", "L ↓"), [LeftStickLeft] = ("LS ←", "L ←"),
        [LeftStickRight] = ("LS →", "L →"), [RightStickUp] = ("RS ↑", "R ↑"), [RightStickDown] = ("RS ↓", "R ↓"),
        [RightStickLeft] = ("RS ←", "R ←"), [RightStickRight] = ("RS →", "R →"), [DPadUp] = ("D-Pad ↑", "D-Pad ↑"),
        [DPadDown] = ("D-Pad ↓", "D-Pad ↓"), [DPadLeft] = ("D-Pad ←", "D-Pad ←"), [DPadRight] = ("D-Pad →", "D-Pad →"),
    };

    public static string Of(Key key)
    {
        if (_signs.TryGetValue(key, out string? sign)) return sign;
        if (key is >= Key.Keypad0 and <= Key.Keypad9) return $"Num {key - Key.Keypad0}";
        if (key is >= Key.F1 and <= Key.F12 or Key.Pause or Key.Menu) return key.ToString();
        if (Keyboard.SignOf(key) is { Length: > 0 } printed) return printed;
        string name = DatabaseManager.HasInstance ? LocalizationTools.GetText($"KEY_{key.ToString().ToUpperInvariant()}") : "";
        return name.Length > 0 ? name : key.ToString();
    }

    /// <summary>The name of a control as on the gamepad that is in use, or else the first one.</summary>
    public static string Of(InputControlType control) =>
        _controls.TryGetValue(control, out (string Letters, string Shapes) name) ? HaveShapes() ? name.Shapes : name.Letters : None;

    /// <param name="place">One of the places of the bindings.</param>
    public static string Of(InputActionType action, int place) =>
        place == ControlBindings.PadPlace ? Of(ControlBindings.GetControl(action)) : Of(ControlBindings.GetKey(action, place));

    private static bool HaveShapes()
    {
        InputStyle style = InputManager.CurrentMainInputStyle;
        if (style == InputStyle.Windows && InputManager.ActiveDevices.Count > 0) style = InputManager.ActiveDevices[0].InputStyle;
        return style is InputStyle.PS3 or InputStyle.PS4;
    }
}
