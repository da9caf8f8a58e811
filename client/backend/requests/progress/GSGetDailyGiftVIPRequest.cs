using Zorvik.Kivo.Player;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Network;

/// <summary>Claims the car parts that a player with VIP status gets each day.</summary>
public sealed class GSGetDailyGiftVIPRequest(KivoPlayerProfile playerProfile, Action<bool, int[]?>? callback) : IGSRequest
{
    private readonly KivoPlayerProfile _playerProfile = playerProfile;
    private readonly Action<bool, int[]?>? _callback = callback;
    private int[]? _partsDescsUIDs;

    public override HttpTimeOut Timeout => HttpTimeOut.Normal;

    public override bool HandleError()
    {
        RaiseError(NetworkError.NetworkErrorType.ProgressionUpdateError);
        return true;
    }

    protected override void SendRequest() => SendEvent(Keys.Purchase.GetDailyGiftVIPEventKey.Value);

    protected override bool Read(JSONNode data) =>
        ReadParts(data, out _partsDescsUIDs)
        && Read(data, "R&D profile", _playerProfile.RndProfile.SetFromJSON)
        && Read(data, "shop profile", _playerProfile.ShopProfile.SetFromJSON);

    protected override void OnSuccess(JSONNode response) => _callback.Alive?.Invoke(true, _partsDescsUIDs);

    protected override void OnFailure(JSONNode? response) => _callback.Alive?.Invoke(false, null);
}
