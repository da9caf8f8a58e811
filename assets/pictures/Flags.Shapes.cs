using SkiaSharp;

namespace Zorvik.Assets;

// The parts of flags.
internal static partial class Flags
{
    private static Color ToColor(int rgb) => new Color32((byte)(rgb >> 16), (byte)(rgb >> 8), (byte)rgb, byte.MaxValue);

    private static void Fill(SKCanvas flag, int color) => DrawBox(flag, color, 0f, 0f, Width, Height);

    private static void DrawBox(SKCanvas flag, int color, float left, float top, float width, float height)
    {
        using SKPaint paint = Picture.Fill(ToColor(color));
        flag.DrawRect(left, top, width, height, paint);
    }

    private static void DrawRows(SKCanvas flag, params ReadOnlySpan<int> colors)
    {
        // Each band reaches down to the bottom edge, so that no gap is visible.
        for (int i = 0; i < colors.Length; i++)
            DrawBox(flag, colors[i], 0f, (float)Height * i / colors.Length, Width, Height);
    }

    private static void DrawColumns(SKCanvas flag, params ReadOnlySpan<int> colors)
    {
        for (int i = 0; i < colors.Length; i++)
            DrawBox(flag, colors[i], (float)Width * i / colors.Length, 0f, Width, Height);
    }

    /// <summary>Draws a Nordic cross, optionally with another one inside.</summary>
    private static void DrawCross(SKCanvas flag, int ground, int color, int? inner = null)
    {
        Fill(flag, ground);
        Bars(color, inner is null ? 12f : 16f);
        if (inner is { } second)
            Bars(second, 8f);

        void Bars(int bar, float width)
        {
            DrawBox(flag, bar, 34f - width / 2f, 0f, width, Height);
            DrawBox(flag, bar, 0f, MiddleY - width / 2f, Width, width);
        }
    }

    private static void DrawDisc(SKCanvas flag, float x, float y, float radius, int color)
    {
        using SKPaint paint = Picture.Fill(ToColor(color));
        flag.DrawCircle(x, y, radius, paint);
    }

    private static void DrawShape(SKCanvas flag, int color, params ReadOnlySpan<(float X, float Y)> corners)
    {
        using SKPaint paint = Picture.Fill(ToColor(color));
        Draw(flag, corners, paint);
    }

    private static void DrawRing(SKCanvas flag, int color, float width, params ReadOnlySpan<(float X, float Y)> corners)
    {
        using SKPaint paint = Picture.Stroke(ToColor(color), width);
        Draw(flag, corners, paint);
    }

    private static void Draw(SKCanvas flag, ReadOnlySpan<(float X, float Y)> corners, SKPaint paint)
    {
        using var outline = new SKPathBuilder();
        outline.MoveTo(corners[0].X, corners[0].Y);
        foreach ((float x, float y) in corners[1..])
            outline.LineTo(x, y);
        outline.Close();
        using SKPath path = outline.Detach();
        flag.DrawPath(path, paint);
    }

    private static void DrawStars(SKCanvas flag, int color, params ReadOnlySpan<(float X, float Y, float Radius)> stars)
    {
        const int Points = 5;
        const float InnerRadius = 0.4f;
        Span<(float, float)> corners = stackalloc (float, float)[Points * 2];
        foreach ((float x, float y, float radius) in stars)
        {
            for (int i = 0; i < corners.Length; i++)
            {
                float length = i % 2 == 0 ? radius : radius * InnerRadius;
                (float sine, float cosine) = MathF.SinCos(i * MathF.PI / Points);
                corners[i] = (x + sine * length, y - cosine * length);
            }
            DrawShape(flag, color, corners);
        }
    }

    private static void DrawUnion(SKCanvas flag)
    {
        Fill(flag, Navy);
        using SKPaint white = Picture.Stroke(Color.White, 13f);
        using SKPaint red = Picture.Stroke(ToColor(0xC8102E), 5f);
        foreach (SKPaint pen in new[] { white, red })
        {
            flag.DrawLine(0f, 0f, Width, Height, pen);
            flag.DrawLine(0f, Height, Width, 0f, pen);
        }
        foreach ((int color, float width) in new[] { (White, 21f), (0xC8102E, 12f) })
        {
            DrawBox(flag, color, MiddleX - width / 2f, 0f, width, Height);
            DrawBox(flag, color, 0f, MiddleY - width / 2f, Width, width);
        }
    }

    private static void UnionInCorner(SKCanvas flag)
    {
        using var restore = new SKAutoCanvasRestore(flag);
        flag.ClipRect(SKRect.Create(MiddleX, MiddleY));
        flag.Scale(0.5f);
        DrawUnion(flag);
    }
}
