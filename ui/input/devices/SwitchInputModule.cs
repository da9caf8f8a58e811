namespace Zorvik.Inputs.Switch;

/// <summary>How a console's controllers are held. Values can be combined.</summary>
[Flags]
public enum NpadStyle
{
    None = 0,
    FullKey = 1,
    Handheld = 2,
    JoyDual = 4,
    JoyLeft = 8,
    JoyRight = 16,
}

/// <summary>Converts between the controller styles of a console and the game's input styles.</summary>
public static class SwitchInputModule
{
    private const int Success = 0;

    private static readonly (NpadStyle Style, InputStyle Family)[] _styles =
    [
        (NpadStyle.JoyDual, InputStyle.SwitchDual),
        (NpadStyle.FullKey, InputStyle.SwitchPro),
        (NpadStyle.Handheld, InputStyle.SwitchHandheld),
        (NpadStyle.JoyLeft, InputStyle.SwitchJoyconLeft),
        (NpadStyle.JoyRight, InputStyle.SwitchJoyconRight),
    ];

    /// <summary>Returns the input style for a controller style. Unknown styles count as a pair of controllers.</summary>
    public static InputStyle ConvertNpadStyleToInputStyle(NpadStyle style) =>
        Array.Find(_styles, entry => entry.Style == style) is { Style: not NpadStyle.None } found ? found.Family : InputStyle.SwitchDual;

    public static NpadStyle ConvertInputStyleToNpadStyle(InputStyle style) =>
        Array.Find(_styles, entry => entry.Family == style) is { Style: not NpadStyle.None } found ? found.Style : NpadStyle.JoyDual;

    /// <summary>Always reports success, because desktop systems have no screen for choosing controllers.</summary>
    public static int ShowApplet(int minPlayers, int maxPLayers, bool suspend) => Success;
}
