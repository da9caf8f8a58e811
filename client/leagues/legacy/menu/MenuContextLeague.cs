/*
 * Turns menu input into calls on UILeagueMenu, chosen by which of its panels is open. Pushing the
 * context subscribes to the menu's panel changes and fills the menu from the player's profile;
 * removing it unsubscribes. Each panel change runs SetupHelpBar, so the help bar follows what is
 * open.
 */
using Zorvik.Common.Player;
using Zorvik.Inputs;
using Zorvik.UI;
using static HelpBarSettings;

/// <summary>The league's menu is open. While a race is chosen over it, it can't be seen.</summary>
public sealed class MenuContextLeague(UILeagueMenu? handler, MenuContext? ownerContext) : MenuContext(handler, ownerContext)
{
    public UILeagueMenu? Menu => Handler as UILeagueMenu;

    public override void OnContextPushed()
    {
        if (Menu is { } menu)
        {
            // Subscribed before Init, whose switch to the first panel raises the event; the other
            // way round, that change would go unheard.
            menu.PanelChangedEvent += SetupHelpBar;
            menu.Init(QuorPlayerProgressionHelper.GetProfile()?.MapProfile.LeagueProfile);
        }
        base.OnContextPushed();
    }

    public override void OnMenuHasFocus(MenuContextFocusInfos focusInfos)
    {
        Menu?.SceneObject.EnableChildren(true);
        base.OnMenuHasFocus(focusInfos);
    }

    public override void OnMenuLostFocus(MenuContextFocusInfos focusInfos)
    {
        base.OnMenuLostFocus(focusInfos);
        // Only a non-modal push hides the children; with other focus types they stay as they are.
        // OnMenuHasFocus switches them on in either case.
        if (focusInfos.FocusType == MenuContextFocusType.PushNonModal) Menu?.SceneObject.EnableChildren(false);
    }

    public override void OnRemove()
    {
        // Counterpart of the subscription in OnContextPushed; without it the menu would go on
        // calling a context that is gone.
        if (Menu is { } menu) menu.PanelChangedEvent -= SetupHelpBar;
        base.OnRemove();
    }

    public override void SetupHelpBar()
    {
        if (Menu is not { } menu) return;
        // The two covering panels are asked first, because CurrentPanel keeps its value beneath
        // them. Panel types without a branch leave the help bar unchanged.
        if (menu.EventPanelActive) ZorvikStandaloneInputModule.SetHelpBarType(HelpBarType.LeagueEventPanel);
        else if (menu.AllLeaguesPanelActive) ZorvikStandaloneInputModule.SetHelpBarType(HelpBarType.LeagueAllLeaguesPanel);
        else if (menu.CurrentPanel == UILeagueMenu.PanelType.MyLeague) ZorvikStandaloneInputModule.SetHelpBarType(HelpBarType.LeagueMyLeaguePanel);
        else if (menu.CurrentPanel == UILeagueMenu.PanelType.TopPlayers) ZorvikStandaloneInputModule.SetHelpBarType(HelpBarType.LeagueTopPlayersPanel);
    }

    protected override void _OnCancel(EventData? data)
    {
        // Goes back one level per press: the list of all leagues, then the event panel unless its
        // OnBack has used the key, then the current panel's OnBack. Only if none of these applies,
        // or there is no menu, is the league menu unloaded and left.
        if (Menu is { AllLeaguesPanelActive: true } all) all.HideAllLeaguesPanel();
        else if (Menu is { EventPanelActive: true } open)
        {
            if (!open.EventPanel.OnBack()) open.HideEventPanel();
        }
        else if (Menu is not { } menu || menu.GetPanel(menu.CurrentPanel)?.OnBack() != true)
        {
            LeagueManager.TryGetInstance?.UnloadLeagueMenu();
            base._OnCancel(data);
            MenuContextManager.GoToBranchContainingContext(typeof(GameUIMenuContext), ignoreModal: true);
        }
    }

    protected override void _OnAlternativeAxisLeft(EventData? data)
    {
        // The tabs are hidden while either covering panel is open, so the key mustn't change the
        // panel beneath.
        if (Menu is { AllLeaguesPanelActive: false, EventPanelActive: false } menu) menu.PreviousPanel();
    }

    protected override void _OnAlternativeAxisRight(EventData? data)
    {
        if (Menu is { AllLeaguesPanelActive: false, EventPanelActive: false } menu) menu.NextPanel();
    }

    protected override void _OnAlternativeMenu(EventData? data)
    {
        if (Menu is not { } menu) return;
        // What the key does depends on what is open: it toggles the event's rewards, closes the
        // list of all leagues, swaps the season of the top players, or opens that list from the
        // player's own league.
        if (menu.EventPanelActive)
        {
            if (menu.EventPanel.RewardsPanelShown) menu.EventPanel.HideRewardsPanel();
            else menu.EventPanel.ShowRewardsPanel();
        }
        else if (menu.AllLeaguesPanelActive) menu.HideAllLeaguesPanel();
        else if (menu.GetPanel(menu.CurrentPanel) is TopPlayersLeaguePanel players) players.SwitchSeason();
        else if (menu.CurrentPanel == UILeagueMenu.PanelType.MyLeague) menu.DisplayAllLeaguesPanel();
    }

    protected override void _OnAlternativeMenu2(EventData? data)
    {
        if (Menu is { EventPanelActive: true, EventPanel: var competition })
        {
            if (competition.IsCalendarNavigation) competition.SwitchToLeaderboardNavigation();
            else competition.SwitchToCalendarNavigation();
        }
        // Leaves while the event panel is open, so that one press doesn't also switch the panel
        // beneath it.
        if (Menu is not { EventPanelActive: false, AllLeaguesPanelActive: false } menu || menu.GetPanel(menu.CurrentPanel) is not MyLeaguePanel own) return;
        if (own.IsCalendarNavigation) own.SwitchToLeaderboardNavigation();
        else own.SwitchToCalendarNavigation();
    }
}
