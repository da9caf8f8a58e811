namespace Zorvik.Vehicle;

/// <summary>A stopwatch that follows the game's clock, so that tests can control the time.</summary>
internal struct VehicleTimer
{
    private double _seconds;
    private double _startedAt;

    public bool IsRunning { get; private set; }

    public readonly long ElapsedMilliseconds => (long)((IsRunning ? _seconds + Clock.RealTimeExact - _startedAt : _seconds) * 1000.0);

    public void Start()
    {
        if (IsRunning)
            return;
        IsRunning = true;
        _startedAt = Clock.RealTimeExact;
    }

    public void Stop()
    {
        if (!IsRunning)
            return;
        _seconds += Clock.RealTimeExact - _startedAt;
        IsRunning = false;
    }

    public void Reset() => this = default;
}
