using SDL;
using Zorvik.Assets.Screens;
using Zorvik.Assets.Ui;
using Zorvik.Inputs;
using Zorvik.UI;
using Zorvik.UI.EventSystems;

namespace Zorvik.Tests;

/// <summary>A board of players on a screen of its own, and a player who reads it from end to end with one of his devices.</summary>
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

    private readonly Hand _hand;

    /// <summary>A place over the board, in pixels.</summary>
    private readonly Vector2 _grip = new(300f, 500f);
    private readonly char[] _characters = new char[16];
    private bool _isUnderWay;
    private float _held;

    public ScrolledBoard(int players, Hand hand)
    {
        _hand = hand;
        StaticConstructorAttribute.Initialize();
        new SceneObject("devices").AddComponent<ZorvikInputManager>();
        var module = new SceneObject("events").AddComponent<EventSystem>().SceneObject.AddComponent<ZorvikStandaloneInputModule>();
        module._defaultBindings = DataAsset.Create<StandaloneActionSetBindings>();
        ControlSheets.FillMenus(module._defaultBindings);
        if (hand == Hand.Pad) InputDriver.PlugIn(PadNumber);

        Canvas canvas = UiKit.Screen();
        var screen = canvas.SceneObject.AddComponent<Board>();
        UiKit.FocusFrame(1);
        List = UiKit.LongList(canvas, out UiRect template, UiStyle.RowHeight);
        List.ScrollRect!.At(UiAnchor.TopLeft, 0f, 0f, 900f, 900f);
        // Each sound that begins leaves a little behind, and this is about the rows.
        EngineObject.DestroyNow(List.ScrollRect!.GetComponent<AudioScrollRect>());
        Row row = UiKit.Cell<Row>(template);
        row.Rank = UiKit.Text(row, UiStyle.Number, "").Fill(20f);
        row.Points = UiKit.Text(row, UiStyle.Number, "", alignment: UiAnchor.MiddleRight).Fill(right: 20f);
        List.InitCell += Fill;
        List.NbVirtualChildren = players;
        MenuContext.MenuContextManager.PushContext(new MenuContext(screen, null));
        for (int i = 0; i < 70; i++) GameLoop.Step();
        if (hand is Hand.Mouse or Hand.Wheel) InputDriver.MoveMouse(_grip);
        else EventSystem.Current!.Select(List.GetActiveChildById(0)!.SceneObject);
    }

    public GridLayoutGroupDynamic List { get; }

    /// <summary>The row that keys or the pad have reached.</summary>
    public int Selected => EventSystem.Current!.Selected?.GetComponent<Row>()?.ItemIndex ?? -1;

    /// <summary>How far the board has moved, in rows.</summary>
    public float Place => (1f - List.GetScrollNormalizedPosition()) * (List.UiRect.Size.Y - List.ScrollRect!.UiRect.Size.Y) / List.GetTotalCellSpacing();

    /// <summary>The mouse has taken the board or let it go in this frame or the one before.</summary>
    public bool ChangesGrip => _hand == Hand.Mouse && _held is 0f or DragPerFrame or 2f * DragPerFrame;

    /// <summary>A frame in which he goes on down.</summary>
    public void ReadOn()
    {
        switch (_hand)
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

    /// <summary>Takes the board at its lower end, pulls it up, and takes it again.</summary>
    private void Drag()
    {
        Vector2 place = _grip + new Vector2(0f, _held);
        if (_held == 0f) InputDriver.PressMouse(place);
        else if (_held < 400f) InputDriver.MoveMouse(place);
        else InputDriver.ReleaseMouse(place);
        _held = _held < 400f ? _held + DragPerFrame : 0f;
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
        [Authored] internal Label Rank = null!, Points = null!;
    }
}
