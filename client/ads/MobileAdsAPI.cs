using Zorvik.Kivo.Ads;
using Zorvik.Kivo.Player.Ads;

namespace Ads;

/// <summary>Preloads and shows the ads of an ad network.</summary>
public sealed class MobileAdsAPI(AdsManager adsManager, IMobileAds network) : AdsAPI(adsManager)
{
    public enum State
    {
        Idle = 0,
        Busy = 1,
    }

    /// <summary>Seconds.</summary>
    private const float TIME_BEFORE_RELOADING = 5f;

    /// <summary>By placement id.</summary>
    private readonly OrderedDictionary<string, KivoAdTypeWrapper> _adsWrappers = new()
    {
        ["incentiveDailyGift"] = new KivoAdTypeWrapper(KivoAdType.DailyGift),
        ["incentiveMainMenu"] = new KivoAdTypeWrapper(KivoAdType.MainMenu),
        ["incentiveBoostDuelRewards"] = new KivoAdTypeWrapper(KivoAdType.BoostDuelRewards),
        ["interstitialSingleInterstitial"] = new KivoAdTypeWrapper(KivoAdType.SingleInterstitial),
        ["incentiveSkipChallenge"] = new KivoAdSkipChallengeWrapper(),
    };

    /// <summary>The latest request is loaded first.</summary>
    private readonly Stack<MobileAdWrapper> _wrappersToLoad = [];

    private State _state;
    private Action<Result>? _callback;
    private KivoAdTypeWrapper? _wrapperOfAdRunning;
    private MobileAdWrapper? _currentAdRunning;
    private bool _isAdClicked;
    private bool _isInitialized;
    private float _cumulatedTime;

    public State StateProp
    {
        get => _state;
        private set
        {
            _state = value;
            Debug($"Set _state = {value}");
        }
    }

    public Action<Result>? Callback => _callback;

    public bool IsTestMode() => _adsManager.DebugMode;

    public override void Start()
    {
        Debug("Initializing mobile ads");
        network.Initialize(IsTestMode(), LogNetworks);
        network.Configuration = new MobileAdsConfiguration();
        if (network.Configuration is { } configuration)
            LogConfiguration(configuration);
        _wrappersToLoad.Clear();
        foreach (KivoAdTypeWrapper wrapper in _adsWrappers.Values)
            Prepare(wrapper);
        _isInitialized = true;
    }

    public override void Update()
    {
        base.Update();
        if (!_isInitialized)
            return;
        _cumulatedTime += Clock.FrameTime;
        if (_cumulatedTime < TIME_BEFORE_RELOADING)
            return;
        _cumulatedTime = 0f;
        if (_state == State.Idle)
            CreateAndLoadAds();
    }

    /// <summary>Stops using the network. An ad that is still on the screen is reported as failed.</summary>
    public override void Destroy()
    {
        _isInitialized = false;
        if (_state == State.Busy)
        {
            _callback.Alive?.Invoke(Result.Failed);
            KivoAdsGameplayManager.TryGetInstance?.OnAdClosed();
        }
        EmptyAdsStructure();
        _callback = null;
    }

    private void EmptyAdsStructure()
    {
        _wrappersToLoad.Clear();
        foreach (KivoAdTypeWrapper wrapper in _adsWrappers.Values)
            wrapper.Release();
    }

    public override void OnPauseChanged(bool isPaused) { }

    public override void OnGameModeStarted(IGameMode gameMode)
    {
        foreach (KivoAdTypeWrapper wrapper in _adsWrappers.Values)
            wrapper.OnGameModeStarted(gameMode);
        CreateAndLoadAds();
    }

    public void OpenMediationTestSuite() => network.OpenTestSuite(_adsManager.HandleMediationTestSuiteDismissed);

    public override void SetAppVolume(float normalizedValue) => network.SetAppVolume(normalizedValue);

    public override bool IsSupported() => true;

    public override bool IsShowingAds() => _state == State.Busy;

    public override bool IsReady(string zone) => _state == State.Idle;

    public override bool CanShowAd(string placementID)
    {
        if (Find(placementID) is not { } wrapper)
            return false;
        if (wrapper.CanShowAd())
            return true;
        Debug($"Any ads of placement type {wrapper.KivoAdType} were loaded yet. Can't show them.");
        return false;
    }

    public override bool IsAdLoading(string placementID) => Find(placementID)?.IsAdLoading() == true;

    /// <summary>Queues an ad for loading.</summary>
    public void AddWrapperForLoading(MobileAdWrapper ad)
    {
        ad.IsLoading = true;
        _wrappersToLoad.Push(ad);
    }

    public override void ShowAds(string placementID, Action<Result>? callback)
    {
        if (_state == State.Busy)
        {
            RaiseAdsFailed("Ads Manager does not have instance or an ads is currently being showned. Abort.", callback);
            return;
        }
        Debug("Ads should show up");
        _callback = callback;
        _isAdClicked = false;
        AdType kind = _placementTypes.GetValueOrDefault(placementID, AdType.UNKNOWN);
        if (Find(placementID) is not { } wrapper)
            RaiseAdsFailed("Unhandled ad type, Abort", callback);
        else if (!wrapper.GetFirstLoadedWrapper(out MobileAdWrapper? ad))
            RaiseAdsFailed($"Can't find an {kind} wrapper loaded for placement {placementID}. Abort.", callback);
        else
        {
            Debug($"Show a {kind} video at placement {placementID}");
            StateProp = State.Busy;
            _wrapperOfAdRunning = wrapper;
            _currentAdRunning = ad;
            ad!.Show();
            CreateAndLoadAds();
        }
    }

    private KivoAdTypeWrapper? Find(string placementID)
    {
        if (_adsWrappers.TryGetValue(placementID, out KivoAdTypeWrapper? wrapper))
            return wrapper;
        Debug($"Unhandled ad type of placement {placementID}. Abort.");
        return null;
    }

    private void CreateAndLoadAds()
    {
        while (_wrappersToLoad.TryPop(out MobileAdWrapper? ad))
            ad.Load(network, (what, detail) => OnAdEvent(ad, what, detail));
    }

    private void Prepare(KivoAdTypeWrapper wrapper)
    {
        wrapper.Init(this);
        wrapper.CreateAds();
    }

    private void LogNetworks(IReadOnlyList<MobileAdsNetwork> networks)
    {
        Log("Ads APi Initialized:");
        foreach (MobileAdsNetwork behind in networks)
            Logger.Log(behind.Name, $"State: {behind.State}, Description: {behind.Description}, Latency: {behind.Latency}");
    }

    private void LogConfiguration(MobileAdsConfiguration configuration)
    {
        Log($"{nameof(configuration.MaxAdContentRating)}: {configuration.MaxAdContentRating}");
        if (configuration.IsForChildren is { } isForChildren)
            Log($"{nameof(configuration.IsForChildren)}: {isForChildren}");
        if (configuration.IsForUnderAge is { } isForUnderAge)
            Log($"{nameof(configuration.IsForUnderAge)}: {isForUnderAge}");
        foreach (string device in configuration.TestDevices)
            Log($"Test device: {device}");
    }

    private void OnAdEvent(MobileAdWrapper ad, MobileAdEvent what, string detail)
    {
        switch (what)
        {
            case MobileAdEvent.Loaded:
                _adsWrappers.Values.First(wrapper => wrapper.KivoAdType == ad.AdType).HandleAdLoaded(ad);
                break;
            case MobileAdEvent.FailedToLoad:
                HandleOnAdFailedToLoad(ad, detail);
                break;
            case MobileAdEvent.Opening:
                HandleOnAdOpened();
                break;
            case MobileAdEvent.LeavingApplication:
                HandleOnAdLeavingApplication();
                break;
            case MobileAdEvent.RewardEarned:
                HandleUserEarnedReward(detail);
                break;
            case MobileAdEvent.Closed:
                HandleOnAdClosed(ad);
                break;
            case MobileAdEvent.FailedToShow:
                HandleRewardedAdFailedToShow(ad, detail);
                break;
            case MobileAdEvent.Paid:
                Debug($"HandleOnPaidEvent event received with params: {detail}");
                break;
        }
    }

    /// <summary>Marks the ad as no longer loading, so that <see cref="KivoAdTypeWrapper.LoadAds"/> can queue it again.</summary>
    private void HandleOnAdFailedToLoad(MobileAdWrapper ad, string message)
    {
        Debug(
            ad.Kind == AdType.Interstitial
                ? $"HandleFailedToReceiveAd event received with message: {message}"
                : $"HandleRewardedAdFailedToLoad event received with message: {message}"
        );
        ad.IsLoading = false;
    }

    private void HandleOnAdOpened()
    {
        Debug("HandleAdOpened event received");
        StateProp = State.Busy;
    }

    private void HandleOnAdLeavingApplication()
    {
        Debug("HandleAdLeavingApplication event received");
        StateProp = State.Busy;
        _isAdClicked = true;
    }

    private void HandleUserEarnedReward(string reward)
    {
        Debug($"HandleRewardedAdRewarded event received for {reward}");
        _receivedAdFinishedCallback |= !_isAdClicked;
        End();
    }

    private void HandleRewardedAdFailedToShow(MobileAdWrapper ad, string message)
    {
        Debug($"HandleRewardedAdFailedToShow event received with message: {message}");
        if (!ReferenceEquals(ad, _currentAdRunning))
            return;
        _wrapperOfAdRunning = null;
        _currentAdRunning = null;
        _isAdClicked = false;
        StateProp = State.Idle;
        RaiseAdsFailed("", _callback);
    }

    private void HandleOnAdClosed(MobileAdWrapper ad)
    {
        Debug("HandleAdClosed event received, preload next rewarded Ad");
        KivoAdTypeWrapper? wrapper = _wrapperOfAdRunning;
        _wrapperOfAdRunning = null;
        _currentAdRunning = null;
        if (wrapper is { NeedReload: true })
        {
            wrapper.LoadAds(1);
            if (ad.Kind != AdType.Interstitial)
                CreateAndLoadAds();
        }
        End();
        _receivedAdClosedCallback = true;
    }

    /// <summary>Ends the ad and reports its result. Players who have opened the ad's link are rewarded as if they had watched the ad.</summary>
    private void End()
    {
        StateProp = State.Idle;
        _receivedAdClickedCallback |= _isAdClicked;
        Result result = _isAdClicked ? Result.Clicked : Result.Finished;
        _isAdClicked = false;
        _callback.Alive?.Invoke(result);
    }

    private void RaiseAdsFailed(string reason, Action<Result>? callback)
    {
        if (reason.Length > 0)
            Debug(reason);
        callback.Alive?.Invoke(Result.Failed);
        // Don't set the flag while another ad is on the screen. The next update would report that ad as closed.
        _receivedAdFailedCallback |= _state == State.Idle;
    }

    private void Debug(string text)
    {
        if (_adsManager.DebugMode)
            Log(text);
    }
}
