namespace Engine;

/// <summary>Updates the user interface once per frame: tints, layout, meshes and canvases. Only changed parts are rebuilt.</summary>
internal static class UiUpdate
{
    private static List<Graphic> _waiting = [];
    private static List<Graphic> _working = [];

    /// <summary>Queues a graphic for an update. This includes inactive ones, which may be active again by the end of the frame.</summary>
    public static void Await(Graphic graphic)
    {
        if (graphic.IsRebuildPending) return;
        graphic.IsRebuildPending = true;
        _waiting.Add(graphic);
    }

    public static void Run()
    {
        Canvas.FitViews();
        TintFades.Run();
        UiLayout.Run();
        TextGraphic.CheckSharpness();
        FillMeshes();
        // A text with automatic size may need another layout after it was drawn. One more pass is enough.
        if (UiLayout.IsDirty)
        {
            UiLayout.Run();
            FillMeshes();
        }
        // If the glyph sheet was cleared in between, all texts have to be rebuilt.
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
        _waiting.Clear();
        TintFades.Clear();
        TextGraphic.ClearAll();
        Selectable.ClearAll();
        UiLayout.Clear();
        Canvas.ClearAll();
        UiOverlay.Reset();
    }

    private static void FillMeshes()
    {
        if (_waiting.Count == 0) return;
        (_waiting, _working) = (_working, _waiting);
        for (int i = 0; i < _working.Count; i++)
        {
            Graphic graphic = _working[i];
            graphic.IsRebuildPending = false;
            if (!graphic.IsActiveAndEnabled) continue;
            try
            {
                graphic.Rebuild();
            }
            catch (Exception error)
            {
                Log.Exception(error, graphic);
            }
        }
        _working.Clear();
    }
}
