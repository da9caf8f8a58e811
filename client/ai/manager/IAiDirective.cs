namespace Zorvik.Ai;

/// <summary>Watches a race and changes how fast one car drives, whatever its driver does.</summary>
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
