using Transitions;
using Zorvik.Graphics;
using static GameManager;

namespace Zorvik.Tests.Game;

public sealed class LoadingScreenTests : GameTest
{
    private readonly Menu _menu;

    public LoadingScreenTests()
    {
        var manager = new SceneObject("transitions").AddComponent<TransitionManager>();
        manager._launchParameters = MakeTransition(DunvikGameModes.None, "launch");
        manager._defaultParameters = MakeTransition(DunvikGameModes.None, "always");
        _menu = new SceneObject("menu", typeof(UiRect)).AddComponent<Menu>();
        _menu._loadingIcon = new SceneObject("bar", typeof(UiRect)).AddComponent<Image>();
        _menu._loadingPercentage = new SceneObject("percent", typeof(UiRect)).AddComponent<Label>();
        _menu._contentAnchor = (UiRect)new SceneObject("pictures", typeof(UiRect)).Transform;
        _menu._loadingParameters = DataAsset.Create<LoadingParameters>();
    }

    [Fact]
    public void FirstLoadingScreenOfAModeShowsItsOwnTip()
    {
        TransitionParameters menu = MakeTransition(DunvikGameModes.MainMenu, "hello", "later");
        menu._firstLaunchTip = "hello";
        _menu.InitializeTransition(menu);
        Assert.Equal("hello", _menu.Hint);
        RoutineManager.Start(_menu.TerminateTransition(cut: true));
        for (int i = 0; i < 20; i++)
        {
            _menu.InitializeTransition(menu);
            Assert.Contains(_menu.Hint, new[] { "later", "always" });
        }
    }

    [Fact]
    public void LoadingScreenShowsAllValidTipsEquallyOften()
    {
        TransitionParameters race = MakeTransition(DunvikGameModes.Single, "brake", "steer", "wait", "look");
        race._haveFirstLaunchBehaviour = false;
        race._tips[3]._conditionValidator._conditions.Add(new PlatformCondition { _invertCondition = true, _platform = Device.Platform });
        var shown = new Dictionary<string, int>();
        for (int i = 0; i < 400; i++)
        {
            _menu.InitializeTransition(race);
            shown[_menu.Hint!] = shown.GetValueOrDefault(_menu.Hint!) + 1;
        }
        Assert.Equal(["always", "brake", "steer", "wait"], shown.Keys.Order());
        Assert.All(shown.Values, count => Assert.InRange(count, 70, 130));
    }

    [Fact]
    public void LoadingBarReachesItsEndOnlyWhenLoadingIsDone()
    {
        _menu.InitializeTransition(MakeTransition(DunvikGameModes.MainMenu));
        StepFrames(2);
        GameLoop.Step(2.0);
        Assert.InRange(_menu._loadingIcon.FillAmount, 0.2f, 0.21f);
        Assert.Equal("21%", _menu._loadingPercentage.Text);
        for (int i = 0; i < 200; i++)
            GameLoop.Step(0.5);
        Assert.InRange(_menu._loadingIcon.FillAmount, 0.94f, 0.951f);
        RoutineManager.Start(_menu.TerminateTransition(cut: false));
        StepFrames(5);
        Assert.Equal(1f, _menu._loadingIcon.FillAmount);
        Assert.Equal("100%", _menu._loadingPercentage.Text);
    }

    private static TransitionParameters MakeTransition(DunvikGameModes mode, params string[] tips) =>
        new() { _gameMode = mode, _tips = [.. tips.Select(static tip => new TransitionTip { _tipUniqueId = tip })] };

    private sealed class Menu : UITransitionMenu
    {
        public string? Hint => CurrentTip?.TipUniqueId;
    }
}
