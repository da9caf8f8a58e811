namespace Zorvik.TrackNetwork;

/// <summary>Lights the blocks of a track as they are built.</summary>
public abstract class LightingManager : TrackPartComponent
{
    static LightingManager() => Block.PostInstallsEvent += StaticBlockPostInstalls;

    public static void StaticBlockPostInstalls(NodeLinkList<Block> blocks, DeformContext context)
    {
        if (!blocks.IsEmpty) blocks.First.Track!.LightingManager?.BlockPostInstall(blocks, context);
    }

    /// <summary>A block is bent and gets its renderers next.</summary>
    public virtual void PackBlock(Block block, DeformContext context)
    {
    }

    /// <summary>Blocks came in while racing.</summary>
    public virtual void BlockPostInstall(NodeLinkList<Block> blocks, DeformContext context)
    {
    }

    /// <summary>A tool wants the light computed.</summary>
    public virtual void ComputeLighting(bool debugEnable)
    {
    }
}
