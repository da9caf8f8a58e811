namespace Engine;

/// <summary>Receives callbacks about a state of an animator, or about a group and its states. Every animator has its own copies.</summary>
[Storable]
public abstract class StateBehaviour
{
    public virtual void OnStateEnter(Animator animator, AnimatorStateInfo state, int layer) { }

    /// <summary>Called at each update while the state plays, from the second update on.</summary>
    public virtual void OnStateUpdate(Animator animator, AnimatorStateInfo state, int layer) { }

    /// <summary>Called when the state has ended, after a crossfade if there was one.</summary>
    public virtual void OnStateExit(Animator animator, AnimatorStateInfo state, int layer) { }

    /// <summary>Called when the group is entered, before its first state's callback.</summary>
    public virtual void OnStateMachineEnter(Animator animator, int machinePathHash) { }

    /// <summary>Called when the group is left, after its last state's callback.</summary>
    public virtual void OnStateMachineExit(Animator animator, int machinePathHash) { }
}
