/*
 * Reports which type of advert was watched and loads the profiles that its reward changes. Read
 * chooses them by _adType and finishes with the ads profile; OnSuccess then passes on the part IDs
 * that Read has stored.
 */
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Player.Ads;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Network;

/// <summary>Claims the reward for an advert that was watched to its end.</summary>
/// <param name="callback">Receives whether the request has succeeded and, for a daily gift, the catalog IDs of the car parts in it.</param>
public sealed class GSAdWatchedRequest(KivoAdType adType, KivoPlayerProfile playerProfile, Action<bool, int[]?>? callback) : IGSRequest
{
    private readonly KivoAdType _adType = adType;
    private readonly KivoPlayerProfile _playerProfile = playerProfile;
    private readonly Action<bool, int[]?>? _callback = callback;
    /// <summary>
    /// Filled only for a daily gift. For other types it stays null, so the callback gets true with
    /// null.
    /// </summary>
    private int[]? _partsDescsUIDs;

    public override HttpTimeOut Timeout => HttpTimeOut.Normal;

    public override bool HandleError()
    {
        RaiseError(NetworkError.NetworkErrorType.AdViewingError);
        return false;
    }

    protected override void SendRequest() =>
        SendEvent(Keys.Ads.AdWatchedEventKey.Value, new JSONClass { [Keys.Type.Value] = (int)_adType });

    /// <summary>
    /// The ads profile is read only if the switch gives true, and each chain stops at its first
    /// failure. If the shop profile of a daily gift is unreadable, the R&amp;D profile has already
    /// changed but the ads profile hasn't. A new ad type needs its own case, or this throws when
    /// the reply is read.
    /// </summary>
    protected override bool Read(JSONNode data) =>
        _adType switch
        {
            KivoAdType.MainMenu => Read(data, "wallet profile", _playerProfile.WalletProfile.SetFromJSON),
            KivoAdType.BoostDuelRewards or KivoAdType.SkipChallenge => true,
            KivoAdType.DailyGift => ReadParts(data, out _partsDescsUIDs)
                && Read(data, "RnD profile", _playerProfile.RndProfile.SetFromJSON)
                && Read(data, "shop profile", _playerProfile.ShopProfile.SetFromJSON),
            _ => throw new NotImplementedException($"Ad type {_adType} is not handled."),
        } && Read(data, "ads profile", _playerProfile.AdsProfile.SetFromJSON);

    protected override void OnSuccess(JSONNode response) => _callback.Alive?.Invoke(true, _partsDescsUIDs);

    protected override void OnFailure(JSONNode? response) => _callback.Alive?.Invoke(false, null);
}
