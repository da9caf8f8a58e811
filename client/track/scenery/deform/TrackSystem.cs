namespace Zorvik.TrackCommon;

/// <summary>A kind of track. Kinds are told apart by identity.</summary>
public class TrackSystem(int internalValue)
{
    /// <summary>Stands for no loaded track.</summary>
    public static readonly TrackSystem None = new(typeof(TrackSystem).GetHashCode());

    public int InternalValue { get; } = internalValue;
}

/// <summary>The older kind, one spline with a block a segment.</summary>
public sealed class TrackSystemCommon(int internalValue) : TrackSystem(internalValue)
{
    public static readonly TrackSystemCommon TrackCommon = new(typeof(TrackSystemCommon).GetHashCode());
}
