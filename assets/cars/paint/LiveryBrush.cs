using SkiaSharp;

namespace Zorvik.Assets.Cars.Paint;

/// <summary>
/// Draws one view of a livery in its three colours. Positions are in metres: x points to the nose, y up from the road. In the view from above, y
/// points to the car's right side. On most cars, only the nose shows the view from above.
/// </summary>
internal sealed class LiveryBrush(SKCanvas canvas, LiverySheet.View view)
{
    /// <summary>
    /// The colours that mark the livery's three paint slots in the mask texture. On the car, each is replaced by the paint of its slot.
    /// </summary>
    private static readonly Color[] _slots = [Color.Red, Color.Green, Color.Blue];

    public bool IsFromAbove => view == LiverySheet.View.Top;

    /// <summary>Draws a team's pattern in the three colours.</summary>
    public void Pattern(LiveryPattern pattern) => LiverySheet.Draw(canvas, new Livery("", _slots[0], _slots[1], _slots[2], pattern), view);

    public void Cover(int slot) => Area(slot, (-4f, -2f), (4f, -2f), (4f, 2f), (-4f, 2f));

    public void Area(int slot, params ReadOnlySpan<(float X, float Y)> corners) => LiverySheet.Fill(canvas, _slots[slot], corners);

    public void Disc(int slot, float x, float y, float radius)
    {
        using SKPaint paint = Picture.Fill(_slots[slot]);
        canvas.DrawCircle(x, y, radius, paint);
    }

    /// <summary>Draws a line with a width in metres.</summary>
    public void Line(int slot, float width, params ReadOnlySpan<(float X, float Y)> points)
    {
        using SKPaint pen = Picture.Stroke(_slots[slot], width);
        for (int i = 0; i + 1 < points.Length; i++)
            canvas.DrawLine(points[i].X, points[i].Y, points[i + 1].X, points[i + 1].Y, pen);
    }

    /// <summary>Draws a slanted band from the bottom to the top of the car. Its top is further back.</summary>
    public void Slash(int slot, float from, float width, float lean = 0.75f) =>
        Area(
            slot,
            (from, 0f),
            (from + width, 0f),
            (from + width - lean * LiverySheet.Height, LiverySheet.Height),
            (from - lean * LiverySheet.Height, LiverySheet.Height)
        );

    /// <summary>Draws a gradient between two colours along the car.</summary>
    public void Fade(int slot, int into, float from, float to)
    {
        using SKPaint paint = Picture.Fill(Color.White);
        using SKShader shade = SKShader.CreateLinearGradient(
            new SKPoint(from, 0f),
            new SKPoint(to, 0f),
            [_slots[slot].ToSkia(), _slots[into].ToSkia()],
            SKShaderTileMode.Clamp
        );
        paint.Shader = shade;
        canvas.DrawRect(from, -2f, to - from, 4f, paint);
    }

    /// <summary>Darkens the existing drawing within an outline.</summary>
    /// <param name="light">Remaining brightness.</param>
    public void Shade(float light, params ReadOnlySpan<(float X, float Y)> corners)
    {
        using var outline = new SKPathBuilder();
        outline.MoveTo(corners[0].X, corners[0].Y);
        foreach ((float x, float y) in corners[1..])
            outline.LineTo(x, y);
        outline.Close();
        using SKPath path = outline.Detach();
        // The mask's alpha channel contains the brightness.
        using SKPaint paint = Picture.Fill(Color.White.WithAlpha(1f - light));
        paint.BlendMode = SKBlendMode.DstOut;
        canvas.DrawPath(path, paint);
    }
}
