using Zorvik.TrackNetwork;

namespace Zorvik.OlderTrack;

/// <summary>Creates the cables of older tracks. In tools, the block with the higher index creates the cables between two adjacent blocks.</summary>
public sealed class ElectricalPolesDeformer : TrackNetwork.ElectricalPolesDeformer
{
    protected override bool ReachesTo(IDeformedBlock next) => !TrackTools.EditorMode || next.Index < Block.Index;
}
