using Zorvik.Network;

namespace Zorvik.Common.Player;

// The login that this device made for itself. It is the account's password too, so it stays in the system's protected storage and out of
// logs, links and mails.
public abstract partial class IPlayerProfile
{
    private const string LOGIN_PLAYER_PREF_KEY = "Login";
    private const int MaxModelNameLength = 20;

    /// <summary>In logins that several devices once shared.</summary>
    private const string SharedLogin = "lerpz";

    /// <summary>The account's name on the server.</summary>
    public string AuthLogin { get; set; } = "";
    public string _AuthPassword { get; set; } = "";

    /// <summary>By this others may know the player, and requests name him. What he signs in with is a secret.</summary>
    public virtual string PublicId => ServerUID;

    /// <summary>What the requests since the last login are signed with.</summary>
    public string _AuthSecret { get; set; } = "";

    /// <summary>The device's login; made, and kept from then on, when there is none that can be used.</summary>
    public string GetAuthLoginFromFile()
    {
        if (INetworkManager.HasInstance && INetworkManager.Instance.StealIdentity) return INetworkManager.Instance.StolenIdentity;
        if (TryReadProfileFromPrefs(out string login) && login == CleanLogin(login)
            && !login.Contains(SharedLogin, StringComparison.OrdinalIgnoreCase)) return login;
        string model = Device.Model;
        login = CleanLogin(model[..Math.Clamp(model.Length - 1, 0, MaxModelNameLength)] + Guid.NewGuid().ToString("N"));
        if (INetworkManager.HasInstance && INetworkManager.Instance.NetworkDebugMode)
            Logger.Log(nameof(IPlayerProfile), "A new login was generated");
        _SaveLoginToPrefs(login);
        return login;
    }

    /// <summary>Brings a login from the ordinary preferences, where it once was, into safety.</summary>
    public bool TryReadProfileFromPrefs(out string authLogin)
    {
        authLogin = KeyStore.Get(LOGIN_PLAYER_PREF_KEY) ?? "";
        if (authLogin.Length == 0 && StoredPrefsHelper.TryGetString(LOGIN_PLAYER_PREF_KEY, out authLogin))
        {
            _SaveLoginToPrefs(authLogin);
            StoredPrefsHelper.DeleteKey(LOGIN_PLAYER_PREF_KEY);
        }
        return !string.IsNullOrWhiteSpace(authLogin);
    }

    public void _SaveLoginToPrefs(string authLogin) => KeyStore.Set(LOGIN_PLAYER_PREF_KEY, authLogin);
    public void _DeleteLoginFromPrefs() => KeyStore.Delete(LOGIN_PLAYER_PREF_KEY);

    /// <summary>Letters, digits, "-", "." and "_".</summary>
    private static string CleanLogin(string login) => login.RemoveSpecialCharacters("");
}
