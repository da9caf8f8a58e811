using Purchase;
using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.Shop;

/// <summary>A part that the shop sells today, or today's free pack.</summary>
public sealed class ShopDailySlot
{
    public string ItemId { get; set; } = "";

    /// <summary>Number of copies that were bought today.</summary>
    public int Index { get; private set; }
    public PartRarity Rarity { get; private set; } = PartRarity.None;

    public bool SetFromJSON(JSONNode? json)
    {
        if (
            json?[Keys.Purchase.Item.Value] is not { } item
            || json[Keys.Index.Value] is not { } index
            || json[Keys.RnD.Rarity.Value] is not { } rarity
        )
            return false;
        ItemId = item.AsText;
        Index = index.AsInt;
        bool isKnown = Enum.TryParse(rarity.AsText, out PartRarity parsed) && Enum.IsDefined(parsed);
        Rarity = isKnown ? parsed : PartRarity.None;
        return isKnown;
    }

    /// <summary>Returns the pack that sells the part; null if the part isn't for sale.</summary>
    public DailyPartPackDescription? GetDailyPack() =>
        Rarity == PartRarity.None
            ? null
            : ShopHelpers
                .GetItemsByTags(
                    [ServerTag.InGame, ServerTag.Daily, ServerTag.PerformanceParts, ServerTag.Regular + (byte)Rarity],
                    matchExactly: true
                )
                .FirstOrDefault() as DailyPartPackDescription;

    /// <summary>Returns the id of the pack that sells the part; empty if the part isn't for sale.</summary>
    public string GetDailyPackUid() => GetDailyPack()?.UniqueID ?? "";
}

/// <summary>The shop's offers for this player today. The backend decides on them.</summary>
public sealed class KivoShopProfile
{
    private const int DAILY_SLOTS_COUNT = 2;

    private static readonly string[] _requiredKeys =
    [
        Keys.DailyPack.NextUpdate.Value,
        Keys.Purchase.LatestDailyGiftVIPDate.Value,
        Keys.League.LeaguePromoEndDate.Value,
        Keys.DailyPack.DailyPartSlots.Value,
        Keys.DailyPack.FreeDailySlot.Value,
    ];

    private DateTime _latestDailyGiftVIPDate = DateTime.MinValue;
    private DateTime _leaguePromoEndDate = DateTime.MinValue;
    private DateTime _latestIAPPurchaseDate = DateTime.MinValue;
    private DateTime _nextUpdate = DateTime.MinValue;
    private ShopDailySlot? _freeDailyPackSlot;
    private ShopDailySlot[]? _dailyPartSlots;
    private string[] _soldOut = [];
    private Listeners<Action> _freePackOpenedEvent;

    public event Action FreePackOpenedEvent
    {
        add => _freePackOpenedEvent.Add(value);
        remove => _freePackOpenedEvent.Remove(value);
    }

    /// <summary>Id of today's free pack; "-1" once the player has taken it.</summary>
    public string FreePackUID { get; set; } = "";

    /// <summary>Id of the free pack after `NextUtcUpdate`. Always empty, because the backend doesn't send it.</summary>
    public string NextFreePackUID { get; set; } = "";
    public ShopDailySlot? FirstShopDailySlot => _dailyPartSlots?[0];
    public ShopDailySlot? SecondShopDailySlot => _dailyPartSlots?[1];
    public ShopDailySlot? FreeShopDailySlot => _freeDailyPackSlot;

    // In UTC.
    public DateTime NextUtcUpdate => _nextUpdate;
    public DateTime LatestDailyGiftVIPDate => _latestDailyGiftVIPDate;
    public DateTime LeaguePromoEndDate => _leaguePromoEndDate;

    /// <summary>The date of the last purchase of a store offer; <see cref="DateTime.MinValue"/> if there is none.</summary>
    public DateTime LatestIAPPurchaseDate => _latestIAPPurchaseDate;

    /// <summary>Whether today's gift is still available.</summary>
    public bool IsDailyGiftVIPAvailable
    {
        get
        {
            if (ZorvikTime.TryGetInstance is { IsTimeValid: true })
                return ZorvikTime.UtcNow >= GetNextDay(_latestDailyGiftVIPDate);
            Logger.LogError(nameof(KivoShopProfile), "Can not check daily VIP gift availability : ZorvikTime is not valid.");
            return false;
        }
    }

    /// <summary>Returns whether the player has bought the item as often as allowed per day.</summary>
    public bool IsSoldOut(string item) => _soldOut.Contains(item) && ZorvikTime.UtcNow < _nextUpdate;

    public void UpdateDailyPartSlot(int slotIndex, ShopDailySlot dailySlot) => _dailyPartSlots![slotIndex] = dailySlot;

    public void OnFreePackOpened() => _freePackOpenedEvent.Alive?.Invoke();

    public void Clear()
    {
        FreePackUID = "";
        NextFreePackUID = "";
        _dailyPartSlots = null;
        _freeDailyPackSlot = null;
        _soldOut = [];
        _nextUpdate = DateTime.MinValue;
        _latestDailyGiftVIPDate = DateTime.MinValue;
        _leaguePromoEndDate = DateTime.MinValue;
        _latestIAPPurchaseDate = DateTime.MinValue;
    }

    /// <summary>Reads the shop's data. If a required key is missing, the shop is empty.</summary>
    public bool SetFromJSON(JSONNode? playerJSON)
    {
        if (playerJSON?[Keys.Player.ShopProfile.Value] is not { } shop)
            return false;
        Clear();
        if (!Array.TrueForAll(_requiredKeys, shop.HasKey))
            return false;
        ReadDailyParts(shop[Keys.DailyPack.DailyPartSlots.Value]);
        _freeDailyPackSlot = new ShopDailySlot();
        if (_freeDailyPackSlot.SetFromJSON(shop[Keys.DailyPack.FreeDailySlot.Value]))
        {
            FreePackUID = _freeDailyPackSlot.ItemId;
        }
        else
        {
            Logger.LogError(
                nameof(KivoShopProfile),
                $"Wrong free daily pack slot JSON content:\n{shop[Keys.DailyPack.FreeDailySlot.Value]}"
            );
        }
        _nextUpdate = GSExtensions.GetDate(shop, Keys.DailyPack.NextUpdate.Value);
        _latestDailyGiftVIPDate = GSExtensions.GetDate(shop, Keys.Purchase.LatestDailyGiftVIPDate.Value);
        _leaguePromoEndDate = GSExtensions.GetDate(shop, Keys.League.LeaguePromoEndDate.Value);
        _soldOut = [.. (shop[Keys.Purchase.SoldOut.Value] as JSONArray ?? []).Select(static item => item?.AsText ?? "")];
        if (shop.HasKey(Keys.Purchase.LatestIAPPurchaseDate.Value))
            _latestIAPPurchaseDate = GSExtensions.GetDate(shop, Keys.Purchase.LatestIAPPurchaseDate.Value);
        return true;
    }

    private static DateTime GetNextDay(DateTime date) => date.Date.AddDays(1);

    private void ReadDailyParts(JSONNode? json)
    {
        if (json is not JSONArray { Count: DAILY_SLOTS_COUNT } slots)
        {
            Logger.LogError(nameof(KivoShopProfile), $"Wrong daily part slots JSON content:\n{json}");
            return;
        }
        _dailyPartSlots = slots
            .Select(static json =>
            {
                var slot = new ShopDailySlot();
                if (!slot.SetFromJSON(json))
                    Logger.LogError(nameof(KivoShopProfile), $"Wrong daily part slots JSON content:\n{json}");
                return slot;
            })
            .ToArray();
    }
}
