namespace Analytics;

/// <summary>Counts races.</summary>
public abstract class RaceService
{
    public abstract void StartRace(PlayerData player, AnalyticsRaceParameters race);
    public abstract void EndRace(PlayerData player, AnalyticsRaceParameters race);

    /// <summary>Tells of a rival who drove unfairly.</summary>
    public abstract void ReportPlayer(PlayerData player, AnalyticsReportParameters report);
}
