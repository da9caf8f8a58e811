/*
 * Checks the life of a purchase: building a context, pricing and sorting it, writing it as JSON,
 * reporting it to analytics, cancelling it and reading its stored record. The constructor wires
 * one player profile into the game context and one purchase description into the database's
 * catalog. Tests add items to that description, mostly through Sell, and then build contexts on
 * them, so an item must be registered before its price is asked for. The refund test also swaps
 * the static request helper for Services, which answers at once, and puts it back to null at the
 * end.
 */
using Analytics;
using Database;
using Network;
using Purchase;
using QuorProfile;
using Vehicle;
using Zorvik.Common.Player;
using Zorvik.GameManagement;
using Zorvik.Kivo.Player;
using Zorvik.Network;
using Zorvik.Tests.Analytics;

namespace Zorvik.Tests.Economy;

/// <summary>Tests purchases, what the services receive about them, and refunds.</summary>
public sealed class PurchaseContextTests : GameTest
{
    private readonly PurchaseDescription _purchases = new();
    private readonly KivoPlayerProfile _player = new();

    public PurchaseContextTests()
    {
        GameManager game = new SceneObject("game").AddComponent<GameManager>();
        game.Enabled = false;
        game.GetGameContext<IPlayerProfileGameContext>()!.PlayerProfile = _player;
        var catalog = DataAsset.Create<PurchaseCatalog>();
        catalog.SetDescription(_purchases);
        new SceneObject("database").AddComponent<DatabaseManager>().Catalogs.Add(catalog);
    }

    /// <summary>Parts that only change the look are bought for all cars.</summary>
    [Theory]
    [InlineData(true, "345", true)]
    [InlineData(false, "12_345", false)]
    public void PerformancePartsArePurchasedForASingleCar(bool isCosmetic, string context, bool isInstant)
    {
        // The progression of the part's type decides the outcome. An Open type gives the context
        // "345", which is the part's id alone, and an instant purchase. A Linear type puts the
        // car's id 12 in front, giving "12_345", and the purchase isn't instant.
        var type = new PartType
        {
            _partParenting = new(),
            _playerInteractions = new()
            {
                _partsProgression = isCosmetic ? PartTypePartsProgression.Open : PartTypePartsProgression.Linear,
            },
        };
        var wing = new PartDescription(345) { PartCollection = new PartDescriptionCollection { PartType = type } };
        var car = new QuorVehicleProfile(new QuorVehicleProfile(), 12);
        QuorPurchaseContext bought = PurchaseContextFactory.GenerateContextPart(car, wing, null);
        Assert.Equal((context, isInstant), (bought.GenerateContext(), bought.InstantPurchase));
        // The item is registered under the part's own item id, because GetPartPrice has to find it
        // from the part. A currency in which the item has no price yields 0 instead of an error.
        Sell(wing.GetItemId(), 7f, Consumable.ResourcePoint);
        Assert.Equal(7f, VehicleHelpers.GetPartPrice(null, car, wing, Consumable.ResourcePoint));
        Assert.Equal(0f, VehicleHelpers.GetPartPrice(null, car, wing, Consumable.KivoTicket));
        Assert.Equal("try.wing", new QuorPurchaseContextDebug("try", Sell("wing", 5f), count: 2, instantPurchase: true).GenerateContext());
    }

    /// <summary>The analytics report a rewind that the player can't pay for, but not an item that no shop offers.</summary>
    [Fact]
    public void AnalyticsReportUnaffordablePurchases()
    {
        var analytics = new RecordingAnalytics { IsStarted = true };
        new SceneObject("analytics").AddComponent<AnalyticsManager>().ProductAnalytics = analytics;
        _player.AnalyticsEnabled = true;
        var rewind = new RewindUnitDescription { _uniqueID = "back", _name = "back" };
        _purchases.AddCustom(rewind);
        rewind.SetDefaultPrice(Consumable.KivoTicket, 1f);
        PurchaseHelper.SendNotEnoughMoneyAnalytics(new QuorPurchaseContext(rewind, count: 2));
        PurchaseHelper.SendNotEnoughMoneyAnalytics(new QuorPurchaseContext(Sell("wing", 5f)));
        // The reported price covers the whole count: 1 ticket times 2 rewinds is 2. Tickets appear
        // in the event under the name KivoCredits. Assert.Single also proves that the second call,
        // for the wing, left no event.
        Assert.Equal(
            "not_enough_money {product_name:back,product_uid:back,product_price_currency:KivoCredits,product_price:2}",
            Assert.Single(analytics.Events)
        );
    }

    /// <summary>
    /// A bundle writes itself and nests its items under "items", with counts and booleans as
    /// strings. The player is attached to the wing as custom data too, but just authorizeConversion
    /// shows up in the JSON.
    /// </summary>
    [Fact]
    public void BundlePurchaseIsSentWithItsItems()
    {
        var bundle = new QuorPurchaseContextBundle(
            new BundleDescription { _uniqueID = "box" },
            [
                new QuorPurchaseContext(Sell("wing", 5f), count: 3)
                    .AddCustomData(new ContextDataAuthorizeConversion())
                    .AddCustomData(_player),
            ],
            instantPurchase: true,
            _player
        );
        // The platform depends on the machine that runs the tests, so it is read from Device. In
        // the raw strings below, three braces mark an inserted value, which lets the single and
        // double braces of the JSON stand as they are.
        string platform = $"\"platform\":\"{Device.Platform}\"";
        Assert.Equal(
            $$$"""{"context":"box","item":"box","count":"1","instantPurchase":"True",{{{platform}}},"bundle":"True","items":[{"context":"","item":"wing","count":"3","instantPurchase":"True",{{{platform}}},"customData":{"authorizeConversion":"True"}}]}""",
            $"{bundle.ToJSONString()}"
        );
        // Cancelling and terminating send the same shorter form: count, instantPurchase and
        // customData are left out, for the bundle as well as for its item.
        foreach (JSONClass json in new[] { bundle.ToCancelJSONString(), bundle.ToTerminateJSONString() })
        {
            Assert.Equal(
                $$$"""{"context":"box","item":"box",{{{platform}}},"bundle":"True","items":[{"context":"","item":"wing",{{{platform}}}}]}""",
                $"{json}"
            );
        }
    }

    /// <summary>
    /// The needed level is compared before the price, so "late" comes last although it costs just 1
    /// ticket. Among the others the currency outweighs the amount: 90 resource points sort before
    /// 2.5 tickets.
    /// </summary>
    [Fact]
    public void PurchaseContextsAreSortedByLevelAndPrice()
    {
        ItemDescription late = Sell("late", 1f);
        late.LevelNeeded = 4;
        QuorPurchaseContext[] contexts =
        [
            new(late),
            new(Sell("dear", 3f)),
            new(Sell("cheap", 2.5f)),
            new(Sell("points", 90f, Consumable.ResourcePoint)),
        ];
        Array.Sort(contexts, new PurchaseContextComparer());
        Assert.Equal(["points", "cheap", "dear", "late"], contexts.Select(static context => context.Purchasable!.GetItemId()));
        // The array was sorted in place, so index 1 is now "cheap". Its price follows the count
        // set afterwards: 3 times 2.5 is 7.5.
        contexts[1].Count = 3;
        Assert.Equal(7.5f, contexts[1].GetPrices(disregardPurchaseHistory: false)[Consumable.KivoTicket]);
    }

    /// <summary>Cancels two purchases for 3 tickets each, and one without a record. The refund is half the price, rounded up.</summary>
    [Theory]
    [InlineData(true, 14f)]
    [InlineData(false, 10f)]
    public void CancelledPurchaseRefundsHalfThePrice(bool isAgreed, float tickets)
    {
        // CancelPurchase is reached through QuorPurchaseManager.Instance, so the component has to
        // exist before the call.
        new SceneObject("purchases").AddComponent<QuorPurchaseManager>();
        RequestHelper.Implementation = new Services(isAgreed);
        _player.WalletProfile.ApplyCurrency(Consumable.KivoTicket, 10f, silent: true, raiseEvent: false);
        QuorPurchasedContextProfile Record(int day, float price) =>
            new()
            {
                Context = "box",
                Date = new DateTime(2020, 1, day),
                Prices = { [Consumable.KivoTicket] = price },
            };
        // Both records carry the context "box", the same id as the bundle below, and differ by
        // their day. That is how a cancelled purchase is matched with what was paid for it.
        _player.IntegratePurchasedContexts([Record(1, 3f), Record(2, 3f)], clear: true);
        QuorPurchaseContext work = new QuorPurchaseContextBundle(
            new BundleDescription { _uniqueID = "box" },
            [],
            instantPurchase: false,
            _player
        );
        // Each of the first two cancellations uses up one record and refunds 1.5 rounded up to 2,
        // so 10 becomes 14. Rounding happens per purchase, since half of the sum of 6 would give
        // 13. The third finds no record left and adds nothing. If the service refuses, the balance
        // stays at 10.
        QuorPurchaseManager.Instance.CancelPurchase([work, work, work]);
        Assert.Equal(tickets, _player.WalletProfile.KivoTickets);
        // The implementation is static and outlives this test, so it is cleared to keep later
        // tests from getting the answers of Services.
        RequestHelper.Implementation = null;
    }

    /// <summary>
    /// The date has milliseconds and lies just before a new year, so a lost fraction or a shifted
    /// time zone would break the equality after reading.
    /// </summary>
    [Fact]
    public void PurchaseRecordsAreReadBackFromJson()
    {
        var record = new QuorPurchasedContextProfile
        {
            Context = "box",
            Item = "wing",
            Date = new DateTime(2019, 12, 31, 23, 59, 59, 123),
            Done = true,
            PurchaseType = PurchaseType.Livery,
            Inputs = { [ModifierInputType.ItemCount] = 2f },
            Prices = { [Consumable.XP] = 1.5f },
        };
        JSONNode json = record.SaveToJSON(null);
        var read = new QuorPurchasedContextProfile();
        Assert.True(read.SetFromJSON(json));
        Assert.Equal(record, read);
        // Changing a price breaks Equals but not IsSimilar, which therefore doesn't look at the
        // amount. An input that was never stored reads as 0.
        read.Prices[Consumable.XP] = 2f;
        Assert.True(!record.Equals(read) && record.IsSimilar(read) && record.GetInput(ModifierInputType.SeasonalContent) == 0f);

        // Older files contain a single number instead of the inputs.
        var old = (JSONClass)JSONNode.Parse($"{json}".Replace("\"inputs\"", "\"input\":\"3\",\"unused\"", StringComparison.Ordinal))!;
        // The replacement gives the key "input" the value "3" and moves the former inputs under
        // "unused". The single number is then read as the PurchaseCount input.
        Assert.True(read.SetFromJSON(old));
        Assert.Equal(3f, read.GetInput(ModifierInputType.PurchaseCount));
        // A record refuses to be exported by this method: it returns null and logs the error that
        // is expected on the next line.
        Assert.Null(read.ToJSONString(ignoreDirty: true));
        ExpectError("not aimed to be exported");
    }

    /// <summary>
    /// Registers the item in the description that the catalog holds, then fetches it again, so that
    /// tests work on the stored object. Changes to it, such as a new LevelNeeded, are thus seen by
    /// contexts built on it.
    /// </summary>
    private ItemDescription Sell(string id, float price, Consumable currency = Consumable.KivoTicket)
    {
        _purchases.AddItem(id, id, PurchaseType.Livery, currency, price, [], 1, ConsumableState.Consumable, true);
        return _purchases.GetItem(id)!;
    }

    /// <summary>
    /// The interface is listed again beside the base class because C# demands it for an explicit
    /// implementation. Calls through IRequestHelper then reach the method below.
    /// </summary>
    private sealed class Services(bool isAgreed) : ForwardingRequestHelper(new RequestHelper_backend()), IRequestHelper
    {
        /// <summary>
        /// The callback runs before the method returns and ignores the delay, so a test can check
        /// the balance right after cancelling. It passes no amounts, which means that the refund
        /// has to come from the stored records.
        /// </summary>
        void IRequestHelper.PerformCancelPurchase(
            QuorPurchaseContext[] contexts,
            IPlayerProfile profile,
            Action<bool, ConsumablesDictionary?>? callback,
            TimeSpan? delay,
            QuorHttpRestRequestPool? requestPool
        ) => callback?.Invoke(isAgreed, null);
    }
}
