using Zorvik.UI;

/// <summary>The context of the menu that is open during the cinematic after the purchase of a car.</summary>
public sealed class MenuContextDealerCongrats : MenuContext
{
    public MenuContextDealerCongrats(BaseUIHandler? handler, MenuContext? ownerContext) : base(handler, ownerContext) =>
        (_IsModal, IsBackable) = (true, false);
}
