/*
 * Turns experience already added to a player's balance into level-ups. UpdateLevel compares the
 * levels before and after the gain, gives the rewards in between through Give, and reports them in
 * one message. Give calls back here when a pack contains experience.
 */
using System.Text.Json.Nodes;
using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Servers;

// Experience raises players to new levels. Each new level may bring a reward.
internal sealed partial class Rewards
{
    /// <param name="gained">The experience that was just added to the player's balance.</param>
    public void UpdateLevel(PlayerChange player, int gained)
    {
        ExperienceRules ladder = rules.Experience;
        long experience = Wallets.Balance(player, Keys.Wallet.XP);
        int before = ladder.FindLevel(experience - gained);
        int level = ladder.FindLevel(experience);
        if (level <= before)
            return;
        var lists = new JsonArray();
        // Going from level 2 to 4 rewards 3 and 4.
        for (int passed = before + 1; passed <= level; passed++)
        {
            if (ladder.Levels[passed].Reward is not { } pack)
                continue;
            // Experience in this pack starts a nested UpdateLevel, which handles only levels above
            // the one computed here and adds its message first.
            JsonObject list = Give(player, pack, "", LevelUp);
            list[QuorServer.Parameters.Event.Value] = 0;
            list[Keys.Experience.Level.Value] = passed;
            lists.Add((JsonNode)list);
        }
        // Differences between the two levels also cover passed levels without a reward.
        player.AddMessage(
            Keys.Experience.LevelChangedExtensionCode.Value,
            new JsonObject
            {
                [Keys.Experience.Level.Value] = level,
                [Keys.RnD.RndPoints.Value] = ladder.Levels[level].RndPoints - ladder.Levels[before].RndPoints,
                [Keys.RnD.DeckCount.Value] = ladder.Levels[level].DeckCount - ladder.Levels[before].DeckCount,
                [Keys.Rewards.Value] = lists,
            }
        );
    }
}
