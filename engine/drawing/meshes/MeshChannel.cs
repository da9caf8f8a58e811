using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>The vertex channels. The values are also the attribute locations of the shaders.</summary>
internal enum Channel
{
    Position,
    Normal,
    Tangent,
    Color,
    Uv0,
    Uv1,
    Uv2,
    Uv3,
}

/// <summary>One channel of a mesh: a packed array that several meshes can share until one of them writes.</summary>
internal sealed class MeshChannel
{
    private byte[] _data = [];
    private bool _isShared;

    /// <summary>Number of vertices with a value; 0 if the mesh lacks the channel.</summary>
    public int Count { get; private set; }

    /// <summary>Bytes per vertex.</summary>
    public int Stride { get; private set; }

    /// <summary>Incremented with every change, so that the graphics device notices when its copy is out of date.</summary>
    public int Version { get; private set; }

    public ReadOnlySpan<byte> Bytes => _data.AsSpan(0, Count * Stride);

    public ReadOnlySpan<T> Read<T>()
        where T : unmanaged
    {
        return MemoryMarshal.Cast<byte, T>(Bytes);
    }

    public void Write<T>(ReadOnlySpan<T> values)
        where T : unmanaged
    {
        Resize(values.Length, Unsafe.SizeOf<T>(), keep: false);
        MemoryMarshal.AsBytes(values).CopyTo(_data);
    }

    /// <summary>Resizes the channel and returns its array. The caller must overwrite all values.</summary>
    public Span<T> Rewrite<T>(int count)
        where T : unmanaged
    {
        Resize(count, Unsafe.SizeOf<T>(), keep: false);
        return MemoryMarshal.Cast<byte, T>(_data.AsSpan(0, Count * Stride));
    }

    public void Write(ReadOnlySpan<byte> bytes, int stride)
    {
        Resize(bytes.Length / stride, stride, keep: false);
        bytes.CopyTo(_data);
    }

    /// <summary>Changes the number of vertices. New ones are zero.</summary>
    public void SetCount(int count)
    {
        if (Count == 0 || Count == count)
            return;
        int before = Count * Stride;
        Resize(count, Stride, keep: true);
        if (count * Stride > before)
            _data.AsSpan(before, count * Stride - before).Clear();
    }

    public void Clear()
    {
        if (Count == 0)
            return;
        Count = 0;
        Version++;
    }

    /// <summary>Releases the memory. The uploaded copy stays valid.</summary>
    public void ReleaseMemory()
    {
        _data = [];
        Count = 0;
    }

    public void Share(MeshChannel other)
    {
        _data = other._data;
        Count = other.Count;
        Stride = other.Stride;
        _isShared = other._isShared = Count > 0;
        Version++;
    }

    private void Resize(int count, int stride, bool keep)
    {
        int size = count * stride;
        if (_isShared || size > _data.Length)
        {
            byte[] old = _data;
            // An array that grows gets spare room, because it will probably grow again.
            _data = new byte[_isShared ? size : Math.Max(size, old.Length * 3 / 2)];
            if (keep)
                old.AsSpan(0, Math.Min(size, Count * Stride)).CopyTo(_data);
            _isShared = false;
        }
        Count = count;
        Stride = stride;
        Version++;
    }
}
