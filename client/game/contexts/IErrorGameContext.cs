using Analytics;
using MessageBoard;
using Zorvik.Network;
using static Zorvik.Network.NetworkError;

namespace Zorvik.GameManagement;

public enum RetryConnectionState
{
    /// <summary>No reconnection is running.</summary>
    Closed = 0,

    /// <summary>The player is asked how to continue, for example after a failed reconnection.</summary>
    Opened = 1,
    Waiting = 2,
    Count = 3,
}

/// <summary>Handles all errors that the player must see, including the recovery from them.</summary>
public abstract class IErrorGameContext(GameManager gameManager) : IGameContext(gameManager)
{
    private Listeners<Action<NetworkErrorWeight, NetworkErrorType>> _errorEvent;
    private Listeners<Action> _onMultiplayerLogout;

    /// <summary>Raised when an error is reported. `KivoErrorGameContext` doesn't raise it for fatal errors.</summary>
    public event Action<NetworkErrorWeight, NetworkErrorType> ErrorEvent
    {
        add => _errorEvent.Add(value);
        remove => _errorEvent.Remove(value);
    }

    public event Action OnMultiplayerLogout
    {
        add => _onMultiplayerLogout.Add(value);
        remove => _onMultiplayerLogout.Remove(value);
    }

    /// <summary>The displayed error. Its type is `None` if there is no error.</summary>
    public NetworkError NetworkError { get; set; } = new();

    public RetryConnectionState RetryConnectionStateProp { get; set; }

    /// <summary>Whether an error is displayed or the game is recovering from one.</summary>
    public bool IsHandlingError => NetworkError.Type != NetworkErrorType.None || RetryConnectionStateProp != RetryConnectionState.Closed;

    /// <summary>The message that an <see cref="IQuorErrorHandler"/> shows; null if there is none.</summary>
    public MessageBoardDialog? ErrorDialog { get; set; }
    public MessageBoardDialog? WaitingDialog { get; set; }

    /// <summary>Whether a time-out isn't an error, because the wait is intended.</summary>
    public bool IgnoreTimeOut { get; set; }
    public bool IsPaused { get; private set; }
    public bool Enabled { get; set; } = true;

    public NetworkErrorWeight CurrentErrorWeight =>
        NetworkError.Type == NetworkErrorType.None ? NetworkErrorWeight.None : NetworkError.ErrorWeight;

    public bool IsErrorMessageOpenned() => ErrorDialog is not null || WaitingDialog is not null;

    public override void OnUpdate()
    {
        if (Enabled && INetworkManager.HasInstance && INetworkManager.Instance.HttpClient is { } client && client != null)
            client.ActiveTimeOut = true;
    }

    public override void OnAppPause(bool paused) => IsPaused = paused;

    /// <summary>Handles an error. Returns its dialog if it is shown immediately, otherwise null.</summary>
    /// <param name="replaceIfAny">Whether to replace an error that is already displayed.</param>
    public abstract ConfirmDialogData? RaiseError(NetworkErrorType errorType, bool replaceIfAny);

    /// <summary>Handles the current error.</summary>
    public abstract ConfirmDialogData? HandleDisconnection();

    public void RaiseMultiplayerLogout()
    {
        _onMultiplayerLogout.Alive?.Invoke();
    }

    /// <summary>Reports the current error to all handlers, and a heavy one also to analytics.</summary>
    protected internal void RaiseErrorEvent()
    {
        if (CurrentErrorWeight == NetworkErrorWeight.Heavy)
        {
            if (AnalyticsManager.TryGetInstance?.GetService<ErrorDataService>() is { } service)
            {
                service.ErrorRaised(
                    IPlayerProfileGameContext.GetAnalyticsPlayerData(),
                    new ErrorRaisedParameters { Type = NetworkError.Type }
                );
            }
            else
            {
                Logger.LogWarning(GetType().Name, "Unable to get ErrorDataService from AnalyticsManager");
            }
        }
        NetworkErrorWeight weight = CurrentErrorWeight;
        NetworkErrorType type = NetworkError.Type;
        Utils.InvokeEach(_errorEvent.Alive, handler => handler(weight, type));
    }
}
