using Ads;
using Analytics;
using Zorvik.GameManagement;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Player.Ads;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.Tutorial;
using Zorvik.Network;
using Zorvik.UI;

namespace Zorvik.Kivo.Ads;

/// <summary>Offers and shows ads, and requests their rewards from the backend.</summary>
public sealed partial class KivoAdsGameplayManager : Singleton<KivoAdsGameplayManager>
{
    /// <summary>State of a button that offers an ad.</summary>
    public enum State
    {
        Ready = 0,

        /// <summary>The player can't watch another ad yet.</summary>
        Unavailable = 1,
        Loading = 2,
        Hidden = 3,
    }

    /// <param name="PlacementID">The id for ad providers and analytics.</param>
    /// <param name="AttributionEventToken">The ad's token at the attribution service. The game doesn't send it.</param>
    public readonly record struct AdIds(string PlacementID, string AttributionEventToken);

    private const string LogTag = nameof(KivoAdsGameplayManager);

    /// <summary>Seconds after which the player may continue even if the backend hasn't responded.</summary>
    private const float MaxWaitSeconds = 10f;
    private const float SecondsBetweenWarnings = 5f;

    private static readonly Dictionary<KivoAdType, AdIds> _adIds = new()
    {
        [KivoAdType.MainMenu] = new("incentiveMainMenu", AttributionTokens.Ads.MAIN_MENU),
        [KivoAdType.BoostDuelRewards] = new("incentiveBoostDuelRewards", AttributionTokens.Ads.BOOST_DUEL_REWARDS),
        [KivoAdType.DailyGift] = new("incentiveDailyGift", AttributionTokens.Ads.DAILY_GIFT),
        [KivoAdType.SkipChallenge] = new("incentiveSkipChallenge", AttributionTokens.Ads.SKIP_CHALLENGE),
        [KivoAdType.SingleInterstitial] = new("interstitialSingleInterstitial", AttributionTokens.Ads.SINGLE_INTERSTITIAL),
    };

    private static readonly KivoAdType[] _adTypes = Enum.GetValues<KivoAdType>();
    private readonly Dictionary<KivoAdType, int> _adTypesVisible = [];
    private readonly Dictionary<KivoAdType, State> _lastStates = [];
    private AdsAPI? _adsAPI;
    private int _visibleAdsCount;
    private KivoAdType _calledAdType;
    private bool _isWaitingForAdDisplay;
    private bool _isWaitingForAdRequest;
    private int[]? _droppedPartsDescriptionsUIDs;
    private float _refreshTimer;
    private Listeners<Action<KivoAdType, State, KivoAdData>> _onAdStateUpdate;

    public event Action<KivoAdType, State, KivoAdData> OnAdStateUpdate
    {
        add => _onAdStateUpdate.Add(value);
        remove => _onAdStateUpdate.Remove(value);
    }

    public static Dictionary<KivoAdType, AdIds> AdIDs => new(_adIds);

    /// <summary>Catalog IDs of the car parts in the last reward. Null or empty if there were none.</summary>
    public int[]? DroppedPartsDescriptionsUIDs => _droppedPartsDescriptionsUIDs;

    /// <summary>Whether an ad is on the screen or its reward is pending.</summary>
    public bool IsBusy => _isWaitingForAdDisplay || _isWaitingForAdRequest;

    // Buttons are registered while they are visible.

    public void RegisterButtonType(KivoAdType adType)
    {
        _visibleAdsCount++;
        _adTypesVisible[adType] = _adTypesVisible.GetValueOrDefault(adType) + 1;
        UpdateButtonState(adType);
    }

    public void UnregisterButtonType(KivoAdType adType)
    {
        if (!_adTypesVisible.TryGetValue(adType, out int count))
        {
            Logger.LogWarning(LogTag, "This shouldn't happen: add button type wasn't registered.");
            return;
        }
        _visibleAdsCount--;
        _adTypesVisible[adType] = count - 1;
        if (count < 1)
            Logger.LogWarning(LogTag, "This shouldn't happen: more unregister than register calls.");
    }

    public void RefreshVisibleAdButtons()
    {
        // Don't iterate over `_adTypesVisible`, because handlers may register other buttons in it.
        foreach (KivoAdType adType in _adTypes)
            if (_adTypesVisible.ContainsKey(adType))
                UpdateButtonState(adType);
    }

    /// <summary>Updates all buttons that offer ads of this type.</summary>
    public void UpdateButtonState(KivoAdType adType)
    {
        if (KivoPlayerProfile.Current?.AdsProfile.GetAdData(adType) is not { } data)
            return;
        State state = GetButtonStateBasedOnAdType(adType, data);
        if (!_lastStates.TryGetValue(adType, out State last) || last != state)
        {
            _lastStates[adType] = state;
            Logger.Log(LogTag, $"Ad type {adType} : {state}");
        }
        _onAdStateUpdate.Alive?.Invoke(adType, state, data);
    }

    public State GetButtonStateBasedOnAdType(KivoAdType adType, KivoAdData data)
    {
        if (TutorialManager.HasInstance && TutorialManager.IsPlayerInTutorialLeague())
            return State.Hidden;
        // The rewards of a duel can only be boosted while its session exists.
        if (adType == KivoAdType.BoostDuelRewards && GSRTManager.TryGetInstance is not { RTSessionInfo: not null })
            return State.Hidden;
        if (!data.IsAvailable())
            return State.Unavailable;
        if (CanDisplayAd(adType))
            return State.Ready;
        return IsAdLoading(adType) ? State.Loading : State.Hidden;
    }

    public bool CanDisplayAd(KivoAdType adType) => Query(adType, static (api, placement) => api.CanShowAd(placement));

    public bool IsAdLoading(KivoAdType adType) => Query(adType, static (api, placement) => api.IsAdLoading(placement));

    /// <param name="button">The button that was pressed. Unused.</param>
    public void DisplayAd(KivoAdType adType, Component? button)
    {
        if (_adsAPI is null)
        {
            Logger.LogError(LogTag, "AdsAPI has not been initialized");
            return;
        }
        // Don't mute the game if this call won't show an ad.
        if (IsBusy || !CanDisplayAd(adType))
            return;
        AudioMixerManager.TryGetInstance?.DisableAllAudio();
        _isWaitingForAdDisplay = true;
        _calledAdType = adType;
        _adsAPI.ShowAds(_adIds[adType].PlacementID, _ => _isWaitingForAdDisplay = false);
    }

    // The ad provider calls OnAdClicked, OnAdWatched and OnAdClosed.

    public void OnAdClicked()
    {
        if (AnalyticsManager.TryGetInstance?.GetService<UserService>() is { } service)
        {
            service.ClickedAd(
                IPlayerProfileGameContext.GetAnalyticsPlayerData(),
                new AnalyticsWatchVideoAdParameters(_adIds[_calledAdType].PlacementID)
            );
        }
    }

    public void OnAdWatched()
    {
        KivoAdType adType = _calledAdType;
        Logger.Log(LogTag, $"Ending of Ad type {adType} detected.");
        if (adType != KivoAdType.SingleInterstitial && KivoPlayerProfile.Current is { } player && GSManager.TryGetInstance is { } backend)
        {
            _isWaitingForAdRequest = true;
            WalletProfile.EnableSetKivoTicketsFromServer(false);
            backend.AddRequest(new GSAdWatchedRequest(adType, player, (isPaid, parts) => OnAdRequestResponse(adType, isPaid, parts)));
            WaitForPayment(adType, backend);
        }
        if (AnalyticsManager.TryGetInstance?.GetService<UserService>() is { } service)
        {
            service.WatchVideoAd(
                IPlayerProfileGameContext.GetAnalyticsPlayerData(),
                new AnalyticsWatchVideoAdParameters(_adIds[adType].PlacementID),
                _adIds[adType].AttributionEventToken
            );
        }
    }

    /// <summary>Called when an ad was closed, and also when it couldn't be shown.</summary>
    public void OnAdClosed()
    {
        _isWaitingForAdDisplay = false;
        AudioMixerManager.TryGetInstance?.EnableBackAllAudio();
        WalletProfile.EnableSetKivoTicketsFromServer(true);
        KivoPlayerProfile.Current?.WalletProfile.RestoreLatestCurrenciesServerValues(triggerWalletChangedEvent: true);
    }

    /// <param name="adType">The ad whose reward was granted or refused.</param>
    public void OnAdRequestResponse(KivoAdType adType, bool success, int[]? droppedParts)
    {
        Logger.Log(LogTag, $"OnAdRequestResponse of Ad type {adType} detected. Request response : {success}");
        _isWaitingForAdRequest = false;
        if (success)
        {
            _droppedPartsDescriptionsUIDs = droppedParts;
            KivoPlayerProfile.Current?.AdsProfile.GetAdData(adType)?.TriggerAdCompletedEvent();
        }
        RefreshVisibleAdButtons();
    }

    public void OnMixerVolumeChanged(AudioMixerManager.AudioMixerType mixer, float normalizedVolume)
    {
        if (mixer == AudioMixerManager.AudioMixerType.Music)
            _adsAPI?.SetAppVolume(normalizedVolume);
    }

    public void OnOnboardingTutorialFinished()
    {
        if (TutorialManager.TryGetInstance is { } lessons)
            lessons.OnBoardingTutorialFinishedEvent -= OnOnboardingTutorialFinished;
        RefreshVisibleAdButtons();
    }

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
    }

    protected override void OnFirstFrame()
    {
        _adsAPI = AdsManager.GetAdsAPI<MobileAdsAPI>() ?? AdsManager.GetDefaultAdsAPI();
        if (GameManager.TryGetInstance is { } game)
        {
            game.GameModeStarted += OnGameModeStarted;
            game.GameModeStopped += OnGameModeStopped;
        }
        if (TutorialManager.TryGetInstance is { } lessons)
            lessons.OnBoardingTutorialFinishedEvent += OnOnboardingTutorialFinished;
    }

    protected override void OnFrame()
    {
        if (_visibleAdsCount < 1)
            return;
        _refreshTimer += Clock.FrameTime;
        if (AdsManager.TryGetInstance is not { } ads || _refreshTimer <= ads.RefreshButtonVisualDelay)
            return;
        _refreshTimer = 0f;
        RefreshVisibleAdButtons();
    }

    protected override void OnDestroy()
    {
        // Restore the sound if the game ends during an ad.
        if (_isWaitingForAdDisplay)
            OnAdClosed();
        if (GameManager.TryGetInstance is { } game)
        {
            game.GameModeStarted -= OnGameModeStarted;
            game.GameModeStopped -= OnGameModeStopped;
        }
        if (TutorialManager.TryGetInstance is { } lessons)
            lessons.OnBoardingTutorialFinishedEvent -= OnOnboardingTutorialFinished;
        _adsAPI = null;
        _raceMode = null;
        base.OnDestroy();
    }

    /// <summary>
    /// Blocks input while the reward is being requested. Stops if the connection is lost, so that the player can close the error dialog.
    /// </summary>
    private void WaitForPayment(KivoAdType adType, GSManager backend)
    {
        float end = Clock.RealTime + MaxWaitSeconds;
        WaitingIndicator.TryGetInstance?.DisplayWaiting(
            RoutineTools.CustomWhile(
                () => _isWaitingForAdRequest && backend.IsConnected && Clock.RealTime < end,
                LogTag,
                $"Waiting for ad request of type {adType} to be over...",
                SecondsBetweenWarnings
            ),
            MaxWaitSeconds + 1f,
            blockRaycasts: true
        );
    }

    private bool Query(KivoAdType adType, Func<AdsAPI, string, bool> question)
    {
        if (_adsAPI is null)
            Logger.LogWarning(LogTag, "AdsAPI has not been initialized");
        else if (_adIds.TryGetValue(adType, out AdIds ids))
            return question(_adsAPI, ids.PlacementID);
        else
            Logger.Log(LogTag, $"Placement not found for ad type: {adType}");
        return false;
    }
}
