/*
 * Gives up the multiplayer connection after a failed request instead of repeating it.
 * HandleLightError acts only on a light error with the retry state Closed, and its route depends
 * on what is running and on whether the system can show the error. Where a level is running and no
 * connection is being made, each route leads to ReturnToMap, either at once or after a click on
 * the game's own message.
 */
using MessageBoard;
using Zorvik.Network;
using static Zorvik.Network.NetworkError;

namespace Zorvik.GameManagement;

/// <summary>
/// Handles failed requests in single player on consoles. A failure ends the connection to multiplayer. It also ends a running race and returns the
/// player to the world map.
/// </summary>
public sealed class QuorLightErrorHandler_localGP(IErrorGameContext context) : IQuorLightErrorHandler(context)
{
    protected override NetworkErrorType LightErrorType => NetworkErrorType.MultiplayerNetworkError;

    public override bool CanHandleLightErrors() => base.CanHandleLightErrors() && !IsConnectionRunning();

    public override void HandleLightError()
    {
        if (Context.RetryConnectionStateProp != RetryConnectionState.Closed || Context.CurrentErrorWeight != NetworkErrorWeight.Light)
            return;
        // Without a level to leave, the request ends without a message. While a connection is
        // still being made, LeaveMultiplayer isn't called either.
        if (IsConnectionRunning() || !IsLevelRunning())
        {
            HttpClient.Instance.TerminatePendingRequest();
            if (!IsConnectionRunning())
                LeaveMultiplayer();
            return;
        }
        if (!SystemMessaging.SystemMessaging.Instance.CanShowError())
        {
            OpenErrorMessage(OnLightErrorMessageClicked);
            return;
        }
        bool isAvailable = NetworkUtils.Instance.IsNetworkAvailable();
        Log(isAvailable ? "Network is Available" : "Network is NOT Available");
        if (!isAvailable)
            Log("Focus has not been lost recently, call OS's message");
        HandleNetworkError();
        // With the network available, the return to the map follows at once. The button only fills
        // the parameter, as the handler doesn't read it.
        if (isAvailable)
            OnLightErrorMessageClicked(new MessageBoardButton(DialogButtonResult.Confirm));
        else
            OpenErrorMessage(OnLightErrorMessageClicked);
    }

    public override void OnLightErrorMessageClicked(MessageBoardButton button) => ReturnToMap();

    /// <summary>Shows a network error, unless the device has already done so after refusing the connection.</summary>
    public void HandleNetworkError()
    {
        if (!NetworkUtils.Instance.HandleNetworkRequestResult().IsSuccess())
        {
            Log("Error has been raised by OS.");
            return;
        }
        Log("Request has not raise error, so show default message...");
        SystemMessaging.SystemMessaging.Instance.ShowNetworkConnectionError();
    }

    public void HandleAccountError()
    {
        Log("Raise account connection error...");
        SystemMessaging.SystemMessaging.Instance.ShowAccountConnectionError();
    }

    private static void Log(string text) => Logger.LogError(nameof(QuorLightErrorHandler_localGP), text);
}
