namespace Engine;

/// <summary>The shapes that a run of indices makes.</summary>
public enum MeshTopology
{
    Triangles = 0,
    Quads = 2,
    Lines = 3,
    LineStrip = 4,
    Points = 5,
}

/// <summary>
/// Triangles with their channels, kept in memory and copied to the graphics card when first drawn. Front faces run clockwise.
/// Setting a channel copies the values, so callers may go on using their arrays.
/// </summary>
public sealed partial class Mesh : EngineObject
{
    private readonly MeshChannel[] _channels = new MeshChannel[8];
    private Bounds _bounds;

    public Mesh()
    {
        for (int i = 0; i < _channels.Length; i++) _channels[i] = new MeshChannel();
    }

    public Mesh(string name) : this() => Name = name;

    /// <summary>The mesh is kept in memory. False once that copy was dropped after an upload.</summary>
    public bool IsReadable { get; private set; } = true;

    /// <summary>The mesh changes often: its buffers are laid out for that.</summary>
    public bool IsDynamic { get; private set; }

    public int VertexCount { get; private set; }

    /// <summary>The box around the mesh in its own space. Settable, for shaders that move vertices.</summary>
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

    /// <summary>The copy on the graphics card; the device's own business.</summary>
    internal object? OnDevice { get; set; }

    internal MeshChannel this[Channel channel] => _channels[(int)channel];

    public void MarkDynamic() => IsDynamic = true;

    /// <summary>A mesh of its own with the same content. Arrays are shared until one of the two changes.</summary>
    public Mesh Copy()
    {
        var copy = new Mesh(Name);
        copy.CopyFrom(this);
        return copy;
    }

    /// <summary>Empties the mesh. Its sub-meshes and their topology go too, unless the layout is kept.</summary>
    public void Clear(bool keepLayout = true)
    {
        if (!CheckReadable()) return;
        foreach (MeshChannel channel in _channels) channel.Clear();
        VertexCount = 0;
        if (keepLayout) foreach (SubMesh part in _parts) part.Clear();
        else _parts.Clear();
        IndexVersion++;
        Bounds = default;
    }

    /// <summary>Copies the mesh to the graphics card now instead of when it is first drawn.</summary>
    public void Upload(bool dropMemoryCopy = false)
    {
        GraphicsDevice.Current.Upload(this);
        if (!dropMemoryCopy || !IsReadable) return;
        IsReadable = false;
        foreach (MeshChannel channel in _channels) channel.ReleaseMemory();
    }

    private void CopyFrom(Mesh source)
    {
        for (int i = 0; i < _channels.Length; i++) _channels[i].Share(source._channels[i]);
        _parts.Clear();
        foreach (SubMesh part in source._parts) _parts.Add(part.Share());
        (VertexCount, IsDynamic, IsReadable) = (source.VertexCount, source.IsDynamic, source.IsReadable);
        _boneWeights = source._boneWeights;
        _bindPoses = source._bindPoses;
        IndexVersion++;
        Bounds = source.Bounds;
    }

    private bool CheckReadable()
    {
        if (!IsReadable) Log.Error($"The mesh {Name} no longer has its data in memory", this);
        return IsReadable;
    }
}
