namespace Zorvik.Ai;

/// <summary>The time in seconds and the distance in metres for overtaking on a straight at full throttle.</summary>
public readonly record struct StraightLineOvertakingData(float _requiredTime, float _requiredDistance)
{
    /// <summary>A manoeuvre that can't be predicted, or takes too long.</summary>
    public static readonly StraightLineOvertakingData INVALID = new(float.MaxValue, float.MaxValue);

    public static bool IsInvalid(StraightLineOvertakingData data) => data == INVALID;
}
