namespace Analytics;

/// <summary>The names of player properties and events for an app analytics service.</summary>
public static class AppAnalyticsParameters
{
    public const string ServerName = "server", ClientVersion = "client_version", PlatformVersion = "platform_version", UserId = "user_id",
        ServerUid = "server_uid", Localization = "localization", Tracked = "tracked", NotificationsEnabled = "notifications_enabled",
        PlayerName = "player_name", PlayerShortName = "player_shortname", IsInTutorial = "is_in_tutorial", Tutorial = "tutorial",
        RegisterDate = "register_date", SessionsTotalTime = "sessions_total_time", TimeSinceLastSession = "time_since_last_session",
        LastLoginDate = "lastLogin_date", TotalDaysSinceInstall = "total_days_since_install", BalanceResourcePoints = "balance_resourcePoints",
        BalanceKivotickets = "balance_kivotickets", BalanceXp = "balance_xp", CarCount = "car_count", PayerType = "payer_type",
        PayerStatus = "payer_status", TotalInappBought = "total_inapp_bought", TotalUsdSpent = "total_USD_spent",
        PurchaseContext = "purchase_context", LeagueChangedEvent = "league_changed", BalanceCupPoints = "balance_cup_points",
        LeagueLevel = "league_level", HighestLeagueLevel = "highest_league_level", EliteLeagueLevel = "elite_league_level",
        HighestEliteLeagueLevel = "highest_elite_league_level", LatestEliteLeagueDuelResults = "latest_elite_league_duel_results", XpLevel = "xp_lvl",
        ConnectedToFacebook = "connected_to_facebook", ConnectedToGameCenter = "connected_to_game_center",
        ConnectedToGooglePlay = "connected_to_google_play", CurrentCarPI = "current_car_PI", UniquePartsOwned = "unique_parts_owned",
        TotalPartsOwned = "total_parts_owned", TotalRarePartsOwned = "total_rare_parts_owned", TotalEpicPartsOwned = "total_epic_parts_owned",
        TotalLegendaryPartsOwned = "total_legendary_parts_owned", HasMigratedRnD = "has_migrated_rnd", MultiDeckIndex = "multi_deck_index",
        SlotsUsed = "slots_used", RaceType = "race_type", SafetyRating = "safety_rating", EsportMissionsCount = "esport_missions_count";
}
