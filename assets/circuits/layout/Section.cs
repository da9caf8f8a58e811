namespace Zorvik.Assets.Circuits;

/// <summary>A straight or corner in the plan of a circuit. Lengths are in metres, angles in degrees.</summary>
internal sealed record Section
{
    public float Length { get; private init; }

    /// <summary>0 on a straight.</summary>
    public float Radius { get; private init; }

    /// <summary>Degrees to the right when positive.</summary>
    public float Angle { get; private init; }

    /// <summary>How much higher the section ends than it begins.</summary>
    public float Climb { get; private init; }

    /// <summary>How far the road leans into the corner.</summary>
    public float Banking { get; private init; }
    public float Width { get; init; } = 13f;

    public static Section Straight(float length, float climb = 0f) => new() { Length = length, Climb = climb };

    public static Section Corner(float radius, float angle, float climb = 0f, float banking = 2.5f) =>
        new()
        {
            Length = radius * MathF.Abs(angle) * Maths.ToRadians,
            Radius = radius,
            Angle = angle,
            Climb = climb,
            Banking = banking,
        };

    public Section WithLength(float length) => this with { Length = length };

    /// <summary>Returns the same section, driven in the opposite direction.</summary>
    public Section Reversed() => this with { Angle = -Angle, Climb = -Climb };
}
