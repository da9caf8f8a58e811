namespace Zorvik.Inputs;

/// <summary>The controls of a gamepad that no other profile fits: most of them behave like an Xbox pad.</summary>
public sealed class UnknownEngineDeviceProfile : EngineInputDeviceProfile
{
    public UnknownEngineDeviceProfile(string joystickName)
    {
        (Name, Meta) = ("Unknown Controller", $"\"{joystickName}\"");
        JoystickNames = [joystickName];
        ButtonMappings = XboxButtons();
        AnalogMappings =
        [
            .. Sticks(0, 1, 3, 4),
            DPadLeftMapping(Analogs[5]), DPadRightMapping(Analogs[5]),
            DPadUpMapping2(Analogs[6]), DPadDownMapping2(Analogs[6]),
            Pull("Left Trigger", InputControlType.LeftTrigger, 2, InputRange.ZeroToOne),
            Pull("Right Trigger", InputControlType.RightTrigger, 7, InputRange.ZeroToMinusOne, InputRange.ZeroToOne),
            Pull("Left Trigger", InputControlType.LeftTrigger, 8),
            Pull("Right Trigger", InputControlType.RightTrigger, 9),
        ];
    }

    public override bool IsKnown => false;
}
