using System.Text.Json.Nodes;
using Network;
using Purchase;
using Zorvik.Assets.Catalogs;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common.Player;
using Zorvik.Network;
using Zorvik.Servers;

namespace Zorvik.Tests.Net;

// What players have paid for or won isn't lost.
public sealed partial class CareerServiceTests
{
    [Fact]
    public void DailyEventRetryPaidBeforeMidnightIsAcceptedAfterIt()
    {
        DailyEventSolo today = ShowDailyEvents()[0];
        Time.Now = new DateTimeOffset(Time.Now.Date, TimeSpan.Zero).AddHours(23.9);
        Assert.True(StartEvent(today));
        Assert.True(Buy(PurchaseRecords.EventRetry, count: 30));
        Time.Now += TimeSpan.FromMinutes(7);
        Assert.True(RetryEvent(today));
        Assert.True(today.EndCoolDown <= Time.Now.UtcDateTime);
        // Without a payment, the event has ended.
        Assert.False(RetryEvent(today));
        Time.Now += TimeSpan.FromMinutes(12);
        Assert.True(CompleteEvent(today).Success);
    }

    /// <summary>The game was closed between the payment and the start.</summary>
    [Fact]
    public void PaidRetryOfADailyEventIsKeptAfterARestart()
    {
        DailyEventSolo today = ShowDailyEvents()[0];
        Assert.True(StartEvent(today));
        Time.Now += TimeSpan.FromMinutes(12);
        Assert.True(Buy(PurchaseRecords.EventRetry, count: 18));
        today = ShowDailyEvents()[0];
        Assert.True(today.EndCoolDown <= Time.Now.UtcDateTime);
        Assert.True(StartEvent(today));
        Assert.True(today.EndCoolDown > Time.Now.UtcDateTime);
    }

    [Fact]
    public void DailyEventsCanBeReplacedTenTimesADay()
    {
        HashSet<int> shown = [ShowDailyEvents()[0].UniqueID];
        for (int i = 0; i < 12; i++)
        {
            Assert.Equal(i < 10, Buy(PurchaseRecords.EventReroll));
            Assert.Equal(i < 10, shown.Add(ShowDailyEvents()[0].UniqueID));
        }
        Time.Now += TimeSpan.FromDays(1);
        Assert.True(Buy(PurchaseRecords.EventReroll));
    }

    /// <summary>The player has bought and used a replacement in an earlier version today.</summary>
    /// <param name="bought">Version 1.3.0 includes used purchases. Version 1.2.1 subtracts them.</param>
    [Theory]
    [InlineData(1)]
    [InlineData(0)]
    public void PaidReplacementOfDailyEventsCountsAfterAnEarlierVersion(int bought)
    {
        HashSet<int> shown = [ShowDailyEvents()[0].UniqueID];
        Change(player =>
        {
            player["shopProfile"]!["boughtToday"] = new JsonObject { [PurchaseRecords.EventReroll] = bought };
            player["shopProfile"]!["usedToday"] = new JsonObject { [PurchaseRecords.EventReroll] = 1 };
        });
        Assert.False(shown.Add(ShowDailyEvents()[0].UniqueID));
        Assert.True(Buy(PurchaseRecords.EventReroll) && shown.Add(ShowDailyEvents()[0].UniqueID));
        // Earlier versions must not take it for an unused purchase.
        Change(static player =>
            Assert.Equal(
                (0, null),
                ((int)player["shopProfile"]!["boughtToday"]![PurchaseRecords.EventReroll]!, player["shopProfile"]!["usedToday"])
            )
        );
    }

    /// <summary>The player has won more than the services keep in separate lists.</summary>
    [Fact]
    public void NoRewardIsLostWhenTooManyAreWaiting()
    {
        const int won = 53;
        Assert.True(SignIn());
        Service.RunTransaction(
            (database, _) =>
            {
                JsonObject career = Careers.Read(database, Player.ServerUID);
                for (int i = 0; i < won; i++)
                {
                    WaitingRewards.Add(
                        career,
                        new RewardPack { ResourcePoints = 10, KivoTickets = i == 0 ? 1 : 0 },
                        WaitingRewards.Complete,
                        new JsonObject { [QuorServer.Parameters.Event.Value] = FirstCup }
                    );
                }
                return (true, Careers.Write(database, Player.ServerUID, career));
            }
        );
        Assert.True(GetResponse<bool>(heard => Find<QuorRewardService>().PerformGetRewards(_career, (success, _) => heard(success))));
        Assert.Equal((won * 10, 1), (Count(Consumable.ResourcePoint), Count(Consumable.KivoTicket)));

        int Count(Consumable currency) => _career.Rewards.Sum(list => list.GetRewardsByType(currency).Sum(static reward => reward.Value));
    }

    /// <summary>Returns the current daily events. Signs the player in first, with enough stars and tickets for them.</summary>
    private DailyEventSolo[] ShowDailyEvents()
    {
        if (_career.GetTotalStars() == 0)
        {
            Change(static player => player["wallet"]!["kivoTickets"] = 1000);
            Assert.True(SignIn());
            for (int race = 0; race < 3; race++)
                QuorPlayerProgressionHelper.SetRaceStars(FirstCup, FirstRace + race, 3);
            _career._ResetDirtyFlags();
            CareerConnection.SendProgress();
            StepUntil(() => !_career.HasUnsentProgress);
        }
        Assert.True(FetchEvents());
        return [.. MapElementCatalog.Current!.GetDailyEvents().OfType<DailyEventSolo>().OrderBy(static each => each.UniqueID)];
    }

    private bool Buy(string id, int count = 1) =>
        SendRequest(
            new GSPurchaseVirtualGoodRequest(Player, new QuorPurchaseContext(new BundleDescription { _uniqueID = id }, count), null)
        );
}
