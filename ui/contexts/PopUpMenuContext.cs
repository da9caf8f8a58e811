using Zorvik.UI;

/// <summary>
/// The context of a pop-up that is opened from the header. The player could also close it by moving up from its topmost control, but only with cyclic
/// navigation, which the game doesn't use.
/// </summary>
public abstract class PopUpMenuContext : MenuContext
{
    protected PopUpMenuContext(BaseUIHandler? handler, MenuContext? ownerContext)
        : base(handler, ownerContext) => _IsModal = true;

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

    /// <summary>Switches to the branch of the running game mode. Does nothing in the main menu, which has no such branch.</summary>
    protected static void GoToGame()
    {
        if (MenuContextManager.GetAllContexts().Any(static context => context is GameUIMenuContext))
            MenuContextManager.GoToBranchContainingContext(typeof(GameUIMenuContext), ignoreModal: true);
    }

    private void OnFailedMove(MoveDirection failedDir)
    {
        if (failedDir == MoveDirection.Up && DeviceHelper.IsCyclicMenuNavigation())
            OnCancel(null);
    }
}
