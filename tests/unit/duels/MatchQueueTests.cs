using Zorvik.Network;
using Zorvik.Servers;

namespace Zorvik.Tests.Duels;

public sealed class MatchQueueTests
{
    private readonly MatchQueue _queue = new([new MatchThreshold(3f, 100), new MatchThreshold(6f, 500), new MatchThreshold(9f, 2000)]);

    [Fact]
    public void LongerWaitAllowsRivalsWithALargerCupDifference()
    {
        Search("ada", 1000);
        Search("ben", 1400);
        Search("carl", 1090, group: "others");
        Assert.Equal("", MatchAt(2.9));
        Search("emil", 1060);
        Search("fay", 1050);
        Assert.Equal("ada fay", MatchAt(2.9));
        Assert.Equal("", MatchAt(2.9));
        Assert.Equal("ben emil", MatchAt(3.1));
        Search("carl", 3000, group: "others", start: 8);
        Assert.Equal("", MatchAt(16.9));
        Assert.Equal("carl ", MatchAt(17.1));

        Search("gus", 0, isAlone: true, start: 20);
        Search("hal", 0, start: 20);
        Assert.Equal("gus ", MatchAt(20));
        Assert.Equal("", MatchAt(20));
    }

    private string MatchAt(double seconds) =>
        _queue.TryMatch(DateTimeOffset.UnixEpoch.AddSeconds(seconds), out MatchSearch player, out MatchSearch? rival)
            ? $"{player.Account} {rival?.Account}"
            : "";

    private void Search(string account, int cups, string group = "all", bool isAlone = false, double start = 0) =>
        _queue.Start(new MatchSearch(account, group, isAlone, cups, 0, [], DateTimeOffset.UnixEpoch.AddSeconds(start)));
}
