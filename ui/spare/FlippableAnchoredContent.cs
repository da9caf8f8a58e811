namespace Zorvik.UI;

/// <summary>A bubble above or below its anchor. Changes sides if it would extend beyond the screen.</summary>
public sealed class FlippableAnchoredContent : UiBehaviour
{
    [Authored]
    internal UiRect? _topArrow;

    [Authored]
    internal UiRect? _bottomArrow;

    [Authored]
    internal UiRect _container = null!;

    /// <summary>Top, bottom, left and right.</summary>
    [Authored]
    internal float[] _margins = new float[4];

    /// <summary>Whether the margins are in canvas units instead of pixels.</summary>
    [Authored]
    internal bool _marginsInCanvasSize;

    [Authored]
    internal bool _disableArrowsOnDisable = true;

    private Rect _screenRect;
    private Vector3[] _corners = new Vector3[4];
    private bool _flipped;

    public void FlipSide()
    {
        _flipped = !_flipped;
        Mirror();
        ShowArrows(true);
    }

    protected override void OnEnable()
    {
        if (_disableArrowsOnDisable)
            ShowArrows(true);
    }

    protected override void OnFirstFrame()
    {
        UIScreenTools.ComputeScreenRect(GetComponentInParent<Canvas>(), out _screenRect, _margins, _marginsInCanvasSize);
        ShowArrows(true);
    }

    protected override void OnFrame()
    {
        float here = FindOverflow();
        if (here <= 0f)
            return;
        // If neither side fits completely, use the one where more is visible.
        Mirror();
        float there = FindOverflow();
        Mirror();
        if (there < here)
            FlipSide();
    }

    protected override void OnDisable()
    {
        if (_disableArrowsOnDisable)
            ShowArrows(false);
    }

    /// <summary>Returns how far the bubble extends beyond the screen at the top and bottom.</summary>
    private float FindOverflow()
    {
        UIScreenTools.ComputeWorldCorners(_container, ref _corners);
        if (!UIScreenTools.IsVerticalOverflow(UIScreenTools.ComputeOverflow(_corners, _screenRect)))
            return 0f;
        float low = _corners.Min(static corner => corner.Y);
        float high = _corners.Max(static corner => corner.Y);
        return MathF.Max(_screenRect.YMin - low, 0f) + MathF.Max(high - _screenRect.YMax, 0f);
    }

    private void Mirror()
    {
        Vector2 place = _container.AnchoredPosition;
        Vector2 low = _container.AnchorMin;
        Vector2 high = _container.AnchorMax;
        _container.Pivot = new Vector2(_container.Pivot.X, 1f - _container.Pivot.Y);
        _container.AnchorMin = new Vector2(low.X, 1f - high.Y);
        _container.AnchorMax = new Vector2(high.X, 1f - low.Y);
        _container.AnchoredPosition = new Vector2(place.X, -place.Y);
    }

    private void ShowArrows(bool areWanted)
    {
        if (_topArrow != null)
            _topArrow.SceneObject.SetActive(areWanted && _flipped);
        if (_bottomArrow != null)
            _bottomArrow.SceneObject.SetActive(areWanted && !_flipped);
    }
}
