namespace Zorvik.TrackNetwork;

/// <summary>Lights the blocks of a track while they are built.</summary>
public abstract class LightingManager : TrackPartComponent
{
    static LightingManager() => Block.PostInstallsEvent += StaticBlockPostInstalls;

    public static void StaticBlockPostInstalls(NodeLinkList<Block> blocks, DeformContext context)
    {
        if (!blocks.IsEmpty)
            blocks.First.Track!.LightingManager?.BlockPostInstall(blocks, context);
    }

    /// <summary>Called when a block has been deformed, before its renderers are created.</summary>
    public virtual void PackBlock(Block block, DeformContext context) { }

    /// <summary>Called when blocks were installed during a race.</summary>
    public virtual void BlockPostInstall(NodeLinkList<Block> blocks, DeformContext context) { }

    /// <summary>Called when a tool requests new lighting.</summary>
    public virtual void ComputeLighting(bool debugEnable) { }
}
