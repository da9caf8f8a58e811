namespace Zorvik.TrackNetwork;

/// <summary>Builds blocks: deforms their models and creates the renderers.</summary>
public static class BlockListDeformer
{
    public static void Deform(Track track, IReadOnlyList<Block> blocks, DeformContext context)
    {
        if (TrackTools.EditorMode && track.Profile.EnabledZoneDeformation && !context.LandmarkVisibility)
            blocks = ClearOutsideZone(track, blocks);
        foreach (Block block in blocks)
        {
            // For lightmaps, the blocks were prepared when they were created.
            if (!context.CalculateLightmaps)
                block.InitializeDeform(context);
            block.PreDeform(context);
        }
        foreach (Block block in blocks)
        {
            block.SubBlocks!.Deform(block, context);
            block.DynamicSubBlocks!.Deform(block, context);
        }
        foreach (Block block in blocks)
            block.CreateLandMarks(context);
        foreach (Block block in blocks)
        {
            block.PostDeform(context);
            block.SetValid();
        }
    }

    /// <summary>Returns the blocks in the area that tools work on, and clears all others.</summary>
    private static List<Block> ClearOutsideZone(Track track, IReadOnlyList<Block> blocks)
    {
        HashSet<Block> inZone = [.. track.Deformer.FindBlock(track.Deformer.Bounds)];
        foreach (Block block in blocks)
        {
            if (inZone.Contains(block))
                continue;
            block.ClearDeform();
            block.SetValid();
        }
        return [.. blocks.Where(inZone.Contains)];
    }
}
