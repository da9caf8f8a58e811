/*
 * Passes three kinds of download events on to analytics: the download interface starting, a data
 * tag starting to download, and a cancelled download. Each method wraps one call on
 * `IDownloadableDataServiceAPI` in a lambda and hands it to `Report` with the player's data. The
 * adapter that receives these calls is added in `Initialize`, which therefore has to run first.
 */
namespace Analytics;

/// <summary>Reports downloads while the game runs.</summary>
public sealed class DownloadableDataService(AnalyticsManager analyticsManager)
    : IAnalyticsService<IDownloadableDataServiceAPI>(analyticsManager)
{
    public override void Initialize() => AddAdapters(new ProductAnalyticsDownloadableDataService(AnalyticsManager));

    public void StartDownloadableDataInterface(PlayerData playerData, DownloadableDataInterfaceParameters parameters) =>
        Report(playerData, api => api.StartDownloadableDataInterface(playerData, parameters));

    public void StartDownloadingDataTag(PlayerData playerData, DownloadableDataStartDownloadingDataTagParameters parameters) =>
        Report(playerData, api => api.StartDownloadingDataTag(playerData, parameters));

    public void CancelDownloadingData(PlayerData playerData, DownloadableDataCancelDownloadParameters parameters) =>
        Report(playerData, api => api.CancelDownloadingData(playerData, parameters));
}
