using Zorvik.UI;

/// <summary>The context of the menu with the player's friends and invitations.</summary>
public sealed class MenuContextSocial(UISocialMenu? handler, UISocialMenu.SocialCategory socialCategory, MenuContext? ownerContext)
    : PopUpMenuContext(handler, ownerContext)
{
    private UISocialMenu? Menu => Handler as UISocialMenu;

    public override void OnContextPushed()
    {
        base.OnContextPushed();
        Menu?.DisplaySocialMenu(socialCategory);
    }

    public override void OnMenuHasFocus(MenuContextFocusInfos focusInfos)
    {
        base.OnMenuHasFocus(focusInfos);
        if (Menu is { } menu && !menu.IsEnabled())
            menu.Show();
    }

    public override void OnMenuLostFocus(MenuContextFocusInfos focusInfos)
    {
        base.OnMenuLostFocus(focusInfos);
        if (focusInfos.FocusedContext is MenuContextInvitation)
            Menu?.Hide();
    }

    public override void OnRemove()
    {
        Menu?.Hide();
        base.OnRemove();
    }

    protected override void _OnCancel(EventData? data)
    {
        if (PlayerInfoManager.TryHideWithin(Menu))
            return;
        UIHeaderFinder.TryGetInstance?.Header?.UnloadSocialMenu();
        base._OnCancel(data);
        GoToGame();
    }
}
