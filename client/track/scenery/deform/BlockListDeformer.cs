namespace Zorvik.TrackNetwork;

/// <summary>Takes blocks through all stages of being built.</summary>
public static class BlockListDeformer
{
    public static void Deform(Track track, IReadOnlyList<Block> blocks, DeformContext context)
    {
        if (TrackTools.EditorMode && track.Profile.EnabledZoneDeformation && !context.LandmarkVisibility) blocks = ClearOutsideZone(track, blocks);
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

    /// <summary>Tools may build the part of a track that they work on, and nothing of the rest.</summary>
    private static List<Block> ClearOutsideZone(Track track, IReadOnlyList<Block> blocks)
    {
        HashSet<Block> inZone = [.. track.Deformer.FindBlock(track.Deformer.Bounds)];
        foreach (Block block in blocks)
        {
            if (inZone.Contains(block)) continue;
            block.ClearDeform();
            block.SetValid();
        }
        return [.. blocks.Where(inZone.Contains)];
    }
}
