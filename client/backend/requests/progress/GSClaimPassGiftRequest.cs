using Zorvik.Kivo.Player;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Network;

/// <summary>Claims either the car or the helmet that comes with a pass. Only the short code of the chosen item is set.</summary>
public sealed class GSClaimPassGiftRequest(
    KivoPlayerProfile playerProfile,
    string passUID,
    string carShortCode,
    string helmetShortCode,
    Action<bool, List<RewardList>?>? callback
) : IGSRequest
{
    private readonly KivoPlayerProfile _playerProfile = playerProfile;
    private readonly string _passUID = passUID;
    private readonly string _carShortCode = carShortCode;
    private readonly string _helmetShortCode = helmetShortCode;
    private readonly Action<bool, List<RewardList>?>? _callback = callback;

    public override HttpTimeOut Timeout => HttpTimeOut.Normal;

    public override bool HandleError()
    {
        RaiseError(NetworkError.NetworkErrorType.HeavyServerError);
        return false;
    }

    protected override void SendRequest() =>
        SendEvent(
            Keys.SeasonPass.ClaimPendingRewardGiftEventKey.Value,
            new JSONClass
            {
                [Keys.UID.Value] = _passUID,
                [Keys.SeasonPass.CarShortCode.Value] = _carShortCode,
                [Keys.SeasonPass.HelmetShortCode.Value] = _helmetShortCode,
            }
        );

    protected override bool Read(JSONNode data) =>
        Read(data, "R&D profile", _playerProfile.RndProfile.SetFromJSON)
        && Read(data, "season passes data", _playerProfile._SetSeasonPassesFromJSON)
        && Read(data, "KivoInventoryProfile", _playerProfile.KivoInventoryProfile.SetFromJSON);

    /// <summary>Calls the callback with null instead of a list of rewards. The player already knows the gift, because they have chosen it.</summary>
    protected override void OnSuccess(JSONNode response) => _callback.Alive?.Invoke(true, null);

    protected override void OnFailure(JSONNode? response) => _callback.Alive?.Invoke(false, null);
}
