using Zorvik.UI;

/// <summary>The context of the menu during the cinematic after a car purchase.</summary>
public sealed class MenuContextDealerCongrats : MenuContext
{
    public MenuContextDealerCongrats(BaseUIHandler? handler, MenuContext? ownerContext)
        : base(handler, ownerContext) => (_IsModal, IsBackable) = (true, false);
}
