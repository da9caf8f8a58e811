using System.Runtime.InteropServices;
using SkiaSharp;

namespace Engine;

public partial class Texture
{
    private static Texture? _white;
    private static Texture? _black;
    private static Texture? _clear;
    private static Texture? _missing;

    public static Texture White => _white ??= Plain("White", Color.White);
    public static Texture Black => _black ??= Plain("Black", Color.Black);
    public static Texture Transparent => _clear ??= Plain("Transparent", Color.Clear);

    /// <summary>A conspicuous replacement for missing textures.</summary>
    public static Texture Missing => _missing ??= Plain("Missing", Color.Magenta);

    /// <summary>Creates a texture from the content of a PNG or JPEG file. If it is damaged, logs an error and returns a magenta texture.</summary>
    public static Texture FromImage(ReadOnlySpan<byte> file, string name, bool mipMaps = true)
    {
        var texture = new Texture(1, 1, TextureFormat.Rgba8, mipMaps) { Name = name };
        texture.ReadImage(file);
        return texture;
    }

    /// <summary>Loads an image into the texture. If the image is invalid, returns false and turns the texture magenta.</summary>
    public bool ReadImage(ReadOnlySpan<byte> file)
    {
        using SKData data = SKData.CreateCopy(file);
        using SKBitmap? image = Decode(data);
        if (image is null)
        {
            Log.Error($"The image {Name} can't be read", this);
            Resize(1, 1);
            SetPixel(0, 0, Color.Magenta);
            return false;
        }
        LoadBitmap(image);
        return true;
    }

    /// <summary>Reads an image from an untrusted source. Returns null if it is invalid or exceeds the maximum width or height.</summary>
    public static Texture? TryRead(ReadOnlySpan<byte> file, int longestSide)
    {
        using SKData data = SKData.CreateCopy(file);
        using SKCodec? codec = SKCodec.Create(data);
        if (codec is null || Math.Max(codec.Info.Width, codec.Info.Height) > longestSide)
            return null;
        using SKBitmap? image = Decode(codec);
        if (image is null)
            return null;
        var texture = new Texture(1, 1);
        texture.LoadBitmap(image);
        return texture;
    }

    /// <summary>Copies the pixels of a bitmap.</summary>
    internal void LoadBitmap(SKBitmap image)
    {
        Resize(image.Width, image.Height);
        Bytes = FlipRows(image);
    }

    /// <summary>Returns the texture as a PNG file.</summary>
    /// <param name="isOpaque">Drops the alpha channel.</param>
    public byte[] EncodePng(bool isOpaque = false) => Encode(SKEncodedImageFormat.Png, 100, isOpaque);

    public byte[] EncodeJpeg(int quality = 90) => Encode(SKEncodedImageFormat.Jpeg, quality, isOpaque: false);

    private byte[] Encode(SKEncodedImageFormat format, int quality, bool isOpaque)
    {
        Color32[] pixels = GetPixels32();
        if (pixels.Length == 0)
            return [];
        using var image = new SKBitmap(
            new SKImageInfo(Width, Height, SKColorType.Rgba8888, isOpaque ? SKAlphaType.Opaque : SKAlphaType.Unpremul)
        );
        Span<byte> target = image.GetPixelSpan();
        ReadOnlySpan<byte> source = MemoryMarshal.AsBytes(pixels.AsSpan());
        int row = Width * 4;
        for (int y = 0; y < Height; y++)
            source.Slice((Height - 1 - y) * row, row).CopyTo(target[(y * image.RowBytes)..]);
        using SKData data = image.Encode(format, quality);
        return data.ToArray();
    }

    private static SKBitmap? Decode(SKData data)
    {
        using SKCodec? codec = SKCodec.Create(data);
        return codec is null ? null : Decode(codec);
    }

    private static SKBitmap? Decode(SKCodec codec)
    {
        var image = new SKBitmap(new SKImageInfo(codec.Info.Width, codec.Info.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        if (codec.GetPixels(image.Info, image.GetPixels()) is SKCodecResult.Success)
            return image;
        image.Dispose();
        return null;
    }

    /// <summary>Returns the image's rows from bottom to top.</summary>
    private static byte[] FlipRows(SKBitmap image)
    {
        ReadOnlySpan<byte> pixels = image.GetPixelSpan();
        int row = image.Width * 4;
        byte[] turned = GC.AllocateUninitializedArray<byte>(row * image.Height);
        for (int y = 0; y < image.Height; y++)
            pixels.Slice(y * image.RowBytes, row).CopyTo(turned.AsSpan((image.Height - 1 - y) * row));
        return turned;
    }

    private static Texture Plain(string name, Color color)
    {
        var texture = new Texture(1, 1) { Name = name };
        texture.SetPixel(0, 0, color);
        texture.MarkAsStoredAsset();
        return texture;
    }
}
