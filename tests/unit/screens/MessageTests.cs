using Zorvik.Assets;
using Zorvik.Assets.Screens;
using Zorvik.Assets.Startup;
using Zorvik.Tests.Localization;
using Zorvik.UI;

namespace Zorvik.Tests.Screens;

public sealed class MessageTests : EngineTest
{
    private readonly List<string> _closed = [];
    private readonly FullscreenMessageManager _manager;

    public MessageTests()
    {
        string folder = Path.Combine(AppContext.BaseDirectory, "messages");
        AssetsBuilder.Build(folder, [typeof(CoreSettings), typeof(Messages)]);
        GameLoop.Stop();
        GameLoop.Start(new GameOptions { DataFolder = DataFolder, ContentFolder = folder });
        StaticConstructorAttribute.Initialize();
        TestTexts.Load();
        _manager = new SceneObject("messages", typeof(UiRect)).AddComponent<FullscreenMessageManager>();
        _manager._fullscreenMessageMenuBundlePath = BundlePaths.FullscreenMessages;
    }

    [Fact]
    public void FullscreenMessagesAppearOneAfterTheOther()
    {
        UserMessage first = MakeMessage("first", "LABEL", "https://www.kivo.invalid");
        UserMessage second = MakeMessage("second", "LABEL", "");
        UserMessageContent shown = AwaitContent();
        Assert.Same(first, _manager.CurrentMessage);
        Assert.True(shown._messageButton.SceneObject.ActiveSelf);
        shown.OnCloseButtonPressed();
        Assert.Equal(["first answered False", "first"], _closed);
        Assert.Same(second, _manager.CurrentMessage);
        StepFrames(2);

        // Without a link the message has no button.
        shown = AwaitContent();
        Assert.False(shown._messageButton.SceneObject.ActiveSelf);
        shown.OnCloseButtonPressed();
        Assert.Null(_manager.CurrentMessage);
        StepFrames(2);
        Assert.Null(Scenes.FindComponent<UIFullscreenMessage>());
    }

    [Fact]
    public void MessageIsSkippedIfItsMenuCannotBeLoaded()
    {
        _manager._fullscreenMessageMenuBundlePath = "nowhere";
        MakeMessage("lost", "", "");
        for (int i = 0; i < 500 && _closed.Count == 0; i++)
            GameLoop.Step();
        Assert.Equal(["lost"], _closed);
        ExpectError("the message is skipped");
        ClearErrors();
    }

    [Fact]
    public void PlaceholdersInMessageLinksAreReplaced()
    {
        var message = new UserMessageContainer("T", "M", "", "", "https://x.invalid/?d=[ZV_DEVICE]&p=[ZV_PAYER]&u=[ZV_USER_ID]");
        Assert.Equal($"https://x.invalid/?d={Uri.EscapeDataString(Device.Model)}&p=false&u=", message.ActionURL);
        Assert.Equal(
            "UserMessage\n LocalizedTitle: T\n LocalizedMessage: M\n IconID: Use default icon"
                + $"\n LocalizedButton: No localizationID provided\n ActionURL: {message.ActionURL}",
            message.ToString()
        );
    }

    [Fact]
    public void MessagesAppearTogetherOnlyIfTheirGamePriorityAllowsIt()
    {
        var infos = new GamePriorityInfos(GamePriority.Generic_LevelUp, GamePriorityContext.MapBegin);
        Assert.False(infos.CanLaunchAtSameTime(GamePriority.Generic_Missions));
        infos._canBeQueue = true;
        infos._forceCanBeQueue = true;
        infos._alwaylaunchSameTime = true;
        Assert.Equal("MapBegin : Generic_LevelUp [FQ][AS]", infos.ToString());
        infos._sameTimeExceptionList.Add(GamePriority.Generic_Missions);
        Assert.False(infos.CanLaunchAtSameTime(GamePriority.Generic_Missions));
        Assert.True(infos.CanLaunchAtSameTime(GamePriority.Generic_UserMessage));
    }

    private UserMessage MakeMessage(string name, string button, string link)
    {
        var message = new UserMessage(
            FullscreenMessageManager.MessageType.UserMessage,
            new UserMessageContainer(name, "BODY", "", button, link),
            byAction => _closed.Add($"{name} answered {byAction}")
        );
        _manager.DisplayMessage(message, () => _closed.Add(name));
        return message;
    }

    private static UserMessageContent AwaitContent()
    {
        for (int i = 0; i < 500; i++)
        {
            if (Scenes.FindComponent<UserMessageContent>() is { } content && content.MenuContext is not null)
                return content;
            GameLoop.Step();
            if (i % 10 == 0)
                Thread.Sleep(1);
        }
        throw new TimeoutException("No message is shown");
    }
}
