/*
 * Decides which highlighted offers become slides and when they must be built again. The base class
 * calls GetOffers and _UpdateContent and keeps the existing tiles if the item IDs are the same.
 * That comparison misses conditions outside the list, such as currency promotions or VIP status,
 * so this class stores them in _shownState during each build. Whenever the tile is enabled or the
 * offers change, it compares them with the current ones and forces a rebuild on any difference.
 */
using Purchase;
using Store;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.VIP;

namespace Zorvik.Kivo.Shop.UI.Tile;

/// <summary>
/// Shows the highlighted offers in turn: special offers, the league's pack, season passes, cheaper currencies, and a pack with both currencies.
/// </summary>
public sealed class TopOffersTile : ShopTileSliderTile
{
    /// <summary>Paths of the tiles' templates, by type of offer.</summary>
    [Authored]
    internal string[] _sliderContentTemplatePaths = [];

    /// <summary>Paths of the templates for special offers. Each template defines the item that it sells.</summary>
    [Authored]
    internal string[] _specialOfferTileTemplatePaths = [];

    // Templates of the tiles for cheaper tickets, for cheaper points, and for the pack that contains both.
    [Authored]
    internal string _creditPromoPackTileTemplatePath = "";

    [Authored]
    internal string _resourcePromoPackTileTemplatePath = "";

    [Authored]
    internal string _mixedCurrencyPackTileTemplatePath = "";

    /// <summary>
    /// The conditions at the time of the last build. Before the first build it holds default
    /// values, whose date can't match today's, so the first comparison leads to a rebuild.
    /// </summary>
    private OfferState _shownState;

    /// <summary>
    /// Read afresh on each access. Only the day of the current time is included; with the full
    /// time, two readings would practically never be equal. A state taken at 23:59 therefore
    /// differs from one taken at 00:01.
    /// </summary>
    private static OfferState Now =>
        new(
            IsCheaper(ShopContentType.CreditPack),
            IsCheaper(ShopContentType.ResourcePack),
            ShopHelpers.UtcNow.Date,
            VIPHelper.IsPlayerVIP(),
            PassGifts.IsCarAvailable,
            PassGifts.IsHelmetAvailable,
            PassGifts.IsOldHelmetAvailable,
            ShopHelpers.FindEndOfNewSeasonOffer()
        );

    protected override List<IShopOffer> GetOffers() => ShopOffersManager.TryGetInstance?.CurrentOffers() ?? [];

    protected override void _UpdateContent(List<IShopOffer> offers)
    {
        // Must come first, because the currency checks further down read this state. The tiles and
        // the stored conditions thus belong to the same moment.
        _shownState = Now;
        foreach (string path in _specialOfferTileTemplatePaths)
        {
            // The item is null because a special offer looks up its own. Validity is asked only
            // after the tile has been filled, and a false result makes the slider discard the tile
            // without a warning.
            InstantiateSubTile(path, static tile =>
                tile is SpecialOfferTile special && special.Initialise(null, PriorityLoad.Instant) && special.IsValid()
            );
        }
        // The order of the checks matters. A season pass is handled before the check for a store
        // description, so it needs none. The offer type is used as the index into the template
        // paths, so the array must follow the enum's numbers; a type beyond its end gives no path
        // and is only logged.
        foreach (IShopOffer offer in offers)
        {
            if (offer.StoreItem is not { } item)
                Logger.Log(GetType().Name, "A store item is required in promo description but null value was found");
            else if (_sliderContentTemplatePaths.ElementAtOrDefault((int)offer.OfferType) is not { Length: > 0 } path)
                Logger.LogWarning(GetType().Name, $"No template for {offer.OfferType}");
            else if (offer is SeasonPassOffer pass)
                InstantiateSubTile(path, tile => InitializeSeasonPassTile(tile, item, pass.SeasonUId));
            else if (item.Purchasable is not StoreDescription sold || sold.HasExpired())
                Logger.Log(GetType().Name, $"Target store description is null => StoreItem is: {item.Id}");
            else if (offer.OfferType != ShopOfferType.LeaguePack || IsLeaguePromoRunning())
                InstantiateSubTile(path, item, PriorityLoad.Instant);
        }
        // These two tiles come from the stored conditions and not from the offers, and they sell
        // nothing themselves.
        if (_shownState.AreTicketsCheaper)
            InstantiateSubTile(_creditPromoPackTileTemplatePath, InitializeNavigationTile);
        if (_shownState.ArePointsCheaper)
            InstantiateSubTile(_resourcePromoPackTileTemplatePath, InitializeNavigationTile);
        // The pack must have exactly these three tags. If several visible packs match, the last
        // one is used, and nothing is shown if the store has no item for it.
        ServerTag[] tags = [ServerTag.KivoTickets, ServerTag.ResourcePoints, ServerTag.InApp];
        StoreDescription? mixed = ShopHelpers
            .GetItemsByTags(tags, matchExactly: true)
            .OfType<StoreDescription>()
            .LastOrDefault(static pack => pack.ShowInCashShop);
        if (mixed is not null && QuorStoreManager.TryGetInstance?.GetStoreItem(mixed.UniqueID) is { } both)
            InstantiateSubTile(_mixedCurrencyPackTileTemplatePath, tile => InitializeConsumableTile(tile, both));
    }

    protected override void OnEnable()
    {
        // Has to happen before the base call, which updates the content and would otherwise keep
        // the old tiles for an unchanged list.
        if (_shownState != Now)
            ForceRebuild();
        base.OnEnable();
        if (ShopOffersManager.TryGetInstance is { } offers)
            offers.OffersChangedEvent += OnOffersChanged;
    }

    /// <summary>
    /// While disabled, the tile doesn't hear about changes. OnEnable makes up for this by
    /// requesting the offers and comparing the conditions again.
    /// </summary>
    protected override void OnDisable()
    {
        base.OnDisable();
        if (ShopOffersManager.TryGetInstance is { } offers)
            offers.OffersChangedEvent -= OnOffersChanged;
    }

    /// <summary>Rebuilds all tiles, even if the list of offers is the same. Special offers aren't in this list, but may have changed.</summary>
    protected override void OnRefreshContent(IShopTile? tile)
    {
        ForceRebuild();
        base.OnRefreshContent(tile);
    }

    /// <summary>
    /// Returns false if the template holds another kind of tile. The season's ID is passed along
    /// because the general Initialise has no parameter for it.
    /// </summary>
    private static bool InitializeSeasonPassTile(IShopTile tile, IQuorStoreItem storeItem, int eventUId) =>
        tile is SeasonPassTile season && season.Initialise(storeItem, eventUId);

    private static bool InitializeConsumableTile(IShopTile tile, IQuorStoreItem storeItem)
    {
        if (!tile.Initialise(storeItem, PriorityLoad.Instant))
            return false;
        tile.Banner?.ShowHotDeal();
        return true;
    }

    /// <summary>
    /// The end itself still counts. Without a profile or an end date the comparison is false, so
    /// the league pack is left out.
    /// </summary>
    private static bool IsLeaguePromoRunning() => ShopHelpers.UtcNow <= KivoPlayerProfile.Current?.ShopProfile.LeaguePromoEndDate;

    private static bool IsCheaper(ShopContentType type) => ShopHelpers.GetGroupedDateBasedPromoByContentType(type) is not null;

    /// <summary>
    /// Gives the tile's button the task of scrolling. The listener is added only if the tile could
    /// be filled, since it is destroyed otherwise.
    /// </summary>
    private bool InitializeNavigationTile(IShopTile tile)
    {
        if (!tile.Initialise(null, PriorityLoad.Instant))
            return false;
        tile.Footer?.Button.Clicked.AddListener(ScrollChangeSelection);
        return true;
    }

    /// <summary>Scrolls to the currencies.</summary>
    private void ScrollChangeSelection() => ScrollRectStepped?.SetSelection((int)ShopSectionCategory.CurrencyTab, animate: true);

    private void OnOffersChanged(List<IShopOffer> newOffers)
    {
        // A currency promotion can begin while the list keeps the same items. Without this check,
        // UpdateContent would see no difference and keep the old tiles.
        if (_shownState != Now)
            ForceRebuild();
        UpdateContent(newOffers);
    }

    /// <summary>The conditions for the available offers. The tiles are rebuilt when a condition has changed.</summary>
    private readonly record struct OfferState(
        bool AreTicketsCheaper,
        bool ArePointsCheaper,
        DateTime Date,
        bool IsVIP,
        bool IsCarAvailable,
        bool IsHelmetAvailable,
        bool IsOldHelmetAvailable,
        DateTime? EndOfNewSeasonOffer
    );
}
