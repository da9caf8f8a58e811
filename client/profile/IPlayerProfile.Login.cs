using Zorvik.Network;

namespace Zorvik.Common.Player;

// The login that this device has created. It is also the account's password, so it must never appear in logs, links or mails.
public abstract partial class IPlayerProfile
{
    private const string LOGIN_PLAYER_PREF_KEY = "Login";
    private const int MaxModelNameLength = 20;

    /// <summary>Logins that contain this text were once shared by several devices, so they are replaced.</summary>
    private const string SharedLogin = "lerpz";

    /// <summary>
    /// The user name for signing in. In the main profile it is the secret login. In the world map's profile it is the player's public ID.
    /// </summary>
    public string AuthLogin { get; set; } = "";
    public string _AuthPassword { get; set; } = "";

    /// <summary>The player's ID in requests and for other players. The login can't be used there, because it is a secret.</summary>
    public virtual string PublicId => ServerUID;

    /// <summary>The secret with which requests are signed after the login.</summary>
    public string _AuthSecret { get; set; } = "";

    /// <summary>Returns the device's login. Creates a new one if the stored login is missing or unusable.</summary>
    public string GetAuthLoginFromFile()
    {
        if (INetworkManager.HasInstance && INetworkManager.Instance.StealIdentity)
            return INetworkManager.Instance.StolenIdentity;
        if (
            TryReadProfileFromPrefs(out string login)
            && login == CleanLogin(login)
            && !login.Contains(SharedLogin, StringComparison.OrdinalIgnoreCase)
        )
            return login;
        string model = Device.Model;
        login = CleanLogin(model[..Math.Clamp(model.Length - 1, 0, MaxModelNameLength)] + Guid.NewGuid().ToString("N"));
        if (INetworkManager.HasInstance && INetworkManager.Instance.NetworkDebugMode)
            Logger.Log(nameof(IPlayerProfile), "A new login was generated");
        _SaveLoginToPrefs(login);
        return login;
    }

    /// <summary>
    /// Reads the device's login. Older versions kept the login in the ordinary preferences. Such a login is moved to the protected storage.
    /// </summary>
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

    /// <summary>Removes everything except letters, digits, "-", "." and "_".</summary>
    private static string CleanLogin(string login) => login.RemoveSpecialCharacters("");
}
