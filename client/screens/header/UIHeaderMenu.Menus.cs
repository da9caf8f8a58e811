using MessageBoard;
using Social;
using SocialGameplay;
using Zorvik.Missions;
using Zorvik.Missions.UI;
using Zorvik.Network;

namespace Zorvik.UI;

// Opens the header's menus. A menu is only loaded while it is open.
public sealed partial class UIHeaderMenu
{
    public const string OptionMenuPath = "GUI/Prefabs/Common/Option/OptionMenuBundle";
    public const string SubMenuPath = "PlatformAssets/Console/GUI/Prefabs/Map/Common/Header/HeaderSubMenuBundle";
    public const string SocialMenuPath = "GUI/Prefabs/Social/SocialMenuBundle";
    public const string AchievementMenuPath = "GUI/Prefabs/Common/Achievements/Achievement_Menu/AchievementMenuBundle";

    private const string MissionsMenuPath = "GUI/Prefabs/Missions/MissionsMenu";

    private HeaderMenuOpener<UISocialMenu> _social = null!;
    private HeaderMenuOpener<UIAchievementMenu> _achievements = null!;
    private HeaderMenuOpener<UIOptionMenu> _options = null!;
    private HeaderMenuOpener<MissionsMenu> _missions = null!;
    private BundledMenuContainer<UIHeaderSubMenu>? _subMenu;
    private UISocialMenu.SocialCategory _socialCategory;
    private Action? _unloadCurrentMenu;
    private AsyncOperationWaiting? _socialConnectionWaiter;
    private bool _startSubMenuAtAchievementButton;

    public BundledMenuContainer<UIAchievementMenu> AchievementMenuUIContainer => _achievements.Container;
    public BundledMenuContainer<MissionsMenu> MissionsMenuContainer => _missions.Container;

    private static bool HasMissions => MissionsManager.Instance is { IsInitialized: true, IsAvailable: true };

    // Bound to the buttons.

    public void OnAddDollarsButtonPressed() => DisplayCashShopMenu(CashShopCategory.ResourcePoint);

    public void OnAddGoldButtonPressed() => DisplayCashShopMenu(CashShopCategory.KivoTicket);

    public void OnAddTicketsButtonPressed() => throw new PurchaseKivoReworkException();

    public void OnSocialButtonPressed() => DisplaySocialMenu(UISocialMenu.SocialCategory.FriendList);

    public void OnMissionsButtonPressed() => ShowMissionsMenu();

    public void OnParametersButtonPressed()
    {
        if (CanUse())
            _options.LoadOrToggle();
    }

    public void OnAchievementsButtonPressed()
    {
        if (CanUse())
            _achievements.LoadOrToggle();
    }

    /// <summary>Offers to connect a social network, so that the player can find friends.</summary>
    public void OnPlayerPanelPressed()
    {
        if (
            !CanUse()
            || SocialGameplayManager.TryGetInstance is not { } networks
            || !networks.IsSocialNetworkInUse(SocialType.Facebook)
            || networks.IsConnected(SocialType.Facebook)
            || networks.IsConnected(SocialType.GooglePlay)
        )
            return;
        ConfirmDialogData? question = ConfirmDialogManager.TryGetInstance?.QueueDialog(
            "SOCIAL_HEADERDISCLAIMER",
            OnDisclaimerAnswered,
            false,
            false,
            true
        );
        string name = networks.GetSocialTypeIcon(SocialType.Facebook);
        question?.AddReplacementString(DialogTextPart.Body, "%%socialNetwork%%", name);
        question?.AddReplacementString(DialogTextPart.Buttons, "%%facebookSocialAction%%", name);
    }

    public void DisplaySocialMenu(UISocialMenu.SocialCategory category)
    {
        if (!CanUse())
            return;
        _socialCategory = category;
        _social.LoadOrToggle();
    }

    public void DisplayCashShopMenu(CashShopCategory category)
    {
        if (!CanUse() || CashShopManager.TryGetInstance is not { } shop)
            return;
        if (shop.CashShopMenuUIContainer is not { ContainedMenuEnabled: true })
        {
            UnloadCurrentMenu();
            RegisterCurrentMenuUnloadDelegate(shop.HideCashShop);
        }
        shop.DisplayCashShop(category);
    }

    public void ShowMissionsMenu()
    {
        if (CanUse())
            _missions.LoadOrToggle();
    }

    public void ToggleMissionsMenu() => _missions.Toggle();

    public void UnloadOptionMenu() => _options.Unload();

    public void UnloadMissionsMenu() => _missions.Unload();

    public void UnloadAchievementMenu() => _achievements.Unload();

    public void UnloadSocialMenu() => _social.Unload();

    public void UnloadCurrentMenu()
    {
        Action? unload = _unloadCurrentMenu;
        _unloadCurrentMenu = null;
        unload?.Invoke();
    }

    /// <summary>Registers how to close the current menu when another one is opened.</summary>
    public void RegisterCurrentMenuUnloadDelegate(Action unload) => _unloadCurrentMenu = unload;

    // A menu with all buttons, for players without mouse or touch.

    public void StartSubMenuAtAchievementButton() => _startSubMenuAtAchievementButton = true;

    public void ShowHeaderSubMenu()
    {
        if (!CanUse())
            return;
        _subMenu ??= new BundledMenuContainer<UIHeaderSubMenu>(Transform.Parent, SubMenuPath, OnSubMenuLoaded);
        if (!_subMenu.ContainedMenuEnabled)
            _subMenu.LoadMenu();
        else
            _subMenu.ContainedMenu?.Show();
    }

    public void UnloadHeaderSubMenu()
    {
        if (_subMenu?.NeedUnload() == true)
            _subMenu.UnloadMenu(fade: false);
    }

    internal void ClearUnloadDelegate(Action unload)
    {
        if (_unloadCurrentMenu == unload)
            _unloadCurrentMenu = null;
    }

    private void OnSubMenuLoaded(UIHeaderSubMenu menu)
    {
        MenuContext.MenuContextManager.PushContext(new HeaderUISubMenuContext(menu, null));
        menu.Initialize(this, _startSubMenuAtAchievementButton);
        _startSubMenuAtAchievementButton = false;
    }

    private void MakeMenus()
    {
        _social = new(this, SocialMenuPath, typeof(MenuContextSocial), menu => new MenuContextSocial(menu, _socialCategory, MenuContext));
        _achievements = new(this, AchievementMenuPath, typeof(MenuContextAchievement), menu => new MenuContextAchievement(
            menu,
            MenuContext
        ));
        _options = new(this, OptionMenuPath, typeof(MenuContextOption), menu => new MenuContextOption(
            menu,
            UIOptionMenu.DisplayMode.Complete,
            MenuContext
        ))
        {
            Opened = () => ApplyDisplayFlags(DisplayFlags.Wallet),
            OnClosing = () => ApplyDisplayFlags(_currentFlags),
        };
        _missions = new(this, MissionsMenuPath, typeof(MenuContextMissions), static menu => new MenuContextMissions(menu, null));
    }

    private void DeleteMenus()
    {
        _unloadCurrentMenu = null;
        _social.Container.Delete();
        _achievements.Container.Delete();
        _options.Container.Delete();
        _missions.Container.Delete();
        _subMenu?.Delete();
        DiscountBannerUIContainer?.Delete();
        DiscountBannerUIContainer = null;
        EndSocialConnection();
    }

    /// <summary>Hides the button if no social network is available.</summary>
    internal static void ShowSocialButton(Button? button)
    {
        if (button != null)
            button.SceneObject.SetActive(SocialGameplayManager.TryGetInstance?.IsSocialNetworkInUse(SocialType.Facebook) == true);
    }

    private void SubscribeToMissions()
    {
        if (MissionsManager.Instance is { IsInitialized: false } missions)
            missions.MissionsInitializedEvent += ShowMissionsButton;
        ShowMissionsButton();
    }

    private void ShowMissionsButton() => SetMissionsButton(HasMissions);

    private void SetMissionsButton(bool isUsable)
    {
        if (_buttonMissions != null)
        {
            _buttonMissions.SceneObject.SetActive(isUsable);
            _buttonMissions.Interactable = isUsable;
        }
        if (_buttonMissionsDisabled == null)
            return;
        _buttonMissionsDisabled.SceneObject.SetActive(!isUsable);
        _buttonMissionsDisabled.Interactable = false;
    }

    private void OnDisclaimerAnswered(MessageBoardButton answer)
    {
        if (answer.Result == DialogButtonResult.Cancel)
            return;
        _socialConnectionWaiter = AsyncOperationWaitingManager.TryGetInstance?.CreateNewWaiter(
            IconPosition.BottomRight,
            useAlpha: true,
            isModal: true,
            null
        );
        SocialType network = answer.Result == DialogButtonResult.Confirm ? SocialType.Facebook : SocialType.GooglePlay;
        SocialGameplayManager.TryGetInstance?.Connect(network, OnNetworkConnected);
    }

    private void OnNetworkConnected(SocialType network, Result result)
    {
        EndSocialConnection();
        if (result == Result.Failed)
            GSSocialTools.ShowConnectionError(network);
        else if (result == Result.Success)
            SocialGameplayManager.TryGetInstance?.SendConnectionAnalytics(network, Analytics.SocialConnectionContext.Header);
    }

    private void EndSocialConnection()
    {
        AsyncOperationWaitingManager.TryGetInstance?.RemoveWaiter(_socialConnectionWaiter);
        _socialConnectionWaiter = null;
    }
}
