namespace Engine;

/// <summary>
/// Hears a state of an animator, or a group of states with all states in it. Every animator has copies of its own, with the fields that
/// content set. All calls come during the animator's update.
/// </summary>
[Storable]
public abstract class StateBehaviour
{
    public virtual void OnStateEnter(Animator animator, AnimatorStateInfo state, int layer)
    {
    }

    /// <summary>Called at each update of the animator while the state plays, from the one after entering on.</summary>
    public virtual void OnStateUpdate(Animator animator, AnimatorStateInfo state, int layer)
    {
    }

    /// <summary>The state has ended; when two states mixed, after that.</summary>
    public virtual void OnStateExit(Animator animator, AnimatorStateInfo state, int layer)
    {
    }

    /// <summary>A state of the group was entered from outside of it. Comes before that state's own call.</summary>
    public virtual void OnStateMachineEnter(Animator animator, int machinePathHash)
    {
    }

    /// <summary>The group was left, after its last state.</summary>
    public virtual void OnStateMachineExit(Animator animator, int machinePathHash)
    {
    }
}
