namespace Vehicle;

/// <summary>The parts of a car that are painted.</summary>
public enum PaintTarget
{
    BodyPrimary = 0,
    BodySecondary = 1,
    WheelPrimary = 2,
    WheelSecondary = 3,
}

/// <summary>The parts of a car that have a decal.</summary>
public enum DecalTarget
{
    BodyComplete = 0,
    SteeringWheel = 1,
}
