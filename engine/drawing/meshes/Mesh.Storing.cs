/*
 * Stores a mesh as binary data and restores it. The order is signature, vertex count, channels,
 * sub-meshes, bounds and, if present, bone weights and bind poses. Nothing in the data names these
 * sections, so WritePayload and ReadPayload must change together. Reading cuts each value off the
 * front of a span, and throws a FormatException if the data ends early or an index is out of
 * range.
 */
using System.Runtime.InteropServices;

namespace Engine;

public sealed partial class Mesh : IPayload
{
    private const uint FileSignature = 0x4853454D; // "MESH"

    string IPayload.PayloadKind => "mesh";

    void IPayload.WritePayload(Stream target)
    {
        // The stream belongs to the caller, so disposing the writer must leave it open.
        using var writer = new BinaryWriter(target, System.Text.Encoding.UTF8, leaveOpen: true);
        writer.Write(FileSignature);
        writer.Write(VertexCount);
        foreach (MeshChannel channel in _channels)
        {
            // A stride of 0 marks an empty channel. No byte count is stored, because the reader
            // multiplies the stride by the vertex count.
            writer.Write(channel.Count > 0 ? channel.Stride : 0);
            writer.Write(channel.Bytes);
        }
        writer.Write(_parts.Count);
        foreach (SubMesh part in _parts)
        {
            writer.Write((int)part.Topology);
            writer.Write(part.Count);
            writer.Write(MemoryMarshal.AsBytes(part.Indices.AsSpan(0, part.Count)));
        }
        writer.Write(MemoryMarshal.AsBytes(new ReadOnlySpan<Bounds>(in _bounds)));
        // The reader recognises a mesh without bones by the data ending after the bounds, so the
        // bones must remain the last section.
        if (_boneWeights.Length == 0)
            return;
        writer.Write(MemoryMarshal.AsBytes<BoneWeight>(_boneWeights));
        writer.Write(MemoryMarshal.AsBytes<Matrix4x4>(_bindPoses));
    }

    void IPayload.ReadPayload(byte[] content)
    {
        ReadOnlySpan<byte> rest = content;
        if (Take<uint>(ref rest) != FileSignature)
            throw new FormatException("it isn't a mesh");
        int vertices = Take<int>(ref rest);
        foreach (MeshChannel channel in _channels)
        {
            int stride = Take<int>(ref rest);
            // Multiplied as long, because a stride of 16 and 200 million vertices already exceed
            // the range of int; TakeBytes then compares the true size with what is left.
            if (stride > 0)
                channel.Write(TakeBytes(ref rest, (long)stride * vertices), stride);
            else
                channel.Clear();
        }
        VertexCount = vertices;
        _parts.Clear();
        int parts = Take<int>(ref rest);
        for (int i = 0; i < parts; i++)
        {
            var topology = (MeshTopology)Take<int>(ref rest);
            ReadOnlySpan<int> indices = MemoryMarshal.Cast<byte, int>(TakeBytes(ref rest, (long)Take<int>(ref rest) * sizeof(int)));
            foreach (int index in indices)
                if ((uint)index >= (uint)vertices)
                    throw new FormatException("an index is out of range");
            var part = new SubMesh();
            part.Set(indices, topology);
            _parts.Add(part);
        }
        IndexVersion++;
        Bounds = Take<Bounds>(ref rest);
        _boneWeights = [];
        _bindPoses = [];
        if (rest.Length > 0)
        {
            _boneWeights = [.. MemoryMarshal.Cast<byte, BoneWeight>(TakeBytes(ref rest, (long)vertices * Marshal.SizeOf<BoneWeight>()))];
            // The bind poses have no count of their own and take all remaining bytes.
            _bindPoses = [.. MemoryMarshal.Cast<byte, Matrix4x4>(rest)];
        }

        static T Take<T>(ref ReadOnlySpan<byte> rest)
            where T : unmanaged
        {
            return MemoryMarshal.Read<T>(TakeBytes(ref rest, System.Runtime.CompilerServices.Unsafe.SizeOf<T>()));
        }

        static ReadOnlySpan<byte> TakeBytes(ref ReadOnlySpan<byte> rest, long count)
        {
            // Also catches negative counts from the data. After this check the count fits into an
            // int, so the casts below lose nothing.
            if (count < 0 || count > rest.Length)
                throw new FormatException("the mesh ends too early");
            ReadOnlySpan<byte> taken = rest[..(int)count];
            rest = rest[(int)count..];
            return taken;
        }
    }

    /// <summary>
    /// Shares the arrays with the source, like Copy, instead of duplicating them.
    /// </summary>
    void IPayload.CopyPayload(EngineObject original) => CopyFrom((Mesh)original);

    void IPayload.BecomeStandIn() => CopyFrom(Shapes.Box());
}
