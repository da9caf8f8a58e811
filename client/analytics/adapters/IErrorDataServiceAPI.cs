namespace Analytics;

public interface IErrorDataServiceAPI : IAnalyticsServiceAPI
{
    void ErrorRaised(PlayerData playerData, ErrorRaisedParameters parameters) => Refuse();
}

public interface IDownloadableDataServiceAPI : IAnalyticsServiceAPI
{
    void CancelDownloadingData(PlayerData playerData, DownloadableDataCancelDownloadParameters parameters) => Refuse();
    void StartDownloadableDataInterface(PlayerData playerData, DownloadableDataInterfaceParameters parameters) => Refuse();
    void StartDownloadingDataTag(PlayerData playerData, DownloadableDataStartDownloadingDataTagParameters parameters) => Refuse();
}
