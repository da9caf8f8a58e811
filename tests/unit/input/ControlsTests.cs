using SDL;
using Zorvik.Assets.Screens;
using Zorvik.Inputs;
using Zorvik.Tests.Localization;
using Zorvik.UI;

namespace Zorvik.Tests.Input;

public sealed class ControlsTests : GameTest
{
    // The ID of a gamepad, and enough frames for the game to find it.
    private const int Pad = 3;
    private const int SearchFrames = 62;

    private CarControllerActionSet _driver = null!;

    public ControlsTests() => Begin();

    [Fact]
    public void ReboundKeyStillWorksAfterRestart()
    {
        ControlBindings.Set(InputActionType.Accel, 0, Key.E);
        Press(Key.E);
        Assert.True(_driver.accel.IsPressed);
        Assert.False(_driver.shiftUp.IsPressed, "a key means one thing");
        Restart();
        Press(Key.E);
        Press(Key.W);
        Assert.True(_driver.accel.IsPressed && _driver.shiftUp.WasPressed, "what lost its key got the other one");
        ControlBindings.Reset();
        Restart();
        Assert.Equal(Key.W, ControlBindings.GetKey(InputActionType.Accel, 0));
        Assert.Equal(Key.E, ControlBindings.GetKey(InputActionType.ShiftUp, 0));
    }

    /// <summary>
    /// An action that takes another action's button gives its own in exchange. An action without a button can't take the only button of a required
    /// action.
    /// </summary>
    [Fact]
    public void RebindingNeverLeavesRequiredActionWithoutControl()
    {
        StoredPrefsHelper.SetString("Controls.Rewind", $"{(int)Key.Z} 0 0");
        Restart();
        Assert.False(ControlBindings.Set(InputActionType.Rewind, InputControlType.RightTrigger));
        Assert.Equal(InputControlType.RightTrigger, ControlBindings.GetControl(InputActionType.Accel));
        Assert.False(ControlBindings.Set(InputActionType.Rewind, InputControlType.Start), "any button that leads back would pause");
        Assert.True(ControlBindings.Set(InputActionType.Rewind, InputControlType.Action4), "a car can do without that one");
        Assert.True(ControlBindings.Set(InputActionType.Rewind, InputControlType.RightTrigger), "the throttle gets another in return");
        Assert.Equal(InputControlType.Action4, ControlBindings.GetControl(InputActionType.Accel));

        Assert.True(ControlBindings.Set(InputActionType.Rewind, 1, Key.W), "there is still the arrow");
        Assert.False(ControlBindings.Set(InputActionType.Handbrake, 1, Key.UpArrow));
        Assert.Equal(Key.None, ControlBindings.GetKey(InputActionType.Accel, 0));
        Assert.Equal(Key.UpArrow, ControlBindings.GetKey(InputActionType.Accel, 1));
    }

    /// <summary>A new action gets no default key or button that the player already uses.</summary>
    [Fact]
    public void NewActionGetsNoDefaultKeyAlreadyInUse()
    {
        StoredPrefsHelper.SetString("Controls.Accel", $"{(int)Key.Z} {(int)Key.UpArrow} {(int)InputControlType.DPadDown}");
        Restart();
        Press(Key.Z);
        Assert.True(_driver.accel.IsPressed);
        Assert.Equal(Key.None, ControlBindings.GetKey(InputActionType.Rewind, 0));
        Assert.Equal(InputControlType.None, ControlBindings.GetControl(InputActionType.Rewind));
        ControlBindings.Reset();
        Assert.Equal(Key.Z, ControlBindings.GetKey(InputActionType.Rewind, 0));
    }

    [Theory]
    [InlineData("87")]
    [InlineData("87 0 900")]
    [InlineData("x 0 0")]
    public void DamagedBindingIsReplacedByDefaultKey(string stored)
    {
        StoredPrefsHelper.SetString("Controls.Accel", stored);
        Restart();
        Assert.Equal(Key.W, ControlBindings.GetKey(InputActionType.Accel, 0));
    }

    [Theory]
    [InlineData(SDL_GamepadType.SDL_GAMEPAD_TYPE_XBOXONE, "RT", "A")]
    [InlineData(SDL_GamepadType.SDL_GAMEPAD_TYPE_PS5, "R2", "×")]
    public void GamepadTypesShareBindingsButNotButtonNames(SDL_GamepadType kind, string trigger, string button)
    {
        InputDriver.PlugIn(Pad, kind);
        StepFrames(SearchFrames);
        InputDriver.Push(Pad, SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHT_TRIGGER, 0.75f);
        InputDriver.Push(Pad, SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTX, -0.5f);
        InputDriver.Press(Pad, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_WEST);
        StepFrames(1);
        Assert.True(new Vector3(0.55f, 0.3f, 0f) / 0.7f == new Vector3(_driver.accel, _driver.steerLeft, _driver.steerRight));
        Assert.True(_driver.handbrake.WasPressed);
        Assert.Equal(trigger, ControlNames.GetName(ControlBindings.GetControl(InputActionType.Accel)));
        Assert.Equal(button, ControlNames.GetName(InputControlType.Action1));
    }

    [Fact]
    public void KeyPressedForANewBindingDoesNotMoveTheMenuSelection()
    {
        UIControlsMenu_desktop menu = MakeMenu(out ControlCell throttle, out ControlCell pad);
        throttle._button.Select();
        StepFrames(20);
        Tap(Key.Return);
        // The second press of a double press isn't taken as the new key.
        Tap(Key.Return);
        Assert.Equal("…", throttle._label.Text);
        InputDriver.Press(Key.DownArrow);
        StepFrames(40);
        Assert.Equal("↓", throttle._label.Text);
        Assert.Same(throttle.SceneObject, EventSystem.Current!.Selected);
        InputDriver.Release(Key.DownArrow);
        StepFrames(2);
        Assert.True(EventSystem.Current.SendsNavigation);

        Tap(Key.Return);
        Tap(Key.Escape);
        Assert.Equal("↓", throttle._label.Text);
        Assert.True(menu._hint.SceneObject.ActiveInHierarchy, "Escape ends the question only");

        pad._button.Select();
        StepFrames(20);
        Tap(Key.Return);
        Tap(Key.X);
        InputDriver.PlugIn(Pad);
        StepFrames(SearchFrames);
        InputDriver.Press(Pad, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH);
        StepFrames(3);
        Assert.Equal(InputControlType.Action1, ControlBindings.GetControl(InputActionType.Accel));
        Assert.Equal("A", pad._label.Text);

        // No gamepad button cancels the rebinding, because any button can be assigned. The rebinding ends after some seconds.
        InputDriver.Release(Pad, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH);
        StepFrames(3);
        Tap(Key.Return);
        Assert.Equal("…", pad._label.Text);
        StepFrames(360);
        Assert.Equal("A", pad._label.Text);
        Assert.True(EventSystem.Current.SendsNavigation);
    }

    private static UIControlsMenu_desktop MakeMenu(out ControlCell throttle, out ControlCell pad)
    {
        TestTexts.Load(("CONTROLS_HINT", "Choose"));
        var module = new SceneObject("events").AddComponent<EventSystem>().SceneObject.AddComponent<ZorvikStandaloneInputModule>();
        module._defaultBindings = DataAsset.Create<StandaloneActionSetBindings>();
        ControlSheets.FillMenus(module._defaultBindings);
        var root = new SceneObject("menu", typeof(UiRect), typeof(Canvas));
        root.SetActive(false);
        var menu = root.AddComponent<UIControlsMenu_desktop>();
        menu._hint = Child<Label>(root).SceneObject.AddComponent<LocalizedRichText>();
        throttle = MakeCell(menu, 0);
        pad = MakeCell(menu, ControlBindings.GamepadSlot);
        root.SetActive(true);
        menu.Show(null);
        StepFrames(2);
        return menu;
    }

    private static ControlCell MakeCell(UIControlsMenu_desktop menu, int place)
    {
        var cell = Child<ControlCell>(menu.SceneObject);
        ((UiRect)cell.Transform).AnchoredPosition = new Vector2(0f, -100f * place);
        cell._action = InputActionType.Accel;
        cell._index = place;
        cell._menu = menu;
        cell._button = cell.SceneObject.AddComponent<Button>();
        cell._label = Child<Label>(cell.SceneObject);
        cell._light = Child<Image>(cell.SceneObject).SceneObject;
        cell._button.Clicked.AddListener(cell.Change);
        return cell;
    }

    private static T Child<T>(SceneObject parent)
        where T : Component, new()
    {
        var child = new SceneObject(typeof(T).Name, typeof(UiRect));
        child.Transform.SetParent(parent.Transform, keepWorldPlace: false);
        return child.AddComponent<T>();
    }

    private static void Press(Key key)
    {
        InputDriver.Press(key);
        StepFrames(1);
    }

    private static void Tap(Key key)
    {
        InputDriver.Tap(key);
        StepFrames(3);
    }

    private void Restart()
    {
        GameLoop.Stop();
        GameLoop.Start(new GameOptions { DataFolder = DataFolder });
        StaticConstructorAttribute.Initialize();
        Begin();
    }

    private void Begin()
    {
        new SceneObject("devices").AddComponent<ZorvikInputManager>();
        _driver = new CarControllerActionSet(null);
        StepFrames(2);
    }
}
