using System.Text.Json.Nodes;
using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Servers;

/// <summary>Gives rewards to players, and lists them for the game to show.</summary>
internal sealed partial class Rewards(GameRules rules)
{
    // Inventory categories.
    public const string Vehicles = "Vehicle";
    public const string Helmets = "OfficialHelmet";
    public const string Offers = "Store";

    /// <summary>Category of parts. They are added to the player's parts instead of the inventory.</summary>
    public const string NamedParts = "PerformancePart";

    // Occasions for rewards, as the game names them.
    public const string Purchase = "Purchase";
    public const string LevelUp = "LevelUp";
    public const string GrandPrix = "GPEvent";

    // Currencies, as the game names them.
    private const string Tickets = "KivoTicket";
    private const string Points = "ResourcePoint";
    private const string Experience = "XP";

    /// <summary>Gives the reward to the player. Returns the list of given things, which the game shows.</summary>
    /// <param name="name">What the reward is for, for example the ID of a bought item.</param>
    /// <param name="occasion">The occasion for the reward, as the game names it.</param>
    public JsonObject Give(PlayerChange player, RewardPack pack, string name, string occasion = Purchase)
    {
        Wallets.Add(player, Keys.Wallet.KivoTickets, pack.KivoTickets);
        Wallets.Add(player, Keys.Wallet.ResourcePoints, pack.ResourcePoints);
        foreach ((string category, List<string> items) in pack.Items)
            if (category == NamedParts)
                AddParts(player.Data, items);
            else
                foreach (string item in items)
                    AddItem(player.Data, category, item);
        IEnumerable<string> given = pack
            .Items.Values.SelectMany(static items => items)
            .Concat(GiveParts(player, ListRarities(pack)).Select(static part => $"{part}"));
        JsonObject list = Describe(pack, given, name, occasion);
        if (pack.Experience > 0)
        {
            Wallets.Add(player, Keys.Wallet.XP, pack.Experience);
            UpdateLevel(player, pack.Experience);
        }
        return list;
    }

    /// <summary>Describes a reward that hasn't been given yet. Its random parts are missing, because they are only chosen when it is given.</summary>
    public static JsonObject Describe(RewardPack pack, string name, string occasion) =>
        Describe(pack, pack.Items.Values.SelectMany(static items => items), name, occasion);

    public static int CountItems(JsonObject player, string category, string item) =>
        (player[Keys.Player.Inventory.Value]![category] as JsonArray)?.OfType<JsonObject>().Sum(owned => JsonValues.Int(owned[item])) ?? 0;

    public static bool OwnsAll<T>(JsonObject player, string category, IEnumerable<T> items) =>
        items.All(item => CountItems(player, category, $"{item}") > 0);

    public static void AddItem(JsonObject player, string category, string item)
    {
        JsonNode inventory = player[Keys.Player.Inventory.Value]!;
        if (inventory[category] is not JsonArray items)
        {
            items = [];
            inventory[category] = items;
        }
        if (items.OfType<JsonObject>().FirstOrDefault(owned => owned.ContainsKey(item)) is { } existing)
            existing[item] = JsonValues.Int(existing[item]) + 1;
        else
            items.Add((JsonNode)new JsonObject { [item] = 1 });
    }

    /// <summary>Removes all copies of an item. Returns false if the player has none.</summary>
    public static bool RemoveItem(JsonObject player, string category, string item)
    {
        if (CountItems(player, category, item) == 0)
            return false;
        JsonArray items = player[Keys.Player.Inventory.Value]![category]!.AsArray();
        foreach (JsonObject owned in items.OfType<JsonObject>().ToArray())
            if (owned.Remove(item) && owned.Count == 0)
                items.Remove(owned);
        return true;
    }

    public static int LeagueOf(JsonObject player) => JsonValues.Int(player[Keys.Player.Ranking.Value]![Keys.Ranking.LeagueTier.Value]);

    private static JsonObject Describe(RewardPack pack, IEnumerable<string> items, string name, string occasion) =>
        new()
        {
            [Keys.UID.Value] = 0,
            [Keys.Purchase.RewardDeliveryType.Value] = occasion,
            [Keys.Rewards.Value] = new JsonArray([
                .. Write((Tickets, pack.KivoTickets), (Points, pack.ResourcePoints), (Experience, pack.Experience)),
            ]),
            [Keys.Purchase.Items.Value] = new JsonArray([
                .. items.Select(static item => (JsonNode)new JsonObject { [Keys.UID.Value] = item }),
            ]),
            [Keys.Purchase.Item.Value] = name,
            [Keys.Purchase.Context.Value] = "",
        };

    private static IEnumerable<JsonNode> Write(params (string Currency, int Amount)[] amounts) =>
        from each in amounts
        where each.Amount != 0
        select new JsonObject { [Keys.Type.Value] = each.Currency, [Keys.Values.Value] = each.Amount };
}
