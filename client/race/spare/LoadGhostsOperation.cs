using System.Collections;
using Social;
using Vehicle;

/// <summary>Loads the ghosts of a race and their cars before the race starts.</summary>
public sealed class LoadGhostsOperation : IAsyncOperation
{
    private readonly int _raceId;
    private readonly int _eventId;
    private readonly int _localCount;
    private readonly int _networkCount;
    private readonly string _instance;
    private readonly GhostsRequestMode _requestMode;
    private readonly Actor _ghostTemplate;
    private readonly Transform _ghostParentTransform;
    private readonly bool _debugMode;
    private readonly bool _writeReplayDebug;
    private readonly bool _readReplayDebug;
    private readonly float _scoreMin;
    private readonly float _scoreMax;
    private readonly List<Friend> _friendList;

    public LoadGhostsOperation(
        int raceId,
        int eventId,
        string instance,
        int localCount,
        int networkCount,
        GhostsRequestMode requestMode,
        Actor ghostTemplate,
        Transform ghostParentTransform,
        bool debugMode,
        bool writeReplayDebug,
        bool readReplayDebug,
        float scoreMin,
        float scoreMax,
        List<Friend> friendList
    )
    {
        _raceId = raceId;
        _eventId = eventId;
        _instance = instance;
        _localCount = localCount;
        _networkCount = networkCount;
        _requestMode = requestMode;
        _ghostTemplate = ghostTemplate;
        _ghostParentTransform = ghostParentTransform;
        _debugMode = debugMode;
        _writeReplayDebug = writeReplayDebug;
        _readReplayDebug = readReplayDebug;
        _scoreMin = scoreMin;
        _scoreMax = scoreMax;
        _friendList = friendList;
    }

    public override IEnumerator OnExecute()
    {
        yield return VehicleManager.Instance.LoadGhosts(
            _raceId,
            _eventId,
            _instance,
            _localCount,
            _networkCount,
            _requestMode,
            _ghostTemplate,
            _ghostParentTransform,
            _debugMode,
            _writeReplayDebug,
            _readReplayDebug,
            _scoreMin,
            _scoreMax,
            _friendList,
            createGhostsActors: true,
            vehicleID: null,
            userLogin: null
        );
    }
}
