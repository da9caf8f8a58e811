using Zorvik.Network;

namespace Zorvik.Tests.Duels;

public sealed class SessionInfoTests : GameTest
{
    private readonly List<int> _means = [];

    [Fact]
    public void PlayerOrderIsKeptWhenAPeerIdChanges()
    {
        GSRTSessionInfo session = Begin(("ada", 5), ("me", 2));
        session.SortedPhysicalPlayersPeerIds = [5, 2];
        session.PlayerConnected(2);
        session.PlayerConnected(5);
        Assert.Equal((2, "5"), (session.PeerId, string.Join(";", session.OpponentsPeerIds)));

        // The rival leaves, and this game takes over their car. Only the first change of an ID counts.
        session.ChangePeerId(5, -2);
        session.ChangePeerId(5, -9);
        session.PlayerConnected(5);
        Assert.Equal("-2", string.Join(";", session.OpponentsPeerIds));
        Assert.Equal("-2;2", string.Join(";", session.SortedPhysicalPlayersPeerIds));
        Assert.True(session.IsPlayingAlone && session.SwitchedFromHumanToAI);

        session = Begin(("ada", 5));
        Assert.Equal(0, session.PeerId);
        session.PlayerConnected(7);
        session.IsPlayingAlone = true;
        session.ChangePeerId(7, -7);
        Assert.Equal(-7, session.PeerId);
        Assert.Equal("5", string.Join(";", session.OpponentsPeerIds));
        Assert.False(session.SwitchedFromHumanToAI);
    }

    [Fact]
    public void PingIsTheMeanOfTheLastValues()
    {
        GSRTSessionInfo session = Begin(("me", 2));
        Assert.Equal(int.MaxValue, session.MinPingMS);
        Assert.Equal(0, session.MaxPingMS);
        Assert.Equal(0, session.InstantPingMS);
        foreach (int value in new[] { 0, 10, 10, -4, 11, 13 })
            session.NewPingValue(value, _means.Add);
        Assert.Equal([10, 11], _means);
        Assert.Equal(10, session.MinPingMS);
        Assert.Equal(13, session.MaxPingMS);
        Assert.Equal(11, session.GlobalPingMS);
        Assert.Equal(11, session.InstantPingMS);
    }

    private static GSRTSessionInfo Begin(params (string, int)[] players) =>
        new(new MatchFoundMessage("host", 1, "token", "match", "group", players), "me", 10, 10, 10);
}
