using Store;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.PendingReward;
using Zorvik.Kivo.Player;

namespace Zorvik.Kivo.Shop.UI;

/// <summary>A season's pass brings a car and a helmet. The player chooses them among those of all teams.</summary>
internal sealed class PassGifts(ShopPopup popup) : IPassGiftShop
{
    /// <summary>That of the running season.</summary>
    public static string Pass => $"{KivoPlayerInfoManager.GetSeasonYear()}";

    public static bool IsCarWaiting => PendingRewardHelper.DoPlayerHavePendingReward(Pass) && !PendingRewardHelper.HasPlayerReceivedCar(Pass);
    public static bool IsHelmetWaiting => PendingRewardHelper.DoPlayerHavePendingReward(Pass) && !PendingRewardHelper.HasPlayerReceivedHelmet(Pass);

    /// <summary>With the offer of a new season helmets of the last one are given away.</summary>
    public static int ShownSeason => KivoPlayerInfoManager.GetSeasonYear() - (ShopHelpers.IsNewSeasonNonCarOwnerPackWaitingForHelmet() ? 1 : 0);

    public void ChooseCar(string title) => Show(title);
    public void ChooseHelmet() => Show("");

    public void Leave() => popup.Hide();

    /// <param name="title">Empty for that of the offer.</param>
    private void Show(string title)
    {
        if (ShopHelpers.GetCarStoreItems() is not [var first, ..]) return;
        MainMenuNavigator.TryGetInstance?.SwapNavigatorFocus(MainMenuPage.Shop);
        ShopMenuPanel.Current?.ShowSection(ShopSectionCategory.TeamTab);
        popup.ShowForSeasonPass(ShopContentType.TeamPack, first, null);
        if (title.Length > 0 && popup.GetPopup(ShopContentType.TeamPack)?._overrideTitle is { } shown) shown.Text = title;
    }
}
