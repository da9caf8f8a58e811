/*
 * Holds what the device profiles share: numbered sources for buttons and axes, name matching, and
 * helpers that build mappings. The constructor here fills Buttons and Analogs first; the
 * constructor of the derived class then picks from them with Press, AnalogMapping, StickMappings
 * or the mappings of single directions, and stores the result in ButtonMappings and
 * AnalogMappings. HasJoystickName and HasLastResortRegex decide whether a profile fits a listed
 * name, the second with a looser pattern. A derived class can override the virtual mapping methods
 * to change one direction, and StickMappings picks up such changes.
 */
using System.Text.RegularExpressions;
using static Zorvik.Inputs.InputControlType;
using static Zorvik.Inputs.InputRange;

namespace Zorvik.Inputs;

/// <summary>A type of input device. Gamepads are recognised by the names under which the engine lists them.</summary>
public abstract class EngineInputDeviceProfile : InputDeviceProfile
{
    /// <summary>
    /// Button numbers run from 0 to 27. Press with a higher number throws while the profile is
    /// constructed.
    /// </summary>
    private const int MaxButtons = 28;
    private const int MaxAnalogs = 20;

    /// <summary>
    /// Runs before the constructor of the derived class, so the dead zones set here are defaults
    /// that a profile may replace. Button, Analog and Gyro are virtual and are called from here, so
    /// an override must not rely on anything that the derived constructor sets.
    /// </summary>
    protected EngineInputDeviceProfile()
    {
        LowerDeadZone = 0.2f;
        UpperDeadZone = 0.9f;
        Buttons = [.. Enumerable.Range(0, MaxButtons).Select(Button)];
        Analogs = [.. Enumerable.Range(0, MaxAnalogs).Select(Analog)];
        GyroX = Gyro(0);
        GyroY = Gyro(1);
    }

    /// <summary>The complete names under which the engine lists the gamepad. Case is ignored.</summary>
    public string[] JoystickNames { get; protected init; } = [];
    public string[] JoystickRegex { get; protected init; } = [];

    /// <summary>A pattern for names that no profile knows. An empty pattern matches nothing, but marks the profile as a gamepad.</summary>
    public string? LastResortRegex { get; protected init; }

    public InputControlSource GyroX { get; }
    public InputControlSource GyroY { get; }
    public InputControlSource MenuKey { get; } = new EngineKeyCodeSource(Key.Menu);
    public InputControlSource EscapeKey { get; } = new EngineKeyCodeSource(Key.Escape);

    public override bool IsKnown => true;
    /// <summary>
    /// True as soon as one way of recognising a name is set. KeyboardProfile sets none, so it is no
    /// joystick and HasJoystickName rejects every name for it.
    /// </summary>
    public override bool IsJoystick => LastResortRegex is not null || JoystickNames.Length > 0 || JoystickRegex.Length > 0;

    /// <summary>The sources of the device's buttons, by their number.</summary>
    protected InputControlSource[] Buttons { get; }
    protected InputControlSource[] Analogs { get; }

    /// <summary>
    /// Listed names are compared as a whole, spaces included. After them the patterns are tried in
    /// order until one fits.
    /// </summary>
    public override bool HasJoystickName(string joystickName) =>
        IsJoystick
        && (
            JoystickNames.Contains(joystickName, StringComparer.OrdinalIgnoreCase)
            || JoystickRegex.Any(pattern => IsMatch(joystickName, pattern))
        );

    /// <summary>
    /// Checks the loose pattern alone. "PS4|Dualshock" accepts "My PS4 Pad", which is no exact name
    /// of a profile. The check for an empty pattern must come first, because an empty regular
    /// expression would match any name.
    /// </summary>
    public override bool HasLastResortRegex(string joystickName) =>
        !string.IsNullOrEmpty(LastResortRegex) && IsMatch(joystickName, LastResortRegex);

    public override bool HasJoystickOrRegexName(string joystickName) => HasJoystickName(joystickName) || HasLastResortRegex(joystickName);

    protected virtual InputControlSource Button(int index) => new EngineButtonSource(index);

    protected virtual InputControlSource Analog(int index) => new EngineAnalogSource(index);

    protected virtual InputControlSource Gyro(int axis) => new EngineGyroAxisSource(axis);

    // Mappings of axes. Left and up are usually negative. The mappings ending in 2 are for directional pads on which up is positive.
    protected virtual InputControlMapping LeftStickLeftMapping(InputControlSource axis) => Less("Left Stick Left", LeftStickLeft, axis);

    /// <summary>
    /// Right and down use the half from 0 to 1, left and up the half from 0 to -1. One axis thus
    /// feeds two opposite controls.
    /// </summary>
    protected virtual InputControlMapping LeftStickRightMapping(InputControlSource axis) =>
        PositiveHalfMapping("Left Stick Right", LeftStickRight, axis);

    protected virtual InputControlMapping LeftStickUpMapping(InputControlSource axis) => Less("Left Stick Up", LeftStickUp, axis);

    protected virtual InputControlMapping LeftStickDownMapping(InputControlSource axis) =>
        PositiveHalfMapping("Left Stick Down", LeftStickDown, axis);

    protected virtual InputControlMapping RightStickLeftMapping(InputControlSource axis) => Less("Right Stick Left", RightStickLeft, axis);

    protected virtual InputControlMapping RightStickRightMapping(InputControlSource axis) =>
        PositiveHalfMapping("Right Stick Right", RightStickRight, axis);

    protected virtual InputControlMapping RightStickUpMapping(InputControlSource axis) => Less("Right Stick Up", RightStickUp, axis);

    protected virtual InputControlMapping RightStickDownMapping(InputControlSource axis) =>
        PositiveHalfMapping("Right Stick Down", RightStickDown, axis);

    protected virtual InputControlMapping LeftTriggerMapping(InputControlSource axis) =>
        FullRangeMapping("Left Trigger", LeftTrigger, axis);

    protected virtual InputControlMapping RightTriggerMapping(InputControlSource axis) =>
        FullRangeMapping("Right Trigger", RightTrigger, axis);

    protected virtual InputControlMapping DPadLeftMapping(InputControlSource axis) => Less("DPad Left", DPadLeft, axis);

    protected virtual InputControlMapping DPadRightMapping(InputControlSource axis) => PositiveHalfMapping("DPad Right", DPadRight, axis);

    protected virtual InputControlMapping DPadUpMapping(InputControlSource axis) => Less("DPad Up", DPadUp, axis);

    protected virtual InputControlMapping DPadDownMapping(InputControlSource axis) => PositiveHalfMapping("DPad Down", DPadDown, axis);

    /// <summary>
    /// Swaps the halves: a reading of 1 means up here, but down in DPadDownMapping. Use it together
    /// with DPadDownMapping2, or both directions would answer to the same half.
    /// </summary>
    protected virtual InputControlMapping DPadUpMapping2(InputControlSource axis) => PositiveHalfMapping("DPad Up", DPadUp, axis);

    protected virtual InputControlMapping DPadDownMapping2(InputControlSource axis) => Less("DPad Down", DPadDown, axis);

    protected virtual InputControlMapping GyroXLeftMapping(InputControlSource axis) => Less("GyroX Left", TiltXLeft, axis);

    protected virtual InputControlMapping GyroXRightMapping(InputControlSource axis) =>
        PositiveHalfMapping("GyroX Right", TiltXRight, axis);

    /// <summary>
    /// Here the negative half is down, the opposite of the sticks.
    /// </summary>
    protected virtual InputControlMapping GyroYDownMapping(InputControlSource axis) => Less("GyroY Down", TiltYDown, axis);

    protected virtual InputControlMapping GyroYUpMapping(InputControlSource axis) => PositiveHalfMapping("GyroY Up", TiltYUp, axis);

    /// <summary>Returns the mappings of both sticks for these axis numbers.</summary>
    protected InputControlMapping[] StickMappings(int leftX, int leftY, int rightX, int rightY) =>
        [
            LeftStickLeftMapping(Analogs[leftX]),
            LeftStickRightMapping(Analogs[leftX]),
            LeftStickUpMapping(Analogs[leftY]),
            LeftStickDownMapping(Analogs[leftY]),
            RightStickLeftMapping(Analogs[rightX]),
            RightStickRightMapping(Analogs[rightX]),
            RightStickUpMapping(Analogs[rightY]),
            RightStickDownMapping(Analogs[rightY]),
        ];

    /// <summary>Returns the button mappings of an Xbox pad on a desktop.</summary>
    protected InputControlMapping[] XboxButtonMappings() =>
        [
            Press("A", Action1, 0),
            Press("B", Action2, 1),
            Press("X", Action3, 2),
            Press("Y", Action4, 3),
            Press("Left Bumper", LeftBumper, 4),
            Press("Right Bumper", RightBumper, 5),
            Press("Left Stick Button", LeftStickButton, 8),
            Press("Right Stick Button", RightStickButton, 9),
            Press("Back", Back, 6),
            Press("Start", Start, 7),
        ];

    /// <summary>Returns the button mappings of any pad on an Apple phone or tablet.</summary>
    protected InputControlMapping[] AppleButtonMappings() =>
        [
            Press("Start", Start, 0),
            Press("DPadUp", DPadUp, 4),
            Press("DPadRight", DPadRight, 5),
            Press("DPadDown", DPadDown, 6),
            Press("DPadLeft", DPadLeft, 7),
            Press("Left Bumper", LeftBumper, 8),
            Press("Right Bumper", RightBumper, 9),
            Press("Left Trigger", LeftTrigger, 10),
            Press("Right Trigger", RightTrigger, 11),
            Press("Triangle", Action4, 12),
            Press("Circle", Action2, 13),
            Press("Cross", Action1, 14),
            Press("Square", Action3, 15),
        ];

    protected InputControlMapping Press(string handle, InputControlType target, int button) =>
        new()
        {
            Handle = handle,
            Target = target,
            Source = Buttons[button],
        };

    /// <summary>
    /// Without ranges, -1 to 1 is passed on as -1 to 1. With only a source range, the target gets
    /// the same range, so ZeroToOne stays 0 to 1. With both, the value is converted: ZeroToMinusOne
    /// to ZeroToOne turns a reading of -1 into 1.
    /// </summary>
    protected InputControlMapping AnalogMapping(
        string handle,
        InputControlType target,
        int analog,
        InputRange? source = null,
        InputRange? to = null
    ) =>
        new()
        {
            Handle = handle,
            Target = target,
            Source = Analogs[analog],
            SourceRange = source ?? MinusOneToOne,
            TargetRange = to ?? source ?? MinusOneToOne,
        };

    private static InputControlMapping Less(string handle, InputControlType target, InputControlSource source) =>
        HalfAxisMapping(handle, target, source, ZeroToMinusOne);

    private static InputControlMapping PositiveHalfMapping(string handle, InputControlType target, InputControlSource source) =>
        HalfAxisMapping(handle, target, source, ZeroToOne);

    /// <summary>
    /// The target range is 0 to 1 for either half, so Left Stick Left gives a positive value
    /// although its half of the axis is negative: -1 on the axis becomes 1.
    /// </summary>
    private static InputControlMapping HalfAxisMapping(
        string handle,
        InputControlType target,
        InputControlSource source,
        InputRange range
    ) =>
        new()
        {
            Handle = handle,
            Target = target,
            Source = source,
            SourceRange = range,
            TargetRange = ZeroToOne,
        };

    /// <summary>
    /// An axis from -1 to 1 has 0 in its middle, which would look like a half-pulled trigger.
    /// IgnoreInitialZeroValue is set for a 0 that is reported before the trigger has moved.
    /// SourceRange keeps its default.
    /// </summary>
    private static InputControlMapping FullRangeMapping(string handle, InputControlType target, InputControlSource source) =>
        new()
        {
            Handle = handle,
            Target = target,
            Source = source,
            TargetRange = ZeroToOne,
            IgnoreInitialZeroValue = true,
        };

    /// <summary>
    /// CultureInvariant keeps the comparison of letters independent of the player's language, for
    /// instance of the Turkish i.
    /// </summary>
    private static bool IsMatch(string name, string pattern) =>
        Regex.IsMatch(name, pattern, RegexOptions.IgnoreCase | RegexOptions.CultureInvariant);
}
