/*
 * Declares events for races, grand prix and esports, split so that an adapter can implement one
 * group alone. Unimplemented events fall to default bodies that call ThrowNotImplemented.
 */
namespace Analytics;

public interface IRaceServiceAPI : IAnalyticsServiceAPI
{
    void EndRace(PlayerData playerData, AnalyticsRaceParameters parameters) => ThrowNotImplemented();
    /// <summary>
    /// Takes no PlayerData, unlike the other events here, so whatever identifies the players must
    /// be in the parameters.
    /// </summary>
    void ReportPlayer(AnalyticsReportParameters parameters) => ThrowNotImplemented();
    void StartRace(PlayerData playerData, AnalyticsRaceParameters parameters) => ThrowNotImplemented();
}

/// <summary>Reports that players join or restart a grand prix, or finish one of its sessions.</summary>
public interface IGPEventDataServiceAPI : IAnalyticsServiceAPI
{
    void FinishSession(PlayerData playerData, GPEventFinishSessionParameters parameters) => ThrowNotImplemented();
    void Join(PlayerData playerData, GPEventJoinParameters parameters) => ThrowNotImplemented();
    void Retry(PlayerData playerData, GPEventRetryParameters parameters) => ThrowNotImplemented();
}

public interface IEsportServiceAPI : IAnalyticsServiceAPI
{
    void RegisterEsportEvent(PlayerData playerData, AnalyticsEsportParameters parameters) => ThrowNotImplemented();
}
