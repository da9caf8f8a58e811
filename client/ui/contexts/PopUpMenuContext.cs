using Zorvik.UI;

/// <summary>A pop-up that the header opens. Where menus go round in circles, a move beyond its upper edge leads back to the header.</summary>
public abstract class PopUpMenuContext : MenuContext
{
    protected PopUpMenuContext(BaseUIHandler? handler, MenuContext? ownerContext) : base(handler, ownerContext) => _IsModal = true;

    public override void OnContextPushed()
    {
        UINavigationUtils.RegisterHeaderContextFailedMoveCallback(OnFailedMove);
        base.OnContextPushed();
    }

    public override void OnMenuHasFocus(MenuContextFocusInfos focusInfos)
    {
        UINavigationUtils.RegisterHeaderContextFailedMoveCallback(OnFailedMove);
        base.OnMenuHasFocus(focusInfos);
    }

    public override void OnMenuLostFocus(MenuContextFocusInfos focusInfos)
    {
        UINavigationUtils.UnregisterHeaderContextFailedMoveCallback(OnFailedMove);
        base.OnMenuLostFocus(focusInfos);
    }

    public override void OnRemove()
    {
        UINavigationUtils.UnregisterHeaderContextFailedMoveCallback(OnFailedMove);
        base.OnRemove();
    }

    public override void Destroy()
    {
        UINavigationUtils.UnregisterHeaderContextFailedMoveCallback(OnFailedMove);
        base.Destroy();
    }

    /// <summary>The main menu has no such branch.</summary>
    protected static void GoToGame()
    {
        if (MenuContextManager.GetAllContexts().Any(static context => context is GameUIMenuContext))
            MenuContextManager.GoToBranchContainingContext(typeof(GameUIMenuContext), ignoreModal: true);
    }

    private void OnFailedMove(MoveDirection failedDir)
    {
        if (failedDir == MoveDirection.Up && DeviceHelper.IsCyclicMenuNavigation()) OnCancel(null);
    }
}
