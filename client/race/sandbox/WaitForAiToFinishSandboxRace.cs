namespace Zorvik.Race.Sandbox;

/// <summary>Ends a race when all rivals have finished it.</summary>
public sealed class WaitForAiToFinishSandboxRace : DataAsset, ISandboxRaceFinishCondition
{
    /// <summary>The race ends after this many seconds at the latest. No limit if 0 or negative.</summary>
    [Authored]
    internal float _timeout = -1f;

    public bool IsRaceFinished(SandboxRaceMode raceMode)
    {
        if (_timeout > 0f && raceMode.RaceTime >= _timeout)
            return true;
        foreach (Racer racer in raceMode.Racers)
            if (
                SandboxRulesHelpers.IsRacerAI(racer)
                && (!SandboxRulesHelpers.TryGetBestLapTime(racer, out _) || !racer.Actor!.Dynamics.IsRaceFinished)
            )
                return false;
        return true;
    }
}
