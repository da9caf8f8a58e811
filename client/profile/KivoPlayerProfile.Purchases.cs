using Purchase;
using SeasonalContent;
using Vehicle;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Catalogs.GameSettings;

namespace Zorvik.Kivo.Player;

// The number of cars and the adverts, which depend on the player's purchases.
public sealed partial class KivoPlayerProfile
{
    /// <summary>Counts the car that all players have, and those that were bought.</summary>
    public int GetCarCount()
    {
        DatabaseManager? database = DatabaseManager.TryGetInstance;
        KivoSeasonData? season = database?.GetCatalog<KivoDataCatalog>()?.GetCurrentSeasonData();
        int count = season?.Teams.Values.Any(static team => team.IsGenericTeam) == true ? 1 : 0;
        if (database?.GetCatalog<PurchaseCatalog>()?.Description is not { } offers || database.GetCatalog<Catalog>() is not { } cars)
            return count;
        return count
            + offers.StoreDescriptions.Count(offer =>
                offer.HasTag(ServerTag.Car)
                && KivoInventoryProfile.IsItemOwned(offer.UniqueID)
                && offer.Items.Exists(bundle => cars.FindModelDescriptionByPurchasableBundleId(bundle) is not null)
            );
    }

    /// <summary>
    /// Returns whether to show interstitial adverts. A subscription disables them. A purchase with real money disables them for a time or for good.
    /// </summary>
    public bool AreInterstitialAdsEnabled()
    {
        if (IsVIP)
            return Answer(false, "Player is VIP : interstitials are disabled.");
        DateTime purchase = PurchaseHelper.GetLastRealPurchaseDate(this);
        if (purchase <= DateTime.UnixEpoch)
            return Answer(true, "Player didn't make any IAP : interstitials are enabled.");
        long spared = DatabaseManager
            .TryGetInstance?.GetCatalog<KivoGameSettingsCatalog>()
            ?.Description?.KivoAdsSettings.InterstitialAdsDisablingTicksPostIAP
            ?? -1;
        return spared == -1
            ? Answer(false, "Player made at least 1 IAP and interstitial disabling is permanent : interstitials are disabled.")
            : (SeasonalManager.GetSeasonalUTCNow() - purchase).Ticks > spared;

        static bool Answer(bool answer, string reason)
        {
            Logger.Log(nameof(KivoPlayerProfile), reason);
            return answer;
        }
    }
}
