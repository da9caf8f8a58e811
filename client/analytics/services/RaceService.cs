/*
 * Passes race events to the product analytics adapter added by Initialize. StartRace and EndRace
 * go through Report with the player's data; ReportPlayer takes another route.
 */
namespace Analytics;

public sealed class RaceService(AnalyticsManager analyticsManager) : IAnalyticsService<IRaceServiceAPI>(analyticsManager)
{
    public override void Initialize() => AddAdapters(new ProductAnalyticsRaceService(AnalyticsManager));

    public void StartRace(PlayerData playerData, AnalyticsRaceParameters parameters) =>
        Report(playerData, api => api.StartRace(playerData, parameters));

    public void EndRace(PlayerData playerData, AnalyticsRaceParameters parameters) =>
        Report(playerData, api => api.EndRace(playerData, parameters), "");

    /// <summary>Sends the player's report about an opponent, even if the player doesn't allow analytics.</summary>
    public void ReportPlayer(PlayerData playerData, AnalyticsReportParameters parameters)
    {
        // This call gets no player data, so nothing in it can depend on the sender's choice about
        // analytics.
        ReportToAll(api => api.ReportPlayer(parameters));
        FireEvent_dbg($"{nameof(ReportPlayer)}: {parameters.reportedUserId}");
    }
}
