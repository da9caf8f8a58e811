namespace Zorvik.Assets.Catalogs;

/// <summary>What an area has to sell or to give away. It stands in the purchase catalog behind the entries that are there for everybody.</summary>
internal interface IPurchaseEntries
{
    static abstract void AddTo(PurchaseDescription catalog);
}
