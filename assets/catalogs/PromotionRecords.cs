/*
 * Computes a list of weekly promotions that rotate through the item types in `_kinds`. `ByDate`
 * derives each entry from its week number alone, counted from `_first`, and builds a new list on
 * each access.
 */
using Purchase;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Shop;

namespace Zorvik.Assets.Catalogs;

/// <summary>Schedules the shop's promotions: a different type of item each weekend, from Friday to Sunday. Days begin at midnight UTC.</summary>
internal static class PromotionRecords
{
    /// <summary>
    /// Three days of 24 hours, so a promotion that starts on Friday at midnight ends as Monday
    /// begins.
    /// </summary>
    private const int WeekendHours = 72;
    private const int Weeks = 3 * 52;
    private const int DaysOfWeek = 7;

    /// <summary>A Friday.</summary>
    private static readonly DateTime _first = new(2026, 1, 2, 0, 0, 0, DateTimeKind.Utc);

    /// <summary>
    /// The order is the rotation: with five types, each one returns after five weeks.
    /// </summary>
    private static readonly (ShopContentType Kind, int Percentage)[] _kinds =
    [
        (ShopContentType.PerformancePartsPack, PurchaseRecords.PromotionPercentage),
        (ShopContentType.ResourcePack, PurchaseRecords.MoneyPromotionPercentage),
        (ShopContentType.TeamPack, PurchaseRecords.PromotionPercentage),
        (ShopContentType.CreditPack, PurchaseRecords.MoneyPromotionPercentage),
        (ShopContentType.CarPack, PurchaseRecords.PromotionPercentage),
    ];

    public static List<KivoDateBasedPromoDescription> ByDate =>
        Enumerable
            .Range(0, Weeks)
            .Select(static week =>
            {
                (ShopContentType kind, int percentage) = _kinds[week % _kinds.Length];
                // Week 6, for example, starts 42 days after `_first` and takes `_kinds[6 % 5]`,
                // the resource packs.
                return new KivoDateBasedPromoDescription(_first.AddDays(week * DaysOfWeek), kind, WeekendHours, percentage);
            })
            .ToList();
}
