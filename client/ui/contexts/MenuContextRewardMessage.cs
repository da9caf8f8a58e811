using Rewards;

/// <summary>The context of a reward that the player has won. It can't be skipped.</summary>
public sealed class MenuContextRewardMessage : MenuContext
{
    public MenuContextRewardMessage(IRewardUI? handler, MenuContext? ownerContext) : base(handler, ownerContext) =>
        (_IsModal, IsBackable) = (true, false);

    protected override void _OnCancel(EventData? data)
    {
    }
}
