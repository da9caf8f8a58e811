namespace Zorvik.UI;

/// <summary>Makes a <see cref="GridLayoutGroupDynamic"/> scroll to an item when a control within the item is selected.</summary>
public class BaseGridLayoutSubItem : Component, ISelectHandler
{
    private int _itemIndex = -1;

    public int ItemIndex
    {
        get => _itemIndex;
        set => _itemIndex = value;
    }

    public virtual void OnSelect(EventData data) =>
        MoveToItem(GetComponentInParent<GridLayoutGroupDynamic>(includeInactive: true), _itemIndex);

    public virtual void MoveToItem(GridLayoutGroupDynamic? gridLayout, int itemIndex)
    {
        if (gridLayout != null && itemIndex >= 0 && itemIndex < gridLayout.NbVirtualChildren)
            gridLayout.CenterToItem(itemIndex);
    }
}
