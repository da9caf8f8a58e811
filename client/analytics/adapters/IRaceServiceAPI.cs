namespace Analytics;

public interface IRaceServiceAPI : IAnalyticsServiceAPI
{
    void EndRace(PlayerData playerData, AnalyticsRaceParameters parameters) => Refuse();
    void ReportPlayer(AnalyticsReportParameters parameters) => Refuse();
    void StartRace(PlayerData playerData, AnalyticsRaceParameters parameters) => Refuse();
}

/// <summary>Sessions of grands prix.</summary>
public interface IGPEventDataServiceAPI : IAnalyticsServiceAPI
{
    void FinishSession(PlayerData playerData, GPEventFinishSessionParameters parameters) => Refuse();
    void Join(PlayerData playerData, GPEventJoinParameters parameters) => Refuse();
    void Retry(PlayerData playerData, GPEventRetryParameters parameters) => Refuse();
}

public interface IEsportServiceAPI : IAnalyticsServiceAPI
{
    void RegisterEsportEvent(PlayerData playerData, AnalyticsEsportParameters parameters) => Refuse();
}
