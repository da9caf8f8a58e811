namespace Analytics;

/// <summary>Tells what is fetched while the game runs.</summary>
public sealed class DownloadableDataService(AnalyticsManager analyticsManager) : IAnalyticsService<IDownloadableDataServiceAPI>(analyticsManager)
{
    public override void Initialize() => Use(new ProductAnalyticsDownloadableDataService(AnalyticsManager));

    public void StartDownloadableDataInterface(PlayerData playerData, DownloadableDataInterfaceParameters parameters) =>
        Tell(playerData, api => api.StartDownloadableDataInterface(playerData, parameters));

    public void StartDownloadingDataTag(PlayerData playerData, DownloadableDataStartDownloadingDataTagParameters parameters) =>
        Tell(playerData, api => api.StartDownloadingDataTag(playerData, parameters));

    public void CancelDownloadingData(PlayerData playerData, DownloadableDataCancelDownloadParameters parameters) =>
        Tell(playerData, api => api.CancelDownloadingData(playerData, parameters));
}
