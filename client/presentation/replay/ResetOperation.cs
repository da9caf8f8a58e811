/*
 * Returns a race to its start in one routine: progress first, then ghosts and replay reading, then
 * cars and cameras. On a streaming track it waits for the prestart routine, so RetryLoadedEvent
 * tells listeners that the reset and any such loading are done.
 */
using System.Collections;
using Vehicle;
using Zorvik.Racing.Rendering;
using Zorvik.TrackCommon;

/// <summary>Resets racers, cars, ghosts and cameras to the start. The caller fades the screen.</summary>
public sealed class ResetOperation(IRaceMode raceMode, IRaceModeSettings? raceModeSettings) : IAsyncOperation
{
    private readonly IRaceModeSettings? _raceModeSettings = raceModeSettings;

    public event RetryLoaded? RetryLoadedEvent;

    public IRaceMode RaceMode { get; } = raceMode;

    public override IEnumerator OnExecute()
    {
        foreach (Racer racer in RaceMode.Racers)
            racer.Progression?.ResetValues(isRestarted: true);
        VehicleManager vehicles = VehicleManager.Instance;
        vehicles.TryStopGhostWriters(disposeReplayWriter: false);
        // Only a running replay has its sequencer object switched off. This has to be decided from
        // GameStatus, which this routine leaves unchanged.
        if (IRaceMode.IsReplayAllowed() && RaceMode.GameStatus == RaceModeGameStatus.Replay)
            _raceModeSettings?.ReplaySequencer?.SetActive(false);
        GhostRenderManager.TryGetInstance?.RestartAndShowGhosts();
        vehicles.TryStopReadingReplays();
        foreach (Actor car in RaceMode.RetrieveRacingActors())
            car.Restart();
        RaceMode.ResetAllCameras(restart: true);
        if (CurrentTrack.IsStreaming)
            yield return RaceMode.PrestartStreamingRoutine();
        RetryLoadedEvent?.Invoke();
    }
}
