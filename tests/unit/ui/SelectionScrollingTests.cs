using Zorvik.Assets.Screens;
using Zorvik.Assets.Ui;
using Zorvik.Inputs;
using Zorvik.Tests.Game;
using Zorvik.UI;

namespace Zorvik.Tests.Ui;

/// <summary>Lists follow the selection of players with keys or a gamepad.</summary>
public sealed class SelectionScrollingTests : GameTest
{
    private const int Rows = 20;
    private const float RowHeight = 100f;
    private const float Window = 350f;

    /// <summary>The distance from the first position to the last.</summary>
    private const float Range = Rows * RowHeight - Window;

    private readonly ScrollView _list;
    private readonly Button[] _rows;

    public SelectionScrollingTests()
    {
        Screen.SetSize(1920, 1080);
        new SceneObject("devices").AddComponent<ZorvikInputManager>();
        var module = new SceneObject("events").AddComponent<EventSystem>().SceneObject.AddComponent<ZorvikStandaloneInputModule>();
        module._defaultBindings = DataAsset.Create<StandaloneActionSetBindings>();
        ControlSheets.FillMenus(module._defaultBindings);
        _list = UiKit.List(UiKit.Screen(), out VerticalLayout column, spacing: 0f).At(UiAnchor.TopLeft, 0f, 0f, 600f, Window);
        _rows = [.. Enumerable.Range(0, Rows).Select(_ => UiKit.Button(column, "").Sized(height: RowHeight))];
        _rows[0].Select();
        StepFrames(60);
        Tap(Key.DownArrow);
    }

    private float Position => MathF.Round(_list.Content!.AnchoredPosition.Y);

    [Fact]
    public void ListScrollsOnlyAsFarAsTheSelectionNeeds()
    {
        Assert.Equal(0f, Position);
        for (int i = 2; i < 5; i++)
            Tap(Key.DownArrow);
        float position = Position;
        // The start of the next row is also visible.
        Assert.InRange(position, 5f * RowHeight - Window + 1f, 5.5f * RowHeight - Window);
        Tap(Key.UpArrow);
        Assert.Equal(position, Position);

        // While a key is held, the list keeps up with the selection.
        InputDriver.Press(Key.DownArrow);
        for (int i = 0; i < 200; i++)
        {
            StepFrames(1);
            int row = Array.FindIndex(_rows, static row => ReferenceEquals(row.SceneObject, EventSystem.Current!.Selected));
            Assert.InRange((row + 1) * RowHeight - Window - _list.Content!.AnchoredPosition.Y, -Window, RowHeight * 1.2f);
        }
        InputDriver.Release(Key.DownArrow);
        Assert.Equal(Range, Position);
    }

    [Fact]
    public void ListStaysWhereThePlayerScrollsItUntilTheNextDirection()
    {
        InputDriver.MoveMouse(OneDevice.FindMiddle(_list));
        StepFrames(2);
        Tap(Key.DownArrow);
        // The wheel also interrupts a list that still follows the selection.
        _rows[^1].Select();
        StepFrames(3);
        for (int i = 0; i < 3; i++)
        {
            InputDriver.Scroll(new Vector2(0f, 1f));
            StepFrames(3);
        }
        float position = Position;
        StepFrames(60);
        Assert.Equal(position, Position);
        Assert.True(position < Range - RowHeight);
        // There is no row below, but the selection becomes visible.
        Tap(Key.DownArrow);
        Assert.Equal(Range, Position);
    }

    /// <summary>The first press shows what the wheel has scrolled away, and the second one confirms it.</summary>
    [Theory]
    [InlineData("Enter")]
    [InlineData("Enter, with a hand on the mouse")]
    [InlineData("a click on the help bar")]
    public void ConfirmingAnInvisibleSelectionOnlyShowsIt(string how)
    {
        int clicks = 0;
        _rows[1].Clicked.AddListener(() => clicks++);
        Vector2 middle = OneDevice.FindMiddle(_list);
        InputDriver.MoveMouse(middle);
        StepFrames(2);
        Confirm();
        Assert.Equal(1, clicks);
        for (int i = 0; i < 10; i++)
        {
            InputDriver.Scroll(new Vector2(0f, -1f));
            StepFrames(2);
        }
        Assert.Equal(600f, Position);
        Confirm();
        Assert.Equal((1, true), (clicks, _list.IsItemVisible(_rows[1].UiRect, entirelyVisible: true)));
        Confirm();
        Assert.Equal(2, clicks);

        void Confirm()
        {
            if (how.StartsWith("Enter", StringComparison.Ordinal))
                InputDriver.Press(Key.Return);
            else
                ZorvikStandaloneInputModule.Module()!.Tap(InputActionType.Submit);
            for (int i = 0; i < 40; i++)
            {
                if (i == 4)
                    InputDriver.Release(Key.Return);
                if (how != "Enter")
                    InputDriver.MoveMouse(middle + new Vector2(i % 2, 0f));
                StepFrames(1);
            }
        }
    }

    private sealed class Cell : BaseGridLayoutItem;

    /// <summary>Long lists reuse the rows that the player scrolls away, except the selected one.</summary>
    [Fact]
    public void LongListDoesNotScrollBackAgainstTheWheel()
    {
        Canvas screen = UiKit.Screen();
        var handler = screen.SceneObject.AddComponent<BaseUIHandler>();
        MenuContext.MenuContextManager.PushContext(new MenuContext(handler, null));
        GridLayoutGroupDynamic grid = UiKit.LongList(screen, out UiRect template, RowHeight);
        ScrollView list = grid.ScrollRect!.At(UiAnchor.TopRight, 0f, 0f, 600f, Window);
        UiKit.Cell<Cell>(template);
        grid.InitCell += static (row, item) => row.GetComponent<Cell>()!.ItemIndex = item;
        grid.NbVirtualChildren = 40;
        StepFrames(2);
        grid.GetActiveChildById(0)!.GetComponent<Cell>()!.Select();
        InputDriver.MoveMouse(OneDevice.FindMiddle(list));
        StepFrames(30);
        for (int i = 0; i < 20; i++)
            Tap(Key.DownArrow);
        // The first press only shows the row, even if there is a button in the pressed direction.
        UiKit.Button(screen, "").At(UiAnchor.TopLeft, 0f, 0f, 600f, 1080f);
        foreach ((float direction, Key key) in new[] { (1f, Key.Return), (-1f, Key.LeftArrow) })
        {
            for (int i = 0; i < 12; i++)
            {
                float position = list.VerticalNormalizedPosition;
                InputDriver.Scroll(new Vector2(0f, direction));
                StepFrames(30);
                float way = (list.VerticalNormalizedPosition - position) * direction;
                Assert.True(way > 0f, $"notch {i}: {position} to {list.VerticalNormalizedPosition}");
            }
            Tap(key);
            Assert.True(list.IsItemVisible(grid.GetActiveChildById(20), entirelyVisible: true));
            Assert.Same(grid.GetActiveChildById(20)!.SceneObject, EventSystem.Current!.Selected);
        }
    }

    /// <summary>Views that stop at whole pages don't scroll back to the selection, so no press may wait for that.</summary>
    [Fact]
    public void ViewWithPagesConfirmsAnInvisibleSelectionAtOnce()
    {
        int clicks = 0;
        _rows[1].Clicked.AddListener(() => clicks++);
        _list.SceneObject.AddComponent<UIScrollRectStepped>();
        Vector2 middle = OneDevice.FindMiddle(_list);
        for (int i = 1; i <= 3; i++)
        {
            InputDriver.MoveMouse(middle + new Vector2(i, 0f));
            _list.VerticalNormalizedPosition = 0f;
            StepFrames(2);
            Tap(Key.Return);
            Assert.Equal((i, Range), (clicks, Position));
        }
    }

    /// <summary>The player confirms an item after scrolling, and the game selects another one because of that.</summary>
    [Fact]
    public void SelectionByTheGameIsShownEvenAfterTheWheel()
    {
        InputDriver.MoveMouse(OneDevice.FindMiddle(_list));
        StepFrames(2);
        InputDriver.Scroll(new Vector2(0f, -1f));
        StepFrames(2);
        _rows[1].SceneObject.SetActive(false);
        _rows[15].Select();
        StepFrames(60);
        Assert.True(_list.IsItemVisible(_rows[15].UiRect, entirelyVisible: true));
    }

    /// <summary>The frame after a selection can take long, and items above can grow later, for example in another language.</summary>
    [Fact]
    public void SelectionStaysVisibleAfterASlowFrameAndWhenOtherRowsGrow()
    {
        _rows[10].Select();
        StepFrames(1);
        GameLoop.Step(0.7);
        StepFrames(30);
        Assert.True(_list.IsItemVisible(_rows[10].UiRect, entirelyVisible: true));
        StepFrames(60);
        _rows[2].Sized(height: 5f * RowHeight);
        StepFrames(60);
        Assert.True(_list.IsItemVisible(_rows[10].UiRect, entirelyVisible: true));
        // Code can scroll to something else.
        _list.VerticalNormalizedPosition = 1f;
        StepFrames(60);
        Assert.Equal(0f, Position);
    }

    [Fact]
    public void ListDoesNotMoveUnderTheMouse()
    {
        // This row is only half visible.
        Vector2 edge = OneDevice.FindMiddle(_rows[3]) + new Vector2(0f, RowHeight * 0.3f);
        InputDriver.MoveMouse(edge);
        StepFrames(2);
        InputDriver.PressMouse(edge);
        StepFrames(3);
        InputDriver.ReleaseMouse(edge);
        StepFrames(60);
        Assert.Same(_rows[3].SceneObject, EventSystem.Current!.Selected);
        Assert.Equal(0f, Position);
    }

    [Fact]
    public void RowThatIsLargerThanTheListFillsTheList()
    {
        _rows[5].Sized(height: Window * 2f);
        StepFrames(2);
        _rows[5].Select();
        StepFrames(60);
        Assert.Equal(5f * RowHeight, Position);
        _rows[^1].Select();
        StepFrames(60);
        _rows[5].Select();
        StepFrames(60);
        Assert.Equal(5f * RowHeight + Window, Position);
    }

    /// <summary>A row of a vertical list can itself scroll horizontally.</summary>
    [Fact]
    public void NestedListsBothFollowTheSelection()
    {
        ScrollView inner = UiKit.RowList(_list.Content!, out HorizontalLayout row, spacing: 0f).Sized(height: RowHeight);
        Button[] cells = [.. Enumerable.Range(0, 10).Select(_ => UiKit.Button(row, "").Sized(200f))];
        StepFrames(2);
        cells[^1].Select();
        StepFrames(60);
        Assert.All([_list, inner], list => Assert.True(list.IsItemVisible(cells[^1].UiRect, entirelyVisible: true)));
    }

    private static void Tap(Key key)
    {
        InputDriver.Press(key);
        StepFrames(4);
        InputDriver.Release(key);
        StepFrames(40);
    }
}
