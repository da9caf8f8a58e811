/// <summary>Added to animator states whose sounds end together with the state.</summary>
public sealed class AnimationSoundEventStateMachine : StateBehaviour
{
    private Listeners<Action> _stateExit;
    private Listeners<Action<int>> _stateEnter;

    public event Action StateExit
    {
        add => _stateExit.Add(value);
        remove => _stateExit.Remove(value);
    }

    /// <summary>Raised with the layer when the state begins.</summary>
    public event Action<int> StateEnter
    {
        add => _stateEnter.Add(value);
        remove => _stateEnter.Remove(value);
    }

    public override void OnStateEnter(Animator animator, AnimatorStateInfo state, int layer) => _stateEnter.Alive?.Invoke(layer);

    public override void OnStateExit(Animator animator, AnimatorStateInfo state, int layer) => _stateExit.Alive?.Invoke();
}
