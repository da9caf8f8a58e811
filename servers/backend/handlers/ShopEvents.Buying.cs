using System.Text.Json.Nodes;
using Zorvik.Kivo.Event;
using Zorvik.Network;
using Asked = Zorvik.Network.QuorServer.Parameters;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Servers;

// The game sends what the player wants to buy. The server computes the price.
internal sealed partial class ShopEvents
{
    private const string Yes = "True";

    /// <summary>Currencies by their number in the game.</summary>
    private static readonly Server.Parameter[] _currencies = [Keys.Wallet.ResourcePoints, Keys.Wallet.KivoTickets, Keys.Wallet.XP];

    private JsonObject Buy(PlayerEvent asked)
    {
        Shop.RefreshDaily(asked, rules);
        string id = JsonValues.Text(asked, Keys.UID);
        if (!rules.Rewards.Goods.TryGetValue(id, out GoodsRules? goods)) return asked.Refuse(Keys.UID.Value);
        var transaction = asked.Attributes[Keys.Purchase.Transaction.Value] as JsonObject;
        var wishes = transaction?[Asked.CustomData.Value] as JsonObject;
        int count = transaction?[Asked.Count.Value] is { } told ? JsonValues.Int(told) : 1;
        if (count < 1 || count > goods.MaxAtOnce || !IsOffered(asked, goods, wishes) || IsAfterHolidays(asked, id)) return asked.Refuse(Forbidden);
        if (IsOwned(asked.Data, id, goods) || goods.MaxPerDay > 0 && Shop.CountBought(asked.Data, id) + count > goods.MaxPerDay)
            return asked.Refuse(MaxQuantityReached);

        // Don't charge for something that the player can't have.
        GrandPrixPass? pass = null;
        if (goods.IsEventPass && !GrandPrixEvents.TryBuyPass(asked, rules.GrandsPrix, JsonValues.Int(wishes?[Asked.SeasonalContentDescriptionUID.Value]), out pass))
            return asked.Refuse(Forbidden);
        float input = FindInput(asked, goods, count, wishes);
        List<Price> prices = Passes.TryTakeLastCar(asked.Data, goods.Content, rules.CarModels) ? [] : Payment.Total(goods, count, input);
        // Tickets pay for missing amounts of other currencies, except when buying tickets: the player would end up with fewer.
        if (goods.Content.KivoTickets == 0 && JsonValues.Text(wishes?[Asked.AuthorizeConversion.Value]) == Yes)
            prices = Payment.Convert(prices, currency => Wallets.Balance(asked, _currencies[currency]), rules.Rewards.Conversions, ratio: 1f, out _);
        foreach ((int currency, float value) in prices)
            if (!PriceSteps.IsPrice(value) || PriceSteps.RoundPrice(value) > int.MaxValue || !Wallets.TryPay(asked, _currencies[currency], (int)PriceSteps.RoundPrice(value)))
                return asked.Refuse(NotEnoughCurrency);

        if (goods.MaxPerDay > 0) Shop.AddBought(asked.Data, id, count, goods.MaxPerDay);
        if (goods.Category.Length > 0) Rewards.AddItem(asked.Data, goods.Category, id);
        if (goods.Category == Rewards.Offers) Shop.GetShop(asked.Data)[Keys.Purchase.LatestIAPPurchaseDate.Value] = asked.Time.ToUnixTimeMilliseconds();
        if (goods.VIPDays > 0) ExtendVIP(asked, goods.VIPDays);
        if (goods.Pass.Length > 0) Passes.Add(asked.Data, goods.Pass, goods.PassKind);
        return new JsonObject { [Keys.Rewards.Value] = new JsonArray(rewards.Give(asked, pass?.Reward ?? ComputeContent(asked, goods, count, input), id)) };
    }

    /// <summary>Returns whether the item is available to this player now.</summary>
    private static bool IsOffered(PlayerEvent asked, GoodsRules goods, JsonObject? wishes) =>
        (goods.League is not { } league || league == Math.Min(Rewards.LeagueOf(asked.Data), GoodsRules.LastLeague))
        && (goods.CarEvent is not { } races || CountTiers(asked, races, wishes) >= races.Tiers)
        && (!goods.IsForMembers || asked.Links.FindMember(LinkEvents.ClubNetwork, asked.Account).Length > 0)
        && (!goods.IsLeagueOffer || JsonValues.Long(Shop.GetShop(asked.Data)[Keys.League.LeaguePromoEndDate.Value]) > asked.Time.ToUnixTimeMilliseconds())
        && goods.Times?.Exists(time => time.Start <= asked.Time.UtcDateTime && asked.Time.UtcDateTime < time.End) != false;

    /// <summary>
    /// Returns whether the player buys the holiday pass outside the holidays. This happens if the shop was opened before the holidays ended.
    /// </summary>
    private bool IsAfterHolidays(PlayerEvent asked, string id) =>
        id == rules.Rewards.HolidayPass && !rules.Rewards.FindHolidays(asked.Time.UtcDateTime).Contains(asked.Time.UtcDateTime);

    private static int CountTiers(PlayerEvent asked, CarEventTerms races, JsonObject? wishes) =>
        races.CountTiers(JsonValues.Int(wishes?[Asked.CurrentRaceIndex.Value]), asked.Time.UtcDateTime);

    private bool IsOwned(JsonObject player, string id, GoodsRules goods)
    {
        if (goods.MaxOwned == 0) return false;
        // Only the car makes a season's pass worth its price, so players who own all cars can't buy the pass.
        if (goods is { Pass.Length: > 0, PassKind.Length: 0 } && Rewards.OwnsAll(player, Rewards.Vehicles, rules.CarModels.Keys)) return true;
        if (goods.Category.Length > 0 && goods.EquivalentItems.Append(id).Sum(each => Rewards.CountItems(player, goods.Category, each)) >= goods.MaxOwned) return true;
        KeyValuePair<string, List<string>>[] things = [.. goods.Content.Items.Where(static category => category.Key != Rewards.NamedParts)];
        return things.Length > 0 && things.All(category => Rewards.OwnsAll(player, category.Key, category.Value));
    }

    /// <summary>
    /// Returns the number that the price depends on: the quantity, the finished tiers of a car's event, or the season's UID. 0 if there is none.
    /// </summary>
    private float FindInput(PlayerEvent asked, GoodsRules goods, int count, JsonObject? wishes) => goods.Modifier?.Input switch
    {
        PriceModifier.ItemCount => count,
        PriceModifier.EventTier when goods.CarEvent is { } races => CountTiers(asked, races, wishes),
        PriceModifier.SeasonalContent when rules.GrandsPrix?.FindSeason(JsonValues.Int(wishes?[Asked.SeasonalContentDescriptionUID.Value])) is { } season
            && season.IsOpen(asked.Time.UtcDateTime) => season.UID,
        _ => 0f,
    };

    /// <summary>Returns what the player gets, without items that the player owns already.</summary>
    private static RewardPack ComputeContent(PlayerEvent asked, GoodsRules goods, int count, float input)
    {
        RewardPack content = goods.Content;
        int pointsForOwned = goods.HelmetPrices.Where(helmet => Rewards.CountItems(asked.Data, Rewards.Helmets, helmet.Key) > 0).Sum(static helmet => helmet.Value);
        return content with
        {
            KivoTickets = Total(content.KivoTickets),
            ResourcePoints = Total(content.ResourcePoints) + pointsForOwned,
            Experience = Total(content.Experience),
            Items = content.Items.ToDictionary(static category => category.Key,
                category => category.Value.FindAll(item => Rewards.CountItems(asked.Data, category.Key, item) == 0)),
            PartsByRarity = goods.Draws is { } draws ? DrawParts(asked.RandomSource, draws, content.PartsByRarity) : content.PartsByRarity,
        };

        // The game computes the amount that it shows in the same way.
        int Total(int each) => (int)(goods.Modifier?.ModifyReward(each, input) ?? each) * count;
    }

    private static List<int> DrawParts(Random chance, PartDraws draws, List<int> parts)
    {
        int[] all = [.. parts, .. new int[Math.Max(0, draws.Chances.Count - parts.Count)]];
        float sum = draws.Chances.Sum();
        for (int left = chance.Next(draws.Min, draws.Max + 1); left > 0; left--)
        {
            float drawn = chance.NextSingle() * sum;
            int rarity = 0;
            while (rarity < draws.Chances.Count - 1 && drawn >= draws.Chances[rarity]) drawn -= draws.Chances[rarity++];
            all[rarity]++;
        }
        return [.. all];
    }

    /// <summary>
    /// Extends the subscription from its end, or from now if it has expired. A negative date means that the subscription has no end.
    /// </summary>
    private static void ExtendVIP(PlayerEvent asked, int days)
    {
        long end = JsonValues.Long(asked.Data[Keys.Player.VipSubscriptionEndDate.Value]), now = asked.Time.ToUnixTimeMilliseconds();
        if (end >= 0) asked.Data[Keys.Player.VipSubscriptionEndDate.Value] = Math.Max(end, now) + (long)TimeSpan.FromDays(days).TotalMilliseconds;
    }
}
