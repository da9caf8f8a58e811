using Purchase;
using Store;
using Zorvik.Kivo.Shop.UI.Tile;

namespace Zorvik.Kivo.Shop.UI;

/// <summary>Sells tickets for points, and points for tickets. The smaller packs are in the upper row.</summary>
public sealed class ConsumableShopTab : IShopTab
{
    /// <summary>Id of the smallest pack. It has no discount during promotions.</summary>
    public const string SmallTicketPack = "kivo.offer.tickets.small";

    [Authored]
    internal string _smallSizeConsumablePackTileTemplatePath = "";

    private bool _useCreditPromo;
    private bool _useResourcePromo;

    private static bool IsCreditPromo => ShopHelpers.GetGroupedDateBasedPromoByContentType(ShopContentType.CreditPack) is not null;
    private static bool IsResourcePromo => ShopHelpers.GetGroupedDateBasedPromoByContentType(ShopContentType.ResourcePack) is not null;

    public override void Initialize()
    {
        base.Initialize();
        if (ShopOffersManager.TryGetInstance is { } offers)
            offers.OffersChangedEvent += OnOffersChanged;
    }

    public override void ClearSection()
    {
        base.ClearSection();
        if (ShopOffersManager.TryGetInstance is { } offers)
            offers.OffersChangedEvent -= OnOffersChanged;
    }

    protected override void InitializePacks()
    {
        _useCreditPromo = IsCreditPromo;
        _useResourcePromo = IsResourcePromo;
        AddRows(GetCreditPacks().ConvertAll(static pack => pack.UniqueID), "ticket");
        AddRows(GetResourcePacks().ConvertAll(static pack => pack.UniqueID), "resource");
    }

    private static int GetFirstRewardValue(StoreDescription offer) =>
        ShopHelpers.PurchaseDesc?.GetBundle(offer.Items[0])?.Rewards[0].Value ?? 0;

    private static bool HasSingleReward(StoreDescription pack) =>
        pack.Items is [var first, ..] && ShopHelpers.PurchaseDesc?.GetBundle(first)?.Rewards.Count == 1;

    private List<StoreDescription> GetCreditPacks() =>
        ShopHelpers
            .GetItemsByTags([ServerTag.KivoTickets, ServerTag.InApp])
            .OfType<StoreDescription>()
            .Where(pack => pack.UniqueID == SmallTicketPack || pack.IsPromo == _useCreditPromo)
            .Where(static pack => pack.ShowInCashShop && HasSingleReward(pack))
            .OrderBy(GetFirstRewardValue)
            .ToList();

    private List<ConsumableDescription> GetResourcePacks()
    {
        ServerTag[] tags = _useResourcePromo
            ? [ServerTag.ResourcePoints, ServerTag.InGame, ServerTag.Discount]
            : [ServerTag.ResourcePoints, ServerTag.InGame];
        return ShopHelpers
            .GetItemsByTags(tags, matchExactly: true)
            .OfType<ConsumableDescription>()
            .Where(static pack => pack is { ShowInCashShop: true, Rewards.Count: 1 })
            .OrderBy(static pack => pack.Rewards[0].Value)
            .ToList();
    }

    /// <summary>Adds two rows of packs, with the first half of the list in the upper row. The slots are filled column by column.</summary>
    private void AddRows(List<string> packs, string kind)
    {
        if (packs.Count == 0)
            Logger.LogWarning(GetType().Name, $"Failed to retrieve {kind} packs");
        int upper = (packs.Count + 1) / 2;
        for (int i = 0; i < upper; i++)
        {
            Add(packs[i]);
            if (upper + i < packs.Count)
                Add(packs[upper + i]);
        }

        void Add(string pack) =>
            InstantiateTile(_smallSizeConsumablePackTileTemplatePath, -1, tile =>
                FillWith(tile, QuorStoreManager.TryGetInstance?.GetStoreItem(pack))
            );
    }

    /// <summary>Replaces the packs when a promotion has begun or ended. On a new day, sold-out packs are available again.</summary>
    private void OnOffersChanged(List<IShopOffer> newOffers)
    {
        if (_useCreditPromo != IsCreditPromo || _useResourcePromo != IsResourcePromo)
            RefreshPacks();
        foreach (ConsumablePackTile pack in GetShopTilesByType(TileType.ConsumablePack))
            pack.UpdatePrice();
    }
}
