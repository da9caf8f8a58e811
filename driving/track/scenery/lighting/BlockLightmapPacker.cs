/*
 * Works out which part of a lightmap each lit object of a block uses, and writes it to the
 * object's renderer data. Pack is the main entry: for streamed blocks outside the editor it
 * restores stored areas by index, otherwise it computes the block's bounds and calls PackBlock.
 * PackBlock collects objects into two groups or adds them singly, lets the packer arrange them,
 * then turns each packed item into tiling offsets. A group is itself an instance of this class and
 * travels through the packer as the item's data, which is how its members are found again.
 */
using Zorvik.RuntimeLightmaps;
using Zorvik.TrackCommon;

namespace Zorvik.TrackNetwork;

/// <summary>Arranges a block's lit objects on its lightmap. Each instance of this class is a group of objects that share one area.</summary>
public sealed class BlockLightmapPacker
{
    private const int Padding = 2;

    /// <summary>
    /// Shared by all calls of Pack and cleared at both ends, so calls must not overlap. It is
    /// filled only for streamed tracks.
    /// </summary>
    private static readonly List<BlockInstance> _instances = [];

    private readonly List<(MeshRendererData Renderer, bool IsMirrored)> _renderers = [];
    private Bounds _positionsBounds;
    private Rect _uvsBounds;
    /// <summary>
    /// The share of the group's height that lies below zero in its lightmap coordinates. AddToPack
    /// sets it and PlaceAll needs it.
    /// </summary>
    private float symetricRatio;

    /// <summary>Returns whether an object is lit by the lightmap.</summary>
    public static bool IsLightmapped(BlockInstance instance) =>
        !instance.Hidden
        && !instance.DisabledLightmapping
        && instance.MeshRendererData is not null
        && !instance.Model!.HasFlag(DeformFlags.AmbiantOccluder | DeformFlags.Collision);

    public static Vector4 GetLightmapTilingOffset(IDeformedBlock block) => block.Track.GetLightmapTilingOffset(block);

    /// <summary>Assigns areas on the lightmap to the lit objects of a block, or restores the stored areas.</summary>
    /// <param name="keepsOffsets">Whether to keep the stored areas of a streamed block.</param>
    public static void Pack(IDeformedBlock block, DeformContext context, LightmapsPacker packer, bool keepsOffsets = false)
    {
        bool isStreaming = block.Track.StreamingEnabled;
        _instances.Clear();
        if (isStreaming)
            _instances.AddRange(block.Instances.Where(IsLightmapped));
        // Has to run before PackBlock, which stores an area for the additive texture only if there
        // is one.
        UpdateLightmapData(block);
        BlockLightmapData light = block.LightmapData;
        if (isStreaming && !TrackTools.EditorMode)
        {
            // Areas are matched by position in the list, so they are used only if the number of
            // lit objects is the same as when they were stored.
            if (light.TilingOffsets.Count == _instances.Count)
                for (int i = 0; i < _instances.Count; i++)
                    _instances[i].MeshRendererData!.LightmapTilingOffset = light.TilingOffsets[i];
        }
        else
        {
            CalculateLightmapBounds(block);
            var packed = new List<MeshRendererData>();
            PackBlock(block, context, packed, packer);
            // On a track that isn't streamed _instances is empty, so this stores an empty list.
            // With keepsOffsets on a streamed track, the renderers get new areas but the stored
            // list stays as it was.
            if (!keepsOffsets || !isStreaming)
            {
                // Lit objects that weren't packed, such as those without a mesh filter, get a
                // default entry. This keeps each index in line with the lit instances.
                light.TilingOffsets = _instances
                    .Select(instance =>
                        packed.Contains(instance.MeshRendererData!) ? instance.MeshRendererData!.LightmapTilingOffset : default
                    )
                    .ToList();
            }
        }
        _instances.Clear();
    }

    public static void UpdateLightmapData(IDeformedBlock block)
    {
        bool isStreamed = block.Track.StreamingEnabled && !TrackTools.EditorMode;
        block.LightmapData.AdditiveTexture = isStreamed ? null : block.CompiledModel?.GetComponent<RuntimeLightmapData>()?.AdditiveTexture;
    }

    public static void CalculateLightmapBounds(IDeformedBlock block)
    {
        Bounds bounds = TrackTools.InvalidBounds;
        foreach (BlockInstance instance in block.Instances)
            if (instance.Model!.DeformPart != DeformPart.Extra && instance.MeshRendererData is { MeshData: { } mesh } data)
                TrackTools.Encapsulate(ref bounds, block.Transform!.LocalToWorld * data.LocalToWorld, mesh);
        // Both ends of the road count as well, so the bounds reach them even if no mesh does.
        CubicBezier curve = block.GetBezier();
        bounds.Encapsulate(curve.GetPosition(0f));
        bounds.Encapsulate(curve.GetPosition(1f));
        block.LightmapData.Bounds = bounds;
    }

    /// <param name="meshes">Receives all objects that were packed.</param>
    public static void PackBlock(IDeformedBlock block, DeformContext context, List<MeshRendererData> meshes, LightmapsPacker packer)
    {
        Vector4 tile = GetLightmapTilingOffset(block);
        packer.Initialize(context.GetLightmapSize(), Padding);
        BlockLightmapPacker road = new();
        BlockLightmapPacker objects = new();
        foreach (BlockInstance instance in block.Instances)
        {
            if (!IsLightmapped(instance) || instance.Model!.GetComponent<MeshFilter>() is not { } filter)
                continue;
            BlockModel model = instance.Model;
            bool isWhole = block.Model is not null;
            // With a model for the whole block, everything except locators and their children
            // shares one area. Otherwise the road and its sides share one, with the left side
            // mirrored. What remains is packed singly, with its renderer data as the item's data.
            if (isWhole && !model.HasFlag(DeformFlags.IsLocator | DeformFlags.IsLocatorChild))
            {
                objects.Add(instance.MeshRendererData!, filter, swapYUvs: false);
            }
            else if (!isWhole && !model.Objects && model.DeformPart is DeformPart.Road or DeformPart.RoadSide or DeformPart.Side)
            {
                road.Add(
                    instance.MeshRendererData!,
                    filter,
                    model.DeformPart != DeformPart.Road && model.DeformLocation == DeformLocation.Left
                );
            }
            else
            {
                packer.AddMeshFilter(filter, scale: 1f, instance.MeshRendererData, block.Name);
            }
        }
        road.AddToPack(packer, scale: 1f, block.Name);
        objects.AddToPack(packer, scale: 1f, block.Name);
        // The items' tiling offsets are read only after this call has arranged them.
        packer.PackItems();
        foreach (PackerItem item in packer.Items)
        {
            if (item.data is MeshRendererData single)
                Place(single, item.tilingOffset, tile, meshes);
            else if (item.data is BlockLightmapPacker group)
                group.PlaceAll(item, tile, meshes);
            // The additive texture belongs to the objects group, so it takes that group's area.
            if (ReferenceEquals(item.data, objects) && block.LightmapData.AdditiveTexture is not null)
                block.LightmapData.AdditiveTextureTilingOffset = item.tilingOffset;
        }
    }

    /// <param name="swapYUvs">Whether the mesh's lightmap coordinates are reversed, as for models on the left.</param>
    public void Add(MeshRendererData meshRenderer, MeshFilter meshFilter, bool swapYUvs)
    {
        Mesh mesh = meshFilter.SharedMesh!;
        var bounds = new Bounds(meshFilter.Transform.LocalToWorld.MultiplyPoint3x4(mesh.Bounds.Center), mesh.Bounds.Size);
        Rect places = GetUvsBounds(mesh, swapYUvs);
        // The first object replaces the default bounds; encapsulating it instead would pull the
        // origin into the group.
        if (_renderers.Count == 0)
        {
            _positionsBounds = bounds;
            _uvsBounds = places;
        }
        else
        {
            _positionsBounds.Encapsulate(bounds);
            _uvsBounds = RuntimeLightmapTools.Encapsulate(_uvsBounds, places);
        }
        _renderers.Add((meshRenderer, swapYUvs));
    }

    public static Rect GetUvsBounds(Mesh mesh, bool swapY)
    {
        Rect bounds = RuntimeLightmapTools.GetBounds(mesh.Uv2);
        // Reflects the range at zero: 0.1 to 0.4 becomes -0.4 to -0.1. Mirrored sides thus lie
        // below zero and don't overlap the others in the group.
        return swapY ? bounds with { Y = -bounds.YMax } : bounds;
    }

    public void AddToPack(LightmapsPacker packer, float scale, string debugName)
    {
        // Equals the part below zero divided by the height. A range from -0.4 to 0.6 gives 1 - 0.6
        // / 1 = 0.4. The check avoids a division by zero, for example for a group without objects.
        symetricRatio = _uvsBounds.Height > 0f ? 1f - _uvsBounds.YMax / _uvsBounds.Height : 0f;
        // The range is handed over as if it began at zero; PlaceAll adds the part below zero again
        // through symetricRatio.
        packer.AddItem(_positionsBounds, Matrix4x4.Identity, _uvsBounds with { Y = 0f }, scale, this, debugName);
    }

    private void PlaceAll(PackerItem item, Vector4 tile, List<MeshRendererData> meshes)
    {
        foreach ((MeshRendererData renderer, bool isMirrored) in _renderers)
        {
            Vector4 place = item.tilingOffset;
            if (isMirrored)
            {
                place.X = -place.X;
                place.Y = -place.Y;
                // With X negated, coordinates run from the right edge to the left. For an item
                // from 0.2 to 0.6 with Z at 0.2, Z becomes 0.6.
                place.Z = place.Z + item.xMax - item.xMin;
            }
            // Lifts the zero line so that the mirrored part fits beneath it. An item 0.5 high with
            // a ratio of 0.4 moves up by 0.2.
            place.W += (item.yMax - item.yMin) * symetricRatio;
            Place(renderer, place, tile, meshes);
        }
    }

    private static void Place(MeshRendererData renderer, Vector4 place, Vector4 tile, List<MeshRendererData> meshes)
    {
        // Only the offset of the block's tile is added; its scale isn't applied. A place at (0.25,
        // 0.5) in a tile at (1, 0) ends up at (1.25, 0.5).
        renderer.LightmapTilingOffset = new Vector4(place.X, place.Y, tile.Z + place.Z, tile.W + place.W);
        renderer.LightmapIndex = 0;
        meshes.Add(renderer);
    }
}
