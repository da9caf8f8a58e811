namespace Engine;

public sealed partial class Canvas
{
    private static readonly List<Canvas> _drawn = [];
    private static readonly Comparison<Canvas> _backToFront = static (a, b) => a.CompareOrder(b);
    private static bool _isOrderStale = true;
    private static int _screenWidth;
    private static int _screenHeight;

    private int _place;
    private float _depth;

    /// <summary>Canvases that are drawn separately, not as part of their parent canvas. Ordered back to front.</summary>
    internal static List<Canvas> Drawn
    {
        get
        {
            if (_isOrderStale)
                Sort();
            return _drawn;
        }
    }

    /// <summary>Fits all canvases to their views. Overlays only need this after the screen size has changed.</summary>
    internal static void FitViews()
    {
        bool isResized = _screenWidth != Screen.Width || _screenHeight != Screen.Height;
        _screenWidth = Screen.Width;
        _screenHeight = Screen.Height;
        for (int i = 0; i < _active.Count; i++)
        {
            Canvas canvas = _active[i];
            if (canvas._mode == CanvasMode.Overlay && !isResized)
                continue;
            canvas.FitView();
            if (canvas._depth != canvas.ViewDepth)
                _isOrderStale = true;
        }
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

    internal static void ClearAll()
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
            _active[i]._depth = _active[i].ViewDepth;
            if (_active[i].DrawsItself)
                _drawn.Add(_active[i]);
        }
        _drawn.Sort(_backToFront);
    }

    /// <summary>The depth at which the canvas is drawn among the cameras. At the same depth, overlays are drawn first.</summary>
    private float ViewDepth
    {
        get
        {
            if (Mode == CanvasMode.Overlay)
                return DrawingStage.OverlayDepth;
            Camera? camera = Camera != null ? Camera : Engine.Camera.Main;
            return camera != null ? camera.Depth : 0f;
        }
    }

    private int CompareOrder(Canvas other)
    {
        int byDepth = _depth.CompareTo(other._depth);
        if (byDepth != 0)
            return byDepth;
        int byKind = (Mode != CanvasMode.Overlay).CompareTo(other.Mode != CanvasMode.Overlay);
        if (byKind != 0)
            return byKind;
        int byOrder = _sortingOrder.CompareTo(other._sortingOrder);
        return byOrder != 0 ? byOrder : _place.CompareTo(other._place);
    }
}
