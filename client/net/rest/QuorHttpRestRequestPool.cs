using Zorvik.Network;

namespace Network;

/// <summary>Sends several requests as one. The members of the pool share the response.</summary>
public class QuorHttpRestRequestPool : QuorHttpRestRequest
{
    private const int _maxRequestCount = 10;

    private readonly List<QuorHttpRestRequest> _requests = [];
    private bool _cancelled;

    public QuorHttpRestRequestPool()
        : base(ReadState.Write, Security.All, HttpTimeOut.Long) { }

    /// <summary>Called before the members are notified. The argument is true if the pool succeeded.</summary>
    public Action<bool>? OnRequestPoolOver { get; set; }

    protected bool IsCancelled => _cancelled;

    /// <summary>Adds a request. If the pool is full, returns false and doesn't send the request.</summary>
    public bool AddRequest(QuorHttpRestRequest request)
    {
        if (_requests.Count >= _maxRequestCount)
        {
            Logger.LogWarning(
                GetType().Name,
                $"You can't pool more than {_maxRequestCount} requests in a single pool. "
                    + $"Your last requests will be ignored : {request.GetType().Name}"
            );
            return false;
        }
        request.IsPooled = true;
        _requests.Add(request);
        return true;
    }

    /// <summary>Sends the members. An empty pool succeeds immediately, without calling its callback.</summary>
    public virtual bool PerformPool()
    {
        if (_cancelled)
        {
            Logger.LogError(GetType().Name, "Cannot perform a cancelled pool.");
            return false;
        }
        if (_requests.Count == 0)
            return true;
        _baseEndPoint = ClientRoot;
        _endPoint = QuorServer.EndPoints.PoolEndPoint;
        return Perform(null);
    }

    /// <summary>Cancels a pool that wasn't sent. Its members never complete.</summary>
    public void CancelPool()
    {
        if (State == HttpRequestState.Aborted)
            return;
        if (State != HttpRequestState.None)
        {
            Logger.LogError(GetType().Name, "You cannot cancel a pool which has been perform already");
            return;
        }
        SetState(HttpRequestState.Aborted);
        Release();
        _cancelled = true;
    }

    /// <summary>Signs each request separately, and packs all requests into one field.</summary>
    public override void PreBuildRequest()
    {
        var entries = new JSONArray();
        foreach (QuorHttpRestRequest request in _requests)
        {
            var headers = request.BuildHeaders(request.BuildRequestForm()).Select(header => new JSONClass { [header.Key] = header.Value });
            var fields = request.Fields.Select(field => new JSONClass { [field.Key] = ParseOrKeepText(field.Value) });
            entries.Add(
                new JSONClass
                {
                    [QuorServer.Parameters.Headers.Value] = new JSONArray(headers),
                    [QuorServer.Parameters.Fields.Value] = new JSONArray(fields),
                    [QuorServer.Parameters.Url.Value] = request.EndPoint,
                }
            );
        }
        AddField(QuorServer.Parameters.Queue.Value, new JSONClass { [QuorServer.Parameters.Requests.Value] = entries });
    }

    public override void OnHttpUploadProgress(HttpRequest request, float progress) { }

    public override void OnHttpDownloadProgress(HttpRequest request, float progress) { }

    /// <summary>Passes the response to the members. An exception in one callback doesn't stop the others.</summary>
    public override void _OnHttpComplete(HttpResponse httpResponse, bool httpSuccess)
    {
        Utils.InvokeEach(OnRequestPoolOver, listener => listener(httpSuccess));
        foreach (QuorHttpRestRequest request in _requests)
            Utils.InvokeEach<Action<HttpResponse, bool>>(request._OnHttpComplete, complete => complete(httpResponse, httpSuccess));
        Release();
    }

    private static JSONNode? ParseOrKeepText(string value) => JSONNode.Parse(value) is { } json and (JSONClass or JSONArray) ? json : value;

    /// <summary>Removes the pool from the manager that created it, if any.</summary>
    private void Release() => (NetworkManager as QuorNetworkManager)?.DestroyRequestPool(this);
}
