using System.Collections;
using Network;
using Zorvik.Common.Player;
using Zorvik.Network;

namespace Zorvik.GameManagement;

/// <summary>Signs the player in and starts the game. Also manages the log files.</summary>
public abstract class IInitializerGameContext : IGameContext
{
    /// <summary>The maximum size of all log files together: 15 MiB.</summary>
    private const long _maxLogFilesSizeInBytes = 15728640;

    protected readonly List<IEnumerator> _externalOperations = [];
    protected bool _connectionAborted;
    protected bool _serverUrlReceived;

    private Listeners<Action> _preconnectionHandler;
    private Listeners<Action> _disconnectionHandler;
    private Listeners<Action<IPlayerProfile?, bool>> _connectionHandler;

    protected IInitializerGameContext(GameManager gameManager)
        : base(gameManager)
    {
        if (!Device.IsDebugBuild)
        {
            Logger.EnableFileLog = false;
            if (INetworkManager.HasInstance)
                INetworkManager.Instance.NetworkDebugMode = false;
        }
        Logger.SetMainThread(Thread.CurrentThread);
        CleanOverSizeLogFiles();
    }

    /// <summary>Raised when an initialisation begins.</summary>
    public event Action PreConnectionHandler
    {
        add => _preconnectionHandler.Add(value);
        remove => _preconnectionHandler.Remove(value);
    }

    /// <summary>Raised when an initialisation ends. Passes the player, or null, and whether the player is signed in.</summary>
    public event Action<IPlayerProfile?, bool> ConnectionHandler
    {
        add => _connectionHandler.Add(value);
        remove => _connectionHandler.Remove(value);
    }

    /// <summary>Raised when the connection to the backend is lost after a successful start.</summary>
    public event Action DisconnectionHandler
    {
        add => _disconnectionHandler.Add(value);
        remove => _disconnectionHandler.Remove(value);
    }

    /// <summary>Whether an initialisation is running or yet to come.</summary>
    public bool ConnectionRunning { get; set; } = true;

    public override void OnStart() => PerformInitialization(needStartGame: true);

    /// <summary>Queues an initialisation. It starts after any that is already running.</summary>
    public void PerformInitialization(bool needStartGame) =>
        AsyncOperationManager.Instance.AddQueuedOperation(
            new IAsyncOperation(InitializationOperation(needStartGame), "MENUERROR_WAITINGMESSAGE")
            {
                ShowProgression = true,
                AllowSceneActivation = true,
            }
        );

    /// <summary>Connects a running game to multiplayer.</summary>
    /// <param name="callback">Called with whether this succeeded.</param>
    public void PerformMultiplayerInitialization(Action<bool>? callback) =>
        AsyncOperationManager.Instance.AddQueuedOperation(
            new IAsyncOperation(MultiplayerInitializationOperation(callback), "MENUERROR_WAITINGMESSAGE")
            {
                ShowProgression = true,
                AllowSceneActivation = true,
            }
        );

    /// <summary>Adds an operation that the next initialisation runs once, near its end.</summary>
    public void AddOneTimeExternalOperation(IEnumerator operation) => _externalOperations.Add(operation);

    protected abstract IEnumerator InitializationOperation(bool needStartGame);

    protected abstract IEnumerator MultiplayerInitializationOperation(Action<bool>? callback);

    protected abstract void HandleInitializationFinished(IPlayerProfile player, bool needStartGame);

    // Called with the address and state of the servers.

    protected abstract void OnServerUrlReceived(bool isSuccess, ServerRootState? serverRootState);
    protected abstract void OnMultiplayerServerUrlReceived(bool isSuccess, ServerRootState? serverRootState);

    protected abstract void ShowMultiplayerConnectionError(bool failedToRetrieveToken, bool networkAvailable);

    protected virtual void AbortInitialization(IPlayerProfile? playerProfile)
    {
        ConnectionRunning = false;
        if (playerProfile is null)
            Logger.LogWarning(GetType().Name, "Player initialization aborted before player profile game context retrieval.");
        else
        {
            Logger.LogWarning(GetType().Name, "Player initialization aborted.");
            playerProfile.Clear(clearLogin: true);
            playerProfile._State = SigninState.FailSigned;
        }
        RaiseConnection(playerProfile, isSigned: false);
    }

    protected void RaisePreConnection()
    {
        Utils.InvokeEach(_preconnectionHandler.Alive, static handler => handler());
    }

    protected void RaiseConnection(IPlayerProfile? player, bool isSigned)
    {
        Utils.InvokeEach(_connectionHandler.Alive, handler => handler(player, isSigned));
    }

    protected internal void OnDisconnection()
    {
        Utils.InvokeEach(_disconnectionHandler.Alive, static handler => handler());
    }

    protected static IEnumerator WaitAsyncResourceManagerLoaded()
    {
        while (IAsyncResourceManager.HasInstance && IAsyncResourceManager.Instance.LoadingManifest)
            yield return null;
    }

    /// <summary>Uploads the logs of earlier launches if the server requests them. Deletes the logs after all uploads have succeeded.</summary>
    protected internal void SendLogFile(IPlayerProfile player)
    {
        if (player.IsSigned() && player.DebugLog)
            Logger.EnableFileLog = true;
        if (player.DebugLogUrl.Length == 0 || !Logger.HasPendingLogFile())
            return;
        Dictionary<string, string> files = Logger.ReadLogFiles();
        int left = files.Count;
        foreach ((string name, string content) in files)
        {
            string target = $"{Device.PlatformName}/{player.ServerUID}/{name}";
            RequestHelper.Instance.PerformUploadLogFile(target, content, player.DebugLogUrl, isSuccess =>
            {
                if (!isSuccess)
                    return;
                left--;
                if (left == 0)
                    Logger.DeleteLogFiles();
            });
        }
    }

    protected void CleanOverSizeLogFiles()
    {
        long size = Logger.ComputeLogFilesSize();
        if (size <= _maxLogFilesSizeInBytes)
            return;
        Logger.Log(GetType().Name, $"Current log files size is {(int)(size / 1024f)} kilo bytes");
        Logger.DeleteLogFileUntilSize(_maxLogFilesSizeInBytes);
    }
}
