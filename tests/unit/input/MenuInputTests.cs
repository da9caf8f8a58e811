using SDL;
using Zorvik.Assets.Screens;
using Zorvik.Assets.Ui;
using Zorvik.Inputs;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.UI;
using Zorvik.UI.EventSystems;

namespace Zorvik.Tests.Input;

/// <summary>Keys and gamepads in menus.</summary>
public sealed class MenuInputTests : GameTest
{
    private const int Pad = 2;

    /// <summary>Frames after which a control that the game has selected accepts presses.</summary>
    private const int Look = 20;

    private readonly List<string> _received = [];
    private readonly Control[] _row = new Control[3];
    private readonly ZorvikStandaloneInputModule _module;
    private readonly Screen _screen;

    public MenuInputTests()
    {
        new SceneObject("devices").AddComponent<ZorvikInputManager>();
        _module = new SceneObject("events").AddComponent<EventSystem>().SceneObject.AddComponent<ZorvikStandaloneInputModule>();
        _module._defaultBindings = DataAsset.Create<StandaloneActionSetBindings>();
        ControlSheets.FillMenus(_module._defaultBindings);
        _screen = Open("first");
        for (int i = 0; i < _row.Length; i++)
            _row[i] = Add(_screen, $"{i}", 100f * i);
        _row[0].Select();
        StepFrames(Look);
    }

    private static SceneObject? Selected => EventSystem.Current!.Selected;

    [Fact]
    public void HeldDirectionRepeatsAfterDelay()
    {
        var moves = new List<float>();
        float begin = Clock.UnscaledTime;
        _module.OnFailedMove += _ => moves.Add(Clock.UnscaledTime - begin);
        _row[2].Select();
        StepFrames(1);
        begin = Clock.UnscaledTime;
        InputDriver.Press(Key.RightArrow);
        StepFrames(48);
        Assert.Equal(4, moves.Count);
        Assert.All(moves.Zip([0f, 0.5f, 0.6f, 0.7f]), pair => Assert.InRange(pair.First - pair.Second, 0f, 0.06f));
        InputDriver.Release(Key.RightArrow);
        StepFrames(1);
        Tap(Key.LeftArrow);
        Assert.Same(_row[1].SceneObject, Selected);
    }

    [Fact]
    public void KeyPressesAControlOnlyIfReleasedWhileItIsSelected()
    {
        InputDriver.Press(Key.Return);
        StepFrames(5);
        Assert.Equal(["0 begins"], Take());
        InputDriver.Release(Key.Return);
        StepFrames(1);
        Assert.Equal(["0 ends", "0 pressed"], Take());

        InputDriver.Press(Key.Return);
        StepFrames(2);
        _row[1].Select();
        StepFrames(1);
        InputDriver.Release(Key.Return);
        StepFrames(2);
        Assert.Equal(["0 begins", "0 ends"], Take());
        StepFrames(Look);

        // Only some controls handle a long press. For all others it is a normal one.
        foreach ((float seconds, string end) in new[] { (0.5f, "1 held"), (2.1f, "1 held for long") })
        {
            InputDriver.Press(Key.Return);
            StepFrames((int)(seconds * 60f));
            InputDriver.Release(Key.Return);
            StepFrames(1);
            Assert.Equal(["1 begins", "1 ends", "1 pressed"], Take());
            var holder = _row[1].SceneObject.AddComponent<HoldRecorder>();
            holder.Received = _received;
            InputDriver.Press(Key.Return);
            StepFrames((int)(seconds * 60f));
            InputDriver.Release(Key.Return);
            StepFrames(1);
            Assert.Equal(["1 begins", "1 ends", end], Take());
            EngineObject.DestroyNow(holder);
        }
    }

    [Fact]
    public void RemovingTheSelectedControlSelectsThePreviousOne()
    {
        Tap(Key.RightArrow);
        Tap(Key.RightArrow);
        _row[2].SceneObject.SetActive(false);
        StepFrames(2);
        Assert.Same(_row[1].SceneObject, Selected);
        EngineObject.DestroyNow(_row[1].SceneObject);
        StepFrames(2);
        Assert.Same(_row[0].SceneObject, Selected);
        EventSystem.Current!.Select(null);
        StepFrames(2);
        Assert.Same(_row[0].SceneObject, Selected);
    }

    /// <summary>Controls below a window can't take the selection from the window.</summary>
    [Fact]
    public void ControlsBehindAModalWindowCannotBeSelected()
    {
        Screen window = Open("window", MenuContext.DEFAULT_FLAGS | MenuContext.ContextFlags.Modal);
        Control answer = Add(window, "answer", 50f);
        answer.Select();
        StepFrames(2);
        _row[1].Select();
        StepFrames(2);
        Assert.Same(answer.SceneObject, Selected);
        _screen.IsInteractable = true;
        _screen.SetCurrentSelectable(_row[2].SceneObject);
        Assert.Same(answer.SceneObject, Selected);
        EngineObject.DestroyNow(answer.SceneObject);
        _row[1].Select();
        StepFrames(2);
        Assert.True(Selected!.Transform.IsChildOf(window.Transform));
        Tap(Key.Escape);
        Assert.Same(_row[2].SceneObject, Selected);
    }

    [Fact]
    public void EscapeClosesOneScreenPerPress()
    {
        var holder = new SceneObject("back");
        holder.SetActive(false);
        var back = holder.AddComponent<BackButton>();
        back._buttonUI = new SceneObject("button");
        holder.SetActive(true);
        back.RegisterUser(new Panel(_received));
        Open("second");
        Open("third");
        StepFrames(2);
        foreach (string? top in new[] { "second", "first", null })
        {
            Assert.Empty(_received);
            Tap(Key.Escape);
            Assert.Equal(top, MenuContext.MenuContextManager.GetLastContext()?.Handler?.Name);
        }
        Tap(Key.Escape);
        Assert.Equal(["left"], Take());
    }

    [Fact]
    public void BackKeyClosesTopScreenWithoutNavigationEvents()
    {
        _module.SceneObject.AddComponent<AndroidEventsManager>();
        Open("second");
        StepFrames(2);
        foreach (string? top in new[] { "first", null, null })
        {
            InputDriver.Press(Key.Escape);
            EventSystem.Current!.SendsNavigation = false;
            StepFrames(2);
            EventSystem.Current.SendsNavigation = true;
            InputDriver.Release(Key.Escape);
            StepFrames(2);
            Assert.Equal(top, MenuContext.MenuContextManager.GetLastContext()?.Handler?.Name);
        }
    }

    [Fact]
    public void DownKeyMovesFocusFromHeaderToGameScreen()
    {
        MenuContextManager menus = MenuContext.MenuContextManager;
        menus.PopAll();
        UIHeaderMenu header = new SceneObject("header", typeof(UiRect), typeof(CanvasGroup)).AddComponent<UIHeaderMenu>();
        var top = new SceneObject("top", typeof(UiRect), typeof(Button));
        top.Transform.SetParent(header.Transform);
        var context = new HeaderUIMenuContext(header, null);
        menus.PushFirstLevelContext(new GameUIMenuContext(_screen, null), null);
        menus.PushFirstLevelContext(context, null);
        StepFrames(2);
        Assert.Same(context, menus.GetLastContext());
        foreach (Key key in new[] { Key.LeftArrow, Key.UpArrow, Key.DownArrow })
            Tap(key);
        Assert.Same(_screen, menus.GetLastContext()!.Handler);

        menus.SwitchContextBranch(ignoreModal: false);
        Tap(Key.Escape);
        Assert.Same(_screen, menus.GetLastContext()!.Handler);

        // A blocked header never keeps the focus.
        header.AddButtonPreventer(this);
        menus.SwitchContextBranch(ignoreModal: false);
        Assert.Same(_screen, menus.GetLastContext()!.Handler);
        Tap(Key.UpArrow);
        Assert.Empty(Take());
    }

    [Fact]
    public void KeysReachOnlyTopScreenButMouseReachesAll()
    {
        Screen dialog = Open("dialog", MenuContext.ContextFlags.Modal);
        Add(dialog, "yes", 0f).Select();
        StepFrames(2);
        Tap(Key.LeftArrow);
        Assert.Equal("yes", Selected!.Name);
        Assert.False(_screen.IsInteractable);
        InputDriver.MoveMouse(new Vector2(10f, 10f));
        StepFrames(2);
        InputDriver.MoveMouse(new Vector2(20f, 10f));
        StepFrames(1);
        Assert.True(_screen.IsInteractable && dialog.IsInteractable);
        InputDriver.PlugIn(Pad);
        StepFrames(62);
        InputDriver.Press(Pad, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_LEFT);
        StepFrames(1);
        Assert.False(_screen.IsInteractable);
        _module.AddModulePreventer(this);
        Tap(Key.Return);
        Assert.Empty(Take());
    }

    /// <summary>A press has no effect if it begins or ends while input is blocked.</summary>
    [Theory]
    [InlineData("mouse")]
    [InlineData("keys")]
    [InlineData("pad")]
    public void PressDuringBlockedInputHasNoEffect(string device)
    {
        global::Engine.Screen.SetSize(1920, 1080);
        Image panel = UiKit.Panel(UiKit.Screen("menu"), Color.White).At(UiAnchor.MiddleCenter, 0f, 0f, 436f, 60f);
        FingerButton button = UiKit.Control<FingerButton>(panel);
        var middle = new Vector2(960f, 540f);
        int presses = 0;
        button.Clicked.AddListener(() => presses++);
        if (device == "pad")
            InputDriver.PlugIn(Pad);
        button.Select();
        StepFrames(70);
        (bool IsDeafAtFirst, bool IsDeafInTheEnd, int Expected)[] cases =
        [
            (false, false, 1),
            (true, false, 0),
            (false, true, 0),
            (false, false, 1),
        ];
        foreach ((bool isDeafAtFirst, bool isDeafInTheEnd, int expected) in cases)
        {
            presses = 0;
            AllowInput(!isDeafAtFirst);
            if (device == "mouse")
                InputDriver.PressMouse(middle);
            else if (device == "keys")
                InputDriver.Press(Key.Return);
            else
                InputDriver.Press(Pad, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH);
            StepFrames(2);
            AllowInput(!isDeafInTheEnd);
            if (device == "mouse")
                InputDriver.ReleaseMouse(middle);
            else if (device == "keys")
                InputDriver.Release(Key.Return);
            else
                InputDriver.Release(Pad, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH);
            StepFrames(2);
            Assert.Equal((expected, false), (presses, button.IsHeld));
        }

        // If Escape is pressed while input is blocked, releasing it later doesn't close the screen.
        AllowInput(false);
        InputDriver.Press(Key.Escape);
        StepFrames(2);
        AllowInput(true);
        InputDriver.Release(Key.Escape);
        StepFrames(2);
        Assert.Same(_screen, MenuContext.MenuContextManager.GetLastContext()?.Handler);
    }

    /// <summary>When input is blocked, a hold ends although the key stays down.</summary>
    [Fact]
    public void BlockingInputEndsAHoldAlthoughTheKeyStaysDown()
    {
        InputDriver.Press(Key.Return);
        StepFrames(3);
        AllowInput(false);
        StepFrames(3);
        Assert.Equal(["0 begins", "0 ends"], Take());
        AllowInput(true);
        StepFrames(3);
        InputDriver.Release(Key.Return);
        StepFrames(3);
        Assert.Empty(Take());
        Tap(Key.Return);
        Assert.Equal(["0 begins", "0 ends", "0 pressed"], Take());
    }

    [Fact]
    public void SubmitIsIgnoredJustAfterTheGameChangesTheSelection()
    {
        _row[1].Select();
        for (int i = 0; i < 3; i++)
        {
            StepFrames(1);
            Tap(Key.Return);
            Assert.Empty(Take());
        }
        // The ignored presses don't delay the next one.
        Tap(Key.Return);
        Assert.Equal(["1 begins", "1 ends", "1 pressed"], Take());
        // After the player has moved the selection, presses are accepted immediately.
        Tap(Key.RightArrow);
        Tap(Key.Return);
        Assert.Equal(["2 begins", "2 ends", "2 pressed"], Take());
    }

    /// <summary>Controls that are selected during a fade ignore presses, unless they are above the fade.</summary>
    [Theory]
    [InlineData(0, false)]
    [InlineData(2, true)]
    public void ControlSelectedDuringFadeIgnoresPresses(int order, bool isHeard)
    {
        _screen.Transform.SetParent(UiKit.Screen("menu", order).Transform, keepWorldPlace: false);
        Canvas above = UiKit.Screen("fades", 1);
        Image cover = UiKit.Shape(above, null, Color.Black, "cover").Fill();
        above.SceneObject.AddComponent<FadeManager>()._fullScreenQuad = cover;
        // A control that was selected before the fade still accepts presses. The button for skipping a cinematic needs this.
        Tap(Key.Return);
        Assert.NotEmpty(Take());
        _row[1].Select();
        StepFrames(60);
        Tap(Key.Return);
        Assert.Equal(isHeard, Take().Length > 0);
        cover.Color = Color.Clear;
        StepFrames(Look);
        Tap(Key.Return);
        Assert.Equal(["1 begins", "1 ends", "1 pressed"], Take());
        cover.Color = Color.Black;
        _row[2].Select();
        StepFrames(3);
        Tap(Key.Escape);
        Assert.Equal(isHeard, MenuContext.MenuContextManager.GetLastContext() is null);
    }

    /// <summary>After the game selects a control, presses are ignored for a moment, even if the player holds a direction.</summary>
    [Fact]
    public void NewlySelectedControlIgnoresPressesWhileADirectionIsHeld()
    {
        InputDriver.Press(Key.UpArrow);
        StepFrames(60);
        for (int i = 0; i < 8; i++)
        {
            _row[0].Select();
            StepFrames(6);
            _row[1].Select();
            StepFrames(1);
            Tap(Key.Return);
        }
        Assert.Empty(Take());
    }

    [Fact]
    public void MenuInputAllocatesNothing()
    {
        InputDriver.Press(Key.RightArrow);
        foreach (bool isSelected in new[] { true, false })
        {
            // During a race there is nothing to select.
            if (!isSelected)
                _row.ToList().ForEach(static control => EngineObject.DestroyNow(control));
            StepFrames(90);
            Assert.Equal(0, Allocations.Of(() => StepFrames(60)));
        }
    }

    /// <summary>Allows or blocks the input. Two objects block the input, and one of them stops a frame earlier.</summary>
    private void AllowInput(bool hears)
    {
        if (hears)
        {
            _module.RemoveModulePreventer(_screen);
            StepFrames(1);
            _module.RemoveModulePreventer(this);
        }
        else
        {
            _module.AddModulePreventer(this);
            _module.AddModulePreventer(_screen);
        }
    }

    private static void Tap(Key key)
    {
        InputDriver.Press(key);
        StepFrames(3);
        InputDriver.Release(key);
        StepFrames(3);
    }

    private static Screen Open(string name, MenuContext.ContextFlags flags = MenuContext.DEFAULT_FLAGS)
    {
        var screen = new SceneObject(name, typeof(UiRect), typeof(CanvasGroup)).AddComponent<Screen>();
        if (name != "first")
            new SceneObject("control", typeof(UiRect), typeof(Button)).Transform.SetParent(screen.Transform);
        MenuContext.MenuContextManager.PushContext(new MenuContext(screen, null, flags));
        return screen;
    }

    private Control Add(Screen screen, string name, float x)
    {
        var control = new SceneObject(name, typeof(UiRect)).AddComponent<Control>();
        control.Transform.SetParent(screen.Transform);
        control.Transform.LocalPosition = new Vector3(x, 0f, 0f);
        control.Received = _received;
        return control;
    }

    private string[] Take()
    {
        string[] received = [.. _received];
        _received.Clear();
        return received;
    }

    private sealed class Screen : BaseUIHandler;

    private sealed class Control : Selectable, ISubmitHandler, IBeginSubmitHoldHandler, IEndSubmitHoldHandler
    {
        public List<string> Received = [];

        public void OnSubmit(EventData data) => Received.Add($"{Name} pressed");

        public void OnBeginSubmitHold(HoldEventData data) => Received.Add($"{Name} begins");

        public void OnEndSubmitHold(HoldEventData data) => Received.Add($"{Name} ends");
    }

    private sealed class FingerButton : Button
    {
        public bool IsHeld => IsPointerDown;
    }

    private sealed class HoldRecorder : Component, ISubmitHoldHandler, ISubmitLongHoldHandler
    {
        public List<string> Received = [];

        public void OnSubmitHold(HoldEventData data) => Received.Add($"{Name} held");

        public void OnSubmitLongHold(HoldEventData data) => Received.Add($"{Name} held for long");
    }

    private sealed class Panel(List<string> log) : IBackButtonUser
    {
        public void OnBackButtonClicked() => log.Add("left");
    }
}
