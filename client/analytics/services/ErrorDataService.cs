namespace Analytics;

/// <summary>Tells of errors that players see.</summary>
public sealed class ErrorDataService(AnalyticsManager analyticsManager) : IAnalyticsService<IErrorDataServiceAPI>(analyticsManager)
{
    public override void Initialize() => Use(new ProductAnalyticsErrorDataService(AnalyticsManager));

    public void ErrorRaised(PlayerData playerData, ErrorRaisedParameters parameters) => Tell(playerData, api => api.ErrorRaised(playerData, parameters));
}
