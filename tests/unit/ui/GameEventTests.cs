using Zorvik.UI;
using Zorvik.UI.EventSystems;

namespace Zorvik.Tests.Ui;

public sealed class GameEventTests : UiTest
{
    private sealed class MenuRecorder : Component, IMenuHandler, ITabMoveHandler, IPointerClickHandler, IScrollHandler
    {
        public readonly List<string> Received = [];

        public void OnMenu(EventData data) => Received.Add("menu");

        public void OnTabMove(AxisEventData data) => Received.Add($"tab {data.Direction}");

        public void OnPointerClick(PointerEventData data) => Received.Add("click");

        public void OnScroll(PointerEventData data) => Received.Add("scroll");
    }

    [Fact]
    public void MenuEventsReachTheNearestHandlerAboveTheControl()
    {
        UiRect screen = Child(Canvas.Transform, 400f, 400f);
        UiRect panel = Child(screen, 200f, 200f);
        UiRect button = Child(panel, 50f, 50f);
        MenuRecorder outer = screen.SceneObject.AddComponent<MenuRecorder>();
        MenuRecorder inner = panel.SceneObject.AddComponent<MenuRecorder>();
        UiEvents.ExecuteUpwards(button.SceneObject, new EventData(Events), ExecuteZorvikEvents.menuHandler);
        UiEvents.ExecuteUpwards(
            button.SceneObject,
            new AxisEventData(Events) { Direction = MoveDirection.Left },
            ExecuteZorvikEvents.tabMoveHandler
        );
        Assert.Equal(["menu", "tab Left"], inner.Received);
        Assert.Empty(outer.Received);
        Assert.Throws<ArgumentException>(() => ExecuteZorvikEvents.tabMoveHandler(inner, new EventData(Events)));
        Assert.Throws<ArgumentException>(() => ExecuteZorvikEvents.submitHoldHandler(null!, new EventData(Events)));
    }

    [Fact]
    public void SoundPlayerDoesntConsumeEventsOfItsParents()
    {
        var menus = new SceneObject("sounds", typeof(SoundSource));
        SoundClip open = new("open", new float[4800], 1, 48000);
        SoundClip close = new("close", new float[4800], 1, 48000);
        UISoundManager sounds = menus.AddComponent<UISoundManager>();
        sounds._uiSoundActions =
        [
            new() { SoundAction = UISoundManager.UISoundAction.Open, Clip = open },
            new() { SoundAction = UISoundManager.UISoundAction.Close, Clip = close },
        ];
        UiRect list = Child(Canvas.Transform, 400f, 400f);
        UiRect picture = Child(list, 50f, 50f);
        UiRect button = Child(list, 50f, 50f);
        var above = list.SceneObject.AddComponent<MenuRecorder>();
        button.SceneObject.AddComponent<Button>();
        foreach (UiRect target in new[] { picture, button })
        {
            var player = target.SceneObject.AddComponent<UISoundPlayer>();
            player._parameters =
            [
                new() { EngineEventType = EventTriggerKind.PointerClick, SoundAction = UISoundManager.UISoundAction.Open },
                new() { EngineEventType = EventTriggerKind.PointerClick, SoundAction = UISoundManager.UISoundAction.Close },
            ];
        }
        GameLoop.Step();

        var pointer = new PointerEventData(Events);
        UiEvents.ExecuteUpwards(picture.SceneObject, pointer, UiEvents.PointerClick);
        UiEvents.ExecuteUpwards(picture.SceneObject, pointer, UiEvents.Scroll);
        Assert.Equal(["click", "scroll"], above.Received);

        // Events that the button handles itself aren't passed on; the wheel still scrolls the list.
        UiEvents.ExecuteUpwards(button.SceneObject, pointer, UiEvents.PointerClick);
        UiEvents.ExecuteUpwards(button.SceneObject, pointer, UiEvents.Scroll);
        Assert.Equal(["click", "scroll", "scroll"], above.Received);
        Assert.Equal(
            2,
            picture
                .SceneObject.GetComponent<EventTrigger>()!
                .Entries.Count(static entry => entry.Kind is EventTriggerKind.PointerClick or EventTriggerKind.Cancel)
        );
    }

    [Theory]
    [InlineData(DeviceHelper.DevicePlatform.LinuxPlayer | DeviceHelper.DevicePlatform.Android, true)]
    [InlineData(DeviceHelper.DevicePlatform.IPhonePlayer, false)]
    [InlineData((DeviceHelper.DevicePlatform)0, false)]
    public void MatchPlatformChecksThePlatformFlags(DeviceHelper.DevicePlatform flags, bool matches)
    {
        var before = Device.Platform;
        Device.Platform = global::Engine.Platform.LinuxPlayer;
        Assert.Equal(matches, DeviceHelper.MatchPlatform(flags));
        Device.Platform = before;
        // The screen's density is unknown.
        Assert.Equal(-1f, Graphics.GraphicsQualityManager.ComputeScreenPhysicalSize());
        Assert.Equal(400f, ScreenUtils.InchesToPixels(2f));
    }
}
