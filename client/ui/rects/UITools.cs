namespace Zorvik.UI;

/// <summary>Measures things on the screen.</summary>
public static class UITools
{
    /// <summary>The local positions of a rectangle and of all that it lies in, added up.</summary>
    public static Vector3 GetGlobalPosition(UiRect rect) =>
        rect.LocalPosition + (rect.Parent is UiRect parent ? GetGlobalPosition(parent) : Vector3.Zero);

    /// <summary>The part of a camera's picture that has a panel's shape, as wide as the whole.</summary>
    public static Rect GetViewportFromUI(UiRect? panel)
    {
        if (panel == null) return new Rect(0f, 0f, 1f, 1f);
        Vector2 size = GetRectransformSize(panel);
        return new Rect(0f, 0f, 1f, size.Y / size.X / ((float)Screen.Height / Screen.Width));
    }

    public static Vector2 GetRectransformSize(UiRect rect) => rect.Rect.Size;

    /// <summary>Destroys the children at once, so that nothing of them is laid out any more.</summary>
    public static void DestroyChildrens(UiRect rectTransform)
    {
        foreach (Transform child in rectTransform.ToArray())
        {
            child.SetParent(null);
            EngineObject.DestroyNow(child.SceneObject);
        }
    }

    /// <summary>Where a rectangle lies in the space of another object. What is no rectangle has no size.</summary>
    /// <param name="encapsulateChildren">With all that lies below it.</param>
    public static Bounds CalculateRelativeRectTransformBounds(Transform root, Transform child, bool encapsulateChildren = false)
    {
        Matrix4x4 toRoot = root.WorldToLocal;
        Bounds? bounds = null;
        foreach (UiRect rect in encapsulateChildren ? child.SceneObject.GetComponentsInChildren<UiRect>() : child is UiRect own ? [own] : [])
        {
            Span<Vector3> corners = stackalloc Vector3[4];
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
