/*
 * Requests the player's data and applies it to the given profile before the callback is told. The
 * server time in the same response then sets the reference of ZorvikTime.
 */
using Zorvik.Common.Player;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Network;

/// <summary>Fetches the player's complete data again.</summary>
public sealed class GSUpdatePlayerProfileRequest(IPlayerProfile player, Action<bool>? callback) : IGSRequest
{
    public override HttpTimeOut Timeout => HttpTimeOut.Normal;

    protected override void SendRequest() => SendEvent(Keys.Player.GetPlayerDataEventKey.Value);

    protected override bool Read(JSONNode data)
    {
        // If the profile refuses the data, the attempt fails and the time reference isn't touched.
        if (!player.SetFromJSON(data[Keys.JsonKey.Value]))
            return false;
        ZorvikTime.TryGetInstance?._InitializeReference(GSExtensions.GetDate(data, Keys.Time.ServerTime.Value));
        return true;
    }

    protected override void OnSuccess(JSONNode response) => callback.Alive?.Invoke(true);

    protected override void OnFailure(JSONNode? response) => callback.Alive?.Invoke(false);

    public override bool HandleError()
    {
        // True makes GiveUp drop the waiting requests too, unless the last attempt timed out.
        RaiseError(NetworkError.NetworkErrorType.PlayerProfileFetchingError);
        return true;
    }
}
