using SkiaSharp;

namespace Zorvik.Assets;

/// <summary>
/// Draws many small pictures onto one texture and hands them out as sprites, so that a screen full of icons is drawn in one go.
/// </summary>
public sealed class SpriteAtlas(string name, int width = 2048)
{
    // Neighbours must not bleed into each other when the sheet is drawn smaller.
    private const int Gap = 4;

    private sealed record Cell(string Name, int Width, int Height, Vector2 Pivot, Action<SKCanvas> Draw);

    private readonly List<Cell> _cells = [];

    public Texture Texture { get; private set; } = null!;

    public SpriteAtlas Add(string sprite, int spriteWidth, int spriteHeight, Action<SKCanvas> draw, Vector2? pivot = null)
    {
        if (spriteWidth + 2 * Gap > width) throw new ArgumentException($"{sprite} is wider than the sheet {name}");
        _cells.Add(new Cell(sprite, spriteWidth, spriteHeight, pivot ?? new Vector2(0.5f, 0.5f), draw));
        return this;
    }

    /// <summary>In rows, the highest first. The sprites come out in the order in which they were added.</summary>
    public Sprite[] Build()
    {
        var places = new SKPointI[_cells.Count];
        int x = Gap, y = Gap, row = 0;
        foreach (int i in Enumerable.Range(0, _cells.Count).OrderByDescending(i => _cells[i].Height))
        {
            Cell cell = _cells[i];
            if (x + cell.Width + Gap > width)
            {
                (x, y, row) = (Gap, y + row + Gap, 0);
            }
            places[i] = new SKPointI(x, y);
            x += cell.Width + Gap;
            row = Math.Max(row, cell.Height);
        }
        int height = y + row + Gap;
        Texture = Picture.Draw(name, width, height, canvas =>
        {
            for (int i = 0; i < _cells.Count; i++)
            {
                using var restore = new SKAutoCanvasRestore(canvas);
                canvas.Translate(places[i].X, places[i].Y);
                canvas.ClipRect(SKRect.Create(_cells[i].Width, _cells[i].Height));
                _cells[i].Draw(canvas);
            }
        });
        Texture.Wrap = WrapMode2D.Clamp;
        return [.. _cells.Select((cell, i) =>
            new Sprite(Texture, new Rect(places[i].X, height - places[i].Y - cell.Height, cell.Width, cell.Height),
                cell.Pivot) { Name = cell.Name })];
    }
}
