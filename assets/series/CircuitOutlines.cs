using SkiaSharp;
using Zorvik.Assets.Circuits;

namespace Zorvik.Assets.Series;

/// <summary>The course of each circuit as maps show it.</summary>
internal static class CircuitOutlines
{
    /// <summary>The square that the corners lie in.</summary>
    public const float Size = 100f;

    private static readonly Dictionary<string, (float X, float Y)[]> _corners = new()
    {
        ["Karsholm"] =
        [
            (10, 70), (45, 74), (80, 78), (92, 68), (84, 58), (66, 60), (58, 50), (70, 40), (88, 36), (90, 22), (74, 14), (52, 20),
            (44, 34), (30, 32), (22, 18), (10, 24), (6, 46),
        ],
        ["Valdoro"] =
        [
            (8, 16), (50, 12), (90, 16), (94, 30), (78, 36), (60, 32), (52, 42), (64, 54), (88, 52), (94, 66), (84, 82), (66, 78), (58, 66),
            (44, 68), (40, 84), (22, 86), (16, 70), (28, 56), (26, 42), (10, 36),
        ],
        ["Mirage Flats"] =
        [
            (6, 50), (20, 76), (52, 80), (90, 76), (96, 62), (80, 52), (58, 56), (50, 44), (64, 34), (90, 30), (92, 16), (60, 12), (24, 18),
        ],
        ["Hollow Sound"] =
        [
            (10, 20), (6, 50), (16, 78), (34, 86), (46, 74), (40, 58), (52, 50), (66, 60), (68, 80), (84, 84), (94, 66), (86, 46), (92, 26),
            (76, 14), (58, 24), (44, 14), (28, 12),
        ],
        ["Skarfjall"] =
        [
            (8, 60), (14, 84), (32, 86), (38, 72), (52, 70), (58, 84), (76, 86), (90, 76), (86, 60), (70, 58), (66, 46), (80, 38), (94, 40),
            (94, 22), (78, 14), (62, 22), (52, 12), (36, 14), (34, 28), (46, 38), (40, 50), (24, 46), (14, 40),
        ],
    };

    /// <summary>Points along a real road, in the middle of the square.</summary>
    private static (float X, float Y)[] CornersOf(Road road)
    {
        const int every = 10;
        float left = road.Points.Min(static point => point.Position.X), right = road.Points.Max(static point => point.Position.X);
        float near = road.Points.Min(static point => point.Position.Z), far = road.Points.Max(static point => point.Position.Z);
        float scale = Size / MathF.Max(right - left, far - near);
        return [.. road.Points.Where(static (_, i) => i % every == 0).Select(point => (
            Size * 0.5f + (point.Position.X - (left + right) * 0.5f) * scale, Size * 0.5f + (point.Position.Z - (near + far) * 0.5f) * scale))];
    }

    /// <summary>A smooth line through all corners, scaled to a square of the given size.</summary>
    public static SKPath PathOf(CircuitPlan circuit, float size, float margin = 0f)
    {
        (float X, float Y)[] corners = circuit.Road is { } road ? CornersOf(road) : _corners[circuit.Name];
        using var path = new SKPathBuilder();
        path.MoveTo(At(0));
        for (int i = 0; i < corners.Length; i++)
        {
            SKPoint before = At(i - 1), from = At(i), to = At(i + 1), after = At(i + 2);
            path.CubicTo(from + Sixth(to - before), to - Sixth(after - from), to);
        }
        path.Close();
        return path.Detach();

        SKPoint At(int corner)
        {
            (float x, float y) = corners[(corner + corners.Length) % corners.Length];
            float scale = (size - 2f * margin) / Size;
            return new SKPoint(margin + x * scale, margin + (Size - y) * scale);
        }

        static SKPoint Sixth(SKPoint way) => new(way.X / 6f, way.Y / 6f);
    }
}
