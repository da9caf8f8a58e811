using Zorvik.GameManagement;
using Zorvik.Kivo.Analytics;
using Zorvik.Kivo.Player;
using Zorvik.Network;

namespace Analytics;

/// <summary>Where the game finds the services that it tells how it is played, and the switches that decide whether they pass it on.</summary>
public sealed class AnalyticsManager : Singleton<AnalyticsManager>
{
    /// <summary>The devices for which the outside services are set up.</summary>
    public enum AnalyticsTarget
    {
        AppleTVServer = 0,
        MobileServer = 1,
    }

    /// <summary>How the date of the last visit is written, in universal time and no particular culture.</summary>
    public const string DateFormat = "dd-MM-yyyy HH:mm:ss.fff";

    /// <summary>Among the player's own files.</summary>
    public const string LogFolder = "Statistics";

    [Authored] internal AnalyticsTarget _target = AnalyticsTarget.MobileServer;

    /// <summary>For developers: all that happens stands in the log, and nobody asks the player.</summary>
    [Authored] internal bool _debugMode;
    [Authored] internal bool _enableAnalytics = true;
    [Authored] internal bool _resetSessionOnNewVersion;
    [Authored] internal bool _forceDevelopmentServer;

    /// <summary>For developers: an event for which an outside service has no word is an error.</summary>
    [Authored] internal bool _useNotImplementedException;

    private readonly Dictionary<Type, IAnalyticsService> _analyticsServices = [];
    private readonly HashSet<AnalyticsAPI> _unavailable = [];

    // The outside services.
    public IProductAnalytics ProductAnalytics { get; set; } = new LocalAnalyticsLog(Path.Combine(Device.PersistentFolder, LogFolder));
    public IAttribution Attribution { get; set; } = new NoAttribution();

    /// <summary>None, unless somebody brings one.</summary>
    public IAppAnalytics? AppAnalytics { get; set; }

    /// <inheritdoc cref="AppAnalytics"/>
    public ISocialAppEvents? SocialAppEvents { get; set; }

    public bool EnableAnalytics => _enableAnalytics;
    public bool IsAnalyticsEnabled => _enableAnalytics;
    public bool DebugMode => _debugMode;
    public bool ResetSessionOnNewVersion => _resetSessionOnNewVersion;
    public bool UseNotImplementedException => _useNotImplementedException;
    public bool ForceDevelopmentServer { get => _forceDevelopmentServer; set => _forceDevelopmentServer = value; }

    /// <summary>What developers do is kept apart from what players do.</summary>
    public bool UseDeveloppementServer => _forceDevelopmentServer || !(INetworkManager.HasInstance && INetworkManager.Instance.IsRealLive);

    /// <summary>Cheaper than a whole description of the player, for what happens often.</summary>
    public bool IsPlayerTracked => _enableAnalytics && (_debugMode || GameManager.TryGetInstance?.PlayerProfile is { AnalyticsEnabled: true });

    // The player's visits to the game, in seconds. The service that counts them fills this.

    /// <summary>Number of visits, this one included.</summary>
    public int SessionCount { get; set; }

    /// <summary>Length of all visits before this one.</summary>
    public float SessionTotalTime { get; set; }

    /// <summary>Since the program started.</summary>
    public float SessionStartTime { get; set; }
    public float CurrentSessionTotalTime => SessionTotalTime + ZorvikTime.RealtimeSinceStartup - SessionStartTime;
    public TimeSpan TimeSinceLastSession { get; set; }

    /// <summary>Empty where nobody knows how the player came to the game.</summary>
    public string AcquisitionChannel { get; set; } = "";

    private static ServerSettings? Versions => GameManager.TryGetInstance?.GetGameContext<IServerInfoGameContext>()?.ServerSettings;

    public AnalyticsTarget GetTarget() => _target;

    /// <summary>The service of exactly this type.</summary>
    public T? GetService<T>() where T : IAnalyticsService => (T?)_analyticsServices.GetValueOrDefault(typeof(T));

    /// <summary>Whether anybody may be told of this player.</summary>
    public bool AreAnalyticsEnabled(PlayerData playerData) => _enableAnalytics && (_debugMode || playerData.AnalyticsEnabled);

    public static string GetClientVersion() => FormatVersion(Versions?.ClientVersion);
    public static string GetMarketingVersion() => FormatVersion(Versions?.MarketingVersion);

    /// <summary>Once is enough: it doesn't change while the game runs.</summary>
    public void LogUnavailable(AnalyticsAPI api)
    {
        if (_unavailable.Add(api)) Logger.Log(nameof(AnalyticsManager), $"{api} is not available");
    }

    /// <summary>Asks the services to remember it. The profile follows their answer.</summary>
    public void TogglePlayerAnalyticsEnabled(bool denyAnalytics, Action<bool> callback)
    {
        if (GSManager.TryGetInstance is not { } backend || KivoPlayerProfile.Current is not { } player)
        {
            callback(false);
            return;
        }
        backend.AddRequest(new GSUpdatePreferences(player, denyAnalytics, isSuccess =>
        {
            if (isSuccess) GetService<GameService>()?.OnConsentChanged(IPlayerProfileGameContext.GetAnalyticsPlayerData());
            callback.Alive?.Invoke(isSuccess);
        }));
    }

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
        Register(new GameService(this), new UserService(this), new ShopService(this), new RaceService(this), new DownloadableDataService(this), new ErrorDataService(this),
            new KivoUserService(this), new KivoMainMenuService(this), new KivoOnboardingService(this), new KivoShopService(this), new KivoMissionService(this),
            new KivoCustoService(this), new GPEventDataService(this));
    }

    private void Register(params ReadOnlySpan<IAnalyticsService> services)
    {
        foreach (IAnalyticsService service in services)
        {
            service.Initialize();
            _analyticsServices.Add(service.GetType(), service);
        }
    }

    /// <summary>With the letter of everything that is neither a phone nor a tablet.</summary>
    private static string FormatVersion(string? version) => $"{version ?? "0.0"}w";
}
