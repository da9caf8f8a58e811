namespace Zorvik.TrackCommon;

/// <summary>A type of track. Types are compared by reference.</summary>
public class TrackSystem(int internalValue)
{
    /// <summary>Represents that no track is loaded.</summary>
    public static readonly TrackSystem None = new(typeof(TrackSystem).GetHashCode());

    public int InternalValue { get; } = internalValue;
}

/// <summary>The older type of track: a spline with one block per segment.</summary>
public sealed class TrackSystemCommon(int internalValue) : TrackSystem(internalValue)
{
    public static readonly TrackSystemCommon TrackCommon = new(typeof(TrackSystemCommon).GetHashCode());
}
