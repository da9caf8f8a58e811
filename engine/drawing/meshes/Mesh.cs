namespace Engine;

/// <summary>The primitives that indices form.</summary>
public enum MeshTopology
{
    Triangles = 0,
    Quads = 2,
    Lines = 3,
    LineStrip = 4,
    Points = 5,
}

/// <summary>
/// A mesh that is uploaded when it is first drawn. Front faces are clockwise. Setters copy the values, so callers can reuse their arrays.
/// </summary>
public sealed partial class Mesh : EngineObject
{
    private readonly MeshChannel[] _channels = new MeshChannel[8];
    private Bounds _bounds;

    public Mesh()
    {
        for (int i = 0; i < _channels.Length; i++)
            _channels[i] = new MeshChannel();
    }

    public Mesh(string name)
        : this() => Name = name;

    /// <summary>Whether the vertices are still in memory. They may be dropped after an upload.</summary>
    public bool IsReadable { get; private set; } = true;

    /// <summary>Whether the mesh changes often. Its buffers are optimised for that.</summary>
    public bool IsDynamic { get; private set; }

    public int VertexCount { get; private set; }

    /// <summary>The bounding box in local space. Can be set for shaders that move vertices.</summary>
    public Bounds Bounds
    {
        get => _bounds;
        set
        {
            _bounds = value;
            BoundsVersion++;
        }
    }

    internal int BoundsVersion { get; private set; }

    /// <summary>The mesh on the graphics card; used by the graphics device only.</summary>
    internal object? OnDevice { get; set; }

    internal MeshChannel this[Channel channel] => _channels[(int)channel];

    public void MarkDynamic() => IsDynamic = true;

    /// <summary>Returns a copy. The arrays are shared until one of the two meshes changes.</summary>
    public Mesh Copy()
    {
        var copy = new Mesh(Name);
        copy.CopyFrom(this);
        return copy;
    }

    /// <summary>Removes all vertices and indices.</summary>
    /// <param name="keepLayout">Whether to keep the sub-meshes, without their indices.</param>
    public void Clear(bool keepLayout = true)
    {
        if (!CheckReadable())
            return;
        foreach (MeshChannel channel in _channels)
            channel.Clear();
        VertexCount = 0;
        if (keepLayout)
            foreach (SubMesh part in _parts)
                part.Clear();
        else
            _parts.Clear();
        IndexVersion++;
        Bounds = default;
    }

    /// <summary>Uploads the mesh now instead of when it is first drawn.</summary>
    public void Upload(bool dropMemoryCopy = false)
    {
        GraphicsDevice.Current.Upload(this);
        if (!dropMemoryCopy || !IsReadable)
            return;
        IsReadable = false;
        foreach (MeshChannel channel in _channels)
            channel.ReleaseMemory();
    }

    private void CopyFrom(Mesh source)
    {
        for (int i = 0; i < _channels.Length; i++)
            _channels[i].Share(source._channels[i]);
        _parts.Clear();
        foreach (SubMesh part in source._parts)
            _parts.Add(part.Share());
        VertexCount = source.VertexCount;
        IsDynamic = source.IsDynamic;
        IsReadable = source.IsReadable;
        _boneWeights = source._boneWeights;
        _bindPoses = source._bindPoses;
        IndexVersion++;
        Bounds = source.Bounds;
    }

    private bool CheckReadable()
    {
        if (!IsReadable)
            Log.Error($"The mesh {Name} no longer has its data in memory", this);
        return IsReadable;
    }
}
