using Zorvik.Kivo.Player;
using Zorvik.Kivo.Player.Ads;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Network;

/// <summary>The player has watched an advert to its end, and gets what was promised.</summary>
/// <param name="callback">Hears of the parts that a daily gift held.</param>
public sealed class GSAdWatchedRequest(KivoAdType adType, KivoPlayerProfile playerProfile, Action<bool, int[]?>? callback) : IGSRequest
{
    private int[]? _partsDescsUIDs;

    public override HttpTimeOut Timeout => HttpTimeOut.Normal;

    public override bool HandleError()
    {
        RaiseError(NetworkError.NetworkErrorType.AdViewingError);
        return false;
    }

    protected override void SendRequest() => SendEvent(Keys.Ads.AdWatchedEventKey.Value, new JSONClass { [Keys.Type.Value] = (int)adType });

    protected override bool Read(JSONNode data) => adType switch
    {
        KivoAdType.MainMenu => Read(data, "wallet profile", playerProfile.WalletProfile.SetFromJSON),
        KivoAdType.BoostDuelRewards or KivoAdType.SkipChallenge => true,
        KivoAdType.DailyGift => ReadParts(data, out _partsDescsUIDs) && Read(data, "RnD profile", playerProfile.RndProfile.SetFromJSON)
            && Read(data, "shop profile", playerProfile.ShopProfile.SetFromJSON),
        _ => throw new NotImplementedException($"Ad type {adType} is not handled."),
    } && Read(data, "ads profile", playerProfile.AdsProfile.SetFromJSON);

    protected override void OnSuccess(JSONNode response) => callback.Alive?.Invoke(true, _partsDescsUIDs);

    protected override void OnFailure(JSONNode? response) => callback.Alive?.Invoke(false, null);
}
