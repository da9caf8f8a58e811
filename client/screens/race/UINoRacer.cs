namespace Zorvik.UI;

/// <summary>Fills the free quarter of the split screen in a race with three players.</summary>
public sealed class UINoRacer : IRaceMenu
{
    protected override void OnEnable()
    {
        base.OnEnable();
        if (RaceMode is not { } race)
            return;
        race.CinematicStartedEvent += OnCinematicStarted;
        race.RestartRaceEvent += OnRaceRestarted;
        race.RaceFinishedEvent += OnRaceFinished;
    }

    protected override void OnDestroy()
    {
        if (RaceMode is { } race)
        {
            race.CinematicStartedEvent -= OnCinematicStarted;
            race.RestartRaceEvent -= OnRaceRestarted;
            race.RaceFinishedEvent -= OnRaceFinished;
        }
        base.OnDestroy();
    }

    private void OnCinematicStarted(bool started)
    {
        if (!started)
            EnableUI(true);
    }

    private void OnRaceRestarted() => EnableUI(true);

    private void OnRaceFinished(FinishState state)
    {
        if (state == FinishState.RaceComplete)
            EnableUI(false);
    }
}
