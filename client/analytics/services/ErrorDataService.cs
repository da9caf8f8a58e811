namespace Analytics;

/// <summary>Reports errors that make the game return to its start.</summary>
public sealed class ErrorDataService(AnalyticsManager analyticsManager) : IAnalyticsService<IErrorDataServiceAPI>(analyticsManager)
{
    public override void Initialize() => AddAdapters(new ProductAnalyticsErrorDataService(AnalyticsManager));

    public void ErrorRaised(PlayerData playerData, ErrorRaisedParameters parameters) =>
        Report(playerData, api => api.ErrorRaised(playerData, parameters));
}
