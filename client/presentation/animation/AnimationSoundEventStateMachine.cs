/// <summary>Lies on states of an animator whose sounds end with them.</summary>
public sealed class AnimationSoundEventStateMachine : StateBehaviour
{
    private Listeners<Action> _stateExit;
    private Listeners<Action<int>> _stateEnter;

    public event Action StateExit { add => _stateExit.Add(value); remove => _stateExit.Remove(value); }

    /// <summary>A state has begun. Tells its layer.</summary>
    public event Action<int> StateEnter { add => _stateEnter.Add(value); remove => _stateEnter.Remove(value); }

    public override void OnStateEnter(Animator animator, AnimatorStateInfo state, int layer) => _stateEnter.Alive?.Invoke(layer);
    public override void OnStateExit(Animator animator, AnimatorStateInfo state, int layer) => _stateExit.Alive?.Invoke();
}
