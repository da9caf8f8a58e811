/*
 * Tests how prices, levels and rewards of shop entries are computed and what the purchase catalog
 * returns. Single curves, pivots and conversions are checked with small numbers first, then a
 * catalog joins such modifiers to its entries, and the last tests use the catalog that
 * PurchaseRecords builds. A price of -1 means that there is none, while offers and unknown IDs
 * have an infinite ticket price. A price modifier that cannot be applied returns the first price
 * unchanged and reports an error, so several tests depend on the order of the prices.
 */
using Purchase;
using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Series;
using Zorvik.Network;
using Zorvik.TrackNetwork;

namespace Zorvik.Tests.Catalogs;

/// <summary>Prices, entries of each kind, and the catalog that ships.</summary>
public sealed class PurchaseEntryTests : GameTest
{
    /// <summary>
    /// Maps inputs from 0 to 10 onto factors from 1 to 3. The modulo rounds the modified amount and
    /// not the factor: 100 * 1.9925 = 199.25 becomes 200. The tests share this object, so copy it
    /// before you change a field, as the tests with another exponent or modulo do.
    /// </summary>
    private static readonly BezierModifier _curve = new(
        "Price",
        1f,
        0f,
        0.33f,
        0.66f,
        1f,
        inputMin: 0f,
        inputMax: 10f,
        outputMin: 1f,
        outputMax: 3f,
        modulo: 5f
    );

    /// <summary>
    /// The exponent applies to the input after it is scaled to 0..1, not to the result. With t = 5
    /// and the exponent 2, 0.5 becomes 0.25, the curve gives 0.24765, and 1 + 2 * 0.24765 = 1.4953.
    /// The inputs 20 and -3 lie outside the range and give the borders 3 and 1.
    /// </summary>
    [Theory]
    [InlineData(5f, 1f, 1.9925f)]
    [InlineData(20f, 1f, 3f)]
    [InlineData(-3f, 1f, 1f)]
    [InlineData(5f, 2f, 1.4953f)]
    public void BezierModifierMapsItsInputToTheOutputRange(float t, float exponent, float expected) =>
        Assert.Equal(expected, new BezierModifier(_curve) { _exponent = exponent }.Compute(t), 4);

    /// <summary>
    /// Two at 9.5 make 19 and five at 8.6 make 43: the total fits the modulo of 1, while the unit
    /// price need not.
    /// </summary>
    [Theory]
    [InlineData(1f, 10f)]
    [InlineData(2f, 9.5f)]
    [InlineData(5f, 8.6f)]
    public void PivotModifierLowersTheUnitPriceOfLargerAmounts(float count, float each)
    {
        var modifier = new PurchasePivotModifier
        {
            PriceModifiers = new PivotModifier("Price", pivotUnitCost: 80f, pivotUnitNeeded: 10f, modulo: 1f),
        };
        Assert.Equal((each, Consumable.KivoTicket), Modify(modifier, count, new PriceField(10f, Consumable.KivoTicket)));
        // The modifier needs exactly one price. With two it returns the first one unchanged, and
        // with none it returns -1; both cases report an error.
        Assert.Equal(
            (10f, Consumable.XP),
            Modify(modifier, count, new PriceField(10f, Consumable.XP), new PriceField(1f, Consumable.KivoTicket))
        );
        ExpectError("it may have several currencies as prices.");
        Assert.Equal((-1f, Consumable.ResourcePoint), Modify(modifier, count));
        ExpectError("it may have no price at all.");
    }

    /// <summary>Each price band has its own currency. Values below the first band use the last band.</summary>
    [Theory]
    [InlineData(5f, 200f, Consumable.ResourcePoint)]
    [InlineData(9.99f, 300f, Consumable.ResourcePoint)]
    [InlineData(10f, 8f, Consumable.KivoTicket)]
    [InlineData(1000f, 8f, Consumable.KivoTicket)]
    [InlineData(1f, 8f, Consumable.KivoTicket)]
    public void PriceBandsHaveTheirOwnCurveAndCurrency(float t, float price, Consumable currency)
    {
        // A band starts at its own limit: 9.99 still lies on the curve of the first band, while 10
        // belongs to the second, whose modifier leaves the price of 8 as it is.
        var modifier = new PurchaseBezierModifier
        {
            PriceModifiers = [new(2f, _curve, Consumable.ResourcePoint), new(10f, BezierModifier.One, Consumable.KivoTicket)],
        };
        // The ticket price has to stay first, because the fallbacks below return the first price.
        PriceField[] prices = [new(8f, Consumable.KivoTicket), new(100f, Consumable.ResourcePoint)];
        Assert.Equal((price, currency), Modify(modifier, t, prices));

        // The item has no XP price. Whichever band is chosen, it finds nothing to modify, and the
        // 8 tickets come back unchanged.
        modifier.PriceModifiers[0].Currency = Consumable.XP;
        modifier.PriceModifiers[1].Currency = Consumable.XP;
        Assert.Equal((8f, Consumable.KivoTicket), Modify(modifier, t, prices));
        ExpectError("You want the currency XP that does not exist in the item.");
        // Without any band the result is the same first price, but with a different error.
        modifier.PriceModifiers.Clear();
        Assert.Equal((8f, Consumable.KivoTicket), Modify(modifier, t, prices));
        ExpectError("No modifier found for this value of t");
    }

    [Theory]
    [InlineData(1f, 1f, 5f)]
    [InlineData(10f, 1f, 5f)]
    [InlineData(50f, 2f, 5f)]
    [InlineData(300f, 5f, 5f)]
    [InlineData(0f, 0f, 0f)]
    public void MissingPointsAreConvertedIntoTickets(float missing, float tickets, float inSteps)
    {
        // Each amount is converted with steps of 1 and of 5 tickets. The price is rounded up: one
        // point costs 0.05 and becomes 1 or 5 tickets, while 0 points stay free.
        foreach ((float step, float expected) in new[] { (1f, tickets), (5f, inSteps) })
        {
            // The pivot makes larger amounts cheaper: 300 points would cost 15 tickets at the base
            // rate of 0.05, but cost 5.
            var conversion = new ConsumablePivotConversion(Consumable.ResourcePoint)
            {
                BaseUnitCost = 0.05f,
                PivotModifier = new("Pivot", 2f, 100f, step),
            };
            // Both conversions are for the same currency, and the first in the list decides. The
            // second would ask 9 tickets for a single point.
            var rates = new ConsumableHardConversionDescription
            {
                ConsumableConversionRates = [conversion, new ConsumableRateConversion(Consumable.ResourcePoint, 9f)],
            };
            Assert.True(rates.GetHardCurrencyConvertedPrice(Consumable.ResourcePoint, missing, out float price));
            Assert.Equal(expected, price);
            // No conversion exists for XP. The price must then be 0 and not the value left by the
            // call before.
            Assert.False(rates.GetHardCurrencyConvertedPrice(Consumable.XP, missing, out price));
            Assert.Equal(0f, price);
        }
        var rate = new ConsumableRateConversion(Consumable.ResourcePoint, 0.02f);
        // 750 * 0.02 is exactly 15, while 760 * 0.02 = 15.2 is rounded up to 16.
        Assert.Equal(
            [15f, 16f],
            new[] { 750f, 760f }.Select(amount => rate.GetHardCurrencyConvertedPrice(amount, out float price) ? price : -1f)
        );
    }

    /// <summary>
    /// If an item and a bundle have the same ID, the catalog returns the item. An item's own modifier replaces the modifier of its type.
    /// </summary>
    [Fact]
    public void PurchaseCatalogReturnsPricesForEveryKindOfEntry()
    {
        var catalog = new PurchaseDescription();
        // Two rewards have the type XP. GetReward returns 10, the value of the later one.
        catalog.AddItem(
            "wing",
            "Wing",
            PurchaseType.Livery,
            Consumable.ResourcePoint,
            100f,
            [new(Consumable.XP, 5), new(Consumable.XP, 10)],
            4,
            ConsumableState.PaidOnce,
            true
        );
        catalog.GetItem("wing")!.SetDefaultPrice(Consumable.KivoTicket, 8f);
        catalog.AddBundle("wing");
        catalog.AddStore("offer");
        catalog.AddCustom(CustomPurchaseType.Rewind, "rewind");
        Assert.IsType<ItemDescription>(catalog.GetPurchasable("wing"));
        Assert.Equal([100f, 8f], catalog.GetPrices("wing", 0f, PurchaseArea.World)!.Values);
        Assert.Equal(10, catalog.GetReward("wing", Consumable.XP, 0f)!.Value);

        catalog.PurchaseModifiersDescription.PurchaseModifiersType[PurchaseType.Livery] = new PurchaseSeasonalModifier();
        // Price, level and reward each have their own curve. The level curve gets the modulo 0,
        // because steps of 5 would be too coarse for a level that starts at 4.
        catalog.PurchaseModifiersDescription.PurchaseModifiers["wing"] = new PurchaseBezierModifier
        {
            PriceModifiers = [new(0f, _curve, Consumable.ResourcePoint)],
            LevelModifier = new(_curve) { _modulo = 0f },
            RewardModifier = _curve,
        };
        // The ticket price is gone, because the band names only ResourcePoint. With dontModify
        // both prices come back.
        Assert.Equal(
            [(Consumable.ResourcePoint, 200f)],
            catalog.GetPrices("wing", 5f, PurchaseArea.World)!.Select(static price => (price.Key, price.Value))
        );
        Assert.Equal(2, catalog.GetPrices("wing", 5f, PurchaseArea.World, dontModify: true)!.Count);
        // 4 * 1.9925 = 7.97 is cut down to 7 and not rounded to 8.
        Assert.Equal(7u, catalog.GetLevelNeeded("wing", 5f));
        // 10 * 1.9925 = 19.925, which the modulo of 5 turns into 20.
        Assert.Equal(20, catalog.GetReward("wing", Consumable.XP, 5f)!.Value);
        Assert.Equal(ModifierInputType.PurchaseCount, catalog.GetModifierInput("wing"));
        // The required level is four times the curve, and first exceeds 8 at the input 6.
        Assert.Equal(6f, catalog.GetMaxInputForGivenLevel("wing", playerLevel: 8, inputMaxLimit: 10f, precision: 1f));
        // The rewind has no modifier, so no input is too large for the player's level.
        Assert.Equal(float.PositiveInfinity, catalog.GetMaxInputForGivenLevel("rewind", 8, 10f, 1f));

        // The catalog already has its rewind and accepts no second one, while no entry of the type
        // Time exists yet.
        Assert.False(catalog.CanCreateCustom(CustomPurchaseType.Rewind));
        Assert.True(catalog.CanCreateCustom(CustomPurchaseType.Time));
        Assert.Throws<NotImplementedException>(() => catalog.AddCustom(CustomPurchaseType.Tutorial, "tutorial"));
        // An infinite price cannot be covered by any number of tickets. For a currency without a
        // price the same offer gives -1.
        Assert.Equal(float.PositiveInfinity, catalog.GetPrice("offer", Consumable.KivoTicket, 0f, PurchaseArea.World));
        Assert.Equal(-1f, catalog.GetPrice("offer", Consumable.ResourcePoint, 0f, PurchaseArea.World));
        Assert.Equal(float.PositiveInfinity, catalog.GetPrices("nothing", 0f, PurchaseArea.World)![Consumable.KivoTicket]);
        ExpectError("Cannot find a bundle or an item with this id : nothing");
        Assert.Equal(ConsumableState.PaidOnce, catalog.GetConsumableState("nothing"));
        ExpectError("Cannot find an item with this id : nothing");
    }

    [Fact]
    public void PurchasesAreMatchedByTagsAndSegregationFlags()
    {
        // The short code is the part of the ID after the last dot, and the rarity comes from the
        // tag Epic.
        var item = new ItemDescription { _uniqueID = "kivo.car.alpha", _serverTags = [ServerTag.Car, ServerTag.Epic] };
        Assert.Equal(("alpha", PartRarity.Epic), (item.ShortCode, item.GetRarity()));
        (ServerTag[] Tags, bool Any, bool All, bool Exactly)[] cases =
        [
            ([], false, true, false),
            ([ServerTag.Car], true, true, false),
            ([ServerTag.Epic, ServerTag.Car], true, true, true),
            ([ServerTag.Car, ServerTag.Vip], true, false, false),
        ];
        // The order of the tags does not matter. An empty list passes hasAll, because no tag is
        // absent, but fails the plain search and the exact one.
        foreach ((ServerTag[] tags, bool any, bool all, bool exactly) in cases)
        {
            Assert.Equal(any, item.HasTags(tags));
            Assert.Equal(all, item.HasTags(tags, hasAll: true));
            Assert.Equal(exactly, item.HasTags(tags, hasExactly: true));
        }
        Assert.Equal(ServerTag.Year2019, TaggedPurchasable.GetYearTag(2019));

        // The flags are bits: 3 contains 1 and 2, so both calls match, while 2 matches only the
        // second call and 0 neither.
        foreach ((int flags, bool isDefault, bool isRepair) in new[] { (3, true, true), (2, false, true), (0, false, false) })
        {
            var time = new TimeUnitDescription { SegregationFlag = new(flags) };
            Assert.Equal((isDefault, isRepair), (time.MatchSegregation(1), time.MatchSegregation(2)));
        }
        Assert.True(new RewindUnitDescription().MatchSegregation(0));
        Assert.Null(CustomDescriptionFactory.InstantiateFromType(CustomPurchaseType.Tier, new LeaguePackDescription()));
        // If the factory returned null, the default tuple would be compared, and the test would
        // fail with readable values instead of an exception.
        Assert.Equal(
            (PurchaseType.DailyEventReroll, true, false),
            CustomDescriptionFactory.InstantiateFromType(CustomPurchaseType.DailyEventReroll) is { } reroll
                ? (reroll.Type, reroll.InstantRewards, reroll.ShowInCashShop)
                : default
        );
    }

    [Fact]
    public void PriceRuleAppliesToItsArea()
    {
        // The outer rule has no price of its own, so the 7 tickets below can only come from the
        // nested rule.
        var rule = new PriceRule { Area = PurchaseArea.Europe, Rules = [new PriceRule()] };
        rule.Rules[0].SetPrice(Consumable.KivoTicket, 7f);
        Assert.Equal(7f, rule.GetPrice(Consumable.KivoTicket, PurchaseArea.World));
        Assert.Equal(-1f, rule.GetPrice(Consumable.XP, PurchaseArea.World));
        // An area that the rules do not cover gives -1 like an absent currency, and reports an
        // error.
        Assert.Equal(-1f, rule.GetPrice(Consumable.KivoTicket, PurchaseArea.Asia));
        ExpectError("Unknown area to retrieve price : Asia");
        Assert.True(rule.CheckCoherency());
        // The outer rule now has a price beside its nested rule, which the coherency check
        // refuses.
        rule.SetPrice(Consumable.XP, 1f);
        Assert.False(rule.CheckCoherency());
    }

    /// <summary>The JSON of a pack lists its currencies as rewards. The pack itself must not change.</summary>
    [Fact]
    public void WritingAPackAsJsonDoesNotChangeItsRewards()
    {
        var pack = new LeaguePackDescription
        {
            _kivoCredits = 5,
            _resourcePoints = 400,
            _leagueIndex = 3,
        };
        // Credits and points are fields of the pack and not stored rewards. The list must
        // therefore still hold only XP after the JSON has been written.
        pack.AddReward(Consumable.XP, 1);
        JSONNode json = pack.ToJSONString();
        Assert.Equal(["ResourcePoint", "KivoTicket"], json["rewards"].AsArray.Select(static reward => reward!["type"].AsText));
        Assert.Equal("3", json["leagueIndex"].AsText);
        Assert.Equal("5", json["kivoTickets"].AsText);
        Assert.Equal("LeaguePack", json["customType"].AsText);
        Assert.Equal(Consumable.XP, Assert.Single(pack.Rewards).Type);
        // A second reward of the same type is refused, so the first value, 1, stays.
        pack.AddReward(new Reward(Consumable.XP, 9));
        ExpectError("Cannot add an existing type of reward : XP");
        Assert.Equal(1, Assert.Single(pack.Rewards).Value);
    }

    /// <summary>The shipped catalog stays the same when it is written and read. The shop finds its entries by their tags.</summary>
    [Fact]
    public void ShippedPurchaseCatalogIsUnchangedAfterStorage()
    {
        PurchaseDescription made = PurchaseRecords.Build().Description!;
        // Reading creates new objects, so the comparison below rests on the Equals methods of the
        // catalog and its entries.
        PurchaseDescription catalog = DtdTools.Deserialize<PurchaseDescription>(DtdTools.Serialize(made))!;
        Assert.Equal(made, catalog);
        Assert.True(catalog.CheckPriceCoherency());
        Assert.NotEmpty(catalog.ToJSONString().ToString());
        for (int league = 0; league < 9; league++)
        {
            // The addition needs consecutive values for the nine league tags. The loop over the
            // rarities below needs the same for the four tags from Regular on.
            ServerTag tag = ServerTag.League0 + (byte)league;
            // Find compares the whole set of tags. The discounted pack has one tag more, so it is
            // not among these three and needs a search of its own.
            Assert.Equal(3, Find(ServerTag.PerformanceParts, ServerTag.InGame, ServerTag.Regular, tag).Length);
            Assert.Single(
                Find(ServerTag.PerformanceParts, ServerTag.InGame, ServerTag.Regular, tag, ServerTag.Discount)
                    .OfType<IShopPackDescription>(),
                static pack => pack.Name.StartsWith("PARTBOX_", StringComparison.Ordinal)
            );
            // Here the entry may have further tags, because hasAll only asks for the given ones.
            Assert.Contains(catalog.GetPurchasableItems(), entry =>
                entry.HasTags([ServerTag.Vip, ServerTag.Daily, ServerTag.Free, tag], hasAll: true)
            );
        }
        Assert.All(Enumerable.Range(0, 4), rarity =>
            Assert.IsType<DailyPartPackDescription>(
                Assert.Single(Find(ServerTag.InGame, ServerTag.Daily, ServerTag.PerformanceParts, ServerTag.Regular + (byte)rarity))
            )
        );
        // The number of discounted team entries has to equal the number of teams, so a new team in
        // SeriesTeams needs an entry as well.
        Assert.Equal(SeriesTeams.All.Length, Find(ServerTag.Team, ServerTag.InApp, ServerTag.Year2020, ServerTag.Discount).Length);
        // The settings name the free pack only by its ID. This fails if the ID leads to nothing or
        // to an entry of another type.
        Assert.IsType<PerformancePartsPackDescription>(catalog.GetCustom(catalog.DailyPackSettings.FreePackUID));

        TaggedPurchasable[] Find(params ServerTag[] tags) =>
            [.. catalog.GetPurchasableItems().Where(entry => entry.HasTags(tags, hasExactly: true))];
    }

    /// <summary>
    /// Each case has one fault: a bundle with an unknown item, a negative price, an invalid price rule, or an exchange that creates money.
    /// </summary>
    [Theory]
    [InlineData("bundle")]
    [InlineData("price")]
    [InlineData("pivot")]
    [InlineData("round")]
    public void PurchaseChecksRejectAnInconsistentCatalog(string fault)
    {
        PurchaseDescription catalog = PurchaseRecords.Build().Description!;
        ItemDescription rewind = catalog.GetCustom<RewindUnitDescription>()!;
        if (fault == "bundle")
            catalog.Bundles[0].AddItem("nothing");
        if (fault == "price")
            rewind.SetDefaultPrice(Consumable.KivoTicket, -1f);
        if (fault == "pivot")
            catalog.PurchaseModifiersDescription.PurchaseModifiers[rewind.UniqueID] = new PurchasePivotModifier();
        // The player could buy five tickets for 750 points, and then 800 points for five tickets.
        if (fault == "round")
            catalog.GetConsumable("kivo.points.small")!.AddReward(Consumable.ResourcePoint, 800);
        // All four faults lead to the same type of exception, so a passing case does not show
        // which check refused the catalog.
        Assert.Throws<InvalidDataException>(() => PurchaseChecks.Check(catalog));
    }

    /// <summary>
    /// Reduces the result to a tuple, which Assert.Equal compares by value. A call without prices
    /// passes an empty collection to the modifier.
    /// </summary>
    private static (float Value, Consumable Currency) Modify(IPurchaseModifier modifier, float t, params PriceField[] prices)
    {
        PriceField price = modifier.ModifyPrice([.. prices], t);
        return (price.Value, price.Currency);
    }
}
