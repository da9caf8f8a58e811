using MessageBoard;
using Zorvik.Network;
using static GameManager;

namespace Zorvik.GameManagement;

/// <summary>One kind of error, as games of the framework deal with it: an error context hands its moments on to handlers.</summary>
public abstract class IQuorErrorHandler(IErrorGameContext context)
{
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
        if (context.ErrorDialog is not null) ConfirmDialogManager.Instance.DiscardTopDialog();
        context.ErrorDialog = null;
        context.RetryConnectionStateProp = RetryConnectionState.Closed;
    }
}

/// <summary>Errors after which the game begins anew.</summary>
public abstract class IQuorHeavyErrorHandler(IErrorGameContext context) : IQuorErrorHandler(context)
{
    public bool IsServerRunning() => INetworkManager.Instance.IgnoreServerState || GetServerState() == ServerRootState.ServerState.Running;

    public static ServerRootState.ServerState GetServerState() =>
        GameManager.Instance.GetGameContext<IServerInfoGameContext>()!.ServerRootState.State;
}
