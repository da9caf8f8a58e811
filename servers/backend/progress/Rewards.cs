using System.Text.Json.Nodes;
using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Servers;

/// <summary>Hands things over to players, and writes down what it was for their game to show.</summary>
internal sealed class Rewards(GameRules rules)
{
    /// <summary>Categories of inventories.</summary>
    public const string Vehicles = "Vehicle", Helmets = "OfficialHelmet";

    // What the game calls currencies and the occasion.
    private const string Tickets = "KivoTicket", Points = "ResourcePoint", Purchase = "Purchase";

    /// <param name="name">Of what it is for.</param>
    public JsonNode Give(PlayerEvent player, RewardPack pack, string name)
    {
        Wallets.Add(player, Keys.Wallet.KivoTickets, pack.KivoTickets);
        Wallets.Add(player, Keys.Wallet.ResourcePoints, pack.ResourcePoints);
        foreach ((string category, List<string> items) in pack.Items)
            foreach (string item in items) AddItem(player.Data, category, item);
        if (pack.Parts > 0) GiveParts(player, Enumerable.Repeat((int?)null, pack.Parts));
        return new JsonObject
        {
            [Keys.UID.Value] = 0,
            [Keys.Purchase.RewardDeliveryType.Value] = Purchase,
            [Keys.Rewards.Value] = new JsonArray([.. Write((Tickets, pack.KivoTickets), (Points, pack.ResourcePoints))]),
            [Keys.Purchase.Items.Value] = new JsonArray([.. pack.Items.Values.SelectMany(static items => items).Select(static item =>
                (JsonNode)new JsonObject { [Keys.UID.Value] = item })]),
            [Keys.Purchase.Item.Value] = name,
            [Keys.Purchase.Context.Value] = "",
        };
    }

    /// <summary>Any parts that the player's league knows, one of each rarity that is named. Answers which.</summary>
    /// <param name="rarities">Null for any but the legendary ones.</param>
    /// <param name="league">Null for the player's own.</param>
    public List<int> GiveParts(PlayerEvent player, IEnumerable<int?> rarities, int? league = null)
    {
        const int legendary = 3;
        int tier = league ?? LeagueOf(player.Data);
        var parts = new PlayerParts(player.Data);
        List<int> found = [];
        foreach (int? rarity in rarities)
        {
            int[] known = rarity is { } wanted ? rules.Research.FindParts(tier, wanted)
                : [.. rules.Research.Parts.Where(part => part.Value.League >= tier && part.Value.Rarity < legendary).Select(static part => part.Key)];
            if (known.Length == 0) continue;
            found.Add(known[player.Chance.Next(known.Length)]);
            parts.Add(found[^1]);
        }
        Save(player.Data, parts);
        return found;
    }

    public void Save(JsonObject player, PlayerParts parts) => parts.Save(CountOpenPlaces(player));

    /// <summary>Of a deck. They are those of the best league that the player has reached: nobody loses one again.</summary>
    public int CountOpenPlaces(JsonObject player)
    {
        List<int> open = rules.Research.DeckSlotsPerLeague;
        int best = Math.Min(LeagueOf(player), Told.Int(player[Keys.Player.Ranking.Value]![Keys.Ranking.HighestLeagueReached.Value]));
        return open.Count == 0 ? ResearchRules.FirstDeckSlots : open[Math.Clamp(best, 0, open.Count - 1)];
    }

    public static int CountItems(JsonObject player, string category, string item) =>
        (player[Keys.Player.Inventory.Value]![category] as JsonArray)?.OfType<JsonObject>().Sum(owned => Told.Int(owned[item])) ?? 0;

    public static void AddItem(JsonObject player, string category, string item)
    {
        JsonNode inventory = player[Keys.Player.Inventory.Value]!;
        if (inventory[category] is not JsonArray items) inventory[category] = items = [];
        if (items.OfType<JsonObject>().FirstOrDefault(owned => owned.ContainsKey(item)) is { } known) known[item] = Told.Int(known[item]) + 1;
        else items.Add((JsonNode)new JsonObject { [item] = 1 });
    }

    public static int LeagueOf(JsonObject player) => Told.Int(player[Keys.Player.Ranking.Value]![Keys.Ranking.LeagueTier.Value]);

    private static IEnumerable<JsonNode> Write(params (string Currency, int Amount)[] amounts) =>
        from each in amounts where each.Amount != 0 select new JsonObject { [Keys.Type.Value] = each.Currency, [Keys.Values.Value] = each.Amount };
}
