using Zorvik.UI;

/// <summary>The player has bought a car, which the dealer presents.</summary>
public sealed class MenuContextDealerCongrats : MenuContext
{
    public MenuContextDealerCongrats(BaseUIHandler? handler, MenuContext? ownerContext) : base(handler, ownerContext) =>
        (_IsModal, IsBackable) = (true, false);
}
