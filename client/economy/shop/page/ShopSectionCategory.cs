namespace Zorvik.Kivo.Shop;

/// <summary>The pages of the shop, from left to right.</summary>
public enum ShopSectionCategory
{
    OfferTab = 0,
    TeamTab = 1,
    CurrencyTab = 2,
}
