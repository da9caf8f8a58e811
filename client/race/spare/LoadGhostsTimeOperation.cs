using System.Collections;

/// <summary>Loads the times of one player with one car. These ghosts are never shown, so they get no cars.</summary>
public sealed class LoadGhostsTimeOperation(
    int raceId, int eventId, string instance, int localCount, int networkCount, GhostsRequestMode requestMode, bool debugMode,
    string vehicleID, string userLogin, float scoreMin, float scoreMax) : IAsyncOperation
{
    public override IEnumerator OnExecute()
    {
        yield return VehicleManager.Instance.LoadGhosts(raceId, eventId, instance, localCount, networkCount, requestMode, ghostTemplate: null,
            ghostParentTransform: null, debugMode, writeReplayDebug: false, readReplayDebug: false, scoreMin, scoreMax, friendList: null,
            createGhostsActors: false, vehicleID, userLogin);
    }
}
