using Zorvik.UI;

public enum CashShopCategory
{
    KivoTicket = 0,
    Item = 1,
    SpecialOffer = 2,
    ResourcePoint = 3,
}

/// <summary>Knows the shop in which real money is spent, which may open over any other screen.</summary>
public sealed class CashShopManager : Singleton<CashShopManager>
{
    /// <summary>None while there is nothing to buy.</summary>
    public BundledMenuContainer<IMenu>? CashShopMenuUIContainer { get; internal set; }

    /// <summary>Where the shop opens.</summary>
    public CashShopCategory Category { get; private set; }

    public void DisplayCashShop(CashShopCategory category = CashShopCategory.KivoTicket)
    {
        Category = category;
        if (CashShopMenuUIContainer is { ContainedMenuEnabled: false } shop) shop.LoadMenu();
    }

    public void HideCashShop()
    {
        if (CashShopMenuUIContainer is { } shop && shop.NeedUnload()) shop.UnloadMenu(fade: false);
    }
}
