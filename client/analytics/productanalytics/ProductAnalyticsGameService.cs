/*
 * Reports three moments to the analytics service: a player's registration, the start of a session
 * and its end. PlayerSessionOpened picks an API key from the static configuration table, starts
 * the service with it and only then sends the first event. The event for the end of a session
 * combines durations passed in by the caller with balances read from the player data at that
 * moment.
 */
namespace Analytics;

/// <summary>Reports new players and sessions to the service that stores how the game is played. Starts that service when a session begins.</summary>
public sealed class ProductAnalyticsGameService(AnalyticsManager analyticsManager)
    : IProductAnalyticsService(analyticsManager),
        IGameServiceAPI
{
    /// <summary>The keys under which the service stores the events of players and of developers.</summary>
    public sealed record ProductAnalyticsConfiguration(
        AnalyticsManager.AnalyticsTarget Target,
        string DevAPIKey = "",
        string LiveAPIKey = ""
    )
    {
        public string GetApiKey(bool isDeveloppementServer) => isDeveloppementServer ? DevAPIKey : LiveAPIKey;
    }

    /// <summary>
    /// PlayerSessionOpened looks up the current target here with the indexer, which throws for a
    /// missing key, so a target needs an entry before sessions can open on it.
    /// </summary>
    private static readonly Dictionary<AnalyticsManager.AnalyticsTarget, ProductAnalyticsConfiguration> _configurations = new()
    {
        [AnalyticsManager.AnalyticsTarget.MobileServer] = new(AnalyticsManager.AnalyticsTarget.MobileServer, "development", "live"),
    };

    public void SendNewPlayerEvent(PlayerData playerData) => Send(playerData, "register", []);

    public void PlayerSessionOpened(PlayerData playerData, string userId)
    {
        string key = _configurations[AnalyticsManager.GetTarget()].GetApiKey(AnalyticsManager.UseDeveloppementServer);
        // Comes before Send because this call hands the service its key and the user's ID.
        Service.Start(key, userId, AnalyticsManager.DebugMode);
        // TotalSeconds keeps fractions: a pause of 1 minute and 30.5 seconds is sent as 90.5.
        Send(
            playerData,
            "zv_session_start",
            new EventProperties { ["time_since_last_session"] = AnalyticsManager.TimeSinceLastSession.TotalSeconds }
        );
    }

    public void PlayerSessionClosed(
        PlayerData playerData,
        int sessionTime,
        int mapDuration,
        int dealerDuration,
        int raceDuration,
        int perfShopDuration
    ) =>
        Send(
            playerData,
            GameService.SessionAggregationEvent,
            new EventProperties
            {
                [GameService.SessionTimeInDealer] = dealerDuration,
                [GameService.SessionTimeInRace] = raceDuration,
                [GameService.SessionTimeInPerfShop] = perfShopDuration,
                [GameService.SessionTime] = sessionTime,
                [GameService.BalanceResourcePointsLast] = playerData.ResourcePoints,
                [GameService.BalanceKivoTicketsLast] = playerData.KivoTickets,
                [GameService.BalanceXpLast] = playerData.XP,
            }
        );
}
