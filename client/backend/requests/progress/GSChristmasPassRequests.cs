using Purchase;
using Zorvik.Kivo.Player;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Network;

/// <summary>Opens a day of the holiday calendar.</summary>
/// <param name="dayKey">The date, such as "2020-12-24".</param>
public sealed class GSOpenChristmasPassDayRequest(string dayKey, KivoPlayerProfile playerProfile, Action<bool>? callback) : IGSRequest
{
    private readonly string _dayKey = dayKey;
    private readonly KivoPlayerProfile _playerProfile = playerProfile;
    private readonly Action<bool>? _callback = callback;

    public override HttpTimeOut Timeout => HttpTimeOut.Normal;

    protected override void SendRequest() =>
        SendEvent(Keys.ChristmasPass.OpenDayEventKey.Value, new JSONClass { [Keys.UID.Value] = _dayKey });

    /// <summary>Also reads the player's balances, because opening a day gives a small gift.</summary>
    protected override bool Read(JSONNode data) =>
        Read(data, "christmas profile", _playerProfile.ChristmasPassProfile.SetFromJSON)
        && Read(data, "wallet profile", _playerProfile.WalletProfile.SetFromJSON);

    protected override void OnSuccess(JSONNode response) => _callback.Alive?.Invoke(true);

    protected override void OnFailure(JSONNode? response) => _callback.Alive?.Invoke(false);
}

/// <summary>Claims the main gift of a day that the player has already opened. This requires the holiday pass.</summary>
/// <inheritdoc cref="GSOpenChristmasPassDayRequest"/>
public sealed class GSClaimChristmasPassGiftRequest(
    string dayKey,
    KivoPlayerProfile playerProfile,
    Action<bool, ConsumablesDictionary?, List<RewardList>?>? callback
) : IGSRequest
{
    private readonly string _dayKey = dayKey;
    private readonly KivoPlayerProfile _playerProfile = playerProfile;
    private readonly Action<bool, ConsumablesDictionary?, List<RewardList>?>? _callback = callback;
    private ConsumablesDictionary? _totals;
    private List<RewardList>? _rewards;

    public override HttpTimeOut Timeout => HttpTimeOut.Normal;

    protected override void SendRequest() =>
        SendEvent(Keys.ChristmasPass.ClaimDayGiftEventKey.Value, new JSONClass { [Keys.UID.Value] = _dayKey });

    protected override bool Read(JSONNode data)
    {
        _rewards = ReadRewards(data[Keys.JsonKey.Value], out _totals);
        return Read(data, "christmas profile", _playerProfile.ChristmasPassProfile.SetFromJSON)
            && Read(data, "RnD profile", _playerProfile.RndProfile.SetFromJSON)
            && Read(data, "wallet profile", _playerProfile.WalletProfile.SetFromJSON);
    }

    protected override void OnSuccess(JSONNode response) => _callback.Alive?.Invoke(true, _totals, _rewards);

    protected override void OnFailure(JSONNode? response) => _callback.Alive?.Invoke(false, null, null);
}
