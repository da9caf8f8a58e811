using System.Collections;
using Social;
using Vehicle;
using Zorvik.Racing.Rendering;
using Zorvik.Vehicle;

namespace Zorvik.Race;

/// <summary>Shows the player's best run as a ghost. In races on the world map, also shows ghosts of other players.</summary>
/// <param name="template">The template for the ghosts' cars.</param>
internal sealed class BestRun(IRaceMode mode, Actor template)
{
    private const int Rivals = 3;

    private bool _isLoading;

    private static IReadOnlyList<GhostReader> Ghosts => VehicleManager.Instance.GhostReaders;

    /// <summary>Loads the ghosts, including the player's best run, unless the best run is already loaded.</summary>
    public IEnumerator LoadRoutine()
    {
        VehicleManager cars = VehicleManager.Instance;
        if (_isLoading || cars.DoesMainPlayerHaveGhostReader())
            yield break;
        _isLoading = true;
        mode.GetEventAndRaceIds(out int eventId, out int raceId, out string instance, out _);
        cars.IsPlayerGhostVisible = true;
        // Call `LoadGhosts` even without rivals: it stores the template that `LoadGhostLocally` needs for the player's own ghost.
        int rivals = Ghosts.Count == 0 && CareerRuns.IsSent(eventId, raceId) ? Rivals : 0;
        List<Friend>? friends =
            mode.GhostRequestMode == GhostsRequestMode.Friends ? [.. SocialManager.TryGetInstance?.Friends.Friends ?? []] : null;
        yield return cars.LoadGhosts(
            raceId,
            eventId,
            instance,
            0,
            rivals,
            mode.GhostRequestMode,
            template,
            mode.Transform,
            debugMode: false,
            writeReplayDebug: false,
            readReplayDebug: false,
            0f,
            0f,
            friends,
            createGhostsActors: true,
            null,
            null
        );
        string file = VehicleManager.GenerateGhostName(hasRandomFileName: false, null);
        if (FileManager.TryGetInstance?.IsFileAvailable(file, alsoExcludedFiles: false) == true)
            yield return cars.LoadGhostLocally(file, isBesideOthers: true);
        _isLoading = false;
        foreach (GhostReader ghost in Ghosts)
            ghost.VehicleActor?.SceneObject.SetActive(false);
    }

    /// <summary>Starts a run: records it from now on, and starts the ghosts.</summary>
    public void Begin(bool canRewind)
    {
        VehicleManager cars = VehicleManager.Instance;
        // Replaces the recordings from before the start, which contain no motion.
        cars.TryStopGhostWriters(disposeReplayWriter: true);
        cars.StartGhostWriters(ReplayMode.Keyframe, ReplayMode.Empty, canRewind);
        if (mode.MainRacer?.Actor is not { } player)
            return;
        // The times at which markers are crossed are relative to the recording, which begins now.
        if (player.Dynamics.ReplayWriter is { } writer)
            player.Dynamics.FrameCount = writer.FrameCount;
        if (Ghosts.Count == 0)
            return;
        foreach (GhostReader ghost in Ghosts)
            ghost.VehicleActor?.SceneObject.SetActive(true);
        cars.TryStartGhostReaders(isMotionLocked: false, canRewind);
        if (GhostRenderManager.TryGetInstance is not { IsActiveAndEnabled: true } ghosts)
            return;
        mode.RaceGraphicsInitializer?.InitializeGhostRenderer(player.Transform);
        ghosts.ShowAllGhosts();
    }

    /// <summary>Hides ghosts whose runs have ended, which may be before the player's.</summary>
    public void Update()
    {
        for (int i = 0; i < Ghosts.Count; i++)
            if (Ghosts[i] is { IsStarted: false, VehicleActor: { SceneObject.ActiveSelf: true } car })
                car.SceneObject.SetActive(false);
    }

    /// <summary>
    /// Stores the run on this device if it was the best, and sends runs on the world map to the services. Takes longer than a frame, so only call
    /// this after the race.
    /// </summary>
    public static void Save()
    {
        VehicleManager cars = VehicleManager.Instance;
        cars.TryUpdateLeaderBoardManager(out bool isBest);
        CareerRuns.SendRecorded(isBest);
        if (!isBest)
            return;
        cars.TrySavePlayerGhostLocally(hasRandomFileName: false, debugFolder: false);
        cars.TryApplyPlayerGhostWriterData(isPlayerBestTime: true);
    }
}
