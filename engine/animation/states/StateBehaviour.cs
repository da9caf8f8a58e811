namespace Engine;

/// <summary>
/// Receives callbacks about a state of an animator, or about a group and all states in it. Every animator has its own copies, with the fields set in
/// content. All callbacks come during the animator's update.
/// </summary>
[Storable]
public abstract class StateBehaviour
{
    public virtual void OnStateEnter(Animator animator, AnimatorStateInfo state, int layer)
    {
    }

    /// <summary>Called at each update while the state plays, except for the one in which it was entered.</summary>
    public virtual void OnStateUpdate(Animator animator, AnimatorStateInfo state, int layer)
    {
    }

    /// <summary>Called when the state has ended, after a crossfade if there was one.</summary>
    public virtual void OnStateExit(Animator animator, AnimatorStateInfo state, int layer)
    {
    }

    /// <summary>Called when a state of the group is entered from outside the group, before that state's own callback.</summary>
    public virtual void OnStateMachineEnter(Animator animator, int machinePathHash)
    {
    }

    /// <summary>Called when the group is left, after its last state's callback.</summary>
    public virtual void OnStateMachineExit(Animator animator, int machinePathHash)
    {
    }
}
