namespace Zorvik.Animation;

/// <summary>Fires a trigger at random intervals while a state is active.</summary>
public sealed class AnimatorRandomTrigger : ScopedStateBehaviour
{
    [Authored]
    internal string _triggerName = "Trigger";

    /// <summary>Whether the trigger fires repeatedly while the state is active, not only once.</summary>
    [Authored]
    internal bool _repeat = true;

    // Seconds until the trigger fires.
    [Authored]
    internal float _triggerMinLapse = 5f;

    [Authored]
    internal float _triggerMaxLapse = 10f;

    private float _triggerRemainingTime = float.NegativeInfinity;

    protected override string ParameterName => _triggerName;

    public override void OnStateUpdate(Animator animator, AnimatorStateInfo state, int layer)
    {
        if (_triggerRemainingTime <= 0f)
            return;
        _triggerRemainingTime -= Clock.FrameTime;
        if (_triggerRemainingTime > 0f)
            return;
        if (_repeat)
            _triggerRemainingTime = ChooseDelay();
        animator.SetTrigger(ParameterHash);
    }

    protected override void OnBegin(Animator animator) => _triggerRemainingTime = ChooseDelay();

    private float ChooseDelay() => SharedRandom.Range(_triggerMinLapse, _triggerMaxLapse);
}
