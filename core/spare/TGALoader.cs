/*
 * Decodes a TGA stream into a texture: it skips to the size fields, validates size and depth,
 * reads the pixel block in one go and converts it to colours.
 */
namespace Zorvik.Common;

/// <summary>Reads uncompressed true-colour TGA images without an ID field or colour map.</summary>
public static class TGALoader
{
    private const int SizePosition = 12;

    public static Texture LoadTGA(string fileName)
    {
        using FileStream file = File.OpenRead(fileName);
        return LoadTGA(file);
    }

    /// <summary>Loads an image and closes the stream.</summary>
    public static Texture LoadTGA(Stream stream)
    {
        using var reader = new BinaryReader(stream);
        reader.ReadExactly(stackalloc byte[SizePosition]);
        // Sizes are signed here, so a stored width of 40000 reads as -25536 and is rejected below.
        int width = reader.ReadInt16();
        int height = reader.ReadInt16();
        int depth = reader.ReadByte();
        reader.ReadByte();
        if (depth is not (24 or 32))
            throw new InvalidDataException("TGA texture had non 32/24 bit depth.");
        if (width <= 0 || height <= 0)
            throw new InvalidDataException($"TGA texture had a size of {width} x {height}.");

        // Rows are stored from bottom to top, as in the texture.
        int pixelSize = depth / 8;
        // A size of 32767 x 32767 at 4 bytes exceeds an int; checked makes that throw instead of
        // wrapping.
        int length = checked(width * height * pixelSize);
        byte[] content = reader.ReadBytes(length);
        // ReadBytes returns fewer bytes at the end of the stream instead of throwing.
        if (content.Length < length)
            throw new EndOfStreamException();
        var pixels = new Color32[width * height];
        for (int i = 0, at = 0; i < pixels.Length; i++, at += pixelSize)
        {
            // The file stores blue, green, red and then alpha; 24-bit pixels become opaque.
            pixels[i] = new Color32(content[at + 2], content[at + 1], content[at], pixelSize == 4 ? content[at + 3] : byte.MaxValue);
        }
        var texture = new Texture(width, height);
        texture.SetPixels(pixels);
        return texture;
    }
}
