using Zorvik.Kivo.Player;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Network;

/// <summary>Lets developers watch adverts again immediately. Backends for players don't support it.</summary>
public sealed class GSResetAdsProfileRequest_dgb(KivoPlayerProfile playerProfile, Action<bool>? callback) : IGSRequest
{
    private readonly KivoPlayerProfile _playerProfile = playerProfile;
    private readonly Action<bool>? _callback = callback;

    public override HttpTimeOut Timeout => HttpTimeOut.Short;

    protected override void SendRequest() => SendEvent(Keys.Debug.ResetAdsProfileEventKey.Value);

    protected override bool Read(JSONNode data) => Read(data, "ads profile", _playerProfile.AdsProfile.SetFromJSON);

    protected override void OnSuccess(JSONNode response) => _callback.Alive?.Invoke(true);

    protected override void OnFailure(JSONNode? response) => _callback.Alive?.Invoke(false);
}

/// <summary>Gives developers all parts, cars and official helmets. Backends for players don't support it.</summary>
public sealed class GSUnlockEverythingRequest_dbg(KivoPlayerProfile playerProfile, Action<bool>? callback) : IGSRequest
{
    private readonly KivoPlayerProfile _playerProfile = playerProfile;
    private readonly Action<bool>? _callback = callback;

    public override HttpTimeOut Timeout => HttpTimeOut.Long;

    public override bool HandleError()
    {
        RaiseError(NetworkError.NetworkErrorType.HeavyServerError);
        return false;
    }

    protected override void SendRequest() => SendEvent(Keys.Debug.UnlockEverythingEventKey.Value);

    protected override bool Read(JSONNode data) => Read(data, "player profile", _playerProfile.SetFromJSON);

    protected override void OnSuccess(JSONNode response) => _callback.Alive?.Invoke(true);

    protected override void OnFailure(JSONNode? response) => _callback.Alive?.Invoke(false);
}

/// <summary>Shifts the time of seasons, the shop and leagues for developers. Backends for players don't support it.</summary>
public sealed class GSSetPlayerDateOffsetMS_dbg(long offset) : IGSRequest
{
    public override HttpTimeOut Timeout => HttpTimeOut.Short;

    protected override void SendRequest() =>
        SendEvent(Keys.Debug.SetPlayerDateOffsetMSEventKey.Value, new JSONClass { [Keys.Offset.Value] = offset });
}
