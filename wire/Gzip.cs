using System.Buffers.Binary;
using System.IO.Compression;

namespace Zorvik.Common;

/// <summary>Compresses and decompresses whole byte arrays in the gzip format.</summary>
public static class Gzip
{
    /// <summary>The default limit for decompressed data. Nothing that the game receives or stores is larger.</summary>
    public const int MaxBytes = 256 * 1024 * 1024;

    private const int PieceSize = 64 * 1024;
    private const int HeaderAndTrailer = 18;

    // The platform's stream writes nothing at all for empty content.
    private static readonly byte[] _empty = [0x1F, 0x8B, 8, 0, 0, 0, 0, 0, 0, 0xFF, 3, 0, 0, 0, 0, 0, 0, 0, 0, 0];

    public static byte[] Compress(ReadOnlySpan<byte> content)
    {
        if (content.IsEmpty)
            return [.. _empty];
        using var packed = new MemoryStream();
        using (var gzip = new GZipStream(packed, CompressionLevel.Optimal))
            gzip.Write(content);
        return packed.ToArray();
    }

    /// <summary>Decompresses data. Throws <see cref="InvalidDataException"/> if the data is invalid, incomplete or too long.</summary>
    public static byte[] Decompress(byte[] packed, int mostBytes = MaxBytes)
    {
        if (packed.Length < HeaderAndTrailer)
            throw new InvalidDataException("This isn't gzip data");
        using var gzip = new GZipStream(new MemoryStream(packed), CompressionMode.Decompress);
        using var content = new MemoryStream();
        byte[] piece = new byte[PieceSize];
        int read;
        while ((read = gzip.Read(piece)) > 0)
        {
            if (content.Length + read > mostBytes)
                throw new InvalidDataException($"The gzip data is longer than {mostBytes} bytes when unpacked");
            content.Write(piece, 0, read);
        }
        if (!EndsWithLength(packed, content.Length))
            throw new InvalidDataException("The gzip data is incomplete");
        return content.ToArray();
    }

    /// <summary>
    /// Returns whether the data ends with the length of its decompressed content. Detects incomplete data, which the platform's stream doesn't
    /// notice. A line break may follow the length.
    /// </summary>
    private static bool EndsWithLength(byte[] packed, long length)
    {
        Span<byte> written = stackalloc byte[sizeof(uint)];
        BinaryPrimitives.WriteUInt32LittleEndian(written, (uint)length);
        return packed.AsSpan(packed.Length - sizeof(uint) - 2).IndexOf(written) >= 0;
    }
}
