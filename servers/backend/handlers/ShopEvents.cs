using System.Text.Json.Nodes;
using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Servers;

/// <summary>Handles purchases with the game's own currencies, and the gifts for paying players.</summary>
internal sealed partial class ShopEvents(GameRules rules, Rewards rewards)
{
    // Reasons for a refusal, as the game names them.
    private const string Forbidden = "forbidden", MaxQuantityReached = "MaxQuantityReached", NotEnoughCurrency = "NotEnoughCurrency";

    public void AddTo(BackendService backend)
    {
        backend.On(Keys.Purchase.PerformPurchaseEventKey, Buy);
        backend.On(Keys.DailyPack.ClaimDailyPackEventKey, BuyDailyPart);
        backend.On(Keys.Purchase.GetDailyGiftVIPEventKey, TakeDailyGift);
    }

    /// <summary>Sells a copy of a daily part. Each further copy on the same day costs more.</summary>
    private JsonObject BuyDailyPart(PlayerEvent asked)
    {
        Shop.RefreshDaily(asked, rules);
        JsonArray slots = Shop.GetShop(asked.Data)[Keys.DailyPack.DailyPartSlots.Value]!.AsArray();
        int index = JsonValues.Int(asked, Keys.DailyPack.SlotIndex);
        if (index < 0 || index >= slots.Count || slots[index] is not JsonObject slot) return asked.Refuse(Forbidden);
        int part = JsonValues.Int(slot[Keys.Purchase.Item.Value]), bought = JsonValues.Int(slot[Keys.Index.Value]);
        // Older versions of the game don't send the part that the player has seen.
        if (JsonValues.Int(asked, Keys.Purchase.Item) is not 0 and var seen && seen != part) return asked.Refuse(Forbidden);
        List<int> prices = rules.Research.Parts.TryGetValue(part, out ResearchPart? known)
            ? rules.Research.DailyPartCreditsCosts.ElementAtOrDefault(known.Rarity) ?? [] : [];
        if (bought >= prices.Count || !Wallets.TryPay(asked, Keys.Wallet.KivoTickets, prices[bought])) return asked.Refuse(Forbidden);
        slot[Keys.Index.Value] = bought + 1;
        var parts = new PlayerParts(asked.Data);
        parts.Add(part);
        rewards.Save(asked.Data, parts);
        return new JsonObject { [Keys.JsonKey.Value] = new JsonObject { [Keys.Values.Value] = slot.DeepClone() } };
    }

    private JsonObject TakeDailyGift(PlayerEvent asked)
    {
        JsonObject shop = Shop.GetShop(asked.Data);
        DateTimeOffset last = DateTimeOffset.FromUnixTimeMilliseconds(JsonValues.Long(shop[Keys.Purchase.LatestDailyGiftVIPDate.Value]));
        if (!Players.IsVIP(asked.Data, asked.Time) || last.UtcDateTime.Date >= asked.Time.UtcDateTime.Date) return asked.Refuse(Forbidden);
        shop[Keys.Purchase.LatestDailyGiftVIPDate.Value] = asked.Time.ToUnixTimeMilliseconds();
        List<int> found = rewards.GiveParts(asked, Enumerable.Repeat((int?)null, rules.Research.VIPDailyParts));
        return new JsonObject
        {
            [Keys.JsonKey.Value] = new JsonObject { [Keys.RnD.PerfsPartsDescsUIDs.Value] = new JsonArray([.. found.Select(static part => (JsonNode)part)]) },
        };
    }
}
