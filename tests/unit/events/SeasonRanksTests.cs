/*
 * Opens the season leaderboard page for a signed-in player and switches its tabs faster than the
 * ranks can arrive. The rules passed to the base class determine what the services answer. The
 * season is taken from a catalog, made the current one and started before the page is opened with
 * its agents.
 */
using Database;
using SeasonalContent;
using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Screens;
using Zorvik.Assets.Ui;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.Event.UI;
using Zorvik.Kivo.Leaderboards;
using Zorvik.Network;
using Zorvik.Tests.Net;

namespace Zorvik.Tests.Events;

/// <summary>Tests the page with the ranks of a season's players, as sent by the services.</summary>
public sealed class SeasonRanksTests()
    : SignedInTest(
        new GameRules
        {
            GrandsPrix = GrandPrixServiceRules.Build(),
            Duels = DuelRecords.Build(),
            Experience = LeagueRecords.BuildExperienceRules(),
            Research = ResearchRecords.BuildRules(),
            Rewards = RewardRecords.Build(),
        }
    )
{
    [Fact]
    public void LeaderboardShowsTheLastOfTwoQuicklySelectedTabs()
    {
        SeasonalContentCatalog catalog = DataAsset.Create<SeasonalContentCatalog>();
        catalog.SetDatabaseData(GrandPrixRecords.Build());
        new SceneObject("Database").AddComponent<DatabaseManager>().Catalogs.Add(catalog);
        GPEventManager events = new SceneObject("Events").AddComponent<GPEventManager>();
        GPEventSeasonDescription season = catalog.GetContentDescriptions<GPEventSeasonDescription>()[0];
        events.SetCurSeason(season);
        season.AgentsOngoing.Start(season, Player);
        GPEventMainMenuPanel page = new SceneObject("Page").AddComponent<GPEventMainMenuPanel>();
        GPEventUISeasonLeaderboardSubPanel ranks = RanksPage.AddSeason(UiKit.Box(UiKit.Screen()));

        ranks.Open(page, season.AgentsOngoing);
        RankTabItem[] tabs = FindTabs();
        ranks.OnPushButtonTopRanks();
        Wait();
        Assert.Equal((true, 0), (ranks._rankTabWidget.SceneObject.ActiveSelf, ShownTier()));
        // A player who hasn't driven has no rank.
        ranks.OnPushButtonTopRanks();
        // No Wait separates this press from the one before, so the top ranks may still be loading.
        // Their late arrival must not replace the tab selected last.
        ranks.OnPushButtonMyRank();
        Wait();
        Assert.Equal((false, -1), (ranks._rankTabWidget.SceneObject.ActiveSelf, ShownTier()));
        Assert.True(ranks._leaderboardUI._emptyMessageText!.SceneObject.ActiveSelf);
        // The player has no rank, so there is no tier to show either.
        Assert.False(ranks._currentTier!.SceneObject.ActiveSelf);
        ranks.Close();
        ranks.Open(page, season.AgentsOngoing);
        // Opening the page again has to reuse its tabs. Otherwise each visit would add more of
        // them; hidden ones are included in the comparison.
        Assert.Equal(tabs, FindTabs());

        RankTabItem[] FindTabs() => ranks._rankTabWidget.GetComponentsInChildren<RankTabItem>(includeInactive: true);

        // Returns the tier that is shown; -1 stands for the players around the player's own rank.
        int? ShownTier() => (ranks._leaderboardUI.CurrentLeaderboard as KivoLeaderBoardGPSeason)?.Tier;

        // Waits for the loading sign to disappear, and then for 20 more frames, so that a late
        // response of the tab left before has time to do harm that the following checks would
        // notice.
        void Wait()
        {
            StepUntil(() => !ranks._leaderboardUI._loadingWaiter!.ActiveSelf);
            StepFrames(20);
        }
    }
}
