using Purchase;
using Store;
using Zorvik.Kivo.Analytics;
using Zorvik.Kivo.ResearchAndDevelopment.UI;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Kivo.Shop.UI;

/// <summary>Shows an item of the store with its price, and sells the item.</summary>
public abstract class IShopPack : RnDUIComponent
{
    [Authored]
    internal Label? _title;

    [Authored]
    internal Label? _price;

    public Label? Title => _title;
    public Label? Price => _price;
    public IQuorStoreItem? StoreItem { get; private set; }

    /// <summary>The purchase of one unit, which is delivered immediately.</summary>
    public QuorPurchaseContext? Context { get; private set; }

    protected virtual bool HasPrice => true;
    protected virtual bool HasTitle => true;

    /// <summary>Shows an item. Can be called again for another item.</summary>
    public virtual void Init(IQuorStoreItem? storeItem)
    {
        if (LanguageManager.TryGetInstance is { } languages)
            languages.LanguageChangedEvent += OnLanguageChanged;
        if (storeItem is null)
        {
            Logger.LogWarning(GetType().Name, "storeItem is null (in some cases this message should be ignore)");
            return;
        }
        StoreItem = storeItem;
        Context = new QuorPurchaseContext(storeItem.Purchasable);
        if (storeItem.GetPrices().Count > 1)
        {
            Logger.LogError(GetType().Name, "Trying to initialize a shop pack with more than 1 price, this is not possible.");
            return;
        }
        if (HasPrice)
            InitPrice();
        if (HasTitle)
            InitTitle();
    }

    /// <summary>Bound to the pack's button, and to the button of the window with its details.</summary>
    public virtual void OnBuyButtonClicked()
    {
        if (Context is not { } thing)
            return;
        ShopAnalytics.ReportPurchaseIntent(StoreItem);
        PurchaseHelper.SafePurchase(thing, OnResult, OnRewardsReceived);
    }

    /// <summary>Called when the player takes the item for free, as the gift of a pass.</summary>
    public virtual void OnFreeButtonClicked() { }

    protected virtual void InitTitle()
    {
        if (_title == null)
            Logger.LogError(GetType().Name, $"Missing reference : _title is null for store item ID {StoreItem?.Purchasable?.GetItemId()}");
        else if (StoreItem is { } item)
        {
            string title = ShopHelpers.FindTitle(item);
            // Stores append the game's name in brackets.
            _title.Text = item.StoreType == QuorStoreType.InGame ? title : title.Split('(')[0];
        }
    }

    protected virtual void InitPrice()
    {
        if (StoreItem is null)
            Logger.LogError(GetType().Name, "Required _storeItem object instance is null. Abort InitPrice().");
        else if (_price == null)
            Logger.LogError(GetType().Name, "Required _price object instance is null. Abort InitPrice().");
        else
            _price.Text = ShopHelpers.FormatPrice(StoreItem);
    }

    /// <summary>Reports that the player has chosen this item as a gift of a season's pass.</summary>
    protected void SendSeasonPassItemSelection(string seasonPassUID)
    {
        if (StoreItem is { } item)
            ShopAnalytics.ReportSeasonPassChosen(item, seasonPassUID);
    }

    protected virtual void OnResult(PurchaseResult result)
    {
        if (result == PurchaseResult.Success)
            ShopAnalytics.Confirm(StoreItem);
    }

    protected virtual void OnRewardsReceived(bool success, List<RewardList>? rewards)
    {
        if (success && GameManager.TryGetInstance?.PlayerProfile is { } player)
            rewards?.ForEach(list => list.ApplyRewardsToProfile(player, silent: false));
    }

    /// <summary>Called when a purchase through the cash shop has ended.</summary>
    protected virtual void OnPurchaseFinished(PurchaseResult result) => ShopHelpers.ShowDuplicateError(StoreItem, result);

    protected virtual void OnLanguageChanged(string languageCode)
    {
        if (HasTitle && StoreItem is not null)
            InitTitle();
    }

    protected override void OnDestroy()
    {
        if (LanguageManager.TryGetInstance is { } languages)
            languages.LanguageChangedEvent -= OnLanguageChanged;
        StoreItem = null;
        Context = null;
        base.OnDestroy();
    }
}
