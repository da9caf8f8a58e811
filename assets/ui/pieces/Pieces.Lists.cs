using Zorvik.UI;

namespace Zorvik.Assets.Ui;

// What a player goes through: buttons, tabs, pages and lists.
public static partial class Pieces
{
    /// <summary>A button as wide as its column.</summary>
    public static ButtonClassic Button(this Component parent, string text, Action pressed, bool isMain = false) =>
        UiKit.Button(parent, "", isMain).Sized(height: UiStyle.ButtonHeight).OnClick(pressed).WithText(text);

    /// <summary>A row of tabs, each with a panel of its own in the room below. The first one is open.</summary>
    public static Tabs Tabs(this VerticalLayout parent) => new(parent);

    /// <summary>One dot for each page; the lit one is on.</summary>
    public static Toggle[] PageDots(this Component parent, int count)
    {
        HorizontalLayout row = UiKit.Row(parent, 14f, UiAnchor.MiddleCenter).Sized(height: 28f);
        var group = row.SceneObject.AddComponent<ToggleGroup>();
        var dots = new Toggle[count];
        for (int i = 0; i < count; i++)
        {
            Image dot = UiKit.Shape(row, UiShapes.Disc, UiStyle.Line, "Dot").Sized(18f, 18f);
            dots[i] = dot.SceneObject.AddComponent<Toggle>();
            (dots[i].Mark, dots[i].Group, dots[i].IsOn) = (UiKit.Shape(dot, UiShapes.Disc, UiStyle.Accent, "Light").Fill(), group, i == 0);
            dots[i].Navigation = default;
        }
        return dots;
    }

    /// <summary>One dot for each page, however many the game names; they can't be pressed.</summary>
    public static PageIndicator PageIndicator(this Component parent)
    {
        // The places of its dots are those of the row's children, so the template lies beside it.
        UiRect box = UiKit.Box(parent, "Pages").Sized(height: 28f);
        HorizontalLayout row = UiKit.Row(box, 14f, UiAnchor.MiddleCenter).Fill();
        var pages = row.SceneObject.AddComponent<PageIndicator>();
        (pages._indicatorTemplate, pages._indicatorsParentTransform) = (UiKit.Shape(box, UiShapes.Disc, UiStyle.Accent, "Dot").Sized(18f, 18f).AsTemplate(), row);
        (pages._currentSprite, pages._otherSprite) = (UiShapes.Disc, UiShapes.Ring);
        return pages;
    }

    /// <summary>Rows that scroll, in all the height that its column has left. For some dozens of rows.</summary>
    public static VerticalLayout List(this Component parent)
    {
        UiKit.List(parent, out VerticalLayout rows).FillsHeight();
        // Leaning rows would lose their corners at the window's edge.
        rows.Padding = new Padding(10, 10, 0, 0);
        return rows;
    }

    /// <summary>
    /// Rows that scroll, however many there are, in all the height that their column has left. The game fills those in sight.
    /// </summary>
    /// <typeparam name="T">The game's component of a row.</typeparam>
    public static GridLayoutGroupDynamic LongList<T>(this Component parent, out T row, float height = UiStyle.RowHeight)
        where T : BaseGridLayoutItem, new()
    {
        GridLayoutGroupDynamic grid = UiKit.LongList(parent, out UiRect template, height);
        grid._scrollRect!.FillsHeight();
        row = UiKit.Cell<T>(template);
        return grid;
    }

    /// <summary>Rows can be moved out of their places.</summary>
    /// <inheritdoc cref="LongList"/>
    public static GridLayoutGroupDynamicAdvanced MovingList<T>(this Component parent, out T row, float height = UiStyle.RowHeight)
        where T : BaseGridLayoutItem, new()
    {
        GridLayoutGroupDynamicAdvanced grid = UiKit.MovingList(parent, out UiRect template, height);
        grid._scrollRect!.FillsHeight();
        row = UiKit.Cell<T>(template);
        return grid;
    }

    /// <summary>
    /// Rows of any heights that scroll, however many there are, in all the height that their column has left. The game hands over what each
    /// row shows.
    /// </summary>
    /// <typeparam name="T">The game's component of a row, which presses itself.</typeparam>
    public static ScrollRectList ItemList<T>(this Component parent, out T row, float height = UiStyle.RowHeight)
        where T : ScrollRectItem, new()
    {
        ScrollRectList list = UiKit.ItemList(parent).FillsHeight();
        row = list.AddRowTemplate<T>(height);
        list._defaultItemTemplate = row.UiRect;
        return list;
    }

    /// <summary>The template of a further kind of row, which the game names for each row of that kind.</summary>
    public static T AddRowTemplate<T>(this ScrollRectList list, float height) where T : ScrollRectItem, new()
    {
        T row = UiKit.Cell<T>(UiKit.ItemTemplate(list, height));
        row.Clicked.Bind(row.OnClickItem);
        return row;
    }

    /// <summary>Cards side by side that scroll, however many there are. The game fills those in sight.</summary>
    /// <typeparam name="T">The game's component of a card.</typeparam>
    public static GridLayoutGroupDynamic LongRow<T>(this Component parent, out T card, float width, float height)
        where T : BaseGridLayoutItem, new()
    {
        GridLayoutGroupDynamic grid = UiKit.LongRow(parent, out UiRect template, width);
        grid._scrollRect!.Sized(height: height);
        // The first and the last card lean out of their places, and the frame around them needs room.
        int lean = (int)MathF.Ceiling(height * 0.5f * MathF.Tan(UiStyle.Slant * Constants.DegToRad)) + 8;
        grid._padding = new Padding(lean, lean, 0, 0);
        card = UiKit.Cell<T>(template);
        return grid;
    }

    /// <summary>Pages side by side, one of them in sight, with arrows beside and dots below.</summary>
    public static Pages Pages(this Component parent, float width, float height) => new(parent, width, height);

    /// <summary>Tiles side by side that scroll, in all the height that its column has left.</summary>
    /// <param name="room">For all columns, and for the frame around the tile at an edge.</param>
    public static GridLayout Tiles(this Component parent, int columns, float room, float height)
    {
        const int inset = 12;
        ScrollView view = UiKit.List(parent, out VerticalLayout column).FillsHeight();
        GridLayout grid = UiKit.Box(column, "Tiles").SceneObject.AddComponent<GridLayout>();
        float width = (room - 2f * inset - (columns - 1) * UiStyle.SmallGap) / columns;
        (grid.CellSize, grid.Spacing, grid.Limit, grid.LimitCount, grid.Padding) =
            (new Vector2(width, height), new Vector2(UiStyle.SmallGap, UiStyle.SmallGap), GridLimit.Columns, columns, new Padding(inset));
        return grid;
    }

    /// <summary>What the game copies for each item; the original stays out of sight.</summary>
    public static T AsTemplate<T>(this T cell) where T : Component
    {
        cell.SceneObject.SetActive(false);
        return cell;
    }

    /// <summary>Takes the height that the others in its column leave.</summary>
    public static T FillsHeight<T>(this T target) where T : Component
    {
        LayoutElement element = target.GetComponent<LayoutElement>() ?? target.SceneObject.AddComponent<LayoutElement>();
        element.FlexibleSize = new Vector2(element.FlexibleSize.X, 1f);
        return target;
    }
}
