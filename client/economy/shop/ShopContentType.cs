/*
 * Tells the shop popup what it sells and lets promotion lookups match discounts by kind.
 */
namespace Zorvik.Kivo.Shop;

/// <summary>The kinds of offers in the shop.</summary>
public enum ShopContentType
{
    PerformancePartsPack = 0,
    DailyPartsPack = 1,
    CarPack = 2,
    LeaguePack = 3,
    Sticker = 4,
    Livery = 5,
    MissionSkip = 6,
    ChristmasPack = 7,
    HelmetPack = 8,
    ResourcePack = 9,
    SeasonPass = 11,
    TeamPack = 12,
    ChristmasPass = 13,
    CreditPack = 14,
    NewSeasonOffer = 15,
    /// <summary>
    /// One above the highest value, not the number of kinds: 10 is unassigned, so 15 precede it.
    /// </summary>
    Count = 16,
}
