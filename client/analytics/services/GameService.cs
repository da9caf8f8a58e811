using System.Globalization;
using Zorvik.GameManagement;

namespace Analytics;

/// <summary>Counts the player's sessions on the device. Sessions are only reported if the player allows analytics.</summary>
public sealed class GameService(AnalyticsManager analyticsManager) : IAnalyticsService<IGameServiceAPI>(analyticsManager)
{
    // Events and properties of a session.
    public const string SessionAggregationEvent = "session_aggregation";
    public const string SessionTimeInDealer = "sessionTimeInDealer";
    public const string SessionTimeInRace = "sessionTimeInRace";
    public const string SessionTimeInPerfShop = "sessionTimeInPerfShop";
    public const string SessionTime = "session_time";
    public const string BalanceResourcePointsLast = "balance_resourcepoints_last";
    public const string BalanceKivoTicketsLast = "balance_kivotickets_last";
    public const string BalanceXpLast = "balance_xp_last";

    // Stored preferences.
    public const string NewPlayerProperty = "EngagementNewPlayer";
    public const string SessionCountProperty = "sessionCount";
    public const string SessionTotalTimeProperty = "sessionTotalTime";
    public const string LastSessionClosedDateProperty = "lastSessionClosedDate";
    public const string VersionProperty = "AnalyticsTimesVersion";

    /// <summary>Version of the stored counters. Counters of another version are reset.</summary>
    public const int Version = 1;

    /// <summary>Whether the current session was reported to external services.</summary>
    private bool _isSessionReported;
    private Listeners<Action> _onSessionOpened;

    /// <summary>Raised when a session has begun, so that events can be reported.</summary>
    public event Action OnSessionOpened
    {
        add => _onSessionOpened.Add(value);
        remove => _onSessionOpened.Remove(value);
    }

    public bool IsSessionOpened { get; private set; }
    public AnalyticsVehicleStatistics VehicleStatistics { get; set; } = new();

    public override void Initialize() =>
        AddAdapters(
            new ProductAnalyticsGameService(AnalyticsManager),
            new AttributionGameService(AnalyticsManager),
            new AppAnalyticsGameService(AnalyticsManager)
        );

    /// <param name="sessionStartTime">Seconds since the program was started.</param>
    /// <param name="userId">The player's ID on the server.</param>
    public void PlayerSessionOpened(
        PlayerData playerData,
        float sessionStartTime,
        string userId,
        string notificationToken,
        string acquisitionChannel,
        bool compatibleHardware
    )
    {
        if (!AnalyticsManager.EnableAnalytics || IsSessionOpened)
            return;
        IsSessionOpened = true;
        AnalyticsManager.AcquisitionChannel = acquisitionChannel;
        UpdateSessionInformation(sessionStartTime);
        ReportSession(playerData, userId);
        if (compatibleHardware)
            SendNewPlayerEvent(playerData);
        FireEvent_dbg(nameof(PlayerSessionOpened));
        _onSessionOpened.Alive?.Invoke();
    }

    /// <summary>Reports the end of a session. All durations are in seconds.</summary>
    public void PlayerSessionClosed(
        PlayerData playerData,
        int sessionTime,
        int mapDuration,
        int dealerDuration,
        int raceDuration,
        int perfShopDuration
    )
    {
        if (!IsSessionOpened)
            return;
        IsSessionOpened = false;
        if (_isSessionReported)
        {
            Report(
                playerData,
                api => api.PlayerSessionClosed(playerData, sessionTime, mapDuration, dealerDuration, raceDuration, perfShopDuration),
                $"{nameof(PlayerSessionClosed)}: {sessionTime} = {mapDuration}(map) + {dealerDuration}(dealer) + {raceDuration}(race) + {perfShopDuration}(pshop)"
            );
        }
        _isSessionReported = false;
        SaveSessionTime(sessionTime);
    }

    /// <summary>
    /// Called when the player has allowed or forbidden analytics. Reports the current session if this is now allowed and hasn't been done yet.
    /// </summary>
    public void OnConsentChanged(PlayerData playerData)
    {
        if (IsSessionOpened && !_isSessionReported)
            ReportSession(playerData, playerData.UserId);
    }

    private void ReportSession(PlayerData playerData, string userId)
    {
        _isSessionReported = AnalyticsManager.AreAnalyticsEnabled(playerData);
        Report(playerData, api => api.PlayerSessionOpened(playerData, userId), "");
    }

    private void UpdateSessionInformation(float sessionStartTime)
    {
        if (GameManager.TryGetInstance is not { } game)
            return;
        AnalyticsManager.SessionStartTime = sessionStartTime;
        bool isUpdated = game.GetGameContext<IServerInfoGameContext>()?.ClientVersionStatus == ClientVersionStatus.NewVersionOnClient;
        StoredPrefsHelper.TryGetInt(VersionProperty, out int version);
        bool isReset = version != Version || (isUpdated && AnalyticsManager.ResetSessionOnNewVersion);
        StoredPrefsHelper.TryGetInt(SessionCountProperty, out int count);
        StoredPrefsHelper.TryGetFloat(SessionTotalTimeProperty, out float totalTime);
        (AnalyticsManager.SessionCount, AnalyticsManager.SessionTotalTime) = isReset ? (1, 0f) : (count + 1, totalTime);
        StoredPrefsHelper.SetInt(SessionCountProperty, AnalyticsManager.SessionCount);
        if (isReset)
        {
            SaveSessionTime(0);
            StoredPrefsHelper.SetInt(VersionProperty, Version);
        }
        if (!StoredPrefsHelper.TryGetString(LastSessionClosedDateProperty, out string text))
            return;
        bool isDate = DateTime.TryParseExact(
            text,
            AnalyticsManager.DateFormat,
            CultureInfo.InvariantCulture,
            DateTimeStyles.None,
            out DateTime closed
        );
        AnalyticsManager.TimeSinceLastSession = DateTime.UtcNow - (isDate ? closed : DateTime.UnixEpoch);
    }

    /// <summary>
    /// Reports a new player, once for each installation. If the player doesn't allow analytics at that time, the event is never sent.
    /// </summary>
    private void SendNewPlayerEvent(PlayerData playerData)
    {
        if (StoredPrefsHelper.TryGetInt(NewPlayerProperty, out int isNew) && isNew < 1)
            return;
        Report(playerData, api => api.SendNewPlayerEvent(playerData), "");
        StoredPrefsHelper.SetInt(NewPlayerProperty, 0);
    }

    private void SaveSessionTime(int sessionTime)
    {
        StoredPrefsHelper.SetFloat(SessionTotalTimeProperty, AnalyticsManager.SessionTotalTime + sessionTime);
        StoredPrefsHelper.SetString(
            LastSessionClosedDateProperty,
            DateTime.UtcNow.ToString(AnalyticsManager.DateFormat, CultureInfo.InvariantCulture)
        );
    }
}
