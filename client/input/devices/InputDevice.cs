namespace Zorvik.Inputs;

/// <summary>One device that the player holds or touches.</summary>
public class InputDevice
{
    /// <summary>Stands for none.</summary>
    public static readonly InputDevice Null = new();
}
