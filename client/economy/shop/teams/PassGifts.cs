using Purchase;
using Store;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.PendingReward;
using Zorvik.Kivo.Player;
using Zorvik.Localization;

namespace Zorvik.Kivo.Shop.UI;

/// <summary>A season's pass brings a car and a helmet, and the offer with which a season begins a helmet of the last one. The player chooses them among those of all teams.</summary>
internal sealed class PassGifts(ShopPopup popup) : IPassGiftShop
{
    private const string SEASONPASS_CHOOSE_CAR_TITLE = "SEASONPASS_CHOOSE_CAR_TITLE", SEASONPASS_CHOOSE_HELMET_TITLE = "SEASONPASS_CHOOSE_HELMET_TITLE";

    /// <summary>Stands for a gift that isn't chosen yet.</summary>
    private const int Open = -1;

    private static (int Year, string Name) _pass;

    /// <summary>Id of the running season's pass.</summary>
    public static string Pass
    {
        get
        {
            int year = KivoPlayerInfoManager.GetSeasonYear();
            if (_pass.Year != year) _pass = (year, $"{year}");
            return _pass.Name;
        }
    }

    // Whoever has them all has nothing to choose.

    public static bool IsCarAvailable => !PendingRewardHelper.HasPlayerReceivedCar(Pass) && !HasAllCars;
    public static bool IsHelmetAvailable => !PendingRewardHelper.HasPlayerReceivedHelmet(Pass) && !HasAllHelmets;

    /// <summary>With the offer of a new season helmets of the last one are given away.</summary>
    public static bool IsOldHelmetAvailable => KivoPlayerProfile.Current?.SeasonPassesData.GetValueOrDefault(ShopHelpers.NEW_SEASON_OFFER_BUNDLE_ID)
        is SpecialEventPassData { HelmetUID: Open } or SeasonPassData { HelmetUID: Open } && !HasAllHelmets;

    public static bool HasAllCars => PurchaseHelper.DoPlayerOwnAllItems(PurchaseType.Vehicle);
    private static bool HasAllHelmets => PurchaseHelper.DoPlayerOwnAllItems(PurchaseType.OfficialHelmet);

    /// <summary>The first gift comes first, and that of the pass before that of the offer.</summary>
    public static bool IsOldHelmetNext => IsOldHelmetAvailable && !IsCarAvailable && !IsHelmetAvailable;

    /// <summary>The year whose teams are shown. Where the game knows no earlier season, old helmets are those of this one.</summary>
    public static int ShownSeason
    {
        get
        {
            int year = KivoPlayerInfoManager.GetSeasonYear();
            return IsOldHelmetNext && DatabaseManager.TryGetInstance?.GetCatalog<KivoDataCatalog>()?.GetKivoSeasonData(year - 1) is not null ? year - 1 : year;
        }
    }

    /// <summary>What is chosen at the moment; empty when everything has its price.</summary>
    public static string Title => IsCarAvailable ? LocalizationTools.GetText(SEASONPASS_CHOOSE_CAR_TITLE)
        : IsHelmetAvailable || IsOldHelmetAvailable ? LocalizationTools.GetText(SEASONPASS_CHOOSE_HELMET_TITLE) : "";

    /// <summary>One car, large. Whoever has looked at it sees the others again.</summary>
    public static void ConfirmCar(IQuorStoreItem car, Action take)
    {
        if (ShopPopup.TryGetInstance is not { } popup) return;
        popup.ShowForSeasonPass(ShopContentType.CarPack, car, take);
        popup.OnHideEvent += Return;

        void Return()
        {
            popup.OnHideEvent -= Return;
            if (IsCarAvailable) popup.ShowForSeasonPass(ShopContentType.TeamPack, car, null);
        }
    }

    /// <summary>Also when there is nothing to choose: then the teams have something to sell.</summary>
    public static void ChooseOldHelmet()
    {
        if (ShopHelpers.GetCarStoreItems() is [var first, ..]) ShopPopup.TryGetInstance?.Show(ShopContentType.NewSeasonOffer, first, callback: null);
    }

    public void ChooseCar(string title) => Show();
    public void ChooseHelmet() => Show();

    /// <summary>The menu is where it begins.</summary>
    public void ReturnToMenu()
    {
        popup.Hide();
        MainMenuNavigator.TryGetInstance?.SwapNavigatorFocus(MainMenuPage.Duel);
    }

    private void Show()
    {
        if (ShopHelpers.GetCarStoreItems() is not [var first, ..]) return;
        ShopMenuPanel.Open(ShopSectionCategory.TeamTab);
        popup.ShowForSeasonPass(ShopContentType.TeamPack, first, null);
    }
}
