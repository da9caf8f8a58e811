/*
 * Declares the error and download events an adapter can forward. Each has a default body that
 * calls ThrowNotImplemented, so an adapter implements only what its service supports and the rest
 * still compiles.
 */
namespace Analytics;

public interface IErrorDataServiceAPI : IAnalyticsServiceAPI
{
    void ErrorRaised(PlayerData playerData, ErrorRaisedParameters parameters) => ThrowNotImplemented();
}

public interface IDownloadableDataServiceAPI : IAnalyticsServiceAPI
{
    void CancelDownloadingData(PlayerData playerData, DownloadableDataCancelDownloadParameters parameters) => ThrowNotImplemented();
    void StartDownloadableDataInterface(PlayerData playerData, DownloadableDataInterfaceParameters parameters) => ThrowNotImplemented();
    void StartDownloadingDataTag(PlayerData playerData, DownloadableDataStartDownloadingDataTagParameters parameters) =>
        ThrowNotImplemented();
}
