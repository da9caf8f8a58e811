using WhatsNew;
using Zorvik.Assets;
using Zorvik.Assets.Screens;
using Zorvik.Assets.Startup;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Tests.Localization;

namespace Zorvik.Tests.Screens;

/// <summary>Pages about new features, in the menu and in full screen.</summary>
public sealed class NewsTests : EngineTest
{
    private readonly WhatsNewManager _manager;
    private int _closed;

    public NewsTests()
    {
        string folder = Path.Combine(AppContext.BaseDirectory, "messages");
        AssetsBuilder.Build(folder, [typeof(CoreSettings), typeof(Messages)]);
        GameLoop.Stop();
        GameLoop.Start(new GameOptions { DataFolder = DataFolder, ContentFolder = folder });
        StaticConstructorAttribute.Initialize();
        TestTexts.Load(
            ("A", "First until %%endDate%%"),
            ("B", "Second"),
            ("C", "Third"),
            ("GP_CONTINUE", "Continue"),
            ("MESSAGE_CLOSE", "Close")
        );
        new SceneObject("events").AddComponent<EventSystem>();
        var messages = new SceneObject("messages", typeof(UiRect)).AddComponent<FullscreenMessageManager>();
        messages._fullscreenMessageMenuBundlePath = BundlePaths.FullscreenMessages;
        _manager = new SceneObject("news").AddComponent<WhatsNewManager>();
        _manager._database = new WhatsNewDatabase
        {
            Instance = new WhatsNewDatabaseParameters
            {
                _containers = [Container("", isVersion: true, "B", "C", "A"), Container("Pack", isVersion: false, "A", "B", "C")],
            },
        };
        _manager.MessageClosedEvent += () => _closed++;
    }

    [Fact]
    public void NewsWidgetShowsAllPagesAndCanBeReopened()
    {
        UiRect popups = new SceneObject("popups").AddComponent<UiRect>();
        popups.SceneObject.SetActive(false);
        WhatsNewWidget news = NewsPopups.AddNews(popups);
        popups.SceneObject.SetActive(true);
        // News opens by itself only at the first start after an update.
        news.Enable(forceGet: false);
        Assert.False(news.IsOpen);
        for (int i = 0; i < 2; i++)
        {
            _manager.ForceDisplayNewContent();
            Assert.Equal("Second", news._titleText.Text);
            Assert.Equal("1 / 3", news._pagesCounterText.Text);
            Assert.True(news._standardButtonTextObject.ActiveSelf);
            news.OnNextClick();
            news.OnNextClick();
            Assert.Equal($"First until {DateTime.UtcNow:M}", news._titleText.Text);
            Assert.Equal("3 / 3", news._pagesCounterText.Text);
            Assert.True(news._lastButtonTextObject.ActiveSelf);
            news.OnNextClick();
            Assert.False(news.ModalPanel.ActiveInHierarchy);
        }
    }

    [Fact]
    public void FullscreenNewsTurnOnePageAtATimeAndCloseOnce()
    {
        _manager.ForceDisplayNewContent("Nobody");
        Assert.Equal(1, _closed);
        _manager.ForceDisplayNewContent("Pack");
        for (int i = 0; i < 500 && Scenes.FindComponent<WhatsNewItem>() is null; i++)
        {
            GameLoop.Step();
            if (i % 10 == 0)
                Thread.Sleep(1);
        }
        WhatsNewContent content = Scenes.FindComponent<WhatsNewContent>()!;
        Assert.Equal(3, content._pageDots.Count);
        StepFrames(30);
        Assert.False(content.SwipeLeft());
        for (int page = 1; page <= 2; page++)
        {
            Assert.True(content.SwipeRight());
            // Pages turn one at a time.
            Assert.False(content.SwipeRight());
            StepFrames(120);
            Assert.Equal(page, content._pageDots.FindIndex(dot => dot.Sprite == content._activeDot));
        }
        Assert.False(content.SwipeRight());
        WhatsNewItem last = Scenes
            .FindComponents<WhatsNewItem>()
            .Single(static item => item.ItemIndex == 2 && item.SceneObject.ActiveInHierarchy);
        Assert.Equal(("Third", true), (last._title.Text, last._closeButton.SceneObject.ActiveSelf));
        last._closeButton.Clicked.Invoke();
        StepFrames(5);
        Assert.Equal((2, null), (_closed, FullscreenMessageManager.Instance.CurrentMessage));
    }

    private static WhatsNewContainer Container(string name, bool isVersion, params string[] pages) =>
        new()
        {
            _versionContainer = isVersion,
            _uniqueId = name,
            _pages =
            [
                .. pages.Select(static page => new WhatsNewPage
                {
                    _title = new(page),
                    _body = new(page),
                    _agents = [new CarEventReplacementStringAgent { _dateType = CarEventReplacementStringAgent.CarEventDate.EndDate }],
                }),
            ],
        };
}
