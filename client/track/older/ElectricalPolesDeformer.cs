using Zorvik.TrackNetwork;

namespace Zorvik.OlderTrack;

/// <summary>
/// Creates the cables of older tracks. Tools rebuild a block together with the next one, which then creates the cables between them. Only the last
/// block of a ring has to create the cables to the next one itself.
/// </summary>
public sealed class ElectricalPolesDeformer : TrackNetwork.ElectricalPolesDeformer
{
    protected override bool ReachesTo(IDeformedBlock next) => !TrackTools.EditorMode || next.Index < Block.Index;
}
