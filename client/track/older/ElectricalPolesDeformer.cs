using Zorvik.TrackNetwork;

namespace Zorvik.OlderTrack;

/// <summary>
/// Hangs the cables of older tracks. Tools build a block anew together with the one behind it, which then reaches back by itself: only the last
/// block of a ring reaches ahead.
/// </summary>
public sealed class ElectricalPolesDeformer : TrackNetwork.ElectricalPolesDeformer
{
    protected override bool ReachesTo(IDeformedBlock next) => !TrackTools.EditorMode || next.Index < Block.Index;
}
