/*
 * Gives each block a place on a lightmap while the track is built, and binds the finished texture
 * to the block's renderers. A packer of the type named in the track's profile is created before
 * the build, used by PackBlock for every block that needs packing, and terminated after the build.
 * BlockPostInstall then works from the lightmap data and root mesh of the first block in its list.
 */
using Zorvik.RuntimeLightmaps;

namespace Zorvik.TrackNetwork;

/// <summary>Arranges the lit objects of each block side by side on a lightmap.</summary>
public class AtlasedLightmapManager : LightingManager
{
    private static readonly PropertyId _lightmapId = Lightmaps.TextureName;

    private readonly PropertyBlock _materialProps = new();
    private LightmapsPacker? _atlasPacker;

    public override void PackBlock(Block block, DeformContext context)
    {
        base.PackBlock(block, context);
        if (TrackTools.EditorMode && !context.CalculateLightmaps)
            return;
        if (_atlasPacker is not null)
            BlockLightmapPacker.Pack(block, context, _atlasPacker);
    }

    public override void BlockPostInstall(NodeLinkList<Block> blocks, DeformContext context)
    {
        base.BlockPostInstall(blocks, context);
        if (blocks.First.LightmapData.Lightmap is not { } lightmap || blocks.First.RootMesh is not { } group)
            return;
        foreach (Transform child in group.Transform)
        {
            if (child.GetComponent<MeshRenderer>() is not { } renderer)
                continue;
            // Loads the renderer's current properties first, so that writing the block back keeps
            // them beside the lightmap.
            renderer.GetPropertyBlock(_materialProps);
            _materialProps.SetTexture(_lightmapId, lightmap);
            renderer.SetPropertyBlock(_materialProps);
        }
    }

    protected override void OnTrackPreDeform(DeformContext context)
    {
        base.OnTrackPreDeform(context);
        // If the type isn't a LightmapsPacker, the cast gives null and PackBlock skips the
        // packing.
        _atlasPacker = Activator.CreateInstance(Track!.Profile.AtlasPackerType) as LightmapsPacker;
    }

    protected override void OnTrackPostDeform(DeformContext context)
    {
        base.OnTrackPostDeform(context);
        _atlasPacker?.Terminate();
    }
}
