namespace Zorvik.Network;

/// <summary>
/// Base class of the network services, which send requests to the game's servers. Creates the requests and stores them until they are destroyed.
/// </summary>
public class HttpRequestManager
{
    private readonly List<HttpRequest> _pendingRequests = [];

    public HttpClient? HttpClient { get; private set; }
    public INetworkManager? NetworkManager { get; private set; }
    public HttpErrorHandler? HttpErrorHandler { get; private set; }

    /// <summary>Requests that were created and not destroyed yet.</summary>
    public IReadOnlyList<HttpRequest> PendingRequests => _pendingRequests;

    public virtual void SetupRequestManager(INetworkManager? networkManager, HttpClient? httpClient, HttpErrorHandler? httpErrorHandler)
    {
        NetworkManager = networkManager;
        HttpClient = httpClient;
        HttpErrorHandler = httpErrorHandler;
    }

    /// <summary>Creates a request that is sent after the delay. Later requests in the queue wait as well.</summary>
    public virtual T CreateRequest<T>(TimeSpan? delay = null)
        where T : HttpRequest, new()
    {
        if (HttpClient == null)
            Logger.LogError(GetType().Name, "HttpClient is null. Did you forget to call SetupRequestManager.");
        if (HttpErrorHandler is null)
            Logger.LogError(GetType().Name, "HttpErrorHandler is null. Did you forget to call SetupRequestManager.");
        var request = new T
        {
            HttpClient = HttpClient,
            HttpErrorHandler = HttpErrorHandler,
            NetworkManager = NetworkManager,
            HttpRequestManager = this,
            LaunchDate = HttpClient.UtcNow + (delay ?? TimeSpan.Zero),
        };
        _pendingRequests.Add(request);
        return request;
    }

    public virtual void DestroyRequest(HttpRequest request)
    {
        if (!_pendingRequests.Remove(request))
            Logger.LogError(GetType().Name, "Cannot destroy a request which is not in pending list.");
    }
}
