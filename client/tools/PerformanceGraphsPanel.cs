/*
 * Fills a spider graph and a counter for each car when the panel is enabled during a duel.
 * FindStats takes the player's stats from the profile and the opponent's from the public profile,
 * or estimates the latter. Show then passes each car's stats to both of its displays through
 * IStatUI.
 */
using Zorvik.Kivo.Race;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.ResearchAndDevelopment.UI;

/// <summary>Compares the performance of both cars in a duel.</summary>
public sealed class PerformanceGraphsPanel : Component
{
    [Authored]
    internal RnDSpiderGraph _playerSpiderGraph = null!;

    [Authored]
    internal RnDSpiderGraph _opponentSpiderGraph = null!;

    [Authored]
    internal StatCounter _playerIPDisplay = null!;

    [Authored]
    internal StatCounter _opponentIPDisplay = null!;

    /// <summary>Returns the stats of both cars, or null outside of a duel.</summary>
    internal static (RuntimePerformanceStats Player, RuntimePerformanceStats Opponent)? FindStats()
    {
        // Also gives null in a duel that has no player profile yet.
        if (GameManager.TryGetInstance?.CurrentGameMode is not DuelRaceMode { PlayerProfile: { } player } duel)
            return null;
        // The player's total is the sum of the normal and the legendary parts.
        RuntimePerformanceStats own =
            player.RndProfile.ComputeTotalPerformanceStats(-1) + player.RndProfile.ComputeLegendariesPerformanceStats(-1);
        if (duel.OpponentPublicProfile?.PerformanceStats is { } opponent)
            return (own, opponent);
        // The opponent's stats are unknown. Estimate them from the player's league and car.
        Logger.Log(nameof(PerformanceGraphsPanel), "opponentStats == null");
        return (
            own,
            RnDHelpers.ScramblePerformanceStats(own, player.Ranking.LeagueTier, player.Ranking.EliteLeagueTier, player.Ranking.CupsPoints)
        );
    }

    protected override void OnEnable()
    {
        // Outside of a duel the displays stay as they are.
        if (FindStats() is not { } stats)
            return;
        Show(_playerSpiderGraph, _playerIPDisplay, stats.Player);
        Show(_opponentSpiderGraph, _opponentIPDisplay, stats.Opponent);
    }

    private static void Show(RnDSpiderGraph graph, StatCounter counter, RuntimePerformanceStats stats)
    {
        foreach (IStatUI shown in new IStatUI[] { graph, counter })
        {
            // Comes before the stats are applied. The duration of 0 asks for the values without an
            // animation.
            shown.Init();
            shown.ApplyBaseStats(stats, duration: 0f);
        }
    }
}
