using System.Collections;
using Network;
using Zorvik.Common.Player;
using Zorvik.Network;

namespace Zorvik.GameManagement;

/// <summary>How this version of the game compares with the one that the servers require.</summary>
public enum ClientVersionStatus
{
    UnChecked = 0,
    CheckFail = 1,
    UpToDate = 2,
    NewVersionOnServer = 3,

    /// <summary>The first launch of this version.</summary>
    NewVersionOnClient = 4,
}

/// <summary>Stores the data about the game's servers, and regularly checks the internet connection.</summary>
public class IServerInfoGameContext(GameManager gameManager) : IGameContext(gameManager)
{
    public const string DEFAULT_SERVER_PLAYER_PREFS_KEY = "DefaultNetworkServer";

    private const double SecondsPerMinute = 60.0;

    private bool _internetConnectionTestRunning;
    private double _lastInternetConnectionTimeInSeconds = Clock.RealTimeExact;

    public ServerRootState ServerRootState { get; set; } = DataAsset.Create<ServerRootState>();

    /// <summary>The server settings. They ship with the game, and are updated with the server's values.</summary>
    public ServerSettings? ServerSettings { get; set; }

    public ClientVersionStatus ClientVersionStatus { get; set; }
    public bool LastInternetConnectionResult { get; set; } = true;

    public override void OnCreate()
    {
        if (GameManager.GetGameContext<IInitializerGameContext>() is { } initializer)
            initializer.ConnectionHandler += OnConnection;
        if (INetworkManager.HasInstance && INetworkManager.Instance.NetworkDebugMode)
            Logger.Log(Device.ProductName, $"Starting game on {Device.Model} with build number : {ServerSettings?.BuildVersion}");
    }

    public override void OnUpdate()
    {
        if (
            _internetConnectionTestRunning
            || !INetworkManager.HasInstance
            || !INetworkManager.Instance.TestInternetConnection
            || DunvikDebugManager.Instance.DebugSettings.ForceOfflineMode
        )
            return;
        double interval = INetworkManager.Instance.InternetConnectionTestIntervalInMinutes * SecondsPerMinute;
        if (Clock.RealTimeExact - _lastInternetConnectionTimeInSeconds > interval)
            StartInternetConnectionTest();
    }

    public void StartInternetConnectionTest()
    {
        if (_internetConnectionTestRunning)
            return;
        _internetConnectionTestRunning = true;
        if (INetworkManager.Instance is KivoNetworkManager network)
            RoutineManager.Start(network.TestInternetRoutine(ConnectionTestHandler));
        else
            RequestHelper.Instance.PerformPingRequest(ConnectionTestHandler);
    }

    /// <summary>Determines which set of servers to use.</summary>
    public virtual IEnumerator DetermineTargetServerOperation()
    {
        SetNetworkProfile(defaultServer: true, saveInPref: true);
        yield break;
    }

    public virtual void SetNetworkProfile(bool defaultServer, bool saveInPref)
    {
        if (saveInPref)
            StoredPrefsHelper.SetBool(DEFAULT_SERVER_PLAYER_PREFS_KEY, defaultServer);
    }

    /// <summary>Requests the server settings. `ClientVersionStatus` changes when the answer has arrived.</summary>
    public void PerformGetServerSettings()
    {
        ClientVersionStatus = ClientVersionStatus.UnChecked;
        if (ServerSettings != null)
        {
            RequestHelper.Instance.PerformGetServerSettings(DataAsset.Create<ServerSettings>(), OnServerSettingsResponse);
            return;
        }
        Logger.LogError(
            GetType().Name,
            "Cannot get server version with a null ServerInfo. Please Affect a ServerInfo to the Game Manager."
        );
        ClientVersionStatus = ClientVersionStatus.CheckFail;
    }

    public void PerformGetServerRootState(bool updateServerUrl, Action<bool, ServerRootState?>? callback)
    {
        string version = ServerSettings?.ClientVersion ?? "";
        if (updateServerUrl)
            RequestHelper.Instance.PerformGetServerUrl(version, ServerRootState, callback);
        else
            RequestHelper.Instance.PerformGetServerState(version, ServerRootState, callback);
    }

    public void PerformGetMultiplayerServerRootState(Action<bool, ServerRootState?>? callback) =>
        RequestHelper.Instance.PerformGetMultiplayerServerState(ServerSettings?.ClientVersion ?? "", ServerRootState, callback);

    private void ConnectionTestHandler(bool isSuccess)
    {
        LastInternetConnectionResult = isSuccess;
        _internetConnectionTestRunning = false;
        _lastInternetConnectionTimeInSeconds = Clock.RealTimeExact;
    }

    private void OnConnection(IPlayerProfile? player, bool isSigned) => ConnectionTestHandler(player?.IsSigned() ?? false);

    private void OnServerSettingsResponse(ServerSettings settings, bool isSuccess)
    {
        if (!isSuccess || ServerSettings is not { } current)
        {
            ClientVersionStatus = ClientVersionStatus.CheckFail;
            SetClock(ZorvikTime.UtcNow);
            return;
        }
        if (settings.ClientVersion != current.ClientVersion)
        {
            ClientVersionStatus = ClientVersionStatus.NewVersionOnServer;
            Logger.LogError(
                GetType().Name,
                $"You must update your client. \nYour version : {current.ClientVersion}. \nCurrent version : {settings.ClientVersion}"
            );
        }
        else if (!ReferenceEquals(settings, current))
            current.Clone(settings);
        SetClock(settings.ReferenceUtcTime);
        CheckLocalClientVersion(current);
    }

    private static void SetClock(DateTime time)
    {
        if (ZorvikTime.HasInstance)
            ZorvikTime.Instance._InitializeReference(time);
    }

    /// <summary>Compares the version with the version of the previous launch.</summary>
    private void CheckLocalClientVersion(ServerSettings current)
    {
        if (ClientVersionStatus != ClientVersionStatus.UnChecked)
            return;
        ServerSettings previous = DataAsset.Create<ServerSettings>();
        previous.GetFromStoredPrefs();
        ClientVersionStatus =
            ServerSettings.IsInStoredPrefs() && previous.ClientVersion == current.ClientVersion
                ? ClientVersionStatus.UpToDate
                : ClientVersionStatus.NewVersionOnClient;
        current.SaveToStoredPrefs();
    }
}
