using System.Globalization;
using Purchase;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Shop;
using Zorvik.Kivo.Tools;
using Zorvik.Localization;
using Zorvik.Network;

namespace Zorvik.Kivo.PendingReward;

/// <summary>The screen in which the player chooses the gifts of a pass.</summary>
public interface IPassGiftShop
{
    /// <summary>Shows only the cars, under this title.</summary>
    void ChooseCar(string title);

    void ChooseHelmet();

    /// <summary>Restores the normal menu.</summary>
    void ReturnToMenu();
}

/// <summary>
/// Lets the player choose the car and the helmet that come with the pass of a season. A choice is skipped if the player already owns all cars or
/// helmets.
/// </summary>
public static class PendingRewardHelper
{
    private const string ALREADY_POSSESSES_ALL_ITEM_KEY = "0";
    private const string SEASONPASS_CHOOSE_CAR_TITLE = "SEASONPASS_CHOOSE_CAR_TITLE";
    private const string NoPass = "NONE";
    private const int SEASON_PASS_GIFT_AVAILABLE = -1;

    private static Action? _carGiftClaimedCallback;
    private static Action? _helmetGiftClaimedCallback;
    private static bool _isChoosing;

    static PendingRewardHelper() =>
        GameLoop.Ended += static () =>
        {
            _carGiftClaimedCallback = null;
            _helmetGiftClaimedCallback = null;
            _isChoosing = false;
            Shop = null;
        };

    /// <summary>
    /// The screen for choosing gifts. Null while the shop isn't loaded: players then choose their gifts the next time they open the shop.
    /// </summary>
    public static IPassGiftShop? Shop { get; set; }

    public static bool DoPlayerHavePendingReward(string pendingRewardUID) =>
        KivoPlayerProfile.Current?.SeasonPassesData.ContainsKey(pendingRewardUID) == true;

    /// <summary>Returns false only while the car of the player's pass is waiting to be claimed.</summary>
    public static bool HasPlayerReceivedCar(string pendingRewardUID) =>
        FindPass(pendingRewardUID) is not { CarModelDescriptionUID: SEASON_PASS_GIFT_AVAILABLE };

    /// <summary>Returns false only while the helmet of the player's pass is waiting to be claimed.</summary>
    public static bool HasPlayerReceivedHelmet(string pendingRewardUID) =>
        FindPass(pendingRewardUID) is not { HelmetUID: SEASON_PASS_GIFT_AVAILABLE };

    /// <summary>Returns whether the season's pass is still sold.</summary>
    public static bool IsPendingRewardAvailable(string pendingRewardUID)
    {
        if (pendingRewardUID == NoPass)
            return false;
        if (!int.TryParse(pendingRewardUID, CultureInfo.InvariantCulture, out int year))
            return Refuse($"pendingRewardUID ({pendingRewardUID}) parsing to integer failed");
        return FindOffer(pendingRewardUID) is not null || Refuse($"no offer with tags SeasonPass and {year}");

        static bool Refuse(string reason)
        {
            Logger.Log(nameof(PendingRewardHelper), $"Can't retrieve season pass availability: {reason}");
            return false;
        }
    }

    /// <summary>Returns the offer for the pass of a year, or null once it has expired.</summary>
    public static StoreDescription? FindOffer(string pendingRewardUID) =>
        !int.TryParse(pendingRewardUID, CultureInfo.InvariantCulture, out int year)
            ? null
            : ShopHelpers
                .GetItemsByTags([ServerTag.SeasonPass, TaggedPurchasable.GetYearTag(year)])
                .OfType<StoreDescription>()
                .FirstOrDefault(static offer => !offer.HasExpired());

    public static void SetPendingRewardBought(string pendingRewardUID) => PrepareStepAfterPassBought(pendingRewardUID);

    public static void PrepareStepAfterPassBought(string pendingRewardUID)
    {
        _isChoosing = true;
        if (!HasPlayerReceivedCar(pendingRewardUID))
        {
            if (!PurchaseHelper.DoPlayerOwnAllItems(PurchaseType.Vehicle))
            {
                Shop?.ChooseCar(LocalizationTools.GetText(SEASONPASS_CHOOSE_CAR_TITLE));
                return;
            }
            Claim(pendingRewardUID, ALREADY_POSSESSES_ALL_ITEM_KEY, "", null);
        }
        PrepareStepAfterCar(pendingRewardUID);
    }

    public static void PrepareStepAfterCar(string pendingRewardUID)
    {
        if (!HasPlayerReceivedHelmet(pendingRewardUID))
        {
            _isChoosing = true;
            if (!PurchaseHelper.DoPlayerOwnAllItems(PurchaseType.OfficialHelmet))
            {
                Shop?.ChooseHelmet();
                return;
            }
            Claim(pendingRewardUID, "", ALREADY_POSSESSES_ALL_ITEM_KEY, null);
        }
        FinishPendingRewardSequence();
    }

    public static void SetCarRewardReceived(string pendingRewardUID, string carShortCode, Action? callback)
    {
        _carGiftClaimedCallback = callback;
        Claim(pendingRewardUID, carShortCode, "", success =>
        {
            if (success)
            {
                InvokeOnce(ref _carGiftClaimedCallback);
                PrepareStepAfterCar(pendingRewardUID);
                return;
            }
            Logger.LogError(nameof(PendingRewardHelper), "Couldn't claim Season Pass Gift Car");
            FinishPendingRewardSequence();
        });
    }

    /// <summary>Claims the helmet. The menu doesn't wait for the response.</summary>
    public static void SetHelmetRewardReceived(string pendingRewardUID, string helmetShortCode, Action? callback)
    {
        _helmetGiftClaimedCallback = callback;
        Claim(pendingRewardUID, "", helmetShortCode, success =>
        {
            if (success)
            {
                PurchaseHelper.WearHelmet(int.Parse(helmetShortCode, CultureInfo.InvariantCulture));
                InvokeOnce(ref _helmetGiftClaimedCallback);
            }
            else
                Logger.LogError(nameof(PendingRewardHelper), "Couldn't claim Season Pass Gift Helmet");
            _helmetGiftClaimedCallback = null;
        });
        FinishPendingRewardSequence();
    }

    /// <summary>Restores the menu after the last gift. Later calls do nothing, because the player may have opened another page.</summary>
    public static void FinishPendingRewardSequence()
    {
        if (_isChoosing)
            Shop?.ReturnToMenu();
        _isChoosing = false;
    }

    private static SeasonPassData? FindPass(string pendingRewardUID) =>
        KivoPlayerProfile.Current?.SeasonPassesData.GetValueOrDefault(pendingRewardUID) as SeasonPassData;

    private static void Claim(string pass, string car, string helmet, Action<bool>? callback)
    {
        if (KivoPlayerProfile.Current is { } player)
        {
            GSManager.TryGetInstance?.AddRequest(
                new GSClaimPassGiftRequest(player, pass, car, helmet, (success, _) => callback?.Invoke(success))
            );
        }
    }

    private static void InvokeOnce(ref Action? callback)
    {
        Action? pending = callback;
        callback = null;
        pending?.Invoke();
    }
}
