namespace Analytics;

public sealed class ProductAnalyticsErrorDataService(AnalyticsManager analyticsManager)
    : IProductAnalyticsService(analyticsManager),
        IErrorDataServiceAPI
{
    public void ErrorRaised(PlayerData playerData, ErrorRaisedParameters parameters) =>
        Send(playerData, "errorRaised", new EventProperties { ["type"] = parameters.Type });
}

public sealed class ProductAnalyticsDownloadableDataService(AnalyticsManager analyticsManager)
    : IProductAnalyticsService(analyticsManager),
        IDownloadableDataServiceAPI
{
    public void CancelDownloadingData(PlayerData playerData, DownloadableDataCancelDownloadParameters parameters)
    {
        var properties = new EventProperties();
        if (parameters.DataTags is { } tags)
        {
            properties["NbTrackCancelled"] = tags.Count;
            for (int i = 0; i < tags.Count; i++)
                properties[$"TrackName{i}"] = tags[i].Name;
        }
        Send(playerData, "cancelDownloadingData", properties);
    }

    public void StartDownloadableDataInterface(PlayerData playerData, DownloadableDataInterfaceParameters parameters) =>
        Send(
            playerData,
            "startDownloadableDataInterface",
            new EventProperties { ["BackgroundDownload"] = parameters.BackgroundDownload, ["GameModeType"] = parameters.GameModeType }
        );

    /// <summary>Reports the start of a download.</summary>
    public void StartDownloadingDataTag(PlayerData playerData, DownloadableDataStartDownloadingDataTagParameters parameters)
    {
        if (parameters.DataTag is { } tag)
        {
            Send(
                playerData,
                "startDownloadingDataTag",
                new EventProperties { ["BackgroundDownload"] = parameters.BackgroundDownload, ["DataTagName"] = tag.ShortName }
            );
        }
        else
        {
            Logger.LogWarning(GetType().Name, $"{Provider} is not initialized. Please call initialization method before launching events.");
        }
    }
}
