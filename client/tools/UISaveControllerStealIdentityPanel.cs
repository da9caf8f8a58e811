#if DEBUG
using Zorvik.GameManagement;

namespace Zorvik.UI;

/// <summary>Lets developers sign in as another player. The device's own login is saved first, because it is the only key to the account.</summary>
public sealed class UISaveControllerStealIdentityPanel : UiBehaviour
{
    private const string OwnLoginKey = "DEVELOPERS_OWN_LOGIN";

    [Authored]
    internal TextField _authLoginField = null!;

    /// <summary>Bound to the button.</summary>
    public void OnStealButtonPressed()
    {
        if (_authLoginField.Text.Length > 0)
            StealIdentity(_authLoginField.Text);
    }

    public static void StealIdentity(string authLogin)
    {
        if (GameManager.TryGetInstance?.GetGameContext<IPlayerProfileGameContext>() is not { PlayerProfile: { } player } players)
            return;
        if (KeyStore.Get(OwnLoginKey) is null && player.TryReadProfileFromPrefs(out string own))
            KeyStore.Set(OwnLoginKey, own);
        players.MigratePlayerAccount(authLogin);
    }
}
#endif
