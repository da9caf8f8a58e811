namespace Zorvik.Network;

/// <summary>A request in the queue, with its content.</summary>
public sealed record WaitingRequest(HttpRequest Request, string Url, WebForm? Form, Dictionary<string, string> Headers);

/// <summary>
/// Sends the game's requests one after the other. After a failure, an error handler may pause the queue until the player has decided how to continue.
/// </summary>
public abstract partial class HttpClient : NetworkSingleton<HttpClient>
{
    private static readonly DateTime _start = DateTime.UtcNow;

    private readonly HttpStats _httpStats = new();
    private Listeners<Action> _onRequestStart;
    private Listeners<Action<bool>> _onRequestComplete;
    private IHttpRequestErrorHandler? _errorHandler;
    private bool _isPaused;

    // Whether the client is paused until the player has decided about a failed request.
    private bool _hasPausedEngine;

    /// <summary>Raised when a request is sent. A handler is never added twice.</summary>
    public event Action OnRequestStart
    {
        add => _onRequestStart.Add(value);
        remove => _onRequestStart.Remove(value);
    }

    /// <summary>Raised when a request has succeeded (true) or failed (false). A handler is never added twice.</summary>
    public event Action<bool> OnRequestComplete
    {
        add => _onRequestComplete.Add(value);
        remove => _onRequestComplete.Remove(value);
    }

    /// <summary>UTC by the game's clock, so that setting the system's clock back delays no request.</summary>
    internal static DateTime UtcNow => _start.AddSeconds(Clock.RealTimeExact);

    public HttpStats HttpStats => _httpStats;

    /// <summary>The request that is being sent, or is held after a failure.</summary>
    public HttpRequest? PendingRequest { get; private set; }
    public LinkedList<WaitingRequest> WaitingRequests { get; } = [];

    /// <summary>Progress of the pending and the waiting requests together, 0 to 1.</summary>
    public float Progress { get; private set; }

    /// <summary>The timeouts of one attempt, in seconds.</summary>
    public float RequestTimeOutShort { get; set; } = 2f;
    public float RequestTimeOutNormal { get; set; } = 10f;
    public float RequestTimeOutLong { get; set; } = 20f;
    public bool ActiveTimeOut { get; set; } = true;

    /// <summary>Number of repetitions after a time-out.</summary>
    public int RequestRetryCount { get; set; }
    public float TimeBetweenRequestRetriesInSeconds { get; set; }

    public SigninState _State { get; set; }
    public string? AuthToken { get; set; } = "";
    public string? AuthSecret { get; set; } = "";
    public string? AuthLogin { get; set; } = "";

    /// <summary>The server's root, without a slash at its end.</summary>
    public string BaseEndPoint { get; set; } = "";

    /// <summary>Whether the game can continue without the server. Requests then aren't repeated after a time-out.</summary>
    public bool AllowOfflineMode { get; set; }
    public bool NetworkDebugMode { get; set; }
    public bool BreakOnError { get; set; }

    protected override void OnFrame()
    {
        Progress = ComputeProgress();
        _httpStats.Progress = Progress;
        if (PendingRequest is not null || _isPaused || WaitingRequests.First is not { Value: var next })
            return;
        if (UtcNow < next.Request.LaunchDate)
            return;
        WaitingRequests.RemoveFirst();
        if (CanSend(next.Request))
            _PerformRequest(next.Request, next.Url, next.Form, next.Headers);
        else
            CompleteWithError(next.Request, HttpStatus.Aborted);
    }

    protected override void OnDestroy()
    {
        StopSending();
        base.OnDestroy();
    }

    /// <summary>Pauses the client, or ends the pause. While paused, no waiting request starts.</summary>
    public void PauseEngine(bool paused)
    {
        _isPaused = paused;
        _hasPausedEngine &= paused;
    }

    public bool HasRequestsRunning() => PendingRequest is not null || WaitingRequests.Count > 0;

    /// <summary>Removes the waiting requests. They never complete: don't wait for them.</summary>
    public void ClearWaitingRequests() => WaitingRequests.Clear();

    public void _AddToRequestQueue(HttpRequest request, string url, WebForm? form, Dictionary<string, string> headers) =>
        WaitingRequests.AddLast(new WaitingRequest(request, url, form, headers));

    /// <summary>Sends the held request again from the start, and ends the pause.</summary>
    public void RestartPendingRequest()
    {
        if (!_isPaused)
        {
            Logger.LogError(GetType().Name, "The engine must be paused to restart a pending request.");
            return;
        }
        if (PendingRequest is not { } request)
        {
            Logger.LogError(GetType().Name, "There is no pending request to restart.");
            return;
        }
        StopSending();
        PauseEngine(false);
        request.Restart(HttpRequestState.Pending);
        _PerformRequest(request, request.Url, request.RequestForm, request.Headers);
    }

    /// <summary>Ends the pending request as a failure, and ends the pause. Does nothing if the client isn't paused.</summary>
    public void TerminatePendingRequest()
    {
        if (!_isPaused || PendingRequest is not { } request)
            return;
        // If no failure caused the pause, the request is still being sent and has no error yet.
        if (!_hasPausedEngine)
            request.RegisterError(HttpStatus.EventTerminated);
        StopSending();
        PauseEngine(false);
        request.OnComplete(HttpRequestState.Error, true);
    }

    /// <summary>Ends the requests that are waiting now. Requests that listeners add meanwhile are kept.</summary>
    public void _EndWaitingRequestsWithError()
    {
        var entries = new List<LinkedListNode<WaitingRequest>>(WaitingRequests.Count);
        for (LinkedListNode<WaitingRequest>? entry = WaitingRequests.First; entry is not null; entry = entry.Next)
            entries.Add(entry);
        foreach (LinkedListNode<WaitingRequest> entry in entries)
        {
            if (entry.List is null)
                continue;
            WaitingRequests.Remove(entry);
            CompleteWithError(entry.Value.Request, HttpStatus.EventTerminated);
        }
    }

    /// <summary>Connects the handler that decides about failed requests. There can be only one.</summary>
    public void ConnectErrorHandler(IHttpRequestErrorHandler? handler)
    {
        if (_errorHandler is not null && handler is not null && _errorHandler != handler)
        {
            Logger.LogError(
                GetType().Name,
                "Only one request error handler allowed. First disconnect the previous handler before connecting another."
            );
        }
        else
            _errorHandler = handler ?? _errorHandler;
    }

    public void DisconnectErrorHandler(IHttpRequestErrorHandler? handler)
    {
        if (_errorHandler is not null && _errorHandler != handler)
            Logger.LogError(GetType().Name, "You cannot disconnect a non connected error handler.");
        else
            _errorHandler = null;
    }

    /// <summary>Returns the timeout of one attempt in seconds.</summary>
    public float GetRequestTimeOut(HttpRequest request) =>
        request.TimeOut switch
        {
            HttpTimeOut.Short => RequestTimeOutShort,
            HttpTimeOut.Normal => RequestTimeOutNormal,
            _ => RequestTimeOutLong,
        };

    public string GetStatsAsString() => _httpStats.ToString();

    public List<HttpRequestStats> GetIndividualStats() => _httpStats.RequestStats;

    private float ComputeProgress()
    {
        int count = WaitingRequests.Count + (PendingRequest is null ? 0 : 1);
        return count == 0 ? 1f : (PendingRequest?.GlobalProgress ?? 0f) / count;
    }

    private static bool CanSend(HttpRequest request)
    {
        try
        {
            return request.RequestEmitter is not { } emitter || emitter.CanPerformRequest(request);
        }
        catch (Exception error)
        {
            Log.Exception(error);
            return false;
        }
    }

    /// <summary>Ends a request that was never sent.</summary>
    private static void CompleteWithError(HttpRequest request, HttpStatus reason)
    {
        request.Response.SetError((uint)reason, $"{request} : {request.MessageOf((uint)reason)}");
        request.OnComplete(HttpRequestState.Error, false);
    }
}
