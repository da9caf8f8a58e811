/*
 * Holds the text keys under which player properties and event data are sent, so that the services
 * use the same spelling. The constant names can be changed freely, but the strings are what is
 * transmitted: a changed string starts a new series beside the old one. As constants, they are
 * compiled into any assembly that uses them, which must be rebuilt after a change.
 */
namespace Analytics;

/// <summary>The names of player properties and events for an app analytics service.</summary>
public static class AppAnalyticsParameters
{
    public const string ServerName = "server";
    public const string ClientVersion = "client_version";
    public const string PlatformVersion = "platform_version";
    public const string UserId = "user_id";
    public const string ServerUid = "server_uid";
    public const string Localization = "localization";
    public const string Tracked = "tracked";
    public const string NotificationsEnabled = "notifications_enabled";
    public const string PlayerName = "player_name";
    public const string PlayerShortName = "player_shortname";
    public const string IsInTutorial = "is_in_tutorial";
    /// <summary>
    /// AppAnalyticsOnboardingService uses this as the name of an event, not as a property.
    /// </summary>
    public const string Tutorial = "tutorial";
    public const string RegisterDate = "register_date";
    public const string SessionsTotalTime = "sessions_total_time";
    /// <summary>
    /// Sent with the login event in seconds, possibly with a fraction.
    /// </summary>
    public const string TimeSinceLastSession = "time_since_last_session";
    /// <summary>
    /// The mixed case is part of the key, as in "balance_resourcePoints", "total_USD_spent" and
    /// "current_car_PI". Making these uniform would change what is sent.
    /// </summary>
    public const string LastLoginDate = "lastLogin_date";
    public const string TotalDaysSinceInstall = "total_days_since_install";
    public const string BalanceResourcePoints = "balance_resourcePoints";
    public const string BalanceKivotickets = "balance_kivotickets";
    public const string BalanceXp = "balance_xp";
    public const string CarCount = "car_count";
    public const string PayerType = "payer_type";
    public const string PayerStatus = "payer_status";
    public const string TotalInappBought = "total_inapp_bought";
    public const string TotalUsdSpent = "total_USD_spent";
    public const string PurchaseContext = "purchase_context";
    /// <summary>
    /// Names an event, while the league constants after it name values such as levels.
    /// </summary>
    public const string LeagueChangedEvent = "league_changed";
    public const string BalanceCupPoints = "balance_cup_points";
    public const string LeagueLevel = "league_level";
    public const string HighestLeagueLevel = "highest_league_level";
    public const string EliteLeagueLevel = "elite_league_level";
    public const string HighestEliteLeagueLevel = "highest_elite_league_level";
    public const string LatestEliteLeagueDuelResults = "latest_elite_league_duel_results";
    public const string XpLevel = "xp_lvl";
    public const string ConnectedToFacebook = "connected_to_facebook";
    public const string ConnectedToGameCenter = "connected_to_game_center";
    public const string ConnectedToGooglePlay = "connected_to_google_play";
    public const string CurrentCarPI = "current_car_PI";
    public const string UniquePartsOwned = "unique_parts_owned";
    public const string TotalPartsOwned = "total_parts_owned";
    public const string TotalRarePartsOwned = "total_rare_parts_owned";
    public const string TotalEpicPartsOwned = "total_epic_parts_owned";
    public const string TotalLegendaryPartsOwned = "total_legendary_parts_owned";
    public const string HasMigratedRnD = "has_migrated_rnd";
    public const string MultiDeckIndex = "multi_deck_index";
    public const string SlotsUsed = "slots_used";
    /// <summary>
    /// Within this class, an expression that says RaceType means this string and not the RaceType
    /// class of the same namespace, which would have to be qualified there.
    /// </summary>
    public const string RaceType = "race_type";
    public const string SafetyRating = "safety_rating";
    public const string EsportMissionsCount = "esport_missions_count";
}
