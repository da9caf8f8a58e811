using Microsoft.Data.Sqlite;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Tutorial;
using Zorvik.Kivo.UI;
using Zorvik.Network;
using Zorvik.Tests.Game;
using Zorvik.UI;
using static GameManager;

namespace Zorvik.Tests.Leagues;

/// <summary>The leagues in the running game, with its services.</summary>
public sealed class LeagueScreenTests : ShippedGameTest
{
    private static KivoPlayerRanking Ranking => KivoPlayerProfile.Current!.Ranking;

    [Fact]
    public void RefusedLeagueRewardStaysCollectable()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        var menu = Scenes.FindComponent<UIMainMenu>()!;
        LeagueInfosWidget leagues = menu.LeagueInfosPanel!;
        // The device has counted more cups than the services.
        Ranking.CupsPoints = 300;
        leagues.UpdateEliteAndShow();
        Assert.Equal([true, false], leagues.GetComponentsInChildren<LeagueRewardMarker>().Take(2).Select(static league => league.Consumed));
        LeagueStepRewardMarker first = leagues._leaguePath.StepRewardMarkers[0];
        LeagueStepRewardMarker second = leagues._leaguePath.StepRewardMarkers[1];
        Assert.True(first.Collectable);
        Assert.False(second.Collectable);
        Assert.False(MainMenuNavigator.Instance.SceneObject.ActiveInHierarchy);
        first._rewardButton!.Clicked.Invoke();
        Assert.False(first.Collectable && first._rewardButton.SceneObject.ActiveSelf);
        Await(() => first._rewardButton.SceneObject.ActiveSelf, "the refused reward");
        Assert.Equal((true, false), (first.Collectable, first.Consumed));
        ExpectError("GSConsumeLeagueProgressionRewardsRequest");
        ClearErrors();

        BackButton.Instance.PerformBack();
        Assert.False(leagues.IsShown);
        Assert.True(MainMenuNavigator.Instance.SceneObject.ActiveInHierarchy);
        Assert.True(menu.InitialPanel.SceneObject.ActiveInHierarchy);
    }

    [Fact]
    public void CollectedLeagueRewardStaysConsumedAfterARestart()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        using (var services = new SqliteConnection($"Data Source={Path.Combine(DataFolder, "servers", "backend.db")};Pooling=false"))
        {
            services.Open();
            new SqliteCommand(
                "UPDATE players SET data = json_set(data, '$.ranking.cupsPoints', 270, '$.ranking.maxCupsPoints', 350, '$.ranking.leagueTier', 8)",
                services
            ).ExecuteNonQuery();
        }
        LeagueStepRewardMarker[] markers = Open();
        // The player has lost some of the cups that brought the second reward.
        Assert.Equal([true, true, false], markers.Take(3).Select(static marker => marker.Collectable));
        GameManager game = Manager;
        float before = game.PlayerProfile!.WalletProfile.ResourcePoints;
        bool isFetched = false;
        KivoPlayerProfile.Current!.PlayerProfileUpdatedEvent += _ => isFetched = true;
        markers[0]._rewardButtonBis!.Select();
        markers[0]._rewardButtonBis!.Clicked.Invoke();
        // Some rewards bring a new level, which is shown first.
        PopupWidget level = KivoXpLevelUpRewardsWidget.Instance._popup;
        level.Show();
        Await(
            () => Ranking.LeagueProgressionRewardsConsumed.Contains(0) && Ranking.AvailableLeagueProgressionRewardsCount == 1,
            "the reward"
        );
        level.Hide();
        Assert.True(EventSystem.Current!.Selected!.Transform.IsChildOf(markers[1].Transform));
        Await(() => game.PlayerProfile.WalletProfile.ResourcePoints == before + 150f && isFetched, "the points");

        markers = Open();
        Assert.False(markers[0].Collectable);
        Assert.True(markers[0].Consumed);
        Assert.True(markers[1].Collectable);
        Assert.Equal(before + 150f, Manager.PlayerProfile!.WalletProfile.ResourcePoints);
        // After the last reward the back button is selected.
        markers[1]._rewardButtonBis!.Select();
        markers[1]._rewardButtonBis!.Clicked.Invoke();
        Await(static () => KivoRewardFeedbackManager.Instance.IsShowing, "the last reward");
        new OneDevice("keys").SkipReveal();
        Assert.Same(BackButton.Instance._buttonUI, EventSystem.Current!.Selected);

        LeagueStepRewardMarker[] Open()
        {
            Launch(termsAreAccepted: true);
            AwaitMode(DunvikGameModes.MainMenu);
            LeagueInfosWidget leagues = Scenes.FindComponent<UIMainMenu>()!.LeagueInfosPanel!;
            leagues.UpdateEliteAndShow();
            return [.. leagues._leaguePath.StepRewardMarkers];
        }
    }

    /// <summary>The game is killed twice while it waits for the reward. First the network is cut, then only the responses are lost.</summary>
    [Fact]
    public void LeagueRewardIsPaidOnceDespiteLostConnections()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        using (var services = new SqliteConnection($"Data Source={Path.Combine(DataFolder, "servers", "backend.db")};Pooling=false"))
        {
            services.Open();
            new SqliteCommand(
                "UPDATE players SET data = json_set(data, '$.ranking.cupsPoints', 270, '$.ranking.maxCupsPoints', 270, '$.ranking.leagueTier', 8)",
                services
            ).ExecuteNonQuery();
        }
        LeagueStepRewardMarker marker = Open();
        SceneObject dot = Scenes.FindComponent<LeagueProgressionDisplay>()!._availableLeagueProgressionRewardsIndicator!;
        Assert.True(marker.Collectable && dot.ActiveSelf);
        float points = KivoPlayerProfile.Current!.WalletProfile.ResourcePoints;
        IsNetworkCut = true;
        marker._rewardButton!.Clicked.Invoke();
        Assert.False(marker._rewardButton.SceneObject.ActiveSelf);
        StepFrames(200);
        Kill();
        IsNetworkCut = false;
        marker = Open();
        ClearErrors();
        Assert.True(marker.Collectable && marker._rewardButton!.SceneObject.ActiveSelf);
        AreResponsesLost = true;
        marker._rewardButton.Clicked.Invoke();
        StepFrames(120);
        Kill();
        AreResponsesLost = false;
        marker = Open();
        ClearErrors();
        Assert.False(marker.Collectable);
        Assert.True(marker.Consumed);
        Assert.Equal(points + 150f, KivoPlayerProfile.Current!.WalletProfile.ResourcePoints);
        Assert.False(Scenes.FindComponent<LeagueProgressionDisplay>()!._availableLeagueProgressionRewardsIndicator!.ActiveSelf);

        LeagueStepRewardMarker Open()
        {
            Launch(termsAreAccepted: true);
            AwaitMode(DunvikGameModes.MainMenu);
            LeagueInfosWidget leagues = Scenes.FindComponent<UIMainMenu>()!.LeagueInfosPanel!;
            leagues.UpdateEliteAndShow();
            return leagues._leaguePath.StepRewardMarkers[0];
        }
    }

    /// <summary>If there is no reward to collect, the back button is selected. Keys can still move along the path.</summary>
    [Fact]
    public void BackButtonIsSelectedWithoutCollectableRewards()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        StepFrames(150);
        Ranking.LeagueTier = 8;
        Ranking.CupsPoints = 210;
        LeagueInfosWidget leagues = Scenes.FindComponent<UIMainMenu>()!.LeagueInfosPanel!;
        var hand = new OneDevice("keys");
        foreach (bool looksAround in new[] { true, false })
        {
            leagues.UpdateEliteAndShow();
            StepFrames(60);
            Assert.Same(BackButton.Instance._buttonUI, EventSystem.Current!.Selected);
            if (looksAround)
            {
                hand.GoTo(static control => control.GetComponentInParent<LeagueStepMarker>() is not null, "a prize");
                hand.GoBack();
            }
            else
                hand.Press();
            Assert.False(leagues.IsShown);
        }
    }

    /// <summary>New players see the path scroll from the best league to their own, but only once.</summary>
    [Fact]
    public void LeaguePathScrollsToTheOwnLeagueOnceForNewPlayers()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        StepFrames(150);
        LeagueInfosWidget leagues = Scenes.FindComponent<UIMainMenu>()!.LeagueInfosPanel!;
        Ranking.LeagueTier = 8;
        Ranking.CupsPoints = 300;
        Preferences.Delete(TutorialManager.LEAGUE_EXPLAINED);
        DynamicTutorial lesson = TutorialManager.Instance.GetDynamicTutorial(5)!;
        TutorialManager.Instance.RestartTutorial(lesson);
        TutorialManager.Instance.RegisterTutorial(lesson);
        Assert.InRange(Open(), 5000, 9000);
        Await(static () => Scenes.FindComponent<Tuto_ExplainTopBottomText>() is not null, "the explanation");
        // The button that skips the animation is selected.
        Assert.Same(leagues._leaguePath._skipAnimButton!.SceneObject, EventSystem.Current!.Selected);
        // If the player selects a reward during the animation, the path stays there.
        OneDevice.Tap(Key.UpArrow);
        SceneObject reward = EventSystem.Current.Selected!;
        Assert.NotNull(reward.GetComponentInParent<LeagueStepMarker>());
        leagues._leaguePath.SkipAnimation();
        StepFrames(30);
        Assert.Equal("300", leagues._leaguePath._leagueMarker._valueText!.Text);
        Assert.Same(reward, EventSystem.Current.Selected);
        Assert.True(leagues._leaguePath._scrollView.IsItemVisible((UiRect)reward.Transform, entirelyVisible: true));
        // Opening another page also closes the explanation.
        Scenes.FindComponent<UIMainMenu>()!.OpenPage(MainMenuPage.Single);
        StepFrames(10);
        Assert.False(leagues.IsShown);
        Assert.Null(Scenes.FindComponent<Tuto_ExplainTopBottomText>());
        Assert.Equal(300, Open());

        int Open()
        {
            leagues.UpdateEliteAndShow();
            StepFrames(60);
            return int.Parse(leagues._leaguePath._leagueMarker._valueText!.Text);
        }
    }

    /// <summary>
    /// After a promotion, a popup shows the new league. Then the league path opens, and its bar moves from the old number of cups to the new number.
    /// </summary>
    [Fact]
    public void PromotionShowsThePopupAndThenTheLeaguePath()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        var menu = Scenes.FindComponent<UIMainMenu>()!;
        LeagueInfosWidget leagues = menu.LeagueInfosPanel!;
        LeagueChangeWidget news = menu.LeagueChangeWidget!;
        // Wait until the messages that follow each return to the menu are over.
        StepFrames(150);
        Tell(530);
        Tell(580);
        // The player is looking at another page.
        menu.OpenPage(MainMenuPage.Single);
        Promote(8);
        Await(() => news.IsOpen, "the news");
        Assert.True(news._leagueUpPanel.ActiveSelf);
        Assert.False(leagues.IsShown);
        Assert.Equal("7", news._iconNumberUp.Text);
        Assert.True(news._slotsUnlockedObject.ActiveSelf);
        news.Hide();
        Assert.True(news.IsOpen);
        news.OnOkButtonClicked();
        StepFrames(30);
        Assert.False(news.IsOpen || leagues.IsShown);

        menu.OpenPage(MainMenuPage.Duel);
        Await(() => leagues.IsShown, "the leagues");
        StepFrames(5);
        string first = leagues._leaguePath._leagueMarker._valueText!.Text;
        Assert.InRange(int.Parse(first), 530, 579);
        Await(() => leagues._leaguePath._leagueMarker._valueText.Text == "580", "the bar");
        BackButton.Instance.PerformBack();
        StepFrames(90);
        Assert.False(news.IsOpen || leagues.IsShown);

        // The game doesn't open the leagues if the player has already opened them.
        menu.OpenPage(MainMenuPage.Single);
        Promote(7);
        Await(() => news.IsOpen, "the next news");
        StepFrames(30);
        news.OnOkButtonClicked();
        StepFrames(30);
        leagues.UpdateEliteAndShow();
        StepFrames(30);
        BackButton.Instance.PerformBack();
        StepFrames(90);
        Assert.False(news.IsOpen || leagues.IsShown);

        // The best league has a name instead of a number, and unlocks no slots for parts.
        Promote(1);
        Await(() => news.IsOpen, "the last news");
        Assert.False(news._slotsUnlockedObject.ActiveSelf);
        Assert.All([news._title.Label!.Text, news._leagueUpText.Label!.Text, news._iconNumberUp.Text], static text =>
            Assert.DoesNotContain("0", text)
        );

        static void Promote(int from) =>
            GSMessageHelper.Instance.OnMessageReceived(
                "leagueChangedExtensionCode",
                JSONNode.Parse(
                    $$"""{ "previousLeagueTier": {{from}}, "nextLeagueTier": {{from - 1}}, "newHighestLeague": true, "shopProfile": {} }"""
                )!
            );

        static void Tell(int cups)
        {
            JSONNode player = JSONNode.Parse(Servers.Players.CreateNew().ToJsonString())!;
            player["ranking"]!["cupsPoints"] = cups;
            player["ranking"]!["maxCupsPoints"] = cups;
            player["ranking"]!["leagueTier"] = 8;
            Assert.True(Ranking.SetFromJSON(player));
        }
    }
}
