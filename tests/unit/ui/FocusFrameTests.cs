using Zorvik.Assets.Ui;
using Zorvik.Inputs;
using Zorvik.UI;

namespace Zorvik.Tests.Ui;

/// <summary>The frame around the control that keys and gamepads would press.</summary>
public sealed class FocusFrameTests : GameTest
{
    private readonly SelectableUIHighlighterManager _manager;
    private readonly Canvas _screen;

    public FocusFrameTests()
    {
        Screen.SetSize(1920, 1080);
        new SceneObject("devices").AddComponent<ZorvikInputManager>();
        new SceneObject("events").AddComponent<EventSystem>();
        _screen = new SceneObject("screen").AddComponent<Canvas>();
        _manager = UiKit.FocusFrame(100).GetComponent<SelectableUIHighlighterManager>()!;
        _manager._highlighterMaximumPadding = _manager._highlighterDefaultPadding;
        StepFrames(3);
    }

    private UIFocusableHighlighter Frame => _manager.HighlighterInstance!;

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void FocusFrameFollowsTheSelection(bool isInMenu)
    {
        var menu = new SceneObject("menu", typeof(UiRect));
        menu.Transform.SetParent(_screen.Transform, keepWorldPlace: false);
        if (isInMenu)
            menu.AddComponent<BaseUIHandler>();
        Button first = Add(menu, 100f);
        Button second = Add(menu, -300f);
        foreach (Button button in new[] { first, second, first })
        {
            EventSystem.Current!.Select(button.SceneObject);
            StepFrames(2);
            AssertFrames(button.UiRect);
            Assert.Equal(isInMenu, ReferenceEquals(Frame.Transform.Parent, button.Transform));
        }
        second.UiRect.AnchoredPosition += new Vector2(50f, 20f);
        EventSystem.Current!.Select(second.SceneObject);
        StepFrames(2);
        AssertFrames(second.UiRect);

        EngineObject.Destroy(menu);
        StepFrames(2);
        Assert.False(Frame.SceneObject.ActiveInHierarchy);
        Assert.True(Frame.Transform.IsChildOf(_manager.Transform));
    }

    [Fact]
    public void FocusFrameIsHiddenIfTheControlCantBePressed()
    {
        Button button = Add(_screen.SceneObject, 0f);
        EventSystem.Current!.Select(button.SceneObject);
        StepFrames(2);
        Assert.True(Frame.SceneObject.ActiveSelf);

        // The highlight appears one update later, because a new screen may first select its own control.
        MenuContextContainer.Instance.MenuContextManager.PushContext(new MenuContext(null, null, default));
        EventSystem.Current!.Select(button.SceneObject);
        StepFrames(1);
        Assert.False(Frame.SceneObject.ActiveSelf);
        StepFrames(1);
        Assert.True(Frame.SceneObject.ActiveSelf);

        button.Interactable = false;
        StepFrames(1);
        Assert.False(Frame.SceneObject.ActiveSelf);
        button.Interactable = true;
        InputDriver.MoveMouse(new Vector2(30f, 40f));
        StepFrames(2);
        Assert.False(Frame.SceneObject.ActiveSelf);
    }

    [Fact]
    public void ControlCanShowItsFocusFrameAroundAnotherControl()
    {
        Button button = Add(_screen.SceneObject, 0f);
        Button other = Add(_screen.SceneObject, 400f);
        button.SceneObject.AddComponent<Forwarder>().ForwardUIHighlightTo = other.SceneObject;
        EventSystem.Current!.Select(button.SceneObject);
        StepFrames(2);
        AssertFrames(other.UiRect);
        Assert.Equal(button.SceneObject, _manager.CurrentSelectableObject);

        // An icon at the edge of the map shows another button than in the middle.
        EventSystem.Current.Select(other.SceneObject);
        StepFrames(2);
        Button third = Add(_screen.SceneObject, -300f);
        button.GetComponent<Forwarder>()!.ForwardUIHighlightTo = third.SceneObject;
        EventSystem.Current.Select(button.SceneObject);
        StepFrames(2);
        AssertFrames(third.UiRect);
    }

    private static Button Add(SceneObject parent, float x)
    {
        var button = new SceneObject("button", typeof(UiRect), typeof(Image)).AddComponent<Button>();
        button.TargetGraphic = button.GetComponent<Image>();
        button.Transform.SetParent(parent.Transform, keepWorldPlace: false);
        button.UiRect.AnchoredPosition = new Vector2(x, x);
        button.UiRect.SizeDelta = new Vector2(200f, 60f);
        return button;
    }

    private void AssertFrames(UiRect place)
    {
        Vector3[] inner = new Vector3[4];
        Vector3[] outer = new Vector3[4];
        place.GetWorldCorners(inner);
        Frame.RectTransform.GetWorldCorners(outer);
        Assert.True(Frame.SceneObject.ActiveInHierarchy);
        Vector2 padding = _manager._highlighterDefaultPadding;
        Assert.True(((Vector2)(inner[0] - outer[0]) - padding).Length < 0.1f, $"{inner[0]} in {outer[0]}");
        Assert.True(((Vector2)(outer[2] - inner[2]) - padding).Length < 0.1f, $"{inner[2]} in {outer[2]}");
    }

    private sealed class Forwarder : Component, IUIHighlightForwarder
    {
        public SceneObject? ForwardUIHighlightTo { get; set; }
    }
}
