/*
 * Runs the game's start-up as one coroutine, from the choice of server to the start of the game,
 * and holds the helpers that the multiplayer sign-in also uses. Begin resets the shared state and
 * must run before any request. Server answers arrive in callbacks that set _serverUrlReceived and
 * may set _connectionAborted, while the coroutine polls with WaitUntil. An abort stops the
 * start-up only after the catalogs are loaded, and only if offline play isn't allowed; a corrupt
 * database stops it in both cases. Otherwise HandleInitializationFinished announces the connection
 * and starts the game.
 */
using System.Collections;
using Database;
using Network;
using Zorvik.Common.Player;
using Zorvik.Graphics;
using Zorvik.Network;
using static Zorvik.Network.NetworkError;

namespace Zorvik.GameManagement;

/// <summary>
/// Finds the servers, loads the catalogs, signs the player in, and then starts the game. The game uses `KivoInitializerGameContext` instead of this
/// class.
/// </summary>
public sealed partial class QuorInitializerGameContext(GameManager gameManager) : IInitializerGameContext(gameManager)
{
    /// <summary>Real seconds after which a request without an answer has failed.</summary>
    private const double RequestTimeout = 30.0;

    /// <summary>
    /// Written only by UseServer, which also passes it to the network manager. FindServer reads its
    /// length to learn whether a server was selected.
    /// </summary>
    private string _serverUrl = "";

    /// <summary>
    /// Skips the root server and the version check, but not the login. AllowOfflineMode is
    /// different: the checks still run, but their failure doesn't stop the start-up.
    /// </summary>
    private static bool ForceOfflineMode => DunvikDebugManager.Instance.DebugSettings.ForceOfflineMode;
    private static bool AllowOfflineMode => INetworkManager.Instance.AllowOfflineMode;
    /// <summary>
    /// False if there is no database manager yet.
    /// </summary>
    private static bool IsDatabaseCorrupt => DatabaseManager.TryGetInstance is { IsDatabaseCorrupt: true };

    private IPlayerProfileGameContext Profiles => GameManager.GetGameContext<IPlayerProfileGameContext>()!;
    private IServerInfoGameContext Servers => GameManager.GetGameContext<IServerInfoGameContext>()!;

    protected override IEnumerator InitializationOperation(bool needStartGame)
    {
        Begin();
        IPlayerProfile player = Profiles.PlayerProfile;
        RaisePreConnection();
        // Runs beside the steps below instead of holding them up. Both ways out of this method
        // wait for the resource manager.
        RoutineManager.Start(IAsyncResourceManager.Instance.LoadManifest());
        CleanOverSizeLogFiles();
        yield return Servers.DetermineTargetServerOperation();

        if (!ForceOfflineMode && INetworkManager.Instance.UseRootServer)
        {
            _serverUrlReceived = false;
            Servers.PerformGetServerRootState(updateServerUrl: true, OnServerUrlReceived);
            yield return WaitUntil(() => _serverUrlReceived);
            // No answer within the time limit counts as a failed request, so the callback's error
            // handling runs for it too.
            if (!_serverUrlReceived)
                OnServerUrlReceived(isSuccess: false, null);
        }
        if (!_connectionAborted && !ForceOfflineMode)
            yield return CheckClientVersion();

        // Error messages to the player need the catalogs.
        yield return DatabaseManager.Instance.LoadingOperation(forceRebuild: false, null);
        // Replaces an error raised earlier, such as a closed server, because the game can't
        // continue with a corrupt database even offline.
        if (IsDatabaseCorrupt)
        {
            _connectionAborted = true;
            RaiseError(NetworkErrorType.DatabaseCorrupt, replaceIfAny: true);
        }
        bool isOutDated = FileManager.TryGetInstance is { State: FileManagerState.ReadyAndOutDated };
        bool canPlayOnline = !_connectionAborted && !isOutDated && !GraphicsQualityManager.IsObsolete;
        // For example, if the server is down and offline play is allowed, canPlayOnline is false
        // but the start-up goes on. With a corrupt database it ends here regardless.
        if (IsDatabaseCorrupt || (!AllowOfflineMode && !canPlayOnline))
        {
            yield return WaitAsyncResourceManagerLoaded();
            AbortInitialization(player);
            yield break;
        }
        yield return Profiles._PerformLoginOnServerOperation();
        yield return Profiles._PerformFirstSaveOperation();
        // An operation may add another one.
        for (int i = 0; i < _externalOperations.Count; i++)
            yield return _externalOperations[i];
        // Emptied so that a later start-up doesn't run the finished operations again.
        _externalOperations.Clear();
        yield return WaitAsyncResourceManagerLoaded();
        HandleInitializationFinished(player, needStartGame);
    }

    protected override void HandleInitializationFinished(IPlayerProfile player, bool needStartGame)
    {
        ConnectionRunning = false;
        RaiseConnection(player, player.IsSigned());
        SendLogFile(player);
        // An unsigned player gets past this point only if offline play is allowed. Otherwise the
        // connection is announced but the game isn't started.
        if (needStartGame && (player.IsSigned() || AllowOfflineMode))
        {
            GameManager.ResumeGame();
            // If an error has returned the player to the start of the game, the game has already begun.
            if (!GameManager.HasBegun)
                GameManager.StartGame();
            GameManager.SetGameReadyToStart();
        }
        if (player.IsSigned() && INetworkManager.GetNetworkService<QuorPlayerProfileService>() is { } service)
            service._DisconnectionHandler += OnDisconnection;
    }

    /// <summary>
    /// Selects the server. If the server is closed or doesn't answer, reports an error and ends the start-up. If offline play is allowed, the
    /// start-up continues, and a missing answer isn't reported.
    /// </summary>
    protected override void OnServerUrlReceived(bool isSuccess, ServerRootState? serverRootState)
    {
        // Set before the early returns below, since each of them must also end the wait in
        // InitializationOperation.
        _serverUrlReceived = true;
        // The URL is kept even if the server turns out to be closed, unlike in
        // OnMultiplayerServerUrlReceived.
        UseServer(isSuccess ? serverRootState : null);
        if (isSuccess && serverRootState is not null)
        {
            // Returns without an abort if the state is ignored or has no error. With Maintenance,
            // error becomes ServerMaintenance, which is raised below unless another error is
            // already current.
            if (
                INetworkManager.Instance.IgnoreServerState
                || FindError(serverRootState.State) is not (not NetworkErrorType.None and var error)
            )
                return;
            RaiseError(error, replaceIfAny: false);
        }
        else
        {
            if (AllowOfflineMode)
                return;
            // Obsolete hardware and corrupt game data are reported later.
            if (!GraphicsQualityManager.IsObsolete && !IsDatabaseCorrupt)
                RaiseError(NetworkErrorType.Connection, replaceIfAny: false);
        }
        // Reached for a closed server and for a missing answer, even when the message for the
        // latter was held back.
        _connectionAborted = true;
    }

    /// <summary>
    /// Only these three states block the start-up. Any other state, Running included, counts as
    /// open.
    /// </summary>
    private static NetworkErrorType FindError(ServerRootState.ServerState state) =>
        state switch
        {
            ServerRootState.ServerState.Maintenance => NetworkErrorType.ServerMaintenance,
            ServerRootState.ServerState.Update => NetworkErrorType.ServerUpdate,
            ServerRootState.ServerState.Down => NetworkErrorType.ServerDown,
            _ => NetworkErrorType.None,
        };

    /// <summary>
    /// Polls once per frame and gives up after the limit: a wait begun at 100.0 ends on the first
    /// check at or after 130.0. It doesn't report which of the two happened, so callers must test
    /// their condition again. A condition that already holds costs no frame.
    /// </summary>
    private static IEnumerator WaitUntil(Func<bool> isOver)
    {
        double end = Clock.RealTimeExact + RequestTimeout;
        while (!isOver() && Clock.RealTimeExact < end)
            yield return null;
    }

    /// <summary>Selects the server.</summary>
    /// <param name="server">null if the server is unknown.</param>
    private void UseServer(ServerRootState? server)
    {
        _serverUrl = server?.ServerUrl ?? "";
        // Other kinds of network manager don't receive the URL.
        if (INetworkManager.Instance is QuorNetworkManager network)
            network.QuorDefaultRestApiUrl = _serverUrl;
    }

    /// <summary>Resets the state and ends all earlier requests.</summary>
    private void Begin()
    {
        ConnectionRunning = true;
        _connectionAborted = false;
        INetworkManager.Instance.HttpErrorHandler?.ClearPendingError();
        // Without a client there are no requests to end, and the flags above are already reset.
        if (INetworkManager.Instance.HttpClient is not { } client || client == null)
            return;
        client.TerminatePendingRequest();
        client._EndWaitingRequestsWithError();
        // A light error can leave the engine paused. It resumes only after the old requests have
        // ended, so they aren't sent again and the new ones aren't held up.
        client.PauseEngine(false);
    }

    private IEnumerator CheckClientVersion()
    {
        IServerInfoGameContext servers = Servers;
        servers.PerformGetServerSettings();
        yield return WaitUntil(() => servers.ClientVersionStatus != ClientVersionStatus.UnChecked);
        // Still unchecked means that the time ran out, which counts as a failed check.
        if (servers.ClientVersionStatus == ClientVersionStatus.UnChecked)
            servers.ClientVersionStatus = ClientVersionStatus.CheckFail;
        // The pattern covers both states, so allowed offline play excuses a failed check as well
        // as a newer version. The operator keeps an abort that was set earlier.
        _connectionAborted |=
            !AllowOfflineMode && servers.ClientVersionStatus is ClientVersionStatus.CheckFail or ClientVersionStatus.NewVersionOnServer;
    }

    /// <summary>
    /// Does nothing if no error context is registered, so callers set _connectionAborted
    /// themselves.
    /// </summary>
    private void RaiseError(NetworkErrorType error, bool replaceIfAny) =>
        GameManager.GetGameContext<IErrorGameContext>()?.RaiseError(error, replaceIfAny);
}
