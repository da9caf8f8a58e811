using System.Collections;
using Social;
using Vehicle;

// Ghosts of other players.
public sealed partial class VehicleManager
{
    /// <summary>Ends when the ghosts are there. No service keeps those of other players yet, so none come.</summary>
    /// <param name="scoreMin">With <paramref name="scoreMax"/> the range of times that bounded requests ask for.</param>
    /// <param name="vehicleID">With <paramref name="userLogin"/> the car and the player of one certain ghost.</param>
    public IEnumerator LoadGhosts(
        int raceId, int eventId, string instance, int localGhostsCount, int networkGhostsCount, GhostsRequestMode requestMode,
        Actor? ghostTemplate, Transform? ghostParentTransform, bool debugMode, bool writeReplayDebug, bool readReplayDebug,
        float scoreMin, float scoreMax, List<Friend>? friendList, bool createGhostsActors, string? vehicleID, string? userLogin)
    {
        (RaceId, EventId, InstanceId) = (raceId, eventId, instance);
        _raceMarkerFrameCounts = null;
        foreach (PlayerVehicleData player in _playerVehicles) player.GhostReader = null;
        yield break;
    }
}
