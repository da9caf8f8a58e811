using SDL;
using Zorvik.Assets.Screens;
using Zorvik.Assets.Ui;
using Zorvik.Inputs;
using Zorvik.UI;
using Zorvik.UI.EventSystems;

namespace Zorvik.Tests;

/// <summary>A leaderboard on its own screen, and a player who scrolls it with one of the input devices.</summary>
internal sealed class ScrolledBoard
{
    public enum Hand
    {
        Mouse = 0,
        Wheel = 1,
        Keys = 2,
        Pad = 3,
    }

    private const int PadNumber = 2;
    private const float DragPerFrame = 24f;

    private readonly Hand _inputMethod;

    /// <summary>A point on the leaderboard, in pixels.</summary>
    private readonly Vector2 _grip = new(300f, 500f);
    private readonly char[] _characters = new char[16];
    private bool _isUnderWay;
    private float _dragDistance;

    public ScrolledBoard(int players, Hand hand)
    {
        _inputMethod = hand;
        StaticConstructorAttribute.Initialize();
        new SceneObject("devices").AddComponent<ZorvikInputManager>();
        var module = new SceneObject("events").AddComponent<EventSystem>().SceneObject.AddComponent<ZorvikStandaloneInputModule>();
        module._defaultBindings = DataAsset.Create<StandaloneActionSetBindings>();
        ControlSheets.FillMenus(module._defaultBindings);
        if (hand == Hand.Pad)
            InputDriver.PlugIn(PadNumber);

        Canvas canvas = UiKit.Screen();
        var screen = canvas.SceneObject.AddComponent<Board>();
        UiKit.FocusFrame(1);
        List = UiKit.LongList(canvas, out UiRect template, UiStyle.RowHeight);
        List.ScrollRect!.At(UiAnchor.TopLeft, 0f, 0f, 900f, 900f);
        // Remove the scroll sounds, because playing them allocates memory. Tests check that scrolling alone allocates none.
        EngineObject.DestroyNow(List.ScrollRect!.GetComponent<AudioScrollRect>());
        Row row = UiKit.Cell<Row>(template);
        row.Rank = UiKit.Text(row, UiStyle.Number, "").Fill(20f);
        row.Points = UiKit.Text(row, UiStyle.Number, "", alignment: UiAnchor.MiddleRight).Fill(right: 20f);
        List.InitCell += Fill;
        List.NbVirtualChildren = players;
        MenuContext.MenuContextManager.PushContext(new MenuContext(screen, null));
        for (int i = 0; i < 70; i++)
            GameLoop.Step();
        if (hand is Hand.Mouse or Hand.Wheel)
            InputDriver.MoveMouse(_grip);
        else
            EventSystem.Current!.Select(List.GetActiveChildById(0)!.SceneObject);
    }

    public GridLayoutGroupDynamic List { get; }

    /// <summary>Index of the row that is selected with keys or gamepad, or -1.</summary>
    public int Selected => EventSystem.Current!.Selected?.GetComponent<Row>()?.ItemIndex ?? -1;

    /// <summary>The scroll position in rows.</summary>
    public float Place =>
        (1f - List.GetScrollNormalizedPosition()) * (List.UiRect.Size.Y - List.ScrollRect!.UiRect.Size.Y) / List.GetTotalCellSpacing();

    /// <summary>Whether the mouse button was pressed or released within the last two frames.</summary>
    public bool IsGripChanging => _inputMethod == Hand.Mouse && _dragDistance is 0f or DragPerFrame or 2f * DragPerFrame;

    /// <summary>Runs a frame in which the player scrolls down.</summary>
    public void ScrollDown()
    {
        switch (_inputMethod)
        {
            case Hand.Mouse:
                Drag();
                break;
            case Hand.Wheel:
                InputDriver.Scroll(new Vector2(0f, -1f));
                break;
            case Hand.Keys when !_isUnderWay:
                InputDriver.Press(Key.DownArrow);
                break;
            case Hand.Pad when !_isUnderWay:
                InputDriver.Push(PadNumber, SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTY, 1f);
                break;
        }
        _isUnderWay = true;
        GameLoop.Step();
    }

    /// <summary>Presses the board, drags it up, releases it and starts again. Each call is one frame.</summary>
    private void Drag()
    {
        Vector2 place = _grip + new Vector2(0f, _dragDistance);
        if (_dragDistance == 0f)
            InputDriver.PressMouse(place);
        else if (_dragDistance < 400f)
            InputDriver.MoveMouse(place);
        else
            InputDriver.ReleaseMouse(place);
        _dragDistance = _dragDistance < 400f ? _dragDistance + DragPerFrame : 0f;
    }

    private void Fill(UiRect cell, int item)
    {
        Row row = cell.GetComponent<Row>()!;
        row.ItemIndex = item;
        (item + 1).TryFormat(_characters, out int length);
        row.Rank.SetText(_characters.AsSpan(0, length));
        (1_000_000 - 7 * item).TryFormat(_characters, out length);
        row.Points.SetText(_characters.AsSpan(0, length));
    }

    private sealed class Board : BaseUIHandler;

    private sealed class Row : BaseGridLayoutItem
    {
        [Authored]
        internal Label Rank = null!;

        [Authored]
        internal Label Points = null!;
    }
}
