using Purchase;
using Store;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.PendingReward;
using Zorvik.Kivo.Player;
using Zorvik.Localization;

namespace Zorvik.Kivo.Shop.UI;

/// <summary>
/// Lets the player choose the gifts of a season's pass: a car and a helmet. The offer for a new season includes a helmet of the last season.
/// </summary>
internal sealed class PassGifts(ShopPopup popup) : IPassGiftShop
{
    private const string SEASONPASS_CHOOSE_CAR_TITLE = "SEASONPASS_CHOOSE_CAR_TITLE";
    private const string SEASONPASS_CHOOSE_HELMET_TITLE = "SEASONPASS_CHOOSE_HELMET_TITLE";

    /// <summary>Marks a gift that hasn't been chosen yet.</summary>
    private const int Open = -1;

    private static (int Year, string Name) _pass;

    /// <summary>Id of the running season's pass.</summary>
    public static string Pass
    {
        get
        {
            int year = KivoPlayerInfoManager.GetSeasonYear();
            if (_pass.Year != year)
                _pass = (year, $"{year}");
            return _pass.Name;
        }
    }

    // A player who owns all cars, or all helmets, has nothing to choose.

    public static bool IsCarAvailable => !PendingRewardHelper.HasPlayerReceivedCar(Pass) && !HasAllCars;
    public static bool IsHelmetAvailable => !PendingRewardHelper.HasPlayerReceivedHelmet(Pass) && !HasAllHelmets;

    /// <summary>Whether the player can choose a helmet of the last season. The offer for the new season includes this gift.</summary>
    public static bool IsOldHelmetAvailable =>
        KivoPlayerProfile.Current?.SeasonPassesData.GetValueOrDefault(ShopHelpers.NEW_SEASON_OFFER_BUNDLE_ID)
            is SpecialEventPassData { HelmetUID: Open }
                or SeasonPassData { HelmetUID: Open }
        && !HasAllHelmets;

    public static bool HasAllCars => PurchaseHelper.DoPlayerOwnAllItems(PurchaseType.Vehicle);
    private static bool HasAllHelmets => PurchaseHelper.DoPlayerOwnAllItems(PurchaseType.OfficialHelmet);

    /// <summary>Whether a helmet of the last season is the next gift to choose. The gifts of the pass come first.</summary>
    public static bool IsOldHelmetNext => IsOldHelmetAvailable && !IsCarAvailable && !IsHelmetAvailable;

    /// <summary>The year of the displayed teams: last year while the player chooses an old helmet, otherwise the current year.</summary>
    public static int ShownSeason
    {
        get
        {
            int year = KivoPlayerInfoManager.GetSeasonYear();
            return IsOldHelmetNext && DatabaseManager.TryGetInstance?.GetCatalog<KivoDataCatalog>()?.GetKivoSeasonData(year - 1) is not null
                ? year - 1
                : year;
        }
    }

    /// <summary>The title while the player can choose a gift; otherwise empty.</summary>
    public static string Title =>
        IsCarAvailable ? LocalizationTools.GetText(SEASONPASS_CHOOSE_CAR_TITLE)
        : IsHelmetAvailable || IsOldHelmetAvailable ? LocalizationTools.GetText(SEASONPASS_CHOOSE_HELMET_TITLE)
        : "";

    /// <summary>Shows a car in detail. If the player closes the popup without taking the car, the teams are displayed again.</summary>
    public static void ConfirmCar(IQuorStoreItem car, Action take)
    {
        if (ShopPopup.TryGetInstance is not { } popup)
            return;
        popup.ShowForSeasonPass(ShopContentType.CarPack, car, take);
        popup.OnHideEvent += Return;

        void Return()
        {
            popup.OnHideEvent -= Return;
            if (IsCarAvailable)
                popup.ShowForSeasonPass(ShopContentType.TeamPack, car, null);
        }
    }

    /// <summary>
    /// Opens the popup in which the player chooses the next gift, such as a helmet of the last season. Without a gift to choose, the popup sells cars
    /// and helmets.
    /// </summary>
    public static void ChooseOldHelmet()
    {
        if (ShopHelpers.GetCarStoreItems() is [var first, ..])
            ShopPopup.TryGetInstance?.Show(ShopContentType.NewSeasonOffer, first, callback: null);
    }

    public void ChooseCar(string title) => Show();

    public void ChooseHelmet() => Show();

    /// <summary>Closes the popup and opens the menu's home page.</summary>
    public void ReturnToMenu()
    {
        popup.Hide();
        MainMenuNavigator.TryGetInstance?.SwapNavigatorFocus(MainMenuPage.Duel);
    }

    private void Show()
    {
        if (ShopHelpers.GetCarStoreItems() is not [var first, ..])
            return;
        ShopMenuPanel.Open(ShopSectionCategory.TeamTab);
        popup.ShowForSeasonPass(ShopContentType.TeamPack, first, null);
    }
}
