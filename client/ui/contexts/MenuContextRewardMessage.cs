using Rewards;

/// <summary>What the player has won. He can't pass over it.</summary>
public sealed class MenuContextRewardMessage : MenuContext
{
    public MenuContextRewardMessage(IRewardUI? handler, MenuContext? ownerContext) : base(handler, ownerContext) =>
        (_IsModal, IsBackable) = (true, false);

    protected override void _OnCancel(EventData? data)
    {
    }
}
