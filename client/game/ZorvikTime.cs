using Network;

/// <summary>
/// The game's reference clock, in UTC. It continues from the last time received from a server. Without a server, it uses the device's clock.
/// </summary>
public sealed partial class ZorvikTime : Singleton<ZorvikTime>
{
    /// <summary>The maximum time in seconds that one frame adds to a time-out, however long the frame was.</summary>
    public static readonly float MAX_FRAME_DURATION_CLAMPING_FOR_TIMERS = 0.1f;

    /// <summary>The engine's real time at which this clock was created.</summary>
    private static double _startTime;

    [Authored]
    internal bool _enableBackTaskDurationCheck;

    [Authored]
    internal bool _debugMode;

    private bool _isTimeValid;
    private bool _isServerTimeUpdateAllowed;
    private bool _waitingServerTime;
    private DateTime _startReference;
    private double _startReferenceSecond;
    private double _secondsSinceReference;
    private long _tickAtStartOfFrame;
    private Listeners<Action> _timeRefreshedEvent;

    /// <summary>Raised whenever a new reference time has been set.</summary>
    public event Action TimeRefreshedEvent
    {
        add => _timeRefreshedEvent.Add(value);
        remove => _timeRefreshedEvent.Remove(value);
    }

    public static DateTime MinValue => DateTime.MinValue;
    public static DateTime MaxValue => DateTime.MaxValue;

    /// <summary>The current time. Advances with each physics step.</summary>
    public static DateTime UtcNow => Referenced is { } clock ? clock.GetTime() : DateTime.UtcNow;

    /// <inheritdoc cref="UtcNow"/>
    public static DateTime Now => UtcNow;

    /// <summary>The current time for time stamps. Also advances between physics steps.</summary>
    public static DateTime UtcNowInFrame => Referenced is { } clock ? clock.GetTimeInFrame() : DateTime.UtcNow;

    /// <summary>Real seconds since the clock was created.</summary>
    public static float RealtimeSinceStartup => (float)Seconds;

    /// <summary>Real seconds since the start, without the time in the background.</summary>
    public static float RealtimeSinceStartupMinusPause =>
        (float)(Seconds - (TryGetInstance is { } clock ? clock._pauseTimeSinceStartup : 0.0));

    /// <summary>
    /// Whether the time is up to date. Becomes false when the game goes to the background, and true when a server sends the time. In forced offline
    /// mode, no server is needed.
    /// </summary>
    public bool IsTimeValid => _isTimeValid;

    public NetworkResult LastUpdateNetworkResult { get; set; }

    private static double Seconds => Clock.RealTimeExact - _startTime;
    private static ZorvikTime? Referenced => TryGetInstance is { } clock && clock._startReference != DateTime.MinValue ? clock : null;
    private static bool IsForcedOffline => DunvikDebugManager.Instance.DebugSettings.ForceOfflineMode;

    public static DateTime Min(DateTime date1, DateTime date2) => date1 < date2 ? date1 : date2;

    public static DateTime Max(DateTime date1, DateTime date2) => date1 > date2 ? date1 : date2;

    /// <summary>Sets a new reference time, normally from a server.</summary>
    public void _InitializeReference(DateTime referenceTime)
    {
        bool hasJumped =
            SystemTime is not null
            && _startReference != DateTime.MinValue
            && IsJump(referenceTime - _startReference.AddSeconds(Seconds - _startReferenceSecond));
        _startReferenceSecond = Seconds;
        _startReference = referenceTime;
        _secondsSinceReference = 0.0;
        _isTimeValid = true;
        _tickAtStartOfFrame = Environment.TickCount64;
        _startPauseTime = 0.0;
        _systemStart = SystemStart;
        _timeRefreshedEvent.Alive?.Invoke();
        if (hasJumped)
            _timeJumpedEvent.Alive?.Invoke();
        if (_debugMode)
        {
            Logger.Log(
                nameof(ZorvikTime),
                $"Initialize reference at {referenceTime} and {_startReferenceSecond} seconds since startup. "
                    + $"Time is now : {UtcNow}. Valid : {_isTimeValid}"
            );
        }
    }

    protected override void Initialize()
    {
        _startTime = Clock.RealTimeExact;
        _systemStart = SystemStart;
    }

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
    }

    protected override void OnFirstFrame()
    {
        if (IsForcedOffline)
            _isTimeValid = true;
    }

    protected override void OnPhysicsStep()
    {
        _secondsSinceReference = Seconds - _startReferenceSecond;
        _tickAtStartOfFrame = Environment.TickCount64;
    }

    private DateTime GetTime() => _startReference.AddTicks((long)(_secondsSinceReference * 1000.0) * TimeSpan.TicksPerMillisecond);

    private DateTime GetTimeInFrame() => GetTime().AddMilliseconds(Environment.TickCount64 - _tickAtStartOfFrame);
}
