using SkiaSharp;

namespace Zorvik.Assets;

/// <summary>Draws many small images onto one texture and returns them as sprites, so that a screen full of icons needs only one draw call.</summary>
public sealed class SpriteAtlas(string name, int width = 2048)
{
    // Prevents neighbours from bleeding into each other when the texture is scaled down.
    private const int Gap = 4;

    private sealed record Cell(string Name, int Width, int Height, Vector2 Pivot, Vector4 Border, Action<SKCanvas> Draw);

    private readonly List<Cell> _cells = [];

    public Texture Texture { get; private set; } = null!;

    /// <param name="border">Width in pixels of the edges that keep their size when the sprite is stretched.</param>
    /// <param name="borders">Replaces border if the edges differ: left, bottom, right and top.</param>
    public SpriteAtlas Add(
        string sprite,
        int spriteWidth,
        int spriteHeight,
        Action<SKCanvas> draw,
        Vector2? pivot = null,
        int border = 0,
        Vector4? borders = null
    )
    {
        if (spriteWidth + 2 * Gap > width)
            throw new ArgumentException($"{sprite} is wider than the atlas {name}");
        _cells.Add(
            new Cell(
                sprite,
                spriteWidth,
                spriteHeight,
                pivot ?? new Vector2(0.5f, 0.5f),
                borders ?? new Vector4(border, border, border, border),
                draw
            )
        );
        return this;
    }

    /// <summary>Arranges the images in rows, the tallest first. The sprites are returned in the order in which they were added.</summary>
    public Sprite[] Build()
    {
        var places = new SKPointI[_cells.Count];
        int x = Gap;
        int y = Gap;
        int row = 0;
        foreach (int i in Enumerable.Range(0, _cells.Count).OrderByDescending(i => _cells[i].Height))
        {
            Cell cell = _cells[i];
            if (x + cell.Width + Gap > width)
            {
                x = Gap;
                y = y + row + Gap;
                row = 0;
            }
            places[i] = new SKPointI(x, y);
            x += cell.Width + Gap;
            row = Math.Max(row, cell.Height);
        }
        int height = y + row + Gap;
        Color32[] pixels = Picture
            .Draw(name, width, height, canvas =>
            {
                for (int i = 0; i < _cells.Count; i++)
                {
                    using var restore = new SKAutoCanvasRestore(canvas);
                    canvas.Translate(places[i].X, places[i].Y);
                    canvas.ClipRect(SKRect.Create(_cells[i].Width, _cells[i].Height));
                    _cells[i].Draw(canvas);
                }
            })
            .GetPixels32();
        var sprites = new Sprite[_cells.Count];
        Texture = new Texture(width, height, mipMaps: true)
        {
            Name = name,
            Wrap = WrapMode2D.Clamp,
            Filter = FilterMode.Trilinear,
        };
        for (int i = 0; i < sprites.Length; i++)
        {
            Cell cell = _cells[i];
            var place = new Rect(places[i].X, height - places[i].Y - cell.Height, cell.Width, cell.Height);
            FillTransparentPixels(pixels, place);
            sprites[i] = new Sprite(Texture, place, cell.Pivot, border: cell.Border) { Name = cell.Name };
        }
        Texture.SetPixels(pixels);
        return sprites;
    }

    /// <summary>Gives transparent pixels the image's mean colour. Otherwise soft edges would darken when the image is scaled down.</summary>
    private void FillTransparentPixels(Color32[] pixels, Rect place)
    {
        long red = 0;
        long green = 0;
        long blue = 0;
        long weight = 0;
        for (int y = (int)place.YMin; y < place.YMax; y++)
        {
            foreach (Color32 pixel in pixels.AsSpan(y * width + (int)place.XMin, (int)place.Width))
            {
                red += pixel.R * pixel.A;
                green += pixel.G * pixel.A;
                blue += pixel.B * pixel.A;
                weight += pixel.A;
            }
        }
        if (weight == 0)
            return;
        var mean = new Color32((byte)(red / weight), (byte)(green / weight), (byte)(blue / weight), 0);
        for (int y = (int)place.YMin - Gap; y < place.YMax + Gap; y++)
        {
            for (int x = (int)place.XMin - Gap; x < place.XMax + Gap; x++)
                if (pixels[y * width + x].A == 0)
                    pixels[y * width + x] = mean;
        }
    }
}
