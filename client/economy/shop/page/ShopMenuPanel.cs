using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.PendingReward;
using Zorvik.Kivo.Player;
using Zorvik.UI;

namespace Zorvik.Kivo.Shop.UI;

/// <summary>The shop, with its pages side by side. The pages are filled one after another, starting with the page in view.</summary>
public sealed class ShopMenuPanel : MainMenuPanel
{
    [Authored]
    internal IShopTab[] _tabs = [];

    [Authored]
    internal UIScrollRectStepped _scrollRectStepped = null!;

    /// <summary>Covers the shop while the player has to wait.</summary>
    [Authored]
    internal SceneObject? _shopLockerObject;

    [Authored]
    internal Label? _shopLockerText;

    /// <summary>The tabs of the pages. The tab of the page in view is highlighted.</summary>
    [Authored]
    internal ShopSectionTab[] _sectionTabs = [];

    private ScrollView _view = null!;
    private readonly HashSet<IShopTab> _initializedTabs = [];
    private bool _isAwake;
    private bool _isStarted;
    private int _shownSection = -1;

    /// <summary>Blocks the keyboard, which the covering object doesn't do.</summary>
    private AsyncOperationWaiting? _waiter;

    /// <summary>The section to open, if it is requested before the pages are active.</summary>
    private ShopSectionCategory _firstSection;

    /// <summary>The shop in the main menu; null outside the main menu.</summary>
    public static ShopMenuPanel? Current => Common.MainMenu.MainMenu.Current?.UIMainMenu?.ShopPanel;

    public IShopTab[] Tabs => _tabs;

    /// <summary>Opens a section of the shop from anywhere in the menu.</summary>
    public static void Open(ShopSectionCategory section)
    {
        MainMenuNavigator.TryGetInstance?.SwapNavigatorFocus(MainMenuPage.Shop);
        Current?.ShowSection(section);
    }

    public void ShowSection(ShopSectionCategory category)
    {
        _firstSection = category;
        if (!_isStarted)
            return;
        Fill(_tabs[(int)category]);
        _scrollRectStepped.SetSelection((int)category, animate: false);
        _tabs[(int)category].SetVisible(true);
        IsInteractable = true;
    }

    public void OnSectionPressed(ShopSectionCategory category) => _scrollRectStepped.SetSelection((int)category, animate: true);

    /// <summary>Only keeps the first page active, because the shop opens with this page.</summary>
    public override void Hide()
    {
        base.Hide();
        for (int i = 0; i < _tabs.Length; i++)
            _tabs[i].SetVisible(i == (int)ShopSectionCategory.OfferTab);
    }

    public void ShowLocker(string text)
    {
        if (!HasLocker())
            return;
        if (_shopLockerText != null)
            _shopLockerText.Text = text;
        _shopLockerObject!.SetActive(true);
        _waiter ??= AsyncOperationWaitingManager.TryGetInstance?.CreateNewWaiter(
            IconPosition.Invisible,
            useAlpha: false,
            isModal: true,
            buttonsToDisable: null
        );
    }

    public void HideLocker()
    {
        if (HasLocker())
            _shopLockerObject!.SetActive(false);
        RemoveWaiter();
    }

    /// <summary>
    /// If the player has this season's pass, lets them choose the car and the helmet that come with it, unless they have already done so.
    /// </summary>
    public static void SetupPendingRewardIfNeeded()
    {
        string pass = $"{KivoPlayerInfoManager.GetSeasonYear()}";
        if (!PendingRewardHelper.DoPlayerHavePendingReward(pass))
            return;
        if (!PendingRewardHelper.HasPlayerReceivedCar(pass))
            PendingRewardHelper.PrepareStepAfterPassBought(pass);
        else if (!PendingRewardHelper.HasPlayerReceivedHelmet(pass))
            PendingRewardHelper.PrepareStepAfterCar(pass);
    }

    public override bool CoversCar => true;

    /// <summary>Returns the tab of the page in view. Nothing on the page itself is selected, because pressing an element may buy an item.</summary>
    public override SceneObject? GetFirstSelectable() =>
        Array.Find(_sectionTabs, tab => (int)tab._section == _scrollRectStepped.Selected)?.SceneObject ?? base.GetFirstSelectable();

    protected override void OnEnable() => ShowSection(ShopSectionCategory.OfferTab);

    protected override void OnFirstFrame()
    {
        _view = _scrollRectStepped.GetComponent<ScrollView>()!;
        float width = ((UiRect)Transform).Rect.Width;
        _view.Viewport.SizeDelta = new Vector2(width, 0f);
        _view.Viewport.AnchoredPosition = new Vector2(width * 0.5f, 0f);
    }

    /// <summary>Fills the pages one after another, and highlights the tab of the page in view. Keys only reach elements of this page.</summary>
    protected override void OnFrame()
    {
        if (!_isStarted)
        {
            // The panel is activated in one frame and filled in the next, because both together take too long for one frame.
            _isStarted = _isAwake;
            _isAwake = true;
            if (!_isStarted)
                return;
            ShowSection(_firstSection);
        }
        if (_initializedTabs.Count < _tabs.Length && _initializedTabs.All(static tab => tab.IsReady))
            Fill(_tabs.First(tab => !_initializedTabs.Contains(tab)));
        // All pages are as wide as the view.
        float width = _view.Viewport.Rect.Width;
        for (int i = 0; i < _tabs.Length; i++)
            _tabs[i].SetVisible(i == _scrollRectStepped.Selected || MathF.Abs(i * width + _view.Content!.AnchoredPosition.X) < width - 1f);
        if (_shownSection == _scrollRectStepped.Selected)
            return;
        _shownSection = _scrollRectStepped.Selected;
        for (int i = 0; i < _tabs.Length; i++)
            _tabs[i].SetReachable(i == _shownSection);
        foreach (ShopSectionTab tab in _sectionTabs)
            tab.SetSelected((int)tab._section == _shownSection);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        RemoveWaiter();
        foreach (IShopTab tab in _tabs)
            if (tab != null)
                tab.ClearSection();
        _tabs = [];
    }

    private void Fill(IShopTab tab)
    {
        if (_initializedTabs.Add(tab))
            tab.Initialize();
    }

    private void RemoveWaiter()
    {
        AsyncOperationWaitingManager.TryGetInstance?.RemoveWaiter(_waiter);
        _waiter = null;
    }

    private bool HasLocker()
    {
        if (_shopLockerObject != null)
            return true;
        Logger.LogWarning(GetType().Name, "Missing Editor references to show locker");
        return false;
    }
}
