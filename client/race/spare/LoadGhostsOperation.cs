using System.Collections;
using Social;
using Vehicle;

/// <summary>Loads the ghosts of a race and their cars before the race starts.</summary>
public sealed class LoadGhostsOperation : IAsyncOperation
{
    private readonly int _raceId, _eventId, _localCount, _networkCount;
    private readonly string _instance;
    private readonly GhostsRequestMode _requestMode;
    private readonly Actor _ghostTemplate;
    private readonly Transform _ghostParentTransform;
    private readonly bool _debugMode, _writeReplayDebug, _readReplayDebug;
    private readonly float _scoreMin, _scoreMax;
    private readonly List<Friend> _friendList;

    public LoadGhostsOperation(
        int raceId, int eventId, string instance, int localCount, int networkCount, GhostsRequestMode requestMode, Actor ghostTemplate,
        Transform ghostParentTransform, bool debugMode, bool writeReplayDebug, bool readReplayDebug, float scoreMin, float scoreMax,
        List<Friend> friendList)
    {
        (_raceId, _eventId, _instance, _localCount, _networkCount, _requestMode) = (raceId, eventId, instance, localCount, networkCount, requestMode);
        (_ghostTemplate, _ghostParentTransform) = (ghostTemplate, ghostParentTransform);
        (_debugMode, _writeReplayDebug, _readReplayDebug) = (debugMode, writeReplayDebug, readReplayDebug);
        (_scoreMin, _scoreMax, _friendList) = (scoreMin, scoreMax, friendList);
    }

    public override IEnumerator OnExecute()
    {
        yield return VehicleManager.Instance.LoadGhosts(_raceId, _eventId, _instance, _localCount, _networkCount, _requestMode, _ghostTemplate,
            _ghostParentTransform, _debugMode, _writeReplayDebug, _readReplayDebug, _scoreMin, _scoreMax, _friendList, createGhostsActors: true,
            vehicleID: null, userLogin: null);
    }
}
