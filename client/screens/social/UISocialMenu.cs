using Analytics;
using MessageBoard;
using Social;
using SocialGameplay;
using Zorvik.Network;

namespace Zorvik.UI;

/// <summary>The player's friends and invitations, each on a tab.</summary>
public sealed class UISocialMenu : IMenu
{
    private static readonly SocialType[] _networks = [SocialType.Facebook, SocialType.GooglePlay, SocialType.GameCenter];

    [Authored]
    internal List<SocialPanel> _socialPanels = [];

    /// <summary>Opening one of these shows the friends instead.</summary>
    [Authored]
    internal List<SocialCategory> _disabledCategories = [];

    /// <summary>Covers the pages while the networks connect automatically.</summary>
    [Authored]
    internal Image? _waitingPanel;

    [Authored]
    internal Sprite? _activeTab;

    [Authored]
    internal Sprite? _inactiveTab;

    private SocialPanel? _currentPanel;
    private AsyncOperationWaiting? _autoConnectOperationWaiting;
    private AsyncOperationWaiting? _buttonConnectOperationWaiting;
    private bool _isPlayerConnected;
    private bool _isInitialized;
    private bool _needRefreshSelection;

    public enum SocialCategory
    {
        FriendList = 0,
        Invite = 1,
    }

    public IReadOnlyList<SocialPanel> SocialPanels => _socialPanels;
    public SocialPanel? CurrentPanel => _currentPanel;
    public bool IsPlayerConnected => _isPlayerConnected;
    public Image? WaitingPanel
    {
        get => _waitingPanel;
        set => _waitingPanel = value;
    }

    public Sprite? ActiveTab
    {
        get => _activeTab;
        set => _activeTab = value;
    }

    public Sprite? InactiveTab
    {
        get => _inactiveTab;
        set => _inactiveTab = value;
    }

    private static SocialGameplayManager? Networks => SocialGameplayManager.TryGetInstance;

    /// <summary>Creates a list on a page at the position of the anchor.</summary>
    internal static T Open<T>(T template, UiRect page, UiRect anchor)
        where T : Component
    {
        T list = Clone(template, page);
        var place = (UiRect)list.Transform;
        place.AnchorMin = anchor.AnchorMin;
        place.AnchorMax = anchor.AnchorMax;
        place.LocalScale = Vector3.One;
        place.AnchoredPosition = anchor.AnchoredPosition;
        place.SizeDelta = anchor.SizeDelta;
        list.SceneObject.SetActive(true);
        return list;
    }

    public void DisplaySocialMenu(SocialCategory socialCategory)
    {
        if (_disabledCategories.Contains(socialCategory))
            socialCategory = SocialCategory.FriendList;
        _currentPanel = _socialPanels.Find(panel => panel.SocialCategory == socialCategory) ?? _currentPanel;
        Show();
        RefreshMenu();
        // New friends may have joined since the last update.
        if (Networks?.IsConnected(SocialType.Facebook) == true)
            Networks.FetchFriends(SocialType.Facebook, OnFriendsRenewed);
    }

    public override void EnableUI(bool enable)
    {
        base.EnableUI(enable);
        if (!enable)
            RemoveWaiters();
        else if (!_isInitialized)
        {
            _isInitialized = true;
            if (Find(SocialCategory.Invite) is { } invite && !_disabledCategories.Contains(SocialCategory.Invite))
            {
                ReadOnlySpan<SocialPanel?> panels = [invite, Find(SocialCategory.FriendList)];
                foreach (SocialPanel? panel in panels)
                    if (panel?.PanelTab?.Transform.Parent is { } tab)
                        tab.SceneObject.SetActive(true);
            }
            if (_waitingPanel != null)
            {
                _waitingPanel.SceneObject.SetActive(true);
                _autoConnectOperationWaiting = AsyncOperationWaitingManager.TryGetInstance?.CreateNewWaiter(_waitingPanel.UiRect, null);
            }
            Networks?.AddAutoConnectListener(RefreshMenu);
        }

        SocialPanel? Find(SocialCategory category) => _socialPanels.Find(panel => panel.SocialCategory == category);
    }

    public void RefreshMenu()
    {
        if (this == null)
            return;
        RemoveWaiters();
        if (_waitingPanel != null)
            _waitingPanel.SceneObject.SetActive(false);
        _isPlayerConnected = Networks is { } networks && Array.Exists(_networks, networks.IsConnected);
        foreach (SocialPanel panel in _socialPanels.ToArray())
            ShowPanel(panel);
        _needRefreshSelection = true;
    }

    public void RefreshSelection(bool connected)
    {
        if (_currentPanel?.RefreshSelection(connected) is not { } first)
            return;
        SetCurrentSelectable(first);
        _needRefreshSelection = false;
    }

    public void RemoveWaiters()
    {
        AsyncOperationWaitingManager.TryGetInstance?.RemoveWaiter(_autoConnectOperationWaiting);
        AsyncOperationWaitingManager.TryGetInstance?.RemoveWaiter(_buttonConnectOperationWaiting);
        _autoConnectOperationWaiting = null;
        _buttonConnectOperationWaiting = null;
    }

    // Bound to the tabs and buttons.

    public void OnTabPressed(int panel) => OnTabPressed(_socialPanels[panel]);

    public void ButtonFacebookConnectionPressed() => Connect(SocialType.Facebook);

    public void ButtonGameCenterConnectionPressed() => Connect(SocialType.GameCenter);

    public void ButtonGooglePlayConnectionPressed() => Connect(SocialType.GooglePlay);

    public void InviteFriendsButtonPressed() => InvitationManager.TryGetInstance?.OpenProvidersView();

    public void OnCloseButtonPressed()
    {
        MenuContextManager contexts = MenuContext.MenuContextManager;
        if (contexts.GetLastContext() is MenuContextSocial)
            contexts.Back();
    }

    public void OnTabPressed(SocialPanel panel)
    {
        SocialPanel? old = _currentPanel;
        _currentPanel = panel;
        if (old is not null)
            ShowPanel(old);
        ShowPanel(panel);
        _needRefreshSelection = true;
    }

    public void OnSocialAPIConnectionReceived(SocialType socialType, Result result)
    {
        if (result == Result.Success)
        {
            Networks?.SendConnectionAnalytics(socialType, SocialConnectionContext.SocialMenu);
            Networks?.FetchFriends(socialType, OnSocialAPIFriendsFetched);
            return;
        }
        if (result == Result.Failed)
            GSSocialTools.ShowConnectionError(socialType);
        RemoveWaiters();
    }

    public void OnSocialAPIFriendsFetched(SocialType socialType, Result result)
    {
        RemoveWaiters();
        if (result == Result.Failed)
        {
            GSSocialTools.Name(
                ConfirmDialogManager.TryGetInstance?.QueueDialog("SOCIAL_ERRORRETRIEVEFRIENDS", null, false, false, true),
                socialType
            );
        }
        RefreshMenu();
    }

    protected override void OnFrame()
    {
        if (_needRefreshSelection)
            RefreshSelection(_isPlayerConnected);
    }

    protected override void OnDestroy()
    {
        Networks?.RemoveAutoConnectListener(RefreshMenu);
        _currentPanel = null;
        RemoveWaiters();
        base.OnDestroy();
    }

    private void ShowPanel(SocialPanel panel)
    {
        bool isCurrent = ReferenceEquals(panel, _currentPanel);
        panel.SetActive(isCurrent, _isPlayerConnected, isCurrent ? _activeTab : _inactiveTab);
    }

    private void Connect(SocialType network)
    {
        if (Networks is not { } networks)
            return;
        RemoveWaiters();
        _buttonConnectOperationWaiting = AsyncOperationWaitingManager.TryGetInstance?.CreateNewWaiter(
            IconPosition.BottomRight,
            useAlpha: true,
            isModal: true,
            null
        );
        networks.Connect(network, OnSocialAPIConnectionReceived);
    }

    private void OnFriendsRenewed(SocialType network, Result result)
    {
        if (this == null || result != Result.Success)
            return;
        foreach (SocialPanel panel in _socialPanels)
            if (panel is FriendListPanel { FriendNavigator: { } friends } && friends.HaveFriendsChanged())
                friends.Init();
    }
}
