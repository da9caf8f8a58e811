using Purchase;
using Store;
using Zorvik.Kivo.Analytics;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.ResearchAndDevelopment.UI;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Kivo.Shop.UI.Tile;

/// <summary>A tile of the shop, with an item of the store, its price and the buttons to buy it.</summary>
public abstract partial class IShopTile : RnDUIComponent
{
    [Authored]
    internal ShopTileBanner? _banner;

    [Authored]
    internal ShopTileFooter? _footer;

    [Authored]
    internal ShopTileDiscount? _discount;

    /// <summary>Covers the tile until it is loaded.</summary>
    [Authored]
    internal SceneObject? _loadingLayer;

    private Listeners<Action<IShopTile>> _refreshTileContentEvent;
    private Listeners<Action<IShopTile>> _onTileContentLoaded;

    /// <summary>Raised when the displayed offers must be updated, for example after a purchase.</summary>
    public event Action<IShopTile> RefreshTileContentEvent
    {
        add => _refreshTileContentEvent.Add(value);
        remove => _refreshTileContentEvent.Remove(value);
    }

    public event Action<IShopTile> OnTileContentLoaded
    {
        add => _onTileContentLoaded.Add(value);
        remove => _onTileContentLoaded.Remove(value);
    }

    public abstract ShopContentType ShopPopupContent { get; }
    public abstract TileType TileType { get; }

    public IQuorStoreItem? StoreItem { get; private set; }
    public StoreDescription? StoreDescription { get; private set; }

    /// <summary>The item that the tile sells. For an offer, this is the offer's first item if that is a bundle, otherwise null.</summary>
    public ItemDescription? ItemDescription { get; private set; }

    public ShopTileBanner? Banner
    {
        get => _banner.Alive;
        set => _banner = value;
    }

    public ShopTileFooter? Footer
    {
        get => _footer.Alive;
        set => _footer = value;
    }

    public ShopTileDiscount? Discount
    {
        get => _discount.Alive;
        set => _discount = value;
    }

    /// <summary>Whether the tile is large enough to show the remaining time of a promotion.</summary>
    public bool IsFullSize { get; set; }
    public bool IsLoaded { get; private set; }

    /// <summary>Whether the tile is in a slider. The slider displays the price for its tiles.</summary>
    internal bool IsInSlider { get; set; }

    /// <summary>The position among the tiles of a slot. Only the tile with the lowest value is visible.</summary>
    internal int Order { get; set; }

    /// <summary>The purchase of an item that is sold without an offer; null for an offer.</summary>
    protected QuorPurchaseContext? Context { get; private set; }

    private static PurchaseDescription? Catalog => DatabaseManager.TryGetInstance?.GetCatalog<PurchaseCatalog>()?.Description;

    public void StartLoading()
    {
        IsLoaded = false;
        if (_loadingLayer != null)
            _loadingLayer.SetActive(true);
    }

    public void StopLoading()
    {
        IsLoaded = true;
        _onTileContentLoaded.Alive?.Invoke(this);
        if (_loadingLayer != null)
            _loadingLayer.SetActive(false);
    }

    /// <summary>Shows an item. Returns false if the item is missing or unsuitable for this tile.</summary>
    public virtual bool Initialise(IQuorStoreItem? desc, PriorityLoad priorityLoad)
    {
        if (LanguageManager.TryGetInstance is { } languages)
            languages.LanguageChangedEvent += OnLanguageChanged;
        if (desc is null)
        {
            Logger.LogError(GetType().Name, "storeItem is null (this error should be ignore in some cases)");
            return false;
        }
        StoreItem = desc;
        StoreDescription = desc.Purchasable as StoreDescription;
        ItemDescription = null;
        Context = null;
        if (StoreDescription is not { } offer)
            Context = new QuorPurchaseContext(desc.Purchasable);
        else if (offer.Items is [var first, ..])
            ItemDescription = Catalog?.GetBundle(first);
        ItemDescription ??= desc.Purchasable as ItemDescription;
        InitialiseMostPopular();
        return true;
    }

    /// <summary>Returns the tiles of the given type: this tile, or the tiles inside it if it is a slider. Null or empty if there are none.</summary>
    public virtual List<IShopTile>? GetShopTilesByType(TileType tileType) => tileType == TileType ? [this] : null;

    // Bound to the tile's buttons, except `OnFreeButtonClicked`, which no button uses.

    public virtual void OnInfoButtonClicked() => ShopPopup.TryGetInstance?.Show(ShopPopupContent, StoreItem, this);

    public virtual void OnBuyButtonClicked()
    {
        ShopAnalytics.ReportPurchaseIntent(StoreItem);
        if (Context is { } thing)
        {
            PurchaseHelper.SafePurchase(thing, OnResult, OnRewardsReceived, noPremiumConfirmation: true);
        }
        else
        {
            CashShopManager.TryGetInstance?.PurchasePack(
                new CashShopPackDescription(StoreItem, ItemDescription),
                OnPurchaseFinished,
                OnRewardsReceived
            );
        }
    }

    public virtual void OnFreeButtonClicked() { }

    /// <summary>Shows the player's league, to which the parts in a pack belong.</summary>
    protected static void NameLeague(LocalizedRichText text, LocalizedString elite, LocalizedString other)
    {
        int league = KivoPlayerProfile.Current?.Ranking.LeagueTier ?? 0;
        text.SetUniqueId((league == 0 ? elite : other).Identifier);
        if (league == 0)
            text.AddReplacementString("%%leagueSeasonName%%", TextIcon.KIVOMR_ESPORT);
        else
            text.AddReplacementString("%%leagueTier%%", $"{league}");
    }

    protected void RaiseRefresh() => _refreshTileContentEvent.Alive?.Invoke(this);

    protected virtual void InitialiseMostPopular()
    {
        if (Banner is not { } banner)
            return;
        if (StoreItem?.Purchasable is TaggedPurchasable { IsMostPopular: true } || ItemDescription is { IsMostPopular: true })
            banner.ShowMostPopular();
        else
            banner.Hide(resetType: false);
    }

    protected virtual void OnLanguageChanged(string languageCode) { }

    protected virtual void OnResult(PurchaseResult result)
    {
        if (result == PurchaseResult.Success)
            ShopAnalytics.Confirm(StoreItem);
    }

    protected virtual void OnPurchaseFinished(PurchaseResult purchaseResult)
    {
        if (purchaseResult == PurchaseResult.Success)
            ShopAnalytics.Confirm(StoreItem);
        ShopHelpers.ShowDuplicateError(StoreItem, purchaseResult);
    }

    protected virtual void OnRewardsReceived(bool success, List<RewardList>? rewards)
    {
        if (success && GameManager.TryGetInstance?.PlayerProfile is { } player)
            rewards?.ForEach(list => list.ApplyRewardsToProfile(player, silent: false));
    }

    protected override void OnEnable()
    {
        if (!IsInSlider)
            Footer?.Show();
    }

    protected override void OnDestroy()
    {
        if (LanguageManager.TryGetInstance is { } languages)
            languages.LanguageChangedEvent -= OnLanguageChanged;
        StoreItem = null;
        StoreDescription = null;
        ItemDescription = null;
        Context = null;
        _refreshTileContentEvent = default;
        _onTileContentLoaded = default;
        base.OnDestroy();
    }
}
