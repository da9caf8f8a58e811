/*
 * Decides when a lap race is over. LapEvent, which the base class subscribes while the sequence
 * runs, reacts to players who complete the last lap: a lone player ends the race at once, while
 * one of several has the engine shut down and waits. When a single player is still driving,
 * LapEvent stores that racer and UpdateSequence counts the time limit. The last finish or the end
 * of the limit completes the race mode.
 */
using RaceSettings;
using Vehicle;

/// <summary>Ends the race when all players have finished. The last of several players has 30 seconds to finish after the others.</summary>
public class ILapRunSequence<TMode, TSettings> : GenericRunSequence<TMode, TSettings>
    where TMode : IRaceMode
    where TSettings : IRaceModeSettings
{
    public const int LAST_RACER_TIME_LIMIT_IN_SECONDS = 30;

    private Racer? _lastRacer;
    private float _lastRacerTimer;

    public override void StartSequence()
    {
        base.StartSequence();
        _lastRacer = null;
        _lastRacerTimer = 0f;
    }

    public override void StopSequence()
    {
        base.StopSequence();
        _lastRacer = null;
        _lastRacerTimer = 0f;
    }

    public override void LapEvent(RacerProgression.LapData data)
    {
        // Runs before the checks below, so that the base handling also covers rivals and earlier
        // laps.
        base.LapEvent(data);
        if (
            RaceModeSettings is not { } settings
            || data.LapNumber < settings.LapCount
            || data.Racer.Type != ActorType.RacePlayer
            || RaceMode!.GameStatus == RaceModeGameStatus.Replay
            || RaceMode.IsFinished
        )
            return;
        List<Racer> players = RaceMode.RetrieveRacers(ActorType.RacePlayer);
        if (players.Count > 1)
        {
            ShutRacerEngineDown(data.Racer, isTimeOut: false);
            // A stopped engine is what marks a player as finished, so the shutdown above must come
            // first. A player without a controller counts as finished too.
            players.RemoveAll(static player => player.TouchController is not { IsEngineRunning: true });
            if (players.Count == 1)
            {
                _lastRacer = players[0];
                _lastRacerTimer = 0f;
            }
            if (players.Count > 0)
                return;
        }
        RaceMode.Complete();
    }

    public override void UpdateSequence()
    {
        if (_lastRacer is null)
            return;
        _lastRacerTimer += Clock.FrameTime;
        // Rounds up: after 0.5 seconds the display shows 30, after 29.2 seconds it shows 1.
        _lastRacer.View?.RaceHud?.UpdateLastRacerTimer(true, (int)MathF.Ceiling(LAST_RACER_TIME_LIMIT_IN_SECONDS - _lastRacerTimer));
        if (_lastRacerTimer <= LAST_RACER_TIME_LIMIT_IN_SECONDS)
            return;
        ShutRacerEngineDown(_lastRacer, isTimeOut: true);
        RaceMode!.Complete();
    }

    private static void ShutRacerEngineDown(Racer racer, bool isTimeOut)
    {
        float brake = DatabaseManager
            .TryGetInstance?.GetCatalog<RaceSettingsCatalog>()
            ?.Description?.RaceModesGlobalSettings?.Checkpoint.FreeWheelBreakValue
            ?? 0f;
        racer.TouchController?.ShutEngineDown(true, brake);
        racer.View?.RaceHud?.ActivateFinish(!isTimeOut);
    }
}
