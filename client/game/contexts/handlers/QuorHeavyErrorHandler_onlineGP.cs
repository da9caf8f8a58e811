/*
 * Drives the online game from a found error back to a signed-in session. OnUpdate runs a chain
 * that can stop at several steps and go on in a later update: find an error, leave the running
 * game, log the player out and show the message at the start level. A click on the message either
 * quits the game or leads to LaunchConnection, whose attempt ends in ConnectionFinished; that
 * method clears the error or opens the message again. The error and the retry state are shared
 * through the context.
 */
using Database;
using MessageBoard;
using Zorvik.Common.Player;
using Zorvik.Graphics;
using Zorvik.Inputs;
using Zorvik.Network;
using Zorvik.UI;
using static Zorvik.Network.NetworkError;

namespace Zorvik.GameManagement;

/// <summary>Looks for errors that end a session, returns the player to the start of the game, and reconnects there.</summary>
public sealed class QuorHeavyErrorHandler_onlineGP(IErrorGameContext context) : IQuorHeavyErrorHandler(context)
{
    private const double SecondsPerMinute = 60.0;

    /// <summary>Whether the game has already returned to its start for the current error.</summary>
    private bool _hasLeftGame;

    /// <summary>
    /// Result of the last completed check. CheckHeavyErrors compares with it to raise the error
    /// event when the error changes, not on each update.
    /// </summary>
    private NetworkErrorType _reported;

    private GameManager Game => Context.GameManager;
    private IPlayerProfile? Player => Game.PlayerProfile;
    private QuorInitializerGameContext? Initializer => Game.GetGameContext<QuorInitializerGameContext>();
    private bool IsHeavy => Context.CurrentErrorWeight == NetworkErrorWeight.Heavy;
    private bool IsSigned => Player?.IsSigned() == true;

    public override void OnUpdate()
    {
        // Must come first: with offline play allowed it removes the error, so the steps below find
        // nothing to do.
        CheckOfflineMode();
        CheckHeavyErrors();
        if (Context.NetworkError.Type == NetworkErrorType.None)
        {
            _hasLeftGame = false;
            return;
        }
        bool isStart = IsStartLevelRunning();
        if (!isStart && !IsLevelRunning())
            return;
        // Waits until the database is either loaded or known to be corrupt. A missing manager also
        // means waiting.
        if (DatabaseManager.TryGetInstance is not ({ IsDatabaseLoaded: true } or { IsDatabaseCorrupt: true }))
            return;
        // A light error of a signed-in player doesn't end the running game here.
        if (!isStart && !_hasLeftGame && (IsHeavy || !IsSigned))
        {
            LeaveGame();
            return;
        }
        if (Context.RetryConnectionStateProp != RetryConnectionState.Closed || !IsHeavy)
            return;
        if (IsSigned)
        {
            if (INetworkManager.Instance.NetworkDebugMode)
                Logger.Log(nameof(QuorHeavyErrorHandler_onlineGP), $"Log out player after {Context.NetworkError.Type} error.");
            Game.GetGameContext<IPlayerProfileGameContext>()?.PerformPlayerLogout();
            HttpClient.Instance.PauseEngine(false);
        }
        HandleHeavyError();
    }

    public void HandleHeavyError()
    {
        if (Context.RetryConnectionStateProp != RetryConnectionState.Closed)
            return;
        NetworkErrorHelper.GetErrorMessage(Context.NetworkError);
        EnableUICamera(true);
        OpenErrorMessage(OnErrorMessageClicked);
    }

    /// <summary>Signs the player in again. After a heavy error this also starts the game.</summary>
    public void LaunchConnection()
    {
        // A click during a running attempt is ignored, otherwise ConnectionFinished would be
        // subscribed twice.
        if (Initializer is not { } initializer || Context.RetryConnectionStateProp == RetryConnectionState.Waiting)
            return;
        EndRequests();
        Context.ErrorDialog = null;
        Context.RetryConnectionStateProp = RetryConnectionState.Waiting;
        if (Player is { } player)
            player._State = SigninState.NotSigned;
        initializer.ConnectionHandler += ConnectionFinished;
        initializer.PerformInitialization(needStartGame: IsHeavy);
        OpenWaitingMessage();
    }

    public void ConnectionFinished(IPlayerProfile? profile, bool signed)
    {
        // Each attempt subscribes anew, so the handler is removed here.
        if (Initializer is { } initializer)
            initializer.ConnectionHandler -= ConnectionFinished;
        CloseWaitingMessage();
        if (signed)
        {
            Context.NetworkError.Clear();
            Context.RetryConnectionStateProp = RetryConnectionState.Closed;
            EnableUICamera(false);
            return;
        }
        if (INetworkManager.Instance.AllowOfflineMode)
            return;
        // This attempt may have failed for another reason than the previous one.
        NetworkErrorType before = Context.NetworkError.Type;
        // CheckHeavyErrors skips its search while a heavy error is set, so the type is cleared
        // first. If ServerDown was set and the servers now run, a player who still isn't signed in
        // can get Connection instead. If nothing is found, the previous error is restored.
        Context.NetworkError.Type = NetworkErrorType.None;
        CheckHeavyErrors();
        if (Context.NetworkError.Type == NetworkErrorType.None)
            Set(before);
        OpenErrorMessage(OnErrorMessageClicked);
    }

    public void OnErrorMessageClicked(MessageBoardButton button)
    {
        bool isOther = button.Result == DialogButtonResult.Other;
        switch (Context.NetworkError.Type)
        {
            case NetworkErrorType.DatabaseCorrupt:
                NetworkErrorHelper.QuitGame();
                break;
            case NetworkErrorType.NewClientVersionOnServer:
                QuitUnless(NetworkErrorHelper.OpenAppStore());
                break;
            case NetworkErrorType.ObseletHardware:
                QuitUnless(
                    isOther
                        ? NetworkErrorHelper.SendSupportEmail(NetworkErrorHelper.SupportMailType.ObsoletHardware)
                        : NetworkErrorHelper.OpenCompatibleDeviceList()
                );
                break;
            case NetworkErrorType.AccountDeactivated:
                // Only the Other button tries the mail. With the rest, && stops before the call,
                // the value is false and the game quits.
                QuitUnless(isOther && NetworkErrorHelper.SendSupportEmail(NetworkErrorHelper.SupportMailType.AccountDeactivated));
                break;
            // Other buttons fail this condition, reach the default case and connect again.
            case NetworkErrorType.AccountAlreadyInUsed when button.Result == DialogButtonResult.Cancel:
                NetworkErrorHelper.QuitGame();
                break;
            default:
                LaunchConnection();
                break;
        }
    }

    public void CheckHeavyErrors()
    {
        // The first heavy error stays until it is cleared elsewhere, so later findings can't
        // replace it. A light error doesn't stop the search.
        if (INetworkManager.Instance.AllowOfflineMode || IsHeavy)
            return;
        CheckErrors();
        if (IsHeavy)
            CloseErrorMessage();
        NetworkErrorType found = Context.NetworkError.Type;
        if (found != NetworkErrorType.None)
            INetworkManager.Instance.HttpErrorHandler?.ClearPendingError();
        // Results of None, X, X, None, X raise the event twice: at the first X and at the X after
        // None.
        if (found != NetworkErrorType.None && found != _reported)
            Context.RaiseErrorEvent();
        _reported = found;
    }

    /// <summary>Looks for errors, and sets the current error. Corrupt game data takes precedence over all other errors.</summary>
    public void CheckErrors()
    {
        // LaunchConnection sets the player to NotSigned, so a search during the attempt would
        // report Connection before the result is known.
        if (IsConnectionRunning())
            return;
        // A result of None leaves the current error as it is, so an error doesn't vanish when its
        // cause does.
        if (FindError() is not NetworkErrorType.None and var error)
            Set(error);
        if (DatabaseManager.TryGetInstance is { IsDatabaseCorrupt: true })
            Set(NetworkErrorType.DatabaseCorrupt);
    }

    private static void QuitUnless(bool isShown)
    {
        if (!isShown)
            NetworkErrorHelper.QuitGame();
    }

    private void Set(NetworkErrorType error)
    {
        Context.NetworkError.Type = error;
        NetworkErrorHelper.GetErrorMessage(Context.NetworkError);
    }

    /// <summary>
    /// Tests the causes in order and returns the first that applies. With servers down and the
    /// player not signed in, the result is ServerDown, not Connection.
    /// </summary>
    private NetworkErrorType FindError()
    {
        if (!IsServerRunning())
        {
            return GetServerState() switch
            {
                ServerRootState.ServerState.Down => NetworkErrorType.ServerDown,
                ServerRootState.ServerState.Update => NetworkErrorType.ServerUpdate,
                _ => NetworkErrorType.ServerMaintenance,
            };
        }
        IServerInfoGameContext? servers = Game.GetGameContext<IServerInfoGameContext>();
        if (servers is { ClientVersionStatus: ClientVersionStatus.NewVersionOnServer })
            return NetworkErrorType.NewClientVersionOnServer;
        if (IsInactive(servers?.ServerSettings))
            return NetworkErrorType.Inactivity;
        if (GraphicsQualityManager.IsObsolete)
            return NetworkErrorType.ObseletHardware;
        if (Player?.IsDeactivated() == true)
            return NetworkErrorType.AccountDeactivated;
        if (!IsSigned || servers is { LastInternetConnectionResult: false })
            return NetworkErrorType.Connection;
        if (
            INetworkManager.Instance.HttpErrorHandler
            is not { HasPendingError: true, PendingErrorCode: IQuorLightErrorHandler.AccountInUse } errors
        )
            return NetworkErrorType.None;
        // Taken once; otherwise the next search would find the same pending error again.
        errors.ClearPendingError();
        return NetworkErrorType.AccountAlreadyInUsed;
    }

    private bool IsInactive(ServerSettings? settings)
    {
        if (
            settings is not { SessionExpirationTimeInMinutes: > 0f and var minutes }
            || DeviceHelper.IsPremiumConsoleGamePlay()
            || INetworkManager.Instance.NewIdentity
            || !IsSigned
            || Context.IsPaused
            || Context.IgnoreTimeOut
        )
            return false;
        // The times are in seconds. A limit of 15 minutes gives 900, so 900 seconds without input
        // are still accepted and 901 are not.
        return Clock.RealTime - FindLastInput() > minutes * SecondsPerMinute;
    }

    private float FindLastInput()
    {
        // Starts with the current time, so without an input source the idle time is about 0 and
        // the limit isn't reached.
        float last = Clock.RealTime;
        if (InputManager.HasMainDevice())
        {
            if (ZorvikStandaloneInputModule.Module() is { } keys)
                last = keys.LastEventDate;
        }
        else if (TouchDeviceInputManager.TryGetInstance is { } touches)
            last = touches.LastEventDate;
        // Steering in a race counts as input as well: with 100 from the device and 130 from the
        // wheel, the result is 130.
        return Game.CurrentGameMode is IRaceMode { MainRacer.TouchController: { } wheel }
            ? MathF.Max(last, wheel.LastSteeringUpdatedInSeconds)
            : last;
    }

    /// <summary>Clears the error if the game can be played offline, and tries to sign the player in again.</summary>
    private void CheckOfflineMode()
    {
        if (!INetworkManager.Instance.AllowOfflineMode || Context.NetworkError.Type == NetworkErrorType.None)
            return;
        Context.NetworkError.Type = NetworkErrorType.None;
        if (IsStartLevelRunning())
            EnableUICamera(false);
        ConfirmDialogManager.TryGetInstance?.ClearDialogs();
        Context.ErrorDialog = null;
        // While Waiting, an attempt from LaunchConnection already has ConnectionFinished
        // subscribed, so no second one is started.
        if (Context.RetryConnectionStateProp != RetryConnectionState.Waiting && Initializer is { } initializer)
        {
            initializer.ConnectionHandler += ConnectionFinished;
            initializer.PerformInitialization(needStartGame: true);
        }
        Context.RetryConnectionStateProp = RetryConnectionState.Closed;
    }

    private void LeaveGame()
    {
        // Set before leaving, so that later updates don't pop the modes again while the start
        // level isn't running yet.
        _hasLeftGame = true;
        ConfirmDialogManager.TryGetInstance?.ClearDialogs();
        HttpClient.Instance._EndWaitingRequestsWithError();
        HttpClient.Instance.PauseEngine(true);
        Game.PopAllModes();
    }
}
