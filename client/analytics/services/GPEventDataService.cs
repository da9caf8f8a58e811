/*
 * Forwards joining, retrying and finishing a grand prix session to the adapter that `Initialize`
 * adds, by giving `Report` a lambda for the matching interface method.
 */
namespace Analytics;

/// <summary>Reports events of grands prix.</summary>
public sealed class GPEventDataService(AnalyticsManager analyticsManager) : IAnalyticsService<IGPEventDataServiceAPI>(analyticsManager)
{
    public override void Initialize() => AddAdapters(new ProductAnalyticsGPEventDataService(AnalyticsManager));

    public void Join(PlayerData playerData, GPEventJoinParameters parameters) =>
        Report(playerData, api => api.Join(playerData, parameters));

    public void Retry(PlayerData playerData, GPEventRetryParameters parameters) =>
        Report(playerData, api => api.Retry(playerData, parameters));

    /// <summary>
    /// Passes its own text to `Report`, which the other two events don't: the method name, a colon
    /// and the value of `serieType`.
    /// </summary>
    public void FinishSession(PlayerData playerData, GPEventFinishSessionParameters parameters) =>
        Report(playerData, api => api.FinishSession(playerData, parameters), $"{nameof(FinishSession)}: {parameters.serieType}");
}
