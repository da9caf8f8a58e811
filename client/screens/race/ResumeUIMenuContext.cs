using Zorvik.UI;

/// <summary>The countdown after a pause has the focus, and nothing can be pressed.</summary>
public sealed class ResumeUIMenuContext : MenuContext
{
    public ResumeUIMenuContext(UIResumeLogic countdown, MenuContext? ownerContext) : base(countdown, ownerContext, ContextFlags.None) =>
        UIResumeLogic.ResumeLogicStartedEvent += OnResumeLogicStarted;

    public override void OnRemove()
    {
        UIResumeLogic.ResumeLogicStartedEvent -= OnResumeLogicStarted;
        base.OnRemove();
    }

    private void OnResumeLogicStarted(bool started)
    {
        if (!started) Remove();
    }
}
