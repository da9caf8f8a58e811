/*
 * Maps keys to ten numbered button controls and gives those controls names for menus, such as
 * Submit for Button4. The constructor builds one mapping for each name with Map, whose source is
 * made from one or more keys. No joystick names or patterns are set, so IsJoystick is false.
 */
namespace Zorvik.Inputs;

/// <summary>The keys for menus. Gamepads don't have these control types, so keys and gamepad buttons can't be confused.</summary>
public sealed class KeyboardProfile : EngineInputDeviceProfile
{
    /// <summary>
    /// These constants only rename Button0 to Button9. The same value twice would give two menu
    /// commands one control.
    /// </summary>
    public const InputControlType Up = InputControlType.Button0;
    public const InputControlType Down = InputControlType.Button1;
    public const InputControlType Left = InputControlType.Button2;
    public const InputControlType Right = InputControlType.Button3;
    public const InputControlType Submit = InputControlType.Button4;
    public const InputControlType Cancel = InputControlType.Button5;
    public const InputControlType Previous = InputControlType.Button6;
    public const InputControlType Next = InputControlType.Button7;
    public const InputControlType Extra = InputControlType.Button8;
    public const InputControlType More = InputControlType.Button9;

    public KeyboardProfile()
    {
        Name = "Keyboard";
        Meta = "Keyboard and mouse";
        ButtonMappings =
        [
            Map(Up, Key.UpArrow),
            Map(Down, Key.DownArrow),
            Map(Left, Key.LeftArrow),
            Map(Right, Key.RightArrow),
            Map(Submit, Key.Return, Key.KeypadEnter, Key.Space),
            Map(Cancel, Key.Escape),
            Map(Previous, Key.PageUp),
            Map(Next, Key.PageDown),
            Map(Extra, Key.Tab),
            Map(More, Key.LeftShift, Key.RightShift),
        ];
    }

    public override InputStyle Platform => InputStyle.Windows;
    public override Type GetWantedDeviceType => typeof(KeyboardInputDevice);

    /// <summary>
    /// The first key supplies the handle, so Submit takes it from Return although it has three
    /// keys. At least one key is needed, or keys[0] throws.
    /// </summary>
    private static InputControlMapping Map(InputControlType target, params Key[] keys) =>
        new()
        {
            Handle = keys[0].ToString(),
            Target = target,
            Source = new EngineKeyCodeSource(keys),
        };
}
