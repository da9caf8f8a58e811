using System.Text.Json.Nodes;
using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Servers;

/// <summary>The slots in which a player's blueprints wait and are researched. The last slot is for paying players.</summary>
internal sealed class Blueprints(ResearchRules rules)
{
    // States of a slot.
    public const int Empty = 0;
    public const int Waiting = 1;
    public const int Researching = 2;

    public const int NoRarity = -1;

    public static JsonObject WriteEmptySlot(int uid) =>
        new()
        {
            [Keys.UID.Value] = uid,
            [Keys.RnD.Rarity.Value] = NoRarity,
            [Keys.RnD.ResearchStartTime.Value] = 0,
            [Keys.RnD.ResearchState.Value] = Empty,
            [Keys.Ranking.LeagueTier.Value] = 0,
        };

    public static List<JsonObject> SlotsOf(JsonObject player) =>
        [.. PlayerParts.GetResearch(player)[Keys.RnD.ResearchSlotsList.Value]!.AsArray().OfType<JsonObject>()];

    public static int StateOf(JsonObject slot) => JsonValues.Int(slot[Keys.RnD.ResearchState.Value]);

    /// <summary>Gives the player the next blueprint in the sequence of their league. Returns its rarity, or -1 if there is no free slot.</summary>
    public int Drop(PlayerChange player, DateTimeOffset time)
    {
        JsonObject research = PlayerParts.GetResearch(player.Data);
        int league = Rewards.LeagueOf(player.Data);
        int dropped = JsonValues.Int(research[Keys.RnD.DropSequence.Value]);
        if (
            rules.DropSequences.ElementAtOrDefault(league) is not { Count: > 0 } sequence
            || AddBlueprint(player, sequence[dropped % sequence.Count], [], time) is not { } slot
        )
            return NoRarity;
        research[Keys.RnD.DropSequence.Value] = dropped + 1;
        return JsonValues.Int(slot[Keys.RnD.Rarity.Value]);
    }

    /// <summary>Adds a blueprint to a free slot. Returns null if there is none.</summary>
    /// <param name="parts">The parts that the blueprint becomes; empty for random ones.</param>
    public static JsonObject? AddBlueprint(PlayerChange player, int rarity, IReadOnlyCollection<int> parts, DateTimeOffset time)
    {
        int open = ResearchRules.ResearchSlots - (Players.IsVIP(player.Data, time) ? 0 : ResearchRules.VIPResearchSlots);
        JsonObject? slot = SlotsOf(player.Data).Take(open).FirstOrDefault(static each => StateOf(each) == Empty);
        if (slot is null)
            return null;
        slot[Keys.RnD.Rarity.Value] = rarity;
        slot[Keys.RnD.ResearchState.Value] = Waiting;
        slot[Keys.Ranking.LeagueTier.Value] = Rewards.LeagueOf(player.Data);
        if (parts.Count > 0)
            slot[Keys.RnD.PerfsPartsDescsUIDs.Value] = new JsonArray([.. parts.Select(static part => (JsonNode)part)]);
        return slot;
    }

    /// <summary>Empties the slot. Returns the parts that the blueprint becomes; empty for random parts.</summary>
    public static List<int> Clear(JsonObject slot)
    {
        List<int> parts = [.. (slot[Keys.RnD.PerfsPartsDescsUIDs.Value] as JsonArray ?? []).Select(static part => JsonValues.Int(part))];
        JsonObject empty = WriteEmptySlot(JsonValues.Int(slot[Keys.UID.Value]));
        slot.Clear();
        foreach ((string key, JsonNode? value) in empty)
            slot[key] = value!.DeepClone();
        return parts;
    }

    /// <summary>Returns a blueprint's rarity. A later version may have better ones, which count as the best known rarity.</summary>
    public int RarityOf(JsonObject slot) =>
        Math.Clamp(JsonValues.Int(slot[Keys.RnD.Rarity.Value]), 0, rules.ResearchTimeInMinutes.Count - 1);

    public TimeSpan TimeLeft(JsonObject slot, DateTimeOffset now)
    {
        return DateTimeOffset
                .FromUnixTimeMilliseconds(JsonValues.Long(slot[Keys.RnD.ResearchStartTime.Value]))
                .AddMinutes(rules.ResearchTimeInMinutes[RarityOf(slot)]) - now;
    }

    /// <summary>Marks research that is over. The research then stays finished even if the clock is set back.</summary>
    public void MarkFinished(PlayerChange player)
    {
        foreach (JsonObject slot in SlotsOf(player.Data))
            if (StateOf(slot) == Researching && TimeLeft(slot, player.Time) <= TimeSpan.Zero)
                slot[Keys.RnD.ResearchStartTime.Value] = 0;
    }

    /// <summary>Returns whether another blueprint can be researched. Paying players can research more at the same time.</summary>
    public bool CanStart(PlayerEvent request)
    {
        int running = SlotsOf(request.Data)
            .Count(slot => StateOf(slot) == Researching && TimeLeft(slot, request.Time) > ResearchPrices.Tolerance);
        return running < (Players.IsVIP(request.Data, request.Time) ? ResearchRules.VIPResearchesAtOnce : ResearchRules.ResearchesAtOnce);
    }
}
