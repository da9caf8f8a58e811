namespace Zorvik.Inputs;

/// <summary>The keys for menus. Gamepads don't have these control types, so keys and gamepad buttons can't be confused.</summary>
public sealed class KeyboardProfile : EngineInputDeviceProfile
{
    public const InputControlType
        Up = InputControlType.Button0, Down = InputControlType.Button1, Left = InputControlType.Button2, Right = InputControlType.Button3,
        Submit = InputControlType.Button4, Cancel = InputControlType.Button5, Previous = InputControlType.Button6,
        Next = InputControlType.Button7, Extra = InputControlType.Button8, More = InputControlType.Button9;

    public KeyboardProfile()
    {
        (Name, Meta) = ("Keyboard", "Keyboard and mouse");
        ButtonMappings =
        [
            Map(Up, Key.UpArrow), Map(Down, Key.DownArrow), Map(Left, Key.LeftArrow), Map(Right, Key.RightArrow),
            Map(Submit, Key.Return, Key.KeypadEnter, Key.Space), Map(Cancel, Key.Escape),
            Map(Previous, Key.PageUp), Map(Next, Key.PageDown), Map(Extra, Key.Tab), Map(More, Key.LeftShift, Key.RightShift),
        ];
    }

    public override InputStyle Platform => InputStyle.Windows;
    public override Type GetWantedDeviceType => typeof(KeyboardInputDevice);

    private static InputControlMapping Map(InputControlType target, params Key[] keys) =>
        new() { Handle = keys[0].ToString(), Target = target, Source = new EngineKeyCodeSource(keys) };
}
