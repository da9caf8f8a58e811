using System.Text.Json.Nodes;
using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Servers;

/// <summary>The current offers for a player. They change at midnight UTC.</summary>
internal static class Shop
{
    private const int DailySlots = 2;
    private const long DayMilliseconds = 24 * 60 * 60 * 1000;
    private const string NoRarity = "None";
    private const string NoPack = "-1";

    /// <summary>
    /// The key in the player's shop data for today's purchases of items with a daily limit. Under an item's ID is the number of purchases that the
    /// player hasn't used yet, as in all earlier versions except 1.3.0. The used ones are counted separately, see <see cref="GetUsedKey"/>.
    /// </summary>
    private const string BoughtTodayKey = "boughtToday";

    /// <summary>The key under which version 1.3.0 stored the used purchases. They are also included in its <see cref="BoughtTodayKey"/>.</summary>
    private const string FormerUsedTodayKey = "usedToday";

    /// <summary>The key in the player's shop data that shows whether <see cref="GrantFormerCar"/> has checked the player.</summary>
    private const string FormerCarCheckedKey = "carKept";

    /// <summary>Rarities, as the game names them.</summary>
    private static readonly string[] _rarities = ["Regular", "Rare", "Epic", "Legendary"];

    /// <summary>Creates an empty shop, which is filled when the player signs in.</summary>
    public static JsonObject Write() =>
        new()
        {
            [Keys.DailyPack.NextUpdate.Value] = 0,
            [Keys.Purchase.LatestDailyGiftVIPDate.Value] = 0,
            [Keys.League.LeaguePromoEndDate.Value] = 0,
            [Keys.DailyPack.DailyPartSlots.Value] = new JsonArray([
                .. Enumerable.Range(0, DailySlots).Select(static _ => WriteSlot("", NoRarity)),
            ]),
            [Keys.DailyPack.FreeDailySlot.Value] = WriteSlot("", NoRarity),
        };

    public static JsonObject GetShop(JsonObject player) => player[Keys.Player.ShopProfile.Value]!.AsObject();

    /// <summary>Returns how many copies of an item the player has bought today. Only items with a daily limit are counted.</summary>
    public static int CountBought(JsonObject player, string id) =>
        CountUnused(player, id) + JsonValues.Int(GetShop(player)[BoughtTodayKey]?[GetUsedKey(id)]);

    /// <summary>Returns how many of today's purchases of an item the player hasn't used yet.</summary>
    public static int CountUnused(JsonObject player, string id) => JsonValues.Int(GetShop(player)[BoughtTodayKey]?[id]);

    /// <summary>Uses up today's purchases of an item. They still count towards the daily limit.</summary>
    public static void UseBought(JsonObject player, string id) => UseBought(player, id, CountUnused(player, id));

    /// <param name="most">Daily limit. When it is reached, the game shows the item as sold out.</param>
    public static void AddBought(JsonObject player, string id, int count, int most = int.MaxValue)
    {
        JsonObject shop = GetShop(player);
        if (shop[BoughtTodayKey] is not JsonObject bought)
        {
            bought = [];
            shop[BoughtTodayKey] = bought;
        }
        bought[id] = CountUnused(player, id) + count;
        IEnumerable<string> others = (shop[Keys.Purchase.SoldOut.Value] as JsonArray ?? [])
            .Select(JsonValues.Text)
            .Where(other => other != id);
        shop[Keys.Purchase.SoldOut.Value] = new JsonArray([
            .. (CountBought(player, id) < most ? others : others.Append(id)).Select(static each => (JsonNode)each),
        ]);
    }

    /// <summary>Marks today's free pack as taken.</summary>
    public static void ConsumeFreePack(JsonObject player)
    {
        if (GetShop(player)[Keys.DailyPack.FreeDailySlot.Value] is JsonObject slot)
            slot[Keys.Purchase.Item.Value] = NoPack;
    }

    public static void RefreshDaily(PlayerChange player, GameRules game)
    {
        GrantFormerCar(player.Data, game);
        ResearchRules rules = game.Research;
        ConvertUsed(player.Data);
        JsonObject shop = GetShop(player.Data);
        // A time more than a day ahead was stored while the clock was wrong.
        if (JsonValues.Long(shop[Keys.DailyPack.NextUpdate.Value]) - player.Time.ToUnixTimeMilliseconds() is > 0 and <= DayMilliseconds)
            return;
        shop[Keys.DailyPack.NextUpdate.Value] = new DateTimeOffset(
            player.Time.UtcDateTime.Date.AddDays(1),
            TimeSpan.Zero
        ).ToUnixTimeMilliseconds();
        shop.Remove(BoughtTodayKey);
        shop.Remove(Keys.Purchase.SoldOut.Value);
        shop[Keys.DailyPack.FreeDailySlot.Value] = WriteSlot(
            game.Rewards.FreePack,
            game.Rewards.FreePack.Length > 0 ? _rarities[0] : NoRarity
        );
        int league = Rewards.LeagueOf(player.Data);
        int[] yesterday = (shop[Keys.DailyPack.DailyPartSlots.Value] as JsonArray ?? [])
            .Select(static slot => JsonValues.Int(slot?[Keys.Purchase.Item.Value]))
            .ToArray();
        List<int> offered = [];
        shop[Keys.DailyPack.DailyPartSlots.Value] = new JsonArray([
            .. Enumerable
                .Range(0, DailySlots)
                .Select(slot =>
                    DrawSlot(player.RandomSource, rules, league, rules.DailyPartChances.ElementAtOrDefault(slot) ?? [], offered, yesterday)
                ),
        ]);
    }

    private static string GetUsedKey(string id) => $"{id} used";

    private static void UseBought(JsonObject player, string id, int count)
    {
        if (count <= 0)
            return;
        JsonObject bought = GetShop(player)[BoughtTodayKey]!.AsObject();
        bought[GetUsedKey(id)] = JsonValues.Int(bought[GetUsedKey(id)]) + count;
        bought[id] = JsonValues.Int(bought[id]) - count;
    }

    /// <summary>Converts the used purchases that version 1.3.0 has stored. Other versions may have changed the number of purchases since.</summary>
    private static void ConvertUsed(JsonObject player)
    {
        if (GetShop(player)[FormerUsedTodayKey] is not JsonObject used)
            return;
        foreach ((string id, JsonNode? count) in used)
            UseBought(player, id, Math.Min(JsonValues.Int(count), CountUnused(player, id)));
        GetShop(player).Remove(FormerUsedTodayKey);
    }

    /// <summary>Gives the player the team car that they have selected, if they don't own it. These cars used to be free.</summary>
    private static void GrantFormerCar(JsonObject player, GameRules game)
    {
        const string vehicles = "Vehicle";
        JsonObject shop = GetShop(player);
        if (shop.ContainsKey(FormerCarCheckedKey))
            return;
        shop[FormerCarCheckedKey] = true;
        int model = JsonValues.Int(player[Keys.Player.Vehicle.Value]?[Keys.Vehicle.ModelDescUID.Value]);
        foreach ((int car, int sold) in game.CarModels)
            if (sold == model && Rewards.CountItems(player, vehicles, $"{car}") == 0)
                Rewards.AddItem(player, vehicles, $"{car}");
    }

    /// <param name="yesterday">Parts that are offered again only if there are no others.</param>
    private static JsonNode DrawSlot(
        Random chance,
        ResearchRules rules,
        int league,
        List<float> chances,
        List<int> offered,
        int[] yesterday
    )
    {
        double drawn = chance.NextDouble();
        int rarity = 0;
        while (rarity < chances.Count - 1 && drawn >= chances[rarity])
            drawn -= chances[rarity++];
        int[] candidates = [.. rules.FindParts(league, rarity).Except(offered)];
        if (candidates.Length == 0)
            return WriteSlot("", NoRarity);
        int[] others = [.. candidates.Except(yesterday)];
        if (others.Length > 0)
            candidates = others;
        offered.Add(candidates[chance.Next(candidates.Length)]);
        return WriteSlot($"{offered[^1]}", _rarities[rarity]);
    }

    private static JsonNode WriteSlot(string item, string rarity) =>
        new JsonObject
        {
            [Keys.Purchase.Item.Value] = item,
            [Keys.Index.Value] = 0,
            [Keys.RnD.Rarity.Value] = rarity,
        };
}
