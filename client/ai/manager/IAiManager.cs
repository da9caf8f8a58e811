namespace Zorvik.Ai;

/// <summary>Drives all cars of a race that no person drives.</summary>
public abstract class IAiManager : IDeletable
{
    /// <summary>What a race tells its drivers.</summary>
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

    public abstract void RaiseEvent(int eventType, object? data);
    public abstract void Delete();
}
