namespace Zorvik.Ai;

/// <summary>What a race tells its drivers.</summary>
public abstract partial class IAiManager
{
    public enum EventType
    {
        RaceInit = 0,
        RaceStopped = 1,
        RaceRetryIntent = 5,
        RaceRetried = 6,
        VehiclesPlaced = 10,
        RaceBegin = 20,
        RollingStartBegin = 30,
        RollingStartEnd = 31,
    }

    public virtual void RaiseEvent(int eventType, object? data)
    {
    }
}
