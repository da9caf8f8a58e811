/*
 * Keeps the help desk supplied with data about the signed-in player and brings its count of unread
 * messages into the game. InitializeManager runs once, at the first frame or at a later sign-in:
 * it logs in, sends the campaign properties, and starts to follow the game modes. While the main
 * menu runs, a routine keeps requesting the unread count; the answer arrives in
 * didReceiveUnreadMessagesCount, and SetNotificationCount passes changes on to listeners and the
 * new-content marks. Opening a screen goes through OpenDesk, whose false result makes the callers
 * use a mail or the support manager's pages instead.
 */
using System.Collections;
using NewContent;
using Purchase;
using Zorvik.Common.Player;
using Zorvik.Common.Tools;
using Zorvik.GameManagement;
using Zorvik.Graphics;
using Zorvik.Kivo.Catalogs.League;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;
using Zorvik.Localization;
using Zorvik.Network;
using static Support.HelpShiftCampaignsKeys;
using MenuMode = Zorvik.Common.MainMenu.MainMenu;

namespace Support;

/// <summary>Informs the help desk about the player, opens its screens, and counts its unread messages.</summary>
public sealed class SupportGameplayManager : Singleton<SupportGameplayManager>
{
    private const int DebugTier = 101;
    private const int DebugPercentage = 1000;

    /// <summary>The names of customer types in the statistics.</summary>
    public static readonly IReadOnlyDictionary<PayementType, string> PayerTypes = new Dictionary<PayementType, string>
    {
        [PayementType.NonPayer] = "Non-payer",
        [PayementType.Payer] = "Payer",
    };

    /// <summary>Seconds of real time between two requests for new messages.</summary>
    [Authored]
    internal float _campaignsAnswerCheckDelay = 10f;

    /// <summary>
    /// Does more than add log entries: UpdateRankingProperties then sends fixed values to the help
    /// desk instead of the player's own.
    /// </summary>
    [Authored]
    internal bool _debugMode;

    private BasicLogger? _logger;
    private bool _isManagerInitialized;
    /// <summary>
    /// The last count received. It is kept between visits to the main menu, so listeners get a
    /// number there before the next answer arrives.
    /// </summary>
    private int _notificationCount;
    /// <summary>
    /// Not null from the start of the main menu until a game mode stops, which keeps a second
    /// polling routine from starting.
    /// </summary>
    private Routine? _hsCheckMessageRoutine;
    private Listeners<Action<int>> _updateUnreadMessagesCount;

    /// <summary>Raised with the number of unread messages, when the main menu starts and at each change.</summary>
    public event Action<int> UpdateUnreadMessagesCount
    {
        add => _updateUnreadMessagesCount.Add(value);
        remove => _updateUnreadMessagesCount.Remove(value);
    }

    /// <summary>
    /// Looked up at each use and null while there is no support manager, so each caller must test
    /// it.
    /// </summary>
    public HelpShiftAPI? HelpshiftAPI => SupportManager.TryGetInstance?.GetAvailableSupportAPI<HelpShiftAPI>();
    public bool DebugMode => _debugMode;

    /// <summary>Whether there is an address for mails to support.</summary>
    public static bool HasAddress => ExternalLinksHelper.GetSupportEmail().Length > 0;

    private static IPlayerProfile? Player => GameManager.TryGetInstance?.PlayerProfile;

    /// <summary>Opens the conversation with support. Without a help desk inside the game, opens a mail to support.</summary>
    public static void ShowConversation()
    {
        // The mail is used if there is no manager, if the player isn't signed in yet, or if the
        // desk isn't supported. With no address either, nothing happens.
        if (TryGetInstance?.OpenDesk(static (desk, player) => desk.ShowConversation(player)) == true || !HasAddress)
            return;
        // Missing parts become empty text, so the mail can still be opened without a player or a
        // game manager.
        string about =
            $"{Player?.ServerUID}, {GameManager.TryGetInstance?.ServerSettings?.BuildVersion}, {GraphicsQualityManager.TryGetInstance?.CurrentGraphicsQualityMode}";
        // The escaping keeps spaces, commas and ampersands in the text from breaking up the link.
        Device.OpenLink($"mailto:{ExternalLinksHelper.GetSupportEmail()}?body={Uri.EscapeDataString(about)}");
    }

    /// <summary>Called by the help desk with its number of unread messages.</summary>
    public static void didReceiveUnreadMessagesCount(int count) => TryGetInstance?.SetNotificationCount(count);

    public void ShowFAQ()
    {
        // Before the sign-in nothing opens at all. After it, the support manager's pages take over
        // if the desk can't be used.
        if (_isManagerInitialized && !OpenDesk(static (desk, player) => desk.ShowFAQ(player)))
            SupportManager.TryGetInstance?.ShowFAQ(showInBrowser: false);
    }

    /// <summary>Informs the help desk about the player's cars. Called when the player has bought one.</summary>
    public void UpdateOwnedCarsProperties()
    {
        _logger?.Debug("Updating cars properties", isHighlighted: false);
        HelpshiftAPI?.AddCampaignsProperties(PurchaseHelper.GetOfficialCarsOwned());
    }

    protected override void OnWake()
    {
        _logger = new BasicLogger(nameof(SupportGameplayManager), _debugMode);
        ReportIfDisabled();
        base.OnWake();
    }

    protected override void OnFirstFrame()
    {
        if (GameManager.TryGetInstance is not { } game)
            return;
        // The player may have signed in before this object's first frame, and waiting for the
        // event alone would miss that.
        if (Player?.IsSigned() == true)
            InitializeManager();
        else if (game.GetGameContext<IInitializerGameContext>() is { } initializer)
            initializer.ConnectionHandler += OnConnectionEstablished;
        if (LanguageManager.TryGetInstance is not { } languages)
            return;
        languages.LanguageChangedEvent += OnLanguageChanged;
        // The event reports only changes, so the language already selected is passed on by hand.
        OnLanguageChanged(languages.SelectedLanguageCode);
    }

    /// <summary>
    /// Takes back each subscription without checking whether it was made, because the object can be
    /// destroyed before the player signs in.
    /// </summary>
    protected override void OnDestroy()
    {
        if (LanguageManager.TryGetInstance is { } languages)
            languages.LanguageChangedEvent -= OnLanguageChanged;
        if (GameManager.TryGetInstance is { } game)
        {
            game.GameModeStarted -= OnGameModeStarted;
            game.GameModeStopped -= OnGameModeStopped;
            if (game.GetGameContext<IInitializerGameContext>() is { } initializer)
                initializer.ConnectionHandler -= OnConnectionEstablished;
        }
        if (Player is KivoPlayerProfile driver)
        {
            driver.Ranking.CupsPointsChanged -= UpdateRankingProperties;
            driver.PlayerWalletChanged -= UpdateWalletProperties;
        }
        base.OnDestroy();
    }

    /// <summary>Opens a screen of the help desk. Returns false if the game has no help desk, or if the player hasn't been signed in yet.</summary>
    private bool OpenDesk(Action<HelpShiftAPI, Dictionary<string, object?>> open)
    {
        if (!_isManagerInitialized || HelpshiftAPI is not { } desk || !desk.IsSupported())
            return false;
        // A new dictionary for each opening, because the desk's methods write their own settings
        // into it.
        var player = new Dictionary<string, object?>();
        desk.AddHelpshiftMetaDatas(player);
        open(desk, player);
        return true;
    }

    private void OnConnectionEstablished(IPlayerProfile? profile, bool isSigned)
    {
        if (isSigned)
            InitializeManager();
    }

    private void InitializeManager()
    {
        if (_isManagerInitialized)
            return;
        // Connection events can come again after a reconnection. The flag keeps them from
        // subscribing the handlers twice, which would double each update.
        _isManagerInitialized = true;
        _logger?.Debug($"Create User with ID : {Player?.ServerUID}", isHighlighted: false);
        // Comes before the properties, because Login also initializes the desk if that hasn't
        // happened yet.
        HelpshiftAPI?.Login(Player?.ServerUID ?? "", "");
        AddCampaignsProperties();
        GameManager.Instance.GameModeStarted += OnGameModeStarted;
        GameManager.Instance.GameModeStopped += OnGameModeStopped;
    }

    private void OnLanguageChanged(string countryCode) => HelpshiftAPI?.SetLanguage(countryCode);

    /// <summary>Sends the player's properties to the help desk. The ranking and the wallet are sent again when they change.</summary>
    private void AddCampaignsProperties()
    {
        if (HelpshiftAPI is not { } desk)
            return;
        // Sent before the test for campaigns. If there are none, this call logs that fact once,
        // and the method then ends without subscribing to anything.
        desk.AddCampaignsProperty(SERVER, INetworkManager.HasInstance ? INetworkManager.CurrentServerName : "");
        if (desk.Campaigns is null)
            return;
        // Other players get no value for this key, rather than a "no".
        if (Player?.IsVIP == true)
            desk.AddCampaignsProperty(VIP, "yes");
        if (Player is not KivoPlayerProfile driver)
            return;
        driver.Ranking.CupsPointsChanged += UpdateRankingProperties;
        driver.PlayerWalletChanged += UpdateWalletProperties;
        // The events report only later changes, so both handlers are called once by hand with the
        // current values.
        UpdateRankingProperties(driver.Ranking.CupsPoints);
        // Only the resource points are used by the handler. The other arguments just complete the
        // event's signature.
        UpdateWalletProperties(
            driver.WalletProfile.ResourcePoints,
            driver.WalletProfile.KivoTickets,
            driver.WalletProfile.XP,
            0f,
            0f,
            silent: true
        );
        desk.AddCampaignsProperty(HOLIDAY_PASS, driver.ChristmasPassProfile.IsChristmasPassOwned());
        UpdateMissionsProperties(desk, driver);
    }

    private void UpdateMissionsProperties(HelpShiftAPI desk, KivoPlayerProfile driver)
    {
        int count = driver.ESportProfile.GetCompletedMissionsCount();
        desk.AddCampaignsProperty(ESPORT_MISSIONS_COUNT, count);
        _logger?.Debug($"Updating Missions count = {count}", isHighlighted: true);
    }

    /// <summary>
    /// Takes the points from the profile, not from the argument, so that they match the tiers read
    /// beside them. If the progress can't be found, the tiers are still sent, with a percentage of
    /// 0.
    /// </summary>
    private void UpdateRankingProperties(int cupsPoints)
    {
        if (HelpshiftAPI is not { } desk || Player is not KivoPlayerProfile driver)
            return;
        _logger?.Debug("Updating Ranking properties", isHighlighted: true);
        int league = driver.Ranking.LeagueTier;
        int elite = driver.Ranking.EliteLeagueTier;
        int percentage = 0;
        if (_debugMode)
        {
            league = DebugTier;
            elite = DebugTier;
            percentage = DebugPercentage;
        }
        else if (DatabaseManager.TryGetInstance?.GetCatalog<KivoLeagueCatalog>() is not { } leagues)
            _logger?.Error("Unable to get league catalog : can not set league progression");
        else
        {
            // In the elite league the progress is looked up by the elite tier, in any other league
            // by the ordinary one. Without a configuration the comparison is false, so the
            // ordinary lookup is used.
            bool isElite = league == leagues.Configuration?.EliteLeagueIndex;
            ILeagueElement? reached = isElite
                ? leagues.Description?.GetEliteLeague(elite, clampEliteLeagueIndex: true)
                : leagues.Description?.GetLeague(league, clampLeagueIndex: true);
            if (reached is null)
                _logger?.Error($"Can not set league progression as returned {(isElite ? "elite league" : "league")} is null");
            else
                percentage = (int)(reached.GetProgressionPercentage(driver.Ranking.CupsPoints) * 100f);
        }
        // Reached after each of the branches above, so the three values are sent together.
        desk.AddCampaignsProperty(LEAGUE_TIER, league);
        desk.AddCampaignsProperty(ELITE_LEAGUE_TIER, elite);
        desk.AddCampaignsProperty(PROGRESSION_TO_NEXT_LEAGUE, percentage);
    }

    private void UpdateWalletProperties(
        float resourcePoints,
        float kivoTickets,
        float xp,
        float oldCurrency1,
        float oldCurrency2,
        bool silent
    )
    {
        // Tested here so that the text isn't built at each change of the wallet when nobody reads
        // it.
        if (_debugMode)
            _logger?.Debug($"Updating Wallet properties with {resourcePoints} resource points", isHighlighted: false);
        // The cast is required, because AddCampaignsProperty refuses a float. It drops the
        // fraction: 12.9 points are sent as 12.
        HelpshiftAPI?.AddCampaignsProperty(HelpShiftCampaignsKeys.RESOURCE_POINTS, (int)resourcePoints);
    }

    private void OnGameModeStarted(IGameMode gameMode)
    {
        if (gameMode is not MenuMode)
            return;
        _updateUnreadMessagesCount.Alive?.Invoke(_notificationCount);
        _hsCheckMessageRoutine ??= StartRoutine(CheckForStaffAnswers());
    }

    private void OnGameModeStopped(IGameMode gameMode)
    {
        // Any game mode that stops ends the polling, not just the main menu. The field must be
        // cleared too, or the next start of the menu wouldn't create a new routine.
        _hsCheckMessageRoutine?.Stop();
        _hsCheckMessageRoutine = null;
    }

    private IEnumerator CheckForStaffAnswers()
    {
        _logger?.Debug("CheckForStaffAnswers started", isHighlighted: true);
        // Campaigns is read again in each round, so the routine ends by itself if the service goes
        // away. The first request is made at once, and the delay comes after it.
        while (HelpshiftAPI?.Campaigns is { } campaigns)
        {
            _logger?.Debug("CheckForStaffAnswers : Request unread messages", isHighlighted: false);
            campaigns.RequestUnreadMessagesCount();
            yield return new WaitSeconds(_campaignsAnswerCheckDelay, real: true);
        }
        _logger?.Debug("CheckForStaffAnswers : HelpShift Campaigns is null => Stopping", isHighlighted: false);
    }

    private void SetNotificationCount(int count)
    {
        // A repeated count is ignored, so polling doesn't disturb listeners: after 2, another 2
        // does nothing, while 0 is passed on and tells them that nothing is unread.
        if (count == _notificationCount)
            return;
        _notificationCount = count;
        _updateUnreadMessagesCount.Alive?.Invoke(count);
        if (NewContentHashFactory.CanGenerateSpecificHash(NodeSpecificType.HelpshiftButton, out string hash))
            NewContentManager.TryGetInstance?.AddNewContent(hash, NodeSpecificType.HelpshiftButton, count);
    }
}
