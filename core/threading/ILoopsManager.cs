namespace Zorvik.Multithreading;

/// <summary>
/// Runs loops, each identified by a number. A loop is a sequence of steps that can use several threads, for example the simulation of all vehicles.
/// </summary>
public abstract class ILoopsManager
{
    /// <summary>Whether work is distributed over several threads. Never changed while a loop runs.</summary>
    public abstract bool IsMultithreaded { get; set; }

    public abstract bool IsEnabled { get; }
    public abstract event Action<bool>? EnableStatusChangedEvent;

    public abstract void Delete();
    public abstract void OnFixedUpdate();
    public abstract void OnUpdate();
    public abstract void ExecuteLoop(int loopId);
    public abstract void CompleteLoop(int loopId);
}
