using Zorvik.Inputs;
using Zorvik.Kivo.Shop;

namespace Zorvik.UI;

/// <summary>The menu of the cash shop, with a tab for each category of packs.</summary>
public sealed class UICashShopMenu : IMenu
{
    /// <summary>Panels in the order of the tabs.</summary>
    [Authored]
    internal List<CashShopPanel> _cashShopPanels = [];

    // The images of an open tab, a closed tab, and the first tab while it is closed.
    [Authored]
    internal Sprite? _tabSelectedSprite;

    [Authored]
    internal Sprite? _tabUnselectedLeftSprite;

    [Authored]
    internal Sprite? _tabUnselectedUncutSprite;

    private CashShopCategory _currentCategory;

    /// <summary>The date of the displayed packs, in UTC.</summary>
    private DateTime _shownDate;
    private bool _shouldResetSelection;

    public List<CashShopPanel> CashShopPanels => _cashShopPanels;
    public Sprite? TabSelected => _tabSelectedSprite;
    public Sprite? TabUnselectedLeft => _tabUnselectedLeftSprite;
    public Sprite? TabUnselectedUncut => _tabUnselectedUncutSprite;

    private CashShopPanel? CurrentPanel => _cashShopPanels.Find(panel => panel.TabCategory == _currentCategory);

    /// <summary>Shows the packs of a category. Returns false if the shop doesn't offer this category.</summary>
    public bool InitializePanels(
        CashShopCategory categoryToDisplay,
        CashShopPackDescription[] packsToDisplay,
        CashShopPackDescription? packToFocus
    )
    {
        _shownDate = ShopHelpers.UtcNow.Date;
        if (_cashShopPanels.Find(panel => panel.TabCategory == categoryToDisplay) is not { ShouldBeDisplayed: true })
            return false;
        _currentCategory = categoryToDisplay;
        for (int i = 0; i < _cashShopPanels.Count; i++)
        {
            bool isOpen = _cashShopPanels[i].TabCategory == categoryToDisplay;
            Sprite? tab =
                isOpen ? _tabSelectedSprite
                : i == 0 ? _tabUnselectedUncutSprite
                : _tabUnselectedLeftSprite;
            // The tab for special offers is hidden while there are none, unless it is open.
            if (_cashShopPanels[i].TabCategory == CashShopCategory.SpecialOffer)
                _cashShopPanels[i].SceneObject.SetActive(isOpen || DiscountManager.TryGetInstance is { ActiveDiscounts.Count: > 0 });
            _cashShopPanels[i].SetActive(isOpen, packsToDisplay, tab, isOpen ? packToFocus : null);
        }
        _shouldResetSelection = true;
        return true;
    }

    public void OnTabPressed(CashShopPanel tabSelected)
    {
        if (tabSelected.TabCategory != _currentCategory)
            CashShopManager.TryGetInstance?.DisplayCashShop(tabSelected.TabCategory);
    }

    // Bound to the back button.
    public void OnBackPressed() => OnCancel(null);

    public override SceneObject? GetFirstSelectable() =>
        CurrentPanel is { ShouldBeDisplayed: true } panel ? panel.TabImage.Transform.Parent!.SceneObject : base.GetFirstSelectable();

    /// <summary>Replaces the packs at midnight, when promotions begin and end, and sold-out packs are available again.</summary>
    protected override void OnFrame()
    {
        if (_shownDate != ShopHelpers.UtcNow.Date)
            Refresh(_currentCategory);
        if (
            !_shouldResetSelection
            || !InputManager.HasMainDevice()
            || CurrentPanel is not { GridLayout: { NbVirtualChildren: > 0, ListId.Count: > 0 } grid }
            || grid.GetActiveChildById(0) is not { } first
        )
            return;
        _shouldResetSelection = false;
        SetCurrentSelectable(first.SceneObject);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        if (DiscountManager.TryGetInstance is { } discounts)
            discounts.OnNewDiscountAppeared += OnDiscountAdded;
    }

    protected override void OnDisable()
    {
        if (DiscountManager.TryGetInstance is { } discounts)
            discounts.OnNewDiscountAppeared -= OnDiscountAdded;
        base.OnDisable();
        _shouldResetSelection = false;
    }

    protected override void _OnGamepadConnected(InputDevice device)
    {
        base._OnGamepadConnected(device);
        SetScrollBars(areUsable: false);
    }

    protected override void _OnGamepadDisconnected(InputDevice device)
    {
        base._OnGamepadDisconnected(device);
        SetScrollBars(areUsable: true);
    }

    /// <summary>Shows a new discount immediately if the shop is open.</summary>
    private void OnDiscountAdded(DiscountContainer discount)
    {
        if (CashShopManager.GetDescriptionFromDiscountContainer(discount) is not null)
            Refresh(CashShopCategory.SpecialOffer);
    }

    private static void Refresh(CashShopCategory category)
    {
        if (CashShopManager.TryGetInstance is { CashShopMenuUIContainer.ContainedMenuEnabled: true } shop)
            shop.DisplayCashShop(category);
    }

    /// <summary>Sets whether the scrollbars can be selected. Keys and gamepads scroll by moving from pack to pack.</summary>
    private void SetScrollBars(bool areUsable)
    {
        foreach (CashShopPanel panel in _cashShopPanels)
        {
            if (panel.GridLayout.ScrollRect?.HorizontalBar is not { } bar)
                continue;
            bool wasSelected = ReferenceEquals(EventSystem.Current?.Selected, bar.SceneObject);
            bar.Interactable = areUsable;
            if (wasSelected && !areUsable)
                SetCurrentSelectable(GetFirstSelectable());
        }
    }
}
