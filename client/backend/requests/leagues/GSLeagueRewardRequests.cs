/*
 * Claims league rewards and brings the player's ranking and R&D profiles up to date from the
 * reply. GSLeagueRewardRequest does the shared work: Read keeps the rewards and their totals in
 * fields and loads the profiles, and OnSuccess hands those fields to the callback, so it depends
 * on Read having run. The derived classes supply the event and its attributes.
 */
using Purchase;
using Zorvik.Kivo.Player;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Network;

/// <summary>Claims a reward for the player's standing in the leagues.</summary>
public abstract class GSLeagueRewardRequest(KivoPlayerProfile player, Action<bool, ConsumablesDictionary?, List<RewardList>?>? callback)
    : IGSRequest
{
    private readonly KivoPlayerProfile _player = player;
    private readonly Action<bool, ConsumablesDictionary?, List<RewardList>?>? _callback = callback;
    /// <summary>
    /// Null until Read fills it together with _rewards. OnFailure passes null instead of these
    /// fields, so a reply that was only partly read gives the caller no rewards.
    /// </summary>
    private ConsumablesDictionary? _totals;
    private List<RewardList>? _rewards;

    public override HttpTimeOut Timeout => HttpTimeOut.Long;

    protected KivoPlayerProfile Player => _player;

    public override bool HandleError()
    {
        RaiseError(NetworkError.NetworkErrorType.ProgressionUpdateError, replaceIfAny: true);
        return true;
    }

    protected override bool Read(JSONNode data)
    {
        _rewards = ReadRewards(data[Keys.JsonKey.Value], out _totals);
        // Stops at the first profile that can't be read. If the ranking fails, the R&D profile
        // stays untouched; if the R&D profile fails, the ranking has already changed.
        return Read(data, "ranking profile", _player.Ranking.SetFromJSON) && Read(data, "R&D profile", _player.RndProfile.SetFromJSON);
    }

    protected override void OnSuccess(JSONNode response) => _callback.Alive?.Invoke(true, _totals, _rewards);

    protected override void OnFailure(JSONNode? response) => _callback.Alive?.Invoke(false, null, null);
}

/// <summary>Claims a reward for reaching a number of cups.</summary>
/// <param name="rewardIndex">Index in the catalog's list.</param>
public sealed class GSConsumeLeagueProgressionRewardsRequest(
    KivoPlayerProfile player,
    int rewardIndex,
    Action<bool, ConsumablesDictionary?, List<RewardList>?>? callback
) : GSLeagueRewardRequest(player, callback)
{
    private readonly int _rewardIndex = rewardIndex;

    protected override void SendRequest() =>
        SendEvent(Keys.Ranking.ConsumeLeagueProgressionRewardsEventKey.Value, new JSONClass { [Keys.Index.Value] = _rewardIndex });

    protected override void OnSuccess(JSONNode response)
    {
        // Raised before the base class invokes the callback, so listeners on the ranking react
        // before the code that made the request.
        Player.Ranking.TriggerLeagueProgressionRewardCollectedEvent();
        base.OnSuccess(response);
    }
}

/// <summary>Claims the reward for a season in the best league.</summary>
/// <param name="pendingRewardEliteSeasonPartitionCode">The season's ID.</param>
public sealed class GSConsumeEliteSeasonRewardRequest(
    KivoPlayerProfile player,
    string pendingRewardEliteSeasonPartitionCode,
    Action<bool, ConsumablesDictionary?, List<RewardList>?>? callback
) : GSLeagueRewardRequest(player, callback)
{
    private readonly string _pendindRewardEliteSeasonPartitionCode = pendingRewardEliteSeasonPartitionCode;

    /// <summary>
    /// Names the season under the same key as GSGetEliteLeaderboardRequest. Reading the reply and
    /// notifying the caller are left to the base class.
    /// </summary>
    protected override void SendRequest() =>
        SendEvent(
            Keys.Ranking.ConsumeEliteSeasonRewardEventKey.Value,
            new JSONClass { [Keys.Ranking.EliteSeasonPartitionCode.Value] = _pendindRewardEliteSeasonPartitionCode }
        );
}
