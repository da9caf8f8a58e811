/*
 * Picks the backend server from the root server's list and decides whether the player may use it.
 * GetAndApplyServerRoutine downloads the list, selects a server by client version or falls back to
 * the default one, remembers its index, and then lets CheckServer judge its state and version.
 * Refusals are raised in the game's error context, and the outcome goes to the callback. Stored
 * preferences can replace the built-in root and ping addresses, subject to the checks in
 * FindOverridingAddress. The Create methods set up the error handler, the HTTP client and the REST
 * services.
 */
using System.Collections;
using Network;
using Zorvik.DownloadableData;
using Zorvik.GameManagement;
using Zorvik.Kivo.Tools;
using static Zorvik.GameManagement.IServerInfoGameContext;
using static Zorvik.Network.NetworkError;

namespace Zorvik.Network;

/// <summary>Chooses the game's backend server, and checks whether it accepts players.</summary>
public sealed class KivoNetworkManager : INetworkManager
{
    private const string ServerNotChosen = "The backend's default server (none is chosen yet)";

    /// <summary>
    /// The REST services that the game uses in addition to the backend. Those for the world map aren't used until the player opens the map.
    /// </summary>
    [Authored]
    internal NetworkServiceType _networkServicesTypes = NetworkServiceType.FileManagerService | NetworkServiceTypes.Career;

    [Authored]
    internal string _rootServerAddress = ServiceAddress.Root;

    [Authored]
    internal GSRootServerSettings _rootServerSettings = null!;

    /// <summary>Index of the default server in the list of servers.</summary>
    [Authored]
    internal int _defaultServer;

    /// <summary>
    /// Index into the server list, or -1 until GetAndApplyServerRoutine has chosen a server. Until
    /// then, CurrentServer is null, IsRealLive is false and the name is a placeholder.
    /// </summary>
    private int _currentServer = -1;

    public override bool IsRealLive => CurrentServer?.IsRealLiveServer ?? false;
    public override string RootServerApiUrl => _rootServerAddress;
    public GSRootServerSettings RootServerSettings => _rootServerSettings;

    /// <summary>Whether the game may run without servers, which developers can allow.</summary>
    public override bool AllowOfflineMode =>
        DunvikDebugManager.Instance.DebugSettings is { } debug && (debug.AllowOfflineMode || debug.ForceOfflineMode);

    /// <summary>
    /// The range check turns an index outside the list into null, so callers need to handle just
    /// that one case.
    /// </summary>
    private BackendServerSettings? CurrentServer =>
        _currentServer >= 0 && _currentServer < _rootServerSettings.ServersSettings.Length
            ? _rootServerSettings.ServersSettings[_currentServer]
            : null;

    public override string GetCurrentServerName() => CurrentServer?.Name ?? ServerNotChosen;

    /// <param name="callback">Gets whether the servers could be reached and accept players.</param>
    public void GetAndApplyServer(ServerSettings serverSettings, Action<ServerSettings, bool>? callback, bool startServerConnection) =>
        StartRoutine(GetAndApplyServerRoutine(serverSettings, callback, startServerConnection));

    /// <summary>Reports whether the internet can be reached.</summary>
    public IEnumerator TestInternetRoutine(Action<bool> callback)
    {
        WebTransfer test = WebTransfer.Get(
            FindOverridingAddress(KivoConstants.OVERRIDDEN_PING_ADDRESS) ?? InternetConnectionTestTarget,
            mostBytes: MaxResponseSizes.Default
        );
        // Returns when the transfer ends or the timeout strikes, so an unresponsive network can't
        // hold up the callback forever.
        yield return TransferTimeout.WaitWithTimeout(test);
        if (test.Error.Length > 0)
            Logger.LogWarning(nameof(KivoNetworkManager), "Internet not reachable: " + test.Error);
        else
            Logger.Log(nameof(KivoNetworkManager), "Internet reached.");
        callback(test.Error.Length == 0);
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
        client.BaseEndPoint = ServiceAddress.Root;
    }

    protected override void CreateServices()
    {
        foreach (NetworkServiceType type in NetworkServiceTypes.List(_networkServicesTypes))
            NetworkServiceTypes.Create(this, type);
    }

    /// <summary>
    /// Returns the downloaded address that replaces a built-in one, or null. Only secure addresses of the game's own hosts are accepted.
    /// </summary>
    private string? FindOverridingAddress(string key)
    {
        // A missing and an empty entry both mean that there is no replacement, which isn't worth a
        // warning.
        if (!StoredPrefsHelper.TryGetString(key, out string address) || address.Length == 0)
            return null;
        // The built-in root address defines which hosts count as the game's own, for replacements
        // of the ping address too.
        string host = new Uri(RootServerApiUrl).Host;
        // The address must be absolute and use HTTPS. The trailing slash is removed because
        // callers append a slash and a file name.
        if (Uri.TryCreate(address, UriKind.Absolute, out Uri? uri) && uri.Scheme == Uri.UriSchemeHttps && IsOwn(uri.Host))
            return address.TrimEnd('/');
        Logger.LogWarning(nameof(KivoNetworkManager), $"The address under {key} doesn't belong to the game : the built-in one is used");
        return null;

        // The dot before the host matters: for a host h, both h and x.h match, but xh, which
        // merely ends with the same letters, doesn't.
        bool IsOwn(string other) => other == host || other.EndsWith("." + host, StringComparison.OrdinalIgnoreCase);
    }

    private IEnumerator GetAndApplyServerRoutine(
        ServerSettings serverSettings,
        Action<ServerSettings, bool>? callback,
        bool startServerConnection
    )
    {
        // Starts as true when no root server is used, which skips both downloads and leaves the
        // authored server data in force.
        bool isDownloaded = !UseRootServer;
        if (UseRootServer && FindOverridingAddress(KivoConstants.OVERRIDDEN_ROOT_SERVER_ADDRESS) is { } address)
            yield return _rootServerSettings.DownloadFromRootServer(address, isSuccess => isDownloaded = isSuccess);
        // Runs when there is no replacement address or its download failed, so a bad replacement
        // doesn't cut the game off from the built-in root server.
        if (!isDownloaded)
            yield return _rootServerSettings.DownloadFromRootServer(RootServerApiUrl, isSuccess => isDownloaded = isSuccess);
        if (!isDownloaded)
            Logger.LogError(nameof(KivoNetworkManager), "Failed to download root server settings.");

        // Null if the root server isn't used, the download failed, or no server accepts this
        // client version. All three cases lead to the default server.
        BackendServerSettings? server =
            UseRootServer && isDownloaded ? _rootServerSettings.GetServerSettingsToUse(serverSettings.ClientVersion) : null;
        BackendServerSettings[] servers = _rootServerSettings.ServersSettings;
        if (server is null)
        {
            Logger.Log(nameof(KivoNetworkManager), "No server settings assigned yet : the default ones are used");
            server = servers[_defaultServer];
        }
        // The array is a copy, but it has the same order and objects as the list, so the index
        // also fits CurrentServer.
        _currentServer = Array.IndexOf(servers, server);

        // CheckServer comes last because it notifies the player. It is reached only with freshly
        // applied root data and when the state isn't to be ignored.
        bool isValid = !UseRootServer || !isDownloaded || IgnoreServerState || CheckServer(server, serverSettings.ClientVersion);
        if (startServerConnection && isValid)
            GSManager.Instance.StartBackend(server);
        // A failed download reports false even though isValid is true. In that case the default
        // server is still started if a connection was requested.
        callback.Alive?.Invoke(serverSettings, isDownloaded && isValid);
    }

    /// <summary>Returns whether the server is open and accepts this version of the game. Otherwise, notifies the player.</summary>
    private static bool CheckServer(BackendServerSettings server, string clientVersion)
    {
        IServerInfoGameContext info = GameManager.Instance.GetGameContext<IServerInfoGameContext>()!;
        // Published before the checks, so that the context has the current state whatever the
        // outcome.
        info.ServerRootState.State = server.State;
        if (server.State == ServerRootState.ServerState.Maintenance)
            return RaiseError(NetworkErrorType.ServerMaintenance);
        if (server.State == ServerRootState.ServerState.Down)
            return RaiseError(NetworkErrorType.ServerDown);

        var own = new ClientVersion();
        if (!own.SetFromString(clientVersion))
        {
            Logger.LogError(nameof(KivoNetworkManager), $"Failed to parse client version ({clientVersion})");
            info.ClientVersionStatus = ClientVersionStatus.CheckFail;
            return RaiseError(NetworkErrorType.HeavyServerError);
        }
        // Only the major and minor numbers count. With 1.4 as the newest allowed version, a client
        // with 1.4 or 1.5 passes and one with 1.3 is told to update. A server without a newest
        // version accepts the client.
        if (
            server.GetNewestAllowedClientVersion() is not { } newest
            || (own.MajorVersion, own.MinorVersion).CompareTo((newest.MajorVersion, newest.MinorVersion)) >= 0
        )
        {
            info.ClientVersionStatus = ClientVersionStatus.UpToDate;
            return true;
        }
        Logger.LogWarning(nameof(KivoNetworkManager), "New client version available.");
        info.ClientVersionStatus = ClientVersionStatus.NewVersionOnServer;
        return RaiseError(NetworkErrorType.NewClientVersionOnServer);
    }

    /// <summary>
    /// Returns false in every case, so that CheckServer can report an error and refuse the server
    /// in one statement.
    /// </summary>
    private static bool RaiseError(NetworkErrorType error)
    {
        GameManager.Instance.GetGameContext<IErrorGameContext>()?.RaiseError(error, replaceIfAny: false);
        return false;
    }
}
