namespace Zorvik.Assets.Catalogs;

/// <summary>
/// Adds the entries of one area of the game, such as the grands prix, to the purchase catalog. The general entries are added first.
/// </summary>
internal interface IPurchaseEntries
{
    static abstract void AddTo(PurchaseDescription catalog);
}
