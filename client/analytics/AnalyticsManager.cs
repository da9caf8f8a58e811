using Zorvik.GameManagement;
using Zorvik.Kivo.Analytics;
using Zorvik.Kivo.Player;
using Zorvik.Network;

namespace Analytics;

/// <summary>Provides the analytics services, and the settings that decide whether they pass events on.</summary>
public sealed class AnalyticsManager : Singleton<AnalyticsManager>
{
    /// <summary>The kind of device, which selects the configuration of the external services.</summary>
    public enum AnalyticsTarget
    {
        AppleTVServer = 0,
        MobileServer = 1,
    }

    /// <summary>The format for the date of the last session, in UTC and the invariant culture.</summary>
    public const string DateFormat = "dd-MM-yyyy HH:mm:ss.fff";

    /// <summary>The folder for the local log, below the folder for the player's files.</summary>
    public const string LogFolder = "Statistics";

    [Authored]
    internal AnalyticsTarget _target = AnalyticsTarget.MobileServer;

    /// <summary>For developers: logs all events, and reports them without the player's consent.</summary>
    [Authored]
    internal bool _debugMode;

    [Authored]
    internal bool _enableAnalytics = true;

    [Authored]
    internal bool _resetSessionOnNewVersion;

    [Authored]
    internal bool _forceDevelopmentServer;

    /// <summary>For developers: throws an exception if an external service doesn't support an event.</summary>
    [Authored]
    internal bool _useNotImplementedException;

    private readonly Dictionary<Type, IAnalyticsService> _analyticsServices = [];
    private readonly HashSet<AnalyticsAPI> _unavailable = [];

    // The external services.
    public IProductAnalytics ProductAnalytics { get; set; } = new LocalAnalyticsLog(Path.Combine(Device.PersistentFolder, LogFolder));
    public IAttribution Attribution { get; set; } = new NoAttribution();

    /// <summary>An additional external service; null unless one was added.</summary>
    public IAppAnalytics? AppAnalytics { get; set; }

    /// <inheritdoc cref="AppAnalytics"/>
    public ISocialAppEvents? SocialAppEvents { get; set; }

    public bool EnableAnalytics => _enableAnalytics;
    public bool IsAnalyticsEnabled => _enableAnalytics;
    public bool DebugMode => _debugMode;
    public bool ResetSessionOnNewVersion => _resetSessionOnNewVersion;
    public bool UseNotImplementedException => _useNotImplementedException;
    public bool ForceDevelopmentServer
    {
        get => _forceDevelopmentServer;
        set => _forceDevelopmentServer = value;
    }

    /// <summary>Whether events are stored under the developers' key, which keeps them apart from players' events.</summary>
    public bool UseDeveloppementServer => _forceDevelopmentServer || !(INetworkManager.HasInstance && INetworkManager.Instance.IsRealLive);

    /// <summary>
    /// Whether events of the current player may be reported. For frequent events, check this before you create the <see cref="PlayerData"/>.
    /// </summary>
    public bool IsPlayerTracked =>
        _enableAnalytics && (_debugMode || GameManager.TryGetInstance?.PlayerProfile is { AnalyticsEnabled: true });

    // The player's sessions, as counted by GameService.

    /// <summary>Number of sessions, including this one.</summary>
    public int SessionCount { get; set; }

    /// <summary>Total length of all earlier sessions, in seconds.</summary>
    public float SessionTotalTime { get; set; }

    /// <summary>Start of the session in seconds since the program was started.</summary>
    public float SessionStartTime { get; set; }
    public float CurrentSessionTotalTime => SessionTotalTime + ZorvikTime.RealtimeSinceStartup - SessionStartTime;
    public TimeSpan TimeSinceLastSession { get; set; }

    /// <summary>How the player came to the game; empty if it's unknown.</summary>
    public string AcquisitionChannel { get; set; } = "";

    private static ServerSettings? Versions => GameManager.TryGetInstance?.GetGameContext<IServerInfoGameContext>()?.ServerSettings;

    public AnalyticsTarget GetTarget() => _target;

    /// <summary>Returns the service of exactly this type.</summary>
    public T? GetService<T>()
        where T : IAnalyticsService
    {
        return (T?)_analyticsServices.GetValueOrDefault(typeof(T));
    }

    /// <summary>Returns whether events of this player may be reported.</summary>
    public bool AreAnalyticsEnabled(PlayerData playerData) => _enableAnalytics && (_debugMode || playerData.AnalyticsEnabled);

    public static string GetClientVersion() => FormatVersion(Versions?.ClientVersion);

    public static string GetMarketingVersion() => FormatVersion(Versions?.MarketingVersion);

    /// <summary>Logs that an external service isn't available, but only once for each service.</summary>
    public void LogUnavailable(AnalyticsAPI api)
    {
        if (_unavailable.Add(api))
            Logger.Log(nameof(AnalyticsManager), $"{api} is not available");
    }

    /// <summary>Sends the player's choice to the backend. The profile is updated with the response.</summary>
    public void TogglePlayerAnalyticsEnabled(bool denyAnalytics, Action<bool> callback)
    {
        if (GSManager.TryGetInstance is not { } backend || KivoPlayerProfile.Current is not { } player)
        {
            callback(false);
            return;
        }
        backend.AddRequest(new GSUpdatePreferences(player, denyAnalytics, OnAnswer));

        void OnAnswer(bool isSuccess)
        {
            if (isSuccess)
                GetService<GameService>()?.OnConsentChanged(IPlayerProfileGameContext.GetAnalyticsPlayerData());
            callback.Alive?.Invoke(isSuccess);
        }
    }

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
        Register(
            new GameService(this),
            new UserService(this),
            new ShopService(this),
            new RaceService(this),
            new DownloadableDataService(this),
            new ErrorDataService(this),
            new KivoUserService(this),
            new KivoMainMenuService(this),
            new KivoOnboardingService(this),
            new KivoShopService(this),
            new KivoMissionService(this),
            new KivoCustoService(this),
            new GPEventDataService(this)
        );
    }

    private void Register(params ReadOnlySpan<IAnalyticsService> services)
    {
        foreach (IAnalyticsService service in services)
        {
            service.Initialize();
            _analyticsServices.Add(service.GetType(), service);
        }
    }

    /// <summary>Adds the letter for devices that are neither phones nor tablets.</summary>
    private static string FormatVersion(string? version) => $"{version ?? "0.0"}w";
}
