namespace Engine;

public abstract partial class TextGraphic
{
    /// <summary>Beyond this much stretching, letters are drawn anew even while the text is still growing or shrinking.</summary>
    private const float MostStretched = 1.4f;

    /// <summary>Text that pops up out of nothing isn't drawn for every size on its way.</summary>
    private const float SmallestScale = 0.5f;

    /// <summary>The factor from one size to the next, for letters on signs in the world.</summary>
    private const float WorldStep = 1.4142f;

    private static readonly List<TextGraphic> _all = [];
    private static int _edition;

    /// <summary>Rises when fonts look different.</summary>
    private static int _fonts;

    private float _drawnScale = 1f, _lastScale = 1f;
    private int _lastVersion, _lastView, _drawnEdition = -1, _drawnFonts;

    internal static bool AreLettersMoved => _edition != GlyphSheet.Edition;

    /// <summary>Has texts whose letters moved on the sheet, or that now appear in another size, drawn anew.</summary>
    internal static void CheckSharpness()
    {
        bool isMoved = AreLettersMoved;
        _edition = GlyphSheet.Edition;
        for (int i = 0; i < _all.Count; i++)
        {
            TextGraphic text = _all[i];
            if (isMoved || text.IsBlurred()) text.MarkVerticesDirty();
        }
    }

    internal static void RefreshAll()
    {
        _fonts++;
        for (int i = 0; i < _all.Count; i++) _all[i].MarkTextDirty();
    }

    internal static void Forget() => _all.Clear();

    /// <summary>A text that is being scaled stays as drawn until it rests, unless it gets too blurred.</summary>
    private bool IsBlurred()
    {
        int version = UiRect.Version, view = Canvas.ViewEdition;
        if (version == _lastVersion && view == _lastView && _lastScale == _drawnScale) return false;
        (_lastVersion, _lastView) = (version, view);
        float scale = PixelsPerUnit(), before = _lastScale;
        _lastScale = scale;
        if (MathF.Abs(scale - _drawnScale) <= _drawnScale * 0.001f)
        {
            _lastScale = _drawnScale;
            return false;
        }
        return scale == before || scale > _drawnScale * MostStretched || scale < _drawnScale / MostStretched;
    }

    private float PixelsPerUnit()
    {
        if (Canvas is not { } canvas) return 1f;
        Canvas root = canvas.Root;
        float own = UiRect.LossyScale.Y, whole = root.UiRect.LossyScale.Y;
        if (whole <= 0f) return 1f;
        float scale = MathF.Max(SmallestScale, own / whole);
        // Signs in the world grow and shrink all the time, and would want every letter in every size.
        if (root.Mode == CanvasMode.World) scale = MathF.Pow(WorldStep, MathF.Ceiling(MathF.Log(scale, WorldStep) - 0.001f));
        return scale * root.PixelsPerUnit;
    }
}
