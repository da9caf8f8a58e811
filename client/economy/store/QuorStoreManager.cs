/*
 * Keeps the list of purchasable items and routes each purchase to the code that can carry it out.
 * Filling runs as a chain: OnFirstFrame waits for the player's profile update, OnProfileUpdated
 * then waits for the database, and BuildStoreItems turns the purchase catalog into items and
 * raises StoreLoadedEvent. Later database loads run BuildStoreItems again, which replaces the
 * whole list. Lookups go through GetStoreItem and compare item IDs, so an ID must stay unique in
 * the list. PurchaseItem doesn't search the list; it works on the item inside the context it is
 * given.
 */
using Analytics;
using Purchase;
using QuorProfile;
using Zorvik.Kivo.Player;

namespace Store;

/// <summary>Contains all items of the store, and sells them. The store is available once the player and the catalogs are loaded.</summary>
public sealed class QuorStoreManager : Singleton<QuorStoreManager>
{
    [Authored]
    internal bool _debugMode;

    private readonly List<IQuorStoreItem> _items = [];
    /// <summary>
    /// Set only while the first profile update is awaited. OnProfileUpdated resets it to null,
    /// which tells OnDestroy that no handler is left to remove.
    /// </summary>
    private KivoPlayerProfile? _player;
    private Listeners<Action> _storeLoadedEvent;

    /// <summary>Raised each time the store was filled.</summary>
    public event Action StoreLoadedEvent
    {
        add => _storeLoadedEvent.Add(value);
        remove => _storeLoadedEvent.Remove(value);
    }

    /// <summary>
    /// Becomes true before StoreLoadedEvent is raised, so listeners of that event already see the
    /// store as loaded.
    /// </summary>
    public bool StoreManagerLoaded { get; private set; }
    public bool DebugMode => _debugMode;

    /// <summary>Sells the catalog's offers.</summary>
    public IStorefront Storefront { get; set; } = new GameStorefront();

    public static void DebugLog(string tag, object message)
    {
        if (TryGetInstance is { DebugMode: true })
            Logger.Log(tag, $"{message}");
    }

    public void _SetDebugLogValue(bool value)
    {
        _debugMode = value;
        Logger.Log(GetType().Name, $"DebugMode turned {(value ? "ON" : "OFF")}");
    }

    /// <summary>
    /// Returns a new array, so a caller can keep iterating over it while BuildStoreItems or
    /// ClearItems empties the list.
    /// </summary>
    public IQuorStoreItem[] GetStoreItems() => [.. _items];

    public IQuorStoreItem[] GetCashShopStoreItems() => [.. _items.Where(static item => item.ShowInCashShop)];

    public IQuorStoreItem? GetStoreItem(string itemId) => _items.Find(item => item.Id == itemId);

    public bool ContainsPurchasable(IPurchasable purchasable) => GetPurchasable(purchasable) is not null;

    public IQuorStoreItem? GetPurchasable(IPurchasable purchasable) => GetStoreItem(purchasable.GetItemId());

    /// <summary>
    /// Reads the symbol from the first item only. BuildStoreItems adds the in-game items before the
    /// offers, so an in-game item comes first if there is one.
    /// </summary>
    public string GetStoreCurrency() => _items is [var first, ..] ? first.IsoCurrencySymbol : "";

    public void ClearItems() => _items.Clear();

    /// <summary>Returns the store's item. Creates the item if it is missing.</summary>
    public QuorInGameStoreItem? AddInGameStoreItem(IPurchasable purchasable, string[] imagesPath, Color backgroundColor)
    {
        // An ID that is already listed isn't added twice. If the existing item is of another
        // class, the cast gives null and the list stays as it was.
        if (GetPurchasable(purchasable) is { } existing)
            return existing as QuorInGameStoreItem;
        var item = new QuorInGameStoreItem(purchasable, imagesPath, backgroundColor);
        _items.Add(item);
        return item;
    }

    /// <param name="callback">Called once with the result.</param>
    /// <param name="rewardsCallback">Called with the rewards of an offer. The rewards of other items are applied automatically.</param>
    public void PurchaseItem(
        QuorPurchaseContextStore? context,
        Action<PurchaseResult, string, InventorySource>? callback,
        Action<bool, List<RewardList>?>? rewardsCallback = null
    )
    {
        // Read before the checks, so that a refusal can still report an ID when the context or its
        // item is null.
        string id = context?.StoreItem?.Id ?? "";
        if (context?.StoreItem is not { } item)
            Refuse("The item you wanna buy is null.");
        else if (item.Purchasable is null)
            Refuse("The purchasable you wanna buy is null.");
        else if (item.Purchasable is StoreDescription)
            Storefront.Purchase(context, EndOffer, rewardsCallback);
        else if (item is QuorInGameStoreItem { InGamePurchaseType: PurchaseType.Consumable or PurchaseType.Bundle })
            new QuorPurchaseInGameStoreItemTransaction(context, End).Execute();
        else
            Refuse($"You cannot use the purchase manager to buy type {item.InGamePurchaseType}");

        void Refuse(string error)
        {
            Logger.LogError(GetType().Name, error);
            End(PurchaseResult.Fail, id);
        }

        // Runs only for offers, after the context and its item were found not to be null.
        // Analytics are sent before the callback, and only for a successful purchase with real
        // money.
        void EndOffer(PurchaseResult result)
        {
            // Purchases with the game's own currencies are reported where they are paid.
            if (result == PurchaseResult.Success && context.StoreItem.StoreType == QuorStoreType.Outside)
                PurchaseAnalyticsHelper.SendStorePurchaseAnalytics(context.StoreItem, context.AdditionalItem);
            End(result, id);
        }

        void End(PurchaseResult result, string itemId) => callback.Alive?.Invoke(result, itemId, InventorySource.Purchase);
    }

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
    }

    protected override void OnFirstFrame()
    {
        if (ABTestingManager.TryGetInstance is { } tests)
            tests.EngagementDone += UpdatePrices;
        if (GameManager.TryGetInstance is not { PlayerProfile: { } player })
        {
            Logger.LogError(GetType().Name, "Failed to subscribe to PlayerProfileUpdatedEvent.");
            return;
        }
        _player = player as KivoPlayerProfile;
        if (_player is not null)
            _player.PlayerProfileUpdatedEvent += OnProfileUpdated;
    }

    protected override void OnDestroy()
    {
        if (ABTestingManager.TryGetInstance is { } tests)
            tests.EngagementDone -= UpdatePrices;
        if (_player is not null)
            _player.PlayerProfileUpdatedEvent -= OnProfileUpdated;
        if (DatabaseManager.TryGetInstance is { } database)
            database.LoadedEvent -= BuildStoreItems;
        _items.Clear();
        base.OnDestroy();
    }

    /// <summary>
    /// Runs when the A/B tests report EngagementDone. With an empty list it does nothing.
    /// </summary>
    private void UpdatePrices()
    {
        foreach (IQuorStoreItem item in _items)
            item.UpdatePrice();
    }

    private void OnProfileUpdated(KivoPlayerProfile player)
    {
        // Only the first update matters, as it shows that the player is loaded. Without this
        // removal, each further update would add BuildStoreItems to LoadedEvent again.
        player.PlayerProfileUpdatedEvent -= OnProfileUpdated;
        _player = null;
        if (DatabaseManager.TryGetInstance is not { } database)
            return;
        // The subscription covers later loads. The check after it covers a database that finished
        // loading earlier, whose event has already passed.
        database.LoadedEvent += BuildStoreItems;
        if (database.IsDatabaseLoaded)
            BuildStoreItems();
    }

    private void BuildStoreItems()
    {
        _items.Clear();
        if (DatabaseManager.TryGetInstance?.GetCatalog<PurchaseCatalog>()?.Description is not { } catalog)
        {
            Logger.LogError(GetType().Name, "Cannot load purchase catalogs.");
            return;
        }
        // The order decides which entry wins a shared ID: consumables come before items, and items
        // before bundles.
        ReadOnlySpan<ItemDescription> entries = [.. catalog.Consumables, .. catalog.Items, .. catalog.Bundles];
        foreach (ItemDescription entry in entries)
            if (entry.ShowInCashShop)
                AddInGameStoreItem(entry, entry.ImagePaths, entry.BackgroundColor);
        // Offers come last, so an offer whose ID is already taken by an in-game item is skipped.
        foreach (StoreDescription offer in catalog.StoreDescriptions)
            if (!ContainsPurchasable(offer))
                _items.Add(Storefront.MakeItem(offer));
        // Needs its own pass after all items were added, because an offer may name one that
        // follows it. If offer A promotes B and B is added later, a search during the loop above
        // would find nothing.
        foreach (IQuorStoreItem item in _items)
            if (item.Purchasable is StoreDescription { PromotedIAP: { Length: > 0 } usual })
                item.DiscountReplaceItem = GetStoreItem(usual);
        StoreManagerLoaded = true;
        _storeLoadedEvent.Alive?.Invoke();
    }
}
