using Database;
using MessageBoard;
using Zorvik.GameManagement;
using Zorvik.Network;
using static GameManager;
using static Zorvik.Network.NetworkError;

namespace Zorvik.Kivo.GameManagement;

/// <summary>
/// Handles errors that interrupt the game. Fatal errors are permanent. After a light error the game waits for a new connection. A heavy error returns
/// to the start of the game.
/// </summary>
public sealed partial class KivoErrorGameContext(GameManager gameManager) : IErrorGameContext(gameManager)
{
    /// <summary>The modes in which errors can be light. In all other modes, every error is heavy.</summary>
    private static readonly DunvikGameModes[] LIGHT_ERROR_ALLOWED_GAME_MODES = [DunvikGameModes.MainMenu, DunvikGameModes.Single];

    private static readonly NetworkErrorType[] FATAL_ERROR_TYPES =
    [
        NetworkErrorType.NewClientVersionOnServer,
        NetworkErrorType.ObseletHardware,
        NetworkErrorType.ServerMaintenance,
        NetworkErrorType.ServerDown,
        NetworkErrorType.ServerUpdate,
        NetworkErrorType.DatabaseCorrupt,
        NetworkErrorType.AccountAlreadyInUsed,
        NetworkErrorType.AccountDeactivated,
    ];

    private static ConfirmDialogManager Dialogs => ConfirmDialogManager.Instance;

    /// <summary>Raises an error. Errors that aren't fatal wait until the catalogs with their texts are loaded.</summary>
    public override ConfirmDialogData? RaiseError(NetworkErrorType errorType, bool replaceIfAny)
    {
        // Requests that are still open when the player closes the game aren't errors.
        if (GameLoop.IsQuitting)
            return null;
        if (!IsFatal(errorType) && DatabaseManager.TryGetInstance is { IsDatabaseLoaded: false, IsDatabaseCorrupt: false } database)
        {
            database.LoadedEvent += RaiseLater;
            return null;
        }
        if (INetworkManager.HasInstance && INetworkManager.Instance.AllowOfflineMode)
            return null;
        Report($"Trying to raise {errorType} error...");
        if (!CanRaise(errorType, replaceIfAny))
        {
            Logger.LogWarning(nameof(KivoErrorGameContext), $"... error {errorType} has not been raised !");
            return null;
        }
        if (errorType == NetworkErrorType.None)
        {
            Logger.LogError(nameof(KivoErrorGameContext), $"...raised error type is {errorType} : this is not supported.");
            return null;
        }
        NetworkError.Type = errorType;
        NetworkErrorHelper.GetErrorMessage(NetworkError);
        if (!IsFatal(errorType) && !NetworkError.AutoReconnection && FindReason() is { } reason)
            NetworkError.DialogUID = reason;
        // An error during a reconnection is always heavy.
        if (
            NetworkError.ErrorWeight == NetworkErrorWeight.Light
            && (
                RetryConnectionStateProp != RetryConnectionState.Closed
                || !LIGHT_ERROR_ALLOWED_GAME_MODES.Contains(GameManager.CurrentGameModeType)
            )
        )
        {
            NetworkError.ErrorWeight = NetworkErrorWeight.Heavy;
            Report("Light errors happened in a game mode where it's not allowed : changing weight to heavy.");
        }
        Report($"... error {errorType} successfully raised !");
        return HandleDisconnection();

        void RaiseLater()
        {
            database.LoadedEvent -= RaiseLater;
            RaiseError(errorType, replaceIfAny);
        }
    }

    public override ConfirmDialogData? HandleDisconnection()
    {
        UnsubscribeFromAllCallbacks();
        if (IsFatal(NetworkError.Type))
        {
            HandleFatalError();
            return null;
        }
        RaiseErrorEvent();
        return NetworkError.ErrorWeight == NetworkErrorWeight.Light ? HandleLightError() : HandleHeavyError();
    }

    /// <summary>
    /// Returns the message for causes that don't disappear by waiting: a wrong certificate of the host, or a full disk. Null for other causes.
    /// </summary>
    private static string? FindReason()
    {
        if (WebTransfer.DefaultHandler is JoinedServer { HasWrongCertificate: true })
            return OtherHostDialog;
        bool isDiskFull = !global::Social.Club.IsGuest && Device.FreeDiskMegabytes == 0;
        return isDiskFull ? NoRoomDialog : null;
    }

    private static bool IsFatal(NetworkErrorType error) => FATAL_ERROR_TYPES.Contains(error);

    /// <summary>Returns whether the error may be displayed now. Fatal errors replace other errors, and are never replaced.</summary>
    private bool CanRaise(NetworkErrorType errorType, bool replaceIfAny)
    {
        NetworkErrorType current = NetworkError.Type;
        if (IsFatal(current))
        {
            Report($"... error {errorType} not raised since a fatal error is already displayed !");
            return false;
        }
        if (current == NetworkErrorType.None)
        {
            Report($"...error {errorType} will be displayed since no error was displayed...");
            return true;
        }
        if (replaceIfAny)
        {
            Report($"...error {errorType} will be replaced anyway because of \"replaceError\" flag...");
            return true;
        }
        var raised = new NetworkError { Type = errorType };
        NetworkErrorHelper.GetErrorMessage(raised);
        if (IsFatal(errorType) || (!NetworkError.IsHeavy() && raised.IsHeavy()))
        {
            Report($"...error {current} will be replaced anyway because new one ({errorType}) is heavy...");
            return true;
        }
        string weight = NetworkError.IsHeavy() ? "heavy" : "light";
        Logger.LogWarning(
            nameof(KivoErrorGameContext),
            $"Impossible to raise {errorType} error since a {weight} error is already displayed ({current}) ..."
        );
        return false;
    }

    private void HandleFatalError()
    {
        GSManager.TryGetInstance?.Disconnect(clearRequestPool: false);
        ShowDialog(NetworkError.DialogUID, OnFatalErrorButtonClicked, removeDefaultButton: false, closesAfterClick: false);
    }

    private void OnFatalErrorButtonClicked(MessageBoardButton button)
    {
        bool isShown = NetworkError.Type switch
        {
            NetworkErrorType.AccountDeactivated when button.Result == DialogButtonResult.Cancel => NetworkErrorHelper.SendSupportEmail(
                NetworkErrorHelper.SupportMailType.AccountDeactivated
            ),
            NetworkErrorType.ObseletHardware when button.Result == DialogButtonResult.Other => NetworkErrorHelper.SendSupportEmail(
                NetworkErrorHelper.SupportMailType.ObsoletHardware
            ),
            NetworkErrorType.ObseletHardware => NetworkErrorHelper.OpenCompatibleDeviceList(),
            NetworkErrorType.NewClientVersionOnServer => NetworkErrorHelper.OpenAppStore(),
            _ => false,
        };
        // If no page or mail was opened, the only option is to quit.
        if (!isShown)
            NetworkErrorHelper.QuitGame();
    }

    private ConfirmDialogData? ShowDialog(
        string dialogUID,
        Action<MessageBoardButton>? callback,
        bool removeDefaultButton,
        bool closesAfterClick
    )
    {
        ConfirmDialogData? shown = Dialogs.UpdateTopDialog(
            dialogUID,
            callback,
            removeCloseButton: true,
            removeDefaultButton,
            closesAfterClick,
            allowNewDialogQueuing: true
        );
        if (shown is not null)
            NetworkErrorHelper.FillPlaceholders(shown, NetworkError);
        return shown;
    }

    private static void Report(string message) => Logger.LogError(nameof(KivoErrorGameContext), message);
}
