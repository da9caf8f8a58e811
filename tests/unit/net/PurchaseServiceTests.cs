using System.Text.Json.Nodes;
using Analytics;
using Database;
using Purchase;
using QuorProfile;
using SeasonalContent;
using Zorvik.Assets.Cars;
using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Series;
using Zorvik.GameManagement;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.Shop;
using Zorvik.Kivo.Tools;
using Zorvik.Network;
using Zorvik.Tests.Analytics;
using Zorvik.UI;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Tests.Net;

/// <summary>Buys the game's products from the real services. The game and the services must calculate the same prices.</summary>
public sealed class PurchaseServiceTests : SignedInTest
{
    private const int LastLeague = 8;
    private const int Points = 20000;
    private const int Tickets = 500;

    private static readonly string _bestCar = PurchaseRecords.BundleOf(SeriesTeams.All[0]);
    private static readonly string _lastCar = PurchaseRecords.BundleOf(SeriesTeams.All[^1]);

    private readonly PurchaseDescription _catalog = PurchaseRecords.Build().Description!;

    public PurchaseServiceTests()
        : base(
            new GameRules
            {
                Research = ResearchRecords.BuildRules(),
                Duels = DuelRecords.Build(),
                Experience = LeagueRecords.BuildExperienceRules(),
                Rewards = RewardRecords.Build(),
                GrandsPrix = GrandPrixServiceRules.Build(),
                CarModels = SeriesTeams.All.ToDictionary(static team => SeriesIds.SoldCars + team.Id, VehicleRecords.ModelOf),
            }
        )
    {
        var game = new SceneObject("Game").AddComponent<GameManager>();
        game.Enabled = false;
        game.GetGameContext<IPlayerProfileGameContext>()!.PlayerProfile = Player;
        PurchaseCatalog catalog = DataAsset.Create<PurchaseCatalog>();
        catalog.SetDescription(_catalog);
        new SceneObject("Database").AddComponent<DatabaseManager>().Catalogs.Add(catalog);
        new SceneObject("Purchases").AddComponent<QuorPurchaseManager>();
        Pay(Points, Tickets);
    }

    /// <summary>Team cars used to be free. Players from that time keep the team car that they drove.</summary>
    [Fact]
    public void PlayerKeepsTheTeamCarThatWasOnceFree()
    {
        TeamPlan[] teams = [.. SeriesTeams.All.Take(2)];
        Drive(VehicleRecords.ModelOf(teams[0]), isOlder: true);
        Drive(VehicleRecords.ModelOf(teams[1]), isOlder: false);
        Assert.Equal(
            [true, false],
            teams.Select(team => Player.KivoInventoryProfile.IsItemOwned($"{SeriesIds.SoldCars + team.Id}", PurchaseType.Vehicle))
        );

        void Drive(int model, bool isOlder) =>
            Change(player =>
            {
                player[Keys.Player.Vehicle.Value]![Keys.Vehicle.ModelDescUID.Value] = model;
                if (isOlder)
                    player[Keys.Player.ShopProfile.Value]!.AsObject().Remove("carKept");
            });
    }

    [Theory]
    [InlineData("kivo.pack.parttruck.8", 1)]
    [InlineData("kivo.points.large", 1)]
    [InlineData("kivo.time.default", 7)]
    [InlineData("kivo.time.default", 313)]
    [InlineData("kivo.rewind", 1)]
    [InlineData("kivo.retry.serieretry", 1)]
    [InlineData("car", 1)]
    public void BalancesOfGameAndServicesMatchAfterAPurchase(string id, int count)
    {
        if (id == "car")
            id = _lastCar;
        Assert.Equal("Success True", Buy(id, count));
        float[] shown = Balances;
        Assert.NotEqual([Points, Tickets], shown);
        Assert.True(SendRequest(new GSUpdatePlayerProfileRequest(Player, null)));
        Assert.Equal(shown, Balances);
        Assert.Equal(id == _lastCar ? "Duplicate False" : "Success True", Buy(id, count));
    }

    /// <summary>Refused purchases are refunded immediately.</summary>
    [Fact]
    public void RefusedPurchaseIsRefunded()
    {
        (string Id, int Count)[] cases =
        [
            ("kivo.time.default", 1200),
            ("kivo.rewind", 2),
            ("kivo.pack.partbox.3", 1),
            ("kivo.pack.partbox.8.promo", 1),
            ("kivo.social.connection", 1),
            ("kivo.blueprint.8.3", 1),
            ("kivo.pack.free", 1),
        ];
        foreach ((string id, int count) in cases)
        {
            string result = Buy(id, count);
            Assert.True(result is "Fail False" && Balances is [Points, Tickets], $"{id}: {result}, {string.Join(' ', Balances)}");
        }
        foreach (int count in new[] { 0, -1 })
            Assert.Equal("Fail False", Buy("kivo.rewind", count));
        Assert.Equal([Points, Tickets], Balances);
    }

    /// <summary>300 points are missing, and 6 tickets pay for them.</summary>
    [Fact]
    public void TicketsPayForPointsMissingForAPurchase()
    {
        int price = (int)_catalog.GetPrice(_lastCar, Consumable.ResourcePoint, 0f, PurchaseArea.World);
        Pay(price - 300, 20);
        QuorPurchaseContext car = ContextOf(_lastCar, 1);
        Assert.True(Refuses(car));
        PurchaseHelper.ConvertMissingSoftToPremium(
            Player.WalletProfile,
            car.GetPrices(false),
            out bool hasConversion,
            out ConsumablesDictionary missing
        );
        Assert.Equal((true, 300f), (hasConversion, missing[Consumable.ResourcePoint]));
        string message = "";
        QuorPurchaseManager.Instance.Purchase(car, result => message = $"{result}", null);
        Assert.Equal([0f, 14f], Balances);
        StepUntil(() => message.Length > 0);
        Assert.Equal("Success", message);
        Assert.True(SendRequest(new GSUpdatePlayerProfileRequest(Player, null)));
        Assert.Equal([0f, 14f], Balances);
        Assert.True(Player.KivoInventoryProfile.IsItemOwned($"{SeriesIds.SoldCars + SeriesTeams.All[^1].Id}", PurchaseType.Vehicle));
    }

    /// <summary>Tickets can't replace missing points when the player buys tickets. Otherwise, the player would pay 14 tickets for five.</summary>
    [Fact]
    public void TicketsCannotPayForTicketOffers()
    {
        Pay(74, 20);
        Assert.True(Refuses(Offer("kivo.offer.tickets.small").AddCustomData(new ContextDataAuthorizeConversion())));
    }

    /// <summary>Only the refused items of a purchase are refunded, and its callbacks are called once.</summary>
    [Fact]
    public void PurchaseOfSeveralItemsRefundsOnlyRefusedOnes()
    {
        List<string> results = [];
        var analytics = new SceneObject("Analytics").AddComponent<AnalyticsManager>();
        var notes = new RecordingAnalytics { IsStarted = true };
        analytics._debugMode = true;
        analytics.ProductAnalytics = notes;
        PurchaseHelper.SafePurchase(
            [ContextOf("kivo.rewind", 1), ContextOf("kivo.rewind", 2), ContextOf("kivo.points.small", 1)],
            result => results.Add($"{result}"),
            (isSuccess, rewards) =>
            {
                results.Add($"{isSuccess} {rewards!.Sum(static list => list.Rewards.Count)}");
                rewards!.ForEach(list => list.ApplyRewardsToProfile(Player, silent: false));
            },
            noPremiumConfirmation: true
        );
        Assert.Equal(Tickets - 1 - 2 - 5, Balances[1]);
        StepUntil(() => results.Count == 2);
        Assert.Equal(["Success", "True 1"], results);
        Assert.Equal([Points + 350, Tickets - 1 - 5], Balances);
        Assert.EndsWith("item_quantity_received_2:1,virtual_currency_1:KivoTicket,virtual_amount_1:6}", Assert.Single(notes.Events));
    }

    /// <summary>Offers define which players may have them, how often and how long.</summary>
    [Fact]
    public void OffersAreLimitedByTimeAndCount()
    {
        Assert.True(Refuses(Offer(PurchaseRecords.EventPass)));
        Time.Now = GrandPrixSeasonDates.FromNumber(0).Begin;
        foreach (int i in Enumerable.Range(0, 4))
            Assert.Equal(i == 3, Refuses(Offer("kivo.offer.tickets.small")));
        Time.Now += TimeSpan.FromDays(1);
        Assert.False(Refuses(Offer("kivo.offer.tickets.small")));

        Assert.True(Refuses(Offer($"kivo.offer.league.{LastLeague}")));
        Change(player => player["shopProfile"]!["leaguePromoEndDate"] = Time.Now.AddHours(1).ToUnixTimeMilliseconds());
        Assert.False(Refuses(Offer($"kivo.offer.league.{LastLeague}")));
        Assert.True(Refuses(Offer($"kivo.offer.league.{LastLeague}")));

        Assert.False(Refuses(Offer(PurchaseRecords.VIPWeek)));
        Assert.False(Refuses(Offer(PurchaseRecords.VIPWeek)));
        Assert.False(Refuses(Offer(PurchaseRecords.YearPassOffer)));
        foreach (bool hasIt in new[] { false, true })
            Assert.Equal(hasIt, Refuses(Offer(PurchaseRecords.EventPass)));
        // The offer for a team includes its car. A player who has the car can't buy it again.
        Assert.False(Refuses(Offer($"kivo.offer.team.{SeriesIds.Teams}")));
        Assert.True(Refuses(new QuorPurchaseContext(_catalog.GetBundle(_bestCar))));
        Assert.True(SendRequest(new GSUpdatePlayerProfileRequest(Player, null)));
        Assert.Equal(Time.Now.AddDays(14).UtcDateTime, Player.VipSubscriptionEndDateUTC);
        Assert.Equal(Time.Now.UtcDateTime, Player.ShopProfile.LatestIAPPurchaseDate);
        Assert.Equal($"{KivoConstants.SEASON_YEAR}", Assert.Single(Player.SeasonPassesData).Value.PassUID);
        Assert.Equal(PurchaseRecords.FreePack, Player.ShopProfile.FreePackUID);
    }

    /// <summary>A team's offer includes both helmets. Players who own one of them get its price in research points.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    public void TeamOfferPaysPointsForHelmetsThePlayerAlreadyOwns(int owned)
    {
        TeamPlan team = SeriesTeams.All[0];
        foreach (DriverPlan driver in new[] { team.First, team.SecondDriver }.Take(owned))
            Assert.Equal("Success True", Buy($"kivo.helmet.{SeriesIds.DriversHelmets + driver.Id}", 1));
        float before = Balances[0];
        Assert.False(Refuses(Offer($"kivo.offer.team.{SeriesIds.Teams + team.Id}")));
        Assert.True(SendRequest(new GSUpdatePlayerProfileRequest(Player, null)));
        int money = _catalog
            .GetBundle("kivo.team.money")!
            .Rewards.Where(static reward => reward.Type == Consumable.ResourcePoint)
            .Sum(static reward => reward.Value);
        Assert.Equal(before + money + owned * 600, Balances[0]);
    }

    /// <summary>The season pass includes a car. Players who already have all cars can't buy the pass.</summary>
    [Fact]
    public void SeasonPassIsRefusedIfAllCarsAreOwned()
    {
        Change(static player =>
            player["inventory"]!["Vehicle"] = new JsonArray([
                .. SeriesTeams.All.Skip(1).Select(static team => new JsonObject { [$"{SeriesIds.SoldCars + team.Id}"] = 1 }),
            ])
        );
        Assert.False(Refuses(Offer($"kivo.offer.team.{SeriesIds.Teams}")));
        Assert.True(Refuses(Offer(PurchaseRecords.YearPassOffer)));
    }

    /// <summary>
    /// The season pass includes one car of the player's choice. If the player lacks only one car, there is no other choice left, so this car is free.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void SeasonPassOwnerGetsTheLastMissingCarForFree(bool isInCarEvent)
    {
        Change(static player =>
            player["inventory"]!["Vehicle"] = new JsonArray([
                .. SeriesTeams.All.Skip(2).Select(static team => new JsonObject { [$"{SeriesIds.SoldCars + team.Id}"] = 1 }),
            ])
        );
        Assert.False(Refuses(Offer(PurchaseRecords.YearPassOffer)));
        Pay(Points, Tickets);
        Assert.Equal("Success True", Buy(PurchaseRecords.BundleOf(SeriesTeams.All[1]), 1));
        Assert.True(Balances[0] + Balances[1] < Points + Tickets);
        Pay(0, 0);
        float[] left = Balances;
        string last = _bestCar;
        if (isInCarEvent)
        {
            CarEventDescription prix = CarEventRecords
                .Build()
                .First(prix =>
                    prix.AgentOngoing.UtcStart > Time.Now.UtcDateTime
                    && _catalog.GetBundle(prix.PurchasableBundleUniqueID)!.Items.SequenceEqual(_catalog.GetBundle(_bestCar)!.Items)
                );
            Time.Now = prix.AgentOngoing.UtcStart.AddMinutes(1);
            last = prix.PurchasableBundleUniqueID;
        }
        Assert.Equal("Success True", Buy(last, 1));
        Assert.Equal(left, Balances);
        Assert.True(SendRequest(new GSUpdatePlayerProfileRequest(Player, null)));
        Assert.Equal(left, Balances);
        Assert.Equal(
            VehicleRecords.ModelOf(SeriesTeams.All[0]),
            Assert.IsType<SeasonPassData>(Assert.Single(Player.SeasonPassesData).Value).CarModelDescriptionUID
        );
    }

    /// <summary>
    /// The player wins the only car that they could still choose with their pass. It becomes the pass's car, and the prize is paid in points instead.
    /// </summary>
    [Fact]
    public void LastMissingCarIsTakenFromThePassAndItsPrizeIsPaidInPoints()
    {
        int prize = LeaguePath.Rewards.Count - 1;
        Change(player =>
        {
            player["inventory"]!["Vehicle"] = new JsonArray([
                .. SeriesTeams.All.Skip(1).Select(static team => new JsonObject { [$"{SeriesIds.SoldCars + team.Id}"] = 1 }),
            ]);
            player["ranking"]!["maxCupsPoints"] = LeaguePath.Rewards[prize].CupsPoints;
        });
        Assert.False(Refuses(Offer(PurchaseRecords.YearPassOffer)));
        Pay(Points, Tickets);
        Assert.True(SendRequest(new GSConsumeLeagueProgressionRewardsRequest(Player, prize, null)));
        Assert.True(SendRequest(new GSUpdatePlayerProfileRequest(Player, null)));
        Assert.Equal([Points + LeaguePath.GetPointsInstead(prize), Tickets], Balances);
        Assert.True(Player.KivoInventoryProfile.IsItemOwned($"{SeriesIds.SoldCars + SeriesTeams.All[0].Id}", PurchaseType.Vehicle));
        Assert.Equal(
            VehicleRecords.ModelOf(SeriesTeams.All[0]),
            Assert.IsType<SeasonPassData>(Assert.Single(Player.SeasonPassesData).Value).CarModelDescriptionUID
        );
    }

    /// <summary>A car event pays the prize of each tier once, and only if there was time for the tier's races.</summary>
    [Fact]
    public void PlayerGetsTheRewardOfEachCarEventTierOnce()
    {
        // After its races, an event's car stays on sale for a few days.
        Assert.All(CarEventRecords.Build(), static each =>
            Assert.InRange(each.AgentResults.UtcEnd - each.AgentOngoing.UtcEnd, TimeSpan.FromDays(2), TimeSpan.FromDays(4))
        );
        CarEventDescription prix = CarEventRecords.Build().First(prix => prix.AgentOngoing.UtcStart > Time.Now.UtcDateTime);
        var progress = new QuorCarEventProfile(prix, new QuorPlayerProfile()) { CurrentRaceIndex = 2 };
        Dictionary<int, ConsumablesDictionary> prices = prix.ComputeGoalVehiclePricesByCompletedTiers();
        Assert.Equal(4, prices.Count);
        Assert.Equal(0, CarEventUI.ComputeRebate(prices[0], prices[0]));
        Assert.True(prices[3].Values.Single() < prices[2].Values.Single());
        Assert.True(Refuses(Prize(0)));
        Time.Now = prix.AgentOngoing.UtcStart.AddMinutes(1);
        Assert.True(Refuses(Prize(0)));
        Time.Now += TimeSpan.FromHours(1);
        Assert.Equal([false, true, true], new[] { 0, 0, 1 }.Select(tier => Refuses(Prize(tier))));

        Assert.True(SendRequest(new GSUpdatePlayerProfileRequest(Player, null)));
        Consumable currency = prices[1].Keys.Single();
        float before = Player.WalletProfile.GetCurrency(currency);
        Assert.False(Refuses(new QuorPurchaseContext(_catalog.GetBundle(prix.PurchasableBundleUniqueID), 1, true, progress)));
        Assert.True(SendRequest(new GSUpdatePlayerProfileRequest(Player, null)));
        Assert.Equal(before - prices[1][currency], Player.WalletProfile.GetCurrency(currency));

        // A year later, the prize is still paid. The event's price for the car has expired.
        Time.Now += TimeSpan.FromDays(365);
        progress.CurrentRaceIndex = 4;
        Assert.False(Refuses(Prize(1)));
        Assert.True(Refuses(new QuorPurchaseContext(_catalog.GetBundle(prix.PurchasableBundleUniqueID), 1, true, progress)));

        QuorPurchaseContext Prize(int tier) => new(prix.RacingTiers[tier].GetPurchasableTierDescription(), 1, true, progress);
    }

    private float[] Balances => [Player.WalletProfile.ResourcePoints, Player.WalletProfile.KivoTickets];

    private void Pay(int points, int tickets) =>
        Change(player =>
        {
            JsonNode wallet = player["wallet"]!;
            wallet["resourcePoints"] = points;
            wallet["kivoTickets"] = tickets;
            player["ranking"]!["leagueTier"] = LastLeague;
        });

    private QuorPurchaseContext ContextOf(string id, int count) => new(_catalog.GetPurchasable(id), count);

    private QuorPurchaseContext Offer(string id) => ContextOf(id, 1);

    private bool Refuses(QuorPurchaseContext context)
    {
        var request = new GSPurchaseVirtualGoodRequest(Player, context, null);
        return !SendRequest(request) && request.IsRejected;
    }

    private string Buy(string id, int count)
    {
        string message = "";
        PurchaseHelper.SafePurchase(
            ContextOf(id, count),
            result => message = $"{result} ",
            (isSuccess, rewards) =>
            {
                message += isSuccess;
                rewards?.ForEach(list => list.ApplyRewardsToProfile(Player, silent: false));
            },
            noPremiumConfirmation: true
        );
        StepUntil(() => message.Contains(' ') && !message.EndsWith(' '));
        Backend.PauseRequestsExecuter(false);
        return message;
    }
}
