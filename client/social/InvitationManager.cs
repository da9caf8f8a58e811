namespace SocialGameplay;

/// <summary>Knows how friends are invited.</summary>
public sealed class InvitationManager : Singleton<InvitationManager>
{
    private Zorvik.UI.UIInvitationMenu? _menu;

    /// <summary>The menu that asks through whom, while it is open.</summary>
    public Zorvik.UI.UIInvitationMenu? ProvidersView { get => _menu != null ? _menu : null; internal set => _menu = value; }

    public void CloseProvidersView()
    {
        ProvidersView?.Hide();
        _menu = null;
    }
}
