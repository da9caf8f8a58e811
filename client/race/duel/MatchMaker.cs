using System.Collections;
using Zorvik.GameManagement;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Player;
using Zorvik.Network;
using static Zorvik.Network.NetworkError;

namespace Zorvik.Kivo.Multiplayer;

public enum MatchMakerStatus
{
    Innactive = 0,
    Searching = 1,
    Found = 2,
    TimeOut = 3,
    Cancelling = 4,
    Error = 5,
    Count = 6,
}

/// <summary>Searches for an opponent, and raises events about the progress for the screens.</summary>
public sealed class MatchMaker : Singleton<MatchMaker>
{
    private Routine? _timeoutRoutine;
    private DateTime _matchmakingStartDate;
    private DateTime _matchmakingCompleteDate;
    private Listeners<Action> _opponentSearchStart;
    private Listeners<Action> _opponentFound;
    private Listeners<Action> _extendSearch;
    private Listeners<Action> _opponentSearchTimeout;
    private Listeners<Action> _opponentSearchError;
    private Listeners<Action> _cancelSuccess;
    private Listeners<Action> _cancelFailed;
    private Listeners<Action<float>> _searchDurationUpdated;

    public event Action OpponentSearchStart
    {
        add => _opponentSearchStart.Add(value);
        remove => _opponentSearchStart.Remove(value);
    }

    /// <summary>Raised when the backend has started to search, with the seconds after which the search times out.</summary>
    public event Action<float> SearchDurationUpdated
    {
        add => _searchDurationUpdated.Add(value);
        remove => _searchDurationUpdated.Remove(value);
    }

    /// <summary>Raised when the opponent's profile and the race are known.</summary>
    public event Action OpponentFound
    {
        add => _opponentFound.Add(value);
        remove => _opponentFound.Remove(value);
    }

    public event Action ExtendSearch
    {
        add => _extendSearch.Add(value);
        remove => _extendSearch.Remove(value);
    }

    public event Action OpponentSearchTimeout
    {
        add => _opponentSearchTimeout.Add(value);
        remove => _opponentSearchTimeout.Remove(value);
    }

    public event Action OpponentSearchError
    {
        add => _opponentSearchError.Add(value);
        remove => _opponentSearchError.Remove(value);
    }

    /// <summary>Raised when the search has been cancelled, or couldn't be started.</summary>
    public event Action CancelSuccess
    {
        add => _cancelSuccess.Add(value);
        remove => _cancelSuccess.Remove(value);
    }

    public event Action CancelFailed
    {
        add => _cancelFailed.Add(value);
        remove => _cancelFailed.Remove(value);
    }

    public MatchMakerStatus Status { get; internal set; } = MatchMakerStatus.Count;

    /// <summary>The opponent that was found last; null until the first one is found.</summary>
    public KivoPublicPlayerProfile? OpponentProfile { get; internal set; }

    /// <summary>The race that the server has chosen; -1 until a match is found.</summary>
    public int RaceUID { get; private set; } = -1;

    public int MatchmakingDurationMS => (int)(_matchmakingCompleteDate - _matchmakingStartDate).TotalMilliseconds;

    public static void Log(string text) => Engine.Log.Info("[Matchmaker] " + text);

    public void SearchOpponent() => Search(isolationCode: null, onBoardingRaceIndex: -1);

    /// <summary>Starts the search for a duel of the tutorial.</summary>
    /// <param name="isolationCode">
    /// Only players with the same code are matched. In the tutorial, each player has their own code and races against an AI driver.
    /// </param>
    public void SearchOpponentOnBoarding(string isolationCode, int onBoardingRaceIndex) => Search(isolationCode, onBoardingRaceIndex);

    public void CancelOpponentSearch()
    {
        Status = MatchMakerStatus.Cancelling;
        GSRTManager.Instance.StopMatchmaking(OnSearchCancelled);
    }

    public void MatchMakingTimeout()
    {
        GSRTManager.Instance.Disconnect(nameof(MatchMaker) + " - MatchMakingTimeout()", triggerError: false);
        GameManager.TryGetInstance?.GetGameContext<IErrorGameContext>()?.RaiseError(NetworkErrorType.MatchmakingError, replaceIfAny: false);
    }

    public bool IsCancellable() => Status is MatchMakerStatus.Innactive or MatchMakerStatus.Searching;

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
        Status = MatchMakerStatus.Innactive;
    }

    protected override void OnFirstFrame()
    {
        if (GameManager.TryGetInstance is not { } game)
            Logger.LogError(nameof(MatchMaker), "No GameManager found.");
        else if (game.GetGameContext<IErrorGameContext>() is not { } errors)
            Logger.LogError(nameof(MatchMaker), "No IErrorGameContext found.");
        else
            errors.ErrorEvent += OnNetworkError;
    }

    protected override void OnDestroy()
    {
        if (GameManager.TryGetInstance?.GetGameContext<IErrorGameContext>() is { } errors)
            errors.ErrorEvent -= OnNetworkError;
        base.OnDestroy();
    }

    private void Search(string? isolationCode, int onBoardingRaceIndex)
    {
        // The timeout of the previous search may still be running.
        _timeoutRoutine?.Stop();
        Status = MatchMakerStatus.Searching;
        _matchmakingStartDate = _matchmakingCompleteDate = ZorvikTime.UtcNow;
        Utils.InvokeEach(_opponentSearchStart.Alive, static handler => handler());
        GSRTManager.Instance.StartMatchmaking(OnSearchStarted, OnMatchLoaded, isolationCode, onBoardingRaceIndex);
    }

    private void OnSearchStarted(bool isSuccess, float[]? periods)
    {
        if (!isSuccess)
        {
            Status = MatchMakerStatus.Error;
            _cancelSuccess.Alive?.Invoke();
            return;
        }
        // The match may have arrived before this response.
        if (Status != MatchMakerStatus.Searching)
            return;
        _matchmakingStartDate = ZorvikTime.UtcNow;
        int loadTime = DatabaseManager
            .TryGetInstance?.GetCatalog<KivoGameSettingsCatalog>()
            ?.Description?.KivoDuelSettings.SendLoadTimeAllowedMS
            ?? 0;
        float timeout = Math.Max(0f, periods!.Max()) + loadTime / 1000f * 2f;
        _timeoutRoutine?.Stop();
        _timeoutRoutine = StartRoutine(WaitForTimeout(timeout));
        _searchDurationUpdated.Alive?.Invoke(timeout);
    }

    private IEnumerator WaitForTimeout(float duration)
    {
        for (float timer = 0f; timer < duration; timer += Clock.FrameTime)
            yield return null;
        Status = MatchMakerStatus.TimeOut;
        _opponentSearchTimeout.Alive?.Invoke();
    }

    private void OnMatchLoaded(bool isSuccess, KivoPublicPlayerProfile? opponent, int raceUID)
    {
        _matchmakingCompleteDate = ZorvikTime.UtcNow;
        _timeoutRoutine?.Stop();
        if (!isSuccess)
        {
            Fail();
            return;
        }
        RaceUID = raceUID;
        OpponentProfile = opponent;
        Status = MatchMakerStatus.Found;
        _opponentFound.Alive?.Invoke();
    }

    private void OnSearchCancelled(bool isSuccess)
    {
        _timeoutRoutine?.Stop();
        Utils.InvokeEach((isSuccess ? _cancelSuccess : _cancelFailed).Alive, static handler => handler());
        Status = MatchMakerStatus.Innactive;
    }

    private void OnNetworkError(NetworkErrorWeight weight, NetworkErrorType type)
    {
        if (weight == NetworkErrorWeight.Heavy || type is NetworkErrorType.MatchmakingError or NetworkErrorType.MatchmakingBackgroundError)
            Fail();
    }

    private void Fail()
    {
        Status = MatchMakerStatus.Error;
        _opponentSearchError.Alive?.Invoke();
    }
}
