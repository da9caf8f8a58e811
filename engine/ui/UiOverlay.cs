namespace Engine;

/// <summary>Draws the overlay canvases, back to front.</summary>
internal sealed class UiOverlay : IOverlay
{
    /// <summary>Depth range for rotated or raised rectangles, in pixels.</summary>
    private const float Depth = 10000f;

    private static readonly UiOverlay _instance = new();
    private static bool _isAdded;

    public int Order => 0;

    public static void Add()
    {
        if (_isAdded)
            return;
        _isAdded = true;
        DrawingStage.Add(_instance);
    }

    public static void Reset() => _isAdded = false;

    public void Draw()
    {
        List<Canvas> canvases = Canvas.Drawn;
        bool isReady = false;
        for (int i = 0; i < canvases.Count; i++)
        {
            Canvas canvas = canvases[i];
            if (canvas.Mode != CanvasMode.Overlay || canvas.DrawData.Materials.Length == 0)
                continue;
            if (!isReady)
            {
                isReady = true;
                Drawing.Clear(color: false, depth: true);
                // World units are pixels, and the view looks along z.
                Matrix4x4 pixels = Matrix4x4.Orthographic(0f, Screen.Width, 0f, Screen.Height, -Depth, Depth);
                Drawing.SetViewProjection(Matrix4x4.Scale(new Vector3(1f, 1f, -1f)), pixels);
            }
            UiDrawData picture = canvas.DrawData;
            for (int part = 0; part < picture.Materials.Length; part++)
                Drawing.DrawMesh(picture.Mesh, canvas.Transform.LocalToWorld, picture.Materials[part]!, part, 0, picture.BlockOf(part));
        }
    }
}
