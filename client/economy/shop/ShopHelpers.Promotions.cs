using SeasonalContent;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Player;

namespace Zorvik.Kivo.Shop;

// Which promotions run. Days begin with midnight, universal time.
public static partial class ShopHelpers
{
    public static DateTime UtcNow => SeasonalManager.GetSeasonalUTCNow();

    private static KivoShopPromoSettingsDescription? Promotions => DatabaseManager.TryGetInstance?.GetCatalog<KivoGameSettingsCatalog>()?.Description?.ShopPromoSettings;
    private static List<KivoDateBasedPromoDescription> ByDate => Promotions?.DateBasedPromoDescription ?? [];

    public static bool IsDateInRange(DateTime targetDate, DateTime startTime, DateTime endDate) => startTime <= targetDate && targetDate < endDate;

    public static List<KivoDateBasedPromoDescription> GetDateBasedPromoByContentType(ShopContentType targetType, bool ignoreDate) =>
        ByDate.FindAll(promotion => promotion.ShopContentType == targetType && (ignoreDate || IsRunning(promotion)));

    /// <summary>On a single thing.</summary>
    public static KivoDateBasedPromoDescription? GetDateBasedPromoByContentId(string itemId, bool ignoreDate) =>
        ByDate.Find(promotion => IsFor(promotion, itemId) && (ignoreDate || IsRunning(promotion)));

    /// <summary>On everything of a kind.</summary>
    public static KivoDateBasedPromoDescription? GetGroupedDateBasedPromoByContentType(ShopContentType targetType) =>
        ByDate.Find(promotion => promotion.IsGrouped && promotion.ShopContentType == targetType && IsRunning(promotion));

    /// <inheritdoc cref="GetGroupedDateBasedPromoByContentType"/>
    public static KivoPromoDescription? GetGroupedPromoByContentType(ShopContentType targetType) => targetType == ShopContentType.LeaguePack
        ? Promotions?.LeaguePackPromoDescriptions.Find(static promotion => promotion is { IsGrouped: true, ShopContentType: ShopContentType.LeaguePack })
        : GetGroupedDateBasedPromoByContentType(targetType);

    /// <summary>On a single thing, for whole days.</summary>
    public static KivoDateBasedPromoDescription? GetPromoDescription(string itemStoreId, bool anyTime) =>
        ByDate.Find(promotion => IsFor(promotion, itemStoreId) && (anyTime || IsDateInRange(UtcNow.Date, promotion.StartDate, promotion.EndDate)));

    /// <summary>That of the player's league.</summary>
    public static KivoLeagueBasedPromoDescription? GetCurrentLeaguePromoDescription() => Promotions?.GetLeaguePack(KivoPlayerProfile.Current?.Ranking.LeagueTier ?? -1);

    private static bool IsRunning(KivoDateBasedPromoDescription promotion) => IsDateInRange(UtcNow, promotion.StartDate, promotion.EndDate);
    private static bool IsFor(KivoPromoDescription promotion, string id) => !promotion.IsGrouped && promotion.KivoPromoItemDescription?.DescriptionUID == id;
}
