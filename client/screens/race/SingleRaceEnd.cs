using Vehicle;
using Zorvik.Driving;

namespace Zorvik.UI;

/// <summary>Shows how a race went as soon as it is over, and hides that again when it starts anew.</summary>
public sealed class SingleRaceEnd : Component
{
    [Authored] internal RaceResult _result = null!;

    private IRaceMode? _race;

    // Bound to a button.
    public void RaceAgain()
    {
        if (GameManager.TryGetInstance?.IsPaused() == false) _race?.OnRetry();
    }

    protected override void OnFirstFrame()
    {
        _race = GetComponentInParent<IRaceMode>(includeInactive: true);
        if (_race is null) return;
        _race.RaceFinishedEvent += OnRaceFinished;
        _race.RestartRaceEvent += _result.Hide;
    }

    protected override void OnDestroy()
    {
        if (_race == null) return;
        _race!.RaceFinishedEvent -= OnRaceFinished;
        _race.RestartRaceEvent -= _result.Hide;
    }

    private void OnRaceFinished(FinishState state)
    {
        if (state != FinishState.RaceComplete)
        {
            _race?.OnQuit();
            return;
        }
        if (_race?.MainRacer is not { Actor: { } player, Progression: { } progression }) return;
        _race.Ranking?.UpdateRanking();
        _result.Show(player.RaceRanking, _race.RacersCount, progression.EffectiveTotalTimeInSeconds, progression.BestLapTime);
    }
}
