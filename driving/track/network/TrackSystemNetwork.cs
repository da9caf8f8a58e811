using Zorvik.TrackCommon;

namespace Zorvik.TrackNetwork;

/// <summary>Track types that consist of graphs of blocks.</summary>
public sealed class TrackSystemNetwork(int internalValue) : TrackSystem(internalValue)
{
    public static readonly TrackSystemNetwork TrackNetworkLinear = new(typeof(TrackSystemNetwork).GetHashCode());

    /// <summary>Tracks with junctions, where each race chooses its own route.</summary>
    public static readonly TrackSystemNetwork TrackNetworkComplexGraph = new(TrackNetworkLinear.InternalValue + 1);
}
