/*
 * Gives typed access to the vertex data of a mesh: positions, normals, tangents, colours and four
 * sets of texture coordinates in channels, and bones in plain arrays. SetVertices determines the
 * vertex count, so it has to come before the other channel setters, whose values Set only accepts
 * if their number matches. The array getters return copies, converted if the channel stores
 * another format, and an empty array with a logged error once the memory copy was dropped.
 * VertexSpan and Read skip the copy and that check.
 */
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>The bones that move a vertex, with their weights.</summary>
public struct BoneWeight
{
    /// <summary>
    /// WritePayload stores these structs as raw bytes, 32 per vertex, so the order and types of the
    /// fields are part of the stored format.
    /// </summary>
    public int Bone0;
    public int Bone1;
    public int Bone2;
    public int Bone3;
    public float Weight0;
    public float Weight1;
    public float Weight2;
    public float Weight3;
}

public sealed partial class Mesh
{
    /// <summary>
    /// The setters replace these arrays instead of changing their elements, which lets CopyFrom
    /// share the references between meshes.
    /// </summary>
    private BoneWeight[] _boneWeights = [];
    private Matrix4x4[] _bindPoses = [];

    public Vector3[] Vertices
    {
        get => Get<Vector3>(Channel.Position);
        set => SetVertices(value);
    }

    public Vector3[] Normals
    {
        get => Get<Vector3>(Channel.Normal);
        set => SetNormals(value);
    }

    /// <summary>Direction of the first texture axis; w is the sign of the second.</summary>
    public Vector4[] Tangents
    {
        get => Get<Vector4>(Channel.Tangent);
        set => SetTangents(value);
    }

    public Color[] Colors
    {
        get
        {
            // The channel holds either Color32 or float colours, and the stride tells which. Only
            // 4 bytes per vertex need converting here; Colors32 does the reverse.
            if (this[Channel.Color].Stride != 4)
                return Get<Color>(Channel.Color);
            ReadOnlySpan<Color32> bytes = Read<Color32>(Channel.Color);
            var colors = new Color[bytes.Length];
            for (int i = 0; i < colors.Length; i++)
                colors[i] = bytes[i];
            return colors;
        }
        set => SetColors(value);
    }

    public Color32[] Colors32
    {
        get
        {
            if (this[Channel.Color].Stride == 4)
                return Get<Color32>(Channel.Color);
            ReadOnlySpan<Color> floats = Read<Color>(Channel.Color);
            var colors = new Color32[floats.Length];
            for (int i = 0; i < colors.Length; i++)
                colors[i] = floats[i];
            return colors;
        }
        set => SetColors(value);
    }

    public Vector2[] Uv
    {
        get => GetUv2(0);
        set => SetUv(0, value);
    }

    public Vector2[] Uv2
    {
        get => GetUv2(1);
        set => SetUv(1, value);
    }

    public Vector2[] Uv3
    {
        get => GetUv2(2);
        set => SetUv(2, value);
    }

    public Vector2[] Uv4
    {
        get => GetUv2(3);
        set => SetUv(3, value);
    }

    /// <summary>The bones that move each vertex.</summary>
    public BoneWeight[] BoneWeights
    {
        get => [.. _boneWeights];
        // Neither the count nor the bone numbers are checked here. ReadPayload expects exactly one
        // entry per vertex, so a mesh that is stored needs as many as VertexCount.
        set => _boneWeights = [.. value];
    }

    /// <summary>Transforms from the mesh to each bone in the initial pose.</summary>
    public Matrix4x4[] BindPoses
    {
        get => [.. _bindPoses];
        set => _bindPoses = [.. value];
    }

    /// <summary>The vertex positions, without copying them.</summary>
    public ReadOnlySpan<Vector3> VertexSpan => Read<Vector3>(Channel.Position);

    /// <summary>Sets the positions and the number of vertices. The other channels are resized to match.</summary>
    public void SetVertices(ReadOnlySpan<Vector3> values)
    {
        if (!CheckReadable())
            return;
        this[Channel.Position].Write(values);
        // With an unchanged count the other channels keep their values, so moving the vertices
        // doesn't require setting everything again.
        if (VertexCount == values.Length)
            return;
        VertexCount = values.Length;
        // Runs through the enum by value, so a new channel must lie between Normal and Uv3 to be
        // resized too.
        for (Channel channel = Channel.Normal; channel <= Channel.Uv3; channel++)
            this[channel].SetCount(VertexCount);
    }

    public void SetNormals(ReadOnlySpan<Vector3> values) => Set(Channel.Normal, values);

    public void SetTangents(ReadOnlySpan<Vector4> values) => Set(Channel.Tangent, values);

    public void SetColors(ReadOnlySpan<Color> values) => Set(Channel.Color, values);

    public void SetColors(ReadOnlySpan<Color32> values) => Set(Channel.Color, values);

    /// <summary>Sets one of the four sets of texture coordinates, with 2, 3 or 4 floats per vertex.</summary>
    public void SetUv(int set, ReadOnlySpan<Vector2> values) => Set(Channel.Uv0 + set, values);

    public void SetUv(int set, ReadOnlySpan<Vector3> values) => Set(Channel.Uv0 + set, values);

    public void SetUv(int set, ReadOnlySpan<Vector4> values) => Set(Channel.Uv0 + set, values);

    /// <summary>Returns one of the four sets of texture coordinates. If it has fewer than four floats per vertex, the others are 0.</summary>
    public Vector4[] GetUv4(int set)
    {
        if (!CheckReadable())
            return [];
        MeshChannel channel = this[Channel.Uv0 + set];
        ReadOnlySpan<float> floats = channel.Read<float>();
        int size = channel.Stride / sizeof(float);
        var values = new Vector4[channel.Count];
        // The size is the number of floats stored per vertex. With a stride of 12 bytes it is 3:
        // vertex 2 reads floats 6 to 8 into x, y and z, and w remains 0.
        for (int i = 0; i < values.Length; i++)
        {
            for (int part = 0; part < size; part++)
                values[i][part] = floats[i * size + part];
        }
        return values;
    }

    private Vector2[] GetUv2(int set)
    {
        // Two floats per vertex can be copied as they are. Wider sets go through GetUv4, and their
        // z and w are dropped.
        if (this[Channel.Uv0 + set].Stride == 2 * sizeof(float))
            return Get<Vector2>(Channel.Uv0 + set);
        Vector4[] wide = GetUv4(set);
        var values = new Vector2[wide.Length];
        for (int i = 0; i < values.Length; i++)
            values[i] = new Vector2(wide[i].X, wide[i].Y);
        return values;
    }

    private void Set<T>(Channel channel, ReadOnlySpan<T> values)
        where T : unmanaged
    {
        if (!CheckReadable())
            return;
        // No values means that the channel is removed. Any other count must equal VertexCount: 3
        // normals for 4 vertices are logged as an error, and the old normals stay.
        if (values.Length == 0)
            this[channel].Clear();
        else if (values.Length == VertexCount)
            this[channel].Write(values);
        else
            Log.Error($"The mesh {Name} has {VertexCount} vertices, but {values.Length} values were set for {channel}", this);
    }

    private T[] Get<T>(Channel channel)
        where T : unmanaged
    {
        return CheckReadable() ? Read<T>(channel).ToArray() : [];
    }

    /// <summary>
    /// Lacks the readability check and the copy of Get, which suits loops that only look at the
    /// values.
    /// </summary>
    private ReadOnlySpan<T> Read<T>(Channel channel)
        where T : unmanaged
    {
        return this[channel].Read<T>();
    }
}
