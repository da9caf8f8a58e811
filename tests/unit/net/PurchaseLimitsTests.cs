using Purchase;
using Zorvik.Assets.Catalogs;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.Player.Ads;
using Zorvik.Network;

namespace Zorvik.Tests.Net;

/// <summary>Tests the limits, contents and prices of the shop.</summary>
public sealed class PurchaseLimitsTests()
    : SignedInTest(
        new GameRules
        {
            Rewards = _shipped,
            Research = ResearchRecords.BuildRules(),
            Duels = DuelRecords.Build(),
            Experience = LeagueRecords.BuildExperienceRules(),
        }
    )
{
    private const int Tickets = 1000;
    private const int Points = 5000;

    private static readonly RewardRules _shipped = RewardRecords.Build();

    [Fact]
    public void PurchasesBeyondTheLimitsAreRefused()
    {
        Change(static player =>
        {
            player["wallet"]!["kivoTickets"] = Tickets;
            player["wallet"]!["resourcePoints"] = Points;
        });
        (string Id, int Count, int Season)[] cases =
        [
            ("kivo.time.default", 0, 0),
            ("kivo.time.default", -1, 0),
            ("kivo.time.default", 2_000_000_000, 0),
            ("kivo.time.default", 1001, 0),
            ("kivo.rewind", 2, 0),
            ("kivo.points.small", -5, 0),
            ("nothing", 1, 0),
            ("", 1, 0),
            ("kivo.team.money", 1, 0),
            // Goods that this player can't buy now.
            ("kivo.points.small.promo", 1, 0),
            (_shipped.HolidayPass, 1, 0),
            ("kivo.offer.pass.event", 1, 999),
            ("kivo.social.connection", 1, 0),
            ("70470", 1, 0),
        ];
        foreach ((string id, int count, int season) in cases)
            Assert.False(Buy(id, count, season), $"{count} x {id}");
        for (int i = 0; i < 100; i++)
            Assert.False(Buy("kivo.social.connection"));
        Assert.True(SendRequest(new GSAdWatchedRequest(KivoAdType.DailyGift, Player, null)));
        for (int i = 0; i < 20; i++)
            Assert.False(SendRequest(new GSAdWatchedRequest(KivoAdType.DailyGift, Player, null)));
        Assert.True(SendRequest(new GSUpdatePlayerProfileRequest(Player, null)));
        Assert.Equal(Tickets, (int)Player.WalletProfile.KivoTickets);
        Assert.Equal(Points, (int)Player.WalletProfile.ResourcePoints);

        // The daily limit can be used up, but not exceeded.
        for (int i = 0; i < 5; i++)
            Assert.Equal(i < 3, Buy("kivo.offer.tickets.small"));
        Assert.True(Buy("kivo.rewind"));
        Assert.True(SendRequest(new GSUpdatePlayerProfileRequest(Player, null)));
        Assert.Equal(Tickets + 3 * 5 - 1, (int)Player.WalletProfile.KivoTickets);
        Assert.Equal(Points - 3 * 750, (int)Player.WalletProfile.ResourcePoints);
        Time.Now = new DateTimeOffset(2027, 1, 4, 23, 0, 0, TimeSpan.Zero);
        Assert.True(Buy(_shipped.HolidayPass));
    }

    /// <summary>However often a pack is opened, its parts match its description.</summary>
    [Fact]
    public void OpenedPartPacksContainWhatTheirDescriptionPromises()
    {
        ServerTag[] tags = [ServerTag.PerformanceParts, ServerTag.InGame, ServerTag.Regular, ServerTag.League8];
        PerformancePartsPackDescription[] packs =
        [
            .. PurchaseRecords
                .Build()
                .Description!.CustomDescriptions.OfType<PerformancePartsPackDescription>()
                .Where(pack => pack.HasTags(tags, hasExactly: true)),
        ];
        Assert.Equal(3, packs.Length);
        ResearchRules research = ResearchRecords.BuildRules();
        for (int i = 0; i < 15; i++)
        {
            PerformancePartsPackDescription pack = packs[i % packs.Length];
            Change(static player => player["wallet"]!["resourcePoints"] = Points);
            var request = new GSPurchaseVirtualGoodRequest(Player, new QuorPurchaseContext(pack), null);
            Assert.True(SendRequest(request));
            int[] found = new int[4];
            foreach (string part in request.Rewards!.SelectMany(static list => list.Items))
                found[research.Parts[int.Parse(part, System.Globalization.CultureInfo.InvariantCulture)].Rarity]++;
            Assert.InRange(found.Sum(), pack.MinPartCount, pack.MaxPartCount);
            // Without drop rates the parts are regular.
            bool isDrawn = pack.RegularPartsDropRate + pack.RarePartsDropRate + pack.EpicPartsDropRate + pack.LegendaryPartsDropRate > 0f;
            (int Had, int Sure, float Chance)[] kinds =
            [
                (found[0], pack.GuaranteedRegularParts, isDrawn ? pack.RegularPartsDropRate : 1f),
                (found[1], pack.GuaranteedRareParts, pack.RarePartsDropRate),
                (found[2], pack.GuaranteedEpicParts, pack.EpicPartsDropRate),
                (found[3], pack.GuaranteedLegendaryParts, pack.LegendaryPartsDropRate),
            ];
            foreach ((int had, int sure, float chance) in kinds)
                Assert.True(had == sure || (had > sure && chance > 0f), $"{pack.Name}: {string.Join(' ', found)}");
        }
    }

    /// <summary>The game and the services must calculate the same prices, also for several items.</summary>
    [Fact]
    public void GameAndServicesCalculateTheSamePrices()
    {
        PurchaseDescription catalog = PurchaseRecords.Build().Description!;
        foreach ((string id, GoodsRules goods) in _shipped.Goods)
        {
            if (catalog.GetTaggedPurchasable(id) is not ItemDescription)
                continue;
            foreach (int count in new[] { 1, 7, goods.MaxAtOnce }.Where(count => count <= goods.MaxAtOnce).Distinct())
            {
                Assert.Equal(
                    catalog
                        .GetPrices(id, goods.Modifier?.Input == PriceModifier.ItemCount ? count : 0f, PurchaseArea.World)!
                        .Select(price => ((int)price.Key, PriceSteps.RoundPrice(price.Value * count))),
                    Payment
                        .Total(goods, count, goods.Modifier?.Input == PriceModifier.ItemCount ? count : 0f)
                        .Select(static price => (price.Currency, PriceSteps.RoundPrice(price.Value)))
                );
            }
        }
        foreach (TicketConversion conversion in _shipped.Conversions)
        {
            for (int missing = 1; missing < 4000; missing += 37)
            {
                Assert.True(
                    catalog.ConsumableConversionDescription.GetHardCurrencyConvertedPrice(
                        (Consumable)conversion.Currency,
                        missing,
                        out float tickets
                    )
                );
                Assert.Equal(conversion.Convert(missing), tickets);
            }
        }
    }

    private bool Buy(string id, int count = 1, int season = 0)
    {
        var context = new QuorPurchaseContext(new BundleDescription { _uniqueID = id }, count);
        if (season != 0)
            context.AddCustomData(new GPEventSeasonDescription(season));
        return SendRequest(new GSPurchaseVirtualGoodRequest(Player, context, null));
    }
}
