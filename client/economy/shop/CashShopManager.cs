using Zorvik.UI;

/// <summary>Knows the shop in which real money is spent, which may open over any other screen.</summary>
public sealed class CashShopManager : Singleton<CashShopManager>
{
    /// <summary>None while there is nothing to buy.</summary>
    public BundledMenuContainer<IMenu>? CashShopMenuUIContainer { get; internal set; }

    public void DisplayCashShop() => CashShopMenuUIContainer?.LoadMenu();
}
