/*
 * Sends the player's mission lists and daily cooldowns together with the UID of one collected
 * mission and the expected reward, then overwrites the same profile object with the backend's
 * answer. SendRequest reads the lists from the profile when it runs, while the collected UID is
 * fixed at construction. Read stores the answered rewards in _rewards and OnSuccess passes them
 * on, so Read has to run before OnSuccess.
 */
using System.Globalization;
using Zorvik.Kivo.Missions;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Network;

/// <summary>Stores the player's missions, and claims the reward of the completed mission.</summary>
/// <param name="rewardUID">The reward that the game expects. The backend decides which reward the player gets.</param>
/// <param name="run">The ID of this run of the mission, so that the reward is given only once.</param>
public sealed class GSUpdateMissionsProfileRequest(
    KivoMissionsProfile missionsProfile,
    string rewardUID,
    Action<bool, List<RewardList>?>? callback,
    string? run = null
) : IGSRequest(run)
{
    private readonly KivoMissionsProfile _missionsProfile = missionsProfile;
    private readonly string _rewardUID = rewardUID;
    private readonly Action<bool, List<RewardList>?>? _callback = callback;
    /// <summary>
    /// Copied at construction, so the request still names the same mission if the profile's
    /// CollectedMissionUID changes before SendRequest runs.
    /// </summary>
    private readonly int _collectedMissionUID = missionsProfile.CollectedMissionUID;
    /// <summary>
    /// Null until Read fills it, and still null if the response holds no rewards, so the callback
    /// can receive true together with null.
    /// </summary>
    private List<RewardList>? _rewards;

    public override HttpTimeOut Timeout => HttpTimeOut.Normal;

    public override bool HandleError()
    {
        RaiseError(NetworkError.NetworkErrorType.ProgressionUpdateError);
        return true;
    }

    /// <summary>
    /// Cooldown dates use the round-trip "O" format with the invariant culture, so the text doesn't
    /// depend on the device's language and keeps seven fractional digits: half a second ends in
    /// .5000000.
    /// </summary>
    protected override void SendRequest() =>
        SendEvent(
            Keys.Player.UpdateMissionsProfileEventKey.Value,
            new JSONClass
            {
                [Keys.Player.MissionsProfile.Value] = new JSONClass
                {
                    [Keys.Missions.CompletedOneTimeMissions.Value] = Write(_missionsProfile.CompletedOneTimeMissionsIds),
                    [Keys.Missions.CurrentMissionsIds.Value] = Write(_missionsProfile.CurrentMissionIds),
                    [Keys.Missions.DailyMissionsIds.Value] = Write(_missionsProfile.DailyMissionIds),
                    [Keys.Missions.DailyMissionsCooldown.Value] = new JSONArray(
                        _missionsProfile.DailyMissionsCooldown.Select(static cooldown => new JSONClass
                        {
                            [Keys.Missions.DailyMissionsCooldownDate.Value] = cooldown.LastDate.ToString("O", CultureInfo.InvariantCulture),
                            [Keys.Missions.DailyMissionsCooldownTicks.Value] = cooldown.Ticks,
                        })
                    ),
                    [Keys.Missions.DailyMissionsPoolLeague.Value] = _missionsProfile.DailyMissionsPoolLeague,
                    [Keys.Missions.DailyMissionsPoolMissionIndex.Value] = _missionsProfile.DailyMissionsPoolMissionIndex,
                },
                [Keys.Missions.CollectedMissionId.Value] = _collectedMissionUID,
                [Keys.Reward.Value] = _rewardUID,
            }
        );

    /// <summary>Reads the response. The player keeps the reward, even if the rest is invalid.</summary>
    protected override bool Read(JSONNode data)
    {
        // An unreadable profile is only logged, because returning here would lose the rewards that
        // are read next.
        if (!_missionsProfile.SetFromJSON(data))
            Logger.LogError(GetType().Name, "Failed to parse player missions profile");
        _rewards = ReadRewards(data, out _);
        if (_rewards is null)
            Logger.LogWarning(GetType().Name, $"No rewards JSON contained in response JSON :\n{data}");
        return true;
    }

    protected override void OnSuccess(JSONNode response) => _callback.Alive?.Invoke(true, _rewards);

    protected override void OnFailure(JSONNode? response) => _callback.Alive?.Invoke(false, null);

    /// <summary>
    /// The cast turns each int into a JSONNode, the element type the array is built from. No IDs
    /// give an empty array, not a missing key.
    /// </summary>
    private static JSONArray Write(IEnumerable<int> ids) => new(ids.Select(static id => (JSONNode)id));
}
