using Vehicle;
using Zorvik.Vehicle;

// Recording and replaying a race.
public sealed partial class VehicleManager
{
    public void StartGhostWriters(ReplayMode playerReplayMode, ReplayMode opponentReplayMode, bool hasRewindMode)
    {
        foreach (PlayerVehicleData player in _playerVehicles)
            player.GhostWriter.TryStartWritingReplay(playerReplayMode, hasRewindMode);
        TryStartOpponentGhostWriters(opponentReplayMode, hasRewindMode);
    }

    public bool TryStartOpponentGhostWriters(ReplayMode mode, bool hasRewindMode)
    {
        foreach (GhostWriter writer in _aiGhostWriters)
            writer.TryStartWritingReplay(mode, hasRewindMode);
        return _aiGhostWriters.Length > 0;
    }

    /// <summary>Stops all recordings. Returns whether those of the players' cars were stopped.</summary>
    public bool TryStopGhostWriters(bool disposeReplayWriter)
    {
        TryStopOpponentGhostWriters(disposeReplayWriter);
        bool areAllStopped = true;
        foreach (PlayerVehicleData player in _playerVehicles)
            areAllStopped &= player.GhostWriter.TryStopWritingReplay(disposeReplayWriter);
        return areAllStopped;
    }

    public bool TryStopOpponentGhostWriters(bool disposeReplayWriter)
    {
        bool areAllStopped = _aiGhostWriters.Length > 0;
        foreach (GhostWriter writer in _aiGhostWriters)
            areAllStopped &= writer.TryStopWritingReplay(disposeReplayWriter);
        return areAllStopped;
    }

    public bool TryStartGhostReaders(bool isMotionLocked, bool hasRewindMode)
    {
        foreach (GhostReader reader in _ghostReaders)
            reader.TryStart(isMotionLocked, hasRewindMode);
        return _ghostReaders.Length > 0;
    }

    /// <summary>Replays the race. Returns false if there are no opponents or a player's replay can't start.</summary>
    public bool TryStartReadingReplays(bool isMotionLocked)
    {
        bool areAllStarted = TryStartReadingOpponentReplays(isMotionLocked);
        foreach (PlayerVehicleData player in _playerVehicles)
            areAllStarted &= player.GhostWriter.TryStartReadingReplay(isMotionLocked);
        return areAllStarted;
    }

    /// <summary>Stops the replay of the race. Returns false if there are no opponents or a car's replay can't stop.</summary>
    public bool TryStopReadingReplays()
    {
        bool areAllStopped = TryStopReadingOpponentReplays();
        foreach (PlayerVehicleData player in _playerVehicles)
            areAllStopped &= player.GhostWriter.TryStopReadingReplay();
        return areAllStopped;
    }

    private bool TryStartReadingOpponentReplays(bool isMotionLocked)
    {
        foreach (GhostWriter writer in _aiGhostWriters)
            writer.TryStartReadingReplay(isMotionLocked);
        return _aiGhostWriters.Length > 0;
    }

    private bool TryStopReadingOpponentReplays()
    {
        bool areAllStopped = _aiGhostWriters.Length > 0;
        foreach (GhostWriter writer in _aiGhostWriters)
            areAllStopped &= writer.TryStopReadingReplay();
        return areAllStopped;
    }

    /// <summary>Simulates the cars during the intro sequence, but doesn't record them.</summary>
    public void OnStartIntroSequence()
    {
        foreach (Actor actor in _vehicleActors)
            actor.OnStartIntroSequence();
    }

    public void OnStopIntroSequence()
    {
        foreach (Actor actor in _vehicleActors)
            actor.OnStopIntroSequence();
    }

    /// <summary>Locks or unlocks all cars. Returns false without any car.</summary>
    public bool TryLockMotion(bool isMotionLocked)
    {
        foreach (Actor actor in _vehicleActors)
            if (actor != null)
                actor.IsMotionLocked = isMotionLocked;
        return _vehicleActors.Length > 0;
    }
}
