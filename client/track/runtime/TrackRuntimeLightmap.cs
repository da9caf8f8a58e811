/*
 * Registers what a track consists of for lightmapping. PreCompute adds the blocks that have a root
 * mesh, then the billboards and shadow meshes; PostCompute removes the shadow meshes outside the
 * editor. ComputeInEditorRoutine makes sure that a track with a deformer is built before it
 * computes.
 */
using System.Collections;
using Zorvik.TrackCommon;

namespace Zorvik.TrackNetwork;

/// <summary>Lights a track block by block: four blocks that follow each other share a texture.</summary>
public class TrackRuntimeLightmap(SceneObject parent) : RuntimeLightmappingInstance(parent)
{
    protected const int Colors = 4;

    public Track? Track => RootSceneObject?.GetComponent<TrackComponent>()?.Instance;

    public override bool PreCompute()
    {
        if (Track is not { } track) return false;
        foreach (NodeLinkList<Block> blocks in track.BlocksMerger.Topologies)
        {
            // Starts anew in each list. A block without a root mesh still counts, so it doesn't
            // shift those behind it: the fifth block has place 4 and channel 0.
            int place = 0;
            foreach (Block block in blocks)
            {
                int channel = place++ % Colors;
                if (block.RootMesh is { } root) AddBlock(block, root, channel);
            }
        }
        AddBillboards(track.SceneObject);
        ShadowMeshes = track.GetComponent<TrackShadowMeshes>()?.SceneObject;
        // TrackShadowMeshes hands out a real null for an object that equals null, so this pattern
        // test is enough.
        if (ShadowMeshes is not null) BuildShadowMeshes();
        return true;
    }

    public override void PostCompute()
    {
        if (!TrackTools.EditorMode) Track?.GetComponent<TrackShadowMeshes>()?.Destroy();
    }

    public override IEnumerator ComputeInEditorRoutine()
    {
        if (Track?.GetComponent<TrackDeformer>() is { } deformer)
        {
            // Without ForceDeform this only waits, so the build must be started elsewhere.
            if (Settings.ForceDeform) yield return deformer.DeformRoutine(new DeformContext { CalculateLightmaps = true, SynchroneDeform = true });
            else
                while (!deformer.Deformed) yield return null;
        }
        Compute(Light, Camera.EverythingMask);
    }

    /// <param name="root">Holds the meshes that the block shares with its neighbours.</param>
    protected void AddBlock(IDeformedBlock block, SceneObject root, int channel)
    {
        TrackCommon.Lightmap lightmap = AddLightmap(root);
        Vector4 tile = BlockLightmapPacker.GetLightmapTilingOffset(block);
        // The offset changes its sign: (0.5, 0.5, 0.5, 0.25) becomes (0.5, 0.5, -0.5, -0.25).
        lightmap.TilingOffset = new Vector4(tile.X, tile.Y, -tile.Z, -tile.W);
        lightmap.worldBounds = block.LightmapData.Bounds;
        (lightmap.AdditiveTexture, lightmap.AdditiveTextureTilingOffset) = (block.LightmapData.AdditiveTexture, block.LightmapData.AdditiveTextureTilingOffset);
        lightmap.channel = channel;
    }

    protected void AddBillboards(SceneObject? track)
    {
        if (track?.GetComponent<BillboardTrackManager>() is not { BillboardRoot: { ChildCount: > 0 } root } billboards) return;
        billboards.ShowAllBillboards(Vector3.Zero, sort: false, ignoreVisibilityCulling: false);
        TrackCommon.Lightmap lightmap = AddLightmap(root.SceneObject);
        (lightmap.worldBounds, lightmap.TilingOffset) = (billboards.ComputeBounds(), new Vector4(1f, 1f, 0f, 0f));
    }
}
