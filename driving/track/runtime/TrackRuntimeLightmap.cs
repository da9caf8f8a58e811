/*
 * Turns the blocks of a track into lightmap entries and adds billboards and shadow meshes.
 * PreCompute collects this input, and PostCompute destroys the shadow meshes outside editor mode.
 * In the editor, ComputeInEditorRoutine first makes sure that the blocks are deformed, then starts
 * the computation.
 */
using System.Collections;
using Zorvik.TrackCommon;

namespace Zorvik.TrackNetwork;

/// <summary>Lights a track block by block. Four consecutive blocks share a texture.</summary>
public class TrackRuntimeLightmap(SceneObject parent) : RuntimeLightmappingInstance(parent)
{
    protected const int Colors = 4;

    public Track? Track => RootSceneObject?.GetComponent<TrackComponent>()?.Instance;

    public override bool PreCompute()
    {
        if (Track is not { } track)
            return false;
        foreach (NodeLinkList<Block> blocks in track.BlocksMerger.Topologies)
        {
            // Counting restarts for each chain of blocks, so chains don't share a texture. Six
            // blocks get the channels 0, 1, 2, 3, 0, 1, and the first and fifth start a texture.
            int place = 0;
            bool isFirst = true;
            foreach (Block block in blocks)
            {
                int channel = place++ % Colors;
                if (channel == 0)
                    isFirst = true;
                // A block without a root mesh still uses up its channel. As isFirst stays true,
                // the next block that has a mesh starts the texture, even if its channel is 1.
                if (block.RootMesh is not { } root)
                    continue;
                AddBlock(block, root, channel).StartsNewTexture = isFirst;
                isFirst = false;
            }
        }
        AddBillboards(track.SceneObject);
        ShadowMeshes = track.GetComponent<TrackShadowMeshes>()?.SceneObject;
        if (ShadowMeshes is not null)
            BuildShadowMeshes();
        return true;
    }

    public override void PostCompute()
    {
        if (!TrackTools.EditorMode)
            Track?.GetComponent<TrackShadowMeshes>()?.Destroy();
    }

    public override IEnumerator ComputeInEditorRoutine()
    {
        if (Track?.GetComponent<TrackDeformer>() is { } deformer)
        {
            // A forced build is run to its end here; otherwise the routine checks once per frame
            // until the deformer is done. Without a deformer, the computation starts at once.
            if (Settings.ForceDeform)
                yield return deformer.DeformRoutine(new DeformContext { CalculateLightmaps = true, SynchroneDeform = true });
            else
                while (!deformer.Deformed)
                    yield return null;
        }
        Compute(Light, Camera.EverythingMask);
    }

    /// <param name="root">Contains the meshes that the block shares with its neighbours.</param>
    protected TrackCommon.Lightmap AddBlock(IDeformedBlock block, SceneObject root, int channel)
    {
        TrackCommon.Lightmap lightmap = AddLightmap(root);
        Vector4 tile = BlockLightmapPacker.GetLightmapTilingOffset(block);
        // The scale is kept and the offset is negated: (0.5, 0.5, 0.25, 0.5) becomes (0.5, 0.5,
        // -0.25, -0.5).
        lightmap.TilingOffset = new Vector4(tile.X, tile.Y, -tile.Z, -tile.W);
        lightmap.worldBounds = block.LightmapData.Bounds;
        lightmap.AdditiveTexture = block.LightmapData.AdditiveTexture;
        lightmap.AdditiveTextureTilingOffset = block.LightmapData.AdditiveTextureTilingOffset;
        lightmap.channel = channel;
        return lightmap;
    }
}
