using Zorvik.Kivo.Player;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.Tools;

namespace Zorvik.Kivo.Missions;

/// <summary>Listens to the results of a duel for a mission. Only follows one duel at a time.</summary>
internal sealed class DuelResultListener(Action<DuelRaceMode, DuelRewardsHolder> decided)
{
    private DuelRaceMode? _duel;

    public static bool IsPlayerInTutorial => KivoPlayerProfile.Current?.Ranking.LeagueTier is null or KivoConstants.TUTORIAL_LEAGUE;

    /// <summary>Follows a duel instead of the previous one.</summary>
    /// <param name="duel">Null stops listening.</param>
    public void Follow(DuelRaceMode? duel)
    {
        if (_duel is { } former)
            former.DuelResultsUpdated -= OnResultsUpdated;
        _duel = duel;
        if (duel is not null)
            duel.DuelResultsUpdated += OnResultsUpdated;
    }

    /// <summary>Reports the results of a decided duel. Called again whenever there are further results.</summary>
    private void OnResultsUpdated()
    {
        if (_duel is { IsDecided: true, DuelRewards: { } rewards } duel)
            decided(duel, rewards);
    }
}
