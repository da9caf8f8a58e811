using Zorvik.UI;

/// <summary>The context of the shop for currencies and special offers.</summary>
public sealed class MenuContextCashShop(UICashShopMenu? handler, MenuContext? ownerContext) : PopUpMenuContext(handler, ownerContext)
{
    protected override void _OnCancel(EventData? data)
    {
        CashShopManager.TryGetInstance?.HideCashShop();
        base._OnCancel(data);
        GoToGame();
    }
}
