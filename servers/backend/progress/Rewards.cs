using System.Text.Json.Nodes;
using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Servers;

/// <summary>Gives rewards to players, and lists them for the game to show.</summary>
internal sealed class Rewards(GameRules rules)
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

    private const int Epic = 2;
    private const int Legendary = 3;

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

    /// <summary>
    /// Gives the player a random part of each given rarity that can be found in a league, and returns the parts. Instead of an epic or legendary part,
    /// players with a subscription can choose between two parts. Only the first of them is returned.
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

    /// <summary>Raises the player to the levels that their experience has reached, and gives the rewards of these levels.</summary>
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
        for (int passed = before + 1; passed <= level; passed++)
        {
            if (ladder.Levels[passed].Reward is not { } pack)
                continue;
            JsonObject list = Give(player, pack, "", LevelUp);
            list[QuorServer.Parameters.Event.Value] = 0;
            list[Keys.Experience.Level.Value] = passed;
            lists.Add((JsonNode)list);
        }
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

    private void AddParts(JsonObject player, List<string> named)
    {
        var parts = new PlayerParts(player);
        foreach (string part in named)
            parts.Add(JsonValues.Int(part));
        Save(player, parts);
    }

    private static IEnumerable<int?> ListRarities(RewardPack pack) =>
        Enumerable
            .Repeat((int?)null, pack.Parts)
            .Concat(pack.PartsByRarity.SelectMany(static (count, rarity) => Enumerable.Repeat((int?)rarity, count)));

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

    /// <summary>Returns the parts of all rarities except legendary.</summary>
    private int[] FindUsualParts(int tier) =>
        [.. rules.Research.Parts.Where(part => part.Value.League >= tier && part.Value.Rarity < Legendary).Select(static part => part.Key)];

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
