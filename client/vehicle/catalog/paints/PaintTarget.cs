namespace Vehicle;

/// <summary>What of a car is painted.</summary>
public enum PaintTarget
{
    BodyPrimary = 0,
    BodySecondary = 1,
    WheelPrimary = 2,
    WheelSecondary = 3,
}

/// <summary>Where a car has a large picture.</summary>
public enum DecalTarget
{
    BodyComplete = 0,
    SteeringWheel = 1,
}
