/*
 * Copies a mesh's channels and indices into buffers on the graphics card, resending those whose
 * version number changed. Prepare is the way in: it finds or creates the GlMesh, then lets Send
 * copy changed channels and SendIndices copy the triangles, to which it may add simplified ones
 * for distant scenery. Both bind the mesh's vertex array first, because OpenGL records attribute
 * layouts and the index buffer in the one that is bound, and both pass their bytes to Fill.
 */
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>A mesh on the graphics card. Each channel has its own buffer, so that it can be updated separately.</summary>
internal sealed class GlMesh(GlDevice device, uint name) : GlName(device, GlKind.VertexArray, name)
{
    public struct Part
    {
        public PrimitiveType Kind;
        public uint Count;
        /// <summary>
        /// Counted in bytes from the start of the index buffer, whereas Count is a number of
        /// indices.
        /// </summary>
        public nint Offset;

        /// <summary>Simplified triangles for large distances, one entry per distance step. Null for most meshes.</summary>
        public (uint Count, nint Offset)[]? Far;

        /// <summary>
        /// Whether the mesh is a surface, such as a road. Surfaces with a transparent material, such as marks on a road, are drawn in full at any
        /// distance, because simplifying them would change their shape.
        /// </summary>
        public bool IsSurface;
    }

    public readonly GlName?[] Buffers = new GlName?[8];
    /// <summary>
    /// Starts at 0, so a channel whose version is still 0 isn't sent; its attribute stays disabled,
    /// as in a new vertex array.
    /// </summary>
    public readonly int[] Versions = new int[8];
    /// <summary>
    /// Bytes last uploaded per channel; the ninth entry, at index 8, belongs to the index buffer.
    /// </summary>
    public readonly long[] Sizes = new long[9];
    public GlName? Indices;
    public int IndexVersion = -1;
    public DrawElementsType IndexType;
    public Part[] Parts = [];
}

internal sealed unsafe partial class GlDevice
{
    private GlMesh? _boundMesh;
    /// <summary>
    /// Shared by all meshes of this device and only ever grown; its content has no meaning between
    /// two calls of SendIndices.
    /// </summary>
    private int[] _indexScratch = [];

    public override void Upload(Mesh mesh) => Prepare(mesh);

    private GlMesh Prepare(Mesh mesh)
    {
        // An object from another device is replaced too, since its names mean nothing here. The
        // new one has no versions yet, so the data is sent again.
        if (mesh.OnDevice is not GlMesh onDevice || onDevice.Device != this)
            mesh.OnDevice = onDevice = new GlMesh(this, _gl.GenVertexArray());
        if (!mesh.IsReadable)
            return onDevice;
        for (Channel channel = 0; channel <= Channel.Uv3; channel++)
            if (onDevice.Versions[(int)channel] != mesh[channel].Version)
                Send(mesh, onDevice, channel);
        if (onDevice.IndexVersion != mesh.IndexVersion)
            SendIndices(mesh, onDevice);
        return onDevice;
    }

    private void Bind(GlMesh mesh)
    {
        // Skips a needless driver call. This holds only while the field matches the vertex array
        // that OpenGL has bound.
        if (ReferenceEquals(_boundMesh, mesh))
            return;
        _boundMesh = mesh;
        _gl.BindVertexArray(mesh.Name);
    }

    private void Send(Mesh mesh, GlMesh onDevice, Channel channel)
    {
        MeshChannel source = mesh[channel];
        // Stored before the check for an empty channel, so that an emptied one isn't handled again
        // at the next draw.
        onDevice.Versions[(int)channel] = source.Version;
        Bind(onDevice);
        uint place = (uint)channel;
        if (source.Count == 0)
        {
            _gl.DisableVertexAttribArray(place);
            return;
        }
        GlName buffer = onDevice.Buffers[(int)channel] ??= new GlName(this, GlKind.Buffer, _gl.GenBuffer());
        // Must come before VertexAttribPointer, which ties the attribute to the buffer bound at
        // that moment.
        _gl.BindBuffer(BufferTargetARB.ArrayBuffer, buffer.Name);
        Fill(BufferTargetARB.ArrayBuffer, source.Bytes, ref onDevice.Sizes[(int)channel], mesh.IsDynamic);
        // Colors of 4 bytes are normalized, so that 255 reads as 1 in the shader. Other data is
        // floats: a stride of 12 gives 3 parts.
        bool isBytes = channel is Channel.Color && source.Stride == 4;
        int parts = isBytes ? 4 : source.Stride / sizeof(float);
        _gl.VertexAttribPointer(
            place,
            parts,
            isBytes ? VertexAttribPointerType.UnsignedByte : VertexAttribPointerType.Float,
            isBytes,
            (uint)source.Stride,
            null
        );
        _gl.EnableVertexAttribArray(place);
    }

    private void SendIndices(Mesh mesh, GlMesh onDevice)
    {
        onDevice.IndexVersion = mesh.IndexVersion;
        List<Mesh.SubMesh> parts = mesh.Parts;
        if (onDevice.Parts.Length != parts.Count)
            onDevice.Parts = new GlMesh.Part[parts.Count];
        // Upper bound of the indices to write. A quad's 4 indices become 6 for two triangles, so 8
        // indices count as 12.
        int most = 0;
        foreach (Mesh.SubMesh part in parts)
            most += part.Topology is MeshTopology.Quads ? part.Count / 4 * 6 : part.Count;
        bool hasFar = QualitySettings.UsesDistantMeshes && DistantMesh.IsScenery(mesh);
        bool isSurface = hasFar && !DistantMesh.CanSimplify(mesh, most);
        // Makes room for the full mesh plus one list per distance step, each at most as long as
        // the full one.
        if (hasFar)
            most *= 1 + DistantMesh.Steps;
        if (_indexScratch.Length < most)
            _indexScratch = new int[Math.Max(most, _indexScratch.Length * 2)];

        // With 65535 vertices the highest index is 65534, which fits a short; one vertex more than
        // ushort.MaxValue switches to ints.
        bool isShort = mesh.VertexCount <= ushort.MaxValue;
        int size = isShort ? sizeof(ushort) : sizeof(int);
        int at = 0;
        for (int i = 0; i < parts.Count; i++)
        {
            Mesh.SubMesh part = parts[i];
            ReadOnlySpan<int> indices = part.Indices.AsSpan(0, part.Count);
            int count = part.Topology is MeshTopology.Quads ? part.Count / 4 * 6 : part.Count;
            if (part.Topology is MeshTopology.Quads)
                Mesh.SplitQuads(indices, _indexScratch.AsSpan(at, count));
            else
                indices.CopyTo(_indexScratch.AsSpan(at));
            onDevice.Parts[i] = new GlMesh.Part
            {
                Kind = KindOf(part.Topology),
                Count = (uint)count,
                Offset = at * size,
            };
            at += count;
        }
        // Runs after the first loop, so that the full triangles of all parts come first and the
        // simplified lists are appended behind them.
        for (int i = 0; hasFar && i < parts.Count; i++)
        {
            ref GlMesh.Part part = ref onDevice.Parts[i];
            if (part.Kind is not PrimitiveType.Triangles)
                continue;
            part.Far = new (uint, nint)[DistantMesh.Steps];
            part.IsSurface = isSurface;
            for (int step = 0; step < DistantMesh.Steps; step++)
            {
                // Turns the byte offset back into a position in the scratch array: with shorts,
                // offset 600 is index 300. Each step starts from the full triangles, not from the
                // step before.
                ReadOnlySpan<int> near = _indexScratch.AsSpan((int)part.Offset / size, (int)part.Count);
                int count = isSurface
                    ? DistantSurface.Find(mesh.VertexCount, step, near, _indexScratch.AsSpan(at))
                    : DistantMesh.Find(mesh, step, near, _indexScratch.AsSpan(at));
                part.Far[step] = ((uint)count, at * size);
                at += count;
            }
        }

        // The index buffer binding belongs to the bound vertex array. Without this line the next
        // calls would change the indices of another mesh.
        Bind(onDevice);
        onDevice.Indices ??= new GlName(this, GlKind.Buffer, _gl.GenBuffer());
        _gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, onDevice.Indices.Name);
        onDevice.IndexType = isShort ? DrawElementsType.UnsignedShort : DrawElementsType.UnsignedInt;
        Span<int> all = _indexScratch.AsSpan(0, at);
        Span<byte> bytes = System.Runtime.InteropServices.MemoryMarshal.AsBytes(all);
        if (isShort)
        {
            // Convert in place: a short never overwrites an int that is still to be converted.
            Span<ushort> narrow = System.Runtime.InteropServices.MemoryMarshal.Cast<int, ushort>(all);
            for (int i = 0; i < at; i++)
                narrow[i] = (ushort)all[i];
            bytes = bytes[..(at * sizeof(ushort))];
        }
        Fill(BufferTargetARB.ElementArrayBuffer, bytes, ref onDevice.Sizes[8], mesh.IsDynamic);
    }

    /// <summary>Uploads the content of a buffer. Reuses the buffer's memory if the size matches and the mesh isn't dynamic.</summary>
    private void Fill(BufferTargetARB target, ReadOnlySpan<byte> bytes, ref long size, bool isDynamic)
    {
        fixed (byte* start = bytes)
        {
            // Dynamic meshes get new storage each time, so the driver needn't wait for draws that
            // still read the old content.
            if (bytes.Length == size && !isDynamic)
                _gl.BufferSubData(target, 0, (nuint)bytes.Length, start);
            else
                _gl.BufferData(target, (nuint)bytes.Length, start, isDynamic ? BufferUsageARB.StreamDraw : BufferUsageARB.StaticDraw);
        }
        size = bytes.Length;
    }

    /// <summary>
    /// Quads fall under the default, because SendIndices has already split them into triangles.
    /// </summary>
    private static PrimitiveType KindOf(MeshTopology topology) =>
        topology switch
        {
            MeshTopology.Lines => PrimitiveType.Lines,
            MeshTopology.LineStrip => PrimitiveType.LineStrip,
            MeshTopology.Points => PrimitiveType.Points,
            _ => PrimitiveType.Triangles,
        };
}
