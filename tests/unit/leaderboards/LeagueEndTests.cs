using Database;
using Zorvik.Assets.WorldMap;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common.Player;
using Zorvik.GameManagement;
using Zorvik.Localization;
using Zorvik.Notifications;
using Zorvik.Tests.Localization;
using Zorvik.Tests.Profile;
using Zorvik.UI;
using static Zorvik.UI.LeagueSeasonEndMenu;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Zorvik.Tests.Leaderboards;

/// <summary>The result of a league season on the world map, and the reminders before its end.</summary>
public sealed class LeagueEndTests : ProfileTest
{
    /// <summary>This league promotes players from 90 points on, and demotes players below 20 points.</summary>
    private static readonly League _league = new()
    {
        _uniqueID = 1,
        Level = LeagueLevel.Rookie,
        DayDuration = 7,
        UpPoints = 90f,
        UpPointsClose = 81f,
        UpPointsCertain = 108f,
        DownPoints = 20f,
        DownPointsClose = 24f,
        DownPointsCertain = 16f,
    };

    public LeagueEndTests()
    {
        var texts = DataAsset.Create<LocalizationCatalog>();
        TestTexts.Add(texts, "eng", ("LEAGUE_SEASON", "season"));
        texts.IsCatalogLoaded = true;
        DatabaseManager.Instance.Catalogs.Add(texts);
        GameManager game = new SceneObject("game").AddComponent<GameManager>();
        game._gameContexts.RemoveAll(static context => context is not IPlayerProfileGameContext);
        game.GetGameContext<IPlayerProfileGameContext>()!.PlayerProfile = new QuorPlayerProfile
        {
            _State = Zorvik.Network.SigninState.Signed,
        };
    }

    [Theory]
    [InlineData(LeagueLevel.Rookie, 108, "UpCertain")]
    [InlineData(LeagueLevel.Rookie, 90, "Up")]
    [InlineData(LeagueLevel.Rookie, 81, "UpClose")]
    [InlineData(LeagueLevel.Rookie, 50, "Stay")]
    [InlineData(LeagueLevel.Rookie, 24, "General")]
    [InlineData(LeagueLevel.Rookie, 22, "DownClose")]
    [InlineData(LeagueLevel.Rookie, 16, "Down")]
    [InlineData(LeagueLevel.Rookie, 15, "DownCertain")]
    [InlineData(LeagueLevel.Starter, 22, "General")]
    [InlineData(LeagueLevel.Starter, 15, "General")]
    [InlineData(LeagueLevel.Legend, 85, "Stay")]
    [InlineData(LeagueLevel.Legend, 200, "General")]
    public void SeasonEndReminderDependsOnTheExpectedLeagueChange(LeagueLevel level, double points, string expected)
    {
        string outcome = LeaguePushHandler.SelectNotification(new QuorLeagueProfile { LeagueLevel = level, Points = points }, _league);
        Assert.Equal($"LeagueEndSeason{expected}", outcome);
        Assert.Contains(outcome, LeaguePushHandler.Keys);
    }

    /// <summary>Players are reminded 12 hours before the season ends. A new reminder replaces the previous one.</summary>
    [Fact]
    public void ReminderIsScheduledBeforeTheSeasonEnds()
    {
        PushManager pushes = new SceneObject("Pushes").AddComponent<PushManager>();
        pushes._settings = DataAsset.Create<PushSettings>();
        pushes._settings._pushContents = LeagueResultMenus.Reminders.ToList();
        var handler = new SceneObject("Reminders").AddComponent<LeaguePushHandler>();
        var map = DataAsset.Create<MapElementCatalog>();
        map.AddElement(_league);
        DatabaseManager.Instance.Catalogs.Add(map);
        StepFrames(2);

        Assert.Equal("LeagueEndSeasonUp in 24 h", Remind(points: 95, hours: 36));
        Assert.Equal("LeagueEndSeasonStay in 24 h", Remind(points: 50, hours: 36));
        // Points from competitions that are still running also count.
        Assert.Equal("LeagueEndSeasonUp in 24 h", Remind(points: 50, hours: 36, expected: 45));
        Assert.Equal("", Remind(points: 50, hours: 11));

        string Remind(double points, int hours, double expected = 0.0)
        {
            QuorLeagueProfile own = QuorPlayerProgressionHelper.GetProfile()!.MapProfile.LeagueProfile;
            Assert.True(
                own.SetFromJSON(
                    new JSONClass
                    {
                        [Keys.League.Value] = "Rookie",
                        [Keys.Active.Value] = true,
                        [Keys.TotalGamePlayed.Value] = 1,
                        [Keys.Points.Value] = points,
                        [Keys.DeltaModifier.Value] = expected,
                        [Keys.MaximumPoints.Value] = points,
                        [Keys.SkillVariance.Value] = 0,
                        [Keys.SkillPoints.Value] = 0,
                        [Keys.Rank.Value] = 1,
                        [Keys.Count.Value] = 1,
                        [Keys.StartDate.Value] = "01-01-2026 00:00:00.000",
                        [Keys.EndDate.Value] = ZorvikTime
                            .UtcNow.AddHours(hours)
                            .AddMinutes(30)
                            .ToString(Zorvik.Network.INetworkManager.DateFormat, System.Globalization.CultureInfo.InvariantCulture),
                    }
                )
            );
            handler.HandleLeaguePushes();
            return string.Join(
                ", ",
                NotificationManager
                    .GetScheduledLocalNotifications()
                    .Select(static each => $"{each.UserInfo.Keys.Single()} in {(int)(each.UTCFireDate - DateTime.UtcNow).TotalHours} h")
            );
        }
    }

    /// <summary>Promotions and demotions are shown. Rewards are only shown after a promotion.</summary>
    [Theory]
    [InlineData("Rookie", "Rookie", 200, "")]
    [InlineData("Amateur", "Rookie", 200, "Evolution")]
    [InlineData("Rookie", "Amateur", 0, "Evolution")]
    [InlineData("Rookie", "Amateur", 200, "Evolution Rewards")]
    public void SeasonEndMenuShowsLeagueChangesAndRewards(string from, string to, int points, string expected)
    {
        RewardListLeague[] seasons = [LeagueResults.EndSeason(from, to, 60), LeagueResults.EndSeason("Pro", "Pro", 60)];
        if (points == 0)
            seasons[0].Rewards = [new Reward(Consumable.ResourcePoint, 0)];
        var menu = new SceneObject("Menu").AddComponent<LeagueSeasonEndMenu>();
        List<string> panels = [];
        List<string> ends = [];
        menu._onShowEvolution.AddListener(() => panels.Add($"{menu.CurrentPanel}"));
        menu._onShowRewards.AddListener(() => panels.Add($"{menu.CurrentPanel}"));
        menu.RewardsDisplayFinished += list => ends.Add($"{((RewardListLeague)list).LeagueLevel}");
        menu.Init([.. seasons]);
        for (int i = 0; i < 8 && ReferenceEquals(menu.RewardList, seasons[0]); i++)
        {
            menu.Continue();
            StepFrames(3);
        }
        Assert.Equal(expected, string.Join(' ', panels));
        // The summary of the next season is shown until the player continues.
        Assert.Equal((EndSeasonPanels.SeasonSummary, 0), (menu.CurrentPanel, ends.Count));
        menu.Continue();
        Assert.Equal(["Pro"], ends);
    }

    [Theory]
    [InlineData(7, true, false, "March 2018 season #3")]
    [InlineData(7, false, true, "March 2018 #3,")]
    [InlineData(0, true, false, "March 2018 season")]
    public void SeasonTitleContainsMonthAndNumber(int days, bool hasWord, bool hasComma, string expected)
    {
        var title = new SceneObject("Title").AddComponent<LeagueSeasonTitle>();
        title._titleText = title.SceneObject.AddComponent<Label>();
        title._seasonLocalizedString = hasWord ? new("LEAGUE_SEASON") : null;
        title._addComma = hasComma;
        title.Init(new DateTime(2018, 3, 15), TimeSpan.FromDays(days));
        Assert.Equal(expected, title._titleText.Text);
    }
}
