/*
 * Funnels four animator callbacks into OnBegin and OnEnd. The first state machine callback sets a
 * flag that is never reset, and from then on state callbacks do nothing. Derived classes also get
 * a cached hash of their parameter name.
 */
namespace Zorvik.Animation;

/// <summary>A behaviour that runs when its state or state machine begins and ends. On a state machine, it ignores the individual states.</summary>
public abstract class ScopedStateBehaviour : StateBehaviour
{
    /// <summary>
    /// Marks the hash as not yet computed.
    /// </summary>
    private const int NoHash = int.MaxValue;

    private int _parameterHash = NoHash;
    private bool _isOnStateMachine;

    protected abstract string ParameterName { get; }

    /// <summary>
    /// Computed on first use and then kept, so a later change of ParameterName has no effect.
    /// </summary>
    protected int ParameterHash
    {
        get
        {
            if (_parameterHash == NoHash)
                _parameterHash = Animator.HashOf(ParameterName);
            return _parameterHash;
        }
    }

    public sealed override void OnStateMachineEnter(Animator animator, int machinePathHash)
    {
        _isOnStateMachine = true;
        OnBegin(animator);
    }

    public sealed override void OnStateMachineExit(Animator animator, int machinePathHash)
    {
        // Also set here, in case an exit is the first callback to arrive.
        _isOnStateMachine = true;
        OnEnd(animator);
    }

    public sealed override void OnStateEnter(Animator animator, AnimatorStateInfo state, int layer)
    {
        if (!_isOnStateMachine)
            OnBegin(animator);
    }

    public sealed override void OnStateExit(Animator animator, AnimatorStateInfo state, int layer)
    {
        if (!_isOnStateMachine)
            OnEnd(animator);
    }

    protected abstract void OnBegin(Animator animator);

    protected virtual void OnEnd(Animator animator) { }
}
