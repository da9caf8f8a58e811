using MessageBoard;
using Network;
using Zorvik.Common.Player;
using Zorvik.Network;

namespace Zorvik.GameManagement;

/// <summary>Handles failed requests. The client can keep a failed request until the player has decided how to continue.</summary>
public abstract class IQuorLightErrorHandler(IErrorGameContext context) : IQuorErrorHandler(context), IHttpRequestErrorHandler
{
    /// <summary>The error code if another device is using the account.</summary>
    public const uint AccountInUse = 10032;

    /// <summary>Error codes after which a request doesn't wait for the player's decision.</summary>
    private static readonly uint[] _lightErrorIgnored = [AccountInUse, (uint)HttpStatus.Aborted];

    private Listeners<Action> _onErrorHandled;

    public event Action OnErrorHandled
    {
        add => _onErrorHandled.Add(value);
        remove => _onErrorHandled.Remove(value);
    }

    /// <summary>The type of error that is reported for a failed request.</summary>
    protected virtual NetworkError.NetworkErrorType LightErrorType => NetworkError.NetworkErrorType.LightServerError;

    private static HttpErrorHandler? Errors => INetworkManager.HasInstance ? INetworkManager.Instance.HttpErrorHandler : null;

    public override void OnStart() => HttpClient.Instance.ConnectErrorHandler(this);

    public override void OnUpdate() => CheckNetworkErrors();

    public void CheckNetworkErrors()
    {
        if (Context.CurrentErrorWeight == NetworkError.NetworkErrorWeight.Heavy)
            return;
        CheckLightErrors();
        if (Context.CurrentErrorWeight == NetworkError.NetworkErrorWeight.Light && !IsLightErrorHandled())
            HandleLightError();
        if (Context.NetworkError.Type != NetworkError.NetworkErrorType.None)
            Errors?.ClearPendingError();
    }

    public virtual bool IsLightErrorHandled() =>
        Context is { ErrorDialog: not null, RetryConnectionStateProp: not RetryConnectionState.Closed };

    public virtual void HandleLightError()
    {
        if (
            !IsConnectionRunning()
            && IsLevelRunning()
            && Context.RetryConnectionStateProp == RetryConnectionState.Closed
            && Context.CurrentErrorWeight == NetworkError.NetworkErrorWeight.Light
        )
            OpenErrorMessage(OnLightErrorMessageClicked);
    }

    public abstract void OnLightErrorMessageClicked(MessageBoardButton button);

    /// <summary>Makes the pending error of the HTTP client the current error.</summary>
    public virtual void CheckLightErrors()
    {
        if (!CanHandleLightErrors() || Errors is not { HasPendingError: true } errors)
            return;
        Context.NetworkError.NetworkErrorMessage = errors.PendingErrorMessage;
        Context.NetworkError.Type = LightErrorType;
        NetworkErrorHelper.GetErrorMessage(Context.NetworkError);
        errors.ClearPendingError();
        RaiseErrorHandled();
    }

    public virtual bool TerminateOnError(HttpRequest request) => !IsHandledAsLightError(request);

    public virtual bool PauseEngineOnError(HttpRequest request) => IsHandledAsLightError(request);

    public virtual void OnRequestError(HttpRequest request)
    {
        if (!IsHandledAsLightError(request))
            return;
        CheckLightErrors();
        HandleLightError();
    }

    public virtual bool CanHandleLightErrors() =>
        INetworkManager.HasInstance
        && INetworkManager.Instance is { BreakOnError: true, AllowOfflineMode: false }
        && GameManager.Instance.PlayerProfile is { _MultiplayerState: IPlayerProfile.MultiplayerSigningState.Signed } player
        && player.IsSigned();

    protected void RaiseErrorHandled()
    {
        _onErrorHandled.Alive?.Invoke();
    }

    /// <summary>Returns whether the failed request waits for the player's decision. During a heavy error, no request waits.</summary>
    private bool IsHandledAsLightError(HttpRequest request) =>
        Context.CurrentErrorWeight != NetworkError.NetworkErrorWeight.Heavy
        && CanHandleLightErrors()
        && Errors?.RaiseError(request) == true
        && !_lightErrorIgnored.Contains(request.Response.ErrorCode);
}
