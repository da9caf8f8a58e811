using Zorvik.Kivo.Player;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Network;

/// <summary>Takes the parts that a paying player is given each day.</summary>
public sealed class GSGetDailyGiftVIPRequest(KivoPlayerProfile playerProfile, Action<bool, int[]?>? callback) : IGSRequest
{
    private int[]? _partsDescsUIDs;

    public override HttpTimeOut Timeout => HttpTimeOut.Normal;

    public override bool HandleError()
    {
        RaiseError(NetworkError.NetworkErrorType.ProgressionUpdateError);
        return true;
    }

    protected override void SendRequest() => SendEvent(Keys.Purchase.GetDailyGiftVIPEventKey.Value);

    protected override bool Read(JSONNode data) => ReadParts(data, out _partsDescsUIDs)
        && Read(data, "R&D profile", playerProfile.RndProfile.SetFromJSON) && Read(data, "shop profile", playerProfile.ShopProfile.SetFromJSON);

    protected override void OnSuccess(JSONNode response) => callback.Alive?.Invoke(true, _partsDescsUIDs);

    protected override void OnFailure(JSONNode? response) => callback.Alive?.Invoke(false, null);
}
