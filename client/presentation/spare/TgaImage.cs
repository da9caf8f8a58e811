/*
 * Decodes a TGA file held in memory into a texture. Read checks the header, then takes pixels from
 * the remaining bytes in file order, and PlaceOf turns each running index into a place in the
 * pixel array. Take hands out the next bytes and throws when too few are left, so a truncated file
 * never yields a partial texture.
 */
using System.Buffers.Binary;

/// <summary>Reads true-colour TGA images, compressed or not.</summary>
public static class TgaImage
{
    private const int HeaderLength = 18;
    private const int UncompressedTrueColor = 2;
    private const int CompressedTrueColor = 10;
    private const int MaxSide = 16384;
    private const byte StartsAtTop = 0x20;
    private const byte StartsAtRight = 0x10;

    /// <exception cref="InvalidDataException">The image is damaged or has another format.</exception>
    public static Texture Read(ReadOnlySpan<byte> file, string name)
    {
        if (file.Length < HeaderLength)
            throw new InvalidDataException($"{name} is not an image");
        // Byte 1 must be 0, which rules out files with a colour map. The size limit keeps width *
        // height within an int: 16384 * 16384 is 268435456.
        int kind = file[2];
        int bytes = file[16] / 8;
        int width = BinaryPrimitives.ReadUInt16LittleEndian(file[12..]);
        int height = BinaryPrimitives.ReadUInt16LittleEndian(file[14..]);
        if (
            kind is not (UncompressedTrueColor or CompressedTrueColor)
            || file[1] != 0
            || file[16] is not (24 or 32)
            || width is 0 or > MaxSide
            || height is 0 or > MaxSide
        )
            throw new InvalidDataException($"{name} has an unsupported image format");
        bool fromTop = (file[17] & StartsAtTop) != 0;
        bool fromRight = (file[17] & StartsAtRight) != 0;
        // Byte 0 is the length of an optional text after the header. The minimum keeps the slice
        // within the file, so a file that is cut off there fails in Take.
        ReadOnlySpan<byte> content = file[Math.Min(file.Length, HeaderLength + file[0])..];
        var pixels = new Color32[width * height];
        int i = 0;
        while (i < pixels.Length)
        {
            // The first byte of a packet holds its length. If the highest bit is set, the packet repeats one colour.
            int packet = kind == CompressedTrueColor ? Take(ref content, 1)[0] : -1;
            // An uncompressed image counts as one packet with all the pixels. In a compressed one,
            // byte 131 means a run of (131 & 127) + 1 = 4 pixels, and byte 3 means 4 separate
            // pixels. A packet that is longer than the rest of the image is cut.
            int count = Math.Min(packet < 0 ? pixels.Length : (packet & 127) + 1, pixels.Length - i);
            bool isRun = packet > 127;
            Color32 color = default;
            for (int pixel = 0; pixel < count; pixel++)
            {
                if (pixel == 0 || !isRun)
                {
                    ReadOnlySpan<byte> part = Take(ref content, bytes);
                    // The file stores blue, green, red and then alpha. Images with 24 bits become
                    // opaque.
                    color = new Color32(part[2], part[1], part[0], bytes == 4 ? part[3] : (byte)255);
                }
                pixels[PlaceOf(i++)] = color;
            }
        }
        var picture = new Texture(width, height) { Name = name };
        picture.SetPixels(pixels);
        return picture;

        // Row 0 of the pixel array is the bottom one. In an image 4 wide and 3 high, index 1 goes
        // to place 1, or to 2 * 4 + 1 = 9 if the file starts at the top.
        int PlaceOf(int index)
        {
            (int row, int column) = Math.DivRem(index, width);
            return (fromTop ? height - 1 - row : row) * width + (fromRight ? width - 1 - column : column);
        }

        ReadOnlySpan<byte> Take(ref ReadOnlySpan<byte> rest, int length)
        {
            if (rest.Length < length)
                throw new InvalidDataException($"{name} is incomplete");
            ReadOnlySpan<byte> part = rest[..length];
            rest = rest[length..];
            return part;
        }
    }
}
