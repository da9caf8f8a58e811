/// <summary>Extension methods for UI elements.</summary>
public static class EngineGUIExtensions
{
    public static void SetAlpha(this Graphic graphic, float alpha) => graphic.Color = graphic.Color.WithAlpha(alpha);

    public static void SetRed(this Graphic graphic, float red) => graphic.Color = graphic.Color with { R = red };

    public static void SetGreen(this Graphic graphic, float green) => graphic.Color = graphic.Color with { G = green };

    public static void SetBlue(this Graphic graphic, float blue) => graphic.Color = graphic.Color with { B = blue };

    /// <summary>Copies the layout of another rectangle. The copied position is relative to this rectangle's own parent.</summary>
    public static void CopyFrom(this UiRect transform, UiRect copied)
    {
        transform.AnchorMax = copied.AnchorMax;
        transform.AnchorMin = copied.AnchorMin;
        transform.Pivot = copied.Pivot;
        transform.SizeDelta = copied.SizeDelta;
        transform.AnchoredPosition = copied.AnchoredPosition;
        transform.LocalPosition = transform.LocalPosition with { Z = copied.LocalPosition.Z };
    }

    /// <summary>Returns the position on the canvas at which the main camera shows a world position.</summary>
    public static Vector2 WorldToCanvasLocal(this Canvas canvas, Vector3 worldPosition)
    {
        if (Camera.Main is not { } camera || camera == null)
            return Vector2.Zero;
        var onScreen = (Vector2)camera.WorldToScreenPoint(worldPosition);
        UiPoint.TryToLocal(canvas.UiRect, onScreen, canvas.Mode == CanvasMode.Overlay ? null : canvas.Camera, out Vector2 local);
        return local;
    }
}
