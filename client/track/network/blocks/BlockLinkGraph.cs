namespace Zorvik.TrackNetwork;

/// <summary>Which block of a track follows which. Their order here is the order of their numbers.</summary>
public sealed class BlockLinkGraph : NodeLinkGraph<Block>
{
    public void OnDestroy()
    {
        foreach (Block block in Nodes) block.OnDestroy();
    }
}
