using Zorvik.TrackCommon;

namespace Zorvik.TrackNetwork;

/// <summary>The kinds of tracks that are graphs of blocks.</summary>
public sealed class TrackSystemNetwork(int internalValue) : TrackSystem(internalValue)
{
    public static readonly TrackSystemNetwork TrackNetworkLinear = new(typeof(TrackSystemNetwork).GetHashCode());

    /// <summary>Races choose their way through its junctions.</summary>
    public static readonly TrackSystemNetwork TrackNetworkComplexGraph = new(TrackNetworkLinear.InternalValue + 1);
}
