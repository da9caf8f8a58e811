namespace Zorvik.UI;

/// <summary>Tells what of a row that scrolls sideways can be seen, so that the rest may sleep.</summary>
/// <param name="margin">What comes so near to the window, in its own units, counts as seen: it is there before it moves in.</param>
internal struct VisibleRange(float margin)
{
    private int _window = -1, _content = -1;
    private Matrix4x4 _toWindow;
    private Rect _area;

    /// <summary>Answers whether anything has moved since the last call.</summary>
    public bool Follow(ScrollView view)
    {
        if (view.Content is not { } content) return false;
        UiRect window = view.Viewport;
        (int Window, int Content) moves = (window.Version, content.Version);
        if (moves == (_window, _content) && window.Rect == _area) return false;
        (_window, _content) = moves;
        (_toWindow, _area) = (window.WorldToLocal, window.Rect);
        return true;
    }

    public readonly bool IsVisible(UiRect item)
    {
        float middle = _toWindow.MultiplyPoint3x4(item.TransformPoint(item.Rect.Center)).X, reach = item.Size.X * 0.5f + margin;
        return middle + reach > _area.XMin && middle - reach < _area.XMax;
    }
}
