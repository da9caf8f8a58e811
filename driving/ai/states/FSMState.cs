namespace Zorvik.Ai;

/// <summary>One state of an AI driver.</summary>
public abstract class FSMState(int stateId)
{
    /// <summary>The last priority, for debug displays. Not every state sets it.</summary>
    protected float _lastPriorityCoef;

    /// <summary>The index in the car's list of states.</summary>
    public int StateId { get; } = stateId;
    public float LastPriorityCoef => _lastPriorityCoef;

    /// <summary>Releases the state's references. The state can't be used afterwards.</summary>
    public abstract void Delete();

    /// <summary>Called once, when all states exist.</summary>
    public abstract void Init();

    // Called when the driver starts and stops, for every state, active or not.
    public abstract void OnStart();
    public abstract void OnStop();

    public abstract void OnEnterState();
    public abstract void OnExitState();

    /// <summary>
    /// Called by <see cref="FiniteStateMachine.OnUpdate"/> while the state is active. The game's drivers use <see cref="OnFixedUpdate"/> instead.
    /// </summary>
    public abstract void OnUpdate(float deltaTime);

    /// <summary>Drives the car. Called for each decision of the driver, possibly on a worker thread.</summary>
    public abstract void OnFixedUpdate(float deltaTime);

    /// <summary>Returns the priority of the state. The state with the highest one drives.</summary>
    /// <param name="isActive">Whether this state is driving now.</param>
    /// <param name="forceUpdate">
    /// Whether to compute a priority even in situations in which the state normally has none, for example overtaking just after the start.
    /// </param>
    public abstract float UpdatePriorityCoef(bool isActive, bool forceUpdate);
}
