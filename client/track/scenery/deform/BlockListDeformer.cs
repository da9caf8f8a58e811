namespace Zorvik.TrackNetwork;

/// <summary>Takes blocks through all stages of being built.</summary>
public static class BlockListDeformer
{
    public static void Deform(IReadOnlyList<Block> blocks, DeformContext context)
    {
        foreach (Block block in blocks)
        {
            // For lightmaps they were prepared when they were created.
            if (!context.CalculateLightmaps) block.InitializeDeform(context);
            block.PreDeform(context);
        }
        foreach (Block block in blocks)
        {
            block.SubBlocks!.Deform(block, context);
            block.DynamicSubBlocks!.Deform(block, context);
        }
        foreach (Block block in blocks) block.CreateLandMarks(context);
        foreach (Block block in blocks)
        {
            block.PostDeform(context);
            block.SetValid();
        }
    }
}
