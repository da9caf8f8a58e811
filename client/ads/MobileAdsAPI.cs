using Zorvik.Kivo.Ads;
using Zorvik.Kivo.Player.Ads;

namespace Ads;

/// <summary>
/// Shows adverts of a network, which were fetched before. Wishes for more are collected, and passed on when nothing is on the screen. An advert
/// that can't be fetched or shown ends only itself.
/// </summary>
public sealed class MobileAdsAPI(AdsManager adsManager, IMobileAds network) : AdsAPI(adsManager)
{
    public enum State
    {
        Idle = 0,
        Busy = 1,
    }

    /// <summary>Seconds.</summary>
    private const float TIME_BEFORE_RELOADING = 5f;

    /// <summary>By their places in the game.</summary>
    private readonly OrderedDictionary<string, KivoAdTypeWrapper> _adsWrappers = new()
    {
        ["incentiveDailyGift"] = new KivoAdTypeWrapper(KivoAdType.DailyGift),
        ["incentiveMainMenu"] = new KivoAdTypeWrapper(KivoAdType.MainMenu),
        ["incentiveBoostDuelRewards"] = new KivoAdTypeWrapper(KivoAdType.BoostDuelRewards),
        ["interstitialSingleInterstitial"] = new KivoAdTypeWrapper(KivoAdType.SingleInterstitial),
        ["incentiveSkipChallenge"] = new KivoAdSkipChallengeWrapper(),
    };

    /// <summary>The last wish comes first.</summary>
    private readonly Stack<MobileAdWrapper> _wrappersToLoad = [];

    private State _state;
    private Action<Result>? _callback;
    private KivoAdTypeWrapper? _wrapperOfAdRunning;
    private MobileAdWrapper? _currentAdRunning;
    private bool _isAdClicked, _isInitialized;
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
        network.Initialize(IsTestMode());
        _wrappersToLoad.Clear();
        foreach (KivoAdTypeWrapper wrapper in _adsWrappers.Values) wrapper.Init(this);
        _isInitialized = true;
    }

    public override void Update()
    {
        base.Update();
        if (!_isInitialized) return;
        _cumulatedTime += Clock.FrameTime;
        if (_cumulatedTime < TIME_BEFORE_RELOADING) return;
        _cumulatedTime = 0f;
        if (_state == State.Idle) Flush();
    }

    /// <summary>An advert that is on the screen counts as failed.</summary>
    public override void Destroy()
    {
        _isInitialized = false;
        if (_state == State.Busy)
        {
            _callback.Alive?.Invoke(Result.Failed);
            KivoAdsGameplayManager.TryGetInstance?.OnAdClosed();
        }
        _wrappersToLoad.Clear();
        foreach (KivoAdTypeWrapper wrapper in _adsWrappers.Values) wrapper.Release();
        _callback = null;
    }

    public override void OnPauseChanged(bool isPaused)
    {
    }

    public override void OnGameModeStarted(IGameMode gameMode)
    {
        foreach (KivoAdTypeWrapper wrapper in _adsWrappers.Values) wrapper.OnGameModeStarted(gameMode);
        Flush();
    }

    public override void SetAppVolume(float normalizedValue) => network.SetAppVolume(normalizedValue);
    public override bool IsSupported() => true;
    public override bool IsShowingAds() => _state == State.Busy;
    public override bool IsReady(string zone) => _state == State.Idle;

    public override bool CanShowAd(string placementID)
    {
        if (Find(placementID) is not { } wrapper) return false;
        if (wrapper.CanShowAd()) return true;
        Debug($"Any ads of placement type {wrapper.KivoAdType} were loaded yet. Can't show them.");
        return false;
    }

    public override bool IsAdLoading(string placementID) => Find(placementID)?.IsAdLoading() == true;

    /// <summary>For the pools: it is fetched when there is time for it.</summary>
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
        (_callback, _isAdClicked) = (callback, false);
        AdType kind = _placementTypes.GetValueOrDefault(placementID, AdType.UNKNOWN);
        if (Find(placementID) is not { } wrapper) RaiseAdsFailed("Unhandled ad type, Abort", callback);
        else if (!wrapper.GetFirstLoadedWrapper(out MobileAdWrapper? ad)) RaiseAdsFailed($"Can't find an {kind} wrapper loaded for placement {placementID}. Abort.", callback);
        else
        {
            Debug($"Show a {kind} video at placement {placementID}");
            StateProp = State.Busy;
            (_wrapperOfAdRunning, _currentAdRunning) = (wrapper, ad);
            ad!.Show();
            Flush();
        }
    }

    private KivoAdTypeWrapper? Find(string placementID)
    {
        if (_adsWrappers.TryGetValue(placementID, out KivoAdTypeWrapper? wrapper)) return wrapper;
        Debug($"Unhandled ad type of placement {placementID}. Abort.");
        return null;
    }

    private void Flush()
    {
        while (_wrappersToLoad.TryPop(out MobileAdWrapper? ad)) ad.Load(network, what => OnHappened(ad, what));
    }

    private void OnHappened(MobileAdWrapper ad, MobileAdEvent what)
    {
        Debug($"{what} event received for {ad.AdType}");
        switch (what)
        {
            // Whoever wants one asks again at the next occasion.
            case MobileAdEvent.Loaded or MobileAdEvent.FailedToLoad:
                ad.IsLoading = false;
                break;
            case MobileAdEvent.Opening:
                StateProp = State.Busy;
                break;
            case MobileAdEvent.LeavingApplication:
                (StateProp, _isAdClicked) = (State.Busy, true);
                break;
            case MobileAdEvent.RewardEarned:
                _receivedAdFinishedCallback |= !_isAdClicked;
                End();
                break;
            case MobileAdEvent.Closed:
                Close(ad);
                break;
            case MobileAdEvent.FailedToShow when ReferenceEquals(ad, _currentAdRunning):
                (_wrapperOfAdRunning, _currentAdRunning, _isAdClicked) = (null, null, false);
                StateProp = State.Idle;
                RaiseAdsFailed("", _callback);
                break;
        }
    }

    private void Close(MobileAdWrapper ad)
    {
        KivoAdTypeWrapper? wrapper = _wrapperOfAdRunning;
        (_wrapperOfAdRunning, _currentAdRunning) = (null, null);
        if (wrapper is { NeedReload: true })
        {
            wrapper.LoadAds(1);
            if (ad.Kind != AdType.Interstitial) Flush();
        }
        End();
        _receivedAdClosedCallback = true;
    }

    /// <summary>A click counts as watched.</summary>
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
        if (reason.Length > 0) Debug(reason);
        callback.Alive?.Invoke(Result.Failed);
        // What is on the screen goes on.
        _receivedAdFailedCallback |= _state == State.Idle;
    }

    private void Debug(string text)
    {
        if (_adsManager.DebugMode) Log(text);
    }
}
