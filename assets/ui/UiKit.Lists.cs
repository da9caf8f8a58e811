using Zorvik.Assets.Sounds;
using Zorvik.UI;
using UISoundAction = Zorvik.UI.UISoundManager.UISoundAction;

namespace Zorvik.Assets.Ui;

// Scrolling lists.
public static partial class UiKit
{
    private const float BarRoom = 28f;
    private const float BarWidth = 10f;

    /// <summary>Space on each side of the rows, so that the corners of slanted rows stay visible.</summary>
    private const float RowInset = 16f;

    /// <summary>Adds a scrolling column that grows with its content, with a scroll bar on the right.</summary>
    public static ScrollView List(Component parent, out VerticalLayout content, float spacing = 8f)
    {
        ScrollView view = Scroller<ScrollView>(parent);
        content = Column(view.Viewport, spacing);
        UiRect column = content.UiRect;
        column.Pivot = new Vector2(0.5f, 1f);
        column.Set(new Vector2(0f, 1f), Vector2.One, Vector2.Zero, Vector2.Zero);
        content.SceneObject.AddComponent<ContentFitter>().Vertical = FitMode.Preferred;
        view.Content = column;
        return view;
    }

    /// <summary>Adds a horizontal scroll view that fills its parent, with a bar below. The caller adds the content.</summary>
    public static ScrollView Strip(Component parent) => Scroller<ScrollView>(parent, isVertical: false).Fill();

    /// <summary>Adds a scrolling row that grows with its content.</summary>
    public static ScrollView RowList(Component parent, out HorizontalLayout content, float spacing = UiStyle.SmallGap)
    {
        ScrollView view = Scroller<ScrollView>(parent, isVertical: false);
        content = Row(view.Viewport, spacing);
        UiRect row = content.UiRect;
        row.Pivot = new Vector2(0f, 0.5f);
        row.Set(Vector2.Zero, new Vector2(0f, 1f), Vector2.Zero, Vector2.Zero);
        content.SceneObject.AddComponent<ContentFitter>().Horizontal = FitMode.Preferred;
        view.Content = row;
        return view;
    }

    /// <summary>Adds a vertical list of any length. It only has rows for the visible items.</summary>
    /// <param name="template">The row that is cloned. The caller adds its content.</param>
    public static GridLayoutGroupDynamic LongList(Component parent, out UiRect template, float height, float spacing = 8f) =>
        Rows<GridLayoutGroupDynamic>(parent, out template, height, spacing);

    /// <summary>Like LongList, with rows that can be moved.</summary>
    /// <inheritdoc cref="LongList"/>
    public static GridLayoutGroupDynamicAdvanced MovingList(Component parent, out UiRect template, float height, float spacing = 8f) =>
        Rows<GridLayoutGroupDynamicAdvanced>(parent, out template, height, spacing);

    /// <summary>Like MovingList, with an animation that moves an item from one rank to another.</summary>
    /// <inheritdoc cref="LongList"/>
    public static CellScrollMoveAnim RankedList(Component parent, out UiRect template, float height, float spacing = 8f)
    {
        GridLayoutGroupDynamicAdvanced grid = MovingList(parent, out template, height, spacing);
        var climb = grid.SceneObject.AddComponent<CellScrollMoveAnim>();
        climb._gridLayout = grid;
        climb._moveCurve = AnimationCurve.Smooth((0f, 0f), (1f, 1f));
        climb._otherCellMoveCurve = AnimationCurve.Smooth((0f, 0f), (1f, 1f));
        climb._sfxOnNewCell = MenuSounds.Rattle;
        return climb;
    }

    /// <summary>Adds a horizontal list of any number of cards.</summary>
    /// <inheritdoc cref="LongList"/>
    public static GridLayoutGroupDynamic LongRow(Component parent, out UiRect template, float width, float spacing = UiStyle.SmallGap) =>
        Grid<GridLayoutGroupDynamic>(
            Scroller<ScrollView>(parent, isVertical: false),
            out template,
            isVertical: false,
            new Vector2(width, 0f),
            spacing
        );

    /// <summary>Adds a list whose items may differ in size and type.</summary>
    /// <param name="streams">Whether only visible items exist.</param>
    public static ScrollRectList ItemList(Component parent, bool isVertical = true, bool streams = true)
    {
        var view = Scroller<ScrollRectList>(parent, isVertical);
        view.Content = FromStart(Box(view.Viewport, "Items"), isVertical, 0f);
        view._streamItems = streams;
        view._moveToItemTweenParameters = SmoothScrolling;
        return view;
    }

    /// <summary>Creates an inactive template for the list's items. The caller adds its content.</summary>
    /// <param name="length">Size along the list's direction.</param>
    public static UiRect ItemTemplate(ScrollRectList list, float length)
    {
        UiRect template = FromStart(Box(list.Viewport, "Template"), list.Vertical, length);
        if (list.Vertical)
            template.SizeDelta = new Vector2(-2f * RowInset, length);
        template.SceneObject.SetActive(false);
        return template;
    }

    /// <summary>Creates a row that does nothing when pressed. Keys can still select it to scroll the list.</summary>
    /// <param name="ground">Highlighted while the row is selected.</param>
    public static T ReadOnlyRow<T>(UiRect place, Image ground)
        where T : ScrollRectItem, new()
    {
        var row = place.SceneObject.AddComponent<T>();
        ground.BlocksPointers = true;
        row.TargetGraphic = ground;
        row.Colors = _states with { Pressed = _states.Highlighted };
        var player = place.SceneObject.AddComponent<UISoundPlayer>();
        player._parameters = [new() { _engineEventType = EventTriggerKind.Move, _soundAction = UISoundAction.Navigate }];
        return row;
    }

    /// <summary>Adds a component with which code can scroll the view smoothly.</summary>
    public static ScrollRectTranslator AddSmoothScrolling(ScrollView view)
    {
        var translator = view.SceneObject.AddComponent<ScrollRectTranslator>();
        translator._scrollRect = view;
        translator._translationParameters = SmoothScrolling;
        return translator;
    }

    private static TweenParameters SmoothScrolling => new() { _duration = UiStyle.GlideSeconds, _easeType = Ease.OutCubic };

    /// <summary>Places a rectangle at the start of a list: at the top with full width, or on the left with full height.</summary>
    private static UiRect FromStart(UiRect rect, bool isVertical, float length)
    {
        rect.Pivot = isVertical ? new Vector2(0.5f, 1f) : new Vector2(0f, 0.5f);
        if (isVertical)
            rect.Set(new Vector2(0f, 1f), Vector2.One, Vector2.Zero, new Vector2(0f, length));
        else
            rect.Set(Vector2.Zero, new Vector2(0f, 1f), Vector2.Zero, new Vector2(length, 0f));
        return rect;
    }

    private static T Rows<T>(Component parent, out UiRect template, float height, float spacing)
        where T : GridLayoutGroupDynamic, new()
    {
        T grid = Grid<T>(Scroller<ScrollView>(parent), out template, isVertical: true, new Vector2(0f, height), spacing);
        grid._contentWay = ContentWay.Negative;
        template.SizeDelta = new Vector2(-2f * RowInset, height);
        return grid;
    }

    private static T Grid<T>(ScrollView view, out UiRect template, bool isVertical, Vector2 cell, float spacing)
        where T : GridLayoutGroupDynamic, new()
    {
        // GridLayoutGroupDynamic expects its content to be anchored to the centre of the view.
        UiRect content = Across(Box(view.Viewport, "Cells"), isVertical, 0f);
        var grid = content.SceneObject.AddComponent<T>();
        grid._scrollRect = view;
        grid._isVertical = isVertical;
        grid._cellSize = cell;
        grid._spacing = spacing;
        grid._contentAlign = ContentAlign.First;
        grid._fitContentToCellSize = false;
        template = Across(Box(view.Viewport, "Template"), isVertical, isVertical ? cell.Y : cell.X);
        template.SceneObject.SetActive(false);
        grid._itemTemplate = template.SceneObject;
        view.Content = content;
        return grid;
    }

    /// <summary>Stretches a rectangle over its parent's full width or height, and centres it in the other direction.</summary>
    private static UiRect Across(UiRect rect, bool isVertical, float length)
    {
        if (isVertical)
            rect.Set(new Vector2(0f, 0.5f), new Vector2(1f, 0.5f), Vector2.Zero, new Vector2(0f, length));
        else
            rect.Set(new Vector2(0.5f, 0f), new Vector2(0.5f, 1f), Vector2.Zero, new Vector2(length, 0f));
        return rect;
    }

    /// <summary>Adds a sound that plays while the list scrolls fast.</summary>
    private static void AddScrollSound(ScrollView view)
    {
        SoundSource source = MenuSounds.AddSource(view, SoundMixers.Menus, MenuSounds.Rattle);
        source._loops = true;
        source._playsOnWake = true;
        source.Enabled = false;
        view.SceneObject.AddComponent<AudioScrollRect>();
    }

    /// <summary>Creates the view and its bar without content.</summary>
    private static T Scroller<T>(Component parent, bool isVertical = true)
        where T : ScrollView, new()
    {
        UiRect box = Box(parent, "List");
        var view = box.SceneObject.AddComponent<T>();
        view.Horizontal = !isVertical;
        view.Vertical = isVertical;
        UiRect window = isVertical ? Box(box, "Window").Fill(right: BarRoom) : Box(box, "Window").Fill(bottom: BarRoom);
        window.SceneObject.AddComponent<RectMask>();
        Shape(window, null, Color.Clear, "Catcher").Fill().BlocksPointers = true;

        Image track = Panel(box, UiStyle.Ink, name: "Bar");
        track.BlocksPointers = true;
        track.UiRect.Pivot = isVertical ? new Vector2(1f, 0.5f) : new Vector2(0.5f, 0f);
        if (isVertical)
            track.UiRect.Set(new Vector2(1f, 0f), Vector2.One, Vector2.Zero, new Vector2(BarWidth, 0f));
        else
            track.UiRect.Set(Vector2.Zero, new Vector2(1f, 0f), Vector2.Zero, new Vector2(0f, BarWidth));
        var bar = track.SceneObject.AddComponent<ScrollBar>();
        Image handle = Panel(track, UiStyle.Line, name: "Handle").Fill();
        bar.Handle = handle.UiRect;
        bar.TargetGraphic = handle;
        bar.Colors = _states;
        // Keys needn't select the bar, because selecting a row scrolls the list.
        bar.Navigation = new Navigation { Mode = NavigationMode.None };
        bar.Direction = isVertical ? BarDirection.BottomToTop : BarDirection.LeftToRight;
        view.Viewport = window;
        AddScrollSound(view);
        if (isVertical)
            view.VerticalBar = bar;
        else
            view.HorizontalBar = bar;
        return view;
    }
}
