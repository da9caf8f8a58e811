// The game's clock stands still while the computer sleeps, and doesn't hear when the player sets the system's clock.
public sealed partial class ZorvikTime
{
    private const double SecondsBetweenChecks = 1.0;

    /// <summary>How far the time must jump for the game to notice: less may come from one slow frame.</summary>
    private const double MinJumpSeconds = 5.0;

    private double _nextCheck;

    /// <summary>The system's time when this clock stood at zero, as it was when the reference came.</summary>
    private DateTime _systemStart;

    /// <summary>A server has to be asked as soon as that is allowed.</summary>
    private bool _isUpdatePending;
    private Listeners<Action> _timeJumpedEvent;

    /// <summary>Raised after <see cref="TimeRefreshedEvent"/> when the new time isn't the one that the game had counted to.</summary>
    public event Action TimeJumpedEvent { add => _timeJumpedEvent.Add(value); remove => _timeJumpedEvent.Remove(value); }

    /// <summary>The system's clock; none where frames are stepped by hand: they have nothing to do with the time that passes.</summary>
    internal TimeProvider? SystemTime { get; set; } = GameLoop.Options.HasWindow ? TimeProvider.System : null;

    private DateTime SystemStart => SystemTime is { } time ? time.GetUtcNow().UtcDateTime.AddSeconds(-Seconds) : default;

    protected override void OnFrame()
    {
        if (Seconds < _nextCheck) return;
        _nextCheck = Seconds + SecondsBetweenChecks;
        DateTime start = SystemStart;
        if (IsJump(start - _systemStart)) (_systemStart, _isUpdatePending) = (start, true);
        // Whoever comes back from the background asks anyway.
        if (_isUpdatePending && !_isPaused) UpdateServerTime();
    }

    private static bool IsJump(TimeSpan difference) => Math.Abs(difference.TotalSeconds) > MinJumpSeconds;
}
