using Zorvik.UI;

namespace Zorvik.Assets.Ui;

// Buttons, tabs, pages and lists.
public static partial class Pieces
{
    /// <summary>Adds a button with the width of its column.</summary>
    public static ButtonClassic Button(this Component parent, string text, Action pressed, bool isMain = false) =>
        UiKit.Button(parent, "", isMain).Sized(height: UiStyle.ButtonHeight).OnClick(pressed).WithText(text);

    /// <summary>Adds a row of tabs, each with its own panel below. The first one is open.</summary>
    public static Tabs Tabs(this VerticalLayout parent) => new(parent);

    /// <summary>Adds a row of toggles that look like dots, one for each page. The first toggle is on.</summary>
    public static Toggle[] PageDots(this Component parent, int count)
    {
        HorizontalLayout row = UiKit.Row(parent, 14f, UiAnchor.MiddleCenter).Sized(height: 28f);
        var group = row.SceneObject.AddComponent<ToggleGroup>();
        var dots = new Toggle[count];
        for (int i = 0; i < count; i++)
        {
            Image dot = UiKit.Shape(row, UiShapes.Disc, UiStyle.Line, "Dot").Sized(18f, 18f);
            dots[i] = dot.SceneObject.AddComponent<Toggle>();
            dots[i].Mark = UiKit.Shape(dot, UiShapes.Disc, UiStyle.Accent, "Light").Fill();
            dots[i].Group = group;
            dots[i].IsOn = i == 0;
            dots[i].Navigation = default;
        }
        return dots;
    }

    /// <summary>Adds a dot for each page. The number of pages can change, and the dots can't be pressed.</summary>
    public static PageIndicator PageIndicator(this Component parent)
    {
        // Each child of the row must be the dot of a page, so the template is outside the row.
        UiRect box = UiKit.Box(parent, "Pages").Sized(height: 28f);
        HorizontalLayout row = UiKit.Row(box, 14f, UiAnchor.MiddleCenter).Fill();
        var pages = row.SceneObject.AddComponent<PageIndicator>();
        pages._indicatorTemplate = UiKit.Shape(box, UiShapes.Disc, UiStyle.Accent, "Dot").Sized(18f, 18f).AsTemplate();
        pages._indicatorsParentTransform = row;
        pages._currentSprite = UiShapes.Disc;
        pages._otherSprite = UiShapes.Ring;
        return pages;
    }

    /// <summary>Adds a scrolling list that fills the remaining height of its column. Suitable for a few dozen rows.</summary>
    public static VerticalLayout List(this Component parent)
    {
        UiKit.List(parent, out VerticalLayout rows).FillsHeight();
        // Keeps the corners of slanted rows visible at the list's edges.
        rows.Padding = new Padding(10, 10, 0, 0);
        return rows;
    }

    /// <summary>Adds a scrolling list of any length to a column. The game fills the visible rows.</summary>
    /// <typeparam name="T">The rows' component.</typeparam>
    public static GridLayoutGroupDynamic LongList<T>(this Component parent, out T row, float height = UiStyle.RowHeight)
        where T : BaseGridLayoutItem, new()
    {
        GridLayoutGroupDynamic grid = UiKit.LongList(parent, out UiRect template, height);
        grid._scrollRect!.FillsHeight();
        row = UiKit.Cell<T>(template);
        return grid;
    }

    /// <summary>Like LongList, but the game can move each row, for example in an animation.</summary>
    /// <inheritdoc cref="LongList"/>
    public static GridLayoutGroupDynamicAdvanced MovingList<T>(this Component parent, out T row, float height = UiStyle.RowHeight)
        where T : BaseGridLayoutItem, new()
    {
        GridLayoutGroupDynamicAdvanced grid = UiKit.MovingList(parent, out UiRect template, height);
        grid._scrollRect!.FillsHeight();
        row = UiKit.Cell<T>(template);
        return grid;
    }

    /// <summary>Adds a scrolling list of any length to a column. Its rows may have different heights. The game fills them.</summary>
    /// <typeparam name="T">The rows' component, which handles its own clicks.</typeparam>
    public static ScrollRectList ItemList<T>(this Component parent, out T row, float height = UiStyle.RowHeight)
        where T : ScrollRectItem, new()
    {
        ScrollRectList list = UiKit.ItemList(parent).FillsHeight();
        row = list.AddRowTemplate<T>(height);
        list._defaultItemTemplate = row.UiRect;
        return list;
    }

    /// <summary>Adds a template for another type of row. The game chooses the template of each row.</summary>
    public static T AddRowTemplate<T>(this ScrollRectList list, float height)
        where T : ScrollRectItem, new()
    {
        T row = UiKit.Cell<T>(UiKit.ItemTemplate(list, height));
        row.Clicked.Bind(row.OnClickItem);
        return row;
    }

    /// <summary>Adds a horizontal list of any number of cards. The game fills the visible ones.</summary>
    /// <typeparam name="T">The cards' component.</typeparam>
    public static GridLayoutGroupDynamic LongRow<T>(this Component parent, out T card, float width, float height)
        where T : BaseGridLayoutItem, new()
    {
        GridLayoutGroupDynamic grid = UiKit.LongRow(parent, out UiRect template, width);
        grid._scrollRect!.Sized(height: height);
        // Leaves room for the slant of the first and the last card, and for the focus frame.
        int lean = (int)MathF.Ceiling(height * 0.5f * MathF.Tan(UiStyle.Slant * Constants.DegToRad)) + 8;
        grid._padding = new Padding(lean, lean, 0, 0);
        card = UiKit.Cell<T>(template);
        return grid;
    }

    /// <summary>Adds pages that are shown one at a time, with an arrow on each side.</summary>
    public static Pages Pages(this Component parent, float width, float height) => new(parent, width, height);

    /// <summary>Adds a scrolling grid of tiles that fills the remaining height of its column.</summary>
    /// <param name="room">Width of all columns, including the focus frame of the outer tiles.</param>
    public static GridLayout Tiles(this Component parent, int columns, float room, float height)
    {
        const int inset = 12;
        ScrollView view = UiKit.List(parent, out VerticalLayout column).FillsHeight();
        GridLayout grid = UiKit.Box(column, "Tiles").SceneObject.AddComponent<GridLayout>();
        float width = (room - 2f * inset - (columns - 1) * UiStyle.SmallGap) / columns;
        grid.CellSize = new Vector2(width, height);
        grid.Spacing = new Vector2(UiStyle.SmallGap, UiStyle.SmallGap);
        grid.Limit = GridLimit.Columns;
        grid.LimitCount = columns;
        grid.Padding = new Padding(inset);
        return grid;
    }

    /// <summary>Deactivates an object that the game clones.</summary>
    public static T AsTemplate<T>(this T cell)
        where T : Component
    {
        cell.SceneObject.SetActive(false);
        return cell;
    }

    /// <summary>Fills the remaining height of the column.</summary>
    public static T FillsHeight<T>(this T target)
        where T : Component
    {
        LayoutElement element = target.GetComponent<LayoutElement>() ?? target.SceneObject.AddComponent<LayoutElement>();
        element.FlexibleSize = new Vector2(element.FlexibleSize.X, 1f);
        return target;
    }
}
