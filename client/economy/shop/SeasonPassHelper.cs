using Purchase;
using SeasonalContent;
using Store;
using Zorvik.Kivo.Analytics;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.PendingReward;
using Zorvik.Kivo.Rewards;
using Zorvik.Kivo.Shop;
using Zorvik.Kivo.Shop.UI;
using Zorvik.Kivo.Shop.UI.old;
using Zorvik.Network;

namespace Zorvik.Kivo.SeasonPass;

/// <summary>Provides data about a season's pass, and sells it.</summary>
public static class SeasonPassHelper
{
    /// <summary>The offer of the pass, which is the same for all seasons.</summary>
    public const string EventPassOffer = "kivo.offer.pass.event";

    public static bool DoPlayerOwnSeasonPass(int seasonUID) =>
        GPEventManager.TryGetInstance?.GetEventSeasonProfile(seasonUID) is { SeasonPassAcquired: true };

    /// <summary>Returns whether the pass is for sale. The sale ends some days before the season ends.</summary>
    public static bool IsEventPassForSale(GPEventSeasonDescription gpSeasonDescription)
    {
        if (!gpSeasonDescription.UseSeasonPass)
            return false;
        DateTime now = SeasonalManager.GetSeasonalUTCNow();
        DateTime end = gpSeasonDescription.AgentsOngoing.UtcEnd;
        return gpSeasonDescription.AgentsOngoing.UtcStart <= now
            && now < end.AddDays(-gpSeasonDescription.NbDaysBeforeEventEndToStopSellingPass);
    }

    public static void OpenShopPopUpForSeasonPass(int eventUID)
    {
        if (
            QuorStoreManager.TryGetInstance?.GetStoreItem(EventPassOffer) is { } pass
            && GPEventHelper.GetEventDescription<GPEventSeasonDescription>(eventUID) is { } season
        )
            ShopPopup.TryGetInstance?.Show(ShopContentType.SeasonPass, pass, () => Buy(pass, season), eventUId: eventUID);
    }

    /// <summary>Opens the popup for the pass of a whole year, which includes a car and a helmet.</summary>
    public static void OpenShopPopUpForYearPass(string pass)
    {
        if (
            PendingRewardHelper.FindOffer(pass) is not { } offer
            || QuorStoreManager.TryGetInstance?.GetStoreItem(offer.UniqueID) is not { } item
            || ShopPopup.TryGetInstance is not { } popup
        )
            return;
        if (MainMenuNavigator.TryGetInstance is { } pages && pages.FocusedButton?.Page != MainMenuPage.Shop)
            pages.SwapNavigatorFocus(MainMenuPage.Shop);
        // `ShopSeasonPassPack` handles the result of the purchase, which arrives after the popup has closed. So add it to the popup's object, which
        // still exists then.
        ShopSeasonPassPack pack = popup.GetComponent<ShopSeasonPassPack>() ?? popup.SceneObject.AddComponent<ShopSeasonPassPack>();
        pack.Init(item);
        pack.OnInfoButtonClicked();
    }

    /// <summary>Updates the offers, and the rewards on the open grand prix page.</summary>
    public static void OnSeasonPassPurchaseFinished(PurchaseResult result)
    {
        if (result != PurchaseResult.Success)
            return;
        // The response to the purchase doesn't contain the season's profile, which stores the pass.
        GSManager.TryGetInstance?.AddRequest(
            new GSGetGPEventProfilesRequest(GPEventManager.TryGetInstance?.GetCurSeasonID() ?? -1, static (_, _) =>
            {
                ShopOffersManager.TryGetInstance?.OnSeasonPassBought();
                if (Common.MainMenu.MainMenu.Current?.UIMainMenu?.GPEventPanel is { SceneObject.ActiveInHierarchy: true } events)
                    events.RefreshRewards();
            })
        );
    }

    public static void OnRewardsReceived(bool success, List<RewardList>? rewards)
    {
        if (success)
            RewardsHelper.DisplayRewardsFromRewardFeedbackManager(rewards ?? []);
    }

    private static void Buy(IQuorStoreItem pass, GPEventSeasonDescription season)
    {
        ShopAnalytics.ReportSeasonPassChosen(pass, $"{season.UniqueID}");
        CashShopManager.TryGetInstance?.PurchasePack(
            new CashShopPackDescription(pass),
            OnSeasonPassPurchaseFinished,
            OnRewardsReceived,
            season
        );
    }
}
