using SDL;
using Zorvik.Assets.Ui;

namespace Zorvik.Tests.Ui;

/// <summary>Buttons, text fields, lists and other controls, used with mouse, keyboard and gamepad.</summary>
public sealed class ControlTests : EngineTest
{
    private readonly Canvas _screen;
    private readonly EventSystem _events;

    public ControlTests()
    {
        Screen.SetSize(1920, 1080);
        _screen = UiKit.Screen();
        _events = new SceneObject("events").AddComponent<EventSystem>();
        _events.SceneObject.AddComponent<PlainInputModule>();
        StepFrames(2);
    }

    private sealed class Panel : UiBehaviour
    {
        public readonly List<string> Calls = [];

        public void Close() => Calls.Add("close");

        public void Show(int page) => Calls.Add($"page {page}");

        public void Turn(bool on) => Calls.Add($"turn {on}");
    }

    private static Vector2 CentreOf(Component target)
    {
        var corners = new Vector3[4];
        ((UiRect)target.Transform).GetWorldCorners(corners);
        return (corners[0] + corners[2]) * 0.5f;
    }

    private static void Click(Vector2 at)
    {
        InputDriver.PressMouse(at);
        GameLoop.Step();
        InputDriver.ReleaseMouse(at);
        StepFrames(2);
    }

    private static void Tap(Key key)
    {
        InputDriver.Press(key);
        GameLoop.Step();
        InputDriver.Release(key);
        StepFrames(2);
    }

    [Fact]
    public void ClonedButtonsCallTheListenersOfTheirOwnPanel()
    {
        UiRect box = UiKit.Box(_screen).Fill();
        var panel = box.SceneObject.AddComponent<Panel>();
        Button button = UiKit.Button(box, "GO").At(UiAnchor.MiddleCenter, 0f, 0f, 200f, 80f);
        button.Clicked.Bind(panel.Close);
        button.Clicked.Bind(panel.Show, 3);
        StepFrames(2);
        Click(CentreOf(button));
        Assert.Equal(["close", "page 3"], panel.Calls);
        Assert.Same(button.SceneObject, _events.Selected);

        box.SceneObject.SetActive(false);
        UiRect copy = EngineObject.Clone(box, _screen.Transform);
        copy.SceneObject.SetActive(true);
        StepFrames(2);
        Click(CentreOf(copy.GetComponentInChildren<Button>()!));
        Assert.Equal(["close", "page 3"], copy.GetComponent<Panel>()!.Calls);
        Assert.Equal(2, panel.Calls.Count);

        copy.SceneObject.AddComponent<CanvasGroup>().Interactable = false;
        Click(CentreOf(copy.GetComponentInChildren<Button>()!));
        Assert.Equal(2, copy.GetComponent<Panel>()!.Calls.Count);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ScreenLooksTheSameAfterCloningAndStoring(bool isStored)
    {
        UiRect box = UiKit.Box(_screen).Fill();
        VerticalLayout column = UiKit.Column(box).Fill();
        var group = column.SceneObject.AddComponent<ToggleGroup>();
        UiKit.Tab(column, "TAB", group, isOn: true).Sized(height: 60f);
        UiKit.CheckBox(column, isOn: true).Sized(height: 60f);
        UiKit.Slider(column, 0.3f).Sized(height: 60f);
        UiKit.Field(column, "hint", "text").Sized(height: 60f);
        UiKit.Choice(column, 1, "one", "two").Sized(height: 60f);
        UiKit.List(column, out VerticalLayout list).Sized(height: 200f);
        UiKit.Button(list, "BUTTON").Sized(height: 60f);
        list.SceneObject.AddComponent<EventTrigger>().Entries.Add(new EventTriggerEntry());
        StepFrames(20);
        Vector3[] before = _screen.Batches.Positions.ToArray();

        SceneObject source = box.SceneObject;
        if (isStored)
        {
            var writer = new BundleWriter("screens");
            writer.Add("screen", source);
            source = ContentBundle.Open(writer.Write())!.Load<SceneObject>("screen")!;
        }
        SceneObject copy = EngineObject.Clone(source, _screen.Transform);
        EngineObject.DestroyNow(box.SceneObject);
        StepFrames(20);
        Vector3[] after = _screen.Batches.Positions.ToArray();
        Assert.Equal(before.Length, after.Length);
        Assert.All(before.Zip(after), pair => Assert.True((pair.First - pair.Second).Length < 0.01f));
        Assert.NotSame(group, copy.GetComponentInChildren<Toggle>()!.Group);
    }

    [Fact]
    public void GamepadMovesTheSelectionBetweenControls()
    {
        Button left = UiKit.Button(_screen, "LEFT").At(UiAnchor.MiddleCenter, -300f, 0f, 200f, 80f);
        Button right = UiKit.Button(_screen, "RIGHT").At(UiAnchor.MiddleCenter, 300f, 40f, 200f, 80f);
        Button below = UiKit.Button(_screen, "BELOW").At(UiAnchor.MiddleCenter, -280f, -300f, 200f, 80f);
        int clicks = 0;
        below.Clicked.AddListener(() => clicks++);
        _events.FirstSelected = left.SceneObject;
        InputDriver.PlugIn(1);
        StepFrames(2);
        Push(0f, 0f);

        Push(1f, 0f);
        Assert.Same(left.SceneObject, _events.Selected);
        Push(1f, 0f);
        Assert.Same(right.SceneObject, _events.Selected);
        Push(-1f, 0f);
        Push(0f, 1f);
        Assert.Same(below.SceneObject, _events.Selected);
        right.Interactable = false;
        Push(1f, 0f);
        Assert.Same(below.SceneObject, _events.Selected);

        InputDriver.Press(1, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH);
        GameLoop.Step();
        InputDriver.Release(1, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH);
        StepFrames(2);
        Assert.Equal(1, clicks);

        // Pushes the stick so briefly that the selection moves only once.
        static void Push(float x, float y)
        {
            Lean(x, y);
            StepFrames(5);
            Lean(0f, 0f);
            StepFrames(2);
        }

        static void Lean(float x, float y)
        {
            InputDriver.Push(1, SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTX, x);
            InputDriver.Push(1, SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTY, y);
        }
    }

    [Fact]
    public void ButtonStatesChangeTheTintButNotTheColour()
    {
        Button button = UiKit.Button(_screen, "GO", isMain: true).At(UiAnchor.MiddleCenter, 0f, 0f, 200f, 80f);
        Graphic face = button.TargetGraphic!;
        Color own = face.Color;
        StepFrames(2);
        InputDriver.MoveMouse(CentreOf(button));
        StepFrames(20);
        Assert.Equal(button.Colors.Highlighted, face.Tint);
        InputDriver.PressMouse(CentreOf(button));
        StepFrames(20);
        Assert.Equal(button.Colors.Pressed, face.Tint);
        button.Interactable = false;
        StepFrames(20);
        Assert.Equal(button.Colors.Disabled, face.Tint);
        Assert.Equal(own, face.Color);
        InputDriver.ReleaseMouse(CentreOf(button));
        GameLoop.Step();
    }

    [Fact]
    public void OnlyOneToggleOfAGroupIsOn()
    {
        var group = UiKit.Box(_screen).SceneObject.AddComponent<ToggleGroup>();
        var panel = group.SceneObject.AddComponent<Panel>();
        Toggle a = UiKit.Tab(group, "A", group, isOn: true);
        Toggle b = UiKit.Tab(group, "B", group);
        a.ValueChanged.Bind(panel.Turn);
        b.IsOn = true;
        Assert.False(a.IsOn);
        b.IsOn = false;
        Assert.True(b.IsOn);
        group.AllowsNone = true;
        b.IsOn = false;
        Assert.Null(group.On);
        Assert.Equal(["turn False"], panel.Calls);
    }

    [Fact]
    public void SliderFollowsPointerAndKeys()
    {
        Slider slider = UiKit.Slider(_screen, 0f).At(UiAnchor.MiddleCenter, 0f, 0f, 436f, 60f);
        slider.MaxValue = 10f;
        slider.WholeNumbers = true;
        StepFrames(2);
        Vector2 centre = CentreOf(slider);
        InputDriver.PressMouse(centre + new Vector2(100f, 0f));
        GameLoop.Step();
        Assert.Equal(8f, slider.Value);
        InputDriver.MoveMouse(centre + new Vector2(-900f, 40f));
        GameLoop.Step();
        Assert.Equal(0f, slider.Value);
        InputDriver.ReleaseMouse(centre);
        StepFrames(2);
        Tap(Key.RightArrow);
        Assert.Equal(1f, slider.Value);
        slider.Direction = BarDirection.RightToLeft;
        Tap(Key.RightArrow);
        Assert.Equal(0f, slider.Value);
        Button below = UiKit.Button(_screen, "BUTTON").At(UiAnchor.MiddleCenter, 0f, -100f, 400f, 60f);
        StepFrames(2);
        foreach (bool leadsOn in new[] { false, true })
        {
            slider.SubmitMovesOn = leadsOn;
            Tap(Key.Return);
            Assert.Same(leadsOn ? below.SceneObject : slider.SceneObject, EventSystem.Current!.Selected);
        }
    }

    [Fact]
    public void TextFieldAcceptsTypedTextAndKeys()
    {
        TextField field = UiKit.Field(_screen, "name").At(UiAnchor.MiddleCenter, 0f, 0f, 400f, 60f);
        var said = new List<string>();
        field.Ended.AddListener(text => said.Add(text));
        field.MaxCharacters = 6;
        StepFrames(2);
        Click(CentreOf(field));
        Assert.True(field.IsEditing && Keyboard.IsTyping);
        Type("Ayla\tK");
        Tap(Key.LeftArrow);
        Tap(Key.Backspace);
        Type("o!!");
        Assert.Equal("Aylo!K", field.Text);
        Tap(Key.Return);
        Assert.False(Keyboard.IsTyping);

        Tap(Key.Return);
        Type("x");
        Assert.Equal("x", field.Text);
        Tap(Key.Escape);
        Assert.Equal("Aylo!K", field.Text);
        Assert.Equal(["Aylo!K", "Aylo!K"], said);

        // Each key moves the selection by one control. Return keeps an empty field selected, because its text is missing.
        SceneObject[] others =
        [
            .. new[] { 100f, -100f, -200f }.Select(y =>
                UiKit.Button(_screen, "on").At(UiAnchor.MiddleCenter, 0f, y, 200f, 60f).SceneObject
            ),
        ];
        (Key Key, string Text, SceneObject Next)[] presses =
        [
            (Key.Tab, "", others[1]),
            (Key.DownArrow, "", others[1]),
            (Key.UpArrow, "", others[0]),
            (Key.Return, "x", others[1]),
            (Key.Return, "", field.SceneObject),
            (Key.Return, "  ", field.SceneObject),
        ];
        foreach ((Key key, string text, SceneObject next) in presses)
        {
            field.Text = text;
            Click(CentreOf(field));
            Tap(key);
            Assert.Equal((false, next), (field.IsEditing, _events.Selected));
        }

        static void Type(string text)
        {
            InputDriver.Type(text);
            StepFrames(2);
        }
    }

    [Theory]
    [InlineData("ALI")]
    [InlineData("עלי")]
    [InlineData("ALI עלי")]
    [InlineData("עלי99")]
    public void TextSelectionIsMarkedInFullWidth(string text)
    {
        TextField field = UiKit.Field(_screen, "name", text).At(UiAnchor.MiddleCenter, 0f, 0f, 400f, 60f);
        StepFrames(2);
        Click(CentreOf(field));
        UiRect mark = field.Display!.UiRect.Find("Selection") as UiRect ?? throw new InvalidOperationException();
        Assert.Equal(field.Display.PreferredWidth, mark.Size.X, 0.1f);
    }

    [Theory]
    [InlineData("ALI")]
    [InlineData("עלי")]
    public void ArrowKeysMoveTheCaretInTheirDirection(string text)
    {
        TextField field = UiKit.Field(_screen, "name", text).At(UiAnchor.MiddleCenter, 0f, 0f, 400f, 60f);
        StepFrames(2);
        Click(CentreOf(field));
        Transform caret = field.Display!.UiRect.Find("Caret")!;
        Tap(Key.LeftArrow);
        float left = caret.LocalPosition.X;
        Tap(Key.RightArrow);
        float middle = caret.LocalPosition.X;
        Tap(Key.RightArrow);
        Assert.True(left < middle && middle < caret.LocalPosition.X);
    }

    /// <summary>Text is expected only while a visible field is selected. Otherwise an input method would intercept key presses in a race.</summary>
    [Fact]
    public void KeyboardExpectsTextOnlyWhileAVisibleFieldIsSelected()
    {
        TextField[] fields = [.. new[] { 50f, -50f }.Select(y => UiKit.Field(_screen, "name").At(UiAnchor.MiddleCenter, 0f, y, 400f, 60f))];
        StepFrames(2);
        fields[0].Select();
        fields[1].Select();
        fields[0].SceneObject.SetActive(false);
        Assert.True(Keyboard.ExpectsText);
        fields[1].SceneObject.SetActive(false);
        Assert.False(Keyboard.ExpectsText);
        fields[1].SceneObject.SetActive(true);
        Assert.True(Keyboard.ExpectsText);
        EngineObject.Destroy(fields[1].SceneObject);
        StepFrames(1);
        Assert.False(Keyboard.ExpectsText);
    }

    [Fact]
    public void DropDownOpensItsListAndAcceptsAChoice()
    {
        DropDown choice = UiKit.Choice(_screen, 1, "one", "two", "three").At(UiAnchor.MiddleCenter, 0f, 0f, 400f, 60f);
        StepFrames(2);
        int closed = choice.Transform.ChildCount;
        Click(CentreOf(choice));
        Assert.Equal(closed + 1, choice.Transform.ChildCount);
        DropDownItem[] items = choice.GetComponentsInChildren<DropDownItem>();
        Assert.Equal(["one", "two", "three"], items.Select(item => item.Label!.Text));
        Assert.Same(items[1].SceneObject, _events.Selected);
        // Keys don't leave the list for the controls above and below it.
        UiKit.Button(_screen, "below").At(UiAnchor.MiddleCenter, 0f, -70f, 400f, 60f);
        UiKit.Button(_screen, "above").At(UiAnchor.MiddleCenter, 0f, 70f, 400f, 60f);
        (Key Key, int Expected)[] presses =
        [
            (Key.UpArrow, 0),
            (Key.UpArrow, 0),
            (Key.DownArrow, 1),
            (Key.RightArrow, 1),
            (Key.DownArrow, 2),
            (Key.DownArrow, 2),
        ];
        foreach ((Key key, int expected) in presses)
        {
            Tap(key);
            Assert.Same(items[expected].SceneObject, _events.Selected);
        }

        Click(CentreOf(items[2]));
        Assert.Equal("three", choice.Label!.Text);
        Assert.Equal(closed, choice.Transform.ChildCount);

        Click(CentreOf(choice));
        Click(new Vector2(5f, 5f));
        Assert.False(choice.IsOpen);
        Assert.Equal(2, choice.Value);

        // Going back closes only the list, not the screen.
        Click(CentreOf(choice));
        var back = new EventData(_events);
        UiEvents.ExecuteUpwards(_events.Selected, back, UiEvents.Cancel);
        Assert.Equal((false, true), (choice.IsOpen, back.Used));
    }

    [Fact]
    public void ScrollViewReturnsContentThatIsPulledPastItsEnd()
    {
        ScrollView view = UiKit.List(_screen, out VerticalLayout list, spacing: 0f).At(UiAnchor.MiddleCenter, 0f, 0f, 400f, 300f);
        for (int i = 0; i < 10; i++)
            UiKit.Panel(list, UiStyle.Raised).Sized(height: 60f);
        StepFrames(3);
        Assert.Equal(1f, view.VerticalNormalizedPosition, 0.001f);
        view.VerticalNormalizedPosition = 0f;
        Assert.Equal(300f, list.UiRect.AnchoredPosition.Y, 0.01f);
        StepFrames(2);
        Assert.Equal(0f, view.VerticalBar!.Value, 0.001f);
        Assert.Equal(0.5f, view.VerticalBar.Part, 0.001f);

        // Pulled past its end, the content moves less and less, and springs back when released.
        Vector2 finger = CentreOf(view);
        InputDriver.PressMouse(finger);
        GameLoop.Step();
        InputDriver.MoveMouse(finger + new Vector2(0f, 20f));
        GameLoop.Step();
        InputDriver.MoveMouse(finger + new Vector2(0f, 140f));
        GameLoop.Step();
        Assert.InRange(list.UiRect.AnchoredPosition.Y, 310f, 400f);
        InputDriver.ReleaseMouse(finger + new Vector2(0f, 140f));
        StepFrames(90);
        Assert.Equal(300f, list.UiRect.AnchoredPosition.Y, 0.5f);

        view.Movement = ScrollMovement.Clamped;
        InputDriver.MoveMouse(finger);
        InputDriver.Scroll(new Vector2(0f, 1f));
        StepFrames(2);
        Assert.Equal(240f, list.UiRect.AnchoredPosition.Y, 0.5f);
        InputDriver.Scroll(new Vector2(0f, 50f));
        StepFrames(2);
        Assert.Equal(0f, list.UiRect.AnchoredPosition.Y, 0.5f);
    }

    /// <summary>Turning the wheel down and pushing it to the right both scroll a horizontal list forwards.</summary>
    [Theory]
    [InlineData(0f, -1f)]
    [InlineData(1f, 0f)]
    public void MouseWheelScrollsAHorizontalListForwards(float x, float y)
    {
        ScrollView view = UiKit.List(_screen, out VerticalLayout list, spacing: 0f).At(UiAnchor.MiddleCenter, 0f, 0f, 400f, 300f);
        list.UiRect.Set(Vector2.Zero, new Vector2(0f, 1f), Vector2.Zero, new Vector2(2000f, 0f));
        view.Horizontal = true;
        view.Vertical = false;
        StepFrames(3);
        float before = list.UiRect.AnchoredPosition.X;
        InputDriver.MoveMouse(CentreOf(view));
        InputDriver.Scroll(new Vector2(x, y));
        StepFrames(2);
        Assert.True(list.UiRect.AnchoredPosition.X < before);
    }

    [Fact]
    public void ListPlaysItsSoundOnlyWhileItScrollsFreely()
    {
        ScrollView view = UiKit.List(_screen, out VerticalLayout list, spacing: 0f).At(UiAnchor.MiddleCenter, 0f, 0f, 400f, 300f);
        for (int i = 0; i < 100; i++)
            UiKit.Panel(list, UiStyle.Raised).Sized(height: 60f);
        StepFrames(3);
        SoundSource sound = view.GetComponent<SoundSource>()!;
        Assert.False(sound.IsPlaying);
        view.Velocity = new Vector2(0f, 900f);
        StepFrames(2);
        Assert.True(sound.IsPlaying);
        StepFrames(240);
        Assert.False(sound.IsPlaying);
    }
}
