using System.Collections;
using System.Globalization;
using Network;
using Zorvik.Common.Player;
using Zorvik.Kivo.Player;
using Zorvik.Network;
using Zorvik.Security;

namespace Zorvik.GameManagement;

/// <summary>Owns the player's profile, signs the player in and out, and moves this device to another account.</summary>
public partial class IPlayerProfileGameContext(GameManager gameManager) : IGameContext(gameManager)
{
    public const string FIRST_SAVE_PLAYER_PREFS_KEY = "FirstSave";

    private const float SecondsBetweenWarnings = 20f;
    private const string DefaultCountry = "FR";

    /// <summary>Real seconds after which a sign-in without an answer has failed.</summary>
    private const double LoginTimeout = 90.0;

    private Listeners<Action<IPlayerProfile>> _onPlayerLoginEvent;

    /// <summary>Raised at the end of every sign-in, successful or not. Sign-ins for multiplayer don't raise the event.</summary>
    public event Action<IPlayerProfile> _PlayerLoginHandler
    {
        add => _onPlayerLoginEvent.Add(value);
        remove => _onPlayerLoginEvent.Remove(value);
    }

    /// <summary>The player. It is the same object for the life of the process.</summary>
    public IPlayerProfile PlayerProfile { get; internal set; } = new KivoPlayerProfile();

    public bool LoginOperationRunning { get; private set; }

    private static bool IsNewIdentityRequested => INetworkManager.HasInstance && INetworkManager.Instance.NewIdentity;

    public override void OnCreate()
    {
        _PlayerLoginHandler += EnsurePlayerCountryCodeConsistency;
        _PlayerLoginHandler += static player =>
        {
            if (player is not KivoPlayerProfile driver)
                return;
            driver.SendFlag();
            PersonalSettings.StoreName(driver);
            driver.CustomizationProfile.SendUnsent(driver);
        };
        _PlayerLoginHandler += static player => (player as KivoPlayerProfile)?.DrivingRecords.SendUnconfirmed();
        _PlayerLoginHandler += CheckCareer;
        _PlayerLoginHandler += Kivo.Event.UnconfirmedScores.SendAll;
        _PlayerLoginHandler += Kivo.Catalogs.Experience.UnconfirmedRaces.SendAll;
        _PlayerLoginHandler += Kivo.ResearchAndDevelopment.UnsentDecks.Send;
    }

    public override void OnAppQuit()
    {
        SaveCareer();
        PerformPlayerLogout();
    }

    public override void OnAppPause(bool paused)
    {
        if (paused)
        {
            SendAnalyticsSessionClosed();
            return;
        }
        SendAnalyticsSessionOpened();
        if (!IsNewIdentityRequested || !PlayerProfile.IsSigned())
            return;
        Logger.Log(nameof(IPlayerProfileGameContext), "Reset player account after inactivity.");
        MigratePlayerAccount("");
    }

    /// <summary>Signs the player in at start-up. Afterwards the profile contains the result.</summary>
    public IEnumerator _PerformLoginOnServerOperation()
    {
        LoginOperationRunning = true;
        if (IsNewIdentityRequested)
        {
            StoredPrefsHelper.ResetAll();
            PlayerProfile._SaveLoginToPrefs(GenerateNewLogin());
        }
        PlayerProfile.CreateDefaultProfile();
        if (DunvikDebugManager.Instance.DebugSettings.ForceOfflineMode)
            PlayerProfile._State = SigninState.Signed;
        else
            yield return SignIn();
        Utils.InvokeEach(_onPlayerLoginEvent.Alive, handler => handler(PlayerProfile));
        LoginOperationRunning = false;
    }

    /// <summary>Signs the player in for multiplayer. Afterwards the profile's multiplayer state contains the result.</summary>
    /// <param name="authToken">Identifies the account of the player's device.</param>
    public IEnumerator _PerformMultiplayerLoginOnServerOperation(string authToken)
    {
        LoginOperationRunning = true;
        if (PlayerProfile is QuorPlayerProfile career && INetworkManager.GetNetworkService<QuorPlayerProfileService>() is { } service)
            service.PerformMultiplayerLogin(career, GameManager.ServerSettings, authToken);
        else
            RequestHelper.Instance.PerformMultiplayerConnection(null);
        double end = Clock.RealTimeExact + LoginTimeout;
        while (PlayerProfile._MultiplayerState == IPlayerProfile.MultiplayerSigningState.NotSigned && Clock.RealTimeExact < end)
            yield return null;
        if (PlayerProfile._MultiplayerState == IPlayerProfile.MultiplayerSigningState.NotSigned)
            PlayerProfile._MultiplayerState = IPlayerProfile.MultiplayerSigningState.FailSigned;
        LoginOperationRunning = false;
    }

    /// <summary>Sends the initial data of a new player to the backend, once per device.</summary>
    public IEnumerator _PerformFirstSaveOperation()
    {
        if (!PlayerProfile.IsSigned() || StoredPrefsHelper.HasKey(FIRST_SAVE_PLAYER_PREFS_KEY))
            yield break;
        yield return new WaitSeconds(1f, real: true);
        bool? isSaved = null;
        QuorPlayerHelper.UploadProfilesPooled(ProfileUploadFlags.DeduzazovudIrad, ignoreDirty: true, isSuccess => isSaved = isSuccess);
        double end = Clock.RealTimeExact + LoginTimeout;
        while (isSaved is null && Clock.RealTimeExact < end)
            yield return null;
        if (isSaved == true)
            StoredPrefsHelper.SetBool(FIRST_SAVE_PLAYER_PREFS_KEY, true);
    }

    public void PerformPlayerLogout()
    {
        SendAnalyticsSessionClosed();
        RequestHelper.Instance.PerformLogout(PlayerProfile);
    }

    /// <summary>Switches this device to another account, or to a new one if the login is empty.</summary>
    public void MigratePlayerAccount(string newLogin)
    {
        if (INetworkManager.HasInstance && INetworkManager.Instance.NetworkDebugMode)
            Logger.Log(nameof(IPlayerProfileGameContext), "Reset player account");
        if (string.IsNullOrWhiteSpace(newLogin))
            newLogin = GenerateNewLogin();
        PlayerProfile._SaveLoginToPrefs(newLogin);
        GameManager.GetGameContext<IErrorGameContext>()?.RaiseError(NetworkError.NetworkErrorType.LoginMigration, replaceIfAny: true);
    }

    /// <summary>Returns a new, unique login of letters, digits and full stops.</summary>
    public string GenerateNewLogin()
    {
        DateTime now = DateTime.UtcNow;
        string login = string.Create(CultureInfo.CurrentCulture, $"Apple{now:d}{now:t}{Guid.NewGuid()}").Replace(" ", "").Replace("-", "");
        if (INetworkManager.HasInstance && INetworkManager.Instance.NetworkDebugMode)
            Logger.Log(nameof(IPlayerProfileGameContext), "A new demo login was generated");
        return login.RemoveSpecialCharacters("");
    }

    /// <summary>Signs the player in. Desktops have no advertising ID, so the game only sends a hash of the installation's ID.</summary>
    private IEnumerator SignIn()
    {
        RequestHelper.Instance.PerformPlayerLogin(PlayerProfile, "", Crypto.GetSHA512Hash(Device.UniqueId));
        double end = Clock.RealTimeExact + LoginTimeout;
        yield return RoutineTools.CustomWhile(
            () => PlayerProfile._State == SigninState.NotSigned && Clock.RealTimeExact < end,
            nameof(IPlayerProfileGameContext),
            "Waiting for player profile state not to be NotSigned...",
            SecondsBetweenWarnings
        );
        if (PlayerProfile._State == SigninState.NotSigned)
            PlayerProfile._State = SigninState.FailSigned;
        if (!PlayerProfile.IsSigned())
            yield break;
        if (Database.DatabaseManager.Instance.IsDatabaseLoaded)
            SendAnalyticsSessionOpened();
        else
            Database.DatabaseManager.Instance.LoadedEvent += SendAnalyticsSessionOpened;
    }

    private static void EnsurePlayerCountryCodeConsistency(IPlayerProfile profile)
    {
        if (!profile.IsSigned())
            return;
        if (string.IsNullOrWhiteSpace(profile.CountryCode))
            profile.CountryCode = Device.Region.Length > 0 ? Device.Region : DefaultCountry;
        if (string.IsNullOrWhiteSpace(profile.FlagCountryCode))
            profile.FlagCountryCode = profile.CountryCode;
    }
}
