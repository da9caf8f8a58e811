/*
 * Describes Xbox 360 pads and similar ones with the button numbers of XboxButtonMappings. The
 * constructor adds the axes for sticks, directional pad and triggers. A pad is recognised by its
 * exact name, or as a last resort by a part of it.
 */
namespace Zorvik.Inputs;

/// <summary>An Xbox 360 pad on any desktop, and the many pads that behave like one. All desktops count as Windows.</summary>
public sealed class Xbox360WinProfile : EngineInputDeviceProfile
{
    /// <summary>
    /// Spaces at the end of some names are part of them. HasJoystickName compares whole strings, so
    /// "USB Gamepad" without its last space would not match.
    /// </summary>
    private static readonly string[] _names =
    [
        "AIRFLO             ",
        "AxisPad",
        "Controller (Afterglow Gamepad for Xbox 360)",
        "Controller (Batarang wired controller (XBOX))",
        "Controller (Gamepad for Xbox 360)",
        "Controller (GPX Gamepad)",
        "Controller (Infinity Controller 360)",
        "Controller (Mad Catz FPS Pro GamePad)",
        "Controller (MadCatz Call of Duty GamePad)",
        "Controller (MadCatz GamePad)",
        "Controller (MLG GamePad for Xbox 360)",
        "Controller (Razer Sabertooth Elite)",
        "Controller (Rock Candy Gamepad for Xbox 360)",
        "Controller (SL-6566)",
        "Controller (Xbox 360 For Windows)",
        "Controller (Xbox 360 Wireless Receiver for Windows)",
        "Controller (Xbox Airflo wired controller)",
        "Controller (XEOX Gamepad)",
        "Cyborg V.3 Rumble Pad",
        "Generic USB Joystick ",
        "MadCatz GamePad (Controller)",
        "Saitek P990 Dual Analog Pad",
        "SL-6566 (Controller)",
        "USB Gamepad ",
        "WingMan RumblePad",
        "XBOX 360 For Windows (Controller)",
        "XEOX Gamepad (Controller)",
        "XEQX Gamepad SL-6556-BK",
        "Controller (XUSB Gamepad)",
    ];

    public Xbox360WinProfile()
    {
        Name = "XBox 360 Controller";
        Meta = "XBox 360 Controller on Windows";
        SupportedPlatforms = ["Windows"];
        JoystickNames = _names;
        // Also fits "Controller (XBOX One For Windows)", the name listed in XboxOneWinProfile.
        // Only HasJoystickName tells the two apart.
        LastResortRegex = "360|xbox|catz";
        ButtonMappings = XboxButtonMappings();
        // Axis 2 is left out, so the right stick is on 3 and 4. The directional pad counts up as
        // positive, and each trigger has its own axis from 0 to 1.
        AnalogMappings =
        [
            .. StickMappings(0, 1, 3, 4),
            DPadLeftMapping(Analogs[5]),
            DPadRightMapping(Analogs[5]),
            DPadUpMapping2(Analogs[6]),
            DPadDownMapping2(Analogs[6]),
            AnalogMapping("Left Trigger", InputControlType.LeftTrigger, 8, InputRange.ZeroToOne),
            AnalogMapping("Right Trigger", InputControlType.RightTrigger, 9, InputRange.ZeroToOne),
        ];
    }

    public override InputStyle Platform => InputStyle.XBoxOne;
}
