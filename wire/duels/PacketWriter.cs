/*
 * Appends fields to one growing array: Reset starts a packet, Take reserves its next bytes, and
 * Written views the result.
 */
using System.Buffers.Binary;

namespace Zorvik.Network;

/// <summary>Builds packets in a buffer that is reused.</summary>
internal sealed class PacketWriter
{
    private byte[] _buffer = new byte[256];
    private int _length;

    public ReadOnlySpan<byte> Written => _buffer.AsSpan(0, _length);

    public void Reset() => _length = 0;

    /// <summary>
    /// Fill the span before the next call, which may move the buffer; it can hold old bytes.
    /// </summary>
    public Span<byte> Take(int length)
    {
        if (_buffer.Length < _length + length)
            Array.Resize(ref _buffer, Math.Max(_buffer.Length * 2, _length + length));
        Span<byte> taken = _buffer.AsSpan(_length, length);
        _length += length;
        return taken;
    }

    public void WriteInt(int value) => BinaryPrimitives.WriteInt32LittleEndian(Take(sizeof(int)), value);
}
