using System.Text.Json.Nodes;
using Zorvik.Kivo.Event;
using Zorvik.Network;
using Zorvik.Servers;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Tests.Events;

/// <summary>Tests how the services handle grands prix: entries, results and rewards.</summary>
public sealed class GrandPrixServiceTests
{
    private const int Season = 5;
    private const int Event = 7;
    private const int Special = 8;
    private const int Qualification = 1;
    private const int Race = 2;
    private const int Lap = 10;
    private const int FirstLaps = 20;
    private const int LastLaps = 21;

    private static readonly DateTime _begin = new(2027, 3, 1, 10, 0, 0, DateTimeKind.Utc);

    private static readonly int[] _later = [51, 52, 53];

    /// <summary>
    /// The player's group of leagues (pool 1) has a target of 100 s for the qualifying lap. A lap of 80 s leads to pole position, and a lap of 90 s
    /// to fifth place.
    /// </summary>
    private static readonly GrandPrixRules _rules = new()
    {
        Seasons =
        [
            new GrandPrixSeason
            {
                UID = Season,
                Begin = _begin,
                End = _begin.AddDays(20),
                Over = _begin.AddDays(27),
                LeaguePools = new() { [9] = 1 },
                EntryCosts = new() { [1] = 3 },
                EntryRules = new GrandPrixEntryRules(LastLeague: 9),
                Tiers = 1,
                Events = [new GrandPrixEvent(Event, Lap, 0, _begin.AddDays(1), _begin.AddDays(20))],
                Specials =
                [
                    new GrandPrixSpecial(
                        Special,
                        _begin.AddDays(20),
                        [Event],
                        [new GrandPrixTier(1, 0, [new RewardPack { KivoTickets = 7 }])]
                    ),
                ],
                Pass = new GrandPrixPass(_begin.AddDays(18), 2f, new RewardPack { KivoTickets = 1 }),
            },
            .. _later.Select(
                static (uid, i) =>
                    new GrandPrixSeason
                    {
                        UID = uid,
                        Begin = _begin.AddDays(20 + i),
                        End = _begin.AddDays(30 + i),
                        Over = _begin.AddDays(31 + i),
                        Tiers = 1,
                    }
            ),
        ],
        Tiers =
        [
            [
                new GrandPrixTier(15000, 1, [new RewardPack(), new RewardPack { KivoTickets = 2 }]),
                new GrandPrixTier(15150, 2, [new RewardPack { KivoTickets = 4 }]),
            ],
            [new GrandPrixTier(15000, 0, [new RewardPack { KivoTickets = 50 }])],
        ],
        SerieReward = new RewardPack { ResourcePoints = 5 },
        Courses = new()
        {
            [Lap] =
            [
                new()
                {
                    Id = Qualification,
                    Points = 100,
                    MinPoints = 10,
                    PointsPerMillisecond = 1,
                    Sessions = [new(Lap, "Time", [default, new(Ticks(100f), 0)]) { MinTicks = Ticks(70f) }],
                },
                new()
                {
                    Id = Race,
                    PointsPerMillisecond = 1,
                    PointsByPosition = [25, 18, 15],
                    LastPosition = 20,
                    PoleTimes = [0, Ticks(80f)],
                    TargetPositionTimes = [0, Ticks(90f)],
                    Sessions =
                    [
                        new(FirstLaps, "Rank", [default, new(5, Ticks(300f))]),
                        new(LastLaps, "Rank", [default, new(3, Ticks(300f))]),
                    ],
                },
            ],
        },
    };

    private readonly JsonObject _player = Players.CreateNew();
    private static readonly ExperienceRules _experience = new() { GPQualifParticipationXP = 15, Levels = [default, new(10, 5, 1)] };
    private static readonly Servers.Rewards _rewards = new(new GameRules { Experience = _experience });
    private readonly GrandPrixEvents _events = new(
        _rules,
        _experience,
        new Wallets(_rewards),
        _rewards,
        new SeasonDrivers(new GameRules())
    );

    public GrandPrixServiceTests() => (_player["wallet"]!["kivoTickets"], _player["ranking"]!["leagueTier"]) = (10, 9);

    private DateTime _now = _begin.AddDays(2);

    private int Tickets => JsonValues.Int(_player["wallet"]!["kivoTickets"]);
    private int Points => JsonValues.Int(_player["wallet"]!["resourcePoints"]);

    [Fact]
    public void QualifyingUnlocksTheRaceAndSetsItsGrid()
    {
        GPEventProfile profile = Read(_events.Join(SendRequest()));
        Assert.Equal((true, Lap), (profile.Series[1].Locked, profile.Series[0].CurSessionUID));
        Assert.NotNull(Score(Race, FirstLaps, 1, 0, out _));

        Assert.Null(Score(Qualification, Lap, Ticks(85f), 0, out profile));
        Assert.Equal((15100, 15100), (profile.Points, profile.Series[0].SessionProfiles[0].Points));
        Assert.True(profile.Series[0].Completed);
        Assert.False(profile.Series[1].Locked);
        Assert.Equal(3, profile.Series[1].Position);
        Assert.Equal(82.5f, profile.Series[1].NextPositionTime, 0.01f);

        Assert.Null(Score(Race, FirstLaps, 2, Ticks(301f), out profile));
        Assert.Equal(15118, profile.Points);
        Assert.Equal(LastLaps, profile.Series[1].CurSessionUID);
        Assert.Equal(2f, profile.Series[1].SessionProfiles[0].Score);
        Assert.Null(Score(Race, LastLaps, 9, Ticks(299.9f), out profile));
        Assert.True(profile.Completed);
        Assert.Equal(15218, profile.Points);

        // Joining again changes nothing. Restarting resets the points, but keeps the best result.
        Assert.True(Read(_events.Join(SendRequest())).Completed);
        profile = Read(_events.Retry(SendRequest()));
        Assert.Equal(0, profile.Points);
        Assert.Equal(15218, profile.BestPoints);
        Assert.False(profile.Completed);
        // If the season ends during the new attempt, the grand prix still counts as completed.
        Assert.True(profile.WasCompleted);
        _now = _begin.AddDays(21);
        _events.Refresh(SendRequest());
        Assert.Equal((7f, true), Take(Special));
    }

    [Theory]
    [InlineData(Qualification, Lap, 0L)]
    [InlineData(Qualification, FirstLaps, 1L)]
    [InlineData(9, Lap, 1L)]
    [InlineData(Qualification, Lap, 69L * TimeSpan.TicksPerSecond)]
    public void ImpossibleScoreIsRefused(int serie, int session, long score)
    {
        _events.Join(SendRequest());
        Assert.NotNull(Score(serie, session, score, 0, out _));
        Assert.Equal(0, Read(_events.Join(SendRequest())).Points);
    }

    [Theory]
    [InlineData(0.5, 10, 9, GrandPrixRefusals.NotOpen)]
    [InlineData(20, 10, 9, GrandPrixRefusals.NotOpen)]
    [InlineData(2, 2, 9, GrandPrixRefusals.NotEnoughMoney)]
    [InlineData(2, 10, 10, GrandPrixRefusals.NotAllowed)]
    [InlineData(2, 10, 9, null)]
    public void EligiblePlayersPayTheEntryCostOnce(double day, int tickets, int league, string? refusal)
    {
        _now = _begin.AddDays(day);
        _player["wallet"]!["kivoTickets"] = tickets;
        _player["ranking"]!["leagueTier"] = league;
        for (int i = 0; i < 2; i++)
        {
            PlayerEvent request = SendRequest();
            _events.Join(request);
            Assert.Equal(refusal, request.Refusal?.Single().Key);
            Assert.Equal(tickets - (refusal is null ? 3 : 0), Tickets);
        }
    }

    /// <summary>Each reward is paid only once: rewards for points immediately, and the season's prize when the season is over.</summary>
    [Fact]
    public void GrandPrixRewardsForPointsAndSeasonArePaidOnce()
    {
        Assert.True(GrandPrixEvents.TryBuyPass(SendRequest(), _rules, Season, out _));
        Assert.False(GrandPrixEvents.TryBuyPass(SendRequest(), _rules, Season, out _));
        _events.Join(SendRequest());
        Assert.Equal(10, Tickets);
        Assert.Null(Score(Qualification, Lap, Ticks(85f), 0, out GPEventProfile profile));
        Assert.Equal(12, Tickets);
        Assert.Equal(0, profile.BestPoints);
        Assert.Equal(15000, Assert.Single(profile.ProgressiveReward).Key);
        _events.Retry(SendRequest());
        Assert.Null(Score(Qualification, Lap, Ticks(85f), 0, out profile));
        Assert.Equal((12, 15100), (Tickets, profile.BestPoints));

        // The player returns after two months. The last race still counts, because it was driven before the season ended.
        DateTime last = _begin.AddDays(19.9);
        _now = _begin.AddDays(80);
        _events.Refresh(SendRequest());
        Assert.NotNull(Score(Race, FirstLaps, 1, Ticks(300f), out _));
        Assert.Null(Score(Race, FirstLaps, 1, Ticks(300f), out _, last));
        Assert.Null(Score(Race, LastLaps, 1, Ticks(299f), out profile, last));
        Assert.Equal((16, true), (Tickets, profile.Completed));
        _events.Refresh(SendRequest());
        Assert.Equal(16, Tickets);
        Assert.Equal((100f, true), Take(Season));
        Assert.Equal((7f, true), Take(Special));
        Assert.Equal((0f, true), Take(Season));
        Assert.Equal(123, Tickets);
        Assert.NotNull(Score(Race, LastLaps, 1, Ticks(290f), out _, last));
        _events.Refresh(SendRequest());
        JsonArray records = _player["seasonalContentProfiles"]!.AsArray();
        Assert.Equal(3, records.Count);
        foreach (int season in _later)
            records.Add((JsonNode)new JsonObject { [Keys.GPEvents.SeasonalContentDescriptionUID.Value] = season });
        _events.Refresh(SendRequest());
        Assert.Equal(_later, records.Select(static record => JsonValues.Int(record![Keys.GPEvents.SeasonalContentDescriptionUID.Value])));
    }

    /// <summary>
    /// The clock was temporarily years ahead, so the season seemed to be over. With the correct time, the season goes on, and its prize is paid only
    /// once.
    /// </summary>
    [Theory]
    [InlineData(false, 85f, 100f)]
    [InlineData(true, 85f, 0f)]
    [InlineData(true, 110f, 100f)]
    public void SeasonContinuesAfterTheClockWasYearsAhead(bool takesPrizes, float firstLap, float prize)
    {
        Assert.True(GrandPrixEvents.TryBuyPass(SendRequest(), _rules, Season, out _));
        _events.Join(SendRequest());
        Assert.Null(Score(Qualification, Lap, Ticks(firstLap), 0, out GPEventProfile profile));
        int points = profile.Points;
        _now = _begin.AddYears(3);
        for (int i = 0; i < 2; i++)
            _events.Refresh(SendRequest());
        if (takesPrizes)
            Assert.Equal((100f - prize, true), Take(Season));
        _events.Refresh(SendRequest());
        _now = _begin.AddDays(3);
        _events.Refresh(SendRequest());
        Assert.False(GrandPrixEvents.TryBuyPass(SendRequest(), _rules, Season, out _));
        Assert.Equal(points, Read(_events.Join(SendRequest())).Points);
        _events.Retry(SendRequest());
        Assert.Null(Score(Qualification, Lap, Ticks(85f), 0, out _));
        Assert.Null(Score(Race, FirstLaps, 1, Ticks(300f), out _));
        Assert.Null(Score(Race, LastLaps, 1, Ticks(299f), out profile));
        Assert.True(profile.Completed);
        _now = _begin.AddDays(21);
        _events.Refresh(SendRequest());
        Assert.Equal((prize, true), Take(Season));
        Assert.Equal((7f, true), Take(Special));
    }

    /// <summary>Each part of a grand prix pays its reward once. Unclaimed rewards are paid when the season is over.</summary>
    [Fact]
    public void EachGrandPrixSeriePaysItsRewardOnce()
    {
        _events.Join(SendRequest());
        Assert.Null(Score(Qualification, Lap, Ticks(85f), 0, out GPEventProfile profile));
        Assert.True(profile.Series[0].Rewards.IsWaiting);
        Assert.False(profile.Series[1].Rewards.IsWaiting);
        // A new try takes no reward away.
        Assert.True(Read(_events.Retry(SendRequest())).Series[0].Rewards.IsWaiting);
        for (int i = 0; i < 2; i++)
        {
            PlayerEvent request = SendRequest(new JsonObject { [Keys.GPEvents.SerieId.Value] = Qualification });
            JsonObject taken = _events.ClaimRewards(request);
            Assert.Null(request.Refusal);
            Assert.Equal(5, Points);
            Assert.Equal(i == 0 ? 1 : 0, taken[Keys.Rewards.Value]![Keys.Rewards.Value]!.AsArray().Count);
        }
        Assert.Null(Score(Qualification, Lap, Ticks(85f), 0, out profile));
        Assert.False(profile.Series[0].Rewards.IsWaiting);
        Assert.Null(Score(Race, FirstLaps, 2, Ticks(301f), out _));
        Assert.Null(Score(Race, LastLaps, 2, Ticks(301f), out profile));
        Assert.True(profile.Series[1].Rewards.IsWaiting);
        _now = _begin.AddDays(21);
        for (int i = 0; i < 2; i++)
            _events.Refresh(SendRequest());
        Assert.Equal(10, Points);
    }

    private (float Tickets, bool IsClosed) Take(int what)
    {
        var request = new PlayerEvent("ada", _player, new JsonObject { [Keys.GPEvents.SeasonUID.Value] = Season }) { Time = _now };
        if (what != Season)
            request.Attributes[Keys.GPEvents.EventUID.Value] = what;
        var profile = new GPEventSpecialEventProfile();
        Assert.True(profile.SetFromJSON(JSONNode.Parse(_events.ClaimRewards(request).ToJsonString())));
        return (
            profile.RewardLists.Sum(static list => list.GetRewardsByType(Consumable.KivoTicket).Sum(static reward => (float)reward.Value)),
            profile.Closed
        );
    }

    private static long Ticks(float seconds) => (long)((double)seconds * TimeSpan.TicksPerSecond);

    private static GPEventProfile Read(JsonObject answer)
    {
        var profile = new GPEventProfile();
        Assert.True(profile.SetFromJSON(JSONNode.Parse(answer[Keys.GPEvents.GPEventProfile.Value]!.ToJsonString())));
        return profile;
    }

    private PlayerEvent SendRequest(JsonObject? more = null)
    {
        JsonObject attributes = more ?? [];
        attributes[Keys.GPEvents.EventUID.Value] = $"{Event}";
        return new PlayerEvent("ada", _player, attributes) { Time = _now };
    }

    /// <summary>Submits a score. Returns the refusal, or null if it was accepted.</summary>
    private JsonObject? Score(int serie, int session, long score, long subScore, out GPEventProfile profile, DateTime? driven = null)
    {
        PlayerEvent request = SendRequest(
            new JsonObject
            {
                [Keys.GPEvents.SerieId.Value] = serie,
                [Keys.GPEvents.SessionUID.Value] = session,
                [Keys.GPEvents.Score.Value] = score,
                [Keys.GPEvents.SubScore.Value] = subScore,
                [Keys.Date.Value] = driven is { } day ? GSExtensions.TicksSinceBaseTime(day) : 0,
            }
        );
        JsonObject answer = _events.SubmitScore(request);
        profile = request.Refusal is null ? Read(answer) : new GPEventProfile();
        return request.Refusal;
    }
}
