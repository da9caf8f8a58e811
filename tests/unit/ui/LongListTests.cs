/*
 * Tests lists that show many virtual items with a small pool of cells, which are bound to an item
 * when it comes into view and released when it leaves. InitCell and DeInitCell report this, and
 * Listen records it in _received as "+item" and "-item". Most tests build a list, scroll or resize
 * it, step the game and then ask GetActiveChildById which items have a cell. Further tests cover
 * custom sizes, an animated change of rank, cards that carry player data, and allocations.
 */
using Zorvik.Assets.Ui;
using Zorvik.UI;

namespace Zorvik.Tests.Ui;

/// <summary>Lists of any length that reuse a few cells for the visible items.</summary>
public sealed class LongListTests : UiTest
{
    private sealed class Row : BaseGridLayoutItem;

    private readonly List<string> _received = [];

    public LongListTests()
    {
        StaticConstructorAttribute.Initialize();
        new SceneObject("devices").AddComponent<Inputs.ZorvikInputManager>();
    }

    /// <summary>Makes a list of rows, 90 high with gaps of 10, in a window that is 300 high. The first row is at the top.</summary>
    private GridLayoutGroupDynamic MakeRows(int count)
    {
        GridLayoutGroupDynamic grid = UiKit.LongList(Canvas, out UiRect template, 90f, 10f);
        grid.ScrollRect!.At(UiAnchor.TopLeft, 0f, 0f, 400f, 300f);
        // The template gets its Row before Listen sets the count, because each cell of the pool is
        // expected to have one.
        UiKit.Cell<Row>(template);
        Listen(grid, count);
        return grid;
    }

    /// <summary>
    /// Subscribes before the count is set, so that the very first bindings are recorded too. Cells
    /// without a Row, as in the row of cards, only have their item recorded.
    /// </summary>
    private void Listen(GridLayoutGroupDynamic grid, int count)
    {
        grid.InitCell += (cell, item) =>
        {
            cell.GetComponent<Row>()?.ItemIndex = item;
            _received.Add($"+{item}");
        };
        grid.DeInitCell += (_, item) => _received.Add($"-{item}");
        grid.NbVirtualChildren = count;
        StepFrames(2);
    }

    /// <summary>
    /// Returns what was received since the last call and empties the list, so each assertion sees
    /// only its own step.
    /// </summary>
    private string Take()
    {
        string received = string.Join(' ', _received);
        _received.Clear();
        return received;
    }

    /// <summary>
    /// Lists the items that have a cell. This can include items just outside the window, or a
    /// selected one that is far away. Only ids below the count are asked for, since others log an
    /// error.
    /// </summary>
    private static string GetVisible(GridLayoutGroupDynamic grid) =>
        string.Join(' ', Enumerable.Range(0, grid.NbVirtualChildren).Where(item => grid.GetActiveChildById(item) is not null));

    [Fact]
    public void OnlyVisibleRowsAreBound()
    {
        GridLayoutGroupDynamic grid = MakeRows(10_000);
        Assert.Equal(7, grid.RectChildrens.Count);
        // Rows start every 100, so the fourth begins exactly at the lower edge of the window, at
        // 300, and already has a cell.
        Assert.Equal("0 1 2 3", GetVisible(grid));
        AssertRect(new Rect(16f, 990f, 340f, 90f), grid.GetActiveChildById(0)!);

        Take();
        grid.CenterToItem(500);
        StepFrames(1);
        // Row 500 is centred at 150 from the top of the window. Rows 498 and 502 lie 5 outside the
        // window and are still bound.
        Assert.Equal("498 499 500 501 502", GetVisible(grid));
        // GetMostCenteredItem returns a slot, which GetInternCellId translates into the item.
        Assert.Equal(500, grid.GetInternCellId(grid.GetMostCenteredItem()));
        AssertRect(new Rect(16f, 885f, 340f, 90f), grid.GetActiveChildById(500)!);

        // After scrolling by one row, the new row takes over the cell of the row that disappears.
        Take();
        grid.ScrollRect!.Content!.AnchoredPosition += new Vector2(0f, 100f);
        StepFrames(1);
        Assert.Equal("-498 +503", Take());

        // Reinitializing returns to the requested item. An empty list releases all its cells.
        grid.SetScrollNormalizedPosition(0f);
        StepFrames(1);
        Assert.EndsWith("9999", GetVisible(grid));
        // Without keeping the position, the list goes back to row 500, the last one requested by
        // CenterToItem, not to the end where it was.
        grid.Reinit(keepPosition: false);
        Assert.Contains("500", GetVisible(grid));
        Take();
        grid.NbVirtualChildren = 0;
        grid.Reinit(keepPosition: false);
        Assert.Equal("-502 -501 -500 -499 -498", Take());
        Assert.Equal(-1, grid.GetMostCenteredItem());
        Assert.Null(grid.GetActiveChildById(0));
        ExpectError("id 0 not correct. list size : 0");
    }

    /// <summary>The selected row keeps its cell when the player scrolls it away.</summary>
    [Fact]
    public void InvisibleSelectionLeavesNoGap()
    {
        GridLayoutGroupDynamic grid = MakeRows(20);
        grid.ScrollRect!.UiRect.SizeDelta = new Vector2(400f, 380f);
        Events.Select(grid.GetActiveChildById(0)!.SceneObject);
        StepFrames(30);
        // Twenty rows are 1990 high, so a window of 380 can scroll by 1610. A normalized position
        // of 1 is the top. Each row that overlaps the window needs a cell, although the selected
        // row 0 keeps one for itself.
        for (float top = 0f; top < 1000f; top += 50f)
        {
            grid.SetScrollNormalizedPosition(1f - top / 1610f);
            StepFrames(1);
            for (int item = (int)(top / 100f); item * 100f < top + 380f; item++)
                Assert.True(grid.GetActiveChildById(item) is not null, $"{item} at {top}");
            Assert.NotNull(grid.GetActiveChildById(0));
        }
    }

    /// <summary>Players switch between a window and full screen.</summary>
    [Fact]
    public void ListStaysAtItsStartWhenTheWindowIsResized()
    {
        GridLayoutGroupDynamic grid = MakeRows(20);
        foreach (float height in new[] { 200f, 900f, 1500f, 300f })
        {
            grid.ScrollRect!.UiRect.SizeDelta = new Vector2(400f, height);
            StepFrames(1);
            Assert.StartsWith("0 1 2", GetVisible(grid));
            // The position must remain 1, the start, whether the window grows or shrinks.
            Assert.Equal(1f, grid.ScrollRect.VerticalNormalizedPosition, 1e-4f);
        }
    }

    /// <summary>Two cards, each 90 wide, in a window that is 400 wide. x is the distance of the first card from the window's left edge.</summary>
    [Theory]
    [InlineData(ContentAlign.First, ContentWay.Positive, 0f, 1)]
    [InlineData(ContentAlign.Center, ContentWay.Positive, 105f, 0)]
    [InlineData(ContentAlign.Last, ContentWay.Positive, 210f, 0)]
    [InlineData(ContentAlign.First, ContentWay.Negative, 310f, 0)]
    [InlineData(ContentAlign.Last, ContentWay.Negative, 100f, 1)]
    public void ShortRowFollowsItsAlignment(ContentAlign align, ContentWay way, float x, int middleSlot)
    {
        GridLayoutGroupDynamic grid = UiKit.LongRow(Canvas, out _, 90f, 10f);
        grid.ScrollRect!.At(UiAnchor.TopLeft, 0f, 0f, 400f, 128f);
        grid.ContentAlignMode = align;
        grid.ContentWayMode = way;
        Listen(grid, 2);
        StepFrames(30);
        AssertRect(new Rect(x, 980f, 90f, 100f), grid.GetActiveChildById(0)!);
        // Everything fits, so there is nothing to scroll and the position is 0.
        Assert.Equal(0f, grid.GetCenterItemNormalizedPosition(1));
        Assert.Equal(middleSlot, grid.GetMostCenteredItem());
    }

    [Fact]
    public void ListScrollsSmoothlyToARequestedItem()
    {
        GridLayoutGroupDynamic grid = MakeRows(100);
        grid.CenterToItemAnimated(50);
        StepFrames(5);
        float half = grid.GetScrollNormalizedPosition();
        // The start is 1 and the target about 0.49, so this range shows that the list is still
        // moving.
        Assert.InRange(half, 0.6f, 0.95f);
        StepFrames(10);
        Assert.Equal(grid.GetCenterItemNormalizedPosition(50), grid.GetScrollNormalizedPosition(), 4);
        grid.EnableEdgeItemsFading = true;
        grid.ScrollRect!.Content!.AnchoredPosition += new Vector2(0f, 20f);
        grid.Reinit(keepPosition: true);
        StepFrames(1);
        // The row is 20 away from the centre, but not near an edge, so fading must leave it opaque
        // even after its cell was bound again.
        Assert.True(grid.GetActiveChildById(50)!.GetComponent<CanvasGroup>()!.Alpha == 1f);
    }

    [Fact]
    public void KeysMoveTheSelectionFromItemToItem()
    {
        GridLayoutGroupDynamic grid = MakeRows(20);
        Selectable above = Child(Canvas.Transform, 100f, 50f).SceneObject.AddComponent<Button>();
        // The button is centred over the rows, 16 + 340 / 2 = 186, and above the window, so it is
        // the natural target when moving up from the first row.
        above.Transform.Position = new Vector3(186f, 1200f, 0f);
        var screen = Canvas.SceneObject.AddComponent<BaseUIHandler>();
        MenuContext.MenuContextManager.PushContext(new MenuContext(screen, null));
        // The pool is reused for all items, so setting the handler on its cells also covers rows
        // that appear later.
        foreach (UiRect cell in grid.RectChildrens)
            cell.GetComponent<Row>()!.Handler = screen;
        Events.Select(grid.GetActiveChildById(0)!.SceneObject);
        // Only rows 0 to 3 have cells at first. To reach 4 and 5, the list has to scroll along
        // with the selection.
        foreach (int expected in new[] { 1, 2, 3, 4, 5 })
        {
            Move(MoveDirection.Down);
            Assert.Equal(expected, Events.Selected!.GetComponent<Row>()!.ItemIndex);
        }
        grid.CenterToItem(0);
        StepFrames(2);
        Events.Select(grid.GetActiveChildById(0)!.SceneObject);
        Move(MoveDirection.Up);
        Assert.Same(above.SceneObject, Events.Selected);

        void Move(MoveDirection direction)
        {
            var data = new AxisEventData(Events) { Direction = direction };
            Events.Selected!.GetComponent<Selectable>()!.OnMove(data);
            StepFrames(20);
        }
    }

    [Fact]
    public void ItemsCanHaveCustomSizes()
    {
        UiRect view = Child(Canvas.Transform, 300f, 100f);
        UiRect content = Child(view, 0f, 100f);
        var scroll = view.SceneObject.AddComponent<ScrollView>();
        scroll.Content = content;
        for (int i = 0; i < 4; i++)
            Child(content, 50f, 50f);
        var grid = content.SceneObject.AddComponent<GridLayoutGroupDynamicAdvanced>();
        grid.ScrollRect = scroll;
        grid.CellSize = new Vector2(100f, 100f);
        grid.Spacing = 10f;
        grid.NbVirtualChildren = 3;
        grid.SetCustomSizes([100f, 50f, 200f]);
        grid.Reinit(keepPosition: false);
        grid.SetScrollNormalizedPosition(0f);
        StepFrames(1);
        Assert.Equal(370f, content.Size.X);
        // The content is 100 + 50 + 200 and two gaps of 10, so 370 wide. Positions are measured
        // from its centre: the second item is at 110 + 25 - 185 = -50.
        Assert.Equal([-135f, -50f, 85f], Enumerable.Range(0, 3).Select(item => grid.GetActiveChildById(item)!.LocalPosition.X));
        grid.MoveCell(1, new Vector2(30f, 7f));
        StepFrames(1);
        // The horizontal offset is subtracted, -50 - 30 = -80, while the vertical one is added.
        Assert.Equal(new Vector3(-80f, 7f, 0f), grid.GetActiveChildById(1)!.LocalPosition);
        grid.MoveCell(0, 500f);
        StepFrames(1);
        // An item that is moved out of the window loses its cell.
        Assert.Null(grid.GetActiveChildById(0));
    }

    [Theory]
    [InlineData(3, 1, ContentWay.Positive, "0 3 1 2 4")]
    [InlineData(0, 2, ContentWay.Positive, "1 2 0 3 4")]
    [InlineData(3, 1, ContentWay.Negative, "4 2 1 3 0")]
    public void MoveAnimationTakesAnItemToItsNewRank(int from, int to, ContentWay way, string expected)
    {
        UiRect view = Child(Canvas.Transform, 500f, 100f);
        UiRect content = Child(view, 0f, 100f);
        var scroll = view.SceneObject.AddComponent<ScrollView>();
        scroll.Content = content;
        for (int i = 0; i < 7; i++)
            Child(content, 50f, 50f);
        var grid = content.SceneObject.AddComponent<GridLayoutGroupDynamicAdvanced>();
        grid._contentWay = way;
        grid.ScrollRect = scroll;
        grid.CellSize = new Vector2(100f, 100f);
        grid.NbVirtualChildren = 5;
        grid.Reinit(keepPosition: false);
        var move = view.SceneObject.AddComponent<CellScrollMoveAnim>();
        move.GridLayout = grid;
        move.ByRankDuration = 0.1f;
        move.AutoScroll = false;
        move.MoveCurve = AnimationCurve.Linear((0f, 0f), (1f, 1f));
        move.OtherCellMoveCurve = move.MoveCurve;
        move.StartAnim(from, to);
        StepFrames(4);
        // Items at rest are at multiples of 100, from -200 to 200, so a remainder means that the
        // item is between two places.
        Assert.NotEqual(0f, Place(from) % 100f);
        StepFrames(20);
        // Reads the items from left to right. In the negative way the ranks run from right to
        // left, so moving 3 to rank 1 gives 0 3 1 2 4 read backwards.
        Assert.Equal(expected, string.Join(' ', Enumerable.Range(0, 5).OrderBy(Place)));

        float Place(int item) => MathF.Round(grid.GetActiveChildById(item)!.LocalPosition.X);
    }

    /// <summary>
    /// Init appends instead of replacing, and Deactivate removes only the given name. A cell that
    /// is reused without a release therefore shows both names, which the test can detect.
    /// </summary>
    private sealed class Card : IPlayerCardItem
    {
        public string Holds = "";

        public override void Init(object? data) => Holds += data;

        public override void Deactivate(object? data) => Holds = Holds.Replace((string)data!, "");
    }

    private sealed class Players : IPlayerCardNavigator<string, Card>;

    [Fact]
    public void ReusedCardsReleaseTheDataOfTheirFormerPlayers()
    {
        GridLayoutGroupDynamic grid = UiKit.LongList(Canvas, out UiRect template, 90f, 10f);
        grid.ScrollRect!.At(UiAnchor.TopLeft, 0f, 0f, 400f, 300f);
        template.SceneObject.AddComponent<Card>();
        var root = new SceneObject("players", typeof(UiRect), typeof(CanvasGroup));
        // The object stays inactive until the fields are set, so that they are in place when the
        // component is enabled.
        root.SetActive(false);
        var players = root.AddComponent<Players>();
        players._gridLayout = grid;
        players._defaultBehaviourOnEnable = MenuEnableBehaviour.Show;
        root.SetActive(true);
        StepFrames(2);
        players.SetPlayersInfo(["Ann", "Bob", "Cleo", "Dan"]);
        Assert.Equal("Bob", grid.GetActiveChildById(1)!.GetComponent<Card>()!.Holds);
        players.SetPlayersInfo(["Eve"]);
        // Joining the text of all cells also finds names left behind in cells that are no longer
        // used.
        Assert.Equal("Eve", string.Concat(grid.RectChildrens.Select(static cell => cell.GetComponent<Card>()!.Holds)));

        // A hidden list isn't shown when its players change.
        players.Hide();
        players.SetPlayersInfo([]);
        Assert.False(players.IsEnabled());
        players.Show();
        players.SetPlayersInfo(["Finn"]);
        Assert.True(players.IsEnabled());
        players.SwitchPlayersInfo(["Gus"]);
        // Unlike SetPlayersInfo, switching doesn't release the former player, so Finn's name
        // remains.
        Assert.Equal("FinnGus", string.Concat(grid.RectChildrens.Select(static cell => cell.GetComponent<Card>()!.Holds)));
    }

    [Fact]
    public void ScrollingAllocatesNothing()
    {
        GridLayoutGroupDynamic grid = UiKit.LongList(Canvas, out UiRect template, 90f, 10f);
        grid.ScrollRect!.At(UiAnchor.TopLeft, 0f, 0f, 400f, 300f);
        UiKit.Cell<Row>(template);
        UiKit.Text(template, UiStyle.Action, "").Fill();
        // The number is written into a reused buffer, since a string for each row would count as
        // an allocation. Listen isn't used here for the same reason.
        var letters = new char[8];
        grid.InitCell += (cell, item) =>
        {
            item.TryFormat(letters, out int length);
            cell.GetComponentInChildren<Label>()!.SetText(letters.AsSpan(0, length));
        };
        grid.NbVirtualChildren = 10_000;
        StepFrames(2);
        // The warm-up passes 600 * 35 / 100 = 210 rows, so every cell has been reused many times
        // before the 60 measured frames.
        Scroll(600);
        Assert.Equal(0, Allocations.Of(() => Scroll(60)));

        void Scroll(int frames)
        {
            for (int i = 0; i < frames; i++)
            {
                grid.ScrollRect!.Content!.AnchoredPosition += new Vector2(0f, 35f);
                GameLoop.Step();
            }
        }
    }
}
