namespace Zorvik.UI;

/// <summary>
/// Compares rectangles of the screen, wherever in the tree they lie, and keeps one within another. Who asks in every frame hands over four
/// corners of its own to be filled.
/// </summary>
public static class RectTransformExtensions
{
    /// <summary>Bottom left, top left, top right and bottom right of the other one, as the first one sees them.</summary>
    public static void GetCornersInLocalSpace(this UiRect rectTransform, UiRect otherTransform, Vector3[] corners)
    {
        otherTransform.GetWorldCorners(corners);
        Matrix4x4 toLocal = rectTransform.WorldToLocal;
        for (int i = 0; i < 4; i++) corners[i] = toLocal.MultiplyPoint3x4(corners[i]);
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

    /// <summary>False when they only touch.</summary>
    public static bool Overlaps(this UiRect rectTransform, UiRect otherTransform, Vector3[]? corners = null) =>
        rectTransform.Rect.Overlaps(rectTransform.BoundsOf(otherTransform, corners));

    /// <summary>Also when borders touch.</summary>
    public static bool Contains(this UiRect rectTransform, UiRect otherTransform, Vector3[]? corners = null)
    {
        Rect own = rectTransform.Rect, other = rectTransform.BoundsOf(otherTransform, corners);
        return other.XMin >= own.XMin && other.XMax <= own.XMax && other.YMin >= own.YMin && other.YMax <= own.YMax;
    }

    /// <summary>What is larger than its container is aligned with its left or bottom edge.</summary>
    public static void StayInRect(this UiRect rectTransform, UiRect containerTransform, Vector3[]? corners = null)
    {
        Rect inner = containerTransform.BoundsOf(rectTransform, corners);
        rectTransform.LocalPosition -= new Vector3(
            containerTransform.GetDelta(inner, UiAxis.Horizontal), containerTransform.GetDelta(inner, UiAxis.Vertical), 0f);
    }

    public static void StayInRect(this UiRect rectTransform, UiRect containerTransform, UiAxis axis, Vector3[]? corners = null)
    {
        Vector3 correction = Vector3.Zero;
        correction[(int)axis] = containerTransform.GetDelta(containerTransform.BoundsOf(rectTransform, corners), axis);
        rectTransform.LocalPosition -= correction;
    }

    /// <summary>The upright rectangle around another one, in the own coordinates.</summary>
    internal static Rect BoundsOf(this UiRect rectTransform, UiRect otherTransform, Vector3[]? corners = null)
    {
        corners ??= new Vector3[4];
        rectTransform.GetCornersInLocalSpace(otherTransform, corners);
        GetMinMaxFromVector3s(corners, out Vector3 min, out Vector3 max);
        return Rect.FromMinMax(min.X, min.Y, max.X, max.Y);
    }

    /// <summary>How far something in the own coordinates sticks out: less than 0 at the left or bottom, which counts first.</summary>
    internal static float GetDelta(this UiRect rectTransform, Rect inner, UiAxis axis)
    {
        int i = (int)axis;
        Rect own = rectTransform.Rect;
        if (inner.Min[i] < own.Min[i]) return inner.Min[i] - own.Min[i];
        return MathF.Max(inner.Max[i] - own.Max[i], 0f);
    }
}
