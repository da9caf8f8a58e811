namespace Zorvik.Race.Sandbox;

/// <summary>Repeats the race of a session a given number of times.</summary>
public sealed class RepeatSandboxRace : DataAsset, ISandboxSessionStartListener, ISandboxRaceEndListener, ISandboxSessionEndCondition
{
    [Authored]
    internal int _repeatsCount = 1;

    private int _currentRepeats;

    public void OnSessionStarted(SandboxRaceMode raceMode) => _currentRepeats = 0;

    public void OnRaceEnded(SandboxRaceMode raceMode, int sessionStep) => _currentRepeats++;

    public bool CanEndSession(SandboxRaceMode raceMode, SandboxSession session, int sessionStep) => _currentRepeats > _repeatsCount;
}
