using Zorvik.Kivo.Player;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Network;

/// <summary>Takes the car or the helmet that comes with a pass. The other one's code stays empty.</summary>
public sealed class GSClaimPassGiftRequest(
    KivoPlayerProfile playerProfile, string passUID, string carShortCode, string helmetShortCode, Action<bool, List<RewardList>?>? callback) : IGSRequest
{
    public override HttpTimeOut Timeout => HttpTimeOut.Normal;

    public override bool HandleError()
    {
        RaiseError(NetworkError.NetworkErrorType.HeavyServerError);
        return false;
    }

    protected override void SendRequest() => SendEvent(Keys.SeasonPass.ClaimPendingRewardGiftEventKey.Value, new JSONClass
    {
        [Keys.UID.Value] = passUID, [Keys.SeasonPass.CarShortCode.Value] = carShortCode, [Keys.SeasonPass.HelmetShortCode.Value] = helmetShortCode,
    });

    protected override bool Read(JSONNode data) => Read(data, "R&D profile", playerProfile.RndProfile.SetFromJSON)
        && Read(data, "season passes data", playerProfile._SetSeasonPassesFromJSON)
        && Read(data, "KivoInventoryProfile", playerProfile.KivoInventoryProfile.SetFromJSON);

    /// <summary>What was chosen needs no list.</summary>
    protected override void OnSuccess(JSONNode response) => callback.Alive?.Invoke(true, null);

    protected override void OnFailure(JSONNode? response) => callback.Alive?.Invoke(false, null);
}
