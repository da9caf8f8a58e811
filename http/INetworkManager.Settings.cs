namespace Zorvik.Network;

// Settings from the content. Changes of timeouts and retries are passed to the client.
public abstract partial class INetworkManager
{
    [Authored]
    internal string _uniqueIdServerApiUrl = ServiceAddress.Root;

    [Authored]
    internal bool _saveLogFile; // Has no effect.

    [Authored]
    internal bool _networkDebugMode;

    [Authored]
    internal bool _breakOnError = true;

    [Authored]
    internal bool _gzipCompress;

    [Authored]
    internal bool _useRequestsPool;

    [Authored]
    internal bool _useRootServer;

    [Authored]
    internal bool _ignoreServerState;

    [Authored]
    internal bool _testInternetConnection = true;

    [Authored]
    internal float _internetConnectionTestIntervalInMinutes = 5f;

    [Authored]
    internal string _internetConnectionTestTarget = "https://www.example.com";

    [Authored]
    internal TextAsset? _errorListFile;

    [Authored]
    internal bool _newIdentity;

    [Authored]
    internal bool _stealIdentity;

    [Authored]
    internal string _stolenIdentity = "";

    [Authored]
    internal string _userAccountToken = "";

    [Authored]
    internal float _requestTimeOutShort = 5f;

    [Authored]
    internal float _requestTimeOutNormal = 10f;

    [Authored]
    internal float _requestTimeOutLong = 20f;

    [Authored]
    internal int _requestRetryCount;

    [Authored]
    internal float _timeBetweenRequestRetriesInSeconds;

    /// <summary>The server that assigns IDs to new game data files.</summary>
    public string UniqueIdServerApiUrl => _uniqueIdServerApiUrl;
    public bool SaveLogFile => _saveLogFile;

    /// <summary>Identifies the player to external services. Empty if there are none.</summary>
    public string UserAccountToken => _userAccountToken;

    /// <summary>Whether failed requests are shown to the player.</summary>
    public bool BreakOnError => _breakOnError;

    /// <summary>Whether requests are compressed.</summary>
    public bool GzipCompress => _gzipCompress;

    /// <summary>Whether requests can be sent together in a pool.</summary>
    public bool UseRequestsPool => _useRequestsPool;

    /// <summary>Whether the game first asks the root server which server to use.</summary>
    public bool UseRootServer => _useRootServer;
    public bool IgnoreServerState => _ignoreServerState;
    public bool TestInternetConnection => _testInternetConnection;
    public float InternetConnectionTestIntervalInMinutes => _internetConnectionTestIntervalInMinutes;
    public string InternetConnectionTestTarget => _internetConnectionTestTarget;

    /// <summary>The table of error codes and their messages.</summary>
    public TextAsset? ErrorListFile => _errorListFile;

    /// <summary>Whether each login creates a new player. For developers' builds only.</summary>
    public bool NewIdentity => _newIdentity && Device.IsDebugBuild;

    /// <summary>Whether the game logs in as <see cref="StolenIdentity"/>. For developers' builds only.</summary>
    public bool StealIdentity
    {
        get => _stealIdentity && Device.IsDebugBuild;
        set => _stealIdentity = value;
    }

    public string StolenIdentity
    {
        get => _stolenIdentity;
        set => _stolenIdentity = value;
    }

    /// <summary>Whether requests are logged in detail. Also true while the game runs and writes log files.</summary>
    public bool NetworkDebugMode
    {
        get => _networkDebugMode || (GameLoop.IsRunning && Logger.EnableFileLog);
        set
        {
            _networkDebugMode = value;
            if (HttpClient != null)
                HttpClient.NetworkDebugMode = NetworkDebugMode;
        }
    }

    /// <summary>Seconds.</summary>
    public float RequestTimeOutShort
    {
        get => _requestTimeOutShort;
        set
        {
            _requestTimeOutShort = value;
            if (HttpClient != null)
                HttpClient.RequestTimeOutShort = value;
        }
    }

    public float RequestTimeOutNormal
    {
        get => _requestTimeOutNormal;
        set
        {
            _requestTimeOutNormal = value;
            if (HttpClient != null)
                HttpClient.RequestTimeOutNormal = value;
        }
    }

    public float RequestTimeOutLong
    {
        get => _requestTimeOutLong;
        set
        {
            _requestTimeOutLong = value;
            if (HttpClient != null)
                HttpClient.RequestTimeOutLong = value;
        }
    }

    public int RequestRetryCount
    {
        get => _requestRetryCount;
        set
        {
            _requestRetryCount = value;
            if (HttpClient != null)
                HttpClient.RequestRetryCount = value;
        }
    }

    public float TimeBetweenRequestRetriesInSeconds
    {
        get => _timeBetweenRequestRetriesInSeconds;
        set
        {
            _timeBetweenRequestRetriesInSeconds = value;
            if (HttpClient != null)
                HttpClient.TimeBetweenRequestRetriesInSeconds = value;
        }
    }

    public float GetRequestTimeOut(HttpRequest request) =>
        request.TimeOut switch
        {
            HttpTimeOut.Short => _requestTimeOutShort,
            HttpTimeOut.Normal => _requestTimeOutNormal,
            _ => _requestTimeOutLong,
        };
}
