/*
 * Sends one event without attributes and reduces the outcome to a bool: true once the backend has
 * accepted it, false when the request ends without success, not after each failed attempt.
 */
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Network;

/// <summary>Requests the reward for the newsletter, which is given once.</summary>
public sealed class GSRewardNewsletterSubscriptionRequest(Action<bool>? callback) : IGSRequest
{
    public override HttpTimeOut Timeout => HttpTimeOut.Normal;

    protected override void SendRequest() => SendEvent(Keys.Player.RewardNewsletterSubscriptionEventKey.Value);

    protected override void OnSuccess(JSONNode response) => callback.Alive?.Invoke(true);

    protected override void OnFailure(JSONNode? response) => callback.Alive?.Invoke(false);
}
