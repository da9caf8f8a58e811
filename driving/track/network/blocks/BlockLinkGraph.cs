namespace Zorvik.TrackNetwork;

/// <summary>The order and the neighbours of a track's blocks. A block's index is its position in this graph.</summary>
public sealed class BlockLinkGraph : NodeLinkGraph<Block>
{
    public void OnDestroy()
    {
        foreach (Block block in Nodes)
            block.OnDestroy();
    }
}
