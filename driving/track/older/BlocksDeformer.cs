using System.Collections;
using Zorvik.TrackNetwork;

namespace Zorvik.OlderTrack;

/// <summary>Runs all steps that build the blocks of a track.</summary>
public static class BlocksDeformer
{
    public static IEnumerator Deform(IReadOnlyList<Block> blocks, DeformContext context)
    {
        foreach (Block block in blocks)
        {
            block.PreDeform(context);
            block.SubBlocks!.Deform(block, context);
            if (TrackTools.EditorMode)
                block.UpdateWidths();
            block.DynamicSubBlocks!.Deform(block, context);
        }
        foreach (Block block in blocks)
            block.CreateLandMarks(context);
        foreach (Block block in blocks)
        {
            // Wait a frame, so that tools stay responsive.
            if (TrackTools.EditorMode && !context.SynchroneDeform)
                yield return null;
            block.PostDeform(context);
        }
    }
}
