namespace Engine;

public abstract partial class TextGraphic
{
    /// <summary>Text stretched by more than this factor is rasterised again, even during an animation.</summary>
    private const float MaxStretch = 1.4f;

    /// <summary>Smallest scale at which text is rasterised. This limit saves work while text grows from nothing.</summary>
    private const float MinScale = 0.5f;

    /// <summary>Factor between the glyph sizes on world canvases.</summary>
    private const float WorldStep = 1.4142f;

    private static readonly List<TextGraphic> _all = [];
    private static int _glyphVersion;

    /// <summary>Incremented when fonts have changed their look.</summary>
    private static int _fonts;

    private float _drawnScale = 1f;
    private float _lastScale = 1f;
    private int _lastVersion;
    private int _lastView;
    private int _drawnGlyphVersion = -1;
    private int _drawnFonts;

    internal static bool HaveGlyphsMoved => _glyphVersion != GlyphSheet.Version;

    /// <summary>Rebuilds texts whose glyphs have moved on the sheet, or that appear at another size.</summary>
    internal static void CheckSharpness()
    {
        bool isMoved = HaveGlyphsMoved;
        _glyphVersion = GlyphSheet.Version;
        for (int i = 0; i < _all.Count; i++)
        {
            TextGraphic text = _all[i];
            if (isMoved || text.IsBlurred())
                text.MarkVerticesDirty();
        }
    }

    internal static void RefreshAll()
    {
        _fonts++;
        for (int i = 0; i < _all.Count; i++)
            _all[i].MarkTextDirty();
    }

    internal static void ClearAll() => _all.Clear();

    /// <summary>Returns whether the text must be rasterised again. Small changes wait until the scale is stable.</summary>
    private bool IsBlurred()
    {
        int version = UiRect.Version;
        int view = Canvas.ViewVersion;
        if (version == _lastVersion && view == _lastView && _lastScale == _drawnScale)
            return false;
        _lastVersion = version;
        _lastView = view;
        float scale = PixelsPerUnit();
        float before = _lastScale;
        _lastScale = scale;
        if (MathF.Abs(scale - _drawnScale) <= _drawnScale * 0.001f)
        {
            _lastScale = _drawnScale;
            return false;
        }
        return scale == before || scale > _drawnScale * MaxStretch || scale < _drawnScale / MaxStretch;
    }

    private float PixelsPerUnit()
    {
        if (Canvas is not { } canvas)
            return 1f;
        Canvas root = canvas.Root;
        float own = UiRect.LossyScale.Y;
        float whole = root.UiRect.LossyScale.Y;
        if (whole <= 0f)
            return 1f;
        float scale = MathF.Max(MinScale, own / whole);
        // The size of text in the world changes all the time, so only a few sizes are rasterised.
        if (root.Mode == CanvasMode.World)
            scale = MathF.Pow(WorldStep, MathF.Ceiling(MathF.Log(scale, WorldStep) - 0.001f));
        return scale * root.PixelsPerUnit;
    }
}
