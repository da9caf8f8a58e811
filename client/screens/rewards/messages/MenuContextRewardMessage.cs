using Rewards;

/// <summary>The context of the window that shows a reward. The player can't close the window with cancel.</summary>
public sealed class MenuContextRewardMessage : MenuContext
{
    public MenuContextRewardMessage(IRewardUI? handler, MenuContext? ownerContext)
        : base(handler, ownerContext) => (_IsModal, IsBackable) = (true, false);

    protected override void _OnCancel(EventData? data) { }
}
