namespace Zorvik.TrackCommon;

// Areas on a lightmap.
public static partial class RuntimeLightmapTools
{
    /// <summary>Returns the scale of a matrix. The result is inexact if the matrix rotates and also scales unevenly.</summary>
    public static Vector3 GetScale(in Matrix4x4 matrix)
    {
        return new Vector3(Length(matrix.GetRow(0)), Length(matrix.GetRow(1)), Length(matrix.GetRow(2)));

        static float Length(Vector4 row) => new Vector3(row.X, row.Y, row.Z).Length;
    }

    public static float Max(Vector3 vector) => MathF.Max(vector.X, MathF.Max(vector.Y, vector.Z));

    /// <summary>Returns the bounds of all points. The size is 0 if there are none.</summary>
    public static Rect GetBounds(ReadOnlySpan<Vector2> points)
    {
        if (points.IsEmpty)
            return default;
        Vector2 low = points[0];
        Vector2 high = low;
        foreach (Vector2 point in points)
        {
            low = Vector2.Min(low, point);
            high = Vector2.Max(high, point);
        }
        return new Rect(low, high - low);
    }

    public static Rect Multiply(Rect rect, float ratio) => new(rect.X * ratio, rect.Y * ratio, rect.Width * ratio, rect.Height * ratio);

    public static Rect Encapsulate(Rect rect1, Rect rect2) =>
        Rect.FromMinMax(
            MathF.Min(rect1.XMin, rect2.XMin),
            MathF.Min(rect1.YMin, rect2.YMin),
            MathF.Max(rect1.XMax, rect2.XMax),
            MathF.Max(rect1.YMax, rect2.YMax)
        );
}
