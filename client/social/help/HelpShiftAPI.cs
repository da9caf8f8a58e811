/*
 * Adapts the game's support features to an optional help desk platform: login, help pages,
 * conversations, the inbox, and properties for campaigns. Initialize must run before the rest;
 * Login calls it, and the methods that open screens call Prepare, which logs in if nobody has yet.
 * If the profile is still missing, Initialize subscribes to the sign-in event and
 * OnProfileInitialized tries again. Without a platform the calls do little more than log, so
 * callers needn't test for one first. The flags for login, inbox cleaning and the warning keep
 * repeated calls from repeating their work.
 */
using System.Globalization;
using Analytics;
using Social;
using SocialGameplay;
using Zorvik.Common.Player;
using Zorvik.Common.Tools;
using Zorvik.GameManagement;
using Zorvik.Graphics;
using Zorvik.Notifications;

namespace Support;

/// <summary>The adapter for one help desk.</summary>
public abstract class SupportAPI(SupportManager supportManager)
{
    protected SupportManager Manager => supportManager;
    /// <summary>
    /// Set by the adapter itself once its start is complete. HelpShiftAPI leaves it false while it
    /// waits for a profile, so that a later attempt isn't turned away.
    /// </summary>
    protected bool IsInitialized { get; set; }

    public abstract void Initialize(string callbackObjectName);
    public abstract void SetLanguage(string countryCode);

    public virtual void Destroy() { }
}

/// <summary>Keys by which the help desk can select players.</summary>
public static class HelpShiftCampaignsKeys
{
    public const string SERVER = "server";
    public const string VIP = "vip_status";
    public const string PROGRESSION_TO_NEXT_LEAGUE = "cups_percentage_to_next_league";
    public const string LEAGUE_TIER = "league_tier_classic";
    public const string ELITE_LEAGUE_TIER = "league_tier_elite";
    public const string RESOURCE_POINTS = "resource_points";
    public const string HOLIDAY_PASS = "holiday_pass";
    public const string ESPORT_MISSIONS_COUNT = "esport_missions_count";

    /// <summary>
    /// The comparison is exact, including case. A new key must be added here as well as above, or
    /// AddCampaignsProperty drops its values with a warning.
    /// </summary>
    public static bool IsKeyAllowed(string key) =>
        key
            is SERVER
                or VIP
                or PROGRESSION_TO_NEXT_LEAGUE
                or LEAGUE_TIER
                or ELITE_LEAGUE_TIER
                or RESOURCE_POINTS
                or HOLIDAY_PASS
                or ESPORT_MISSIONS_COUNT;
}

/// <summary>Connects the game to the help desk, and opens its screens. The help desk gets the player's public ID, never their login.</summary>
/// <param name="platform">The help desk inside the game, or null if there is none.</param>
public sealed class HelpShiftAPI(SupportManager supportManager, IHelpShiftApiPlatform? platform = null) : SupportAPI(supportManager)
{
    private const double EXPIRY_DURATION_IN_DAYS = 30.0;
    private const string DefaultLanguage = "en";
    private const string ContactKey = "enableContactUs";
    private const string ContactAfterReading = "after_viewing_faqs";
    private const string TagsKey = "hs-tags";
    private const string NoLogin = "No Login";
    /// <summary>
    /// Use it with the invariant culture: a slash or colon in a format stands for the culture's own
    /// separator, so the text would otherwise vary with the device.
    /// </summary>
    private const string DateFormat = "yyyy/MM/dd HH:mm:ss.fff";

    // The game's language codes, with those of the help desk.
    private static readonly Dictionary<string, string> countryCodeTranpositions = new()
    {
        ["eng"] = "en",
        ["fra"] = "fr",
        ["ger"] = "de",
        ["spa"] = "es",
        ["ita"] = "it",
        ["rus"] = "ru",
        ["jpn"] = "ja",
        ["bra"] = "pt_BR",
        ["prt"] = "pt_BR",
        ["kor"] = "ko",
        ["ara"] = "ar",
        ["zhs"] = "zh",
        ["zht"] = "zh-hant",
        ["tur"] = "tr",
    };

    // The site with the legal texts uses other codes for these languages.
    private static readonly Dictionary<string, string> countryCodeVeltranoTranpositions = new()
    {
        ["pt_BR"] = "pt-br",
        ["zh"] = "cn",
        ["zh-hant"] = "cn",
    };

    private readonly IHelpShiftApiPlatform? _apiWrapper = platform;
    /// <summary>
    /// Whether a login was made since the platform was installed. Initialize resets it, so Login
    /// must call Initialize before it reads this flag.
    /// </summary>
    private bool _loggedIn;
    /// <summary>
    /// Set after any cleaning, including one with a developer's offset, and from then on the
    /// automatic cleaning with -1 is skipped.
    /// </summary>
    private bool _isInboxCleaned;
    private bool _hasWarned;
    private Listeners<Action<int>> _updateUnreadMessagesCount;

    public event Action<int> UpdateUnreadMessagesCount
    {
        add => _updateUnreadMessagesCount.Add(value);
        remove => _updateUnreadMessagesCount.Remove(value);
    }

    /// <summary>The help desk's messages to players. Null if there is no help desk.</summary>
    public IHelpDeskCampaigns? Campaigns => _apiWrapper?.Campaigns;

    private static IPlayerProfile? Player => GameManager.TryGetInstance?.PlayerProfile;

    public bool IsSupported() => _apiWrapper is not null;

    /// <summary>
    /// A code that isn't in the table gives English, so callers needn't check for unknown
    /// languages.
    /// </summary>
    public static string TranslateLanguage(string countryCode) => countryCodeTranpositions.GetValueOrDefault(countryCode, DefaultLanguage);

    /// <summary>Returns a language's code on the site with the legal texts.</summary>
    public static string TranslateLegalLanguage(string countryCode)
    {
        // Goes through two tables. For example, "zht" becomes "zh-hant" and then "cn", and "bra"
        // becomes "pt_BR" and then "pt-br". "fra" becomes "fr", which the second table lacks, so
        // it stays "fr".
        string language = TranslateLanguage(countryCode);
        return countryCodeVeltranoTranpositions.GetValueOrDefault(language, language);
    }

    /// <summary>Starts the help desk. If the player's profile isn't loaded yet, waits until the player has signed in.</summary>
    public override void Initialize(string callbackObjectName)
    {
        if (IsInitialized)
            return;
        // Matches only if there is a game manager whose profile is missing. With no game manager
        // at all there is nothing to wait for, and the start goes on without player data.
        if (GameManager.TryGetInstance is { PlayerProfile: null } game)
        {
            if (game.GetGameContext<IInitializerGameContext>() is { } initializer)
                initializer.ConnectionHandler += OnProfileInitialized;
            return;
        }
        if (_apiWrapper is not null)
        {
            Logger.Log(nameof(HelpShiftAPI), "Initializing HelpShift API..............");
            var configuration = new Dictionary<string, object?>
            {
                [ContactKey] = ContactAfterReading,
                ["showConversationResolutionQuestion"] = "no",
            };
            if (SupportGameplayManager.TryGetInstance is { DebugMode: true })
                configuration["enableLogging"] = "yes";
            // The player's data goes into the same dictionary as the settings, so it is part of
            // the installation. Nothing is added if there is no player.
            AddHelpshiftMetaDatas(configuration);
            _apiWrapper.InstallSDK(configuration, callbackObjectName);
            _loggedIn = false;
            _apiWrapper.RequestUnreadMessages();
        }
        // Comes after the installation because it reads the platform's inbox. It returns at once
        // if there is no platform.
        DeleteObsoleteMessages(-1);
        // Also set without a platform, so later calls return early instead of going through the
        // start again.
        IsInitialized = true;
    }

    public override void SetLanguage(string countryCode) => _apiWrapper?.SetLanguage(TranslateLanguage(countryCode));

    public void RegisterDeviceToken(string token) => _apiWrapper?.RegisterDeviceToken(token);

    /// <param name="identifier">The player's public ID.</param>
    public void Login(string identifier, string nickname)
    {
        Initialize("");
        // Only the first login after the installation reaches the platform. Later calls do
        // nothing, even with another identifier or nickname.
        if (!_loggedIn)
            _apiWrapper?.Login(identifier, nickname);
        _loggedIn = true;
    }

    public void ShowFAQ(Dictionary<string, object?> userParameters)
    {
        Prepare();
        // Written into the caller's dictionary, replacing any value it had for this key.
        // ShowConversation leaves the key alone, because there the player is already contacting
        // support.
        userParameters[ContactKey] = ContactAfterReading;
        _apiWrapper?.ShowFAQ(userParameters);
    }

    public void ShowSingleFAQ(string section, Dictionary<string, object?> userParameters)
    {
        Prepare();
        userParameters[ContactKey] = ContactAfterReading;
        if (_apiWrapper is null)
            Logger.LogWarning(nameof(HelpShiftAPI), "HelpShift not supported, Abort!");
        else
            _apiWrapper.ShowSingleFAQ(section, userParameters);
    }

    public void ShowConversation(Dictionary<string, object?> userParameters)
    {
        Prepare();
        _apiWrapper?.ShowConversation(userParameters);
    }

    public void RequestUnreadMessagesCount()
    {
        if (Campaigns is { } campaigns)
            campaigns.RequestUnreadMessagesCount();
        else
            WarnOnce();
    }

    /// <summary>Deletes old messages without an expiry date.</summary>
    /// <param name="debugOffsetInSeconds">
    /// Minimum age of the deleted messages in seconds, for developers. -1 means 30 days, and then only the first call deletes messages.
    /// </param>
    public void DeleteObsoleteMessages(int debugOffsetInSeconds)
    {
        // A negative offset is the automatic cleaning, which runs once. Zero or more is a
        // developer's request and is carried out each time.
        if (_apiWrapper is null || (debugOffsetInSeconds < 0 && _isInboxCleaned))
            return;
        Logger.Log(nameof(HelpShiftAPI), "DeleteObsoleteMessages - Start process");
        // The help desk treats local time as UTC.
        DateTime reference = debugOffsetInSeconds < 0 ? DateTime.Now.AddDays(-EXPIRY_DURATION_IN_DAYS) : DateTime.Now;
        // The offset is subtracted in both cases. With 3600 the limit is one hour ago; with -1 it
        // is 30 days ago plus one second, which makes no practical difference.
        double latest = (reference - DateTime.UnixEpoch).TotalSeconds - debugOffsetInSeconds;
        // The copy is made before the first deletion, so that the loop doesn't depend on a list
        // that DeleteMessage might change.
        foreach (HelpDeskMessage message in ReadInbox().Where(message => !message.HasExpiry && message.CreatedAt < latest).ToArray())
        {
            Logger.Log(nameof(DeleteObsoleteMessages), message);
            _apiWrapper.DeleteMessage(message.Identifier);
        }
        _isInboxCleaned = true;
    }

    /// <summary>Logs all received messages, for developers.</summary>
    public void OnLogInboxDataClicked()
    {
        IReadOnlyList<HelpDeskMessage> inbox = ReadInbox();
        Log.Info(inbox.Count == 0 ? "No in-box messages" : $"{inbox.Count} in-box messages");
        foreach (HelpDeskMessage message in inbox)
        {
            // The message's text already ends with a line break, so the images start on a line of
            // their own.
            Log.Info($"{message}Cover: {message.CoverImage}, icon: {message.IconImage}");
            foreach ((int index, HelpDeskAction action) in message.Actions.Index())
                Log.Info($"{index}: {action}");
        }
    }

    /// <summary>
    /// Checks the key first, then the service, then the type. A value is dropped with a log entry
    /// if any check fails: a float, for example, is refused, so callers must convert it to an
    /// integer first.
    /// </summary>
    public void AddCampaignsProperty<T>(string propertyName, T value)
        where T : notnull
    {
        if (!HelpShiftCampaignsKeys.IsKeyAllowed(propertyName))
            Logger.LogWarning(nameof(HelpShiftAPI), $"The key {propertyName} is not allowed to be set in HelpShift Campaign !");
        else if (Campaigns is not { } campaigns)
            WarnOnce();
        else if (value is int or string or bool or DateTime)
            campaigns.AddProperty(propertyName, value);
        else
            Logger.LogWarning(nameof(HelpShiftAPI), $"type {value.GetType().Name} is not allowed for HelpShiftCampaign Property");
    }

    /// <summary>Adds properties, which may have any name.</summary>
    public void AddCampaignsProperties(Dictionary<string, object> parameters)
    {
        // Unlike AddCampaignsProperty, this passes on the dictionary without checking keys or
        // value types.
        if (Campaigns is { } campaigns)
            campaigns.AddProperties(parameters);
        else
            WarnOnce();
    }

    /// <summary>Adds data about the player to the parameters, and sends them to the help desk.</summary>
    public void AddHelpshiftMetaDatas(Dictionary<string, object?> userParameters)
    {
        // Without a profile the dictionary stays as it was and nothing is sent.
        if (Player is not { } player)
            return;
        userParameters["serverUID"] = player.ServerUID;
        userParameters["creationDate"] = player._CreationDate.ToString(DateFormat, CultureInfo.InvariantCulture);
        userParameters["lastLoginDate"] = player._LastLoginDate.ToString(DateFormat, CultureInfo.InvariantCulture);
        // Gives one entry for each value of SocialType, joined without spaces, such as
        // "Facebook_Y/" followed by "GooglePlay_N/". Networks that the social manager doesn't
        // handle appear with N.
        userParameters["socialsignin"] = string.Concat(
            Enum.GetValues<SocialType>()
                .Select(static network => $"{network}_{(SocialGameplayManager.TryGetInstance?.IsConnected(network) == true ? "Y/" : "N/")}")
        );
        userParameters["numberofsessions"] = AnalyticsManager.TryGetInstance?.SessionCount.ToString(CultureInfo.InvariantCulture) ?? "";
        userParameters["language"] = player.Language;
        userParameters["notificationsenabled"] = PushManager.NotifAgreed ? "Y" : "N";
        AddHelpshiftTags(userParameters, player);
        if (SupportGameplayManager.TryGetInstance is { DebugMode: true })
            Logger.Log(nameof(HelpShiftAPI), BasicLogger.LogDictionnaryAsString(userParameters));
        _apiWrapper?.SetMetadata(userParameters);
    }

    /// <summary>Returns the messages of the help desk. Damaged ones must not stop the game.</summary>
    private IReadOnlyList<HelpDeskMessage> ReadInbox()
    {
        // An empty list stands for a failure as well as for a missing platform, so callers can
        // loop over the result without a test.
        try
        {
            return _apiWrapper?.ReadInbox() ?? [];
        }
        catch (Exception error)
        {
            Logger.LogError(nameof(HelpShiftAPI), error.Message);
            Logger.LogError(error.Source ?? "", error.StackTrace ?? "");
            return [];
        }
    }

    private static void AddHelpshiftTags(Dictionary<string, object?> userParameters, IPlayerProfile player)
    {
        var tags = new List<string>();
        if (player.IsVIP)
            tags.Add("vip");
        // Without a graphics manager the tag is just "android-", since a null value adds no text.
        tags.Add($"android-{GraphicsQualityManager.TryGetInstance?.CurrentGraphicsQualityMode.ToString().ToLowerInvariant()}");
        // The cast drops the fraction: an account of 1.9 days counts as 1 and gets "day_one", and
        // one of 7.9 days counts as 7 and gets "2-7_player". From day 15 on there is no age tag.
        int days = (int)player.GetTimeSinceCreation().TotalDays;
        if (days <= 1)
            tags.Add("day_one");
        else if (days <= 7)
            tags.Add("2-7_player");
        else if (days <= 14)
            tags.Add("8-14_player");
        // Replaces any tags that the caller had put under this key.
        userParameters[TagsKey] = tags.ToArray();
    }

    private void Prepare()
    {
        // The screens can be opened before the player's own login, so a fixed identifier is used
        // then. The call also makes sure that Initialize has been tried.
        if (!_loggedIn)
            Login(NoLogin, "");
    }

    /// <summary>Logs only once that the service is missing, because the game sends properties all the time.</summary>
    private void WarnOnce()
    {
        if (!_hasWarned)
            Logger.Log(nameof(HelpShiftAPI), "There is no help desk that sends messages to players");
        _hasWarned = true;
    }

    private void OnProfileInitialized(IPlayerProfile? profile, bool isPlayerSigned)
    {
        // The subscription is kept in this case, so that a later successful sign-in still starts
        // the help desk.
        if (!isPlayerSigned)
            return;
        if (GameManager.TryGetInstance?.GetGameContext<IInitializerGameContext>() is { } initializer)
            initializer.ConnectionHandler -= OnProfileInitialized;
        Initialize("");
    }
}
