using Analytics;
using Purchase;
using SeasonalContent;
using Store;
using Zorvik.GameManagement;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Shop;
using Zorvik.UI;

public enum CashShopCategory
{
    KivoTicket = 0,
    Item = 1,
    SpecialOffer = 2,
    ResourcePoint = 3,
}

/// <summary>The shop for currencies and special offers. It can open above any other screen.</summary>
public sealed class CashShopManager : Singleton<CashShopManager>
{
    public const string MenuPath = "GUI/Templates/Common/CashShop/CashShop_Menu/CashShopMenuBundle";

    [Authored]
    internal string _cashShopMenuUIBundlePath = MenuPath;

    private AsyncOperationWaiting? _operationWaiting;
    private CashShopCategory _currentCategory;
    private Action<PurchaseResult>? _purchaseCallback;

    /// <summary>The discount to show when the shop opens next.</summary>
    private DiscountContainer? _specificDiscount;

    // The packs that the player has pressed since the shop opened, and whether any of them was bought.
    private HashSet<string> _clicked = [];
    private bool _hasPurchased;
    private Listeners<Action> _cashShopHiddenEvent;
    private Listeners<Action> _cashShopDisplayedEvent;

    public event Action CashShopHiddenEvent
    {
        add => _cashShopHiddenEvent.Add(value);
        remove => _cashShopHiddenEvent.Remove(value);
    }

    public event Action CashShopDisplayedEvent
    {
        add => _cashShopDisplayedEvent.Add(value);
        remove => _cashShopDisplayedEvent.Remove(value);
    }

    public string CashShopMenuUIBundlePath
    {
        get => _cashShopMenuUIBundlePath;
        set => _cashShopMenuUIBundlePath = value;
    }

    public BundledMenuContainer<UICashShopMenu>? CashShopMenuUIContainer { get; private set; }

    /// <summary>Whether a purchase is running, or waits for the player's confirmation.</summary>
    public bool IsPurchasePending { get; private set; }

    public void DisplayCashShop(CashShopCategory categoryToDisplay = CashShopCategory.KivoTicket)
    {
        _currentCategory = categoryToDisplay;
        if (CashShopMenuUIContainer is not { } shop)
            return;
        if (shop is { ContainedMenuEnabled: true, ContainedMenu: { } menu })
            OnCashShopMenuInstantiated(menu);
        else if (!shop.ContainedMenuEnabled)
            shop.LoadMenu();
        _cashShopDisplayedEvent.Alive?.Invoke();
    }

    public void DisplaySpecificDiscount(DiscountContainer discount)
    {
        _specificDiscount = discount;
        DisplayCashShop(CashShopCategory.SpecialOffer);
    }

    public void HideCashShop()
    {
        if (CashShopMenuUIContainer is { } shop && shop.NeedUnload())
            shop.UnloadMenu(fade: false);
        EndWaiting();
        PurchaseAnalyticsHelper.SendCashShopOpenedAnalytics(_hasPurchased, _clicked);
        _clicked = [];
        _hasPurchased = false;
        _cashShopHiddenEvent.Alive?.Invoke();
    }

    /// <summary>Buys a pack. The purchase is cancelled if another one is still running.</summary>
    /// <param name="purchaseCallback">Called once with the result.</param>
    public void PurchasePack(
        CashShopPackDescription packPurchased,
        Action<PurchaseResult>? purchaseCallback,
        Action<bool, List<RewardList>?>? rewardsCallback,
        params ReadOnlySpan<object?> contextCustomData
    )
    {
        if (IsPurchasePending || packPurchased.PurchasableItem is not { } item)
        {
            Utils.InvokeEach(purchaseCallback.Alive, handler => handler(PurchaseResult.Cancel));
            rewardsCallback.Alive?.Invoke(false, null);
            return;
        }
        IsPurchasePending = true;
        _clicked.Add(item.Id);
        _purchaseCallback = purchaseCallback;
        // Purchases with the game's own currencies show their progress themselves.
        if (item.StoreType != QuorStoreType.InGame)
        {
            _operationWaiting = AsyncOperationWaitingManager.TryGetInstance?.CreateNewWaiter(
                IconPosition.Center,
                useAlpha: true,
                isModal: true,
                null
            );
        }
        var context = (QuorPurchaseContextStore)PurchaseContextFactory.GenerateContextStore(item, contextCustomData);
        context.AdditionalItem = packPurchased.ExtraPurchasableItem;
        if (QuorStoreManager.TryGetInstance is { } store)
            store.PurchaseItem(context, (result, _, _) => OnPurchasePack(result), rewardsCallback);
        else
            OnPurchasePack(PurchaseResult.Fail);
    }

    /// <summary>Returns the packs of a category. Discounted packs replace the normal ones.</summary>
    public CashShopPackDescription[] RetrievePacks(CashShopCategory category)
    {
        List<IQuorStoreItem> items = [.. QuorStoreManager.TryGetInstance?.GetCashShopStoreItems() ?? []];
        List<CashShopPackDescription> packs =
            category == CashShopCategory.SpecialOffer
                ? FindDiscountedPacks()
                : GetCorrectPurchasableItems(items, category).ConvertAll(static item => new CashShopPackDescription(item));
        ReplacePacksWithDiscountVersions(packs);
        return [.. packs];
    }

    private static List<CashShopPackDescription> FindDiscountedPacks() =>
        (DiscountManager.TryGetInstance?.ActiveDiscounts ?? [])
            .Select(GetDescriptionFromDiscountContainer)
            .OfType<CashShopPackDescription>()
            .ToList();

    /// <summary>Returns the pack of the requested discount, and clears the request.</summary>
    public CashShopPackDescription? GetFocusedPackDescription()
    {
        CashShopPackDescription? pack = GetDescriptionFromDiscountContainer(_specificDiscount);
        _specificDiscount = null;
        return pack;
    }

    /// <summary>Returns the pack for a discount; null if the store doesn't sell it.</summary>
    public static CashShopPackDescription? GetDescriptionFromDiscountContainer(DiscountContainer? container)
    {
        if (
            container is null
            || QuorStoreManager.TryGetInstance?.GetCashShopStoreItems() is not { } items
            || Array.Find(items, item => item.Id == container.PackID) is not { } sold
        )
            return null;
        PurchaseDescription? catalog = container.ExtraPackID.Length > 0 ? ShopHelpers.PurchaseDesc : null;
        return new CashShopPackDescription(sold, catalog?.GetItem(container.ExtraPackID) ?? catalog?.GetBundle(container.ExtraPackID));
    }

    public static List<IQuorStoreItem> GetCorrectPurchasableItems(List<IQuorStoreItem> items, CashShopCategory category)
    {
        List<IQuorStoreItem> matching = items.FindAll(item => IsStoreItemOfCategory(item, category));
        // Either the normal pack or its discounted version is sold.
        bool isCheaper =
            ShopHelpers.GetGroupedDateBasedPromoByContentType(
                category == CashShopCategory.ResourcePoint ? ShopContentType.ResourcePack : ShopContentType.CreditPack
            )
            is not null;
        string[] twins = [.. matching.Where(IsPromo).Select(static item => item.Name)];
        matching.RemoveAll(item => isCheaper ? !IsPromo(item) && twins.Contains(item.Name) : IsPromo(item));
        ComputeSeasonalReplacements(category, matching);
        return matching;
    }

    private static bool IsPromo(IQuorStoreItem item) => item.Purchasable is TaggedPurchasable { IsPromo: true };

    /// <summary>Returns whether the item belongs to a category. Its first reward decides.</summary>
    public static bool IsStoreItemOfCategory(IQuorStoreItem item, CashShopCategory category) =>
        item.Rewards is [var first, ..]
        && category switch
        {
            CashShopCategory.KivoTicket => first.Type == Consumable.KivoTicket,
            CashShopCategory.ResourcePoint => first.Type == Consumable.ResourcePoint,
            _ => false,
        };

    /// <summary>Replaces packs during holidays. The normal pack stays if the player already owns the holiday pack.</summary>
    public static void ComputeSeasonalReplacements(CashShopCategory category, List<IQuorStoreItem> items)
    {
        List<HolidaysCashShopPack> agents = [];
        if (SeasonalManager.TryGetInstance?.RetrieveOngoingSeasonalAgents(agents) != true)
            return;
        // Check the dates as well, because the seasonal manager may remove a holiday's packs up to a day too late.
        DateTime now = SeasonalManager.GetSeasonalUTCNow();
        IEnumerable<HolidaysCashShopPack.PackModificationRule> rules = agents
            .Where(agent => agent.Category == category && agent.Matches(now))
            .SelectMany(static agent => agent.ModificationRules);
        foreach (HolidaysCashShopPack.PackModificationRule rule in rules)
        {
            if (
                rule.PackIdToAdd.Length > 0
                && KivoPlayerProfile.Current is { } player
                && InventoryHelper.IsAlreadyPossessed(rule.PackIdToAdd, forcedProfile: player)
            )
                continue;
            int place = rule.PackIdToRemove.Length > 0 ? items.FindIndex(item => item.Id == rule.PackIdToRemove) : -1;
            if (place >= 0)
                items.RemoveAt(place);
            if (rule.PackIdToAdd.Length > 0 && QuorStoreManager.TryGetInstance?.GetStoreItem(rule.PackIdToAdd) is { } added)
                items.Insert(place >= 0 ? place : items.Count, added);
        }
    }

    /// <summary>Removes normal packs that a discounted pack replaces.</summary>
    public static void ReplacePacksWithDiscountVersions(List<CashShopPackDescription> packs)
    {
        HashSet<IQuorStoreItem> replaced =
        [
            .. packs.Select(static pack => pack.PurchasableItem?.DiscountReplaceItem).OfType<IQuorStoreItem>(),
        ];
        packs.RemoveAll(pack => pack.PurchasableItem is { } item && replaced.Contains(item));
    }

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
    }

    protected override void Initialize()
    {
        base.Initialize();
        CashShopMenuUIContainer = new BundledMenuContainer<UICashShopMenu>(
            Transform.Parent,
            _cashShopMenuUIBundlePath,
            OnCashShopMenuInstantiated
        );
    }

    protected override void OnFirstFrame()
    {
        if (GameManager.TryGetInstance is not { } game)
            return;
        if (game.GetGameContext<IInitializerGameContext>() is { } connection)
            connection.DisconnectionHandler += OnLogout;
        game.GameModeStopped += OnGameModeStop;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        CashShopMenuUIContainer?.Delete();
        CashShopMenuUIContainer = null;
        _purchaseCallback = null;
        _specificDiscount = null;
        if (GameManager.TryGetInstance is not { } game)
            return;
        if (game.GetGameContext<IInitializerGameContext>() is { } connection)
            connection.DisconnectionHandler -= OnLogout;
        game.GameModeStopped -= OnGameModeStop;
    }

    private void OnCashShopMenuInstantiated(UICashShopMenu menu)
    {
        if (!menu.InitializePanels(_currentCategory, RetrievePacks(_currentCategory), GetFocusedPackDescription()))
            return;
        if (GameManager.HasInstance && menu.MenuContext is null)
            MenuContextContainer.Instance.MenuContextManager.PushContext(new MenuContextCashShop(menu, null));
        menu.Show();
    }

    private void OnPurchasePack(PurchaseResult result)
    {
        IsPurchasePending = false;
        _hasPurchased |= result == PurchaseResult.Success;
        EndWaiting();
        Action<PurchaseResult>? callback = _purchaseCallback;
        _purchaseCallback = null;
        callback.Alive?.Invoke(result);
        Logger.Log(GetType().Name, $"Purchase result: {result}");
    }

    private void EndWaiting()
    {
        AsyncOperationWaitingManager.TryGetInstance?.RemoveWaiter(_operationWaiting);
        _operationWaiting = null;
    }

    private void OnLogout() => HideIfOpen();

    private void OnGameModeStop(IGameMode mode) => HideIfOpen();

    private void HideIfOpen()
    {
        if (CashShopMenuUIContainer is { ContainedMenuEnabled: true })
            HideCashShop();
    }
}
