// Detects jumps of the time: the game's clock stops while the computer sleeps, and doesn't notice when the player changes the system's time.
public sealed partial class ZorvikTime
{
    private const double SecondsBetweenChecks = 1.0;

    /// <summary>The minimum difference that counts as a jump. A smaller one may come from a slow frame.</summary>
    private const double MinJumpSeconds = 5.0;

    private double _nextCheck;

    /// <summary>The system's time at which this clock was at 0, as last calculated.</summary>
    private DateTime _systemStart;

    /// <summary>Whether to request a server's time as soon as that is allowed.</summary>
    private bool _isUpdatePending;
    private Listeners<Action> _timeJumpedEvent;

    /// <summary>
    /// Raised after <see cref="TimeRefreshedEvent"/> if the new time differs by more than 5 seconds from the game's own calculation.
    /// </summary>
    public event Action TimeJumpedEvent { add => _timeJumpedEvent.Add(value); remove => _timeJumpedEvent.Remove(value); }

    /// <summary>The system's clock; null if frames are stepped manually, since they are independent of real time.</summary>
    internal TimeProvider? SystemTime { get; set; } = GameLoop.Options.HasWindow ? TimeProvider.System : null;

    private DateTime SystemStart => SystemTime is { } time ? time.GetUtcNow().UtcDateTime.AddSeconds(-Seconds) : default;

    protected override void OnFrame()
    {
        if (Seconds < _nextCheck) return;
        _nextCheck = Seconds + SecondsBetweenChecks;
        DateTime start = SystemStart;
        if (IsJump(start - _systemStart)) (_systemStart, _isUpdatePending) = (start, true);
        // Don't request the time in the background, because it is requested on return anyway.
        if (_isUpdatePending && !_isPaused) UpdateServerTime();
    }

    private static bool IsJump(TimeSpan difference) => Math.Abs(difference.TotalSeconds) > MinJumpSeconds;
}
