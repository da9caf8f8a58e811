/*
 * Takes counts of completed single races and duels; callers obtain the service from Get, which
 * returns null without an AnalyticsManager.
 */
namespace Analytics;

/// <summary>Counts how often players race.</summary>
public abstract class KivoUserService
{
    public static KivoUserService? Get() => AnalyticsManager.TryGetInstance?.GetService<KivoUserService>();

    public abstract void SingleRaceCompleted(PlayerData player, int count);
    public abstract void DuelRaceCompleted(PlayerData player, int nbDuelRace);
}
