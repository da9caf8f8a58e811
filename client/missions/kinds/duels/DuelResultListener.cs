using Zorvik.Kivo.Player;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.Tools;

namespace Zorvik.Kivo.Missions;

/// <summary>Listens to the results of duels for a mission, and to one duel at a time. Who still learns to race has none that count.</summary>
internal sealed class DuelResultListener(Action<DuelRaceMode, DuelRewardsHolder> decided)
{
    private DuelRaceMode? _duel;

    public static bool IsPlayerInTutorial => KivoPlayerProfile.Current?.Ranking.LeagueTier is null or KivoConstants.TUTORIAL_LEAGUE;

    /// <param name="duel">None to listen no longer.</param>
    public void Follow(DuelRaceMode? duel)
    {
        if (_duel is { } former) former.DuelResultsUpdated -= OnResultsUpdated;
        _duel = duel;
        if (duel is not null) duel.DuelResultsUpdated += OnResultsUpdated;
    }

    /// <summary>Told more than once: the services say one thing after the other.</summary>
    private void OnResultsUpdated()
    {
        if (_duel is { DuelRewards: { ShouldDisplayEndRacePanel: true } rewards } duel) decided(duel, rewards);
    }
}
