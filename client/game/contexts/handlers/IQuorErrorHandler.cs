using MessageBoard;
using Zorvik.Common.Player;
using Zorvik.Network;
using static GameManager;

namespace Zorvik.GameManagement;

/// <summary>Handles one kind of error. <see cref="QuorErrorGameContext"/> forwards its events to these handlers.</summary>
public abstract class IQuorErrorHandler(IErrorGameContext context)
{
    private bool _isCameraEnabled;

    protected IErrorGameContext Context => context;

    public virtual void OnCreate() { }

    public virtual void OnStart() { }

    public virtual void OnUpdate() { }

    public virtual bool IsLevelRunning() =>
        !SceneManager.Instance.IsLoadingLevels
        && GameManager.Instance.CurrentGameLoopState is GameLoopState.Running or GameLoopState.Paused;

    public virtual bool IsStartLevelRunning() =>
        !SceneManager.Instance.IsLoadingLevels && GameManager.Instance.CurrentGameLoopState == GameLoopState.PreStart;

    public virtual bool IsConnectionRunning() => GameManager.Instance.GetGameContext<IInitializerGameContext>()?.ConnectionRunning == true;

    /// <summary>Shows the current error, and replaces one that is already displayed.</summary>
    public void OpenErrorMessage(Action<MessageBoardButton>? callback)
    {
        if (context.ErrorDialog is { } old)
            ConfirmDialogManager.Instance.DiscardDialog(old);
        context.ErrorDialog = NetworkErrorHelper.ShowErrorDialog(context.NetworkError, callback)?.Dialog;
        context.RetryConnectionStateProp = RetryConnectionState.Opened;
    }

    public void CloseErrorMessage()
    {
        if (context.ErrorDialog is { } shown)
            ConfirmDialogManager.Instance.DiscardDialog(shown);
        context.ErrorDialog = null;
        context.RetryConnectionStateProp = RetryConnectionState.Closed;
    }

    /// <summary>Pushes or pops the default camera, so that errors are visible when no level has a camera.</summary>
    public void EnableUICamera(bool cameraEnabled)
    {
        if (
            cameraEnabled == _isCameraEnabled
            || CameraManager.TryGetInstance is not { DefaultCamera: { } camera } cameras
            || camera == null
        )
            return;
        _isCameraEnabled = cameraEnabled;
        if (cameraEnabled)
            cameras.PushCamera(camera, CameraTransition.Cut);
        else
            cameras.PopCamera(CameraTransition.Cut);
    }

    protected void OpenWaitingMessage() => context.WaitingDialog = NetworkErrorHelper.ShowWaitingDialog()?.Dialog;

    protected void CloseWaitingMessage()
    {
        if (context.WaitingDialog is { } waiting)
            ConfirmDialogManager.Instance.DiscardDialog(waiting);
        context.WaitingDialog = null;
    }

    /// <summary>Cancels the failed request that is held for a retry, and all requests waiting behind it. Their callers get an error.</summary>
    protected static void EndRequests()
    {
        INetworkManager.Instance.HttpErrorHandler?.ClearPendingError();
        HttpClient.Instance.TerminatePendingRequest();
        HttpClient.Instance._EndWaitingRequestsWithError();
    }

    /// <summary>Ends the requests and signs the player out of multiplayer, so that the game continues in single player.</summary>
    protected void LeaveMultiplayer()
    {
        EndRequests();
        if (context.GameManager.PlayerProfile is { } player)
            player._MultiplayerState = IPlayerProfile.MultiplayerSigningState.NotSigned;
    }

    /// <summary>Returns to the world map after an error that only affects multiplayer.</summary>
    protected void ReturnToMap()
    {
        context.ErrorDialog = null;
        context.NetworkError.Clear();
        context.RetryConnectionStateProp = RetryConnectionState.Closed;
        LeaveMultiplayer();
        context.RaiseMultiplayerLogout();
        if (context.GameManager.CurrentGameModeType != DunvikGameModes.Map)
            context.GameManager.ReplaceGameMode(SceneNames.Map, DunvikGameModes.Map);
    }
}

/// <summary>Handles errors that end the session. In single player, they only end the connection to multiplayer.</summary>
public abstract class IQuorHeavyErrorHandler(IErrorGameContext context) : IQuorErrorHandler(context)
{
    public bool IsServerRunning() => INetworkManager.Instance.IgnoreServerState || GetServerState() == ServerRootState.ServerState.Running;

    public static ServerRootState.ServerState GetServerState() =>
        GameManager.Instance.GetGameContext<IServerInfoGameContext>()!.ServerRootState.State;
}
