namespace Zorvik.TrackNetwork;

/// <summary>Lights the blocks of a track as they are built.</summary>
public abstract class LightingManager : TrackPartComponent
{
    static LightingManager() => Block.PostInstallsEvent += static (blocks, context) =>
    {
        if (!blocks.IsEmpty) blocks.First.Track!.LightingManager?.BlockPostInstall(blocks, context);
    };

    /// <summary>A block is bent and gets its renderers next.</summary>
    public virtual void PackBlock(Block block, DeformContext context)
    {
    }

    /// <summary>Blocks came in while racing.</summary>
    public virtual void BlockPostInstall(NodeLinkList<Block> blocks, DeformContext context)
    {
    }
}
