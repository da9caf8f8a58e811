using Zorvik.Achievements;
using Zorvik.Kivo.Player;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Network;

/// <summary>Claims the reward of an achievement. The services pay each one once.</summary>
public sealed class GSUnlockAchievementRequest(
    Achievement achievement,
    KivoPlayerProfile player,
    Action<bool, Achievement, RewardList?>? callback
) : IGSRequest($"achievement {achievement.CommonId}")
{
    private RewardList? _rewards;

    public override HttpTimeOut Timeout => HttpTimeOut.Normal;

    protected override void SendRequest() =>
        SendEvent(Keys.Player.UnlockAchievementEventKey.Value, new JSONClass { [Keys.UID.Value] = achievement.CommonId });

    protected override bool Read(JSONNode data)
    {
        _rewards = ReadRewards(data[Keys.JsonKey.Value], out _)?.FirstOrDefault();
        return Read(data, "achievements", player.SetAchievementsFromPlayerJSON);
    }

    protected override void OnSuccess(JSONNode response) => callback.Alive?.Invoke(true, achievement, _rewards);

    protected override void OnFailure(JSONNode? response) => callback.Alive?.Invoke(false, achievement, null);
}
