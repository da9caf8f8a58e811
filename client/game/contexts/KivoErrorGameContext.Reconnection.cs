using System.Collections;
using MessageBoard;
using Zorvik.Common.Player;
using Zorvik.GameManagement;
using Zorvik.Kivo.UI;
using Zorvik.Network;
using static Zorvik.Network.NetworkError;

namespace Zorvik.Kivo.GameManagement;

// Restores the connection after an error.
public sealed partial class KivoErrorGameContext
{
    private const string WAITING_FOR_INTERNET_ERROR_DIALOG_UID = "NETWORKERROR_WAITINGINTERNET";
    private const string WaitingForHostDialog = "NETWORKERROR_WAITINGHOST";
    private const string RECONNECTING_DIALOG_UID = "NETWORKERROR_RECONNECTING";
    private const string QuitDialog = "QUIT_RECONNECTING";
    private const string HeavyErrorDialog = "NETWORKERROR_HEAVYSERVERERROR";
    private const string NoRoomDialog = "NETWORKERROR_NOROOM";
    private const string OtherHostDialog = "NETWORKERROR_OTHERHOST";
    private const float SecondsPerMinute = 60f;
    private const float SecondsBetweenReports = 5f;

    /// <summary>Real seconds. Most reconnections are faster and need no message.</summary>
    private const float WaitingMessageDelay = 3f;

    private Routine? _heavyReconnection;
    private ConfirmDialogData? _waiting;

    /// <summary>Whether the reconnection has paused the game and must resume it.</summary>
    private bool _hasPaused;

    private static void Log(string message) => Logger.Log(nameof(KivoErrorGameContext), message);

    private ConfirmDialogData? HandleLightError()
    {
        if (!NetworkError.AutoReconnection)
        {
            return ShowDialog(
                NetworkError.DialogUID,
                ReconnectOrQuit(ReconnectLightly),
                removeDefaultButton: false,
                closesAfterClick: true
            );
        }
        ReconnectLightly();
        return null;
    }

    private ConfirmDialogData? HandleHeavyError()
    {
        if (!NetworkError.AutoReconnection)
        {
            return ShowDialog(
                NetworkError.DialogUID,
                ReconnectOrQuit(ReconnectHeavily),
                removeDefaultButton: false,
                closesAfterClick: false
            );
        }
        ReconnectHeavily();
        return null;
    }

    /// <summary>Returns a handler for the dialog's buttons, which reconnects or quits.</summary>
    private static Action<MessageBoardButton> ReconnectOrQuit(Action reconnect) =>
        button =>
        {
            if (button.Result == DialogButtonResult.Other)
                NetworkErrorHelper.QuitGame();
            else
                reconnect();
        };

    /// <summary>Shows that the game is reconnecting. The player can quit, but must confirm this.</summary>
    private void ShowWaiting(string dialogUID) =>
        _waiting = ShowDialog(dialogUID, _ => ConfirmQuit(dialogUID), removeDefaultButton: true, closesAfterClick: false);

    private void ConfirmQuit(string waitingUID) =>
        _waiting = ShowDialog(
            QuitDialog,
            answer =>
            {
                if (answer.Result == DialogButtonResult.Confirm)
                    NetworkErrorHelper.QuitGame();
                else
                    ShowWaiting(waitingUID);
            },
            removeDefaultButton: true,
            closesAfterClick: false
        );

    private void ReconnectLightly()
    {
        if (RetryConnectionStateProp != RetryConnectionState.Closed)
        {
            Log("Already reconnecting.");
            return;
        }
        RetryConnectionStateProp = RetryConnectionState.Waiting;
        _hasPaused = !GameManager.IsPaused();
        if (_hasPaused)
            GameManager.PauseGame();
        GSManager.Instance.ConnectionEndedHandler += LightConnectionCallback;
        GSManager.Instance.Reboot(clearRequestPool: false);
        INetworkManager.Instance.StartRoutine(ShowWaitingAfterDelay());
    }

    /// <summary>Shows a message if the reconnection takes long, so that the player can quit.</summary>
    private IEnumerator ShowWaitingAfterDelay()
    {
        yield return new WaitSeconds(WaitingMessageDelay, real: true);
        if (RetryConnectionStateProp == RetryConnectionState.Waiting && !NetworkError.IsHeavy() && !Dialogs.HaveCurrentMessage)
            ShowWaiting(RECONNECTING_DIALOG_UID);
    }

    private void LightConnectionCallback(bool success)
    {
        GSManager.Instance.ConnectionEndedHandler -= LightConnectionCallback;
        RetryConnectionStateProp = RetryConnectionState.Closed;
        if (!success)
        {
            Report("Failed to reconnect (light): raising Connection error.");
            RaiseError(NetworkErrorType.Connection, replaceIfAny: false);
            return;
        }
        NetworkError.Clear();
        if (_waiting is { } waiting && Dialogs.IsQueued(waiting))
            Dialogs.DiscardDialog(waiting.Dialog);
        Log("Successfully reconnected (light).");
        if (_hasPaused && GameManager.IsPaused())
            GameManager.ResumeGame();
    }

    /// <summary>Starts to reconnect after a heavy error. The routine runs on the network manager, which survives a restart of the game.</summary>
    private void ReconnectHeavily()
    {
        _heavyReconnection?.Stop();
        _heavyReconnection = INetworkManager.Instance.StartRoutine(HandleHeavyErrorRoutine());
    }

    private IEnumerator HandleHeavyErrorRoutine()
    {
        var network = (KivoNetworkManager)INetworkManager.Instance;
        bool isReachable = false;
        while (!isReachable)
        {
            ShowWaiting(global::Social.Club.IsGuest ? WaitingForHostDialog : WAITING_FOR_INTERNET_ERROR_DIALOG_UID);
            yield return network.TestInternetRoutine(result => isReachable = result);
            if (!isReachable && FindReason() is not null)
            {
                RequestManualRetry();
                yield break;
            }
            if (!isReachable)
                yield return new WaitSeconds(network.InternetConnectionTestIntervalInMinutes * SecondsPerMinute, real: true);
        }
        // Waits until the duel is decided, since the menu shows its result.
        if (GSRTManager.TryGetInstance is { SecondsToDecision: > 0f } duels)
        {
            ShowWaiting(RECONNECTING_DIALOG_UID);
            while (duels.SecondsToDecision > 0f)
                yield return null;
        }
        PreLaunchConnection();
        // A fatal error in the meantime ends the reconnection.
        for (float timer = 0f; RetryConnectionStateProp == RetryConnectionState.Waiting; timer += Clock.UnscaledFrameTime)
        {
            if (IsFatal(NetworkError.Type))
                yield break;
            if (timer > SecondsBetweenReports)
            {
                Log("Still in \"Waiting\" reconnection state...");
                timer = 0f;
            }
            yield return null;
        }
        if (RetryConnectionStateProp == RetryConnectionState.Opened)
        {
            Report("Failed to reconnect");
            RequestManualRetry();
            yield break;
        }
        Log("Successfully reconnected");
        NetworkError.Type = NetworkErrorType.None;
    }

    /// <summary>Lets the player decide when to try again, because the cause may persist.</summary>
    private void RequestManualRetry()
    {
        if (NetworkError.AutoReconnection)
        {
            NetworkError.AutoReconnection = false;
            NetworkError.DialogUID = HeavyErrorDialog;
        }
        if (FindReason() is { } reason)
            NetworkError.DialogUID = reason;
        HandleHeavyError();
    }

    private void PreLaunchConnection()
    {
        RetryConnectionStateProp = RetryConnectionState.Waiting;
        ShowWaiting(RECONNECTING_DIALOG_UID);
        if (GameManager.PlayerProfile is { } player)
            player._State = SigninState.NotSigned;
        // If no levels are loading, `LevelsLoaded` won't be raised, so reconnect now.
        if (GameManager.CurrentGameLoopState != GameManager.GameLoopState.LevelLoading || !SceneManager.Instance.IsLoadingLevels)
        {
            LaunchConnection();
            return;
        }
        KivoCustomFader.TryGetInstance?.Show();
        SceneManager.Instance.LevelsLoaded += LaunchConnection;
    }

    private void LaunchConnection()
    {
        SceneManager.Instance.LevelsLoaded -= LaunchConnection;
        GSManager.Instance.Disconnect(clearRequestPool: true);
        Dialogs.ClearDialogs();
        // Keeps the loading screen until the player is signed in.
        GameManager.AddEndTransitionPreventer(this);
        // A game that hasn't begun is started after the sign-in, so that its start events are raised.
        bool hasBegun = GameManager.HasBegun;
        if (hasBegun)
            GameManager.RestartGame();
        if (GameManager.GetGameContext<IInitializerGameContext>() is not { } initializer)
        {
            Report($"No {nameof(IInitializerGameContext)} was found.");
            return;
        }
        initializer.ConnectionHandler += HeavyConnectionCallback;
        initializer.PerformInitialization(needStartGame: !hasBegun);
    }

    private void HeavyConnectionCallback(IPlayerProfile? profile, bool success)
    {
        GameManager.GetGameContext<IInitializerGameContext>()!.ConnectionHandler -= HeavyConnectionCallback;
        if (!success)
        {
            RetryConnectionStateProp = RetryConnectionState.Opened;
            Report("Failed to reconnect (heavy): retrying...");
            return;
        }
        GameManager.RemoveEndTransitionPreventer(this);
        GameManager.GameModeStarted += PostLaunchConnection;
        NetworkError.Clear();
        Log("Successfully reconnected (heavy).");
        if (GameManager.IsPaused())
            GameManager.ResumeGame();
    }

    private void PostLaunchConnection(IGameMode gameMode)
    {
        GameManager.GameModeStarted -= PostLaunchConnection;
        KivoCustomFader.TryGetInstance?.Hide();
        RetryConnectionStateProp = RetryConnectionState.Closed;
        NetworkError.Clear();
    }

    private void UnsubscribeFromAllCallbacks()
    {
        if (GSManager.HasInstance)
            GSManager.Instance.ConnectionEndedHandler -= LightConnectionCallback;
        if (SceneManager.HasInstance)
            SceneManager.Instance.LevelsLoaded -= LaunchConnection;
        if (GameManager.GetGameContext<IInitializerGameContext>() is { } initializer)
            initializer.ConnectionHandler -= HeavyConnectionCallback;
        GameManager.GameModeStarted -= PostLaunchConnection;
    }
}
