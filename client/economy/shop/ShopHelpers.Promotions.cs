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

// Which promotions run. Days begin with midnight, universal time.
public static partial class ShopHelpers
{
    /// <summary>Id of the offer with which a season begins, and of the pass that comes with it.</summary>
    public const string NEW_SEASON_OFFER_BUNDLE_ID = "70470";

    /// <summary>Sells it.</summary>
    public const string NewSeasonOffer = "kivo.offer.season";

    private const string NoPack = "-1", DATE_FORMAT = "MM/dd/yyyy HH:mm:ss";

    public static DateTime UtcNow => SeasonalManager.GetSeasonalUTCNow();

    private static KivoShopPromoSettingsDescription? Promotions => ShopOffersManager.ShopPromoDescription;
    private static List<KivoDateBasedPromoDescription> ByDate => Promotions?.DateBasedPromoDescription ?? [];

    /// <summary>For questions to which no answer means that something is wrong.</summary>
    private static List<KivoDateBasedPromoDescription> RequiredByDate
    {
        get
        {
            if (Promotions is null) Logger.LogWarning(nameof(ShopHelpers), "No promo data available!");
            return ByDate;
        }
    }

    public static bool IsDateInRange(DateTime targetDate, DateTime startTime, DateTime endDate) => startTime <= targetDate && targetDate < endDate;

    /// <summary>Whoever has all cars needn't hear that they are cheaper.</summary>
    public static bool IsUseful(ShopContentType type) => type is not (ShopContentType.CarPack or ShopContentType.TeamPack) || !PurchaseHelper.DoPlayerOwnAllItems(PurchaseType.Vehicle);

    public static List<KivoDateBasedPromoDescription> GetContentInPromo()
    {
        if (!ShopOffersManager.HasInstance) Logger.LogWarning(nameof(ShopHelpers), "ShopOffersManager does not exist ");
        else if (Promotions is null) Logger.LogError(nameof(ShopHelpers), "Failed to retrieve data from KivoGameSettingsCatalog !");
        return ByDate.FindAll(IsRunning);
    }

    public static bool IsContentInPromoByType(ShopContentType targetType) => ByDate.Exists(promotion => promotion.ShopContentType == targetType && IsRunning(promotion));

    public static List<KivoDateBasedPromoDescription> GetDateBasedPromoByContentType(ShopContentType targetType, bool ignoreDate) =>
        ByDate.FindAll(promotion => promotion.ShopContentType == targetType && (ignoreDate || IsRunning(promotion)));

    /// <summary>The promotion on a single thing.</summary>
    public static KivoDateBasedPromoDescription? GetDateBasedPromoByContentId(string itemId, bool ignoreDate) =>
        ByDate.Find(promotion => IsFor(promotion, itemId) && (ignoreDate || IsRunning(promotion)));

    /// <summary>The promotion on everything of a kind.</summary>
    public static KivoDateBasedPromoDescription? GetGroupedDateBasedPromoByContentType(ShopContentType targetType)
    {
        if (Promotions is null) Logger.LogError(nameof(ShopHelpers), "Failed to retrieve shop promo data");
        return ByDate.Find(promotion => promotion.IsGrouped && promotion.ShopContentType == targetType && IsRunning(promotion));
    }

    /// <inheritdoc cref="GetGroupedDateBasedPromoByContentType"/>
    public static KivoPromoDescription? GetGroupedPromoByContentType(ShopContentType targetType) => targetType == ShopContentType.LeaguePack
        ? Promotions?.LeaguePackPromoDescriptions.Find(static promotion => promotion is { IsGrouped: true, ShopContentType: ShopContentType.LeaguePack })
        : GetGroupedDateBasedPromoByContentType(targetType);

    /// <summary>The promotion on a single thing, for whole days.</summary>
    public static KivoDateBasedPromoDescription? GetPromoDescription(string itemStoreId, bool anyTime) =>
        RequiredByDate.Find(promotion => IsFor(promotion, itemStoreId) && (anyTime || IsDateInRange(UtcNow.Date, promotion.StartDate, promotion.EndDate)));

    /// <summary>The promotion on an offer, for whole days.</summary>
    /// <param name="includeContentTypeGrouped">A promotion of all things of this kind counts too. For none: Count.</param>
    public static KivoDateBasedPromoDescription? GetPromoDescription(StoreDescription storeDescription, bool anyTime, ShopContentType includeContentTypeGrouped) =>
        RequiredByDate.Find(promotion => (anyTime || IsDateInRange(UtcNow.Date, promotion.StartDate, promotion.EndDate))
            && (promotion.IsGrouped ? promotion.ShopContentType == includeContentTypeGrouped
                : promotion.KivoPromoItemDescription?.GetItemDescription() is { } item && storeDescription.Items.Contains(item.UniqueID)));

    /// <summary>Who has just come to a league has its pack for less.</summary>
    /// <param name="checkPackAvailable">Not for who has it.</param>
    public static bool IsLeaguePackPromoDay(int leagueIndex, bool checkPackAvailable)
    {
        if (Promotions is not { } promotions)
        {
            Logger.LogWarning(nameof(ShopHelpers), "No data available for league pack promo !");
            return false;
        }
        if (TutorialManager.HasInstance && TutorialManager.IsPlayerInTutorialLeague()
            || checkPackAvailable && ShopOffersManager.TryGetInstance is not { IsLeaguePackAvailable: true }) return false;
        if (promotions.GetLeaguePack(leagueIndex) is not null) return KivoPlayerProfile.Current?.ShopProfile.LeaguePromoEndDate > UtcNow;
        Logger.Log(nameof(ShopHelpers), $"No pack available for current league: {leagueIndex}");
        return false;
    }

    /// <summary>"-1" when the one of today was taken.</summary>
    public static string GetFreePackUID()
    {
        if (KivoPlayerProfile.Current?.ShopProfile is not { } shop) return NoPack;
        string pack = ZorvikTime.UtcNow < shop.NextUtcUpdate ? shop.FreePackUID : shop.NextFreePackUID;
        return string.IsNullOrWhiteSpace(pack) ? NoPack : pack;
    }

    /// <summary>Who has no car of a team yet is given a helmet with it, and has bought it once that is chosen.</summary>
    public static bool HasNewSeasOnOfferBeenBought() =>
        OwnsNewSeasonOffer && (!HasNewSeasonPass(out IPassData? pass) || pass is SpecialEventPassData { Type: IPassData.CarOwners, HelmetUID: not -1 });

    public static bool IsNewSeasonNonCarOwnerPackWaitingForHelmet() =>
        OwnsNewSeasonOffer && HasNewSeasonPass(out IPassData? pass) && pass is SpecialEventPassData { Type: IPassData.CarOwners, HelmetUID: -1 };

    /// <summary>The offer runs for a day from when the player first hears of it. None before that, and where the game has no such offer.</summary>
    public static DateTime? FindEndOfNewSeasonOffer() => PurchaseDesc?.ContainsPurchasable(NEW_SEASON_OFFER_BUNDLE_ID) == true
        && StoredPrefsHelper.TryGetString(KivoConstants.SEASON_2020_OFFER_END_EPOCH_KEY, out string? stored)
        && DateTime.TryParseExact(stored, DATE_FORMAT, CultureInfo.InvariantCulture, DateTimeStyles.AssumeLocal | DateTimeStyles.AdjustToUniversal, out DateTime end) ? end : null;

    /// <summary>It is stored as the device's clock has it.</summary>
    public static void StoreNewSeasonOfferState()
    {
        if (PurchaseDesc?.ContainsPurchasable(NEW_SEASON_OFFER_BUNDLE_ID) != true) return;
        StoredPrefsHelper.SetBool(KivoConstants.SEASON_2020_OFFER_IS_DEFAULT_OFFER, !IsNewSeasonNonCarOwnerPackWaitingForHelmet());
        if (StoredPrefsHelper.TryGetString(KivoConstants.SEASON_2020_OFFER_END_EPOCH_KEY, out _)) return;
        StoredPrefsHelper.SetString(KivoConstants.SEASON_2020_OFFER_END_EPOCH_KEY, UtcNow.AddDays(1).ToLocalTime().ToString(DATE_FORMAT, CultureInfo.InvariantCulture));
    }

    /// <summary>The promotion of the player's league.</summary>
    public static KivoLeagueBasedPromoDescription? GetCurrentLeaguePromoDescription()
    {
        if (Promotions is null) Logger.Log(nameof(ShopHelpers), "Fail to retreive the current league promo pack");
        return Promotions?.GetLeaguePack(KivoPlayerProfile.Current?.Ranking.LeagueTier ?? -1);
    }

    /// <summary>What an offer costs without the promotion that its price already knows of; empty when that can't be told.</summary>
    public static string FormatOriginalPrice(IQuorStoreItem item, KivoPromoDescription promotion)
    {
        if (promotion.Percentage is not (> 0 and < 100) || item.GetPrices() is not { Count: > 0 } prices) return "";
        (Consumable currency, float price) = prices.First();
        return FormatHelper.FormatPrice(currency, MathF.Ceiling(price / (1f - promotion.DiscountRatio)), setFreeTextifEmpty: false);
    }

    /// <summary>The smallest prices can't be lowered by a part.</summary>
    /// <param name="item">Its price already knows of the promotion.</param>
    public static bool IsLowered(IQuorStoreItem item, KivoPromoDescription promotion, out float before)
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
    private static bool IsFor(KivoPromoDescription promotion, string id) => !promotion.IsGrouped && promotion.KivoPromoItemDescription?.DescriptionUID == id;
}
