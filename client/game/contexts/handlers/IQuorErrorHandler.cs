using MessageBoard;
using Zorvik.Common.Player;
using Zorvik.Network;
using static GameManager;

namespace Zorvik.GameManagement;

/// <summary>One kind of error, as games of the framework deal with it: an error context hands its moments on to handlers.</summary>
public abstract class IQuorErrorHandler(IErrorGameContext context)
{
    private bool _isCameraEnabled;

    protected IErrorGameContext Context => context;

    public virtual void OnCreate()
    {
    }

    public virtual void OnStart()
    {
    }

    public virtual void OnUpdate()
    {
    }

    public virtual bool IsLevelRunning() => !SceneManager.Instance.IsLoadingLevels
        && GameManager.Instance.CurrentGameLoopState is GameLoopState.Running or GameLoopState.Paused;

    public virtual bool IsStartLevelRunning() =>
        !SceneManager.Instance.IsLoadingLevels && GameManager.Instance.CurrentGameLoopState == GameLoopState.PreStart;

    public virtual bool IsConnectionRunning() => GameManager.Instance.GetGameContext<IInitializerGameContext>()?.ConnectionRunning == true;

    /// <summary>Shows the current error, in the place of one that is shown already.</summary>
    public void OpenErrorMessage(Action<MessageBoardButton>? callback)
    {
        if (context.ErrorDialog is { } old) ConfirmDialogManager.Instance.DiscardDialog(old);
        context.ErrorDialog = NetworkErrorHelper.ShowErrorDialog(context.NetworkError, callback)?.Dialog;
        context.RetryConnectionStateProp = RetryConnectionState.Opened;
    }

    public void CloseErrorMessage()
    {
        if (context.ErrorDialog is { } shown) ConfirmDialogManager.Instance.DiscardDialog(shown);
        context.ErrorDialog = null;
        context.RetryConnectionStateProp = RetryConnectionState.Closed;
    }

    /// <summary>Errors are seen where no level brings a camera.</summary>
    public void EnableUICamera(bool cameraEnabled)
    {
        if (cameraEnabled == _isCameraEnabled || CameraManager.TryGetInstance is not { DefaultCamera: { } camera } cameras || camera == null) return;
        _isCameraEnabled = cameraEnabled;
        if (cameraEnabled) cameras.PushCamera(camera, CameraTransition.Cut);
        else cameras.PopCamera(CameraTransition.Cut);
    }

    protected void OpenWaitingMessage() => context.WaitingDialog = NetworkErrorHelper.ShowWaitingDialog()?.Dialog;

    protected void CloseWaitingMessage()
    {
        if (context.WaitingDialog is { } waiting) ConfirmDialogManager.Instance.DiscardDialog(waiting);
        context.WaitingDialog = null;
    }

    /// <summary>Whoever waits for an answer hears that there won't be one.</summary>
    protected static void EndRequests()
    {
        INetworkManager.Instance.HttpErrorHandler?.ClearPendingError();
        HttpClient.Instance.TerminatePendingRequest();
        HttpClient.Instance._EndWaitingRequestsWithError();
    }

    /// <summary>Lets the player play alone from now on.</summary>
    protected void LeaveMultiplayer()
    {
        EndRequests();
        if (context.GameManager.PlayerProfile is { } player) player._MultiplayerState = IPlayerProfile.MultiplayerSigningState.NotSigned;
    }

    /// <summary>The answer to an error that has only cost the player the others.</summary>
    protected void ReturnToMap()
    {
        context.ErrorDialog = null;
        context.NetworkError.Clear();
        context.RetryConnectionStateProp = RetryConnectionState.Closed;
        LeaveMultiplayer();
        context.RaiseMultiplayerLogout();
        if (context.GameManager.CurrentGameModeType != DunvikGameModes.Map) context.GameManager.ReplaceGameMode(SceneNames.Map, DunvikGameModes.Map);
    }
}

/// <summary>Errors after which the game begins anew.</summary>
public abstract class IQuorHeavyErrorHandler(IErrorGameContext context) : IQuorErrorHandler(context)
{
    public bool IsServerRunning() => INetworkManager.Instance.IgnoreServerState || GetServerState() == ServerRootState.ServerState.Running;

    public static ServerRootState.ServerState GetServerState() =>
        GameManager.Instance.GetGameContext<IServerInfoGameContext>()!.ServerRootState.State;
}
