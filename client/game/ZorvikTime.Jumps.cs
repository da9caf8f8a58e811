// Detects when the system's time and the game's running time advance by different amounts. This happens when the computer sleeps or the player
// changes the time.
public sealed partial class ZorvikTime
{
    private const double SecondsBetweenChecks = 1.0;

    /// <summary>The smallest difference that counts as a jump. Slow frames can cause smaller differences.</summary>
    private const double MinJumpSeconds = 5.0;

    private double _nextCheck;

    /// <summary>
    /// The system's time at which <see cref="Seconds"/> was 0, calculated from the current time. Changes if the system's time jumps.
    /// </summary>
    private DateTime _systemStart;

    /// <summary>Whether to request a server's time as soon as that is allowed.</summary>
    private bool _isUpdatePending;
    private Listeners<Action> _timeJumpedEvent;

    /// <summary>
    /// Raised when a new reference time changes the game's clock by more than 5 seconds. <see cref="TimeRefreshedEvent"/> is raised first.
    /// </summary>
    public event Action TimeJumpedEvent
    {
        add => _timeJumpedEvent.Add(value);
        remove => _timeJumpedEvent.Remove(value);
    }

    /// <summary>The system's clock. Null if frames are stepped manually, independently of real time.</summary>
    internal TimeProvider? SystemTime { get; set; } = GameLoop.Options.HasWindow ? TimeProvider.System : null;

    private DateTime SystemStart => SystemTime is { } time ? time.GetUtcNow().UtcDateTime.AddSeconds(-Seconds) : default;

    protected override void OnFrame()
    {
        if (Seconds < _nextCheck)
            return;
        _nextCheck = Seconds + SecondsBetweenChecks;
        DateTime start = SystemStart;
        if (IsJump(start - _systemStart))
        {
            _systemStart = start;
            _isUpdatePending = true;
        }
        // Don't request the time in the background, because it is requested on return anyway.
        if (_isUpdatePending && !_isPaused)
            UpdateServerTime();
    }

    private static bool IsJump(TimeSpan difference) => Math.Abs(difference.TotalSeconds) > MinJumpSeconds;
}
