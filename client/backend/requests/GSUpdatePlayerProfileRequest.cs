using Zorvik.Common.Player;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Network;

/// <summary>Fetches the whole player anew.</summary>
public sealed class GSUpdatePlayerProfileRequest(IPlayerProfile player, Action<bool>? callback) : IGSRequest
{
    public override HttpTimeOut Timeout => HttpTimeOut.Normal;

    protected override void SendRequest() => SendEvent(Keys.Player.GetPlayerDataEventKey.Value);

    protected override void OnSuccess(JSONNode response)
    {
        JSONNode data = response[BackendProtocol.ScriptData]!;
        if (!player.SetFromJSON(data[Keys.JsonKey.Value]))
        {
            OnFailure(response);
            return;
        }
        ZorvikTime.TryGetInstance?._InitializeReference(GSExtensions.GetDate(data, Keys.Time.ServerTime.Value));
        callback.Alive?.Invoke(true);
        base.OnSuccess(response);
    }

    protected override void OnFailure(JSONNode? response)
    {
        callback.Alive?.Invoke(false);
        base.OnFailure(response);
    }

    public override bool HandleError()
    {
        RaiseError(NetworkError.NetworkErrorType.PlayerProfileFetchingError);
        return false;
    }
}
