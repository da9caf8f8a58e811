namespace Zorvik.Kivo.Customization.UI;

/// <summary>A list of liveries or stickers.</summary>
public sealed class CustoTextureScrollList : SelectionScrollList<CustoTextureScrollListItem>
{
    /// <summary>Contains items for VIP players. Placed before the list.</summary>
    [Authored]
    internal UiRect? _stuckItemsContainer;

    public void ClearBeforeAdding() => HideAllItems();

    /// <param name="texturePath">Empty for the option to select nothing.</param>
    /// <param name="assetBundlePath">Path of the bundle that contains the image. Empty if the image isn't in a bundle.</param>
    public CustoTextureScrollListItem AddItem(
        string texturePath,
        string assetBundlePath,
        int itemId,
        bool isSelectable,
        bool isVIP = false
    ) => AddTextureItem(texturePath, assetBundlePath, itemId, isDefault: texturePath.Length == 0, isSelectable, isVIP);

    public CustoTextureScrollListItem AddTextureItem(
        string assetPath,
        string assetBundlePath,
        int itemId,
        bool isDefault,
        bool isSelectable,
        bool isVipOnly
    )
    {
        bool isStuck = isVipOnly && _stuckItemsContainer != null;
        CustoTextureScrollListItem item = isStuck ? AddItemTo(_stuckItemsContainer!) : AddItemToList();
        item.Init(assetPath, assetBundlePath, itemId, isDefault, isSelectable, isVipOnly: isStuck);
        return item;
    }

    public CustoTextureScrollListItem AddTextureItem(string path, int itemId, bool isDefault, bool isSelectable)
    {
        CustoTextureScrollListItem item = AddItemToList();
        item.Init(path, itemId, isDefault, isSelectable, isVipOnly: false);
        return item;
    }

    public void SelectItem(int index) => OnItemSelected(index);
}
