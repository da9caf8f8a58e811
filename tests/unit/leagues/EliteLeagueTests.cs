using Microsoft.Data.Sqlite;
using SeasonalContent;
using Zorvik.Kivo.Elite.UI;
using Zorvik.Kivo.Leaderboards;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Multiplayer;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Tools;
using Zorvik.Kivo.UI;
using Zorvik.Tests.Game;
using Zorvik.UI;
using static GameManager;

namespace Zorvik.Tests.Leagues;

/// <summary>Players of the elite league, in the running game with its services.</summary>
public sealed class EliteLeagueTests : ShippedGameTest
{
    protected override bool IsForDevelopers => true;

    private static KivoPlayerRanking Ranking => KivoPlayerProfile.Current!.Ranking;

    [Fact]
    public void SeasonRewardIsPaidOnceAndTheNextSeasonBegins()
    {
        SetDate(2026, 12, 10);
        // The player comes back long after the season of October 2019. Its code is 2019-9, because codes count months from 0.
        Begin(
            "'$.ranking.leagueTier', 0, '$.ranking.eliteLeagueTier', 2, '$.ranking.cupsPoints', 7310, '$.ranking.eliteSeasonPartitionCode', '2019-9'"
        );
        OneDevice hand = new("pad");
        hand.PlugIn();
        StepFrames(90);
        EliteLeagueRewardPopup popup = GoToPrize();
        float before = Manager.PlayerProfile!.WalletProfile.ResourcePoints;

        // Without a response, the game repeats the request later. The reward is only given once.
        IsNetworkCut = true;
        hand.Choose("Collect");
        Await(static () => Scenes.FindComponent<UIMessageBoard>() is { IsInteractable: true }, "the board that says why");
        StepFrames(60);
        Assert.Single(Ranking.PendingEliteSeasonRewards);
        Assert.Equal(before, Manager.PlayerProfile.WalletProfile.ResourcePoints);
        IsNetworkCut = false;
        Await(
            () => popup._resetPanel.SceneObject.ActiveSelf && Scenes.FindComponent<UIMessageBoard>() is not { IsInteractable: true },
            "the new season"
        );
        ClearErrors();
        Assert.Empty(Ranking.PendingEliteSeasonRewards);
        Assert.Equal(before + 1650f, Manager.PlayerProfile.WalletProfile.ResourcePoints);
        Assert.Equal(6000, Ranking.CupsPoints);
        Assert.True(popup._resetPanel._eliteTierIconGo.ActiveSelf);
        // The car parts of the reward are revealed in front of the popup.
        Assert.True(KivoRewardFeedbackManager.Instance.IsShowing);
        hand.SkipReveal();
        StepFrames(60);
        // "Find a rival" is selected behind the popup. An extra press must not start a search.
        hand.GoTo(static control => OneDevice.Describe(control) == "Continue", "the Continue button");
        hand.Press(pause: 12);
        hand.Press();
        UIMainMenu menu = Scenes.FindComponent<UIMainMenu>()!;
        var home = (MainMenuMainPanel)menu.InitialPanel;
        Assert.Same(home, menu.CurrentPanel);
        Assert.Equal((false, false), (popup.IsOpen, home._eliteRewardsButton!.ActiveSelf));

        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        Assert.Empty(Ranking.PendingEliteSeasonRewards);
        Assert.Equal(before + 1650f, Manager.PlayerProfile!.WalletProfile.ResourcePoints);

        EliteLeagueRewardPopup GoToPrize()
        {
            hand.Choose("Your season reward");
            StepFrames(30);
            EliteLeagueRewardPopup shown = EliteLeaguePopups.Instance.RewardPopup;
            Assert.Equal("--", shown._resultPopup._rankText!.Text);
            Assert.Equal("7310", shown._resultPopup._cupPointsText!.Text);
            Assert.Equal("October\n2019", shown._resultPopup._leagueDateText!.Text);
            hand.Choose("Continue");
            StepFrames(30);
            Assert.False(shown._resultPopup.SceneObject.ActiveSelf);
            Assert.True(shown._rewardPanel.SceneObject.ActiveSelf);
            return shown;
        }
    }

    [Fact]
    public void StandingsShowThePlayersNeighboursAndEachTier()
    {
        Begin("'$.ranking.leagueTier', 0, '$.ranking.eliteLeagueTier', 3, '$.ranking.cupsPoints', 6400, '$.ranking.maxCupsPoints', 6400");
        LeagueInfosWidget leagues = Scenes.FindComponent<UIMainMenu>()!.LeagueInfosPanel!;
        leagues.UpdateEliteAndShow();
        leagues._eliteLeaderboardButton.Clicked.Invoke();
        EliteLeagueLeaderboardPopup popup = EliteLeaguePopups.Instance.LeaderboardPopup;
        EliteLeagueLeaderboard list = popup._eliteLeagueLeaderboard!;
        Await(() => list.IsLeaderboardLoaded, "the neighbours");
        Assert.Equal(-1, list.CurrentLeaderboard!.Tier);
        Assert.True(list.PlayerIndex >= 0);
        Assert.False(leagues.IsShown);
        Assert.Equal(6400, list.CurrentLeaderboard.Rows[list.PlayerIndex].CupsNumber);

        popup._tabs.ButtonList[1].Press();
        // The best tier was loaded with the first leaderboard, so it is shown immediately.
        Assert.Equal(1, list.CurrentLeaderboard.Tier);
        RankTabWidget tiers = popup._standingsPanel.RankTabWidget;
        tiers.SelectRankId(4, silentSelect: false);
        tiers.SelectRankId(3, silentSelect: false);
        Await(() => list.IsLeaderboardLoaded, "the tier");
        Assert.Equal((3, true), (list.CurrentLeaderboard!.Tier, list.PlayerIndex >= 0));
        // The services don't respond for a moment.
        IsNetworkCut = true;
        tiers.SelectRankId(4, silentSelect: false);
        StepFrames(40);
        IsNetworkCut = false;
        Await(
            () => (list.IsLeaderboardLoaded && list.CurrentLeaderboard?.Tier == 4) || list._noLeaderboardText!.SceneObject.ActiveSelf,
            "the next tier"
        );
        ClearErrors();
        // A response that arrives after the popup has closed doesn't open it again.
        tiers.SelectRankId(2, silentSelect: false);
        popup.OnBack();
        StepFrames(60);
        Assert.Equal((false, true), (popup.IsOpen, leagues.IsShown));
    }

    /// <summary>One season ends while the leagues are open, and the next one during the search for a rival.</summary>
    [Fact]
    public void NextEliteSeasonBeginsWhileTheMenuIsOpen()
    {
        Begin("'$.ranking.leagueTier', 0, '$.ranking.eliteLeagueTier', 2, '$.ranking.cupsPoints', 7310, '$.ranking.maxCupsPoints', 7310");
        UIMainMenu menu = Scenes.FindComponent<UIMainMenu>()!;
        LeagueInfosWidget leagues = menu.LeagueInfosPanel!;
        StepFrames(90);
        TimeSpan left = KivoEliteLeaguesTools.GetSeasonRemainingTime();
        Live(left - TimeSpan.FromHours(80));
        leagues.UpdateEliteAndShow();
        (string Title, Color Color) before = Look();
        Live(left - TimeSpan.FromHours(70));
        StepFrames(90);
        (string Title, Color Color) soon = Look();
        Assert.Equal((before.Title, true), (soon.Title, soon.Color != before.Color));
        Live(left + TimeSpan.FromSeconds(5));
        Await(static () => Ranking.PendingEliteSeasonRewards.Count == 1, "the new season");
        StepFrames(90);
        (string Title, Color Color) next = Look();
        Assert.False(next.Title == soon.Title);
        Assert.Equal(before.Color, next.Color);
        Assert.Equal(6000, Ranking.CupsPoints);

        leagues.Hide();
        StepFrames(30);
        Assert.True(((MainMenuMainPanel)menu.InitialPanel)._eliteRewardsButton!.ActiveSelf);
        menu.StartDuel();
        Await(static () => MatchMaker.Instance.Status == MatchMakerStatus.Searching, "the search");
        Live(left + KivoEliteLeaguesTools.GetSeasonRemainingTime() + TimeSpan.FromMinutes(1));
        StepFrames(90);
        Assert.Equal((true, false), (menu.CurrentPanel is MainMenuMatchMakerPanel, leagues.IsShown));

        (string, Color) Look() => (leagues._eliteLeagueSeasonTitle.Text, leagues._eliteLeagueResetTimer.Label!.Color);
    }

    [Fact]
    public void SeasonRewardIsShownAfterARelegation()
    {
        Begin(
            "'$.ranking.leagueTier', 0, '$.ranking.highestLeagueReached', 0, '$.ranking.eliteLeagueTier', 4, '$.ranking.cupsPoints', 5010, '$.ranking.maxCupsPoints', 5010"
        );
        Change("'$.ranking.leagueTier', 1, '$.ranking.cupsPoints', 4990");
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        LeagueInfosWidget leagues = Scenes.FindComponent<UIMainMenu>()!.LeagueInfosPanel!;
        StepFrames(150);
        Assert.False(leagues.IsShown);
        Live(KivoEliteLeaguesTools.GetSeasonRemainingTime() + TimeSpan.FromSeconds(5));
        Await(
            () =>
            {
                // On some days there are messages, which come first.
                PopupManager.Instance.CurrentPopupWidget?.OnBack();
                return Ranking.PendingEliteSeasonRewards.Count == 1 && leagues.IsShown;
            },
            "the reward"
        );
    }

    /// <summary>Sets how far the clock of the game and the services is ahead.</summary>
    private void Live(TimeSpan later)
    {
        Change($"'$.offset', {(long)later.TotalMilliseconds}");
        SeasonalManager.Instance.TimeOffset = later;
    }

    /// <summary>Starts the game with changed data of the player.</summary>
    private void Begin(string values)
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        Change(values);
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
    }

    private void Change(string values)
    {
        using var services = new SqliteConnection($"Data Source={Path.Combine(DataFolder, "servers", "backend.db")};Pooling=false");
        services.Open();
        new SqliteCommand($"UPDATE players SET data = json_set(data, {values})", services).ExecuteNonQuery();
    }
}
