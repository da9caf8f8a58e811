using SocialGameplay;
using Zorvik.UI;

public sealed class MenuContextInvitation : MenuContext
{
    public MenuContextInvitation(UIInvitationMenu? handler)
        : base(handler, null) => _IsModal = true;

    private UIInvitationMenu? Menu => Handler as UIInvitationMenu;

    public override void OnContextPushed()
    {
        base.OnContextPushed();
        Menu?.Show();
    }

    public override void OnRemove()
    {
        Menu?.Hide();
        base.OnRemove();
    }

    protected override void _OnCancel(EventData? data)
    {
        InvitationManager.TryGetInstance?.CloseProvidersView();
        base._OnCancel(data);
    }
}
