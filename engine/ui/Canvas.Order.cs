namespace Engine;

public sealed partial class Canvas
{
    private static readonly List<Canvas> _drawn = [];
    private static readonly Comparison<Canvas> _backToFront = static (a, b) => a.CompareOrder(b);
    private static bool _isOrderStale = true;
    private static int _screenWidth, _screenHeight;

    private int _place;

    /// <summary>Canvases with draws of their own, the rearmost first.</summary>
    internal static List<Canvas> Drawn
    {
        get
        {
            if (_isOrderStale) Sort();
            return _drawn;
        }
    }

    /// <summary>Fits canvases to a screen that changed its size.</summary>
    internal static void FitViews()
    {
        bool isResized = _screenWidth != Screen.Width || _screenHeight != Screen.Height;
        (_screenWidth, _screenHeight) = (Screen.Width, Screen.Height);
        for (int i = 0; i < _active.Count; i++)
            if (isResized || _active[i]._mode != CanvasMode.Overlay) _active[i].FitView();
    }

    internal static void BuildAll()
    {
        List<Canvas> canvases = Drawn;
        for (int i = 0; i < canvases.Count; i++)
        {
            canvases[i].Build();
            canvases[i].Present();
        }
    }

    internal static void Forget()
    {
        _active.Clear();
        _drawn.Clear();
        _isOrderStale = true;
    }

    private static void Sort()
    {
        _isOrderStale = false;
        _drawn.Clear();
        for (int i = 0; i < _active.Count; i++)
        {
            _active[i]._place = i;
            if (_active[i].DrawsItself) _drawn.Add(_active[i]);
        }
        _drawn.Sort(_backToFront);
    }

    private int CompareOrder(Canvas other)
    {
        // Overlays lie over everything that cameras show.
        int byKind = (Mode == CanvasMode.Overlay).CompareTo(other.Mode == CanvasMode.Overlay);
        if (byKind != 0) return byKind;
        if (Mode != CanvasMode.Overlay)
        {
            int byCamera = DepthOf(Camera).CompareTo(DepthOf(other.Camera));
            if (byCamera != 0) return byCamera;
        }
        int byOrder = _sortingOrder.CompareTo(other._sortingOrder);
        return byOrder != 0 ? byOrder : _place.CompareTo(other._place);
    }

    private static float DepthOf(Camera? camera) => camera != null ? camera!.Depth : 0f;
}
