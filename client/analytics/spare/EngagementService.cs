/*
 * Defines engagement classes whose event methods have empty bodies, so calling one sends nothing
 * and changes nothing. The base class supplies the provider value and the pause and resume
 * methods, and the derived classes add methods for sessions, races, shops and car dealers. Only
 * EngagementConfiguration holds data: it keeps the settings for a target and picks a key from
 * them.
 */
namespace Analytics;

/// <summary>Placeholder for a service that chooses offers for the player. The game has no such service and never creates this class.</summary>
public class EngagementService(AnalyticsManager analyticsManager) : ApiService(analyticsManager)
{
    /// <summary>
    /// The derived classes don't override this value, so they share it.
    /// </summary>
    public override AnalyticsAPI Provider => AnalyticsAPI.Count;

    /// <summary>
    /// Not virtual, so a derived class can't give this method a body by overriding it. The same
    /// holds for ResumeGame.
    /// </summary>
    public void PauseGame(PlayerData playerData, int raceId, int eventId, bool isTutorial) { }

    public void ResumeGame(PlayerData playerData, int raceId, int eventId, bool isTutorial) { }
}

/// <inheritdoc/>
public sealed class EngagementGameService(AnalyticsManager analyticsManager) : EngagementService(analyticsManager)
{
    /// <summary>The addresses of an engagement service, and its keys for the game.</summary>
    public sealed record EngagementConfiguration(
        AnalyticsManager.AnalyticsTarget Target,
        string CollectURL = "",
        string EngageURL = "",
        string DevAPIKey = "",
        string LiveAPIKey = ""
    )
    {
        /// <summary>
        /// Only the flag decides: true gives DevAPIKey, false gives LiveAPIKey. Target isn't
        /// consulted, so the caller must pass a flag that suits it.
        /// </summary>
        public string GetApiKey(bool isDeveloppementServer) => isDeveloppementServer ? DevAPIKey : LiveAPIKey;
    }

    public void PlayerSessionOpened(PlayerData playerData, string userId, string notificationToken) { }

    public void SendNewPlayerEvent(string acquisitionChannel) { }

    /// <summary>
    /// Five integers follow each other, so durations in the wrong order still compile. Named
    /// arguments avoid this.
    /// </summary>
    public void PlayerSessionClosed(
        PlayerData playerData,
        int sessionTime,
        int mapDuration,
        int dealerDuration,
        int raceDuration,
        int perfShopDuration
    ) { }

    public void NetworkError(PlayerData playerData, NetworkErrorParameters parameters) { }
}

/// <inheritdoc/>
public sealed class EngagementRaceService(AnalyticsManager analyticsManager) : EngagementService(analyticsManager)
{
    public void TrackNotation(PlayerData playerData, TrackNotationParameters parameters) { }

    /// <summary>
    /// StartRace and EndRace have the same parameters as in RaceService, but there is no Report
    /// call behind them.
    /// </summary>
    public void StartRace(PlayerData playerData, AnalyticsRaceParameters parameters) { }

    public void EndRace(PlayerData playerData, AnalyticsRaceParameters parameters) { }
}

/// <inheritdoc/>
public sealed class EngagementShopService(AnalyticsManager analyticsManager) : EngagementService(analyticsManager)
{
    /// <summary>
    /// Takes AnalyticsTransactionParameters, while StorePurchase in ShopService takes
    /// AnalyticsStoreTransactionParameters. Code moved from one to the other has to change its
    /// argument.
    /// </summary>
    public void StorePurchase(PlayerData playerData, AnalyticsTransactionParameters parameters) { }

    public void Purchase(PlayerData playerData, AnalyticsTransactionParameters parameters) { }

    public void TerminatePurchase(PlayerData playerData, AnalyticsTransactionParameters parameters) { }

    public void CancelPurchase(PlayerData playerData, AnalyticsTransactionParameters parameters) { }

    public void CashShopOpened(PlayerData playerData, CashShopOpenedParameters parameters) { }

    public void EnterPerformanceShop(PlayerData playerData) { }

    public void ExitPerformanceShop(PlayerData playerData, AnalyticsExitPerformanceShopParameters parameters) { }
}

/// <inheritdoc/>
public sealed class EngagementVehicleDealerService(AnalyticsManager analyticsManager) : EngagementService(analyticsManager)
{
    /// <summary>
    /// These three methods mirror the signatures in VehicleDealerService.
    /// </summary>
    public void EnterVehicleDealer(PlayerData playerData, AnalyticsEnterVehicleDealerParameters parameters) { }

    public void ExitVehicleDealer(PlayerData playerData, AnalyticsExitVehicleDealerParameters parameters) { }

    public void ZoomInVehicleDealer(PlayerData playerData, AnalyticsZoomInVehicleDealerParameters parameters) { }
}
