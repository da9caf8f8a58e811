using System.Text.Json.Nodes;
using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Servers;

/// <summary>Handles purchases with the game's own currencies, and the gifts for paying players.</summary>
internal sealed partial class ShopEvents(GameRules rules, Rewards rewards)
{
    // Reasons for a refusal, as the game names them.
    private const string Forbidden = "forbidden";
    private const string MaxQuantityReached = "MaxQuantityReached";
    private const string NotEnoughCurrency = "NotEnoughCurrency";

    public void AddTo(BackendService backend)
    {
        backend.On(Keys.Purchase.PerformPurchaseEventKey, Buy);
        backend.On(Keys.DailyPack.ClaimDailyPackEventKey, BuyDailyPart);
        backend.On(Keys.Purchase.GetDailyGiftVIPEventKey, TakeDailyGift);
    }

    /// <summary>Sells a copy of a daily part. Each further copy on the same day costs more.</summary>
    private JsonObject BuyDailyPart(PlayerEvent request)
    {
        Shop.RefreshDaily(request, rules);
        JsonArray slots = Shop.GetShop(request.Data)[Keys.DailyPack.DailyPartSlots.Value]!.AsArray();
        int index = JsonValues.Int(request, Keys.DailyPack.SlotIndex);
        if (index < 0 || index >= slots.Count || slots[index] is not JsonObject slot)
            return request.Refuse(Forbidden);
        int part = JsonValues.Int(slot[Keys.Purchase.Item.Value]);
        int bought = JsonValues.Int(slot[Keys.Index.Value]);
        // Older versions of the game don't send the part that the player has seen.
        if (JsonValues.Int(request, Keys.Purchase.Item) is not 0 and var seen && seen != part)
            return request.Refuse(Forbidden);
        List<int> prices = rules.Research.Parts.TryGetValue(part, out ResearchPart? description)
            ? rules.Research.DailyPartCreditsCosts.ElementAtOrDefault(description.Rarity) ?? []
            : [];
        if (bought >= prices.Count || !Wallets.TryPay(request, Keys.Wallet.KivoTickets, prices[bought]))
            return request.Refuse(Forbidden);
        slot[Keys.Index.Value] = bought + 1;
        var parts = new PlayerParts(request.Data);
        parts.Add(part);
        rewards.Save(request.Data, parts);
        return new JsonObject { [Keys.JsonKey.Value] = new JsonObject { [Keys.Values.Value] = slot.DeepClone() } };
    }

    private JsonObject TakeDailyGift(PlayerEvent request)
    {
        JsonObject shop = Shop.GetShop(request.Data);
        DateTimeOffset last = DateTimeOffset.FromUnixTimeMilliseconds(JsonValues.Long(shop[Keys.Purchase.LatestDailyGiftVIPDate.Value]));
        if (!Players.IsVIP(request.Data, request.Time) || last.UtcDateTime.Date >= request.Time.UtcDateTime.Date)
            return request.Refuse(Forbidden);
        shop[Keys.Purchase.LatestDailyGiftVIPDate.Value] = request.Time.ToUnixTimeMilliseconds();
        List<int> found = rewards.GiveParts(request, Enumerable.Repeat((int?)null, rules.Research.VIPDailyParts));
        return new JsonObject
        {
            [Keys.JsonKey.Value] = new JsonObject
            {
                [Keys.RnD.PerfsPartsDescsUIDs.Value] = new JsonArray([.. found.Select(static part => (JsonNode)part)]),
            },
        };
    }
}
