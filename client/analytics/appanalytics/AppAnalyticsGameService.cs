/*
 * Sends sign-ups, logins and session summaries to an app analytics service. Opening a session
 * prepares the service and the player's properties before the login is logged, while the other two
 * events go straight through the inherited Send. Event names and keys come from shared constants,
 * partly from GameService.
 */
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Analytics;

public sealed class AppAnalyticsGameService(AnalyticsManager analyticsManager) : IAppAnalyticsService(analyticsManager), IGameServiceAPI
{
    /// <summary>Sets the player's properties and reports the login.</summary>
    public void PlayerSessionOpened(PlayerData playerData, string userId)
    {
        LogInfo(nameof(PlayerSessionOpened));
        // The service can be null, in which case neither this setting nor the login event below
        // takes effect.
        if (Service is { } service)
            service.IsVerbose = true;
        // Must precede the login event, so that the event is logged with this player's properties
        // already set.
        SetAllUserProperties(playerData, userId);
        Service?.LogEvent(
            NameOf(AppAnalyticsName.Login),
            new EventProperties { [AppAnalyticsParameters.TimeSinceLastSession] = AnalyticsManager.TimeSinceLastSession.TotalSeconds }
        );
    }

    /// <summary>Reports a new player by their ID on the server. Their login name is also their password, so it isn't sent.</summary>
    public void SendNewPlayerEvent(PlayerData playerData)
    {
        LogInfo(nameof(SendNewPlayerEvent));
        Send(AppAnalyticsName.SignUp, new EventProperties { [Keys.Login.AuthLogin.Value] = playerData.UserId });
    }

    /// <summary>
    /// Durations come from the caller, but the balances are read from playerData here, so it must
    /// hold the values at the end of the session. Whole numbers are widened to long.
    /// </summary>
    public void PlayerSessionClosed(
        PlayerData playerData,
        int sessionTime,
        int mapDuration,
        int dealerDuration,
        int raceDuration,
        int perfShopDuration
    )
    {
        LogInfo(nameof(PlayerSessionClosed));
        Send(
            GameService.SessionAggregationEvent,
            new EventProperties
            {
                [GameService.SessionTimeInDealer] = (long)dealerDuration,
                [GameService.SessionTimeInRace] = (long)raceDuration,
                [GameService.SessionTimeInPerfShop] = (long)perfShopDuration,
                [GameService.SessionTime] = (long)sessionTime,
                [GameService.BalanceResourcePointsLast] = (long)playerData.ResourcePoints,
                [GameService.BalanceKivoTicketsLast] = (long)playerData.KivoTickets,
                [GameService.BalanceXpLast] = (long)playerData.XP,
            }
        );
    }
}
