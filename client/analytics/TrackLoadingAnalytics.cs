/*
 * Times race loading by subscribing to two GameManager events: the start of loading stores a time,
 * and the start of the race turns it into a duration. The stored time doubles as the state, with
 * STARTTIME_DEFAULT meaning idle.
 */
namespace Analytics;

/// <summary>Measures how long players wait for a race.</summary>
public sealed class TrackLoadingAnalytics : Singleton<TrackLoadingAnalytics>
{
    /// <summary>Means that nothing is being measured.</summary>
    public static readonly DateTime STARTTIME_DEFAULT = DateTime.MinValue;

    private DateTime _startTime = STARTTIME_DEFAULT;
    private TimeSpan _lastLoadingTime;

    /// <summary>
    /// Rounds up, so 2.1 seconds count as 3. It is 0 until a race has been timed.
    /// </summary>
    public int LastLoadingTimeInSec => (int)Math.Ceiling(_lastLoadingTime.TotalSeconds);

    protected override void OnEnable()
    {
        base.OnEnable();
        GameManager.Instance.GameModeLoadingStartedEvent += OnGameModeStartedLoading;
        GameManager.Instance.GameModeStarted += OnGameModeStarted;
    }

    protected override void OnDisable()
    {
        // The game manager may already be gone at shutdown.
        if (GameManager.TryGetInstance is { } game)
        {
            game.GameModeLoadingStartedEvent -= OnGameModeStartedLoading;
            game.GameModeStarted -= OnGameModeStarted;
        }
        base.OnDisable();
    }

    private void OnGameModeStartedLoading(GameModeRuntimeData data)
    {
        if (GameManager.IsGameModeRace(data.ModeType))
            _startTime = ZorvikTime.UtcNow;
    }

    private void OnGameModeStarted(IGameMode gameMode)
    {
        if (_startTime == STARTTIME_DEFAULT || gameMode is not IRaceMode)
            return;
        _lastLoadingTime = ZorvikTime.UtcNow - _startTime;
        // Back to idle, so another start without loading keeps the last result.
        _startTime = STARTTIME_DEFAULT;
    }
}
