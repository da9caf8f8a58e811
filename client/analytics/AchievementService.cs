namespace Analytics;

/// <param name="DollarsReceived">Research points.</param>
/// <param name="GoldsReceived">Tickets.</param>
public readonly record struct AnalyticsAchievementParameters(string Achievement, int DollarsReceived, int GoldsReceived);

/// <summary>Counts what players achieve.</summary>
public abstract class AchievementService
{
    public abstract void AchievementConsumed(PlayerData player, AnalyticsAchievementParameters parameters);
}
