using System.Collections;
using Zorvik.GameManagement;

namespace Zorvik.Network;

// Requests are sent one at a time, in the order in which they were added. If a request fails for good, the next ones usually wait for
// a new connection.
public sealed partial class GSManager
{
    private const float SecondsBetweenWarnings = 10f;

    /// <summary>Seconds for which requests may wait while nothing restores the connection.</summary>
    private const float MaxStuckTime = 5f;

    private readonly List<IGSRequest> _requestsPool = [];
    private Routine? _requestsExecuter;
    private int _retriesCount;
    private bool _requestsPaused;
    private float _stuckTime;

    // In seconds, by the timeout class of the request.
    private float _requestsTimeoutShortMS = 5f;
    private float _requestsTimeoutNormalMS = 10f;
    private float _requestsTimeoutLongMS = 20f;

    private float _secondsBetweenRetries;
    private bool _requestsDebugMode;

    /// <summary>Queues a request, but sends a player's sign-in immediately. All other requests wait for the sign-in.</summary>
    public void AddRequest(IGSRequest request)
    {
        if (request is GSAuthenticateRequest)
            StartRoutine(Authenticate(request));
        else
            _requestsPool.Add(request);
        StartRequestsExecuterIfNeeded();
    }

    /// <summary>Queues a request, unless another one of the same type is waiting already.</summary>
    public void AddRequestIfNotInPool(IGSRequest request)
    {
        if (!_requestsPool.Exists(waiting => waiting.GetType() == request.GetType()))
            AddRequest(request);
    }

    /// <summary>Returns whether a request of this type is still waiting for its response.</summary>
    public bool IsWaitingFor<T>()
        where T : IGSRequest
    {
        return _requestsPool.Exists(static waiting => waiting is T);
    }

    public void PauseRequestsExecuter(bool pauseRequests)
    {
        _requestsPaused = pauseRequests;
        if (!pauseRequests)
            StartRequestsExecuterIfNeeded();
    }

    /// <summary>Removes all requests, and notifies their callers of the failure.</summary>
    public void StopAndClearRequestsPool()
    {
        _requestsExecuter?.Stop();
        _requestsExecuter = null;
        IGSRequest[] dropped = [.. _requestsPool];
        _requestsPool.Clear();
        foreach (IGSRequest request in dropped)
            request.Delete();
    }

    public float GetRequestTimeout(IGSRequest request) =>
        request.Timeout switch
        {
            HttpTimeOut.Short => _requestsTimeoutShortMS,
            HttpTimeOut.Normal => _requestsTimeoutNormalMS,
            _ => _requestsTimeoutLongMS,
        };

    /// <summary>Raises an error if requests have been stuck for a while. The game then restores the connection.</summary>
    protected override void OnFrame()
    {
        bool isUsable = !_requestsPaused && IsConnected && _link.IsAuthenticated;
        bool isStuck =
            _requestsPool.Count > 0
            && !isUsable
            && _connectionState is ConnectionState.Connected or ConnectionState.Disconnected
            && GameManager.TryGetInstance is { } game
            && game.PlayerProfile?.IsSigned() == true
            && game.GetGameContext<IErrorGameContext>() is { NetworkError.Type: NetworkError.NetworkErrorType.None };
        _stuckTime = isStuck ? _stuckTime + FrameTime : 0f;
        if (_stuckTime < MaxStuckTime)
            return;
        _stuckTime = 0f;
        // A connection isn't enough: the player may no longer be signed in.
        RaiseError(
            IsConnected && !_link.IsAuthenticated
                ? NetworkError.NetworkErrorType.AuthenticationError
                : NetworkError.NetworkErrorType.LightServerError,
            replaceIfAny: false
        );
    }

    private void ReadSettings()
    {
        if (!INetworkManager.HasInstance)
            return;
        INetworkManager network = INetworkManager.Instance;
        _requestsTimeoutShortMS = network.RequestTimeOutShort;
        _requestsTimeoutNormalMS = network.RequestTimeOutNormal;
        _requestsTimeoutLongMS = network.RequestTimeOutLong;
        _retriesCount = network.RequestRetryCount;
        _secondsBetweenRetries = network.TimeBetweenRequestRetriesInSeconds;
        _requestsDebugMode = network.NetworkDebugMode;
    }

    private void StartRequestsExecuterIfNeeded()
    {
        if (_requestsPool.Count > 0 && _requestsExecuter is null)
            _requestsExecuter = StartRoutine(ExecuteRequests());
    }

    private IEnumerator Authenticate(IGSRequest request)
    {
        yield return request.Perform(_connectionTimeout, _requestsDebugMode);
        if (!request.IsOver)
            request.GiveUp();
    }

    private IEnumerator ExecuteRequests()
    {
        yield return null;
        while (_requestsPool.Count > 0)
        {
            IGSRequest request = _requestsPool[0];
            for (int tries = 0; !request.IsOver && tries <= _retriesCount; tries++)
            {
                if (tries > 0 && _secondsBetweenRetries > 0f)
                    yield return new WaitSeconds(_secondsBetweenRetries, real: true);
                yield return WaitForBackend();
                // In offline mode, the request can't be sent.
                if (IsInOfflineMode)
                    break;
                yield return request.Perform(GetRequestTimeout(request), _requestsDebugMode);
            }
            bool dropsOthers = false;
            try
            {
                dropsOthers = !request.IsOver && EndUnanswered(request);
            }
            catch (Exception error)
            {
                // Normally, the player resumes the requests by reconnecting in the error dialog. After this exception, the dialog may be missing.
                Logger.LogError(nameof(GSManager), $"{request} could not be ended : {error}");
                _requestsPaused = false;
            }
            _requestsPool.Remove(request);
            request.Delete();
            if (!dropsOthers)
                continue;
            _requestsExecuter = null;
            StopAndClearRequestsPool();
            yield break;
        }
        _requestsExecuter = null;
    }

    /// <summary>Ends a request that got no result. Returns whether to drop the waiting requests as well.</summary>
    private bool EndUnanswered(IGSRequest request)
    {
        if (IsInOfflineMode)
        {
            Logger.LogWarning(nameof(GSManager), $"Executing request off-line : {request}");
            request.PerformOffline();
            return false;
        }
        Logger.LogError(nameof(GSManager), $"Request : {request} failed to execute {_retriesCount + 1} time(s) : Aborted !");
        _requestsPaused |= !request.FailsSilently;
        return request.GiveUp();
    }

    private IEnumerator WaitForBackend()
    {
        while (true)
        {
            yield return RoutineTools.CustomWhile(
                () => _requestsPaused,
                nameof(GSManager),
                "Waiting for requests executioner to be un-paused...",
                SecondsBetweenWarnings
            );
            if (IsInOfflineMode || (IsConnected && _link.IsAuthenticated))
                yield break;
            yield return null;
        }
    }
}
