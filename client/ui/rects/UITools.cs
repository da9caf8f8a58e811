namespace Zorvik.UI;

/// <summary>Measures things on the screen.</summary>
public static class UITools
{
    /// <summary>Where a rectangle lies in the space of another object. What is no rectangle has no size.</summary>
    public static Bounds CalculateRelativeRectTransformBounds(Transform root, Transform child)
    {
        if (child is not UiRect rect) return default;
        Span<Vector3> corners = stackalloc Vector3[4];
        rect.GetWorldCorners(corners);
        Matrix4x4 toRoot = root.WorldToLocal;
        var bounds = new Bounds(toRoot.MultiplyPoint3x4(corners[0]), Vector3.Zero);
        foreach (Vector3 corner in corners[1..]) bounds.Encapsulate(toRoot.MultiplyPoint3x4(corner));
        return bounds;
    }
}
