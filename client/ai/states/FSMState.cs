namespace Zorvik.Ai;

/// <summary>One thing that a computer-driven car may be busy with.</summary>
public abstract class FSMState(int stateId)
{
    /// <summary>How much the state wanted to drive last, for those who look at a driver from outside. Not every state writes it.</summary>
    protected float _lastPriorityCoef;

    /// <summary>The state's place in the car's list of states.</summary>
    public int StateId { get; } = stateId;
    public float LastPriorityCoef => _lastPriorityCoef;

    /// <summary>Lets go of the car.</summary>
    public abstract void Delete();

    /// <summary>Called once, when all states are there.</summary>
    public abstract void Init();

    // The driver begins and ends. Every state hears it, active or not.
    public abstract void OnStart();
    public abstract void OnStop();

    public abstract void OnEnterState();
    public abstract void OnExitState();

    /// <summary>Called in each frame while the state is active, for machines that are driven by frames.</summary>
    public abstract void OnUpdate(float deltaTime);

    /// <summary>Drives the car, each time that the driver thinks. On a worker.</summary>
    public abstract void OnFixedUpdate(float deltaTime);

    /// <summary>How much the state wants to drive. The one with the highest number does.</summary>
    /// <param name="isActive">It is the one that drives now.</param>
    /// <param name="forceUpdate">States that work it out now and then do so at once.</param>
    public abstract float UpdatePriorityCoef(bool isActive, bool forceUpdate);
}
