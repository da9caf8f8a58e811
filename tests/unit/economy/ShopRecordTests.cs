/*
 * Checks shop values that can be computed or parsed from literals: discounts, bundle packs, stored
 * offers and holiday dates. Each test builds its own objects and shares no fields with the others.
 */
using Purchase;
using SeasonalContent;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.Shop;

namespace Zorvik.Tests.Economy;

/// <summary>Tests data and calculations of the shop that need no online store.</summary>
public sealed class ShopRecordTests : GameTest
{
    /// <summary>
    /// Prices are strings because C# attributes can't hold decimals. Paying 3.29 instead of 9.99
    /// saves about 67 percent and is shown as 70, not as the nearer 65. A usual price of 0 gives 0
    /// instead of a division by zero.
    /// </summary>
    [Theory]
    [InlineData("4.99", "9.99", 50)]
    [InlineData("7.99", "9.99", 20)]
    [InlineData("3.29", "9.99", 70)]
    [InlineData("5", "0", 0)]
    public void DiscountPercentageIsRoundedToStepsOfFive(string price, string usual, int expected) =>
        Assert.Equal(
            expected,
            KivoPromoDescription.ComputeDiscount(
                decimal.Parse(price, System.Globalization.CultureInfo.InvariantCulture),
                decimal.Parse(usual, System.Globalization.CultureInfo.InvariantCulture)
            )
        );

    [Fact]
    public void BundlePackIsReadFromJson()
    {
        var pack = new BundlePack(BundleType.CustomBundle);
        Assert.True(pack.SetFromJSON(JSONNode.Parse("""{ "kivoTickets": 3, "partDescUids": [7, 9] }""")));
        Assert.Equal("CustomBundle : Kivo Tickets : 3, Ressources Points : 0, Perf Part 0 : 7, Perf Part 1 : 9, ", $"{pack}");
        // Reading null reports failure and also empties the pack, so the 3 tickets and both parts
        // from before are gone.
        Assert.False(pack.SetFromJSON(null));
        Assert.Equal((0, 0), (pack.KivoTickets, pack.PartDescUids.Count));
    }

    [Theory]
    [InlineData("""{ "_offerType": "2", "_seasonYear": "26801", "_storeItem": "gone" }""", 26801)]
    [InlineData("""{ "_offerType": "0", "_leagueIndex": "4", "_storeItem": "gone" }""", 4)]
    [InlineData("""{ "_offerType": "0", "_storeItem": "gone" }""", null)]
    [InlineData("""{ "_offerType": "1", "_storeItem": "gone" }""", null)]
    [InlineData("{}", null)]
    public void StoredSeasonPassAndLeagueOffersAreLoaded(string stored, int? number)
    {
        // The offer type and its number must fit together: type 2 needs a season and type 0 a
        // league index. Type 0 without an index, type 1 and an empty object all load as null.
        IShopOffer? offer = IShopOffer.Load(JSONNode.Parse(stored));
        Assert.Equal(number, (offer as SeasonPassOffer)?.SeasonUId ?? (offer as LeagueShopOffer)?.LeagueIndex);
        if (offer is null)
            return;
        // An offer whose store item can't be found is still loaded, with StoreItem left null.
        Assert.Null(offer.StoreItem);
        Assert.Equal(
            number,
            (IShopOffer.Load(offer.SaveToJSON(null)) as SeasonPassOffer)?.SeasonUId ?? (offer as LeagueShopOffer)?.LeagueIndex
        );
    }

    /// <summary>The holidays last from December until the first days of January.</summary>
    [Theory]
    [InlineData("2026-12-24", "2026-12-10", true)]
    [InlineData("2027-01-04", "2026-12-10", true)]
    [InlineData("2027-01-06", "2026-12-10", false)]
    [InlineData("2027-02-01", "2027-12-10", false)]
    public void HolidayDatesRepeatEachYear(string day, string begin, bool areOn)
    {
        DateTime moment = DateTime.Parse(day, System.Globalization.CultureInfo.InvariantCulture);
        // The period begins on 10 December and ends early in January, so a January day belongs to
        // the year before. On 6 January 2027 the dates are over but still begin in 2026, while on
        // 1 February they have moved on to December 2027.
        HolidayDates dates = HolidayDates.FromDate(moment, 10, 5);
        Assert.Equal((begin, areOn), (dates.KeyOf(0), dates.Contains(moment)));
        // FindDay reverses KeyOf, here for index 25 with a limit of 26. A key from another year
        // gives -1.
        Assert.Equal(25, dates.FindDay(dates.KeyOf(25), 26));
        Assert.Equal(-1, dates.FindDay("2020-12-24", 26));
    }
}
