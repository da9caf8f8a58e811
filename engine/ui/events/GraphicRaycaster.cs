namespace Engine;

/// <summary>Lets pointers find the graphics of the canvas on its object. Without it a canvas is only to be seen.</summary>
public sealed class GraphicRaycaster : UiBehaviour
{
    private Canvas? _canvas;

    public Canvas? Canvas => _canvas != null ? _canvas : _canvas = GetComponent<Canvas>();

    /// <summary>The camera through which pointers look at the canvas; none on an overlay.</summary>
    public Camera? Camera => Canvas is { } canvas && canvas.Mode != CanvasMode.Overlay ? canvas.Camera : null;

    /// <summary>Everything that catches pointers at a screen point, the frontmost first.</summary>
    internal static void CastAll(Vector2 screenPoint, List<PointerHit> hits)
    {
        List<Canvas> canvases = Canvas.Drawn;
        for (int i = canvases.Count - 1; i >= 0; i--) canvases[i].CastInto(screenPoint, hits);
    }
}
