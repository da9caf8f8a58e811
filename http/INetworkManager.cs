namespace Zorvik.Network;

/// <summary>Sets up the network, and provides its services to the whole game.</summary>
public abstract partial class INetworkManager : Component
{
    /// <summary>Format of dates to and from the servers.</summary>
    public const string DateFormat = "dd-MM-yyyy HH:mm:ss.fff";

    /// <summary>Format of the time stamps in signed requests.</summary>
    public const string StampFormat = "dd-MM-yyyy HH:mm:ss";

    private static INetworkManager? _instance;

    /// <summary>The network manager, or null if no scene contains one.</summary>
    public static INetworkManager Instance
    {
        get
        {
            if (_instance != null)
                return _instance;
            _instance = Scenes.FindComponent<INetworkManager>();
            if (_instance == null)
                Log.Error($"An instance of \"{nameof(INetworkManager)}\" is needed in the scene, but there is none.");
            return _instance!;
        }
    }

    /// <summary>Whether a manager is registered. Never searches for one.</summary>
    public static bool HasInstance => _instance != null;

    public static string CurrentServerName => Instance.GetCurrentServerName();

    public List<HttpRequestManager> NetworkServices { get; set; } = [];
    public HttpErrorHandler? HttpErrorHandler { get; set; }
    public HttpClient? HttpClient { get; set; }

    /// <summary>Whether services may work without their server. Not all of them can.</summary>
    public virtual bool AllowOfflineMode => false;

    /// <summary>Whether the server in use is the one that all players use.</summary>
    public virtual bool IsRealLive => false;

    /// <summary>Address of the root server, which tells each version of the game which server to use.</summary>
    public abstract string RootServerApiUrl { get; }

    public static T? GetNetworkService<T>()
        where T : HttpRequestManager
    {
        return Instance.GetService<T>();
    }

    protected override void OnWake() => InitializeManager();

    protected override void OnDestroy()
    {
        if (ReferenceEquals(_instance, this))
            _instance = null;
    }

    protected virtual void InitializeManager()
    {
        if (_instance != null && !ReferenceEquals(_instance, this))
        {
            // A second manager would generate a new secret for the shared HTTP client. The server would then reject the player's requests.
            Log.Warning($"Singleton \"{nameof(INetworkManager)}\" already present");
            DestroyNow(this);
            return;
        }
        _instance = this;
        CreateErrorHandler();
        CreateHttpClient();
        if (HttpClient != null)
            ConfigureClient(HttpClient);
        CreateServices();
    }

    /// <summary>Returns the service of exactly this type, or null.</summary>
    public virtual T? GetService<T>()
        where T : HttpRequestManager
    {
        return (T?)NetworkServices.Find(service => service.GetType() == typeof(T));
    }

    public virtual void CreateService<T>()
        where T : HttpRequestManager, new()
    {
        var service = new T();
        service.SetupRequestManager(this, HttpClient, HttpErrorHandler);
        NetworkServices.Add(service);
    }

    protected abstract void CreateServices();

    protected abstract void CreateErrorHandler();

    protected abstract void CreateHttpClient();

    /// <summary>Returns the display name of the server in use.</summary>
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
