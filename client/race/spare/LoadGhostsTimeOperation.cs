using System.Collections;

/// <summary>Loads the ghosts that a player has driven with one car. Creates no cars, because only the times are needed.</summary>
public sealed class LoadGhostsTimeOperation(
    int raceId,
    int eventId,
    string instance,
    int localCount,
    int networkCount,
    GhostsRequestMode requestMode,
    bool debugMode,
    string vehicleID,
    string userLogin,
    float scoreMin,
    float scoreMax
) : IAsyncOperation
{
    public override IEnumerator OnExecute()
    {
        yield return VehicleManager.Instance.LoadGhosts(
            raceId,
            eventId,
            instance,
            localCount,
            networkCount,
            requestMode,
            ghostTemplate: null,
            ghostParentTransform: null,
            debugMode,
            writeReplayDebug: false,
            readReplayDebug: false,
            scoreMin,
            scoreMax,
            friendList: null,
            createGhostsActors: false,
            vehicleID,
            userLogin
        );
    }
}
