using Zorvik.Network;

namespace Network;

/// <summary>The network manager of the game's services. It can switch from the default servers to a second set, but not back.</summary>
public class QuorNetworkManager : INetworkManager
{
    internal const string LocalServerUrl = "http://127.0.0.1:8888";

    /// <summary>Names of the known servers, in the order of <see cref="ServerUrls"/>.</summary>
    public static readonly IReadOnlyList<string> ServerNames =
    [
        "DEVELOPMENT : services.kivo.invalid",
        "WORK : work.kivo.invalid",
        "MOBILE RELEASE : mobile.kivo.invalid",
        "MOBILE WORK : mobile-work.kivo.invalid",
        "SET-TOP RELEASE : tv.kivo.invalid",
        "CONSOLE WORK : console-work.kivo.invalid",
        "127.0.0.1:8888",
        "CHINESE LIVE SERVER",
        "Custom",
    ];

    public static readonly IReadOnlyList<string> ServerUrls =
    [
        ServiceAddress.Root,
        "https://work.kivo.invalid",
        "https://mobile.kivo.invalid",
        "https://mobile-work.kivo.invalid",
        "https://tv.kivo.invalid",
        "https://console-work.kivo.invalid",
        LocalServerUrl,
        "https://cn.kivo.invalid",
        "",
    ];

    [Authored]
    internal NetworkServiceType _networkServicesTypes;

    [Authored]
    internal QuorNetworkServerProfile _defaultServerProfile = new() { Name = "Default" };

    [Authored]
    internal QuorNetworkServerProfile _fallbackServerProfile = new() { Name = "Fallback (China)" };

    [Authored]
    internal bool _defaultProfileSelected = true;

    [Authored]
    internal QuorHttpRestRequest.ReadState _clientReadState = QuorHttpRestRequest.ReadState.Read | QuorHttpRestRequest.ReadState.Write;

    private QuorNetworkServerProfile? _currentServerProfile;

    public QuorNetworkServerProfile DefaultServerProfile
    {
        get => _defaultServerProfile;
        set => _defaultServerProfile = value;
    }

    public QuorNetworkServerProfile FallbackServerProfile
    {
        get => _fallbackServerProfile;
        set => _fallbackServerProfile = value;
    }

    public QuorNetworkServerProfile _CurrentServerProfile => _currentServerProfile ?? _InstantiateServerProfile();

    public bool DefaultProfileSelected
    {
        get => _defaultProfileSelected;
        set => _defaultProfileSelected = value;
    }

    /// <summary>Whether requests may read the server's data, change it, or both. Applied when the client is set up.</summary>
    public QuorHttpRestRequest.ReadState ClientReadState
    {
        get => _clientReadState;
        set => _clientReadState = value;
    }

    /// <summary>The root of the REST server in use.</summary>
    public string QuorDefaultRestApiUrl
    {
        get => _CurrentServerProfile.QuorDefaultRestApiUrl;
        set
        {
            _CurrentServerProfile.QuorDefaultRestApiUrl = value;
            UpdateClientEndPoint();
        }
    }

    public override string RootServerApiUrl => _CurrentServerProfile.RootServerApiUrl;

    public override bool AllowOfflineMode =>
        DunvikDebugManager.Instance.DebugSettings is { } debug && (debug.AllowOfflineMode || debug.ForceOfflineMode);

    public bool IsSelectedProfileDefault() => _defaultProfileSelected;

    /// <summary>Chooses the set of servers.</summary>
    /// <param name="defaultProfile">False switches to the second set permanently. True keeps the current set.</param>
    public void SetNetworkServerProfile(bool defaultProfile)
    {
        _defaultProfileSelected &= defaultProfile;
        _InstantiateServerProfile();
        if (NetworkDebugMode)
            Logger.Log(GetType().Name, $"Set network server profile {_CurrentServerProfile.Name}");
    }

    public override string GetCurrentServerName()
    {
        string url = QuorDefaultRestApiUrl;
        for (int i = 0; i < ServerUrls.Count; i++)
            if (ServerUrls[i] == url)
                return ServerNames[i];
        return url;
    }

    /// <summary>Creates a pool of requests.</summary>
    /// <param name="requestEmitter">Can cancel the pool just before the client sends it.</param>
    public virtual QuorHttpRestRequestPool? CreateRequestPool(IHttpRequestEmitter? requestEmitter)
    {
        if (NetworkServices.Count == 0)
        {
            Logger.LogWarning(GetType().Name, "You need at least one NetworkService to create a request pool.");
            return null;
        }
        var pool = NetworkServices[0].CreateRequest<QuorHttpRestRequestPool>();
        pool.RequestEmitter = requestEmitter;
        return pool;
    }

    public virtual void DestroyRequestPool(QuorHttpRestRequestPool requestPool)
    {
        if (NetworkServices.Count == 0)
            Logger.LogWarning(GetType().Name, "You need at least one NetworkService to destroy a request pool.");
        else
            NetworkServices[0].DestroyRequest(requestPool);
    }

    protected override void CreateErrorHandler()
    {
        HttpErrorHandler = new QuorHttpErrorHandler();
        if (ErrorListFile != null)
            HttpErrorHandler.LoadErrors(ErrorListFile);
    }

    protected override void CreateHttpClient()
    {
        if (QuorHttpClient.SetUp(this) is not { } client)
            return;
        HttpClient = client;
        client.BaseEndPoint = QuorDefaultRestApiUrl;
        client.ClientReadState = _clientReadState;
    }

    protected override void CreateServices()
    {
        foreach (NetworkServiceType type in NetworkServiceTypes.List(_networkServicesTypes))
            CreateService(type);
    }

    /// <summary>Creates the service for a flag.</summary>
    protected virtual void CreateService(NetworkServiceType type) => NetworkServiceTypes.Create(this, type);

    private QuorNetworkServerProfile _InstantiateServerProfile()
    {
        _currentServerProfile = _defaultProfileSelected ? _defaultServerProfile : _fallbackServerProfile;
        UpdateClientEndPoint();
        return _currentServerProfile;
    }

    private void UpdateClientEndPoint()
    {
        if (HttpClient != null)
            HttpClient.BaseEndPoint = QuorDefaultRestApiUrl;
    }
}
