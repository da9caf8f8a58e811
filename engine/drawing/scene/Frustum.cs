namespace Engine;

/// <summary>The six planes of a view frustum: left, right, bottom, top, near, far, facing inwards.</summary>
public static class Frustum
{
    public static void Extract(in Matrix4x4 clip, Span<Plane> planes)
    {
        Vector4 w = clip.GetRow(3);
        for (int axis = 0; axis < 3; axis++)
        {
            Vector4 row = clip.GetRow(axis);
            planes[axis * 2] = Normalized(w + row);
            planes[axis * 2 + 1] = Normalized(w - row);
        }
    }

    /// <summary>Returns whether a box may be visible: false only if the whole box is behind one of the planes.</summary>
    public static bool Intersects(ReadOnlySpan<Plane> planes, in Bounds bounds)
    {
        foreach (ref readonly Plane plane in planes)
            if (plane.GetDistanceToPoint(bounds.Center) < -GetExtent(bounds.Extents, plane.Normal))
                return false;
        return true;
    }

    /// <summary>Returns how far a box extends from its centre along a direction.</summary>
    internal static float GetExtent(Vector3 extents, Vector3 direction) =>
        MathF.Abs(direction.X) * extents.X + MathF.Abs(direction.Y) * extents.Y + MathF.Abs(direction.Z) * extents.Z;

    private static Plane Normalized(Vector4 plane)
    {
        float length = ((Vector3)plane).Length;
        return new Plane((Vector3)plane / length, plane.W / length);
    }
}
