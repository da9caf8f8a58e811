namespace Zorvik.Assets;

/// <summary>Creates and measures closed outlines.</summary>
public static class Outlines
{
    /// <summary>Returns an oval or, with few corners, a polygon within it.</summary>
    public static Vector2[] Round(float radiusX, float radiusY, int corners) =>
        Enumerable
            .Range(0, corners)
            .Select(i =>
            {
                (float sin, float cos) = MathF.SinCos(MathF.Tau * i / corners);
                return new Vector2(cos * radiusX, sin * radiusY);
            })
            .ToArray();

    public static Vector2[] Rectangle(float width, float height, float radius = 0f, int cornerSteps = 4)
    {
        float x = width * 0.5f - radius;
        float y = height * 0.5f - radius;
        if (radius <= 0f)
            return [new(x, -y), new(x, y), new(-x, y), new(-x, -y)];
        var points = new List<Vector2>();
        ReadOnlySpan<(float, float, float)> corners = [(1f, 1f, 0f), (-1f, 1f, 0.25f), (-1f, -1f, 0.5f), (1f, -1f, 0.75f)];
        foreach ((float sideX, float sideY, float from) in corners)
        {
            for (int i = 0; i <= cornerSteps; i++)
            {
                (float sin, float cos) = MathF.SinCos(MathF.Tau * (from + 0.25f * i / cornerSteps));
                points.Add(new Vector2(sideX * x + cos * radius, sideY * y + sin * radius));
            }
        }
        return [.. points];
    }

    /// <summary>Returns the area of an outline, which is positive if the points turn from the x axis towards the y axis.</summary>
    public static float Area(ReadOnlySpan<Vector2> outline)
    {
        float sum = 0f;
        for (int i = 0; i < outline.Length; i++)
            sum += Cross(outline[i], outline[(i + 1) % outline.Length]);
        return sum * 0.5f;
    }

    public static Vector3 NormalOf(ReadOnlySpan<Vector3> outline)
    {
        Vector3 sum = default;
        for (int i = 0; i < outline.Length; i++)
            sum += Vector3.Cross(outline[i] - outline[0], outline[(i + 1) % outline.Length] - outline[0]);
        return sum.Normalized;
    }

    /// <summary>Divides an outline without crossings into triangles with the same winding.</summary>
    public static List<(int A, int B, int C)> Triangles(ReadOnlySpan<Vector2> outline)
    {
        float side = Area(outline) >= 0f ? 1f : -1f;
        var triangles = new List<(int, int, int)>();
        List<int> left = [.. Enumerable.Range(0, outline.Length)];
        int tries = 0;
        for (int i = 0; left.Count > 3 && tries <= left.Count; i++)
        {
            int at = i % left.Count;
            int a = left[(at + left.Count - 1) % left.Count];
            int b = left[at];
            int c = left[(at + 1) % left.Count];
            tries++;
            if (!IsEar(outline, left, a, b, c, side))
                continue;
            triangles.Add((a, b, c));
            left.RemoveAt(at);
            i = at - 1;
            tries = 0;
        }
        if (left.Count == 3)
            triangles.Add((left[0], left[1], left[2]));
        return triangles;
    }

    private static bool IsEar(ReadOnlySpan<Vector2> outline, List<int> left, int a, int b, int c, float side)
    {
        Vector2 pa = outline[a];
        Vector2 pb = outline[b];
        Vector2 pc = outline[c];
        if (Cross(pb - pa, pc - pa) * side <= 0f)
            return false;
        foreach (int other in left)
        {
            if (other == a || other == b || other == c)
                continue;
            Vector2 p = outline[other];
            if (Cross(pb - pa, p - pa) * side >= 0f && Cross(pc - pb, p - pb) * side >= 0f && Cross(pa - pc, p - pc) * side >= 0f)
                return false;
        }
        return true;
    }

    private static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;
}
