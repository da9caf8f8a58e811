using System.Text.Json.Nodes;
using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Servers;

/// <summary>Gives the reward for each achievement once, and stores the players' progress.</summary>
internal sealed class AchievementEvents : IServiceArea
{
    private const string Forbidden = "forbidden";
    private const long MaxSteps = 1_000_000;

    private AchievementRules _rules = new();
    private Rewards _rewards = null!;

    public void AddTo(BackendService backend, ServiceParts parts)
    {
        (_rules, _rewards) = (parts.Rules.GetAreaRules<AchievementRules>(), parts.Rewards);
        backend.On(Keys.Player.UnlockAchievementEventKey, Unlock);
        backend.On(Keys.Player.UpdateAchievementsEventKey, UpdateProgress, tellsPlayer: false);
    }

    /// <summary>Stores the player's progress, which never decreases: another device may report less.</summary>
    private JsonObject UpdateProgress(PlayerEvent asked)
    {
        if (asked.Attributes[Keys.Player.AchievementsProgress.Value] is not JsonObject told) return asked.Refuse(Keys.Player.AchievementsProgress.Value);
        if (asked.Data[Keys.Player.AchievementsProgress.Value] is not JsonObject known) asked.Data[Keys.Player.AchievementsProgress.Value] = known = [];
        foreach (string id in _rules.Rewards.Keys)
            if (told[id] is { } steps && Math.Clamp(JsonValues.Long(steps), 0, MaxSteps) is var reached && reached > JsonValues.Long(known[id])) known[id] = reached;
        return [];
    }

    private JsonObject Unlock(PlayerEvent asked)
    {
        string id = JsonValues.Text(asked, Keys.UID);
        if (!_rules.Rewards.TryGetValue(id, out RewardPack? reward)) return asked.Refuse(Keys.UID.Value);
        if (asked.Data[Keys.Player.Achievements.Value] is not JsonArray paid) asked.Data[Keys.Player.Achievements.Value] = paid = [];
        if (paid.Any(known => JsonValues.Text(known) == id)) return asked.Refuse(Forbidden);
        paid.Add((JsonNode)id);
        return new JsonObject { [Keys.JsonKey.Value] = new JsonObject { [Keys.Rewards.Value] = new JsonArray(_rewards.Give(asked, reward, id)) } };
    }
}
