using System.Text.Json.Nodes;
using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Servers;

// Players get random parts that can be found in their league. If a part is epic or legendary, players with a subscription can choose between this
// part and another.
internal sealed partial class Rewards
{
    private const int Epic = 2;
    private const int Legendary = 3;

    /// <summary>
    /// Gives the player a random part of each given rarity, and returns the parts. If the player can choose between two parts, only the first is
    /// returned.
    /// </summary>
    /// <param name="rarities">A null entry stands for any rarity except legendary.</param>
    /// <param name="league">Null for the player's own.</param>
    public List<int> GiveParts(PlayerChange player, IEnumerable<int?> rarities, int? league = null)
    {
        int tier = league ?? LeagueOf(player.Data);
        bool mayChoose = Players.IsVIP(player.Data, player.Time);
        var parts = new PlayerParts(player.Data);
        List<int> found = [];
        foreach (int? rarity in rarities)
        {
            int[] candidates = rarity is { } value ? rules.Research.FindParts(tier, value) : FindUsualParts(tier);
            if (candidates.Length == 0)
                continue;
            int drawn = candidates[player.RandomSource.Next(candidates.Length)];
            found.Add(drawn);
            int[] others =
                mayChoose && rules.Research.Parts[drawn].Rarity >= Epic
                    ? [.. rules.Research.FindParts(tier, rules.Research.Parts[drawn].Rarity).Where(part => part != drawn)]
                    : [];
            if (others.Length == 0)
                parts.Add(drawn);
            else
                OfferChoice(player.Data, drawn, others[player.RandomSource.Next(others.Length)]);
        }
        if (found.Count > 0)
            Save(player.Data, parts);
        return found;
    }

    public void Save(JsonObject player, PlayerParts parts) => parts.Save(CountOpenPlaces(player));

    /// <summary>
    /// Returns the number of unlocked slots in a deck. The best league that the player ever reached counts, so that no slot is locked again.
    /// </summary>
    public int CountOpenPlaces(JsonObject player)
    {
        List<int> open = rules.Research.DeckSlotsPerLeague;
        int best = Math.Min(LeagueOf(player), JsonValues.Int(player[Keys.Player.Ranking.Value]![Keys.Ranking.HighestLeagueReached.Value]));
        return open.Count == 0 ? ResearchRules.FirstDeckSlots : open[Math.Clamp(best, 0, open.Count - 1)];
    }

    private void AddParts(JsonObject player, List<string> named)
    {
        var parts = new PlayerParts(player);
        foreach (string part in named)
            parts.Add(JsonValues.Int(part));
        Save(player, parts);
    }

    /// <summary>Returns the parts of all rarities except legendary.</summary>
    private int[] FindUsualParts(int tier) =>
        [.. rules.Research.Parts.Where(part => part.Value.League >= tier && part.Value.Rarity < Legendary).Select(static part => part.Key)];

    private static IEnumerable<int?> ListRarities(RewardPack pack) =>
        Enumerable
            .Repeat((int?)null, pack.Parts)
            .Concat(pack.PartsByRarity.SelectMany(static (count, rarity) => Enumerable.Repeat((int?)rarity, count)));

    private static void OfferChoice(JsonObject player, params ReadOnlySpan<int> parts)
    {
        JsonArray choices = PlayerParts.GetResearch(player)[Keys.RnD.VIPPartsChoices.Value]!.AsArray();
        int lastId = choices.Select(static choice => JsonValues.Int(choice?[Keys.UID.Value])).DefaultIfEmpty().Max();
        var offer = new JsonObject
        {
            [Keys.UID.Value] = lastId + 1,
            [Keys.RnD.PerfsPartsDescsUIDs.Value] = new JsonArray([.. parts.ToArray().Select(static part => (JsonNode)part)]),
        };
        choices.Add((JsonNode)offer);
    }
}
