/*
 * Tests whether a value lies in a directed range and converts it linearly to another range. Map
 * asks Includes first, so a value beyond the source range gives 0 and isn't clamped to the nearer
 * end. Going from ZeroToMinusOne to ZeroToOne, -0.25 is a quarter of the way and becomes 0.25.
 */
namespace Zorvik.Inputs;

public enum InputRangeType
{
    None = 0,
    MinusOneToOne = 1,
    ZeroToOne = 2,
    ZeroToMinusOne = 3,
    ZeroToNegativeInfinity = 4,
    ZeroToPositiveInfinity = 5,
    Everything = 6,
}

/// <summary>A range from one value to another, in that direction.</summary>
public readonly record struct InputRange(float Value0, float Value1, InputRangeType Type)
{
    public static readonly InputRange None = new(0f, 0f, InputRangeType.None);
    public static readonly InputRange MinusOneToOne = new(-1f, 1f, InputRangeType.MinusOneToOne);
    public static readonly InputRange ZeroToOne = new(0f, 1f, InputRangeType.ZeroToOne);
    public static readonly InputRange ZeroToMinusOne = new(0f, -1f, InputRangeType.ZeroToMinusOne);
    public static readonly InputRange ZeroToNegativeInfinity = new(0f, float.NegativeInfinity, InputRangeType.ZeroToNegativeInfinity);
    public static readonly InputRange ZeroToPositiveInfinity = new(0f, float.PositiveInfinity, InputRangeType.ZeroToPositiveInfinity);
    public static readonly InputRange Everything = new(float.NegativeInfinity, float.PositiveInfinity, InputRangeType.Everything);

    /// <summary>
    /// Value0 is the larger end in descending ranges, hence Min and Max. Both ends count as inside,
    /// but None rejects even 0.
    /// </summary>
    public bool Includes(float value) =>
        Type != InputRangeType.None && value >= MathF.Min(Value0, Value1) && value <= MathF.Max(Value0, Value1);

    /// <summary>Maps a value of this range to another range. Values outside become 0.</summary>
    public float Map(float value, in InputRange target) =>
        Includes(value) ? Maths.Lerp(target.Value0, target.Value1, Maths.InverseLerp(Value0, Value1, value)) : 0f;
}
