namespace Zorvik.Vehicle;

/// <summary>The two wheels of a motorcycle.</summary>
public sealed class TwoWheelElement(Dynamics dynamics)
{
    public Wheel FrontWheel { get; } = new(dynamics);
    public Wheel RearWheel { get; } = new(dynamics);
}
