using System.Collections;
using Social;
using Vehicle;

/// <summary>Loads the ghosts of a race with their cars, as one step of a race's start.</summary>
public sealed class LoadGhostsOperation(
    int raceId, int eventId, string instance, int localCount, int networkCount, GhostsRequestMode requestMode, Actor ghostTemplate,
    Transform ghostParentTransform, bool debugMode, bool writeReplayDebug, bool readReplayDebug, float scoreMin, float scoreMax,
    List<Friend> friendList) : IAsyncOperation
{
    public override IEnumerator OnExecute()
    {
        yield return VehicleManager.Instance.LoadGhosts(raceId, eventId, instance, localCount, networkCount, requestMode, ghostTemplate,
            ghostParentTransform, debugMode, writeReplayDebug, readReplayDebug, scoreMin, scoreMax, friendList, createGhostsActors: true,
            vehicleID: null, userLogin: null);
    }
}
