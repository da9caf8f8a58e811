namespace Zorvik.Assets.Catalogs;

/// <summary>An area's entries for the purchase catalog, which are added after the general ones.</summary>
internal interface IPurchaseEntries
{
    static abstract void AddTo(PurchaseDescription catalog);
}
