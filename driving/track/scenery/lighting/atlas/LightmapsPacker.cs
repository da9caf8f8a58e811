using Zorvik.TrackCommon;

namespace Zorvik.RuntimeLightmaps;

/// <summary>An object and its area on a lightmap.</summary>
public sealed class PackerItem
{
    /// <summary>The bounds of the mesh's own lightmap coordinates.</summary>
    public Engine.Rect uvBounds;
    public float scale;
    public string Name = "";

    /// <summary>Any data of the caller.</summary>
    public object? data;

    /// <summary>Maps the mesh's own coordinates to the lightmap: scale x and y, then offset x and y. All 0 until the item has an area.</summary>
    public Vector4 tilingOffset;
    public int index;

    // The item's area including its margin, in texels, before it is placed on the lightmap.
    public int x;
    public int y;
    public int width;
    public int height;

    // The area on the lightmap, from 0 to 1.
    public float xMin;
    public float yMin;
    public float xMax;
    public float yMax;

    // Offsets from the outer edges of the margin to the edges of the object, in texels. They are negative at the maximum edges.
    public float xMinOffset;
    public float xMaxOffset;
    public float yMinOffset;
    public float yMaxOffset;
}

/// <summary>Packs many objects into one lightmap.</summary>
public abstract class LightmapsPacker
{
    private const int FirstSide = 32;
    private const int LastSide = 2048;

    protected int _lightmapSize;
    protected int _padding;
    protected readonly List<PackerItem> _items = [];

    public List<PackerItem> Items => _items;

    /// <summary>The increment of the atlas size in texels, if not all items fit.</summary>
    protected abstract int SideStep { get; }

    /// <param name="lightmapSize">The side length in texels.</param>
    /// <param name="padding">The margin around each item in texels.</param>
    public virtual void Initialize(int lightmapSize, int padding)
    {
        _lightmapSize = lightmapSize;
        _padding = padding;
        _items.Clear();
    }

    public virtual void Terminate() => _items.Clear();

    /// <summary>Adds a mesh. Returns false only if the mesh is too large for the lightmap.</summary>
    public virtual bool AddMeshFilter(MeshFilter meshFilter, float scale, object? data, string debugName)
    {
        if (meshFilter.SharedMesh is not { } mesh)
        {
            Log.Error($"Null mesh {debugName} {meshFilter.SceneObject}");
            return true;
        }
        if (meshFilter.GetComponent<Renderer>() is null)
        {
            Log.Info($"Null renderer {debugName}");
            return true;
        }
        Vector2[] places = mesh.Uv2;
        if (places.Length == 0)
        {
            Log.Error($"Missing uv1, switch to uv0 {debugName}");
            places = mesh.Uv;
        }
        return AddItem(mesh.Bounds, meshFilter.Transform.LocalToWorld, RuntimeLightmapTools.GetBounds(places), scale, data, debugName);
    }

    /// <summary>Adds an item. Returns false if it is too large for the lightmap.</summary>
    public abstract bool AddItem(
        Bounds vertexbounds,
        in Matrix4x4 transform,
        Engine.Rect uvBounds,
        float scale,
        object? data,
        string debugName
    );

    public void PackItems() => PackItems(new Vector4(1f, 1f, 0f, 0f));

    /// <param name="tilingOffset">Applied to the whole atlas before it is scaled to the lightmap.</param>
    public void PackItems(Vector4 tilingOffset)
    {
        List<PackerItem> items = [.. GetItemsToPlace().OrderByDescending(static item => item.width)];
        var nodes = new List<Atlas.Node>(items.Count);
        for (int side = FirstSide; side <= LastSide; side += SideStep)
        {
            var atlas = new Atlas(side, side);
            nodes.Clear();
            foreach (PackerItem item in items)
            {
                if (atlas.Add(item.width, item.height) is not { } node)
                    break;
                nodes.Add(node);
            }
            if (nodes.Count < items.Count)
                continue;
            for (int i = 0; i < items.Count; i++)
                Place(items[i], nodes[i].rect, side, atlas.Bounds, tilingOffset);
            return;
        }
        Log.Error($"{items.Count} objects don't fit on one lightmap and get no baked light");
    }

    protected abstract IEnumerable<PackerItem> GetItemsToPlace();

    /// <summary>Determines an item's size including its margin. Returns false if it is too large.</summary>
    /// <param name="texels">The number of texels per unit of the mesh's own coordinates.</param>
    protected bool TryMeasure(PackerItem item, float texels, string debugName)
    {
        Engine.Rect area = RuntimeLightmapTools.Multiply(item.uvBounds, texels);
        int left = (int)MathF.Floor(area.XMin - _padding);
        int right = (int)MathF.Ceiling(_padding + area.XMax);
        int low = (int)MathF.Floor(area.YMin - _padding);
        int high = (int)MathF.Ceiling(_padding + area.YMax);
        int width = right - left;
        int height = high - low;
        if (width < 1 || height < 1)
        {
            Log.Info($"Uv2 has null size {debugName}");
            width = 0;
            height = 0;
        }
        if (width > _lightmapSize || height > _lightmapSize)
        {
            Log.Error($"Failed to add object to lightmap : {debugName}, need to change uv2 :{item.uvBounds}");
            return false;
        }
        item.x = left;
        item.y = low;
        item.width = width;
        item.height = height;
        item.xMinOffset = area.XMin - left;
        item.xMaxOffset = area.XMax - right;
        item.yMinOffset = area.YMin - low;
        item.yMaxOffset = area.YMax - high;
        return true;
    }

    private void Place(PackerItem item, Atlas.Rect cell, int side, Atlas.Rect used, Vector4 tiling)
    {
        item.xMin = (Stretch(tiling.Z * side + tiling.X * cell.xMin, used.width) + item.xMinOffset) / _lightmapSize;
        item.yMin = (Stretch(tiling.W * side + tiling.Y * cell.yMin, used.height) + item.yMinOffset) / _lightmapSize;
        item.xMax = (Stretch(tiling.Z * side + tiling.X * cell.xMax, used.width) + item.xMaxOffset) / _lightmapSize;
        item.yMax = (Stretch(tiling.W * side + tiling.Y * cell.yMax, used.height) + item.yMaxOffset) / _lightmapSize;

        // A mesh without an extent in its own coordinates uses a single texel.
        float x = item.uvBounds.Width > 0f ? (item.xMax - item.xMin) / item.uvBounds.Width : 0f;
        float y = item.uvBounds.Height > 0f ? (item.yMax - item.yMin) / item.uvBounds.Height : 0f;
        item.tilingOffset = new Vector4(x, y, item.xMin - x * item.uvBounds.XMin, item.yMin - y * item.uvBounds.YMin);
    }

    private float Stretch(float at, int usedSize) => usedSize > 0 ? (int)(_lightmapSize * (at / usedSize)) : 0f;
}

/// <summary>Determines an object's size on the lightmap from its lightmap coordinates and its scale.</summary>
public sealed class DefaultLightmapsPacker : LightmapsPacker
{
    protected override int SideStep => 32;

    public override bool AddItem(
        Bounds vertexbounds,
        in Matrix4x4 transform,
        Engine.Rect uvBounds,
        float scale,
        object? data,
        string debugName
    ) => AddItem(uvBounds, RuntimeLightmapTools.Max(RuntimeLightmapTools.GetScale(transform)) * scale / _lightmapSize, data, debugName);

    /// <param name="ratio">The fraction of the lightmap's side per unit of the mesh's own coordinates.</param>
    public bool AddItem(Engine.Rect uvBounds, float ratio, object? data, string debugName)
    {
        var item = new PackerItem
        {
            uvBounds = uvBounds,
            data = data,
            index = _items.Count,
        };
        if (!TryMeasure(item, _lightmapSize * ratio, debugName))
            return false;
        _items.Add(item);
        return true;
    }

    protected override IEnumerable<PackerItem> GetItemsToPlace() => _items;
}

/// <summary>Determines each object's size on the lightmap relative to the largest object.</summary>
public sealed class Q10LightmapsPacker : LightmapsPacker
{
    private const float MaxShare = 0.25f;

    private float _maxSize;

    protected override int SideStep => 2;

    public override void Initialize(int lightmapSize, int padding)
    {
        base.Initialize(lightmapSize, padding);
        _maxSize = 0f;
    }

    public override bool AddItem(
        Bounds vertexbounds,
        in Matrix4x4 transform,
        Engine.Rect uvBounds,
        float scale,
        object? data,
        string debugName
    )
    {
        float size =
            RuntimeLightmapTools.Max(vertexbounds.Size) * RuntimeLightmapTools.Max(RuntimeLightmapTools.GetScale(transform)) * scale;
        _items.Add(
            new PackerItem
            {
                uvBounds = uvBounds,
                Name = debugName,
                scale = size,
                data = data,
                index = _items.Count,
            }
        );
        _maxSize = MathF.Max(_maxSize, size * MathF.Max(uvBounds.Width, uvBounds.Height));
        return true;
    }

    public bool UpdateItem(PackerItem item) =>
        TryMeasure(item, _maxSize > 0f ? item.scale / _maxSize * (_lightmapSize * MaxShare) : 0f, item.Name);

    protected override IEnumerable<PackerItem> GetItemsToPlace() => _items.Where(UpdateItem).ToList();
}
