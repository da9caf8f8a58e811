using System.Buffers;
using System.Buffers.Binary;
using System.Globalization;
using System.Numerics;
using System.Runtime.InteropServices;
using System.Security.Cryptography;

namespace Engine;

/// <summary>A 128-bit hash that identifies a piece of content. Zero means none.</summary>
public readonly record struct ContentHash(UInt128 Value)
{
    private const int Digits = 32;
    private const int PieceSize = 64 * 1024;

    public bool IsNone => Value == UInt128.Zero;

    public static ContentHash Of(ReadOnlySpan<byte> content)
    {
        Span<byte> full = stackalloc byte[SHA256.HashSizeInBytes];
        SHA256.HashData(content, full);
        return new ContentHash(BinaryPrimitives.ReadUInt128BigEndian(full));
    }

    /// <summary>Hashes a stream to its end.</summary>
    /// <param name="left">Number of bytes that may still be read. Reduced by the stream's length.</param>
    internal static ContentHash Of(Stream content, ref long left)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        byte[] piece = ArrayPool<byte>.Shared.Rent(PieceSize);
        try
        {
            int read;
            while ((read = content.Read(piece)) > 0)
            {
                if ((left -= read) < 0)
                    throw new InvalidDataException("The content is too long");
                hash.AppendData(piece, 0, read);
            }
        }
        finally
        {
            ArrayPool<byte>.Shared.Return(piece);
        }
        return new ContentHash(BinaryPrimitives.ReadUInt128BigEndian(hash.GetHashAndReset()));
    }

    /// <summary>Parses 32 hexadecimal digits; returns default for anything else.</summary>
    public static ContentHash Parse(ReadOnlySpan<char> text) =>
        text.Length == Digits && UInt128.TryParse(text, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out UInt128 value)
            ? new ContentHash(value)
            : default;

    public override string ToString() => Value.ToString("x32", CultureInfo.InvariantCulture);

    /// <summary>Computes the check sum that is verified after a download. Never returns 0, because 0 means unchecked.</summary>
    public static uint CheckSum(ReadOnlySpan<byte> content)
    {
        uint sum = uint.MaxValue;
        ReadOnlySpan<ulong> words = MemoryMarshal.Cast<byte, ulong>(content);
        foreach (ulong word in words)
            sum = BitOperations.Crc32C(sum, word);
        foreach (byte rest in content[(words.Length * sizeof(ulong))..])
            sum = BitOperations.Crc32C(sum, rest);
        return Math.Max(~sum, 1u);
    }
}
