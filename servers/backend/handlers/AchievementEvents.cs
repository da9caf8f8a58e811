/*
 * Records players' achievement progress and pays out each achievement's reward. AddTo has to run
 * first, because it loads the rules and the reward service that both handlers use. Both handlers
 * accept only achievements that the rules list, and write straight into the player's stored data,
 * creating the progress object or the list of unlocked IDs when it's missing.
 */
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
        _rules = parts.Rules.GetAreaRules<AchievementRules>();
        _rewards = parts.Rewards;
        backend.On(Keys.Player.UnlockAchievementEventKey, Unlock);
        backend.On(Keys.Player.UpdateAchievementsEventKey, UpdateProgress, tellsPlayer: false);
    }

    /// <summary>Stores the player's progress, which never decreases: another device may report less.</summary>
    private JsonObject UpdateProgress(PlayerEvent request)
    {
        if (request.Attributes[Keys.Player.AchievementsProgress.Value] is not JsonObject progress)
            return request.Refuse(Keys.Player.AchievementsProgress.Value);
        if (request.Data[Keys.Player.AchievementsProgress.Value] is not JsonObject stored)
        {
            // The new object has to be attached to the player's data, or the steps written below
            // would be lost.
            stored = [];
            request.Data[Keys.Player.AchievementsProgress.Value] = stored;
        }
        // Looping over the rules' IDs instead of the sent ones keeps unknown IDs out of the stored
        // data. With 400 stored, a sent 300 changes nothing and a sent 2,000,000 is stored as
        // 1,000,000.
        foreach (string id in _rules.Rewards.Keys)
            if (
                progress[id] is { } steps
                && Math.Clamp(JsonValues.Long(steps), 0, MaxSteps) is var reached
                && reached > JsonValues.Long(stored[id])
            )
                stored[id] = reached;
        return [];
    }

    private JsonObject Unlock(PlayerEvent request)
    {
        string id = JsonValues.Text(request, Keys.UID);
        if (!_rules.Rewards.TryGetValue(id, out RewardPack? reward))
            return request.Refuse(Keys.UID.Value);
        if (request.Data[Keys.Player.Achievements.Value] is not JsonArray unlocked)
        {
            unlocked = [];
            request.Data[Keys.Player.Achievements.Value] = unlocked;
        }
        // This check makes the reward a one-time payment, so it has to come before the ID is added
        // and the reward given.
        if (unlocked.Any(achievement => JsonValues.Text(achievement) == id))
            return request.Refuse(Forbidden);
        unlocked.Add((JsonNode)id);
        return new JsonObject
        {
            [Keys.JsonKey.Value] = new JsonObject { [Keys.Rewards.Value] = new JsonArray(_rewards.Give(request, reward, id)) },
        };
    }
}
