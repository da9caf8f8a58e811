/*
 * Merges each trunk's repeated objects into one set of locators and places the parts of the extra
 * zone on a 2 x 2 grid of texture coordinates. The textures themselves are held by a component on
 * the track, to which ApplyLightmaps delegates. That component reads the offsets from the
 * renderers, so UpdateLightmapTileOffsets must run before it.
 */
using Zorvik.TrackCommon;
using Zorvik.TrackNetwork;

namespace Zorvik.Kivo.Circuits;

/// <summary>
/// Lights the sections of a circuit, called trunks, with baked textures. The four parts of a trunk share each texture, in separate colour channels.
/// </summary>
public sealed class KivoRuntimeLightmapManager : KivoLightingManager
{
    public override void CreateLocators()
    {
        if (Track!.KivoBlocks.Count == 0)
            return;
        var context = new DeformContext();
        var trunks = new KivoTrackTrunks(Track);
        for (int i = 0; i < Math.Min(Track.KivoBlocks.Count, trunks.Count); i++)
        {
            // A trunk without instances is left alone: its locators are neither created nor
            // emptied.
            if (trunks[i] is null || Track.KivoBlocks[i].Instances.Count == 0)
                continue;
            var merging = new MergeMeshesOperation<Track>
            {
                DontMergeLightmap = true,
                RootObject = GetEmptyLocators(trunks, i).SceneObject,
            };
            foreach (KivoInstance instance in Track.KivoBlocks[i].Instances)
            {
                // Instances without a renderer or mesh are skipped silently.
                if (instance.Renderer == null || instance.Renderer.GetComponent<MeshFilter>()?.SharedMesh is not { } mesh)
                    continue;
                MeshData data = context.GetMeshData(mesh);
                data.transformTangents = false;
                merging.AddMeshRenderer(
                    new MeshRendererData
                    {
                        LocalToWorld = instance.LocalToWorld,
                        LightmapTilingOffset = instance.LightmapTileOffset,
                        Materials = instance.Renderer.SharedMaterials,
                        MeshData = data,
                    },
                    Matrix4x4.Identity
                );
            }
            merging.Merge();
        }
        // Cleared once at the end, so the context serves all trunks.
        context.ClearMeshData();
    }

    /// <summary>
    /// Merging destroys the combined renderers' objects, so the offsets of the parts must be set
    /// first.
    /// </summary>
    public override void MergeTrunks() => MergeZone(KivoTrackZone.Extra, compressed: false);

    public override void UpdateLightmapTileOffsets()
    {
        var trunks = new KivoTrackTrunks(Track!);
        for (int i = 0; i < trunks.Count; i++)
        {
            for (int part = 0; part < LocalBlockCount; part++)
            {
                // All renderers of a part get the same offset, such as (1, 1, 0, 1) for part 2.
                foreach (MeshRenderer renderer in KivoTrackTrunks.GetRenderers(trunks.GetSub(i, part, KivoTrackZone.Extra)))
                    renderer.LightmapScaleOffset = KivoTrackRuntimeLightmap.GetTrunkLightmapTilingOffset(part);
            }
        }
    }

    /// <summary>
    /// Does nothing if the track lacks the component.
    /// </summary>
    public override void ApplyLightmaps() => Track!.GetComponent<KivoTrackRuntimeLighmapComponent>()?.ApplyLightmaps();
}
