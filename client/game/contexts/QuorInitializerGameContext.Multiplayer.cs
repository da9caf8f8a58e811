/*
 * Signs the player in to multiplayer in one coroutine: it picks a server, updates the database,
 * gets the account token, updates the server time, logs in and uploads the profiles. The steps
 * share _connectionAborted. Once it is set, later steps are skipped, but the coroutine still runs
 * to its end, where it shows the error and calls the callback. Requests answer through callbacks
 * that set a field, which WaitUntil polls up to its time limit. InitializationOperation uses the
 * same fields and the same Begin, so the two operations must not overlap.
 */
using System.Collections;
using Database;
using MessageBoard;
using Network;
using Zorvik.Common.Player;
using Zorvik.Network;
using static Zorvik.Common.Player.IPlayerProfile;
using static Zorvik.Network.NetworkError;

namespace Zorvik.GameManagement;

// Multiplayer: a player who has started in single player signs in with the device's account.
public sealed partial class QuorInitializerGameContext
{
    private const ProfileUploadFlags UploadedProfiles =
        ProfileUploadFlags.Player
        | ProfileUploadFlags.Vehicles
        | ProfileUploadFlags.DeduzazovudIrad
        | ProfileUploadFlags.Progression
        | ProfileUploadFlags.Wallet
        | ProfileUploadFlags.Jobs;

    /// <summary>
    /// None while an upload has no answer. It is still None after a timeout, so callers must test
    /// for Success and not for Failed.
    /// </summary>
    private NetworkResult _playerProfileUploaded;

    protected override IEnumerator MultiplayerInitializationOperation(Action<bool>? callback)
    {
        Begin();
        IPlayerProfile player = Profiles.PlayerProfile;
        // Cleared first, because the steps below read this state as the result of the login. A
        // value left from an earlier session would pass for a new success.
        player._MultiplayerState = MultiplayerSigningState.NotSigned;
        bool isNetworkAvailable = NetworkUtils.Instance.InitializeNetworkConnection();
        _connectionAborted = !isNetworkAvailable;
        if (!_connectionAborted)
            yield return Servers.DetermineTargetServerOperation();
        // When this step is skipped, the server selected earlier stays in use.
        if (!_connectionAborted && !ForceOfflineMode && INetworkManager.Instance.UseRootServer)
            yield return FindServer();
        if (!_connectionAborted)
            yield return UpdateDatabase();

        var token = new AuthTokenRequest();
        bool isTokenMissing = false;
        if (!_connectionAborted)
        {
            UserAccount.Instance.GetAuthToken(token);
            yield return WaitUntil(() => token.IsFinished);
            isTokenMissing = !token.IsSuccess;
            _connectionAborted = isTokenMissing;
        }
        // Without a clock instance the step is skipped and the sign-in goes on. Only the result
        // Failed ends it.
        if (!_connectionAborted && ZorvikTime.TryGetInstance is { } clock)
        {
            yield return clock.UpdateMultiplayerServerTimeOperation(this);
            _connectionAborted = clock.LastUpdateNetworkResult == NetworkResult.Failed;
        }
        if (!_connectionAborted)
            yield return Profiles._PerformMultiplayerLoginOnServerOperation(token.AuthToken);
        // The login returns no result here; it shows in the player's state. An upload that fails
        // or times out takes the state back to NotSigned, so the player doesn't enter multiplayer
        // with data the backend hasn't confirmed.
        if (!_connectionAborted && player._MultiplayerState == MultiplayerSigningState.Signed)
        {
            yield return UploadPlayerProfile(UploadedProfiles);
            if (_playerProfileUploaded != NetworkResult.Success)
                player._MultiplayerState = MultiplayerSigningState.NotSigned;
        }
        // Turns a failed login or upload into an abort, since neither sets the flag itself. From
        // here the flag is false only for a signed player.
        _connectionAborted |= player._MultiplayerState != MultiplayerSigningState.Signed;

        if (_connectionAborted)
            ShowMultiplayerConnectionError(isTokenMissing, isNetworkAvailable);
        ConnectionRunning = false;
        callback.Alive?.Invoke(!_connectionAborted);
    }

    protected override void OnMultiplayerServerUrlReceived(bool isSuccess, ServerRootState? serverRootState)
    {
        // Ends the wait in FindServer, whatever the answer was.
        _serverUrlReceived = true;
        // A server that isn't Running is passed as null, so its URL isn't selected even if it sent
        // one. FindMultiplayerError names the cause later from the stored server state.
        UseServer(isSuccess && serverRootState is { State: ServerRootState.ServerState.Running } ? serverRootState : null);
    }

    /// <summary>Informs the player that multiplayer isn't available. If there is no network, the device has already informed them.</summary>
    protected override void ShowMultiplayerConnectionError(bool failedToRetrieveToken, bool networkAvailable)
    {
        if (!networkAvailable)
            return;
        // A separate error object keeps the session's current error unchanged, so the error
        // handlers don't react to a failed multiplayer sign-in.
        var error = new NetworkError { Type = FindMultiplayerError(failedToRetrieveToken) };
        if (error.Type == NetworkErrorType.None)
            return;
        Logger.LogError(nameof(QuorInitializerGameContext), $"Cannot connect to multiplayer : {error.Type}");
        NetworkErrorHelper.GetErrorMessage(error);
        ConfirmDialogManager.TryGetInstance?.QueueDialog(
            error.DialogUID,
            callback: null,
            removeCloseButton: false,
            removeDefaultButton: false,
            shouldCloseMessageBoardAfterClick: true
        );
    }

    /// <summary>
    /// Returns the error that the game must display. On consoles, returns `None` for a missing account or a failed connection, because the game
    /// leaves these messages to the device.
    /// </summary>
    private NetworkErrorType FindMultiplayerError(bool isTokenMissing)
    {
        // The most specific cause comes first. A corrupt database also aborts the sign-in, and
        // would otherwise be reported as a connection error.
        if (IsDatabaseCorrupt)
            return NetworkErrorType.DatabaseCorrupt;
        // A closed server explains the failure better than the general errors below. Other states,
        // such as Running, fall through to them.
        switch (Servers.ServerRootState.State)
        {
            case ServerRootState.ServerState.Down:
                return NetworkErrorType.MultiplayerServerDown;
            case ServerRootState.ServerState.Update:
                return NetworkErrorType.MultiplayerServerUpdate;
            case ServerRootState.ServerState.Maintenance:
                return NetworkErrorType.MultiplayerServerMaintenance;
        }
        // QuorErrorGameContext creates this handler only for single player on consoles. With any
        // other handler, or with none, the game shows the message itself.
        if (GameManager.GetGameContext<QuorErrorGameContext>()?.LightErrorHandler is not QuorLightErrorHandler_localGP device)
            return isTokenMissing ? NetworkErrorType.MultiplayerAccountError : NetworkErrorType.MultiplayerConnectionError;
        if (isTokenMissing)
            Logger.LogError(nameof(QuorInitializerGameContext), "Error - Cannot connect to user account. No message displayed to user.");
        else
            device.HandleNetworkError();
        return NetworkErrorType.None;
    }

    private IEnumerator FindServer()
    {
        // Must be reset before the request, because an earlier search leaves it true and the wait
        // would end at once.
        _serverUrlReceived = false;
        RequestHelper.Instance.PerformGetServerUrl(
            Servers.ServerSettings?.ClientVersion ?? "",
            Servers.ServerRootState,
            OnMultiplayerServerUrlReceived
        );
        yield return WaitUntil(() => _serverUrlReceived);
        // After a timeout the callback is run by hand as a failure, so that a server selected
        // earlier is dropped.
        if (!_serverUrlReceived)
            OnMultiplayerServerUrlReceived(isSuccess: false, null);
        // Only the URL's length decides, so a running server that sent a URL of length zero also
        // aborts the sign-in.
        _connectionAborted = _serverUrl.Length == 0;
    }

    private IEnumerator UpdateDatabase()
    {
        DatabaseManager database = DatabaseManager.Instance;
        yield return database.NetworkUpdateOperation();
        _connectionAborted = database.IsDatabaseCorrupt || database.DatabaseNetworkUpdateLastResult == NetworkResult.Failed;
        // The caller shows an error dialog next, so the resources are loaded first.
        if (database.IsDatabaseCorrupt)
            yield return WaitAsyncResourceManagerLoaded();
    }

    /// <summary>Uploads the player's data. The backend may have no data yet if the player has only played in single player.</summary>
    private IEnumerator UploadPlayerProfile(ProfileUploadFlags flags)
    {
        yield return new WaitSeconds(1f, real: true);
        // Reset before the request starts, so that an answer given during the call isn't
        // overwritten.
        _playerProfileUploaded = NetworkResult.None;
        QuorPlayerHelper.UploadProfilesPooledMultiplayer(flags, ignoreDirty: true, OnPlayerProfileUploaded);
        yield return WaitUntil(() => _playerProfileUploaded != NetworkResult.None);
    }

    private void OnPlayerProfileUploaded(bool isSuccess) =>
        _playerProfileUploaded = isSuccess ? NetworkResult.Success : NetworkResult.Failed;
}
