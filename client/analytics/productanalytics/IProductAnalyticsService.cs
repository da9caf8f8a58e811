using System.Globalization;

namespace Analytics;

/// <summary>Sends events to the service that stores how the game is played. Updates the player's properties before each event.</summary>
public abstract class IProductAnalyticsService(AnalyticsManager analyticsManager) : ApiService(analyticsManager)
{
    private const string DateFormat = "yyyy-MM-dd HH:mm:ss";
    private const string _organicInstall = "Organic";
    private const string Rewards = "rewards";

    public sealed override AnalyticsAPI Provider => AnalyticsAPI.ProductAnalytics;

    protected IProductAnalytics Service => AnalyticsManager.ProductAnalytics;

    /// <summary>Returns whether the player found the game without advertising. Also true if this is unknown.</summary>
    public bool IsOrganicInstall() =>
        AnalyticsManager.AcquisitionChannel.Length == 0
        || AnalyticsManager.AcquisitionChannel.Contains(_organicInstall, StringComparison.OrdinalIgnoreCase);

    public bool CheckPluginInitialized()
    {
        if (Service.IsStarted)
            return true;
        Logger.LogWarning(GetType().Name, $"{Provider} is not initialized. Please call initialization method before launching events.");
        return false;
    }

    /// <summary>Returns the offset from UTC in full hours, such as "+01".</summary>
    public static string GetCurrentTimezoneOffset(TimeZoneInfo zone)
    {
        int hours = zone.GetUtcOffset(DateTime.UtcNow).Hours;
        return string.Create(CultureInfo.InvariantCulture, $"{(hours >= 0 ? "+" : "")}{hours:D2}");
    }

    public void CurrencyEarned(PlayerData playerData, string source, Consumable currency, int amount)
    {
        if (amount > 0)
        {
            Send(
                playerData,
                "currency_earned",
                new EventProperties
                {
                    ["source"] = source,
                    ["virtual_currency"] = currency,
                    ["virtual_amount"] = amount,
                }
            );
        }
    }

    /// <summary>Adds a rewarded amount to an event. Ignores amounts below 1.</summary>
    public static void AddRewards(EventProperties properties, Consumable currency, int amount)
    {
        if (amount < 1)
            return;
        if (!properties.TryGetValue(Rewards, out object? rewards))
        {
            rewards = new EventProperties();
            properties[Rewards] = rewards;
        }
        ((EventProperties)rewards!)[$"{currency}"] = amount;
    }

    /// <summary>Adds the items that the player received in a purchase, or the currencies that they spent.</summary>
    public void AddProduct(EventProperties properties, AnalyticsTransactionProduct product, bool received)
    {
        int number = 0;
        foreach (AnalyticsTransactionItem item in product.Items)
        {
            if (!received)
            {
                Logger.LogError(GetType().Name, "Cannot register a spent item!");
                continue;
            }
            number++;
            properties[$"item_id_{number}"] = item.Name;
            properties[$"item_category_{number}"] = item.Type;
            properties[$"item_quantity_received_{number}"] = item.Count;
        }
        number = 0;
        if (received)
            return;
        foreach ((string currency, int amount) in product.VirtualCurrencies)
        {
            if (amount < 1)
                continue;
            number++;
            properties[$"virtual_currency_{number}"] = currency;
            properties[$"virtual_amount_{number}"] = amount;
        }
    }

    /// <summary>Sends an event. It is lost if the service hasn't been started.</summary>
    protected void Send(PlayerData playerData, string name, EventProperties? properties = null)
    {
        if (!CheckPluginInitialized())
            return;
        SetUserProperties(playerData);
        Service.LogEvent(name, properties);
    }

    /// <summary>Updates the player's properties without sending an event. Used for actions that this service doesn't record.</summary>
    protected void Refresh(PlayerData playerData)
    {
        if (CheckPluginInitialized())
            SetUserProperties(playerData);
    }

    protected void SetUserProperties(PlayerData player)
    {
        var properties = new EventProperties
        {
            ["is_in_tutorial"] = player.InTutorial,
            ["sessions_total_time"] = (int)AnalyticsManager.CurrentSessionTotalTime,
            ["balance_resourcePoints"] = player.ResourcePoints,
            ["balance_kivotickets"] = player.KivoTickets,
            ["balance_xp"] = player.XP,
            ["player_name"] = player.Nickname,
            ["player_shortname"] = player.Shortname,
            ["car_count"] = player.VehicleCount,
            ["payer_type"] = player.PayerType,
            ["payer_status"] = player.InAppPurchaseCount > 0,
            ["register_date"] = Write(player.CreationDate),
            ["lastLogin_date"] = Write(player.LastLoginDate),
            ["total_days_since_install"] = player.DaySinceCreation,
            ["balance_league_points"] = player.CupsPoints,
            ["league_level"] = player.CurrentLeagueTier,
            ["elite_league_level"] = player.CurrentEliteLeagueTier,
            ["highest_league_level"] = player.HighestLeagueTier,
            ["highest_elite_league_level"] = player.HighestEliteLeagueTier,
            ["latest_elite_league_duel_results"] = Write(player.LatestEliteLeagueDuelResults),
            ["client_version"] = AnalyticsManager.GetClientVersion(),
            ["platform_version"] = Device.PlatformName,
            ["user_id"] = player.UserId,
            ["server_uid"] = player.ServerUID,
            ["marketing_user"] = !IsOrganicInstall(),
            ["marketing_source"] = AnalyticsManager.AcquisitionChannel,
            ["localization"] = player.Language,
            ["total_inapp_bought"] = player.InAppPurchaseCount,
            ["total_USD_spent"] = player.InAppPurchaseUSDSpent,
            ["tracked"] = player.AnalyticsEnabled,
            ["control_scheme"] = player.ControllerMode,
            ["3DTouch"] = player.Use3DTouch,
            ["connected_to_facebook"] = player.ConnectedToFacebook,
            ["connected_to_game_center"] = player.ConnectedToGameCenter,
            ["connected_to_google_play"] = player.ConnectedToGooglePlay,
            ["current_car_PI"] = player.CurrentCarPI,
            ["notifications_enabled"] = player.NotificationsEnabled,
            ["unique_parts_owned"] = player.UniquePartsOwned,
            ["total_parts_owned"] = player.TotalPartsOwned,
            ["total_rare_parts_owned"] = player.TotalRarePartsOwned,
            ["total_epic_parts_owned"] = player.TotalEpicPartsOwned,
            ["total_legendary_parts_owned"] = player.TotalLegendaryPartsOwned,
            ["slots_used"] = player.SlotsUsed,
            ["safety_rating"] = player.SafetyRating.ToString(CultureInfo.InvariantCulture),
            ["has_migrated_rnd"] = player.HasMigratedRnD,
            ["xp_lvl"] = player.CurrentLevel,
            ["multi_deck_index"] = player.CurrentDeckIndex,
            ["esport_missions_count"] = player.ESportMissionsCount,
        };
        for (int i = 0; i < player.Discounts.Count; i++)
            properties[$"active_promo_{i + 1}"] = player.Discounts[i];
        Service.SetUserProperties(properties);
    }

    private static string Write(DateTime date) => date.ToString(DateFormat, CultureInfo.InvariantCulture);
}
