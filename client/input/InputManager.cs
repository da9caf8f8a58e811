namespace Zorvik.Inputs;

/// <summary>Knows the devices that are in use.</summary>
public static class InputManager
{
    /// <summary>The first of them.</summary>
    public static InputDevice MainDevice => InputDevice.Null;
}
