using Zorvik.Graphics;
using Zorvik.Kivo.Player;
using static GameManager;

namespace Zorvik.Network;

// The search for a rival. It counts from the moment it is asked for: the match may be known before the answer to the question.
public sealed partial class GSRTManager
{
    private const string DefaultGroup = "defaultGroup";

    private bool _isMatchmakingRunning;
    private int _onBoardingRaceIndexHolder = -1;
    private Action<bool, float[]?>? _matchmakingStartedCallback;
    private Action<bool>? _matchmakingStoppedCallback;
    private Action<bool, KivoPublicPlayerProfile?, int>? _loadMatchCallback;

    /// <summary>The group in which players meet who don't ask for another one.</summary>
    public string GetMatchGroupValue() => DefaultGroup;

    /// <param name="matchmakingStartedCallback">Whether the search has begun, and the seconds after each of which it widens.</param>
    /// <param name="loadMatchCallback">Whether somebody was found, who it is, and the race.</param>
    /// <param name="isolationCode">Only players who give the same one meet.</param>
    /// <param name="onBoardingRaceIndex">-1 for a normal duel.</param>
    public void StartMatchmaking(Action<bool, float[]?>? matchmakingStartedCallback,
        Action<bool, KivoPublicPlayerProfile?, int>? loadMatchCallback, string? isolationCode, int onBoardingRaceIndex)
    {
        if (GameManager.TryGetInstance is { } game) game.GameModeLoadingStartedEvent -= OnGameModeLoading;
        _onBoardingRaceIndexHolder = onBoardingRaceIndex;
        (_matchmakingStartedCallback, _loadMatchCallback) = (matchmakingStartedCallback, loadMatchCallback);
        _isMatchmakingRunning = true;
        GSManager.Instance.AddRequest(new GSStartMatchmakingRequest(string.IsNullOrEmpty(isolationCode) ? GetMatchGroupValue() : isolationCode,
            GraphicsQualityManager.QualityMode.ToString(), OnMatchmakingStarted));
    }

    /// <summary>Ends the search. From now on no match counts, not even one that was found a moment ago.</summary>
    /// <param name="matchmakingStoppedCallback">Whether the backend has stopped.</param>
    public void StopMatchmaking(Action<bool>? matchmakingStoppedCallback)
    {
        _matchmakingStoppedCallback = matchmakingStoppedCallback;
        _isMatchmakingRunning = false;
        if (_backendRTComponent is not null) Disconnect(nameof(GSRTManager) + " - StopMatchmaking()", triggerError: false);
        GSManager.Instance.AddRequest(new GSStopMatchmakingRequest(GetMatchGroupValue(), OnMatchmakingStopped));
    }

    private void OnMatchFound(MatchFoundMessage message)
    {
        if (!_isMatchmakingRunning)
        {
            Logger.Log(nameof(GSRTManager), $"Match found but matchmaking was canceled : ID = {message.MatchId} / Group = {message.MatchGroup}");
            return;
        }
        _isMatchmakingRunning = false;
        Logger.Log(nameof(GSRTManager), $"Match found : ID = {message.MatchId} / Group = {message.MatchGroup}");
        _clockRepeaterFailSafeDurationSec = DuelSettings.ClientClockRepeaterFailSafeCount * DuelSettings.ClockRepeaterIntervalMS / 1000f;
        OpenSession(new GSRTSessionInfo(message, GameManager.TryGetInstance?.PlayerProfile?.ServerUID ?? "",
            DuelSettings.SynchronizationPacketsDesired, _pingBufferSize, _latencyBufferSize));
    }

    /// <param name="message">None when the game itself gives up.</param>
    private void OnMatchNotFound(JSONNode? message)
    {
        _isMatchmakingRunning = false;
        if (message is not null) Logger.LogError(nameof(GSRTManager), "No match found...\n" + message);
        Call(ref _loadMatchCallback)?.Invoke(false, null, -1);
    }

    private void OnMatchmakingStarted(bool isSuccess, float[]? periods)
    {
        // What the backend refused it doesn't search; what it never answered it may.
        if (!isSuccess) AbandonSearch();
        Call(ref _matchmakingStartedCallback)?.Invoke(isSuccess, periods);
    }

    private void OnMatchmakingStopped(bool isSuccess) => Call(ref _matchmakingStoppedCallback)?.Invoke(isSuccess);

    /// <summary>Nobody waits for a rival any more, so the backend mustn't look for one either.</summary>
    private void AbandonSearch()
    {
        if (!_isMatchmakingRunning) return;
        _isMatchmakingRunning = false;
        GSManager.TryGetInstance?.AddRequest(new GSStopMatchmakingRequest(GetMatchGroupValue(), null));
    }

    /// <summary>Calls each callback only once.</summary>
    private static T? Call<T>(ref T? callback) where T : Delegate
    {
        T? alive = callback.Alive;
        callback = null;
        return alive;
    }
}
