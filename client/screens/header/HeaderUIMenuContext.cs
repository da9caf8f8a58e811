using VehicleDealerInternal;
using Zorvik.Inputs;

namespace Zorvik.UI;

/// <summary>
/// The menu context of the header. If the player cancels, the header stays open, and the focus moves to the screen of the current game mode.
/// </summary>
public sealed class HeaderUIMenuContext : MenuContext
{
    public HeaderUIMenuContext(UIHeaderMenu? handler, MenuContext? ownerContext)
        : base(handler, ownerContext)
    {
        IsUsingSwipeNavigation = false;
        IsBackable = false;
        MenuContextManager manager = MenuContextManager;
        manager.ContextPushed += OnAnyContextPushed;
        manager.ContextTypeRemove += OnAnyContextRemoved;
        manager.NonBackableListChanged += OnNonBackableListChanged;
    }

    private UIHeaderMenu? Header => Handler as UIHeaderMenu;
    private IMenu? Banner => InputManager.HasMainDevice() ? Header?.DiscountBannerUIContainer?.ContainedMenu : null;

    public override void Destroy()
    {
        base.Destroy();
        MenuContextManager manager = MenuContextManager;
        manager.ContextPushed -= OnAnyContextPushed;
        manager.ContextTypeRemove -= OnAnyContextRemoved;
        manager.NonBackableListChanged -= OnNonBackableListChanged;
        ListenToMoves(false);
    }

    public override void OnContextPushed()
    {
        base.OnContextPushed();
        ListenToMoves(true);
    }

    public override void OnMenuHasFocus(MenuContextFocusInfos focusInfos)
    {
        base.OnMenuHasFocus(focusInfos);
        ListenToMoves(true);
        if (Header is not { } header)
            return;
        if (Banner is { } banner)
            banner.IsInteractable = true;
        if (!header.IsEnabled() || !header.CanUse())
            MenuContextManager.SwitchContextBranch(ignoreModal: false);
    }

    public override void OnMenuLostFocus(MenuContextFocusInfos focusInfos)
    {
        if (Banner is { } banner)
            banner.IsInteractable = false;
        base.OnMenuLostFocus(focusInfos);
        ListenToMoves(false);
    }

    public override void OnRemove()
    {
        base.OnRemove();
        ListenToMoves(false);
    }

    public override void OnCancel(EventData? data)
    {
        data?.Use();
        GoToGame();
    }

    /// <summary>Updates the header's back button for the context that is now on top.</summary>
    public void CheckBackButtonDisplay(MenuContext? menuContext)
    {
        if (menuContext is not null && Header is { } header && header.IsEnabled())
            header.ShouldDisplayBackButton(menuContext is MapUIMenuContext || menuContext.ShouldShowBackButton());
    }

    /// <summary>Sets up the help bar. The header only has hints over the world map and in the showroom.</summary>
    public override void SetupHelpBar() => GameInputModule.SetHelpBarType(ChooseHelpBar());

    private static HelpBarSettings.HelpBarType ChooseHelpBar()
    {
        if (HelpBarHelpers.GetMap() is not null)
            return HelpBarSettings.HelpBarType.HeaderMap;
        if (HelpBarHelpers.GetVehicleDealer() is not { } dealer)
            return HelpBarSettings.HelpBarType.None;
        return dealer.Sequencer?.PeekSequence is BuildingSelectedVehicleDealerSequence
            ? HelpBarSettings.HelpBarType.HeaderDealerCloseUp
            : HelpBarSettings.HelpBarType.HeaderDealer;
    }

    private void ListenToMoves(bool listens)
    {
        if (ZorvikStandaloneInputModule.Module() is not { } module)
            return;
        if (listens)
            module.OnFailedMove += OnFailedMove;
        else
            module.OnFailedMove -= OnFailedMove;
    }

    private void OnFailedMove(MoveDirection failedDir)
    {
        if (failedDir == MoveDirection.Down)
            GoToGame();
    }

    private static void GoToGame() => MenuContextManager.GoToBranchContainingContext(typeof(GameUIMenuContext), ignoreModal: true);

    private void OnAnyContextPushed(MenuContext context) => CheckBackButtonDisplay(context);

    private void OnAnyContextRemoved(Type? type) => CheckBackButtonDisplay(MenuContextManager.GetLastContext());

    private void OnNonBackableListChanged() => CheckBackButtonDisplay(MenuContextManager.GetLastContext());
}
