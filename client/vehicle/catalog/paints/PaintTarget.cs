namespace Vehicle;

/// <summary>The pieces of a car that are painted.</summary>
public enum PaintTarget
{
    BodyPrimary = 0,
    BodySecondary = 1,
    WheelPrimary = 2,
    WheelSecondary = 3,
}

/// <summary>The places where a car has a large picture.</summary>
public enum DecalTarget
{
    BodyComplete = 0,
    SteeringWheel = 1,
}
