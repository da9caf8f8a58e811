/// <summary>Plays a state of an animator.</summary>
public sealed class AnimatorStatePlayer : AnimatorDriver
{
    [Authored]
    internal string _stateName = "State";

    public string StateName
    {
        get => _stateName;
        set => _stateName = value;
    }

    /// <summary>Whether the state plays when a body enters.</summary>
    public bool PlayOnTriggerEnter
    {
        get => _startsOnEnter;
        set => _startsOnEnter = value;
    }

    public void Play()
    {
        if (TryGetAnimator(out Animator animator))
            animator.Play(_stateName);
    }

    protected override void Start() => Play();
}
