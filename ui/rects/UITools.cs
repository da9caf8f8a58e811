namespace Zorvik.UI;

/// <summary>Measures UI elements, and destroys their children.</summary>
public static class UITools
{
    /// <summary>Returns the sum of the local positions of a rectangle and its ancestors.</summary>
    public static Vector3 GetGlobalPosition(UiRect rect) =>
        rect.LocalPosition + (rect.Parent is UiRect parent ? GetGlobalPosition(parent) : Vector3.Zero);

    /// <summary>Returns a camera viewport of full width with the aspect ratio of a panel.</summary>
    public static Rect GetViewportFromUI(UiRect? panel)
    {
        if (panel == null)
            return new Rect(0f, 0f, 1f, 1f);
        Vector2 size = GetRectransformSize(panel);
        return new Rect(0f, 0f, 1f, size.Y / size.X / ((float)Screen.Height / Screen.Width));
    }

    public static Vector2 GetRectransformSize(UiRect rect) => rect.Rect.Size;

    /// <summary>Destroys the children immediately, so that they no longer affect the layout.</summary>
    public static void DestroyChildrens(UiRect rectTransform)
    {
        foreach (Transform child in rectTransform.ToArray())
        {
            child.SetParent(null);
            EngineObject.DestroyNow(child.SceneObject);
        }
    }

    /// <summary>Returns the bounds of the child in the coordinates of the root.</summary>
    /// <param name="encapsulateChildren">Whether to include all active descendants.</param>
    public static Bounds CalculateRelativeRectTransformBounds(Transform root, Transform child, bool encapsulateChildren = false)
    {
        Matrix4x4 toRoot = root.WorldToLocal;
        Bounds? bounds = null;
        UiRect[] rects =
            encapsulateChildren ? child.SceneObject.GetComponentsInChildren<UiRect>()
            : child is UiRect own ? [own]
            : [];
        Span<Vector3> corners = stackalloc Vector3[4];
        foreach (UiRect rect in rects)
        {
            rect.GetWorldCorners(corners);
            foreach (Vector3 corner in corners)
            {
                Vector3 place = toRoot.MultiplyPoint3x4(corner);
                Bounds grown = bounds ?? new Bounds(place, Vector3.Zero);
                grown.Encapsulate(place);
                bounds = grown;
            }
        }
        return bounds ?? default;
    }
}
