namespace Engine;

/// <summary>
/// The stage of a frame that brings the user interface up to date: tints, layout, meshes, canvases, and only what changed.
/// </summary>
internal static class UiUpdate
{
    private static List<Graphic> _waiting = [];
    private static List<Graphic> _working = [];

    /// <summary>Has a graphic updated, also one that sleeps: it may be awake again by the end of the frame.</summary>
    public static void Await(Graphic graphic)
    {
        if (graphic.IsAwaited) return;
        graphic.IsAwaited = true;
        _waiting.Add(graphic);
    }

    public static void Run()
    {
        Canvas.FitViews();
        TintFades.Run();
        UiLayout.Run();
        TextGraphic.CheckSharpness();
        FillMeshes();
        // A text that sized itself while it was drawn may want another layout; one more round settles it.
        if (UiLayout.IsDirty)
        {
            UiLayout.Run();
            FillMeshes();
        }
        // A sheet that filled up in between has moved the letters of all texts.
        if (TextGraphic.AreLettersMoved)
        {
            TextGraphic.CheckSharpness();
            FillMeshes();
        }
        Canvas.BuildAll();
        UiPicture.ShareLetters();
        UiOverlay.Add();
    }

    public static void Clear()
    {
        _waiting.Clear();
        TintFades.Clear();
        TextGraphic.Forget();
        Selectable.Forget();
        UiLayout.Clear();
        Canvas.Forget();
        UiOverlay.Forget();
    }

    private static void FillMeshes()
    {
        if (_waiting.Count == 0) return;
        (_waiting, _working) = (_working, _waiting);
        for (int i = 0; i < _working.Count; i++)
        {
            Graphic graphic = _working[i];
            graphic.IsAwaited = false;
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
