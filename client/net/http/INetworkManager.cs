namespace Zorvik.Network;

/// <summary>
/// Sets up the network when its scene wakes: error table, client, services. One serves the whole game, and every subsystem finds
/// its service here.
/// </summary>
public abstract partial class INetworkManager : Component
{
    /// <summary>Dates to and from the servers.</summary>
    public const string DateFormat = "dd-MM-yyyy HH:mm:ss.fff";

    /// <summary>Time stamps of signed requests.</summary>
    public const string StampFormat = "dd-MM-yyyy HH:mm:ss";

    private static INetworkManager? _instance;

    /// <summary>The manager, searched for if need be. Null, with an error logged, when content forgot it.</summary>
    public static INetworkManager Instance
    {
        get
        {
            if (_instance != null) return _instance;
            _instance = Scenes.FindComponent<INetworkManager>();
            if (_instance == null) Log.Error($"An instance of \"{nameof(INetworkManager)}\" is needed in the scene, but there is none.");
            return _instance!;
        }
    }

    /// <summary>Whether one has registered; never searches.</summary>
    public static bool HasInstance => _instance != null;

    public static string CurrentServerName => Instance.GetCurrentServerName();

    public List<HttpRequestManager> NetworkServices { get; set; } = [];
    public HttpErrorHandler? HttpErrorHandler { get; set; }
    public HttpClient? HttpClient { get; set; }

    /// <summary>Services do without their server where they can.</summary>
    public virtual bool AllowOfflineMode => false;

    /// <summary>Whether the server in use is the one that all players use.</summary>
    public virtual bool IsRealLive => false;

    /// <summary>The server that tells which server to use.</summary>
    public abstract string RootServerApiUrl { get; }

    public static T? GetNetworkService<T>() where T : HttpRequestManager => Instance.GetService<T>();

    protected override void OnWake() => InitializeManager();

    protected override void OnDestroy()
    {
        if (ReferenceEquals(_instance, this)) _instance = null;
    }

    protected virtual void InitializeManager()
    {
        if (_instance != null && !ReferenceEquals(_instance, this))
        {
            // Going on would give the client that both share another secret.
            Log.Warning($"Singleton \"{nameof(INetworkManager)}\" already present");
            DestroyNow(this);
            return;
        }
        _instance = this;
        CreateErrorHandler();
        CreateHttpClient();
        if (HttpClient != null) ConfigureClient(HttpClient);
        CreateServices();
    }

    /// <summary>The service of exactly this type, or none.</summary>
    public virtual T? GetService<T>() where T : HttpRequestManager => (T?)NetworkServices.Find(service => service.GetType() == typeof(T));

    public virtual void CreateService<T>() where T : HttpRequestManager, new()
    {
        var service = new T();
        service.SetupRequestManager(this, HttpClient, HttpErrorHandler);
        NetworkServices.Add(service);
    }

    protected abstract void CreateServices();

    protected abstract void CreateErrorHandler();

    protected abstract void CreateHttpClient();

    /// <summary>What to call the server in use.</summary>
    public abstract string GetCurrentServerName();

    public bool HasRequestsRunning() => HttpClient != null && HttpClient.HasRequestsRunning();

    private void ConfigureClient(HttpClient client)
    {
        client.RequestTimeOutShort = _requestTimeOutShort;
        client.RequestTimeOutNormal = _requestTimeOutNormal;
        client.RequestTimeOutLong = _requestTimeOutLong;
        client.RequestRetryCount = _requestRetryCount;
        client.TimeBetweenRequestRetriesInSeconds = _timeBetweenRequestRetriesInSeconds;
    }
}
