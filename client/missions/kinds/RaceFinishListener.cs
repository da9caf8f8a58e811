namespace Zorvik.Missions;

/// <summary>Listens to the end of a race for a mission. Only follows one race at a time.</summary>
internal sealed class RaceFinishListener(Action<IRaceMode, FinishState> raceFinished)
{
    private IRaceMode? _race;

    /// <summary>Follows a race instead of the previous one.</summary>
    /// <param name="race">Null stops listening.</param>
    public void Follow(IRaceMode? race)
    {
        if (_race is { } former)
            former.RaceFinishedEvent -= OnRaceFinished;
        _race = race;
        if (race is not null)
            race.RaceFinishedEvent += OnRaceFinished;
    }

    private void OnRaceFinished(FinishState state)
    {
        if (_race is { } race)
            raceFinished(race, state);
    }
}
