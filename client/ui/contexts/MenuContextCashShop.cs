using Zorvik.UI;

/// <summary>The shop in which real money is spent.</summary>
public sealed class MenuContextCashShop(UICashShopMenu? handler, MenuContext? ownerContext) : PopUpMenuContext(handler, ownerContext)
{
    protected override void _OnCancel(EventData? data)
    {
        CashShopManager.TryGetInstance?.HideCashShop();
        base._OnCancel(data);
        GoToGame();
    }
}
