using System.Globalization;
using Purchase;
using SeasonalContent;
using Store;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Tools;
using Zorvik.Kivo.Tutorial;
using Zorvik.UI;

namespace Zorvik.Kivo.Shop;

// Promotions, the free pack of the day and the offer at the start of a season. Days begin at midnight, UTC.
public static partial class ShopHelpers
{
    /// <summary>Id of the pack that is sold at the start of a season. The pass in this pack has the same id.</summary>
    public const string NEW_SEASON_OFFER_BUNDLE_ID = "70470";

    /// <summary>Id of the store's offer that contains the pack <see cref="NEW_SEASON_OFFER_BUNDLE_ID"/>.</summary>
    public const string NewSeasonOffer = "kivo.offer.season";

    private const string NoPack = "-1";
    private const string DATE_FORMAT = "MM/dd/yyyy HH:mm:ss";

    public static DateTime UtcNow => SeasonalManager.GetSeasonalUTCNow();

    private static KivoShopPromoSettingsDescription? Promotions => ShopOffersManager.ShopPromoDescription;
    private static List<KivoDateBasedPromoDescription> ByDate => Promotions?.DateBasedPromoDescription ?? [];

    /// <summary>The promotions with dates. Logs a warning if there is no data about promotions.</summary>
    private static List<KivoDateBasedPromoDescription> ByDateOrWarn
    {
        get
        {
            if (Promotions is null)
                Logger.LogWarning(nameof(ShopHelpers), "No promo data available!");
            return ByDate;
        }
    }

    public static bool IsDateInRange(DateTime targetDate, DateTime startTime, DateTime endDate) =>
        startTime <= targetDate && targetDate < endDate;

    /// <summary>Returns whether the player can use the promotion. Players who own all cars don't need promotions for cars.</summary>
    public static bool IsUseful(ShopContentType type) =>
        type is not (ShopContentType.CarPack or ShopContentType.TeamPack) || !PurchaseHelper.DoPlayerOwnAllItems(PurchaseType.Vehicle);

    public static List<KivoDateBasedPromoDescription> GetContentInPromo()
    {
        if (!ShopOffersManager.HasInstance)
            Logger.LogWarning(nameof(ShopHelpers), "ShopOffersManager does not exist ");
        else if (Promotions is null)
            Logger.LogError(nameof(ShopHelpers), "Failed to retrieve data from KivoGameSettingsCatalog !");
        return ByDate.FindAll(IsRunning);
    }

    public static bool IsContentInPromoByType(ShopContentType targetType) =>
        ByDate.Exists(promotion => promotion.ShopContentType == targetType && IsRunning(promotion));

    public static List<KivoDateBasedPromoDescription> GetDateBasedPromoByContentType(ShopContentType targetType, bool ignoreDate) =>
        ByDate.FindAll(promotion => promotion.ShopContentType == targetType && (ignoreDate || IsRunning(promotion)));

    /// <summary>Returns the promotion of a single item.</summary>
    public static KivoDateBasedPromoDescription? GetDateBasedPromoByContentId(string itemId, bool ignoreDate) =>
        ByDate.Find(promotion => AppliesToItem(promotion, itemId) && (ignoreDate || IsRunning(promotion)));

    /// <summary>Returns the promotion that applies to all items of a type.</summary>
    public static KivoDateBasedPromoDescription? GetGroupedDateBasedPromoByContentType(ShopContentType targetType)
    {
        if (Promotions is null)
            Logger.LogError(nameof(ShopHelpers), "Failed to retrieve shop promo data");
        return ByDate.Find(promotion => promotion.IsGrouped && promotion.ShopContentType == targetType && IsRunning(promotion));
    }

    /// <inheritdoc cref="GetGroupedDateBasedPromoByContentType"/>
    public static KivoPromoDescription? GetGroupedPromoByContentType(ShopContentType targetType) =>
        targetType == ShopContentType.LeaguePack
            ? Promotions?.LeaguePackPromoDescriptions.Find(static promotion =>
                promotion is { IsGrouped: true, ShopContentType: ShopContentType.LeaguePack }
            )
            : GetGroupedDateBasedPromoByContentType(targetType);

    /// <summary>Returns the promotion of a single item.</summary>
    /// <param name="anyTime">Whether to include promotions that weren't running at the last midnight, UTC.</param>
    public static KivoDateBasedPromoDescription? GetPromoDescription(string itemStoreId, bool anyTime) =>
        ByDateOrWarn.Find(promotion =>
            AppliesToItem(promotion, itemStoreId) && (anyTime || IsDateInRange(UtcNow.Date, promotion.StartDate, promotion.EndDate))
        );

    /// <summary>Returns the promotion of an offer.</summary>
    /// <param name="anyTime">Whether to include promotions that weren't running at the last midnight, UTC.</param>
    /// <param name="includeContentTypeGrouped">
    /// Also includes promotions for all items of this type. <see cref="ShopContentType.Count"/> stands for no type.
    /// </param>
    public static KivoDateBasedPromoDescription? GetPromoDescription(
        StoreDescription storeDescription,
        bool anyTime,
        ShopContentType includeContentTypeGrouped
    )
    {
        return ByDateOrWarn.Find(promotion => IsInTime(promotion) && Includes(promotion));

        bool IsInTime(KivoDateBasedPromoDescription promotion) =>
            anyTime || IsDateInRange(UtcNow.Date, promotion.StartDate, promotion.EndDate);

        bool Includes(KivoDateBasedPromoDescription promotion)
        {
            if (promotion.IsGrouped)
                return promotion.ShopContentType == includeContentTypeGrouped;
            return promotion.KivoPromoItemDescription?.GetItemDescription() is { } item && storeDescription.Items.Contains(item.UniqueID);
        }
    }

    /// <summary>
    /// Returns whether the promotion for a league's pack is running. The promotion starts when the player reaches the league for the first time.
    /// </summary>
    /// <param name="checkPackAvailable">Whether to return false if the player already owns the pack.</param>
    public static bool IsLeaguePackPromoDay(int leagueIndex, bool checkPackAvailable)
    {
        if (Promotions is not { } promotions)
        {
            Logger.LogWarning(nameof(ShopHelpers), "No data available for league pack promo !");
            return false;
        }
        if (TutorialManager.HasInstance && TutorialManager.IsPlayerInTutorialLeague())
            return false;
        if (checkPackAvailable && ShopOffersManager.TryGetInstance is not { IsLeaguePackAvailable: true })
            return false;
        if (promotions.GetLeaguePack(leagueIndex) is not null)
            return KivoPlayerProfile.Current?.ShopProfile.LeaguePromoEndDate > UtcNow;
        Logger.Log(nameof(ShopHelpers), $"No pack available for current league: {leagueIndex}");
        return false;
    }

    /// <summary>Returns the id of today's free pack; "-1" if there is none or the player has taken it.</summary>
    public static string GetFreePackUID()
    {
        if (KivoPlayerProfile.Current?.ShopProfile is not { } shop)
            return NoPack;
        string pack = ZorvikTime.UtcNow < shop.NextUtcUpdate ? shop.FreePackUID : shop.NextFreePackUID;
        return string.IsNullOrWhiteSpace(pack) ? NoPack : pack;
    }

    /// <summary>Returns whether the player has bought the offer and doesn't have to choose a helmet any more.</summary>
    public static bool HasNewSeasOnOfferBeenBought() =>
        OwnsNewSeasonOffer
        && (!HasNewSeasonPass(out IPassData? pass) || pass is SpecialEventPassData { Type: IPassData.CarOwners, HelmetUID: not -1 });

    public static bool IsNewSeasonNonCarOwnerPackWaitingForHelmet() =>
        OwnsNewSeasonOffer
        && HasNewSeasonPass(out IPassData? pass)
        && pass is SpecialEventPassData { Type: IPassData.CarOwners, HelmetUID: -1 };

    /// <summary>Returns the end of the offer; null if the player hasn't seen the offer yet.</summary>
    public static DateTime? FindEndOfNewSeasonOffer()
    {
        if (PurchaseDesc?.ContainsPurchasable(NEW_SEASON_OFFER_BUNDLE_ID) != true)
            return null;
        if (!StoredPrefsHelper.TryGetString(KivoConstants.SEASON_2020_OFFER_END_EPOCH_KEY, out string? stored))
            return null;
        bool isDate = DateTime.TryParseExact(
            stored,
            DATE_FORMAT,
            CultureInfo.InvariantCulture,
            DateTimeStyles.AssumeLocal | DateTimeStyles.AdjustToUniversal,
            out DateTime end
        );
        return isDate ? end : null;
    }

    /// <summary>Stores whether the player still has to choose a helmet. The first call also stores the end of the offer, one day from now.</summary>
    public static void StoreNewSeasonOfferState()
    {
        if (PurchaseDesc?.ContainsPurchasable(NEW_SEASON_OFFER_BUNDLE_ID) != true)
            return;
        StoredPrefsHelper.SetBool(KivoConstants.SEASON_2020_OFFER_IS_DEFAULT_OFFER, !IsNewSeasonNonCarOwnerPackWaitingForHelmet());
        if (StoredPrefsHelper.TryGetString(KivoConstants.SEASON_2020_OFFER_END_EPOCH_KEY, out _))
            return;
        StoredPrefsHelper.SetString(
            KivoConstants.SEASON_2020_OFFER_END_EPOCH_KEY,
            UtcNow.AddDays(1).ToLocalTime().ToString(DATE_FORMAT, CultureInfo.InvariantCulture)
        );
    }

    /// <summary>Returns the promotion of the player's league.</summary>
    public static KivoLeagueBasedPromoDescription? GetCurrentLeaguePromoDescription()
    {
        if (Promotions is null)
            Logger.Log(nameof(ShopHelpers), "Fail to retreive the current league promo pack");
        return Promotions?.GetLeaguePack(KivoPlayerProfile.Current?.Ranking.LeagueTier ?? -1);
    }

    /// <summary>Returns the price of an offer before the promotion's discount; empty if it can't be determined.</summary>
    public static string FormatOriginalPrice(IQuorStoreItem item, KivoPromoDescription promotion)
    {
        if (promotion.Percentage is not (> 0 and < 100) || item.GetPrices() is not { Count: > 0 } prices)
            return "";
        (Consumable currency, float price) = prices.First();
        return FormatHelper.FormatPrice(currency, MathF.Ceiling(price / (1f - promotion.DiscountRatio)), setFreeTextifEmpty: false);
    }

    /// <summary>Computes the price before the discount. Returns false if both prices are equal after rounding.</summary>
    /// <param name="item">Its price already includes the discount.</param>
    public static bool TryGetOriginalPrice(IQuorStoreItem item, KivoPromoDescription promotion, out float before)
    {
        float price = (float)item.PriceInLocalCurrency;
        before = MathF.Floor(price / (1f - promotion.DiscountRatio));
        return before > price;
    }

    private static bool OwnsNewSeasonOffer => InventoryHelper.IsAlreadyPossessed(NEW_SEASON_OFFER_BUNDLE_ID, PurchaseType.Custom);

    private static bool HasNewSeasonPass(out IPassData? pass)
    {
        pass = null;
        return KivoPlayerProfile.Current?.SeasonPassesData.TryGetValue(NEW_SEASON_OFFER_BUNDLE_ID, out pass) == true;
    }

    private static bool IsRunning(KivoDateBasedPromoDescription promotion) => IsDateInRange(UtcNow, promotion.StartDate, promotion.EndDate);

    private static bool AppliesToItem(KivoPromoDescription promotion, string id) =>
        !promotion.IsGrouped && promotion.KivoPromoItemDescription?.DescriptionUID == id;
}
