namespace Zorvik.TrackCommon;

/// <summary>A kind of track. Kinds are told apart by identity.</summary>
public class TrackSystem(int internalValue)
{
    /// <summary>No track is loaded.</summary>
    public static readonly TrackSystem None = new(typeof(TrackSystem).GetHashCode());

    public int InternalValue { get; } = internalValue;
}
