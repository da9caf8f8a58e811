namespace Zorvik.Kivo.Customization.UI;

/// <summary>The available colours for one area of a livery or sticker.</summary>
public sealed class CustoColorScrollList : SelectionScrollList<CustoColorScrollListItem>
{
    /// <summary>Contains colours that stay visible while the list scrolls. Placed before the list.</summary>
    [Authored]
    internal UiRect? _stuckItemsContainer;

    public void ClearBeforeAdding() => HideAllItems();

    public CustoColorScrollListItem AddItem(Color color, int itemId, bool isDefault) =>
        AddColorItem(color, itemId, isDefault, isShiny: false, Color.White, isVIP: false, alwaysOnTop: false);

    public CustoColorScrollListItem AddItem(
        Color color,
        int itemId,
        bool isDefault,
        bool isShiny,
        Color shinyColor,
        bool isVIP,
        bool alwaysOnTop
    ) => AddColorItem(color, itemId, isDefault, isShiny, shinyColor, isVIP, alwaysOnTop);

    public CustoColorScrollListItem AddColorItem(
        Color color,
        int itemId,
        bool isDefault,
        bool isShiny,
        Color shinyColor,
        bool isVIP,
        bool alwaysOnTop
    )
    {
        CustoColorScrollListItem item = alwaysOnTop && _stuckItemsContainer != null ? AddItemTo(_stuckItemsContainer) : AddItemToList();
        item.Init(color, itemId, isDefault, isShiny, shinyColor, isVIP);
        if (isShiny)
            item.ItemPressedEvent += OnShinyItemSelected;
        return item;
    }

    public void SelectItem(int index, bool focus)
    {
        OnItemSelected(index);
        if (focus)
            FocusOnItem(index);
    }

    /// <summary>Returns the index of a displayed item, or -1 if it isn't displayed.</summary>
    public int IndexOfDisplayedItem(int itemId)
    {
        for (int i = 0; i < DisplayedItemsCount; i++)
            if (DisplayedItems[i].ItemId == itemId)
                return i;
        return -1;
    }
}
