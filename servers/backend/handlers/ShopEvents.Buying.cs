using System.Text.Json.Nodes;
using Zorvik.Kivo.Event;
using Zorvik.Network;
using CareerKeys = Zorvik.Network.QuorServer.Parameters;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Servers;

// The game sends what the player wants to buy. The server computes the price.
internal sealed partial class ShopEvents
{
    private const string Yes = "True";

    /// <summary>Currencies by their number in the game.</summary>
    private static readonly Server.Parameter[] _currencies = [Keys.Wallet.ResourcePoints, Keys.Wallet.KivoTickets, Keys.Wallet.XP];

    private JsonObject Buy(PlayerEvent request)
    {
        Shop.RefreshDaily(request, rules);
        string id = JsonValues.Text(request, Keys.UID);
        if (!rules.Rewards.Goods.TryGetValue(id, out GoodsRules? goods))
            return request.Refuse(Keys.UID.Value);
        var transaction = request.Attributes[Keys.Purchase.Transaction.Value] as JsonObject;
        var wishes = transaction?[CareerKeys.CustomData.Value] as JsonObject;
        int count = transaction?[CareerKeys.Count.Value] is { } quantity ? JsonValues.Int(quantity) : 1;
        if (count < 1 || count > goods.MaxAtOnce || !IsOffered(request, goods, wishes) || IsAfterHolidays(request, id))
            return request.Refuse(Forbidden);
        if (IsOwned(request.Data, id, goods) || (goods.MaxPerDay > 0 && Shop.CountBought(request.Data, id) + count > goods.MaxPerDay))
            return request.Refuse(MaxQuantityReached);

        // Don't charge for something that the player can't have.
        GrandPrixPass? pass = null;
        if (
            goods.IsEventPass
            && !GrandPrixEvents.TryBuyPass(
                request,
                rules.GrandsPrix,
                JsonValues.Int(wishes?[CareerKeys.SeasonalContentDescriptionUID.Value]),
                out pass
            )
        )
            return request.Refuse(Forbidden);
        float input = FindInput(request, goods, count, wishes);
        List<Price> prices = Passes.TryTakeLastCar(request.Data, goods.Content, rules.CarModels) ? [] : Payment.Total(goods, count, input);
        // Tickets pay for missing amounts of other currencies, except when buying tickets: the player would end up with fewer.
        if (goods.Content.KivoTickets == 0 && JsonValues.Text(wishes?[CareerKeys.AuthorizeConversion.Value]) == Yes)
        {
            prices = Payment.Convert(
                prices,
                currency => Wallets.Balance(request, _currencies[currency]),
                rules.Rewards.Conversions,
                ratio: 1f,
                out _
            );
        }
        foreach ((int currency, float value) in prices)
            if (
                !PriceSteps.IsPrice(value)
                || PriceSteps.RoundPrice(value) > int.MaxValue
                || !Wallets.TryPay(request, _currencies[currency], (int)PriceSteps.RoundPrice(value))
            )
                return request.Refuse(NotEnoughCurrency);

        if (goods.MaxPerDay > 0)
            Shop.AddBought(request.Data, id, count, goods.MaxPerDay);
        if (goods.Category.Length > 0)
            Rewards.AddItem(request.Data, goods.Category, id);
        if (goods.Category == Rewards.Offers)
            Shop.GetShop(request.Data)[Keys.Purchase.LatestIAPPurchaseDate.Value] = request.Time.ToUnixTimeMilliseconds();
        if (goods.VIPDays > 0)
            ExtendVIP(request, goods.VIPDays);
        if (goods.Pass.Length > 0)
            Passes.Add(request.Data, goods.Pass, goods.PassKind);
        return new JsonObject
        {
            [Keys.Rewards.Value] = new JsonArray(rewards.Give(request, pass?.Reward ?? ComputeContent(request, goods, count, input), id)),
        };
    }

    /// <summary>Returns whether the item is available to this player now.</summary>
    private static bool IsOffered(PlayerEvent request, GoodsRules goods, JsonObject? wishes)
    {
        if (goods.League is { } league && league != Math.Min(Rewards.LeagueOf(request.Data), GoodsRules.LastLeague))
            return false;
        if (goods.CarEvent is { } races && CountTiers(request, races, wishes) < races.Tiers)
            return false;
        if (goods.IsForMembers && request.Links.FindMember(LinkEvents.ClubNetwork, request.Account).Length == 0)
            return false;
        if (goods.IsLeagueOffer)
        {
            long end = JsonValues.Long(Shop.GetShop(request.Data)[Keys.League.LeaguePromoEndDate.Value]);
            if (end <= request.Time.ToUnixTimeMilliseconds())
                return false;
        }
        DateTime now = request.Time.UtcDateTime;
        return goods.Times?.Exists(time => time.Start <= now && now < time.End) != false;
    }

    /// <summary>
    /// Returns whether the player buys the holiday pass outside the holidays. This happens if the shop was opened before the holidays ended.
    /// </summary>
    private bool IsAfterHolidays(PlayerEvent request, string id) =>
        id == rules.Rewards.HolidayPass && !rules.Rewards.FindHolidays(request.Time.UtcDateTime).Contains(request.Time.UtcDateTime);

    private static int CountTiers(PlayerEvent request, CarEventTerms races, JsonObject? wishes) =>
        races.CountTiers(JsonValues.Int(wishes?[CareerKeys.CurrentRaceIndex.Value]), request.Time.UtcDateTime);

    private bool IsOwned(JsonObject player, string id, GoodsRules goods)
    {
        if (goods.MaxOwned == 0)
            return false;
        // Only the car makes a season's pass worth its price, so players who own all cars can't buy the pass.
        if (goods is { Pass.Length: > 0, PassKind.Length: 0 } && Rewards.OwnsAll(player, Rewards.Vehicles, rules.CarModels.Keys))
            return true;
        if (
            goods.Category.Length > 0
            && goods.EquivalentItems.Append(id).Sum(each => Rewards.CountItems(player, goods.Category, each)) >= goods.MaxOwned
        )
            return true;
        KeyValuePair<string, List<string>>[] things = [.. goods.Content.Items.Where(static category => category.Key != Rewards.NamedParts)];
        return things.Length > 0 && things.All(category => Rewards.OwnsAll(player, category.Key, category.Value));
    }

    /// <summary>
    /// Returns the number that the price depends on: the quantity, the finished tiers of a car's event, or the season's UID. 0 if there is none.
    /// </summary>
    private float FindInput(PlayerEvent request, GoodsRules goods, int count, JsonObject? wishes) =>
        goods.Modifier?.Input switch
        {
            PriceModifier.ItemCount => count,
            PriceModifier.EventTier when goods.CarEvent is { } races => CountTiers(request, races, wishes),
            PriceModifier.SeasonalContent
                when rules.GrandsPrix?.FindSeason(JsonValues.Int(wishes?[CareerKeys.SeasonalContentDescriptionUID.Value])) is { } season
                    && season.IsOpen(request.Time.UtcDateTime) => season.UID,
            _ => 0f,
        };

    /// <summary>Returns what the player gets, without items that the player owns already.</summary>
    private static RewardPack ComputeContent(PlayerEvent request, GoodsRules goods, int count, float input)
    {
        RewardPack content = goods.Content;
        int pointsForOwned = goods
            .HelmetPrices.Where(helmet => Rewards.CountItems(request.Data, Rewards.Helmets, helmet.Key) > 0)
            .Sum(static helmet => helmet.Value);
        return content with
        {
            KivoTickets = Total(content.KivoTickets),
            ResourcePoints = Total(content.ResourcePoints) + pointsForOwned,
            Experience = Total(content.Experience),
            Items = content.Items.ToDictionary(
                static category => category.Key,
                category => category.Value.FindAll(item => Rewards.CountItems(request.Data, category.Key, item) == 0)
            ),
            PartsByRarity = goods.Draws is { } draws
                ? DrawParts(request.RandomSource, draws, content.PartsByRarity)
                : content.PartsByRarity,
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
            while (rarity < draws.Chances.Count - 1 && drawn >= draws.Chances[rarity])
                drawn -= draws.Chances[rarity++];
            all[rarity]++;
        }
        return [.. all];
    }

    /// <summary>
    /// Extends the subscription from its end, or from now if it has expired. A negative date means that the subscription has no end.
    /// </summary>
    private static void ExtendVIP(PlayerEvent request, int days)
    {
        long end = JsonValues.Long(request.Data[Keys.Player.VipSubscriptionEndDate.Value]);
        long now = request.Time.ToUnixTimeMilliseconds();
        if (end >= 0)
            request.Data[Keys.Player.VipSubscriptionEndDate.Value] = Math.Max(end, now) + (long)TimeSpan.FromDays(days).TotalMilliseconds;
    }
}
