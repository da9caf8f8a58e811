using Purchase;
using Store;

namespace Zorvik.Kivo.Shop.UI.Tile;

/// <summary>What the shop puts in front: the offers of the moment, and a pack with money of both kinds.</summary>
public sealed class TopOffersTile : ShopTileSliderTile
{
    /// <summary>By type of offer.</summary>
    [Authored] internal string[] _sliderContentTemplatePaths = [];
    [Authored] internal string _mixedCurrencyPackTileTemplatePath = "";

    protected override List<IShopOffer> GetOffers() => ShopOffersManager.TryGetInstance?.CurrentOffers() ?? [];

    protected override void _UpdateContent(List<IShopOffer> offers)
    {
        foreach (IShopOffer offer in offers)
        {
            if (offer.StoreItem is not { } item) Logger.Log(GetType().Name, "A store item is required in promo description but null value was found");
            else if (_sliderContentTemplatePaths.ElementAtOrDefault((int)offer.OfferType) is not { Length: > 0 } path) Logger.LogWarning(GetType().Name, $"No template for {offer.OfferType}");
            else if (offer is SeasonPassOffer pass) InstantiateSubTile(path, tile => tile is SeasonPassTile season && season.Initialise(item, pass.SeasonUId));
            else InstantiateSubTile(path, item, PriorityLoad.Instant);
        }
        ServerTag[] tags = [ServerTag.KivoTickets, ServerTag.ResourcePoints, ServerTag.InApp];
        if (ShopHelpers.GetItemsByTags(tags, matchExactly: true).OfType<StoreDescription>().LastOrDefault(static pack => pack.ShowInCashShop) is { } mixed
            && QuorStoreManager.TryGetInstance?.GetStoreItem(mixed.UniqueID) is { } both)
            InstantiateSubTile(_mixedCurrencyPackTileTemplatePath, tile =>
            {
                if (!tile.Initialise(both, PriorityLoad.Instant)) return false;
                tile.Banner?.ShowHotDeal();
                return true;
            });
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        if (ShopOffersManager.TryGetInstance is { } offers) offers.OffersChangedEvent += UpdateContent;
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        if (ShopOffersManager.TryGetInstance is { } offers) offers.OffersChangedEvent -= UpdateContent;
    }
}
