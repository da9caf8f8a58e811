using Microsoft.Data.Sqlite;
using Zorvik.Kivo.Elite.UI;
using Zorvik.Kivo.Leaderboards;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.UI;
using Zorvik.Localization;
using Zorvik.Tests.Game;
using Zorvik.UI;
using static GameManager;

namespace Zorvik.Tests.Leagues;

/// <summary>A player in the elite league opens all league screens with a single device.</summary>
public sealed class LeagueWalkTests : ShippedGameTest
{
    private OneDevice _hand = null!;

    private static WalletProfile Wallet => KivoPlayerProfile.Current!.WalletProfile;

    [Theory]
    [InlineData("pad")]
    [InlineData("keys")]
    [InlineData("mouse")]
    public void EachInputDeviceReachesAllLeagueScreens(string device)
    {
        LaunchInTheEliteLeague();
        _hand = new(device);
        _hand.PlugIn();
        StepFrames(120);
        LeagueInfosWidget leagues = Scenes.FindComponent<UIMainMenu>()!.LeagueInfosPanel!;

        _hand.Choose("Leagues");
        Assert.True(leagues.IsShown);
        StepFrames(120);
        CollectRewards(leagues._leaguePath);
        OpenExplanationAndSeasonPrize();
        Assert.True(leagues.IsShown);
        OpenStandings();
        Assert.True(leagues.IsShown);
        _hand.GoBack();
        Assert.False(leagues.IsShown);

        CheckThatNamesFollowTheLanguage(leagues);
        _hand.Choose("Settings");
        _hand.GoBack();
        Assert.False(leagues.IsShown);
        Assert.True(MainMenuNavigator.Instance.SceneObject.ActiveInHierarchy);
    }

    private void LaunchInTheEliteLeague()
    {
        // Near a season's end there are players in each tier. This season ends on 6 July.
        SetDate(2026, 7, 5);
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        using (var services = new SqliteConnection($"Data Source={Path.Combine(DataFolder, "servers", "backend.db")};Pooling=false"))
        {
            services.Open();
            new SqliteCommand(
                "UPDATE players SET data = json_set(data, '$.ranking.leagueTier', 0, '$.ranking.eliteLeagueTier', 3, '$.ranking.cupsPoints', 6400, '$.ranking.maxCupsPoints', 6400)",
                services
            ).ExecuteNonQuery();
        }
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
    }

    /// <summary>Reward 35 consists of tickets. Reward 33 consists of parts, which are then revealed.</summary>
    private void CollectRewards(LeaguePath path)
    {
        float tickets = Wallet.KivoTickets;
        Collect(35);
        Await(() => Wallet.KivoTickets == tickets + 15f, "the tickets");
        Collect(33);
        Await(static () => KivoRewardFeedbackManager.Instance.IsShowing, "the parts");
        for (int i = 0; i < 60 && KivoRewardFeedbackManager.Instance.IsShowing; i++)
            ContinueReveal();
        Assert.False(KivoRewardFeedbackManager.Instance.IsShowing);
        // The menu ignores input for a moment after a reveal.
        StepFrames(60);

        void Collect(int reward)
        {
            LeagueStepRewardMarker marker = path.StepRewardMarkers.Single(marker => marker.RewardIndex == reward);
            _hand.Choose(marker._rewardButtonBis!);
            Await(
                () => marker.Consumed && KivoPlayerProfile.Current!.Ranking.LeagueProgressionRewardsConsumed.Contains(reward),
                "the services"
            );
        }
    }

    private void ContinueReveal()
    {
        KivoRewardFeedbackManager reveal = KivoRewardFeedbackManager.Instance;
        if (!_hand.IsPointer)
            _hand.Press();
        else if (reveal._closeClicker.SceneObject.ActiveInHierarchy)
            _hand.Point(reveal._closeClicker);
        else
            _hand.Point(reveal.PackRewardFeedback._clickZone);
    }

    /// <summary>Opens and closes the explanation of the monthly champion, and the rewards of a season.</summary>
    private void OpenExplanationAndSeasonPrize()
    {
        _hand.Choose(static control => control.GetComponentInParent<LeagueRewardItemTextImage>() != null, "the question mark");
        EliteLeaguePopups popups = EliteLeaguePopups.Instance;
        Assert.False(popups.RewardPopup.IsOpen);
        _hand.GoBack();
        _hand.Choose("Season prize");
        Assert.True(popups.RewardPopup.IsOpen);
        _hand.GoBack();
    }

    private void OpenStandings()
    {
        _hand.Choose("Standings");
        EliteLeaguePopups popups = EliteLeaguePopups.Instance;
        EliteLeagueLeaderboard list = popups.LeaderboardPopup._eliteLeagueLeaderboard!;
        Await(() => list.IsLeaderboardLoaded, "the neighbours");
        Assert.True(list.PlayerIndex >= 0);
        _hand.Choose("All tiers");
        Await(() => list.IsLeaderboardLoaded && list.CurrentLeaderboard?.Tier == 1, "the best tier");
        for (int tier = 2; tier <= 4; tier++)
        {
            _hand.Choose(control => control.GetComponent<RankTabItem>()?.Id == tier, $"tier {tier}");
            Await(() => list.IsLeaderboardLoaded && list.CurrentLeaderboard?.Tier == tier, $"tier {tier}");
        }
        _hand.Choose("Around you");
        _hand.GoBack();
        Assert.False(popups.LeaderboardPopup.IsOpen);
    }

    /// <summary>The path is already built, but its league names must follow a change of language.</summary>
    private static void CheckThatNamesFollowTheLanguage(LeagueInfosWidget leagues)
    {
        LanguageManager.Instance.ChangeLanguage("ger", save: false);
        leagues.UpdateEliteAndShow();
        StepFrames(3);
        LeagueNameStepMarker[] markers = leagues._leaguePath.GetComponentsInChildren<LeagueNameStepMarker>();
        string[] names = [.. markers.Select(static marker => marker._leagueNameText.Text)];
        Assert.Contains("Liga 8", names);
        Assert.DoesNotContain("League 8", names);
        LanguageManager.Instance.ChangeLanguage("eng", save: false);
    }
}
