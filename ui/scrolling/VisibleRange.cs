namespace Zorvik.UI;

/// <summary>Determines which items of a horizontally scrolling row are visible. All other items can be inactive.</summary>
/// <param name="margin">In canvas units. Items this close to the viewport also count as visible, so that they are ready in time.</param>
internal struct VisibleRange(float margin)
{
    private int _window = -1;
    private int _content = -1;
    private Matrix4x4 _toWindow;
    private Rect _area;

    /// <summary>Updates the range. Returns whether the view or its content has moved since the last call.</summary>
    public bool Refresh(ScrollView view)
    {
        if (view.Content is not { } content)
            return false;
        UiRect window = view.Viewport;
        (int Window, int Content) moves = (window.Version, content.Version);
        if (moves == (_window, _content) && window.Rect == _area)
            return false;
        (_window, _content) = moves;
        _toWindow = window.WorldToLocal;
        _area = window.Rect;
        return true;
    }

    public readonly bool IsVisible(UiRect item)
    {
        float middle = _toWindow.MultiplyPoint3x4(item.TransformPoint(item.Rect.Center)).X;
        float reach = item.Size.X * 0.5f + margin;
        return middle + reach > _area.XMin && middle - reach < _area.XMax;
    }
}
