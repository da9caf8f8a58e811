namespace Engine;

/// <summary>Lets pointers hit the graphics of a canvas. A canvas without this component ignores pointers.</summary>
public sealed class GraphicRaycaster : UiBehaviour
{
    private Canvas? _canvas;

    public Canvas? Canvas => _canvas != null ? _canvas : _canvas = GetComponent<Canvas>();

    /// <summary>The canvas's camera; null on an overlay.</summary>
    public Camera? Camera => Canvas is { } canvas && canvas.Mode != CanvasMode.Overlay ? canvas.Camera : null;

    /// <summary>Collects all graphics at a screen point that block pointers, front to back.</summary>
    internal static void CastAll(Vector2 screenPoint, List<PointerHit> hits)
    {
        List<Canvas> canvases = Canvas.Drawn;
        for (int i = canvases.Count - 1; i >= 0; i--)
            canvases[i].CollectHits(screenPoint, hits);
    }
}
