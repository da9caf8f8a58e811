namespace Zorvik.Ai;

/// <summary>Observes a race, and changes the speed of one car independently of its driver.</summary>
public abstract class IAiDirective : IDeletable
{
    public abstract void OnRetry();
    public abstract void OnRaceInitialization(object? data);
    public abstract void OnRaceStopped(object? data);
    public abstract void OnRollingStartBegin();
    public abstract void OnRollingStartEnd();
    public abstract void OnRaceBegin();
    public abstract void Delete();
    public abstract void FixedUpdate(float deltaTime);
    public abstract void Update(float deltaTime);
}
