using Analytics;
using MessageBoard;
using Zorvik.Network;
using static Zorvik.Network.NetworkError;

namespace Zorvik.GameManagement;

public enum RetryConnectionState
{
    /// <summary>No reconnection is under way.</summary>
    Closed = 0,

    /// <summary>The reconnection has failed: the player is asked again.</summary>
    Opened = 1,
    Waiting = 2,
    Count = 3,
}

/// <summary>Hears of every failure that the player must see, and leads the way out of it.</summary>
public abstract class IErrorGameContext(GameManager gameManager) : IGameContext(gameManager)
{
    private Listeners<Action<NetworkErrorWeight, NetworkErrorType>> _errorEvent;
    private Listeners<Action> _onMultiplayerLogout;

    /// <summary>Raised for every error from which the game can recover.</summary>
    public event Action<NetworkErrorWeight, NetworkErrorType> ErrorEvent
    {
        add => _errorEvent.Add(value);
        remove => _errorEvent.Remove(value);
    }

    public event Action OnMultiplayerLogout { add => _onMultiplayerLogout.Add(value); remove => _onMultiplayerLogout.Remove(value); }

    /// <summary>The one error that is shown; without a type when all is well.</summary>
    public NetworkError NetworkError { get; set; } = new();

    public RetryConnectionState RetryConnectionStateProp { get; set; }

    /// <summary>An error is shown, or the game comes back from one.</summary>
    public bool IsHandlingError => NetworkError.Type != NetworkErrorType.None || RetryConnectionStateProp != RetryConnectionState.Closed;

    /// <summary>The message that the framework's error handlers show.</summary>
    public MessageBoardDialog? ErrorDialog { get; set; }
    public MessageBoardDialog? WaitingDialog { get; set; }

    /// <summary>Somebody waits on purpose, so a time-out is no error.</summary>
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

    /// <summary>Answers the dialog, when one is shown at once.</summary>
    /// <param name="replaceIfAny">Takes the place of an error that is shown already.</param>
    public abstract ConfirmDialogData? RaiseError(NetworkErrorType errorType, bool replaceIfAny);

    /// <summary>Deals with the current error.</summary>
    public abstract ConfirmDialogData? HandleDisconnection();

    public void RaiseMultiplayerLogout()
    {
        _onMultiplayerLogout.Alive?.Invoke();
    }

    /// <summary>Tells everybody of the current error.</summary>
    protected internal void RaiseErrorEvent()
    {
        if (CurrentErrorWeight == NetworkErrorWeight.Heavy)
        {
            if (AnalyticsManager.TryGetInstance?.GetService<ErrorDataService>() is { } service)
                service.ErrorRaised(IPlayerProfileGameContext.GetAnalyticsPlayerData(), new ErrorRaisedParameters { Type = NetworkError.Type });
            else Logger.LogWarning(GetType().Name, "Unable to get ErrorDataService from AnalyticsManager");
        }
        (NetworkErrorWeight weight, NetworkErrorType type) = (CurrentErrorWeight, NetworkError.Type);
        Utils.InvokeEach(_errorEvent.Alive, handler => handler(weight, type));
    }
}
