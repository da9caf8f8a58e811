namespace Analytics;

public sealed class RaceService(AnalyticsManager analyticsManager) : IAnalyticsService<IRaceServiceAPI>(analyticsManager)
{
    public override void Initialize() => AddAdapters(new ProductAnalyticsRaceService(AnalyticsManager));

    public void StartRace(PlayerData playerData, AnalyticsRaceParameters parameters) => Report(playerData, api => api.StartRace(playerData, parameters));

    public void EndRace(PlayerData playerData, AnalyticsRaceParameters parameters) => Report(playerData, api => api.EndRace(playerData, parameters), "");

    /// <summary>Tells of a rival who drove unfairly. The player sends it himself, so nobody asks whether he may be told of.</summary>
    public void ReportPlayer(PlayerData playerData, AnalyticsReportParameters parameters)
    {
        ReportToAll(api => api.ReportPlayer(parameters));
        FireEvent_dbg($"{nameof(ReportPlayer)}: {parameters.reportedUserId}");
    }
}
