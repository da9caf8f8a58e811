using Zorvik.Graphics;
using Zorvik.Kivo.Player;
using static GameManager;

namespace Zorvik.Network;

// Matchmaking. The backend may report a match before it answers the request for a search, so the search counts as running as soon as it is requested.
public sealed partial class GSRTManager
{
    private const string DefaultGroup = "defaultGroup";

    private bool _isMatchmakingRunning;
    private int _onBoardingRaceIndexHolder = -1;
    private Action<bool, float[]?>? _matchmakingStartedCallback;
    private Action<bool>? _matchmakingStoppedCallback;
    private Action<bool, KivoPublicPlayerProfile?, int>? _loadMatchCallback;

    /// <summary>Returns the group in which players are matched by default.</summary>
    public string GetMatchGroupValue() => DefaultGroup;

    /// <param name="matchmakingStartedCallback">Receives whether the search has started, and when it widens, in seconds after its start.</param>
    /// <param name="loadMatchCallback">Receives whether a rival was found, the rival's profile and the race.</param>
    /// <param name="isolationCode">Only players with the same code are matched.</param>
    /// <param name="onBoardingRaceIndex">-1 for a normal duel.</param>
    public void StartMatchmaking(
        Action<bool, float[]?>? matchmakingStartedCallback,
        Action<bool, KivoPublicPlayerProfile?, int>? loadMatchCallback,
        string? isolationCode,
        int onBoardingRaceIndex
    )
    {
        if (GameManager.TryGetInstance is { } game)
            game.GameModeLoadingStartedEvent -= OnGameModeLoading;
        _onBoardingRaceIndexHolder = onBoardingRaceIndex;
        _matchmakingStartedCallback = matchmakingStartedCallback;
        _loadMatchCallback = loadMatchCallback;
        _isMatchmakingRunning = true;
        GSManager.Instance.AddRequest(
            new GSStartMatchmakingRequest(
                string.IsNullOrEmpty(isolationCode) ? GetMatchGroupValue() : isolationCode,
                GraphicsQualityManager.QualityMode.ToString(),
                OnMatchmakingStarted
            )
        );
    }

    /// <summary>Ends the search. A match that arrives later is ignored.</summary>
    /// <param name="matchmakingStoppedCallback">Receives whether the backend has stopped searching.</param>
    public void StopMatchmaking(Action<bool>? matchmakingStoppedCallback)
    {
        _matchmakingStoppedCallback = matchmakingStoppedCallback;
        _isMatchmakingRunning = false;
        if (_backendRTComponent is not null)
            Disconnect(nameof(GSRTManager) + " - StopMatchmaking()", triggerError: false);
        GSManager.Instance.AddRequest(new GSStopMatchmakingRequest(GetMatchGroupValue(), OnMatchmakingStopped));
    }

    private void OnMatchFound(MatchFoundMessage message)
    {
        if (!_isMatchmakingRunning)
        {
            Logger.Log(
                nameof(GSRTManager),
                $"Match found but matchmaking was canceled : ID = {message.MatchId} / Group = {message.MatchGroup}"
            );
            return;
        }
        _isMatchmakingRunning = false;
        Logger.Log(nameof(GSRTManager), $"Match found : ID = {message.MatchId} / Group = {message.MatchGroup}");
        _clockRepeaterFailSafeDurationSec = DuelSettings.ClientClockRepeaterFailSafeCount * DuelSettings.ClockRepeaterIntervalMS / 1000f;
        OpenSession(
            new GSRTSessionInfo(
                message,
                GameManager.TryGetInstance?.PlayerProfile?.ServerUID ?? "",
                DuelSettings.SynchronizationPacketsDesired,
                _pingBufferSize,
                _latencyBufferSize
            )
        );
    }

    /// <param name="message">Null when the game itself gives up.</param>
    private void OnMatchNotFound(JSONNode? message)
    {
        _isMatchmakingRunning = false;
        if (message is not null)
            Logger.LogError(nameof(GSRTManager), "No match found...\n" + message);
        Call(ref _loadMatchCallback)?.Invoke(false, null, -1);
    }

    private void OnMatchmakingStarted(bool isSuccess, float[]? periods)
    {
        // If the request timed out, the backend may have started the search nevertheless.
        if (!isSuccess)
            AbandonSearch();
        Call(ref _matchmakingStartedCallback)?.Invoke(isSuccess, periods);
    }

    private void OnMatchmakingStopped(bool isSuccess) => Call(ref _matchmakingStoppedCallback)?.Invoke(isSuccess);

    /// <summary>Cancels a search whose result is no longer needed, also on the backend.</summary>
    private void AbandonSearch()
    {
        if (!_isMatchmakingRunning)
            return;
        _isMatchmakingRunning = false;
        GSManager.TryGetInstance?.AddRequest(new GSStopMatchmakingRequest(GetMatchGroupValue(), null));
    }

    /// <summary>Returns the callback and clears it, so that it is called only once.</summary>
    private static T? Call<T>(ref T? callback)
        where T : Delegate
    {
        T? alive = callback.Alive;
        callback = null;
        return alive;
    }
}
