namespace Engine;

/// <summary>Updates the user interface once per frame: tints, layout, meshes and canvases. Only changed parts are rebuilt.</summary>
internal static class UiUpdate
{
    private static List<Graphic> _pending = [];
    private static List<Graphic> _processing = [];

    /// <summary>Queues a graphic for an update, even if it is inactive. It may be active again when the queue is processed.</summary>
    public static void Enqueue(Graphic graphic)
    {
        if (graphic.IsRebuildPending)
            return;
        graphic.IsRebuildPending = true;
        _pending.Add(graphic);
    }

    public static void Run()
    {
        Canvas.FitViews();
        TintFades.Run();
        UiLayout.Run();
        TextGraphic.CheckSharpness();
        FillMeshes();
        // Filling a mesh may change the layout. One more pass is enough.
        if (UiLayout.IsDirty)
        {
            UiLayout.Run();
            FillMeshes();
        }
        // If the glyph sheet was cleared while the meshes were filled, all texts have to be rebuilt.
        if (TextGraphic.HaveGlyphsMoved)
        {
            TextGraphic.CheckSharpness();
            FillMeshes();
        }
        Canvas.BuildAll();
        UiDrawData.BindGlyphTexture();
        UiOverlay.Add();
    }

    public static void Clear()
    {
        _pending.Clear();
        TintFades.Clear();
        TextGraphic.ClearAll();
        Selectable.ClearAll();
        UiLayout.Clear();
        Canvas.ClearAll();
        UiOverlay.Reset();
    }

    private static void FillMeshes()
    {
        if (_pending.Count == 0)
            return;
        (_pending, _processing) = (_processing, _pending);
        for (int i = 0; i < _processing.Count; i++)
        {
            Graphic graphic = _processing[i];
            graphic.IsRebuildPending = false;
            if (!graphic.IsActiveAndEnabled)
                continue;
            try
            {
                graphic.Rebuild();
            }
            catch (Exception error)
            {
                Log.Exception(error, graphic);
            }
        }
        _processing.Clear();
    }
}
