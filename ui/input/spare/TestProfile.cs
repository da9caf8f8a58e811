namespace Zorvik.Inputs;

/// <summary>Maps the buttons and axes of a gamepad by their numbers, to examine new types of gamepads.</summary>
public sealed class TestProfile : EngineInputDeviceProfile
{
    private const int Count = 20;

    public TestProfile(string joystickName)
    {
        Name = "Test";
        Meta = $"\"{joystickName}\"";
        ButtonMappings = [.. Enumerable.Range(0, Count).Select(i => Press($"Button{i}", InputControlType.None, i))];
        AnalogMappings = [.. Enumerable.Range(0, Count).Select(i => AnalogMapping($"Analog{i}", InputControlType.None, i))];
    }
}
