using Zorvik.UI;

namespace Zorvik.Assets.Ui;

/// <summary>Pages that are shown one at a time. Players drag them or press the arrows.</summary>
public sealed class Pages
{
    private const float ArrowSize = 56f;

    private readonly float _width;
    private readonly float _height;

    internal Pages(Component parent, float width, float height)
    {
        _width = width;
        _height = height;
        HorizontalLayout row = UiKit.Row(parent, UiStyle.SmallGap, UiAnchor.MiddleCenter).Sized(height: height);
        UiRect before = UiKit.Box(row, "Before").Sized(ArrowSize, ArrowSize);
        UiRect window = UiKit.Box(row, "Pages").Sized(width, height);
        View = window.SceneObject.AddComponent<ScrollRectSnap>();
        View._snapInterval = width;
        View._nbElement = 0;
        window.SceneObject.AddComponent<RectMask>();
        UiKit.Shape(window, null, Color.Clear, "Catcher").Fill().BlocksPointers = true;
        View.Content = UiKit.Box(window, "Content").At(UiAnchor.MiddleCenter, 0f, 0f, 0f, height);
        UiKit.Arrow(before, isForward: false, View.ScrollToPrevious);
        UiKit.Arrow(UiKit.Box(row, "Behind").Sized(ArrowSize, ArrowSize), isForward: true, View.ScrollToNext);
    }

    public ScrollRectSnap View { get; }

    /// <summary>Adds a page and returns its column.</summary>
    public VerticalLayout Add()
    {
        int count = ++View._nbElement;
        View.Content!.SizeDelta = new Vector2(count * _width, _height);
        return UiKit.Column(View.Content).At(UiAnchor.TopLeft, (count - 1) * _width, 0f, _width, _height);
    }

    /// <summary>Adds a page that can be selected as a whole. Keys and gamepads scroll to it.</summary>
    /// <typeparam name="T">The page's component.</typeparam>
    public T Add<T>()
        where T : BaseScrollRectSnapItem, new()
    {
        T item = UiKit.Cell<T>(Add().UiRect);
        item._scrollRectSnap = View;
        item.ItemIndex = View._nbElement - 1;
        ((Image)item.TargetGraphic!).Slant = 0f;
        return item;
    }
}
