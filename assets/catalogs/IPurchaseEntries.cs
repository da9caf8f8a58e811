namespace Zorvik.Assets.Catalogs;

/// <summary>
/// The entries that one area of the game, such as the grands prix, adds to the purchase catalog. They are added after the general ones.
/// </summary>
internal interface IPurchaseEntries
{
    static abstract void AddTo(PurchaseDescription catalog);
}
