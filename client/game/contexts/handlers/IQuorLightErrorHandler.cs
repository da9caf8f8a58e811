using MessageBoard;
using Network;
using Zorvik.Common.Player;
using Zorvik.Network;

namespace Zorvik.GameManagement;

/// <summary>Requests that failed: the client holds them until the player has decided.</summary>
public abstract class IQuorLightErrorHandler(IErrorGameContext context) : IQuorErrorHandler(context), IHttpRequestErrorHandler
{
    /// <summary>Codes with which the server only says no.</summary>
    private static readonly uint[] _ignoredErrors = [10032, 10033];

    private Listeners<Action> _onErrorHandled;

    public event Action OnErrorHandled { add => _onErrorHandled.Add(value); remove => _onErrorHandled.Remove(value); }

    private static HttpErrorHandler? Errors => INetworkManager.HasInstance ? INetworkManager.Instance.HttpErrorHandler : null;

    public override void OnStart() => HttpClient.Instance.ConnectErrorHandler(this);
    public override void OnUpdate() => CheckNetworkErrors();

    public void CheckNetworkErrors()
    {
        if (Context.CurrentErrorWeight == NetworkError.NetworkErrorWeight.Heavy) return;
        CheckLightErrors();
        if (Context.CurrentErrorWeight == NetworkError.NetworkErrorWeight.Light && !IsLightErrorHandled()) HandleLightError();
        if (Context.NetworkError.Type != NetworkError.NetworkErrorType.None) Errors?.ClearPendingError();
    }

    public virtual bool IsLightErrorHandled() =>
        Context is { ErrorDialog: not null, RetryConnectionStateProp: not RetryConnectionState.Closed };

    public virtual void HandleLightError()
    {
        if (!IsConnectionRunning() && IsLevelRunning() && Context.RetryConnectionStateProp == RetryConnectionState.Closed
            && Context.CurrentErrorWeight == NetworkError.NetworkErrorWeight.Light) OpenErrorMessage(OnLightErrorMessageClicked);
    }

    public abstract void OnLightErrorMessageClicked(MessageBoardButton button);

    /// <summary>Takes over what the client has kept.</summary>
    public virtual void CheckLightErrors()
    {
        if (!CanHandleLightErrors() || Errors is not { HasPendingError: true } errors) return;
        Context.NetworkError.NetworkErrorMessage = errors.PendingErrorMessage;
        Context.NetworkError.Type = NetworkError.NetworkErrorType.LightServerError;
        NetworkErrorHelper.GetErrorMessage(Context.NetworkError);
        errors.ClearPendingError();
        RaiseErrorHandled();
    }

    public virtual bool TerminateOnError(HttpRequest request) => !IsMine(request);
    public virtual bool PauseEngineOnError(HttpRequest request) => IsMine(request);

    public virtual void OnRequestError(HttpRequest request)
    {
        if (!IsMine(request)) return;
        CheckLightErrors();
        HandleLightError();
    }

    public virtual bool CanHandleLightErrors() =>
        INetworkManager.HasInstance && INetworkManager.Instance is { BreakOnError: true, AllowOfflineMode: false }
        && GameManager.Instance.PlayerProfile is { _MultiplayerState: IPlayerProfile.MultiplayerSigningState.Signed } player
        && player.IsSigned();

    protected void RaiseErrorHandled()
    {
        _onErrorHandled.Alive?.Invoke();
    }

    private bool IsMine(HttpRequest request) =>
        CanHandleLightErrors() && Errors?.RaiseError(request) == true && !_ignoredErrors.Contains(request.Response.ErrorCode);
}
