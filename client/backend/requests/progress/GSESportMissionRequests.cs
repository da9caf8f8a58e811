using Purchase;
using Zorvik.Kivo.Player;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Network;

/// <summary>Ends the player's current e-sport mission, by completing or skipping it.</summary>
public abstract class GSEndESportMissionRequest(
    KivoPlayerProfile playerProfile,
    string eventKey,
    Action<bool, ConsumablesDictionary?, List<RewardList>?>? callback,
    string? id = null
) : IGSRequest(id)
{
    private readonly KivoPlayerProfile _playerProfile = playerProfile;
    private readonly string _eventKey = eventKey;
    private readonly Action<bool, ConsumablesDictionary?, List<RewardList>?>? _callback = callback;
    private ConsumablesDictionary? _totals;
    private List<RewardList>? _rewards;

    public override HttpTimeOut Timeout => HttpTimeOut.Normal;

    protected override void SendRequest() =>
        SendEvent(_eventKey, new JSONClass { [Keys.UID.Value] = _playerProfile.ESportProfile.CurrentMissionUID });

    protected override bool Read(JSONNode data)
    {
        _rewards = ReadRewards(data[Keys.JsonKey.Value], out _totals);
        return Read(data, "e-sport profile", _playerProfile.ESportProfile.SetFromJSON);
    }

    protected override void OnSuccess(JSONNode response) => _callback.Alive?.Invoke(true, _totals, _rewards);

    protected override void OnFailure(JSONNode? response) => _callback.Alive?.Invoke(false, null, null);
}

/// <summary>Completes the mission.</summary>
/// <param name="run">The ID of this run of the mission, so that the reward is given only once.</param>
public sealed class GSCompleteESportMissionRequest(
    KivoPlayerProfile playerProfile,
    Action<bool, ConsumablesDictionary?, List<RewardList>?>? callback,
    string? run = null
) : GSEndESportMissionRequest(playerProfile, Keys.ESport.CompleteMissionEventKey.Value, callback, run);

/// <summary>Skips the mission for a price.</summary>
public sealed class GSSkipESportMissionRequest(
    KivoPlayerProfile playerProfile,
    Action<bool, ConsumablesDictionary?, List<RewardList>?>? callback
) : GSEndESportMissionRequest(playerProfile, Keys.ESport.SkipMissionEventKey.Value, callback)
{
    private readonly KivoPlayerProfile _player = playerProfile;

    protected override bool Read(JSONNode data) => base.Read(data) && Read(data, "wallet profile", _player.WalletProfile.SetFromJSON);
}

/// <summary>Stores the player's progress in the mission.</summary>
public sealed class GSUpdateESportMissionsProgressionRequest(
    KivoPlayerProfile playerProfile,
    string missionProgressionJSON,
    Action<bool>? callback
) : IGSRequest
{
    private readonly KivoPlayerProfile _playerProfile = playerProfile;
    private readonly string _missionProgressionJSON = missionProgressionJSON;
    private readonly Action<bool>? _callback = callback;

    public override HttpTimeOut Timeout => HttpTimeOut.Normal;

    protected override void SendRequest() =>
        SendEvent(
            Keys.ESport.UpdateMissionsProgressionEventKey.Value,
            new JSONClass { [Keys.ESport.MissionsProgressionJSON.Value] = JSONNode.Parse(_missionProgressionJSON) }
        );

    protected override bool Read(JSONNode data) => Read(data, "e-sport profile", _playerProfile.ESportProfile.SetFromJSON);

    protected override void OnSuccess(JSONNode response) => _callback.Alive?.Invoke(true);

    protected override void OnFailure(JSONNode? response) => _callback.Alive?.Invoke(false);
}
