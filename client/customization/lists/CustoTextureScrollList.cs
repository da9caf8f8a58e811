namespace Zorvik.Kivo.Customization.UI;

/// <summary>Liveries or stickers, by their pictures.</summary>
public sealed class CustoTextureScrollList : SelectionScrollList<CustoTextureScrollListItem>
{
    /// <summary>Before the row, for what only VIP players may have.</summary>
    [Authored(Optional = true)] internal UiRect? _stuckItemsContainer;

    public void ClearBeforeAdding() => HideAllItems();

    /// <param name="texturePath">Empty for the choice of none.</param>
    /// <param name="assetBundlePath">Of the bundle with the picture; empty when the picture has a path of its own.</param>
    public CustoTextureScrollListItem AddItem(string texturePath, string assetBundlePath, int itemId, bool isSelectable, bool isVIP = false) =>
        AddTextureItem(texturePath, assetBundlePath, itemId, isDefault: texturePath.Length == 0, isSelectable, isVIP);

    public CustoTextureScrollListItem AddTextureItem(string assetPath, string assetBundlePath, int itemId, bool isDefault, bool isSelectable, bool isVipOnly)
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
