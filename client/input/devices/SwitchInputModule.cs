namespace Zorvik.Inputs.Switch;

/// <summary>How a console's controllers are held. Several may be allowed at once.</summary>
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

/// <summary>What a console with its own controllers calls things, and its screen on which players choose them.</summary>
public static class SwitchInputModule
{
    private const int Success = 0;

    private static readonly (NpadStyle Style, InputStyle Family)[] _styles =
    [
        (NpadStyle.JoyDual, InputStyle.SwitchDual), (NpadStyle.FullKey, InputStyle.SwitchPro),
        (NpadStyle.Handheld, InputStyle.SwitchHandheld),
        (NpadStyle.JoyLeft, InputStyle.SwitchJoyconLeft), (NpadStyle.JoyRight, InputStyle.SwitchJoyconRight),
    ];

    /// <summary>Two small ones in two hands, unless it is known better.</summary>
    public static InputStyle ConvertNpadStyleToInputStyle(NpadStyle style) =>
        Array.Find(_styles, known => known.Style == style) is { Style: not NpadStyle.None } found ? found.Family : InputStyle.SwitchDual;

    public static NpadStyle ConvertInputStyleToNpadStyle(InputStyle style) =>
        Array.Find(_styles, known => known.Family == style) is { Style: not NpadStyle.None } found ? found.Style : NpadStyle.JoyDual;

    /// <summary>Other systems have no such screen: there everybody keeps his device.</summary>
    public static int ShowApplet(int minPlayers, int maxPLayers, bool suspend) => Success;
}
