using Zorvik.GameManagement;
using Zorvik.Network;

// The time that the game spends in the background.
public sealed partial class ZorvikTime
{
    private const double SecondsPerMinute = 60.0;

    private bool _isPaused;
    private double _startPauseTime;
    private double _endPauseTime;
    private double _pauseTimeSinceStartup;

    protected override void OnAppFocus(bool focused)
    {
        if (focused)
            ReturnFromBackground();
        else
            GoToBackground();
    }

    protected override void OnAppPause(bool paused) => OnAppFocus(!paused);

    private void GoToBackground()
    {
        if (_isPaused)
            return;
        _isPaused = true;
        _startPauseTime = _endPauseTime = Seconds;
        _isTimeValid = false;
        if (_debugMode)
            Logger.Log(nameof(ZorvikTime), $"Going on pause time is : {UtcNow}");
    }

    private void ReturnFromBackground()
    {
        if (!_isPaused)
            return;
        _isPaused = false;

        // Keep the start of the pause. A server in this process answers immediately, and the new reference time resets `_startPauseTime`.
        double startPauseTime = _startPauseTime;
        double oldReferenceSecond = _startReferenceSecond;
        if (IsForcedOffline)
        {
            _waitingServerTime = false;
            LastUpdateNetworkResult = NetworkResult.Success;
            _InitializeReference(DateTime.UtcNow);
        }
        else
            UpdateServerTime();
        bool isReferenceNew = _startReferenceSecond != oldReferenceSecond;

        _startPauseTime = startPauseTime;
        _endPauseTime = Seconds;
        if (_enableBackTaskDurationCheck)
            CheckBackTaskDuration();

        double pause = Seconds - _startPauseTime;
        if (!isReferenceNew)
            _secondsSinceReference += pause;
        _pauseTimeSinceStartup += pause;
        _startPauseTime = 0.0;
        if (_debugMode)
            Logger.Log(nameof(ZorvikTime), $"Return from  pause time is : {UtcNow}. Valid : {_isTimeValid}");
    }

    /// <summary>Requires players to sign in again if they were away for too long.</summary>
    private void CheckBackTaskDuration()
    {
        if (!GameManager.HasInstance)
        {
            Logger.LogError(nameof(ZorvikTime), "GameManager have null instance. Abort");
            return;
        }
        ServerSettings? settings = GameManager.Instance.ServerSettings;
        if (settings == null || settings.SessionExpirationTimeInMinutes <= 0f)
            return;

        double threshold = settings.SessionExpirationTimeInMinutes * SecondsPerMinute;
        double pause = _endPauseTime - _startPauseTime;
        if (pause > threshold)
        {
            Logger.LogWarning(
                nameof(ZorvikTime),
                FormattableString.Invariant($"Pause time ({pause:0.00}) is over allowed value ({threshold:0.00}) : raising error")
            );
            GameManager
                .Instance.GetGameContext<IErrorGameContext>()
                ?.RaiseError(NetworkError.NetworkErrorType.ReturnFromBackTask, replaceIfAny: true);
            _startPauseTime = _endPauseTime = Seconds;
        }
        else if (_debugMode)
        {
            Logger.Log(
                nameof(ZorvikTime),
                FormattableString.Invariant(
                    $"Pause time was short enough ({pause:0.00}) compared to the threshold value ({threshold:0.00})"
                )
            );
        }
    }
}
