using Zorvik.Common.Ads;
using Zorvik.Common.Player;
using Zorvik.GameManagement;

namespace Ads;

/// <summary>Holds the ad providers. The game uses the ad network if there is one, and otherwise its own video ads.</summary>
public sealed class AdsManager : Singleton<AdsManager>
{
    [Authored]
    internal AdsGlobalSettings? _adMobSettings;

    [Authored]
    internal bool _useEngineAds = true;

    /// <summary>Whether to use the second ad network, which isn't part of this build.</summary>
    [Authored]
    internal bool _useSecondAds;

    /// <summary>Seconds.</summary>
    [Authored]
    internal float _refreshButtonVisualDelay = 5f;

    [Authored]
    internal bool _debugMode;

    [Authored]
    internal bool _simulateProdMode;

    private readonly List<AdsAPI> _adsAPIs = [];
    private bool _isStarted;

    public AdsGlobalSettings? Settings => _adMobSettings.Alive;
    public float RefreshButtonVisualDelay => _refreshButtonVisualDelay;

    /// <summary>Whether debug mode is off on development servers, too.</summary>
    public bool SimulateProdMode
    {
        get => _simulateProdMode;
        set => _simulateProdMode = value;
    }

    public bool DebugMode
    {
        get
        {
            if (GameManager.TryGetInstance?.PlayerProfile is { } player)
                _debugMode = !player.IsOnARealLiveServer && !_simulateProdMode;
            return _debugMode;
        }
    }

    public static AdsAPI? GetDefaultAdsAPI() => TryGetInstance?._adsAPIs.FirstOrDefault();

    public static T? GetAdsAPI<T>()
        where T : AdsAPI
    {
        return TryGetInstance?.GetAvailableAdsAPI<T>();
    }

    public static void InitializeManager() => TryGetInstance?.StartAPIs();

    public static void InitializeManager(IPlayerProfile? profile, bool isSigned) => InitializeManager();

    public static bool IsUserReady() => GameManager.TryGetInstance?.PlayerProfile?.IsSigned() == true;

    /// <summary>
    /// Adds an ad network, which replaces the game's own video ads. Must be called before the first frame, in which the game chooses between the two.
    /// Only builds for devices with an ad network call this.
    /// </summary>
    public void AddNetwork(IMobileAds network)
    {
        var api = new MobileAdsAPI(this, network);
        _adsAPIs.Add(api);
        api.Initialize();
        if (_isStarted)
            api.Start();
    }

    /// <summary>Opens the network's test page for developers. Does nothing without a network.</summary>
    public void OpenMediationTestSuite() => GetAvailableAdsAPI<MobileAdsAPI>()?.OpenMediationTestSuite();

    public void HandleMediationTestSuiteDismissed() => Logger.Log(nameof(AdsManager), "HandleMediationTestSuiteDismissed event received");

    /// <summary>Returns the provider of exactly this type, or null.</summary>
    public T? GetAvailableAdsAPI<T>()
        where T : AdsAPI
    {
        return (T?)_adsAPIs.Find(static api => api.GetType() == typeof(T));
    }

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
        if (_useSecondAds)
            Logger.LogError(nameof(AdsManager), "In order to use the second network's ads the game must be built with it !");
        if (_useEngineAds)
            _adsAPIs.Add(new EngineAdsAPI(this));
        foreach (AdsAPI api in _adsAPIs)
            api.Initialize();
    }

    protected override void OnFirstFrame()
    {
        if (IsUserReady())
            StartAPIs();
        else if (GameManager.TryGetInstance?.GetGameContext<IInitializerGameContext>() is { } initializer)
            initializer.ConnectionHandler += InitializeManager;
    }

    protected override void OnFrame()
    {
        for (int i = 0; i < _adsAPIs.Count; i++)
            _adsAPIs[i].Update();
    }

    protected override void OnAppPause(bool isPaused)
    {
        foreach (AdsAPI api in _adsAPIs)
            api.OnPauseChanged(isPaused);
    }

    protected override void OnDestroy()
    {
        if (GameManager.TryGetInstance?.GetGameContext<IInitializerGameContext>() is { } initializer)
            initializer.ConnectionHandler -= InitializeManager;
        foreach (AdsAPI api in _adsAPIs)
            api.Destroy();
        base.OnDestroy();
    }

    /// <summary>Starts the providers once, because a restart on reconnection would end a running ad.</summary>
    private void StartAPIs()
    {
        if (_isStarted)
            return;
        _isStarted = true;
        foreach (AdsAPI api in _adsAPIs)
            api.Start();
    }
}
