namespace Zorvik.UI;

/// <summary>
/// Compares and moves rectangles that may have different parents. Code that runs in every frame should pass an array for the corners, to avoid
/// allocations.
/// </summary>
public static class RectTransformExtensions
{
    /// <summary>
    /// Converts the corners of another rectangle to this rectangle's coordinates. Their order is bottom left, top left, top right, bottom right.
    /// </summary>
    public static void GetCornersInLocalSpace(this UiRect rectTransform, UiRect otherTransform, Vector3[] corners)
    {
        otherTransform.GetWorldCorners(corners);
        Matrix4x4 toLocal = rectTransform.WorldToLocal;
        for (int i = 0; i < 4; i++)
            corners[i] = toLocal.MultiplyPoint3x4(corners[i]);
    }

    public static void GetMinMaxFromVector3s(Vector3[] vectors, out Vector3 minVector, out Vector3 maxVector)
    {
        minVector = maxVector = vectors[0];
        foreach (Vector3 vector in vectors)
        {
            minVector = Vector3.Min(minVector, vector);
            maxVector = Vector3.Max(maxVector, vector);
        }
    }

    /// <summary>Returns whether two rectangles overlap. False if they only touch.</summary>
    public static bool Overlaps(this UiRect rectTransform, UiRect otherTransform, Vector3[]? corners = null) =>
        rectTransform.Rect.Overlaps(rectTransform.BoundsOf(otherTransform, corners));

    /// <summary>Returns whether this rectangle contains another one. Also true if the borders touch.</summary>
    public static bool Contains(this UiRect rectTransform, UiRect otherTransform, Vector3[]? corners = null)
    {
        Rect own = rectTransform.Rect;
        Rect other = rectTransform.BoundsOf(otherTransform, corners);
        return other.XMin >= own.XMin && other.XMax <= own.XMax && other.YMin >= own.YMin && other.YMax <= own.YMax;
    }

    /// <summary>Moves a rectangle into a container. Does nothing if the rectangle is already inside.</summary>
    public static void StayInRect(this UiRect rectTransform, UiRect containerTransform, Vector3[]? corners = null)
    {
        Rect inner = containerTransform.BoundsOf(rectTransform, corners);
        rectTransform.LocalPosition -= new Vector3(
            containerTransform.GetDelta(inner, UiAxis.Horizontal),
            containerTransform.GetDelta(inner, UiAxis.Vertical),
            0f
        );
    }

    public static void StayInRect(this UiRect rectTransform, UiRect containerTransform, UiAxis axis, Vector3[]? corners = null)
    {
        Vector3 correction = Vector3.Zero;
        correction[(int)axis] = containerTransform.GetDelta(containerTransform.BoundsOf(rectTransform, corners), axis);
        rectTransform.LocalPosition -= correction;
    }

    /// <summary>Returns the axis-aligned bounds of another rectangle in this one's coordinates.</summary>
    internal static Rect BoundsOf(this UiRect rectTransform, UiRect otherTransform, Vector3[]? corners = null)
    {
        corners ??= new Vector3[4];
        rectTransform.GetCornersInLocalSpace(otherTransform, corners);
        GetMinMaxFromVector3s(corners, out Vector3 min, out Vector3 max);
        return Rect.FromMinMax(min.X, min.Y, max.X, max.Y);
    }

    /// <summary>Returns how far the inner rectangle extends beyond this rectangle. Negative at the left or bottom edge.</summary>
    /// <param name="inner">In the coordinates of this rectangle.</param>
    internal static float GetDelta(this UiRect rectTransform, Rect inner, UiAxis axis)
    {
        int i = (int)axis;
        Rect own = rectTransform.Rect;
        if (inner.Min[i] < own.Min[i])
            return inner.Min[i] - own.Min[i];
        return MathF.Max(inner.Max[i] - own.Max[i], 0f);
    }
}
