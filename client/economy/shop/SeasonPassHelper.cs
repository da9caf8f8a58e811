using SeasonalContent;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.MainMenu.UI;

namespace Zorvik.Kivo.SeasonPass;

/// <summary>Answers what a season's pass needs.</summary>
public static class SeasonPassHelper
{
    /// <summary>Which pass the shop's popup is about.</summary>
    public static int ShownSeasonUID { get; private set; } = -1;

    public static bool DoPlayerOwnSeasonPass(int seasonUID) => GPEventManager.TryGetInstance?.GetEventSeasonProfile(seasonUID) is { SeasonPassAcquired: true };

    /// <summary>Nobody buys a pass in the last days of a season.</summary>
    public static bool IsEventPassForSale(GPEventSeasonDescription season)
    {
        if (!season.UseSeasonPass) return false;
        DateTime now = SeasonalManager.GetSeasonalUTCNow(), end = season.AgentsOngoing.UtcEnd;
        return season.AgentsOngoing.UtcStart <= now && now < end.AddDays(-season.NbDaysBeforeEventEndToStopSellingPass);
    }

    public static void OpenShopPopUpForSeasonPass(int eventUID)
    {
        ShownSeasonUID = eventUID;
        PopupManager.TryGetInstance?.ShowPopup(PopupType.Shop);
    }
}
