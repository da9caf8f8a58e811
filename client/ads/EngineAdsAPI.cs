using System.Collections;

namespace Ads;

/// <summary>Asks the game's own films. One that is asked for while another runs waits for its turn.</summary>
public sealed class EngineAdsAPI(AdsManager adsManager) : AdsAPI(adsManager)
{
    public enum State
    {
        Idle = 0,
        Busy = 1,
    }

    private State _state;
    private Action<Result>? _callback;

    public State StateProp
    {
        get => _state;
        private set
        {
            _state = value;
            if (_adsManager.DebugMode) Log($"Set _state = {value}");
        }
    }

    public Action<Result>? Callback => _callback;

    private static IFilmService? Films => FilmScreen.TryGetInstance;

    public override void Start() => StateProp = State.Idle;

    public override void Destroy() => _callback = null;

    public override void OnPauseChanged(bool isPaused)
    {
    }

    public override bool CanShowAd(string placementID) => Films?.IsReady(placementID) == true;
    public override bool IsAdLoading(string placementID) => false;
    public override bool IsSupported() => true;
    public override bool IsShowingAds() => _state == State.Busy;
    public override bool IsReady(string zone) => _state == State.Idle;

    public override void ShowAds(string placementID, Action<Result>? callback)
    {
        Log("Ads should show up");
        RoutineManager.Start(ShowAdsOperation(placementID, callback));
    }

    public void ShowAd(string placementID)
    {
        if (Films is { } films && films.IsReady(placementID)) films.Show(placementID, HandleShowResult);
        else
        {
            Logger.LogWarning(nameof(EngineAdsAPI), $"There is no film for {placementID}");
            HandleShowResult(Result.Failed);
        }
    }

    public void HandleShowResult(Result result)
    {
        StateProp = State.Idle;
        Log(result switch
        {
            Result.Failed => "The ad failed to be shown.",
            Result.Skipped => "The ad was skipped before reaching the end.",
            _ => "The ad was successfully shown.",
        });
        _callback.Alive?.Invoke(result);
        _receivedAdFailedCallback |= result == Result.Failed;
        _receivedAdSkippedCallback |= result == Result.Skipped;
        if (result == Result.Finished) _receivedAdFinishedCallback = _receivedAdClosedCallback = true;
    }

    private IEnumerator ShowAdsOperation(string placementID, Action<Result>? callback)
    {
        while (_state != State.Idle) yield return null;
        _callback = callback;
        StateProp = State.Busy;
        ShowAd(placementID);
    }
}
