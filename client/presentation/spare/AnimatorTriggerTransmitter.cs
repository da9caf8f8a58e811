/// <summary>A volume that can set a trigger of an animator when a body enters.</summary>
public sealed class AnimatorTriggerTransmitter : AnimatorDriver
{
    [Authored]
    internal string _triggerName = "Trigger";

    public string TriggerName
    {
        get => _triggerName;
        set => _triggerName = value;
    }

    /// <summary>Whether the animator's trigger is set when a body enters this volume.</summary>
    public bool TransmitOnTriggerEnter
    {
        get => _startsOnEnter;
        set => _startsOnEnter = value;
    }

    public void Trigger()
    {
        if (TryGetAnimator(out Animator animator))
            animator.SetTrigger(_triggerName);
    }

    protected override void Start() => Trigger();
}
