/*
 * Defines what AdsManager needs from an ad provider and turns ad outcomes into calls on
 * KivoAdsGameplayManager. AdsManager calls Initialize, then Start, runs Update in its frame loop
 * and ends with Destroy. Update can run before Start, because frames don't wait for the sign-in. A
 * provider raises the _received flags when an outcome arrives, and Update lowers them and informs
 * the game, so an override of Update must call the base method.
 */
using Zorvik.Kivo.Ads;

namespace Ads;

/// <summary>Base class of the ad providers. Players are rewarded in the first <see cref="Update"/> after an ad.</summary>
public abstract class AdsAPI(AdsManager adsManager)
{
    public enum Result
    {
        /// <summary>The ad couldn't be shown, or the provider was stopped during the ad.</summary>
        Failed = 0,

        /// <summary>The player closed the ad before its end.</summary>
        Skipped = 1,
        Finished = 2,

        /// <summary>The player opened the ad's link.</summary>
        Clicked = 3,
    }

    public enum AdType
    {
        Interstitial = 0,
        Rewarded = 1,
        OfferWall = 2,
        UNKNOWN = 3,
    }

    protected static readonly IReadOnlyDictionary<string, AdType> _placementTypes = new Dictionary<string, AdType>
    {
        ["incentiveMainMenu"] = AdType.Rewarded,
        ["incentiveBoostDuelRewards"] = AdType.Rewarded,
        ["incentiveDailyGift"] = AdType.Rewarded,
        ["incentiveSkipChallenge"] = AdType.Rewarded,
        ["interstitialSingleInterstitial"] = AdType.Interstitial,
    };

    protected readonly AdsManager _adsManager = adsManager;
    /// <summary>
    /// Several of these flags can be up at once. A finished video ad, for example, raises both the
    /// finished and the closed flag.
    /// </summary>
    protected bool _receivedAdFailedCallback;
    protected bool _receivedAdSkippedCallback;
    protected bool _receivedAdFinishedCallback;
    protected bool _receivedAdClosedCallback;
    protected bool _receivedAdClickedCallback;

    public virtual void Initialize() { }

    public abstract void Destroy();

    /// <summary>Called once per frame.</summary>
    public virtual void Update()
    {
        // If this is null, the flags below are still lowered, so the outcome is dropped and not
        // kept for a later frame.
        KivoAdsGameplayManager? game = KivoAdsGameplayManager.TryGetInstance;
        if (_receivedAdClickedCallback)
        {
            Log("Received Ad Clicked Callback.");
            game?.OnAdClicked();
        }
        // A click counts as a watched ad. If both flags are up, OnAdWatched still runs once. The
        // clicked flag is lowered only here because this condition needs it.
        if (_receivedAdClickedCallback || _receivedAdFinishedCallback)
        {
            Log("Received Ad Watched Callback.");
            _receivedAdClickedCallback = false;
            _receivedAdFinishedCallback = false;
            game?.OnAdWatched();
        }
        // Comes after the watched step, so the game gets OnAdWatched before OnAdClosed when both
        // flags are up.
        if (_receivedAdClosedCallback)
        {
            Log("Received Ad Closed Callback.");
            _receivedAdClosedCallback = false;
            Close();
        }
        // Skipped and failed ads only close, without OnAdWatched.
        if (!_receivedAdSkippedCallback && !_receivedAdFailedCallback)
            return;
        Log("Received Ad Skipped or Failed Callback.");
        _receivedAdSkippedCallback = false;
        _receivedAdFailedCallback = false;
        Close();

        void Close()
        {
            game?.OnAdClosed();
            game?.RefreshVisibleAdButtons();
        }
    }

    public abstract void Start();
    public abstract void OnPauseChanged(bool isPaused);

    public virtual void OnGameModeStarted(IGameMode gameMode) { }

    public virtual void OnGameModeStopped(IGameMode gameMode) { }

    public virtual void SetAppVolume(float normalizedValue) { }

    public abstract bool CanShowAd(string placementID);
    public abstract bool IsAdLoading(string placementID);
    public abstract void ShowAds(string placementID, Action<Result>? callback);
    public abstract bool IsSupported();
    public abstract bool IsShowingAds();
    public abstract bool IsReady(string zone);

    protected void Log(string text) => Logger.Log(GetType().Name, text);
}
