/*
 * Merges a circuit's repeated objects, gives each part of a trunk its area on the baked textures
 * and hands both to the renderers. CreateLocators passes the areas to the merged meshes, while
 * UpdateLightmapTileOffsets stores them on the road and extra renderers, from where ApplyLightmaps
 * copies them into property blocks. The offsets must therefore be updated before the lightmaps are
 * applied. They must also be updated before MergeTrunks, which destroys the part objects it has
 * combined. Both serialized lists are indexed by trunk.
 */
using Zorvik.Serialization;
using Zorvik.TrackCommon;
using Zorvik.TrackNetwork;

namespace Zorvik.Kivo.Circuits;

/// <summary>Lights the sections of a circuit, called trunks, with baked textures. The parts of a trunk have separate areas on each texture.</summary>
public sealed class KivoEngineLightmapManager : KivoLightingManager
{
    /// <summary>
    /// A trunk's list in _lightmaps needs exactly this many entries, with null for a zone without a
    /// texture. UpdateLightmapTileOffsets and ApplyLightmaps both skip a trunk whose list has
    /// another length.
    /// </summary>
    public const int KIVO_TRACK_ZONE_COUNT = 3;

    private const string Tag = "Kivo.KivoEngineLightmapManager";

    private static readonly PropertyId _lightmap = Lightmaps.TextureName;
    private static readonly PropertyId _scaleOffset = Lightmaps.ScaleOffsetName;

    /// <summary>The lightmaps by trunk and zone.</summary>
    [DtdSerializeField]
    private readonly List<List<Texture?>?> _lightmaps = [];

    /// <summary>The parts' areas on the lightmaps by trunk, ordered by zone and part.</summary>
    [DtdSerializeField]
    private readonly List<List<Vector4>?> _lightmapTileOffsets = [];

    public List<List<Texture?>?> Textures => _lightmaps;
    public List<List<Vector4>?> TileOffsets => _lightmapTileOffsets;

    public override void CreateLocators() => CreateLocators(lightmapping: false);

    /// <param name="lightmapping">Whether the parts stay separate, so that they can be lit individually.</param>
    public void CreateLocators(bool lightmapping)
    {
        if (Track!.KivoBlocks.Count == 0)
            return;
        var context = new DeformContext();
        var trunks = new KivoTrackTrunks(Track);
        for (int i = 0; i < Math.Min(Track.KivoBlocks.Count, trunks.Count); i++)
        {
            if (trunks[i] is null)
                continue;
            // The locators are emptied before the next check, so merged objects from an earlier
            // run disappear even if merging is switched off or the trunk has no instances.
            SceneObject root = GetEmptyLocators(trunks, i).SceneObject;
            if (!Track.MergeLocators || Track.KivoBlocks[i].Instances.Count == 0)
                continue;
            // For lightmapping, each part has its own merge, picked by the instance's channel.
            // Otherwise one merge takes the whole trunk, and only the texture offsets tell the
            // parts apart.
            var merges = new MergeMeshesOperation<Track>[lightmapping ? LocalBlockCount : 1];
            for (int part = 0; part < merges.Length; part++)
            {
                merges[part] = new MergeMeshesOperation<Track>
                {
                    DontMergeLightmap = true,
                    RootObject = root,
                    GenerateSubMeshes = lightmapping,
                };
            }
            foreach (KivoInstance instance in Track.KivoBlocks[i].Instances)
                if (instance.Renderer != null)
                    Merge(trunks, i, instance, context, merges, lightmapping);
            for (int part = 0; part < merges.Length; part++)
            {
                merges[part].Merge();
                // Only the first merged mesh is renamed: Locators1 to Locators4 for lightmapping,
                // otherwise just Locators1. An empty result is logged and the remaining parts are
                // still merged.
                if (merges[part].MergedMeshes is [var merged, ..])
                    merged.Name = $"Locators{part + 1}";
                else
                    Logger.LogError(Tag, $"Merged meshes not set properly at index {part}.");
            }
            // Clearing inside the loop means that the mesh data of one trunk isn't kept while the
            // next is merged.
            context.ClearMeshData();
        }
    }

    /// <summary>
    /// The locators zone is left out because CreateLocators merges it.
    /// </summary>
    public override void MergeTrunks()
    {
        MergeZone(KivoTrackZone.Extra, compressed: true);
        MergeZone(KivoTrackZone.RoadAndSide, compressed: true);
    }

    public override void UpdateLightmapTileOffsets()
    {
        var trunks = new KivoTrackTrunks(Track!);
        for (int i = 0; i < Math.Min(trunks.Count, _lightmaps.Count); i++)
        {
            if (_lightmaps[i] is not { Count: KIVO_TRACK_ZONE_COUNT })
                continue;
            ReadOnlySpan<KivoTrackZone> zones = [KivoTrackZone.RoadAndSide, KivoTrackZone.Extra];
            foreach (KivoTrackZone zone in zones)
            {
                // A part without an object or renderer is skipped. If part 3 has the area (0.5,
                // 0.5, 0, 0.5), its renderer gets (0.5, 0.5, 1, 1.5).
                for (int part = 0; part < LocalBlockCount; part++)
                    if (trunks.GetSub(i, part, zone)?.GetComponent<MeshRenderer>() is { } renderer)
                        renderer.LightmapScaleOffset = GetLightmapTileOffsets(i, zone, part) + PlaceOf(part);
            }
        }
    }

    public override void ApplyLightmaps()
    {
        // Without any lightmaps the global switch stays untouched. OnDestroy tests the same count
        // before switching it off, so the list mustn't be emptied in between.
        if (_lightmaps.Count == 0)
            return;
        RuntimeLightmapTools.EnableRuntimeLightmaps(true);
        var trunks = new KivoTrackTrunks(Track!);
        var block = new PropertyBlock();
        for (int i = 0; i < trunks.Count; i++)
        {
            if (i >= _lightmaps.Count || _lightmaps[i] is not { } lights)
                Logger.LogWarning(Tag, DescribeMissingLightmap(trunks[i], i));
            else if (lights.Count != KIVO_TRACK_ZONE_COUNT)
                Logger.LogWarning(Tag, "Number of lightmaps doesn't match the number of Kivo Track Zone.");
            else
            {
                // The position in the list is cast to the zone, so the textures must be stored in
                // the order of the enum's numeric values. A null texture leaves the zone's
                // renderers as they are.
                for (int zone = 0; zone < lights.Count; zone++)
                {
                    if (lights[zone] == null)
                        continue;
                    foreach (MeshRenderer renderer in KivoTrackTrunks.GetRenderers(trunks.GetRoot(i, (KivoTrackZone)zone)))
                    {
                        // The block is shared by all renderers, so it is first loaded with this
                        // renderer's own properties. Setting it back then changes only the
                        // lightmap and its offset.
                        renderer.GetPropertyBlock(block);
                        block.SetTexture(_lightmap, lights[zone]);
                        block.SetVector(_scaleOffset, renderer.LightmapScaleOffset);
                        renderer.SetPropertyBlock(block);
                    }
                }
            }
        }
    }

    /// <summary>Returns the area of a part on its lightmap, or the whole texture for parts without their own area.</summary>
    public Vector4 GetLightmapTileOffsets(int trunkIndex, KivoTrackZone zone, int channel)
    {
        // The areas lie in one flat list with four entries per zone: channel 1 of the zone with
        // value 2 is at 1 + 2 * 4 = 9. A missing trunk or entry gives scale 1 and offset 0, which
        // leaves a positive scale unchanged when combined.
        int place = channel + (int)zone * LocalBlockCount;
        return trunkIndex < _lightmapTileOffsets.Count && _lightmapTileOffsets[trunkIndex] is { } places && place < places.Count
            ? places[place]
            : new Vector4(1f, 1f, 0f, 0f);
    }

    /// <summary>Combines two texture transforms. The first one is applied before the second.</summary>
    public static Vector4 CombineTileOffset(Vector4 first, Vector4 second) =>
        new(MathF.Abs(first.X * second.X), MathF.Abs(first.Y * second.Y), second.X * first.Z + second.Z, second.Y * first.W + second.W);

    public override void OnDestroy()
    {
        base.OnDestroy();
        if (_lightmaps.Count > 0)
            RuntimeLightmapTools.EnableRuntimeLightmaps(false);
    }

    /// <summary>Adds an instance to the meshes that are merged. An instance without a mesh is skipped.</summary>
    private void Merge(
        KivoTrackTrunks trunks,
        int trunkIndex,
        KivoInstance instance,
        DeformContext context,
        MergeMeshesOperation<Track>[] merges,
        bool lightmapping
    )
    {
        // The caller has already checked that the renderer isn't null.
        MeshRenderer renderer = instance.Renderer!;
        if (renderer.GetComponent<MeshFilter>()?.SharedMesh is not { } mesh)
        {
            Logger.LogError(
                nameof(KivoEngineLightmapManager),
                $"NULL MESH !\n- trunks root : {trunks.Root?.Name ?? "null"}\n- trunkIndex : {trunkIndex}\n"
                    + $"- instance : {renderer.Name}\n- merges count : {merges.Length}\n- lightmapping : {lightmapping}"
            );
            return;
        }
        MeshData data = context.GetMeshData(mesh);
        data.transformTangents = false;
        int channel = instance.LightmapChannel;
        Vector4 tileOffset = instance.LightmapTileOffset;
        if (!lightmapping)
        {
            // The instance's area lies within the part's area, so the two are combined before the
            // part is moved to its grid unit. For example, (0.5, 0.5, 0.5, 0) within (0.5, 0.5, 0,
            // 0.5) gives (0.25, 0.25, 0.25, 0.5), and channel 3 shifts this to (0.25, 0.25, 1.25,
            // 1.5).
            Vector4 trunkOffset = GetLightmapTileOffsets(trunkIndex, KivoTrackZone.Locators, channel);
            tileOffset = CombineTileOffset(tileOffset, trunkOffset) + PlaceOf(channel);
        }
        var part = new MeshRendererData
        {
            LocalToWorld = instance.LocalToWorld,
            Materials = renderer.SharedMaterials,
            MeshData = data,
            LightmapTilingOffset = tileOffset,
        };
        // For lightmapping the channel is an array index, so it must be from 0 to 3.
        merges[lightmapping ? channel : 0].AddMeshRenderer(part, Matrix4x4.Identity);
    }

    /// <summary>
    /// Lays the parts out in a 2 x 2 grid by integer division: part 2 is at (0, 1) and part 3 at
    /// (1, 1). The scale is zero so that adding the result only moves an area.
    /// </summary>
    private static Vector4 PlaceOf(int part) => new(0f, 0f, part % 2, part / 2);

    private static string DescribeMissingLightmap(SceneObject? trunk, int index)
    {
        if (trunk is null)
            return $"Trunk at index {index} is null. Provide a valid trunk could solve the issue.";
        return $"No lightmaps for {trunk.Name}."
            + (trunk.ActiveInHierarchy ? "" : "\nIt is not active, it could be a reason. Make it active could solve the issue.");
    }
}
