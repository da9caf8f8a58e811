namespace Zorvik.Ai;

/// <summary>What a pass takes on a straight, at full throttle: seconds and metres.</summary>
public readonly record struct StraightLineOvertakingData(float _requiredTime, float _requiredDistance)
{
    /// <summary>A pass that can't be foreseen, or takes too long.</summary>
    public static readonly StraightLineOvertakingData INVALID = new(float.MaxValue, float.MaxValue);

    public static bool IsInvalid(StraightLineOvertakingData data) => data == INVALID;
}
