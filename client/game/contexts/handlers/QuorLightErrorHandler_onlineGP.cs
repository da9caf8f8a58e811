/*
 * Runs a cycle of confirming, repeating and judging a failed request. A click on the message
 * repeats the pending request, and OnRequestSucceed then clears the error, asks again, or replaces
 * the error with a heavy one and logs out. The retry count lasts from the first click to the end
 * of the cycle.
 */
using MessageBoard;
using Zorvik.Network;
using static Zorvik.Network.NetworkError;

namespace Zorvik.GameManagement;

/// <summary>Repeats a failed request when the player confirms. If it fails again, logs the player out.</summary>
public sealed class QuorLightErrorHandler_onlineGP(IErrorGameContext context) : IQuorLightErrorHandler(context)
{
    /// <summary>
    /// With 1, the first failed repeat gives up: the click raises the count to 1, and 1 &lt; 1 is
    /// false.
    /// </summary>
    private const int LightErrorRetryMaxCount = 1;

    private int _lightErrorRetryCount;

    public override void OnLightErrorMessageClicked(MessageBoardButton button)
    {
        _lightErrorRetryCount++;
        Context.ErrorDialog = null;
        Context.RetryConnectionStateProp = RetryConnectionState.Waiting;
        OpenWaitingMessage();
        HttpClient client = HttpClient.Instance;
        client.OnRequestComplete += OnRequestSucceed;
        if (client.PendingRequest is not null)
            client.RestartPendingRequest();
        // The request was abandoned while the message was open, so there is nothing to repeat.
        else
            OnRequestSucceed(success: true);
    }

    private void OnRequestSucceed(bool success)
    {
        HttpClient client = HttpClient.Instance;
        // Removed at once, or later requests of the shared client would come here too.
        client.OnRequestComplete -= OnRequestSucceed;
        CloseWaitingMessage();
        if (!success && _lightErrorRetryCount < LightErrorRetryMaxCount)
        {
            OpenErrorMessage(OnLightErrorMessageClicked);
            return;
        }
        Context.NetworkError.Clear();
        Context.RetryConnectionStateProp = RetryConnectionState.Closed;
        _lightErrorRetryCount = 0;
        if (success)
            return;
        EndRequests();
        Context.RaiseError(NetworkErrorType.HeavyServerError, replaceIfAny: true);
        Context.GameManager.GetGameContext<IPlayerProfileGameContext>()?.PerformPlayerLogout();
    }
}
