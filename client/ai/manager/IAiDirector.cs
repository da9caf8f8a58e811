namespace Zorvik.Ai;

/// <summary>Steers the course of a race by directives to its drivers.</summary>
public class IAiDirector : IDeletable
{
    public void Delete()
    {
    }

    public virtual void OnFixedUpdate()
    {
    }

    public virtual void OnUpdate()
    {
    }

    public virtual void OnRaceRetry(object? data)
    {
    }

    public virtual void OnRaceInitialization(object? data)
    {
    }

    public virtual void OnRaceStopped(object? data)
    {
    }

    public virtual void OnRollingStartBegin(object? data)
    {
    }

    public virtual void OnRollingStartEnd(object? data)
    {
    }

    public virtual void OnRaceBegin(object? data)
    {
    }
}
