using Purchase;
using Store;
using Zorvik.Kivo.Catalogs.ChristmasPass;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Shop;
using Zorvik.Kivo.Shop.UI;
using Zorvik.Kivo.UI;
using Zorvik.Localization;
using Zorvik.UI;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.Player;

public enum DayState
{
    Hidden = 0,
    Available = 1,
    Collected = 2,
}

/// <summary>One day of the holidays, in the state that the backend has sent.</summary>
/// <param name="Data">What the day gives.</param>
public readonly record struct KivoChristmasPassDayState(DateTime Date, DayState State, ChristmasPassDay Data);

/// <summary>The calendar of the holidays: what each day gives, and whether the player has claimed it.</summary>
public sealed class KivoChristmasPassProfile
{
    private const string CURRENCIES_SIZE_START_TAG = "<size=200%>";
    private const string CURRENCIES_SIZE_END_TAG = "</size>";
    private const string PERFORMANCE_PARTS_LOCALIZATION_UID = "CASHSHOP_CONTENT_PERFORMANCEPARTS";

    private readonly Dictionary<string, Sprite?> _loadedSprites = [];
    private readonly CatalogLoadedAction _reading;
    private List<KivoChristmasPassDayState> _days = [];
    private JSONNode? _serverData;

    public KivoChristmasPassProfile() => _reading = new CatalogLoadedAction(nameof(KivoChristmasPassProfile), Read);

    /// <summary>Whether the calendar was received and read.</summary>
    public bool Available { get; private set; }

    /// <summary>
    /// Days of this year's holidays; in January, of those that began last year. If the clock had the wrong year when the data arrived, the data is
    /// read again.
    /// </summary>
    public List<KivoChristmasPassDayState> Days
    {
        get
        {
            if (
                _days.Count > 0
                && Description is { } pass
                && _days[0].Date != pass.GetDecemberStartDate()
                && _serverData?.HasKey(pass.GetDayDateAsUID(0)) == true
            )
                Read();
            return _days;
        }
    }

    /// <summary>The end of these holidays, in UTC.</summary>
    public DateTime End => Description?.GetJanuaryEndDate() ?? DateTime.MinValue;

    // Not cached, because changed game data brings another description.
    private static KivoChristmasPassDescription? Description
    {
        get
        {
            if (DatabaseManager.TryGetInstance?.GetCatalog<KivoGameSettingsCatalog>()?.Description is { } settings)
                return settings.KivoChristmasPassDescription;
            Logger.LogError(nameof(KivoChristmasPassProfile), "Christmas pass description is null.");
            return null;
        }
    }

    public bool IsChristmasPassOnGoing(DateTime timeReference) => Description?.IsChristmasPassOnGoing(timeReference) == true;

    public bool IsChristmasPassOwned() => Description is { } pass && InventoryHelper.IsAlreadyPossessed(pass.ChristmasPassShortCode);

    /// <summary>Shows what the pass contains, and sells it.</summary>
    /// <param name="purchaseCompleteCallback">Called when the player has bought it.</param>
    public void ShowChristmasPassPurchasePopup(Action? purchaseCompleteCallback)
    {
        if (FindOffer() is { } offer)
            ShopPopup.TryGetInstance?.Show(ShopContentType.ChristmasPass, offer, () => PopupBuyButtonClicked(purchaseCompleteCallback));
        else
            Logger.LogError(nameof(KivoChristmasPassProfile), "The store has no christmas pass.");
    }

    /// <summary>Sells the pass, without showing its contents first.</summary>
    /// <param name="purchaseCompleteCallback">Called when the player has bought it.</param>
    public void PopupBuyButtonClicked(Action? purchaseCompleteCallback)
    {
        if (FindOffer() is not { } offer)
            return;
        CashShopManager.TryGetInstance?.PurchasePack(
            new CashShopPackDescription(offer),
            result =>
            {
                if (result == PurchaseResult.Success)
                    purchaseCompleteCallback.Alive?.Invoke();
            },
            null
        );
    }

    /// <summary>Returns whether the player gets tickets for opening this day, instead of research points.</summary>
    public bool IsDaySmallRewardCredits(int dayIndex) => FindDay(dayIndex) is { OpeningKivoTicketsReward: > 0 };

    public SpecializedPackDescription? GetDayPackDescription(int dayIndex) => FindDay(dayIndex)?.GetRewardPack();

    public Sprite? GetDaySprite(int dayIndex)
    {
        if (GetDayPackDescription(dayIndex)?.ImagePaths.FirstOrDefault() is { Length: > 0 } path)
            return _loadedSprites.TryGetValue(path, out Sprite? loaded) ? loaded : _loadedSprites[path] = Resources.Load<Sprite>(path);
        Logger.LogError(nameof(KivoChristmasPassProfile), $"No valid image path found for day {dayIndex}");
        return null;
    }

    public string GetDayTitleText(int dayIndex)
    {
        SpecializedPackDescription? pack = GetDayPackDescription(dayIndex);
        switch (pack?.PackType)
        {
            case SpecializedPackType.KivoTickets:
                return CURRENCIES_SIZE_START_TAG + TextIcon.KIVO_TICKETS + CURRENCIES_SIZE_END_TAG;
            case SpecializedPackType.ResourcePoints:
                return CURRENCIES_SIZE_START_TAG + TextIcon.RESOURCE_POINTS + CURRENCIES_SIZE_END_TAG;
            case SpecializedPackType.Parts:
                return LocalizationTools.GetText(PERFORMANCE_PARTS_LOCALIZATION_UID);
            case SpecializedPackType.Item:
                if (DatabaseManager.TryGetInstance?.GetCatalog<PurchaseCatalog>()?.Description?.GetItem(pack.ItemUID) is not { } item)
                    return "";
                // Uses the same title as when the item is given.
                _ = RewardPictures.FindPath(item.Type, item.UniqueID, out string title);
                return KivoRewardFeedbackManager.GetItemLocalizedTitleUID(item.Type, title) is { } text
                    ? LocalizationTools.GetText(text)
                    : "";
            default:
                return Fail(dayIndex, "");
        }
    }

    /// <summary>Returns the amount that a day gives. -1 stands for a single item.</summary>
    public int GetDayQuantity(int dayIndex)
    {
        SpecializedPackDescription? pack = GetDayPackDescription(dayIndex);
        return pack?.PackType switch
        {
            SpecializedPackType.KivoTickets => pack.KivoCredits,
            SpecializedPackType.ResourcePoints => pack.ResourcePoints,
            SpecializedPackType.Item => -1,
            SpecializedPackType.Parts => pack.MaxPartCount,
            _ => Fail(dayIndex, 0),
        };
    }

    public void Clear()
    {
        _reading.Cancel();
        Available = false;
        _days = [];
        _loadedSprites.Clear();
        _serverData = null;
    }

    /// <summary>Reads the calendar. Data without a calendar changes nothing.</summary>
    public bool SetFromJSON(JSONNode? playerJSON)
    {
        if (playerJSON?[Keys.Player.ChristmasPassProfile.Value] is not { } calendar)
            return true;
        _serverData = calendar;
        _reading.Run();
        return true;
    }

    private void Read()
    {
        if (_serverData is not { } calendar || Description is not { } pass)
            return;
        bool isOfThisYear = calendar.HasKey(pass.GetDayDateAsUID(0));
        _days =
        [
            .. Enumerable
                .Range(0, pass.Days.Count)
                .Select(day =>
                {
                    string key = pass.GetDayDateAsUID(day);
                    JSONNode? state = calendar[key];
                    // Data from another year contains none of the days, which isn't an error.
                    if (state is null && isOfThisYear)
                    {
                        Logger.LogError(
                            nameof(KivoChristmasPassProfile),
                            $"An error happened while parsing christmas pass data : no {key} key found."
                        );
                    }
                    return new KivoChristmasPassDayState(pass.GetDecemberStartDate().AddDays(day), (DayState)state.AsInt, pass.Days[day]);
                }),
        ];
        Available = true;
    }

    private static IQuorStoreItem? FindOffer() =>
        Description is { } pass ? QuorStoreManager.TryGetInstance?.GetStoreItem(pass.ChristmasPassShortCode) : null;

    private static ChristmasPassDay? FindDay(int dayIndex)
    {
        if (Description is not { } pass)
            return null;
        if (dayIndex >= 0 && dayIndex < pass.Days.Count)
            return pass.Days[dayIndex];
        Logger.LogError(nameof(KivoChristmasPassProfile), $"Invalid day index provided : {dayIndex}");
        return null;
    }

    private static T Fail<T>(int dayIndex, T answer)
    {
        Logger.LogError(nameof(KivoChristmasPassProfile), $"Invalid pack type for day {dayIndex}");
        return answer;
    }
}
