using Zorvik.Common.Player;
using Zorvik.Inputs;
using Zorvik.UI;
using static HelpBarSettings;

/// <summary>Active while the league menu is open. Hides the menu while another non-modal menu is open.</summary>
public sealed class MenuContextLeague(UILeagueMenu? handler, MenuContext? ownerContext)
    : MenuContext(handler, ownerContext, ContextFlags.Backable | ContextFlags.UseMenu)
{
    public UILeagueMenu? Menu => Handler as UILeagueMenu;

    public override void Destroy()
    {
        UnregisterToLeaguePanelChange();
        base.Destroy();
    }

    public override void OnContextPushed()
    {
        RegisterToLeaguePanelChange();
        if (Menu is { } menu && QuorPlayerProgressionHelper.GetProfile() is { } player)
            menu.Init(player.MapProfile.LeagueProfile);
        base.OnContextPushed();
    }

    public override void OnRemove()
    {
        UnregisterToLeaguePanelChange();
        base.OnRemove();
    }

    public override void OnMenuHasFocus(MenuContextFocusInfos focusInfos)
    {
        RegisterToLeaguePanelChange();
        Menu?.SceneObject.EnableChildren(true);
        base.OnMenuHasFocus(focusInfos);
    }

    public override void OnMenuLostFocus(MenuContextFocusInfos focusInfos)
    {
        UnregisterToLeaguePanelChange();
        base.OnMenuLostFocus(focusInfos);
        if (focusInfos.FocusType == MenuContextFocusType.PushNonModal)
            Menu?.SceneObject.EnableChildren(false);
    }

    public override void SetupHelpBar()
    {
        if (Menu is { } menu)
        {
            if (menu.EventPanelActive)
                GameInputModule.SetHelpBarType(HelpBarType.LeagueEventPanel);
            else if (menu.AllLeaguesPanelActive)
                GameInputModule.SetHelpBarType(HelpBarType.LeagueAllLeaguesPanel);
            else
                SetupPanelHelpbar(menu.GetPanel(menu.CurrentPanel));
        }
        base.SetupHelpBar();
    }

    // May be called repeatedly. The events store each handler only once.

    public void RegisterToLeaguePanelChange()
    {
        if (Menu is not { } menu)
            return;
        menu.PanelChangedEvent += OnLeaguePanelChange;
        menu.AllLeaguesPanelChanged += OnAllLeaguesPanelChanged;
        menu.EventPanelChanged += OnEventPanelChanged;
    }

    public void UnregisterToLeaguePanelChange()
    {
        if (Menu is not { } menu)
            return;
        menu.PanelChangedEvent -= OnLeaguePanelChange;
        menu.AllLeaguesPanelChanged -= OnAllLeaguesPanelChanged;
        menu.EventPanelChanged -= OnEventPanelChanged;
    }

    public void OnLeaguePanelChange(MainLeaguePanel panel)
    {
        Menu?.RefreshSelection();
        SetupPanelHelpbar(panel);
    }

    public void OnAllLeaguesPanelChanged(bool active) => OnCoverChanged(active, HelpBarType.LeagueAllLeaguesPanel);

    public void OnEventPanelChanged(bool active) => OnCoverChanged(active, HelpBarType.LeagueEventPanel);

    /// <summary>Shows the help bar of a panel. Keeps the current help bar for panels without their own.</summary>
    public static void SetupPanelHelpbar(MainLeaguePanel? panel)
    {
        if (panel is MyLeaguePanel)
            GameInputModule.SetHelpBarType(HelpBarType.LeagueMyLeaguePanel);
        else if (panel is TopPlayersLeaguePanel)
            GameInputModule.SetHelpBarType(HelpBarType.LeagueTopPlayersPanel);
    }

    public override void OnAlternativeMenu2(EventData? data)
    {
        if (Menu is not { } menu)
            base.OnAlternativeMenu2(data);
        else if (menu is { EventPanelActive: true, EventPanel: { } competition })
        {
            if (competition.IsCalendarNavigation)
                competition.SwitchToLeaderboardNavigation();
            else
                competition.SwitchToCalendarNavigation();
        }
        else if (menu.GetPanel(menu.CurrentPanel) is MyLeaguePanel own)
        {
            if (own.IsCalendarNavigation)
                own.SwitchToLeaderboardNavigation();
            else
                own.SwitchToCalendarNavigation();
        }
    }

    protected override void _OnCancel(EventData? data)
    {
        if (Menu is { AllLeaguesPanelActive: true } all)
            all.HideAllLeaguesPanel();
        else if (Menu is { EventPanelActive: true } open)
        {
            if (open.EventPanel?.OnBack() != true)
                open.HideEventPanel();
        }
        // Also close the menu if it has no panel to show.
        else if (Menu is not { } menu || menu.GetPanel(menu.CurrentPanel)?.OnBack() != true)
        {
            LeagueManager.TryGetInstance?.UnloadLeagueMenu();
            base._OnCancel(data);
            MenuContextManager.GoToBranchContainingContext(typeof(GameUIMenuContext), ignoreModal: true);
        }
    }

    protected override void _OnAlternativeAxisLeft(EventData? data)
    {
        if (Menu is { AllLeaguesPanelActive: false, EventPanelActive: false } menu)
            menu.PreviousPanel();
    }

    protected override void _OnAlternativeAxisRight(EventData? data)
    {
        if (Menu is { AllLeaguesPanelActive: false, EventPanelActive: false } menu)
            menu.NextPanel();
    }

    protected override void _OnAlternativeMenu(EventData? data)
    {
        if (Menu is not { } menu)
            return;
        if (menu is { EventPanelActive: true, EventPanel: { } competition })
        {
            if (competition.RewardsPanelShown)
                competition.HideRewardsPanel();
            else
                competition.ShowRewardsPanel();
        }
        else if (menu.AllLeaguesPanelActive)
            menu.HideAllLeaguesPanel();
        else if (menu.GetPanel(menu.CurrentPanel) is TopPlayersLeaguePanel players)
        {
            if (players.IsInCurrentSeason)
                players.ShowPreviousSeason();
            else
                players.ShowCurrentSeason(initializeLeaderboards: false);
        }
        else if (menu.CurrentPanel == UILeagueMenu.PanelType.MyLeague)
            menu.DisplayAllLeaguesPanel();
    }

    private void OnCoverChanged(bool active, HelpBarType shown)
    {
        if (active)
            GameInputModule.SetHelpBarType(shown);
        else if (Menu is { } menu)
            SetupPanelHelpbar(menu.GetPanel(menu.CurrentPanel));
    }
}
