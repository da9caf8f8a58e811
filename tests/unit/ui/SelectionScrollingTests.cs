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

    [Fact]
    public void ConfirmingAnInvisibleSelectionOnlyShowsIt()
    {
        int clicks = 0;
        _rows[1].Clicked.AddListener(() => clicks++);
        InputDriver.MoveMouse(OneDevice.FindMiddle(_list));
        StepFrames(2);
        Tap(Key.Return);
        Assert.Equal(1, clicks);
        for (int i = 0; i < 10; i++)
        {
            InputDriver.Scroll(new Vector2(0f, -1f));
            StepFrames(2);
        }
        Assert.Equal(600f, Position);
        Tap(Key.Return);
        Assert.Equal((1, true), (clicks, _list.IsItemVisible(_rows[1].UiRect, entirelyVisible: true)));
        Tap(Key.Return);
        Assert.Equal(2, clicks);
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
