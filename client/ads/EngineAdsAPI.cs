/*
 * Runs each ad request as a routine that waits until _state is Idle, then marks the provider Busy
 * and hands the placement to the video ad service. The service answers through HandleShowResult,
 * which frees the provider, calls the requester's callback and raises the base class's flags for
 * the next Update. A request that can't be shown takes the same way back with Result.Failed.
 */
using System.Collections;
using Zorvik.Common.Player;
using Zorvik.GameManagement;

namespace Ads;

/// <summary>Shows the game's own video ads, one at a time. Other requests wait.</summary>
public sealed class EngineAdsAPI(AdsManager adsManager) : AdsAPI(adsManager)
{
    public enum State
    {
        Idle = 0,
        Busy = 1,
    }

    private State _state;
    /// <summary>
    /// Belongs to the latest ad that got its turn. Waiting requests keep their callbacks in their
    /// own routines until then.
    /// </summary>
    private Action<Result>? _callback;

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

    private static IVideoAdService? VideoAds => VideoAdScreen.TryGetInstance;

    private static IInitializerGameContext? Initializer => GameManager.TryGetInstance?.GetGameContext<IInitializerGameContext>();

    /// <summary>Initialises the video ads. If the player isn't signed in yet, this happens after the next sign-in attempt.</summary>
    public override void Start()
    {
        StateProp = State.Idle;
        // Without a GameManager there is no sign-in to wait for, so initialisation runs at once.
        if (GameManager.TryGetInstance is null || AdsManager.IsUserReady())
            InitializeEngineAds();
        else if (Initializer is { } initializer)
            initializer.ConnectionHandler += InitializeEngineAds;
    }

    public void InitializeEngineAds()
    {
        // The connection handler stays subscribed until Destroy, so this can run repeatedly. Once
        // the service is initialised, further calls do nothing.
        if (VideoAds is not { } films || films.IsInitialized)
            return;
        Log("Initializing the video ads");
        films.Initialize(_adsManager.Settings?.EngineAdsAndroidAppID ?? "", _adsManager.DebugMode);
    }

    /// <summary>Initialises the video ads. Matches the signature of <see cref="IInitializerGameContext.ConnectionHandler"/>.</summary>
    public void InitializeEngineAds(IPlayerProfile? profile, bool isSigned) => InitializeEngineAds();

    public override void Destroy()
    {
        // Removing a handler that was never added has no effect, so it doesn't matter which branch
        // Start took.
        if (Initializer is { } initializer)
            initializer.ConnectionHandler -= InitializeEngineAds;
        _callback = null;
    }

    public override void OnPauseChanged(bool isPaused) { }

    public override bool CanShowAd(string placementID) => VideoAds?.IsReady(placementID) == true;

    public override bool IsAdLoading(string placementID) => false;

    public override bool IsSupported() => true;

    public override bool IsShowingAds() => _state == State.Busy;

    /// <summary>
    /// Only tells that no ad is running, whatever the zone. CanShowAd asks the service about the
    /// placement.
    /// </summary>
    public override bool IsReady(string zone) => _state == State.Idle;

    public override void ShowAds(string placementID, Action<Result>? callback)
    {
        Log("Ads should show up");
        RoutineManager.Start(ShowAdsOperation(placementID, callback));
    }

    /// <summary>
    /// Expects ShowAdsOperation to have stored the callback and set Busy first.
    /// </summary>
    public void ShowAd(string placementID)
    {
        if (VideoAds is { } films && films.IsReady(placementID))
        {
            Debug($"Show a rewarded video at placement {placementID}");
            films.Show(placementID, HandleShowResult);
            return;
        }
        Logger.LogError(
            nameof(EngineAdsAPI),
            $"No video ad for {placementID}. The service is {(VideoAds is { IsInitialized: true } ? "busy or has no such placement" : "not initialized")}."
        );
        // Without this the state would stay Busy, and waiting requests would never get their turn.
        HandleShowResult(Result.Failed);
    }

    public void HandleShowResult(Result result)
    {
        // Set before the callback runs, so a callback that requests another ad finds the provider
        // idle.
        StateProp = State.Idle;
        Log(
            result switch
            {
                Result.Failed => "The ad failed to be shown.",
                Result.Skipped => "The ad was skipped before reaching the end.",
                _ => "The ad was successfully shown.",
            }
        );
        _callback.Alive?.Invoke(result);
        // The |= keeps a flag that Update hasn't handled yet. A failure followed by a finished ad
        // before the next Update leaves both outcomes raised.
        _receivedAdFailedCallback |= result == Result.Failed;
        _receivedAdSkippedCallback |= result == Result.Skipped;
        if (result == Result.Finished)
        {
            _receivedAdFinishedCallback = true;
            _receivedAdClosedCallback = true;
        }
    }

    private IEnumerator ShowAdsOperation(string placementID, Action<Result>? callback)
    {
        Debug($"ShowAdsOperation placement = {placementID} State = {_state}");
        // Nothing yields between the end of this loop and setting Busy. Of two waiting requests,
        // the first to resume takes the turn and the other keeps waiting.
        while (_state != State.Idle)
            yield return null;
        Debug($"ShowAdsOperation State is {_state} so we can now show the ads");
        _callback = callback;
        StateProp = State.Busy;
        ShowAd(placementID);
    }

    private void Debug(string text)
    {
        if (_adsManager.DebugMode)
            Log(text);
    }
}
