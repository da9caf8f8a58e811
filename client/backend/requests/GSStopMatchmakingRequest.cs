/*
 * Sends the match group with the stop event and reports the outcome as a bool. If the request ends
 * without success, it disconnects GSRTManager after the callback was told.
 */
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Network;

/// <summary>Ends the backend's search for a rival.</summary>
public sealed class GSStopMatchmakingRequest(string matchGroup, Action<bool>? callback) : IGSRequest
{
    public override HttpTimeOut Timeout => HttpTimeOut.Short;

    public override bool HandleError()
    {
        RaiseError(NetworkError.NetworkErrorType.MatchmakingError);
        return false;
    }

    protected override void SendRequest() =>
        SendEvent(Keys.Matchmaking.StopMatchmakingEventKey.Value, new JSONClass { [Keys.Matchmaking.MatchGroup.Value] = matchGroup });

    protected override void OnSuccess(JSONNode response) => callback.Alive?.Invoke(true);

    /// <summary>
    /// Not called after an attempt that may be repeated, so the connection stays up between
    /// attempts.
    /// </summary>
    protected override void OnFailure(JSONNode? response)
    {
        callback.Alive?.Invoke(false);
        GSRTManager.TryGetInstance?.Disconnect(nameof(GSStopMatchmakingRequest) + " - OnFailure()", triggerError: false);
    }
}
