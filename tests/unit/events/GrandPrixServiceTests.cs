using System.Text.Json.Nodes;
using Zorvik.Kivo.Event;
using Zorvik.Network;
using Zorvik.Servers;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Tests.Events;

/// <summary>The services open one session after the other, and count what was reached.</summary>
public sealed class GrandPrixServiceTests
{
    private const int Event = 7, Qualification = 1, Race = 2, Lap = 10, FirstLaps = 20, LastLaps = 21;

    /// <summary>A lap of 100 s is asked for; 80 s are the pole, 90 s the fifth place, which the race asks for. The player is in pool 1.</summary>
    private static readonly GrandPrixRules _rules = new()
    {
        SeasonUID = 5,
        LeaguePools = new() { [9] = 1 },
        Events = new()
        {
            [Event] =
            [
                new() { Id = Qualification, Points = 100, LeastPoints = 10, PointsPerMillisecond = 1, Sessions = [new(Lap, "Time", [default, new(Ticks(100f), 0)]) { LeastTime = Ticks(70f) }] },
                new()
                {
                    Id = Race, PointsPerMillisecond = 1, PointsByPlace = [25, 18, 15], LastPlace = 20, PoleTimes = [0, Ticks(80f)],
                    WantedPlaceTimes = [0, Ticks(90f)],
                    Sessions = [new(FirstLaps, "Rank", [default, new(5, Ticks(300f))]), new(LastLaps, "Rank", [default, new(3, Ticks(300f))])],
                },
            ],
        },
    };

    private readonly JsonObject _player = JsonNode.Parse("""{"ranking":{"leagueTier":9},"wallet":{},"stats":{}}""")!.AsObject();
    private static readonly ExperienceRules _experience = new() { GPQualifParticipationXP = 15, Levels = [default, new(10, 5, 1)] };
    private static readonly Servers.Rewards _rewards = new(new GameRules { Experience = _experience });
    private readonly GrandPrixEvents _events = new(_rules, _experience, new Wallets(_rewards), _rewards, new SeasonDrivers(new GameRules()));

    [Fact]
    public void ASessionOpensTheNextOneAndDecidesItsGrid()
    {
        GPEventProfile profile = Read(_events.Join(Ask()));
        Assert.Equal((true, Lap), (profile.Series[1].Locked, profile.Series[0].CurSessionUID));
        Assert.NotNull(Score(Race, FirstLaps, 1, 0, out _));

        Assert.Null(Score(Qualification, Lap, Ticks(85f), 0, out profile));
        Assert.Equal((15100, 15100), (profile.Points, profile.Series[0].SessionProfiles[0].Points));
        Assert.Equal((true, false, 3), (profile.Series[0].Completed, profile.Series[1].Locked, profile.Series[1].Position));
        Assert.Equal(82.5f, profile.Series[1].NextPositionTime, 0.01f);

        Assert.Null(Score(Race, FirstLaps, 2, Ticks(301f), out profile));
        Assert.Equal((15118, LastLaps, 2f), (profile.Points, profile.Series[1].CurSessionUID, profile.Series[1].SessionProfiles[0].Score));
        Assert.Null(Score(Race, LastLaps, 9, Ticks(299.9f), out profile));
        Assert.True(profile.Completed);
        Assert.Equal(15218, profile.Points);

        // Who joins once more finds all as it was; who begins anew keeps only his best.
        Assert.True(Read(_events.Join(Ask())).Completed);
        profile = Read(_events.Retry(Ask()));
        Assert.Equal((0, 15218, false), (profile.Points, profile.BestPoints, profile.Completed));
    }

    [Theory]
    [InlineData(Qualification, Lap, 0L)]
    [InlineData(Qualification, FirstLaps, 1L)]
    [InlineData(9, Lap, 1L)]
    [InlineData(Qualification, Lap, 69L * TimeSpan.TicksPerSecond)]
    public void WhatCannotBeIsRefused(int serie, int session, long score)
    {
        _events.Join(Ask());
        Assert.NotNull(Score(serie, session, score, 0, out _));
        Assert.Equal(0, Read(_events.Join(Ask())).Points);
    }

    private static long Ticks(float seconds) => (long)((double)seconds * TimeSpan.TicksPerSecond);

    private static GPEventProfile Read(JsonObject answer)
    {
        var profile = new GPEventProfile();
        Assert.True(profile.SetFromJSON(JSONNode.Parse(answer[Keys.GPEvents.GPEventProfile.Value]!.ToJsonString())));
        return profile;
    }

    private PlayerEvent Ask(JsonObject? more = null)
    {
        JsonObject attributes = more ?? [];
        attributes[Keys.GPEvents.EventUID.Value] = $"{Event}";
        return new PlayerEvent("ada", _player, attributes);
    }

    /// <summary>Answers the refusal, if there is one.</summary>
    private JsonObject? Score(int serie, int session, long score, long subScore, out GPEventProfile profile)
    {
        PlayerEvent asked = Ask(new JsonObject
        {
            [Keys.GPEvents.SerieId.Value] = serie, [Keys.GPEvents.SessionUID.Value] = session, [Keys.GPEvents.Score.Value] = score,
            [Keys.GPEvents.SubScore.Value] = subScore,
        });
        JsonObject answer = _events.TakeScore(asked);
        profile = asked.Refusal is null ? Read(answer) : new GPEventProfile();
        return asked.Refusal;
    }
}
