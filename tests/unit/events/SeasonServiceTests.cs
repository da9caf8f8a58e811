/*
 * Sends the requests of the season menus to the services and compares the answers and the player's
 * profile with the rules the services were given. The grand prix tests mostly enter with
 * JoinGrandPrix, win with DriveGrandPrix and then read the results from the responses or from the
 * GPEventManager. The elite league tests edit the stored player with Change, move Time.Now and
 * request the profile, which is when an ended season takes effect. The rules are static and shared
 * by the tests, so a test must not modify them. A small class at the end checks the calendar of
 * the elite seasons by itself.
 */
using System.Text.Json.Nodes;
using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Series;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.Leaderboards;
using Zorvik.Network;
using Zorvik.Tests.Net;

namespace Zorvik.Tests.Events;

/// <summary>Seasons as the menus request them, with the shipped rules.</summary>
public sealed class SeasonServiceTests : SignedInTest
{
    /// <summary>
    /// The league pool in which the new player joins the first season. JoinGrandPrix verifies it,
    /// because DriveGrandPrix looks up the objectives of this pool.
    /// </summary>
    private const int Pool = 9;

    private static readonly GrandPrixRules _rules = GrandPrixServiceRules.Build();

    private static readonly GrandPrixSeason _season = _rules.Seasons[0];

    /// <summary>
    /// Two steps of the league progression below contain this same helmet, so whoever claims both
    /// gets a duplicate.
    /// </summary>
    private static readonly RewardPack _helmet = new() { Items = new() { ["OfficialHelmet"] = ["27529"] } };

    private readonly GPEventManager _events;
    private readonly int _event = _season.Events[0].UID;

    /// <summary>
    /// The league progression is replaced with three steps, at 100, 200 and 300 cups. The number 70
    /// is the amount of research points paid instead of a helmet that the player already owns.
    /// </summary>
    public SeasonServiceTests()
        : base(
            new GameRules
            {
                GrandsPrix = _rules,
                Duels = DuelRecords.Build(),
                Experience = LeagueRecords.BuildExperienceRules(),
                Research = ResearchRecords.BuildRules(),
                Rewards = RewardRecords.Build() with
                {
                    LeagueProgression = [new(100, new RewardPack { ResourcePoints = 50 }), new(200, _helmet, 70), new(300, _helmet, 70)],
                },
            }
        ) => _events = new SceneObject("Events").AddComponent<GPEventManager>();

    /// <summary>
    /// Claiming rewards for the whole grand prix or for the season gives nothing. The player already has the grand prix's rewards, and a season without
    /// an end has no prize.
    /// </summary>
    [Fact]
    public void GrandPrixIsRewardedOnce()
    {
        JoinGrandPrix();
        DriveGrandPrix();
        // The second claim succeeds as well: repeating a claim is answered like the first one and
        // isn't treated as an error.
        for (int i = 0; i < 2; i++)
            Assert.True(SendRequest(Take(_event, FirstSerie)));
        FetchProfile();
        float tickets = Player.WalletProfile.GetCurrency(Consumable.KivoTicket);
        Assert.True(tickets > 0f);
        Assert.True(SendRequest(Take(_event)));
        Assert.True(SendRequest(Take(-1)));
        FetchProfile();
        Assert.Equal(tickets, Player.WalletProfile.GetCurrency(Consumable.KivoTicket));
        Assert.False(_events.GetCurrentGPEventProfile(_event)!.MustConsumeRewards());

        // Another try brings points, but no second reward. The player is still ranked in the league in which they joined.
        Change(static player => player["ranking"]!["leagueTier"] = 3);
        Assert.True(SendRequest(new GSRetryGPEventRequest(_season.UID, _event, null)));
        DriveGrandPrix();
        Assert.Equal(Pool, _events.GetCurrentGPEventProfile(_event)!.LeagueTier);
        // The board with tier -1 holds the player's neighbours. It is requested for league 3 and
        // still contains the player, who joined in pool 9, so the requested league doesn't decide
        // who is on it.
        Assert.Contains(FetchBoards(leagueTier: 3).Single(static board => board.Tier == -1).Rows, row => row.Login == Player.ServerUID);
        FetchProfile();
        // Read after the second drive and right before the claim, so that the comparison below
        // measures the claim alone.
        float resources = Player.WalletProfile.ResourcePoints;
        Assert.True(SendRequest(Take(_event, FirstSerie)));
        FetchProfile();
        Assert.Equal(tickets, Player.WalletProfile.GetCurrency(Consumable.KivoTicket));
        Assert.Equal(resources, Player.WalletProfile.ResourcePoints);
        // The retry doesn't count as joining another grand prix.
        Assert.Equal(1, Player.DrivingRecords.JoinedGPEventsCount);

        void FetchProfile() => Assert.True(SendRequest(new GSUpdatePlayerProfileRequest(Player, null)));

        // Without a serie, the claim is for the whole grand prix, and with the event -1 it is for
        // the season.
        GSConsumeRewardsRequest Take(int eventUID, int serie = -1) => new(_season.UID, eventUID, null, serie);
    }

    [Fact]
    public void PlayerIsRankedAmongTheDriversOfTheGrandPrix()
    {
        JoinGrandPrix();
        DriveGrandPrix();
        int points = _events.GetCurrentGPEventProfile(_event)!.Points;
        List<KivoLeaderboardGPEvent> boards = FetchBoards(Pool);
        KivoLeaderboardGPEvent around = boards.Single(static board => board.Tier == -1);
        KivoRankFieldGPEvent own = around.Rows.Single(row => row.Login == Player.ServerUID);
        Assert.Equal(points, (int)own.Value);
        // The points of a row are the sum of its results in the single series, so each serie must
        // have a result in it.
        Assert.Equal(points, _rules.SeriesOf(_season.Events[0]).Sum(serie => own.FindResult(serie.Id)!.GetPoints()));
        // DriveGrandPrix sends 1 as the score of a session that is decided by rank, and the result
        // of the second serie returns this place.
        Assert.True(own.FindResult(_rules.SeriesOf(_season.Events[0])[1].Id)!.TryGetScore(out float place));
        Assert.Equal(1f, place);
        // The neighbours' board has tier -1 and is left out, since it has no limits of points or
        // ranks to compare with.
        foreach (KivoLeaderboardGPEvent board in boards.Where(static board => board.Tier > 0))
        {
            GPEventTierDesc tier = _events.GetGPEventTiers(_event)!.TierDescs.Single(each => each.Tier == board.Tier);
            Assert.All(board.Rows, row =>
            {
                Assert.InRange(row.Value, tier.BottomPoints, tier.TopPoints);
                Assert.InRange(row.Rank, tier.TopRank, tier.BottomRank);
            });
            // Both ranks are included: a tier from rank 11 to 50 has 50 - 11 + 1 = 40 fields. A
            // bottom rank of 0 marks a tier without players, for which the formula would give a
            // wrong number.
            Assert.Equal(board.RankFields.Count, tier.BottomRank > 0 ? tier.BottomRank - tier.TopRank + 1 : 0);
        }
    }

    [Fact]
    public void PlayerIsRankedInTheSeason()
    {
        JoinGrandPrix();
        DriveGrandPrix();
        int points = _events.GetCurrentGPEventProfile(_event)!.Points;
        KivoLeaderBoardGPSeason? season = null;
        // The callback has run by the time SendRequest returns, so the board can be read on the
        // next line.
        Assert.True(SendRequest(new GSGetSeasonRankRequest(_season.UID, (_, found) => season = found)));
        KivoRankFieldGPSeason own = season!.Rows.Single(row => row.Login == Player.ServerUID);
        Assert.Equal(points, (int)own.Value);
        Assert.Equal(1, own.Round);
        Assert.True(SendRequest(new GSGetSeasonLeaderboardRequest(_season.UID, 2, (_, found) => season = found)));
        // The tiers are sorted by ascending points, and each starts at its own limit. The
        // requested tier 2 therefore reaches from the first limit to one point below the second;
        // whoever has exactly the second limit is already in the next tier.
        Assert.All(season.RankFields, static row =>
            Assert.InRange(row.Value, _rules.TiersOf(_season)[0].Points, _rules.TiersOf(_season)[1].Points - 1)
        );

        // Starts as null, so the check below also fails if the callback isn't called at all.
        bool? fetched = null;
        Assert.True(SendRequest(new GSFetchLeaderboardResultsRequest(_event, 0, 0, 5, 1, 1, success => fetched = success)));
        Assert.True(fetched);
        Assert.True(SendRequest(new GSGetGPEventProfilesRequest(_season.UID, null)));
        Assert.True(SendRequest(new GSUpdateSeasonTierRequest(_season.UID, null)));
        // The player has driven a single grand prix, so its points are also the total of the
        // season.
        Assert.Equal(points, _events.GetEventSeasonProfile(_season.UID)!.ComputeTotalPoints());
        Assert.True(SendRequest(new GSGetSeasonOverviewRequest(null)));
        // This is the car with which JoinGrandPrix entered the season.
        Assert.Equal(5, _events.GetSeasonOverviewProfile(_season.UID)!.CarUID);
    }

    private static int FirstSerie => _rules.SeriesOf(_season.Events[0])[0].Id;

    /// <summary>
    /// Enters the season with car 5 and then joins its first grand prix. The request fills the
    /// overview passed to it, so the registration, the car and the league pool can be checked right
    /// after the response.
    /// </summary>
    private void JoinGrandPrix()
    {
        var overview = new GPEventSeasonOverviewProfile();
        Assert.True(SendRequest(new GSEnterSeasonRequest(_season.UID, 5, overview, null)));
        Assert.True(overview.IsRegistered);
        Assert.Equal(5, overview.CarUID);
        Assert.Equal(Pool, overview.DivisionTier);
        Assert.True(SendRequest(new GSJoinEventRequest(_season.UID, _event, null)));
    }

    /// <summary>Wins each session of the grand prix, or reaches its objective.</summary>
    private void DriveGrandPrix()
    {
        foreach (GrandPrixSerieRules serie in _rules.SeriesOf(_season.Events[0]))
        {
            foreach (GrandPrixSessionRules session in serie.Sessions)
            {
                GrandPrixObjective objective = session.Objectives[Pool];
                // The best score depends on the kind of session: first place if it is decided by
                // rank, or else exactly the value of the objective, which is enough to reach it.
                long score = session.IsRank ? 1 : objective.Value;
                Assert.True(
                    SendRequest(new GSSessionScoreRequest(_season.UID, _event, null, serie.Id, session.UID, score, objective.SubValue))
                );
            }
        }
    }

    /// <summary>
    /// Returns the boards of the grand prix: those of the tiers, and one with tier -1 for the
    /// player's neighbours.
    /// </summary>
    private List<KivoLeaderboardGPEvent> FetchBoards(int leagueTier)
    {
        List<KivoLeaderboardGPEvent>? boards = null;
        Assert.True(SendRequest(new GSGetEventLeaderboardRequest(_season.UID, _event, (_, found) => boards = found, leagueTier)));
        return boards!;
    }

    /// <summary>Players who win every race at the target time reach the best tier. So does the best AI driver of the best league.</summary>
    [Fact]
    public void BestTierOfEachSeasonIsReachable()
    {
        // Calculates the AI drivers directly, without a request, so seasons can be checked
        // whatever the current time is.
        var drivers = new Servers.SeasonDrivers(
            new GameRules { Duels = DuelRecords.Build(), Experience = LeagueRecords.BuildExperienceRules() }
        );
        foreach (GrandPrixSeason season in _rules.Seasons)
        {
            List<GrandPrixTier> tiers = _rules.TiersOf(season);
            bool hasEnd = season.End < DateTime.MaxValue;
            // Prizes and an end belong together: each tier of a season with an end has to give
            // tickets and research points, and a tier of an endless season must not give both.
            Assert.All(tiers, tier => Assert.Equal(hasEnd, tier.RewardOf(Pool) is { KivoTickets: > 0, ResourcePoints: > 0 }));
            foreach (int pool in season.LeaguePools.Values)
            {
                IEnumerable<GrandPrixSerieRules> series = season.Events.SelectMany(_rules.SeriesOf);
                int won = series.Sum(serie => serie.Sessions.Sum(session => CountPointsOfAWin(serie, session, pool)));
                // The AI drivers matter just for seasons with an end and for the best league,
                // which has the lowest pool number. In other cases the value is that of the
                // winning player, so the minimum below then checks this player alone.
                long best =
                    hasEnd && pool == season.LeaguePools.Values.Min()
                        ? drivers.RankForSeason(_rules, season, pool, season.End)[0].Points
                        : won;
                // The last tier has the highest limit. Taking the smaller of the two values means
                // that both have to reach it.
                Assert.True(
                    Math.Min(won, best) >= tiers[^1].Points,
                    $"{season.UID}, league {pool}: {won} and {best} of {tiers[^1].Points}"
                );
            }
        }

        static int CountPointsOfAWin(GrandPrixSerieRules serie, GrandPrixSessionRules session, int pool)
        {
            GrandPrixObjective objective = session.Objectives[pool];
            long score = session.IsRank ? 1 : objective.Value;
            // Uses the services' own calculation, so a change in how points are counted is noticed
            // here when it puts a tier out of reach.
            return Servers.GrandPrixEvents.CountPoints(serie, session, objective, score, objective.SubValue);
        }
    }

    /// <summary>Entering the season of the masters requires e-sport missions, and costs nothing.</summary>
    [Fact]
    public void MastersSeasonRequiresESportMissions()
    {
        GrandPrixSeason masters = _rules.Seasons.Find(static season => season.UID == SeriesIds.MastersSeasons)!;
        // The clock has to be within the season, or the refusals below could be caused by the date
        // instead of the missing missions.
        Time.Now = masters.Begin.AddDays(1);
        // Four missions are one too few. The fifth is added below as a skippable one, which shows
        // that both kinds are counted together.
        Change(static player => player["eSportProfile"]!["oneTimeMissions"] = new JsonArray("1", "2", "3", "4"));
        var overview = new GPEventSeasonOverviewProfile();
        Assert.False(SendRequest(new GSEnterSeasonRequest(masters.UID, -1, overview, null)));
        // The grand prix refuses the player too, so joining it directly is no way around the
        // requirement.
        Assert.False(SendRequest(new GSJoinEventRequest(masters.UID, masters.Events[0].UID, null)));
        Change(static player => player["eSportProfile"]!["skippableMissions"] = new JsonArray("5"));
        Assert.True(SendRequest(new GSEnterSeasonRequest(masters.UID, -1, overview, null)));
        Assert.True(SendRequest(new GSJoinEventRequest(masters.UID, masters.Events[0].UID, null)) && overview.IsRegistered);
        Assert.True(SendRequest(new GSUpdatePlayerProfileRequest(Player, null)));
        Assert.Equal(5, Player.ESportProfile.GetCompletedMissionsCount());
    }

    /// <summary>A score whose response was lost is sent again after the next sign-in. The player gets the experience only once.</summary>
    [Fact]
    public void GrandPrixScoreWithoutAResponseIsSentAgain()
    {
        Assert.True(SendRequest(new GSEnterSeasonRequest(_season.UID, 5, new GPEventSeasonOverviewProfile(), null)));
        Assert.True(SendRequest(new GSJoinEventRequest(_season.UID, _event, null)));
        GrandPrixSerieRules serie = _rules.SeriesOf(_season.Events[0])[0];
        GrandPrixSessionRules session = serie.Sessions[0];
        var score = new GrandPrixScore(
            "lost",
            Player.ServerUID,
            _season.UID,
            _event,
            serie.Id,
            session.UID,
            session.IsRank ? 1 : session.Objectives[Pool].Value,
            session.Objectives[Pool].SubValue
        );
        // This score belongs to another player and may stay in the store. That is why the waits
        // below look for the id "lost" and not for an empty list.
        UnconfirmedScores.Add(score with { Id = "other", PlayerId = "ben" });
        // The second round sends a score with the same id, as happens when the service has stored
        // the first one but its response got lost.
        for (int i = 0; i < 2; i++)
        {
            UnconfirmedScores.Add(score);
            UnconfirmedScores.SendAll(Player);
            StepUntil(() => StoredPrefsHelper.TryGetString("UnconfirmedScores", out string waiting) && !waiting.Contains("lost"));
        }
        Assert.True(_events.GetCurrentGPEventProfile(_event)!.Points > 0);
        Assert.True(SendRequest(new GSUpdatePlayerProfileRequest(Player, null)));
        // Exactly the experience for one participation. If the repeated score counted as well, the
        // player would have more.
        Assert.Equal(LeagueRecords.BuildExperienceRules().GPQualifParticipationXP, Player.WalletProfile.XP);

        // An invalid score isn't sent for ever.
        UnconfirmedScores.Add(score with { Id = "lost too", SessionUID = -5 });
        UnconfirmedScores.SendAll(Player);
        // The id "lost too" contains "lost", so the same condition now waits until the invalid
        // score has left the store.
        StepUntil(() => StoredPrefsHelper.TryGetString("UnconfirmedScores", out string waiting) && !waiting.Contains("lost"));
    }

    /// <summary>
    /// A season of the best league ends with a reward and fewer cups. If the clock is set back, the player gets the lost cups back, and no second
    /// reward when the season ends again.
    /// </summary>
    [Fact]
    public void EliteSeasonIsRewardedOnceDespiteAWrongClock()
    {
        // The profile is first requested in July. The request in May is therefore the first for
        // which the clock has gone back.
        At(7);
        Change(static player =>
        {
            player["ranking"]!["leagueTier"] = 0;
            player["ranking"]!["eliteLeagueTier"] = 1;
            player["ranking"]!["cupsPoints"] = 7500;
        });
        At(5);
        // No cups have been lost to a season's end yet, so the step back returns none.
        Assert.Equal((0, 7500), Count());
        At(7);
        Assert.Equal((1, 7500), Count());
        At(9);
        // The end of the season lowers the cups from 7500 to 6000. The difference of 1500 has to
        // be remembered in case the clock is set back.
        Assert.Equal((2, 6000), Count());
        Change(static player => player["ranking"]!["cupsPoints"] = 6100);
        At(7);
        // The lost cups are added to the current ones, not put in their place: 6100 + 1500 = 7600.
        // The pending rewards stay.
        Assert.Equal((2, 7600), Count());
        List<KivoLeaderboardElite>? boards = null;
        // Two boards are the requested tier and the player's neighbours. For 2026-8, a season that
        // begins in September and is thus still ahead in July, the neighbours are missing.
        foreach ((string season, int most) in new[] { ("2026-6", 2), ("2026-8", 1) })
        {
            Assert.True(SendRequest(new GSGetEliteLeaderboardRequest(season, (_, found) => boards = found, 1)));
            Assert.Equal(most, boards!.Count);
        }
        At(8);
        // The cups drop to 6000 again, this time from 7600. The amount to return is now 1600, and
        // the number of rewards doesn't grow.
        Assert.Equal((2, 6000), Count());
        // The player has dropped out of the league in the meantime. The returned cups bring them back into it.
        Change(static player =>
        {
            player["ranking"]!["leagueTier"] = 1;
            player["ranking"]!["cupsPoints"] = 4900;
        });
        At(7);
        Assert.Equal(2, Count().Rewards);
        // The 1600 cups lost last are added to the 4900 that the player has now.
        Assert.Equal(6500, Count().Cups);
        Assert.Equal(0, Player.Ranking.LeagueTier);
        At(8);
        Assert.Equal((2, 6000), Count());
        At(9);
        // September ends a season that hasn't been rewarded yet, so a third reward is added. Cups
        // that are already down to 6000 aren't lowered further.
        Assert.Equal((3, 6000), Count());

        (int Rewards, int Cups) Count() => (Player.Ranking.PendingEliteSeasonRewards.Count, Player.Ranking.CupsPoints);

        // Sets the clock to the 20th, which lies after the first Monday in any month, and requests
        // the profile, so that the services notice the change of season.
        void At(int month)
        {
            Time.Now = new DateTimeOffset(2026, month, 20, 12, 0, 0, TimeSpan.Zero);
            Assert.True(SendRequest(new GSUpdatePlayerProfileRequest(Player, null)));
        }
    }

    /// <summary>A season of the best league ends with a reward, and with fewer cups for players who had many.</summary>
    [Fact]
    public void EliteSeasonEndsWithARewardAndFewerCups()
    {
        // One day before the season ends, so 2026-5 is still running and its standings can be
        // requested.
        Time.Now = new DateTimeOffset(2026, 7, 5, 12, 0, 0, TimeSpan.Zero);
        Change(static player =>
        {
            player["ranking"]!["leagueTier"] = 0;
            player["ranking"]!["eliteLeagueTier"] = 1;
            player["ranking"]!["cupsPoints"] = 7500;
            player["ranking"]!["maxCupsPoints"] = 7500;
        });
        List<KivoLeaderboardElite>? boards = null;
        // Whichever tier is requested, the player's neighbours are those of their own tier.
        Assert.True(SendRequest(new GSGetEliteLeaderboardRequest("2026-5", (_, found) => boards = found, 3)));
        // The requested tier comes first and the neighbours second; the checks below rely on this
        // order when they access the boards by index.
        Assert.Equal([3, -1], boards!.Select(static board => board.Tier));
        Assert.Equal(7500, boards![1].Rows.Single(row => row.Login == Player.ServerUID).CupsNumber);
        // The player is only listed in the standings of their current tier.
        foreach ((int tier, int cups) in new[] { (2, 7300), (1, 7500) })
        {
            Change(player =>
            {
                player["ranking"]!["eliteLeagueTier"] = tier;
                player["ranking"]!["cupsPoints"] = cups;
            });
            // Each state of the player is compared with both tiers, so staying listed in the old
            // tier would be noticed as well as missing in the new one.
            foreach (int shown in new[] { 1, 2 })
            {
                Assert.True(SendRequest(new GSGetEliteLeaderboardRequest("2026-5", (_, found) => boards = found, shown)));
                Assert.Equal(shown == tier, boards![0].Rows.Any(row => row.Login == Player.ServerUID));
            }
        }
        // None of the requests so far may have ended the season early.
        Assert.Empty(Player.Ranking.PendingEliteSeasonRewards);

        // This is the first Monday of July, when the season ends.
        Time.Now += TimeSpan.FromDays(1);
        Assert.True(SendRequest(new GSUpdatePlayerProfileRequest(Player, null)));
        var (code, result) = Assert.Single(Player.Ranking.PendingEliteSeasonRewards);
        Assert.Equal("2026-5", code);
        // The loop above left the player in tier 1 with 7500 cups. The result keeps this state,
        // while the cups in the profile drop to 6000.
        Assert.Equal(1, result.Tier);
        Assert.Equal(7500, result.CupsPoints);
        Assert.Equal(6000, Player.Ranking.CupsPoints);
        Assert.InRange(result.Rank, 1, 21);
        Assert.True(SendRequest(new GSConsumeEliteSeasonRewardRequest(Player, code, null)));
        // The first request has used up the reward, so the second one is refused.
        Assert.False(SendRequest(new GSConsumeEliteSeasonRewardRequest(Player, code, null)));

        Assert.True(SendRequest(new GSConsumeLeagueProgressionRewardsRequest(Player, 0, null)));
        Assert.False(SendRequest(new GSConsumeLeagueProgressionRewardsRequest(Player, 0, null)));
        // The three rewards have the indexes 0 to 2, so 3 is past the end. Missing cups can't be
        // the reason, as the player has far more than the 300 of the last step.
        Assert.False(SendRequest(new GSConsumeLeagueProgressionRewardsRequest(Player, 3, null)));
        // Both rewards contain the same helmet. The player gets research points instead of the second one.
        Assert.True(SendRequest(new GSUpdatePlayerProfileRequest(Player, null)));
        // The 50 points of reward 0 are already in the profile fetched above, so each difference
        // measures one claim: 0 points along with the new helmet, then 70 for the duplicate.
        foreach ((int reward, int points) in new[] { (1, 0), (2, 70) })
        {
            int before = (int)Player.WalletProfile.ResourcePoints;
            Assert.True(SendRequest(new GSConsumeLeagueProgressionRewardsRequest(Player, reward, null)));
            Assert.True(SendRequest(new GSUpdatePlayerProfileRequest(Player, null)));
            Assert.Equal(points, (int)Player.WalletProfile.ResourcePoints - before);
        }
    }
}

/// <summary>
/// Checks the code and the end of the elite season for single dates, without services or a player.
/// </summary>
public sealed class EliteSeasonTests
{
    /// <summary>
    /// On the first Monday, the change happens at 10:00: a minute earlier, the date still belongs
    /// to the old season. Not each month begins a season, as 2019-7 lasts from July until the first
    /// Monday of September. July 1st is a Monday itself and belongs to 2019-7 from midnight on.
    /// </summary>
    [Theory]
    [InlineData("2019-09-02T09:59", "2019-7", "2019-09-02T10:00")]
    [InlineData("2019-09-02T10:00", "2019-8", "2019-10-07T10:00")]
    [InlineData("2020-03-01T12:00", "2020-1", "2020-03-02T10:00")]
    [InlineData("2019-07-01T00:00", "2019-7", "2019-09-02T10:00")]
    public void EliteSeasonsBeginOnTheFirstMonday(string date, string code, string end)
    {
        Assert.Equal(code, EliteSeasons.GetSeasonPartitionCode(DateTime.Parse(date)));
        Assert.Equal(DateTime.Parse(end), EliteSeasons.GetSeasonEndDate(DateTime.Parse(date)));
    }
}
