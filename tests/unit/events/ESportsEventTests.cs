using SeasonalContent;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.UI;

namespace Zorvik.Tests.Events;

public sealed class ESportsEventTests : GameTest
{
    private static readonly DateTime _end = new(2027, 5, 1, 20, 0, 0, DateTimeKind.Utc);

    private readonly ESportsEventDescription _contest = new(7)
    {
        _name = "Masters",
        _mapElementEventId = 40,
        _refillTicketFrequency = 30.5f,
    };

    [Fact]
    public void ESportsEventJsonContainsItsTicketSettings()
    {
        Dictionary<string, JSONNode?> data = _contest.ComputeSynchronizeData();
        Assert.Equal("ESportsEventDescription", data["type"]!.AsText);
        Assert.Equal("[]", $"{data["SeasonalContentAgents"]}");
        Assert.Equal("40", data["event"]!.AsText);
        Assert.Equal("5", data["maxTickets"]!.AsText);
        Assert.Equal("5", data["initialTickets"]!.AsText);
        Assert.Equal("30.5", data["refillTicketFrequency"]!.AsText);
        Assert.Equal("1", data["refillTicketNumber"]!.AsText);
        Assert.Equal("500", data["count"]!.AsText);
        Assert.Equal("""{"seasonalContentDescriptionUID":"7"}""", $"{new ESportsEventCustomGhostInfos(_contest).ToJSONString()}");

        var read = (ESportsEventDescription)
            DtdTools.Deserialize<ISeasonalContentDescription>(DtdTools.Serialize<ISeasonalContentDescription>(_contest))!;
        Assert.Equal(_contest, read);
        read._agentResults._checkRewardsDelay = 60f;
        Assert.NotEqual(_contest, read);
    }

    [Theory]
    [InlineData(-1, false)]
    [InlineData(0, true)]
    public void ESportsEventClosesTenMinutesEarly(int seconds, bool hasEnded)
    {
        new SceneObject("Clock").AddComponent<ZorvikTime>()._InitializeReference(_end.AddMinutes(-10).AddSeconds(seconds));
        _contest._agentOngoing._utcStart = _end.AddDays(-7);
        _contest._agentOngoing._utcEnd = _end;
        Assert.Equal(hasEnded, _contest.AgentOngoing.HasEnded());
        Assert.False(_contest.AgentPreview.HasEnded());
        Assert.True(_contest.AgentResults.HasEnded());
        Assert.Same(_contest.AgentOngoing, Assert.Single(_contest.GetAgent(SeasonalContentPhase.Ongoing)));
        Assert.Empty(_contest.GetAgent(SeasonalContentPhase.Unknown));
        // The seasonal content manager never starts e-sports events.
        DateTime next = DateTime.MaxValue;
        Assert.Empty(_contest._RetrieveMatchingAgents(_end.AddDays(-1), ref next));
        Assert.Equal(DateTime.MaxValue, next);
    }

    [Fact]
    public void PlayersAreNotRegisteredToESportsEvents()
    {
        var map = DataAsset.Create<MapElementCatalog>();
        new SceneObject("Database").AddComponent<Database.DatabaseManager>().Catalogs.Add(map);
        var contest = new ESportsEvent { _uniqueID = 40 };
        map.AddEvent(contest);
        Assert.False(EventHelpers.IsRegisteredToEvent(40));
        Assert.Equal(20, LeaderBoardManager.GetMaxPlayerCountFromEvent(40));
        Assert.Null(ESportsEventHelpers.GetCarNameUsedInEvent(40, addConstructor: true));
        Assert.Equal("", ESportsEventHelpers.GetBestCarRewardName(_contest, addConstructor: true));
    }
}
