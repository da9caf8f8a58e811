namespace Analytics;

/// <summary>Tells of grands prix.</summary>
public sealed class GPEventDataService(AnalyticsManager analyticsManager) : IAnalyticsService<IGPEventDataServiceAPI>(analyticsManager)
{
    public override void Initialize() => Use(new ProductAnalyticsGPEventDataService(AnalyticsManager));

    public void Join(PlayerData playerData, GPEventJoinParameters parameters) => Tell(playerData, api => api.Join(playerData, parameters));
    public void Retry(PlayerData playerData, GPEventRetryParameters parameters) => Tell(playerData, api => api.Retry(playerData, parameters));

    public void FinishSession(PlayerData playerData, GPEventFinishSessionParameters parameters) =>
        Tell(playerData, api => api.FinishSession(playerData, parameters), $"{nameof(FinishSession)}: {parameters.serieType}");
}
