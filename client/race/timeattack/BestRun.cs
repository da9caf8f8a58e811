using System.Collections;
using Vehicle;
using Zorvik.Racing.Rendering;
using Zorvik.Vehicle;

namespace Zorvik.Race;

/// <summary>The player's best run of a race drives along as a ghost. This device keeps it for the next time.</summary>
/// <param name="template">What the ghost's car is made from.</param>
internal sealed class BestRun(IRaceMode mode, Actor template)
{
    private bool _isLoading;

    /// <summary>None before a run was kept.</summary>
    private static GhostReader? Ghost => VehicleManager.Instance.GhostReaders is [{ } ghost, ..] ? ghost : null;

    /// <summary>Once the player has his car.</summary>
    public IEnumerator LoadRoutine()
    {
        if (_isLoading || Ghost is not null) yield break;
        _isLoading = true;
        VehicleManager cars = VehicleManager.Instance;
        mode.GetEventAndRaceIds(out int eventId, out int raceId, out string instance, out _);
        cars.IsPlayerGhostVisible = true;
        // None of others; this says which race it is, and what the ghost drives.
        yield return cars.LoadGhosts(raceId, eventId, instance, 0, 0, GhostsRequestMode.JustMe, template, mode.Transform, debugMode: false,
            writeReplayDebug: false, readReplayDebug: false, 0f, 0f, null, createGhostsActors: true, null, null);
        string file = VehicleManager.GenerateGhostName(hasRandomFileName: false, null);
        if (FileManager.TryGetInstance?.IsFileAvailable(file, alsoExcludedFiles: false) == true) yield return cars.LoadGhostLocally(file);
        _isLoading = false;
        if (Ghost?.VehicleActor is { } car) car.SceneObject.SetActive(false);
    }

    /// <summary>From now on the player's run is recorded, and the best one passes beside it.</summary>
    public void Begin(bool canRewind)
    {
        VehicleManager cars = VehicleManager.Instance;
        // What waited for the start kept no way.
        cars.TryStopGhostWriters(disposeReplayWriter: true);
        cars.StartGhostWriters(ReplayMode.Keyframe, ReplayMode.Empty, canRewind);
        if (mode.MainRacer?.Actor is not { } player) return;
        // Markers are crossed at times of the recording, which begins now.
        if (player.Dynamics.ReplayWriter is { } writer) player.Dynamics.FrameCount = writer.FrameCount;
        if (Ghost?.VehicleActor is not { } car) return;
        car.SceneObject.SetActive(true);
        cars.TryStartGhostReaders(isMotionLocked: false, canRewind);
        if (GhostRenderManager.TryGetInstance is not { IsActiveAndEnabled: true } ghosts) return;
        mode.RaceGraphicsInitializer?.InitializeGhostRenderer(player.Transform);
        ghosts.ShowAllGhosts();
    }

    /// <summary>Its run may be over before the player's.</summary>
    public void Update()
    {
        if (Ghost is { IsStarted: false, VehicleActor: { SceneObject.ActiveSelf: true } car }) car.SceneObject.SetActive(false);
    }

    /// <summary>Writing takes longer than a frame, so it waits until nobody drives.</summary>
    public static void Keep()
    {
        VehicleManager cars = VehicleManager.Instance;
        cars.TryUpdateLeaderBoardManager(out bool isBest);
        CareerRuns.SendRecorded(isBest);
        if (!isBest) return;
        cars.TrySavePlayerGhostLocally(hasRandomFileName: false, debugFolder: false);
        cars.TryApplyPlayerGhostWriterData(isPlayerBestTime: true);
    }
}
