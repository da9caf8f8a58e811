using System.Text.Json.Nodes;
using SeasonalContent;
using Zorvik.Kivo.Event;
using Zorvik.Network;

namespace Zorvik.Tests.Events;

/// <summary>The player's progress in grands prix, and their dates.</summary>
public sealed class EventProfileTests : EngineTest
{
    [Fact]
    public void PreviousPointsAreKeptUntilTheChangeIsShown()
    {
        var profile = new GPEventProfile();
        Read(profile, """{"points":120,"bestPoints":50,"end":10000000}""");
        Assert.Equal(120, profile.Points);
        Assert.Equal(120, profile.PreviousPoints);
        Assert.False(profile.IsPointsChange);
        Assert.Equal(DateTime.UnixEpoch.AddSeconds(1), profile.EndDate);
        Read(profile, """{"points":150}""");
        Assert.Equal((120, true), (profile.PreviousPoints, profile.IsPointsChange));

        var copy = new GPEventProfile();
        copy.Copy(profile);
        Assert.Equal(150, copy.Points);
        Assert.Equal(120, copy.PreviousPoints);
        Assert.Equal(50, copy.BestPoints);
        profile.SetPreviousPointToPoint();
        Assert.False(profile.IsPointsChange);
        Read(profile, """{"points":0}""");
        Assert.Equal((0, 0), (profile.Points, profile.PreviousPoints));
    }

    /// <summary>Rewards with an invalid number of points are skipped, and the others still count.</summary>
    [Fact]
    public void NewPointsGiveOnlyNewProgressiveRewards()
    {
        var profile = new GPEventProfile();
        Read(profile, """{"points":150,"bestPoints":250}""");
        Read(profile, $$$"""{"progressiveRewards":{"100":{{{Reward(1)}}},"x":{},"200":{{{Reward(2)}}},"300":{{{Reward(4)}}} }}""");
        ExpectError("Can not parse : x as integer");
        GPEventHelper.GetNewProgressiveRewardCurrenciesOnly(profile, out float tickets, out _);
        Assert.Equal((6f, 2), (tickets, GPEventHelper.GetNewProgressiveReward(profile).Count));
        Assert.Single(GPEventHelper.GetNewProgressiveRewardAndCurrencies(profile, out tickets, out _));
        Assert.Equal(4f, tickets);
        Read(profile, """{"progressiveRewards":[]}""");
        Assert.Empty(profile.ProgressiveReward);

        static string Reward(int tickets) =>
            new JsonObject
            {
                ["consumed"] = true,
                ["rewards"] = new JsonArray(
                    Servers.Rewards.Describe(new RewardPack { KivoTickets = tickets }, "7", Servers.Rewards.GrandPrix)
                ),
            }.ToJsonString();
    }

    [Theory]
    [InlineData("Time", 900000000, 800000000, 80)]
    [InlineData("Rank", 0, 7, 7)]
    [InlineData("Time", 0, 0, -1)]
    public void GrandPrixSerieHasTheBestScoreOfItsSessions(string type, long first, long second, float best)
    {
        var serie = new GPEventSerieProfile();
        JSONNode? sessions = JSONNode.Parse(
            $$"""{"serieId":1,"sessions":[{"UID":1,"type":"{{type}}","bestScore":{{first}}},{"UID":2,"type":"{{type}}","bestScore":{{second}}}]}"""
        );
        Assert.True(serie.SetFromJSON(sessions));
        Assert.Equal(best, serie.GetBestScore());
        Assert.Equal(-1f, new GPEventSerieProfile().GetBestScore());
    }

    /// <summary>Restarting a closed grand prix adds a second record of it.</summary>
    [Fact]
    public void LatestProfileOfARestartedGrandPrixIsUsed()
    {
        GPEventProfile first = Make<GPEventProfile>(7);
        GPEventProfile last = Make<GPEventProfile>(7);
        GPEventSeasonProfile season = Make<GPEventSeasonProfile>(7);
        GPEventSeasonProfile other = Make<GPEventSeasonProfile>(8);
        Assert.Same(last, GPEventHelper.GetKivoEventProfile<IKivoEventProfile>([first, season, last, other], 7));
        Assert.Same(season, GPEventHelper.GetKivoEventProfile<IKivoEventProfile>([other, season], 7));
        Assert.Null(GPEventHelper.GetKivoEventProfile<IKivoEventProfile>([other], 7));

        static T Make<T>(int uid)
            where T : IKivoEventProfile, new()
        {
            var profile = new T();
            Read(profile, $$"""{"seasonalContentDescriptionUID":{{uid}}}""");
            return profile;
        }
    }

    [Theory]
    [InlineData(-3, -2, 2, false, GPEventHelper.EventStatus.ToJoin)]
    [InlineData(-3, -2, 2, true, GPEventHelper.EventStatus.ToResume)]
    [InlineData(-3, -2, -1, false, GPEventHelper.EventStatus.ToRetry)]
    [InlineData(-3, 2, 3, false, GPEventHelper.EventStatus.NotAvailablePreview)]
    [InlineData(1, 2, 3, false, GPEventHelper.EventStatus.NotAvailable)]
    public void GrandPrixStatusDependsOnItsDatesAndEntry(
        int announced,
        int start,
        int end,
        bool hasJoined,
        GPEventHelper.EventStatus status
    )
    {
        var prix = new GPEventDescription(1);
        DateTime now = SeasonalManager.GetSeasonalUTCNow();
        prix._agentPreview._utcStart = now.AddDays(announced);
        prix._agentPreview._utcEnd = now.AddDays(start);
        prix._agentOngoing._utcStart = now.AddDays(start);
        prix._agentOngoing._utcEnd = now.AddDays(end);
        Assert.Equal(status, GPEventHelper.CompteEventStatus(prix, hasJoined ? new GPEventProfile() : null));
    }

    /// <summary>At any time, one season is announced, and another season is open or shows its results.</summary>
    [Fact]
    public void EachGrandPrixSeasonBeginsWhenThePreviousOneIsOver()
    {
        for (int number = 0; number < 30; number++)
        {
            GrandPrixSeasonDates season = GrandPrixSeasonDates.FromNumber(number);
            GrandPrixSeasonDates next = GrandPrixSeasonDates.FromNumber(number + 1);
            Assert.Equal((season.Begin, season.Over), (next.Announced, next.Begin));
            Assert.Equal(EliteSeasons.GetSeasonEndDate(season.Begin.AddDays(1)), season.Over);
            Assert.True(season.LiveEndOf(20) <= season.End && season.End < season.Over);
        }
    }

    private static void Read(IKivoEventProfile profile, string json) => Assert.True(profile.SetFromJSON(JSONNode.Parse(json)));
}
