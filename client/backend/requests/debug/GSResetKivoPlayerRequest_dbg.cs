/*
 * Sends a debug event without attributes, loads the player data of the reply into the current
 * KivoPlayerProfile, and tells the callback only whether the request succeeded.
 */
using Zorvik.Kivo.Player;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Network;

/// <summary>Resets a developer's profile to that of a new player. Backends for players don't support it.</summary>
public sealed class GSResetKivoPlayerRequest_dbg(Action<bool>? callback) : IGSRequest
{
    public override HttpTimeOut Timeout => HttpTimeOut.Short;

    protected override void SendRequest() => SendEvent(Keys.Debug.ResetPlayerEventKey.Value);

    protected override bool Read(JSONNode data)
    {
        if (KivoPlayerProfile.Current is { } player)
            return player.SetFromJSON(data[Keys.JsonKey.Value]);
        // Without a current profile of this type there is nothing to update, so this is logged and
        // the reply still counts as read.
        Logger.LogError(GetType().Name, "Player profile cast failed.");
        return true;
    }

    protected override void OnSuccess(JSONNode response) => callback.Alive?.Invoke(true);

    protected override void OnFailure(JSONNode? response) => callback.Alive?.Invoke(false);
}
