namespace Zorvik.Ai;

/// <summary>What overtaking takes on a straight at full throttle, in seconds and metres.</summary>
public readonly record struct StraightLineOvertakingData(float _requiredTime, float _requiredDistance)
{
    /// <summary>A manoeuvre that can't be predicted, or takes too long.</summary>
    public static readonly StraightLineOvertakingData INVALID = new(float.MaxValue, float.MaxValue);

    public static bool IsInvalid(StraightLineOvertakingData data) => data == INVALID;
}
