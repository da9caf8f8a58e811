using System.Text.Json.Nodes;
using Network;
using Zorvik.Network;
using Zorvik.Servers;

namespace Zorvik.Tests.Net;

// What players have paid for or won isn't lost.
public sealed partial class CareerServiceTests
{
    /// <summary>The player has won more than the services keep in separate lists.</summary>
    [Fact]
    public void OldestRewardsMoveToTheNextList()
    {
        const int won = 53;
        Assert.True(SignIn());
        Service.RunTransaction((database, _) =>
        {
            JsonObject career = Careers.Read(database, Player.ServerUID);
            for (int i = 0; i < won; i++) WaitingRewards.Add(career, new RewardPack { ResourcePoints = 10, KivoTickets = i == 0 ? 1 : 0 }, WaitingRewards.Complete, new JsonObject { [QuorServer.Parameters.Event.Value] = FirstCup });
            return (true, Careers.Write(database, Player.ServerUID, career));
        });
        Assert.True(GetResponse<bool>(heard => Find<QuorRewardService>().PerformGetRewards(_career, (success, _) => heard(success))));
        Assert.Equal((won * 10, 1), (Count(Consumable.ResourcePoint), Count(Consumable.KivoTicket)));

        int Count(Consumable currency) => _career.Rewards.Sum(list => list.GetRewardsByType(currency).Sum(static reward => reward.Value));
    }
}
