namespace Zorvik.Inputs;

/// <summary>Reads an axis of a gamepad.</summary>
public sealed class EngineAnalogSource(int analogId) : InputControlSource
{
    public int AnalogId { get; } = analogId;

    public float GetValue(InputDevice inputDevice) => Joysticks.GetAxis(inputDevice.Slot, AnalogId);

    public bool GetState(InputDevice inputDevice) => Utility.IsNotZero(GetValue(inputDevice));
}

/// <summary>Reads a button of a gamepad.</summary>
public sealed class EngineButtonSource(int buttonId) : InputControlSource
{
    public int ButtonId { get; } = buttonId;

    public float GetValue(InputDevice inputDevice) => GetState(inputDevice) ? 1f : 0f;

    public bool GetState(InputDevice inputDevice) => Joysticks.IsHeld(inputDevice.Slot, ButtonId);
}

public sealed class EngineMouseButtonSource(int buttonId = Mouse.Left) : InputControlSource
{
    public int ButtonId { get; } = buttonId;

    public float GetValue(InputDevice inputDevice) => GetState(inputDevice) ? 1f : 0f;

    public bool GetState(InputDevice inputDevice) => Mouse.IsHeld(ButtonId);
}

public enum MouseAxis
{
    X,
    Y,
    ScrollWheel,
}

public sealed class EngineMouseAxisSource(MouseAxis axis) : InputControlSource
{
    public float GetValue(InputDevice inputDevice) =>
        axis switch
        {
            MouseAxis.X => Mouse.MoveAxes.X,
            MouseAxis.Y => Mouse.MoveAxes.Y,
            _ => Mouse.WheelAxis,
        };

    public bool GetState(InputDevice inputDevice) => Utility.IsNotZero(GetValue(inputDevice));
}

/// <summary>Reads whether any of several keys is held.</summary>
public sealed class EngineKeyCodeSource(params Key[] keyCodes) : InputControlSource
{
    public float GetValue(InputDevice inputDevice) => GetState(inputDevice) ? 1f : 0f;

    public bool GetState(InputDevice inputDevice)
    {
        foreach (Key key in keyCodes)
            if (ControlKeys.IsHeld(key))
                return true;
        return false;
    }
}

/// <summary>Measures how far the device has been tilted since the source was created. Axis 0 is sideways, axis 1 is up and down.</summary>
public sealed class EngineGyroAxisSource(int axis) : InputControlSource
{
    private readonly float _neutralValue = Read(axis);

    public float GetValue(InputDevice inputDevice) => Maths.Clamp(Read(axis) - _neutralValue, -1f, 1f);

    public bool GetState(InputDevice inputDevice) => Utility.IsNotZero(GetValue(inputDevice));

    private static float Read(int axis) => axis == 0 ? Motion.Gravity.X : Motion.Gravity.Y;
}
