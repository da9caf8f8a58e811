using SkiaSharp;

namespace Zorvik.Assets;

/// <summary>Images drawn by code. On a canvas, the origin is at the top left. In a texture, it is at the bottom left.</summary>
public static class Picture
{
    public static Texture Draw(string name, int width, int height, Action<SKCanvas> draw)
    {
        using SKBitmap image = Paint(width, height, draw);
        var texture = new Texture(1, 1) { Name = name };
        texture.LoadBitmap(image);
        return texture;
    }

    /// <summary>Creates an image by calculating the colour of each pixel.</summary>
    /// <param name="colorAt">Returns the colour at a position, with x and y from 0 to 1. The origin is at the bottom left.</param>
    public static Texture Compute(string name, int width, int height, Func<float, float, Color> colorAt)
    {
        var pixels = new Color32[width * height];
        Parallel.For(0, height, y =>
        {
            for (int x = 0; x < width; x++)
                pixels[y * width + x] = colorAt((x + 0.5f) / width, (y + 0.5f) / height);
        });
        var texture = new Texture(width, height) { Name = name };
        texture.SetPixels(pixels);
        return texture;
    }

    public static SKColor ToSkia(this Color color)
    {
        Color32 bytes = color;
        return new SKColor(bytes.R, bytes.G, bytes.B, bytes.A);
    }

    /// <summary>Creates a brush for filled shapes with smooth edges.</summary>
    public static SKPaint Fill(Color color) => new() { Color = color.ToSkia(), IsAntialias = true };

    public static SKPaint Stroke(Color color, float width) =>
        new()
        {
            Color = color.ToSkia(),
            IsAntialias = true,
            Style = SKPaintStyle.Stroke,
            StrokeWidth = width,
            StrokeCap = SKStrokeCap.Round,
            StrokeJoin = SKStrokeJoin.Round,
        };

    internal static SKBitmap Paint(int width, int height, Action<SKCanvas> draw)
    {
        // Skia only blends premultiplied colours, but textures aren't premultiplied.
        using var surface = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using (var canvas = new SKCanvas(surface))
        {
            canvas.Clear(SKColors.Transparent);
            draw(canvas);
        }
        var image = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        using SKPixmap pixels = surface.PeekPixels();
        if (!pixels.ReadPixels(image.Info, image.GetPixels(), image.RowBytes))
            throw new InvalidOperationException("The picture can't be converted");
        return image;
    }
}
