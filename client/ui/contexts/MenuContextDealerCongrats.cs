using Zorvik.UI;

/// <summary>The context of the dealer's presentation of a car that the player has bought.</summary>
public sealed class MenuContextDealerCongrats : MenuContext
{
    public MenuContextDealerCongrats(BaseUIHandler? handler, MenuContext? ownerContext) : base(handler, ownerContext) =>
        (_IsModal, IsBackable) = (true, false);
}
