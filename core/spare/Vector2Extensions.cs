namespace Zorvik.Common;

public static class Vector2Extensions
{
    /// <summary>Returns the polar angle of b minus the polar angle of a, in degrees from -360 to 360.</summary>
    public static float GetSignedAngle(this Vector2 a, Vector2 b) => (MathF.Atan2(b.Y, b.X) - MathF.Atan2(a.Y, a.X)) * Maths.ToDegrees;

    public static Vector2 Multiply(this Vector2 vectorA, Vector2 vectorB) => vectorA * vectorB;

    public static Vector2 Divide(this Vector2 vectorA, Vector2 vectorB) => vectorA / vectorB;

    public static Vector2 Rotate(this Vector2 vector, float radian)
    {
        (float sin, float cos) = MathF.SinCos(radian);
        return new Vector2(vector.X * cos - vector.Y * sin, vector.X * sin + vector.Y * cos);
    }

    /// <summary>Projects p onto the infinite line through a and b, and truncates the result to whole units.</summary>
    public static Vector2 GetProjectedPointOnLine(Vector2 a, Vector2 b, Vector2 p)
    {
        Vector2 line = b - a;
        Vector2 way = p - a;
        float lineLength = line.Length;
        float wayLength = way.Length;
        if (wayLength <= 0f || lineLength <= 0f)
            return a;
        float along = wayLength * (Vector2.Dot(line, way) / (wayLength * lineLength));
        return new Vector2((int)(a.X + (double)along * line.X / lineLength), (int)(a.Y + (double)along * line.Y / lineLength));
    }

    public static float GetPointSegmentDistance(Vector2 a, Vector2 b, Vector2 p)
    {
        Vector2 line = b - a;
        if (line is { X: 0f, Y: 0f })
            return (p - a).Length;
        float t = Vector2.Dot(line, p - a) / line.SquareLength;
        return t < 0f ? (p - a).Length
            : t > 1f ? (p - b).Length
            : (p - (a + line * t)).Length;
    }
}
