namespace Zorvik.Inputs;

/// <summary>Maps every button and axis of a gamepad by its number, to examine a new type.</summary>
public sealed class TestProfile : EngineInputDeviceProfile
{
    private const int Count = 20;

    public TestProfile(string joystickName)
    {
        (Name, Meta) = ("Test", $"\"{joystickName}\"");
        ButtonMappings = [.. Enumerable.Range(0, Count).Select(i => Press($"Button{i}", InputControlType.None, i))];
        AnalogMappings = [.. Enumerable.Range(0, Count).Select(i => AnalogMapping($"Analog{i}", InputControlType.None, i))];
    }
}
