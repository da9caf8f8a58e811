/*
 * PlayerSessionOpened has to run before SendNewPlayerEvent, which relies on the service having
 * been started.
 */
namespace Analytics;

/// <summary>Starts the attribution service at the beginning of a session, and reports new players.</summary>
public sealed class AttributionGameService(AnalyticsManager analyticsManager) : IAttributionService(analyticsManager), IGameServiceAPI
{
    /// <summary>
    /// Each target that starts the service needs an entry, because the lookup throws for a missing
    /// key.
    /// </summary>
    private static readonly Dictionary<AnalyticsManager.AnalyticsTarget, string> _configurations = new()
    {
        [AnalyticsManager.AnalyticsTarget.MobileServer] = AttributionTokens.APP_TOKEN,
    };

    public void PlayerSessionOpened(PlayerData playerData, string userId)
    {
        // NoAttribution is never enabled, so there Start runs again at each session and just sets
        // its flag again.
        if (!Service.IsEnabled)
            Service.Start(_configurations[AnalyticsManager.GetTarget()], AnalyticsManager.DebugMode);
    }

    public void SendNewPlayerEvent(PlayerData playerData)
    {
        if (CheckPluginInitialized())
            Track(AttributionTokens.NEW_PLAYER);
    }
}
