using Zorvik.UI;

/// <summary>The context of the countdown after a pause. Blocks all input.</summary>
public sealed class ResumeUIMenuContext : MenuContext
{
    public ResumeUIMenuContext(UIResumeLogic countdown, MenuContext? ownerContext)
        : base(countdown, ownerContext, ContextFlags.None) => UIResumeLogic.ResumeLogicStartedEvent += OnResumeLogicStarted;

    public override void OnRemove()
    {
        UIResumeLogic.ResumeLogicStartedEvent -= OnResumeLogicStarted;
        base.OnRemove();
    }

    private void OnResumeLogicStarted(bool started)
    {
        if (!started)
            Remove();
    }
}
