namespace Zorvik.Tests.Ui;

public sealed class EventTests : UiTest
{
    private static readonly List<string> _calls = [];

    private sealed class Plate : Graphic;

    private class Hoverer : UiBehaviour, IPointerEnterHandler, IPointerExitHandler
    {
        public void OnPointerEnter(PointerEventData data) => _calls.Add($"{Name} enter");

        public void OnPointerExit(PointerEventData data) => _calls.Add($"{Name} exit");
    }

    private sealed class Clicker : UiBehaviour, IPointerDownHandler, IPointerUpHandler, IPointerClickHandler
    {
        public void OnPointerDown(PointerEventData data) => _calls.Add($"{Name} down");

        public void OnPointerUp(PointerEventData data) => _calls.Add($"{Name} up");

        public void OnPointerClick(PointerEventData data) => _calls.Add($"{Name} click {data.ClickCount}");
    }

    private sealed class Dragger : UiBehaviour, IPotentialDragHandler, IBeginDragHandler, IDragHandler, IEndDragHandler
    {
        public void OnPotentialDrag(PointerEventData data) => _calls.Add($"{Name} potential");

        public void OnBeginDrag(PointerEventData data) => _calls.Add($"{Name} begin");

        public void OnDrag(PointerEventData data) => _calls.Add($"{Name} drag");

        public void OnEndDrag(PointerEventData data) => _calls.Add($"{Name} end");
    }

    private sealed class Dropper : UiBehaviour, IDropHandler, IScrollHandler
    {
        public void OnDrop(PointerEventData data) => _calls.Add($"{Name} drop {data.Dragged!.Name}");

        public void OnScroll(PointerEventData data) => _calls.Add($"{Name} scroll {data.ScrollDelta.Y}");
    }

    private interface IHornHandler : IEventHandler
    {
        void OnHorn(string tune);
    }

    private sealed class Horn : UiBehaviour, IHornHandler
    {
        public void OnHorn(string tune) => _calls.Add($"{Name} {tune}");
    }

    public EventTests() => _calls.Clear();

    private UiRect Plated(string name, float x, Transform? parent = null)
    {
        UiRect rect = Child(parent ?? Canvas.Transform, 100f, 100f, name);
        rect.AnchoredPosition = new Vector2(x, 0f);
        rect.SceneObject.AddComponent<Plate>().BlocksPointers = true;
        return rect;
    }

    [Fact]
    public void PressAndReleaseOnAControlClicksItsNearestHandler()
    {
        UiRect button = Plated("button", 0f);
        UiRect icon = Plated("icon", 0f, button);
        button.SceneObject.AddComponent<Clicker>();
        GameLoop.Step();
        Click(CentreOf(icon));
        Click(CentreOf(icon));
        Assert.Equal(["button down", "button up", "button click 1", "button down", "button up", "button click 2"], Take());

        StepFrames(20);
        Press();
        Input.Mouse = Vector2.Zero;
        Release();
        Assert.Equal(["button down", "button up"], Take());
    }

    [Fact]
    public void DragEventsGoToTheDraggedObjectAndTheDropTarget()
    {
        UiRect card = Plated("card", -200f);
        UiRect slot = Plated("slot", 200f);
        card.SceneObject.AddComponent<Clicker>();
        card.SceneObject.AddComponent<Dragger>();
        slot.SceneObject.AddComponent<Dropper>();
        GameLoop.Step();
        Input.Mouse = CentreOf(card);
        Press();
        Input.Mouse += new Vector2(9f, 0f);
        GameLoop.Step();
        Assert.Equal(["card down", "card potential"], Take());
        Input.Mouse = CentreOf(slot);
        GameLoop.Step();
        Release();
        Assert.Equal(["card begin", "card drag", "card up", "slot drop card", "card end"], Take());
        Input.Scroll = new Vector2(0f, -2f);
        GameLoop.Step();
        Assert.Equal(["slot scroll -2"], Take());
    }

    [Fact]
    public void PointersEnterAndLeaveUpToTheCommonAncestor()
    {
        UiRect panel = Plated("panel", 0f);
        UiRect left = Plated("left", -30f, panel);
        UiRect right = Plated("right", 200f, panel);
        foreach (UiRect rect in new[] { panel, left, right })
            rect.SceneObject.AddComponent<Hoverer>();
        Input.Mouse = Vector2.One;
        GameLoop.Step();
        Input.Mouse = CentreOf(left);
        GameLoop.Step();
        Input.Mouse = CentreOf(right);
        GameLoop.Step();
        Input.Mouse = Vector2.One;
        GameLoop.Step();
        Assert.Equal(["left enter", "panel enter", "left exit", "right enter", "panel exit", "right exit"], Take());
    }

    [Fact]
    public void TouchesTakePrecedenceOverTheMouse()
    {
        UiRect button = Plated("button", 0f);
        button.SceneObject.AddComponent<Clicker>();
        button.SceneObject.AddComponent<Hoverer>();
        Input.Mouse = CentreOf(button) + new Vector2(500f, 0f);
        Input.Touches.Add(
            new UiTouch
            {
                Id = 3,
                Position = CentreOf(button),
                Began = true,
                Ended = true,
            }
        );
        GameLoop.Step();
        Assert.Equal(["button enter", "button down", "button up", "button click 1", "button exit"], Take());
        Assert.False(Events.IsPointerOver(3));

        // A cancelled touch doesn't click. The pointer leaves both the icon and the button.
        UiRect icon = Plated("icon", 0f, button);
        icon.SceneObject.AddComponent<Hoverer>();
        GameLoop.Step();
        Take();
        Input.Touches[0] = Input.Touches[0] with { Canceled = true };
        GameLoop.Step();
        Assert.Equal(["icon enter", "button enter", "button down", "button up", "icon exit", "button exit"], Take());

        Input.Touches[0] = Input.Touches[0] with { IsIndirect = true };
        Input.Mouse = CentreOf(button);
        Press();
        Assert.Empty(_calls);
    }

    [Fact]
    public void CanvasGroupsAndMasksLimitWhatReceivesPointers()
    {
        UiRect behind = Plated("behind", 0f);
        UiRect front = Plated("front", 0f);
        GameLoop.Step();
        Vector2 centre = CentreOf(front);
        Assert.Equal("front", EventSystem.HitAt(centre).Target!.Name);

        var group = front.SceneObject.AddComponent<CanvasGroup>();
        group.Alpha = 0f;
        Assert.Equal("front", EventSystem.HitAt(centre).Target!.Name);
        group.BlocksRays = false;
        Assert.Equal("behind", EventSystem.HitAt(centre).Target!.Name);

        UiRect window = Child(Canvas.Transform, 40f, 40f, "window");
        window.SceneObject.AddComponent<RectMask>();
        behind.SetParent(window);
        Assert.Equal("behind", EventSystem.HitAt(centre).Target!.Name);
        Assert.False(EventSystem.HitAt(centre + new Vector2(30f, 0f)).IsValid);
    }

    [Fact]
    public void CustomUiEventReachesTheNearestEnabledHandlerAbove()
    {
        UiRect outer = Child(Canvas.Transform, 10f, 10f, "outer");
        UiRect inner = Child(outer, 10f, 10f, "inner");
        outer.SceneObject.AddComponent<Horn>();
        EventFunction<IHornHandler> honk = static (handler, data) => handler.OnHorn(data.Used ? "again" : "honk");
        Assert.False(UiEvents.Execute(inner.SceneObject, new EventData(Events), honk));
        Assert.Same(outer.SceneObject, UiEvents.ExecuteUpwards(inner.SceneObject, new EventData(Events), honk));
        Assert.Same(outer.SceneObject, UiEvents.FindHandler<IHornHandler>(inner.SceneObject));
        outer.GetComponent<Horn>()!.Enabled = false;
        Assert.Null(UiEvents.FindHandler<IHornHandler>(inner.SceneObject));
        Assert.Equal(["outer honk"], Take());
        Assert.Throws<ArgumentException>(() => UiEvents.Expect<AxisEventData>(new EventData(Events)));
    }

    [Fact]
    public void DestroyedSelectionStaysUntilItIsReplaced()
    {
        UiRect rect = Child(Canvas.Transform, 10f, 10f);
        Events.Select(rect.SceneObject);
        EngineObject.DestroyNow(rect.SceneObject);
        Assert.NotNull((object?)Events.Selected);
        Assert.True(Events.Selected == null);
        Events.Select(null);
        Assert.Null((object?)Events.Selected);
    }

    private static string[] Take()
    {
        string[] calls = [.. _calls];
        _calls.Clear();
        return calls;
    }

    [Fact]
    public void FirstKeyPressOnlySelectsAControlIfNoneIsSelected()
    {
        int pressed = 0;
        var closed = Child(Canvas.Transform, 100f, 50f).SceneObject.AddComponent<Button>();
        closed.Interactable = false;
        var open = Child(Canvas.Transform, 100f, 50f).SceneObject.AddComponent<Button>();
        open.Clicked.AddListener(() => pressed++);
        Events.Select(closed.SceneObject);
        closed.SceneObject.SetActive(false);
        Input.Submit = true;
        GameLoop.Step();
        Assert.Same(open.SceneObject, Events.Selected);
        Assert.Equal(0, pressed);
        GameLoop.Step();
        Assert.Equal(1, pressed);

        // While screens load, the event system itself is selected as a placeholder.
        Events.Select(Events.SceneObject);
        GameLoop.Step();
        Assert.Same(open.SceneObject, Events.Selected);
        Assert.Equal(1, pressed);
    }

    [Fact]
    public void SidewaysNavigationSkipsAWideButtonBelow()
    {
        Button left = Make(-198f, 49f, 84f);
        Button right = Make(198f, 49f, 84f);
        Button wide = Make(0f, -49f, 486f);
        Assert.Same(right, left.FindSelectableOnRight());
        Assert.Same(left, right.FindSelectableOnLeft());
        Assert.Same(wide, left.FindSelectableOnDown());
        // The up key selects the control in the next row, although a control farther up lies straighter ahead.
        Button main = Make(-138f, -400f, 520f);
        Button tab = Make(0f, -518f, 270f);
        Make(144f, -312f, 340f);
        Assert.Same(main, tab.FindSelectableOnUp());
    }

    private Button Make(float x, float y, float width)
    {
        UiRect rect = Child(Canvas.Transform, width, 78f);
        rect.LocalPosition = new Vector3(x, y, 0f);
        return rect.SceneObject.AddComponent<Button>();
    }

    /// <summary>
    /// Each case gives the centre and width of three controls: the selected control, the expected next control, and a control that must not be
    /// selected.
    /// </summary>
    [Theory]
    [InlineData("a switch in the next row", MoveDirection.Down, 0f, 0f, 460f, -180f, -100f, 100f, 0f, -300f, 460f)]
    [InlineData("a switch at the end of its row", MoveDirection.Down, 0f, 0f, 840f, 370f, -170f, 100f, 0f, -400f, 840f)]
    [InlineData("a wide slider below a tab", MoveDirection.Down, -640f, 0f, 250f, 0f, -150f, 1500f, -500f, -330f, 600f)]
    [InlineData("a field that begins beside the tab", MoveDirection.Down, 0f, 0f, 250f, 330f, -100f, 250f, 0f, -600f, 300f)]
    [InlineData("a button at the other end", MoveDirection.Right, -760f, 0f, 300f, 760f, 0f, 300f, -450f, 130f, 160f)]
    public void NavigationPrefersTheControlStraightAhead(
        string what,
        MoveDirection way,
        float x,
        float y,
        float width,
        float meantX,
        float meantY,
        float meantWidth,
        float otherX,
        float otherY,
        float otherWidth
    )
    {
        Button from = Make(x, y, width);
        Button meant = Make(meantX, meantY, meantWidth);
        Make(otherX, otherY, otherWidth);
        Assert.True(ReferenceEquals(meant, way == MoveDirection.Down ? from.FindSelectableOnDown() : from.FindSelectableOnRight()), what);
        Assert.True(
            ReferenceEquals(from, way == MoveDirection.Down ? meant.FindSelectableOnUp() : meant.FindSelectableOnLeft()),
            $"back from {what}"
        );
    }

    [Fact]
    public void NavigationStaysWithinTheNavigationRoot()
    {
        UiRect dialog = Child(Canvas.Transform, 400f, 200f, "dialog");
        Button yes = Plated("yes", -100f, dialog).SceneObject.AddComponent<Button>();
        Button no = Plated("no", 100f, dialog).SceneObject.AddComponent<Button>();
        Button behind = Plated("behind", 260f).SceneObject.AddComponent<Button>();
        GameLoop.Step();
        Assert.Same(behind, no.FindSelectableOnRight());

        Events.NavigationRoot = dialog;
        Assert.Same(no, yes.FindSelectableOnRight());
        Assert.Null(no.FindSelectableOnRight());
        Assert.Same(no, behind.FindSelectableOnLeft());

        EngineObject.DestroyNow(dialog.SceneObject);
        Assert.Null(behind.FindSelectableOnLeft());
    }
}
