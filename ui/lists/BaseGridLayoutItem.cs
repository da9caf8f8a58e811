using Zorvik.Inputs;
using Way = Engine.MoveDirection;

namespace Zorvik.UI;

/// <summary>A cell of a dynamic list. The list scrolls when the player moves past the visible cells.</summary>
public class BaseGridLayoutItem : ButtonClassic
{
    private int _itemIndex = -1;
    private BaseUIHandler? _handler;

    /// <summary>Index of the displayed item; -1 if there is none. Set by the code that fills the cells.</summary>
    public int ItemIndex
    {
        get => _itemIndex;
        set => _itemIndex = value;
    }

    public BaseUIHandler? Handler
    {
        get => _handler.Alive;
        set => _handler = value;
    }

    private GridLayoutGroupDynamic? Grid => GetComponentInParent<GridLayoutGroupDynamic>(includeInactive: true);

    // These methods return null if OnMove goes to the next item of the list instead.
    public override Selectable? FindSelectableOnLeft() => FindItem(Way.Left) < 0 ? base.FindSelectableOnLeft() : null;

    public override Selectable? FindSelectableOnRight() => FindItem(Way.Right) < 0 ? base.FindSelectableOnRight() : null;

    public override Selectable? FindSelectableOnUp() => FindItem(Way.Up) < 0 ? base.FindSelectableOnUp() : null;

    public override Selectable? FindSelectableOnDown() => FindItem(Way.Down) < 0 ? base.FindSelectableOnDown() : null;

    public override void OnMove(AxisEventData data)
    {
        int item = IsActiveAndEnabled && IsInteractable() ? FindItem(data.Direction) : -1;
        if (item < 0)
            base.OnMove(data);
        else
        {
            data.Use();
            GoToItem(Grid, item);
        }
    }

    public override void OnSelect(EventData data)
    {
        base.OnSelect(data);
        if (Grid is not { } grid)
            return;
        if (InputManager.UsesSelection)
            grid.CenterToItemAnimated(_itemIndex);
        OnItemSelected();
        foreach (UiRect cell in grid.RectChildrens)
            if (cell.GetComponent<BaseGridLayoutItem>() is { } other && !ReferenceEquals(other, this))
                other.OnItemDeselected();
    }

    /// <summary>Scrolls to an item, and selects it if it already has a cell.</summary>
    public virtual void GoToItem(GridLayoutGroupDynamic? gridLayout, int itemIndex)
    {
        if (gridLayout == null || itemIndex < 0 || itemIndex >= gridLayout.NbVirtualChildren)
            return;
        gridLayout.CenterToItemAnimated(itemIndex);
        if (gridLayout.GetActiveChildById(itemIndex) is { } cell)
            Handler?.SetCurrentSelectable(cell.SceneObject);
    }

    public virtual void OnItemSelected() { }

    public virtual void OnItemDeselected() { }

    // For subclasses that handle selection without the list.
    public void OnSelectBase(EventData data) => base.OnSelect(data);

    public void OnDeselectBase(EventData data) => OnDeselect(data);

    protected override void OnEnable()
    {
        base.OnEnable();
        if (_handler == null)
            _handler = GetComponentInParent<BaseUIHandler>(includeInactive: true);
    }

    protected override void OnDestroy()
    {
        _handler = null;
        base.OnDestroy();
    }

    /// <summary>Returns the index of the next item in a direction, or -1 if there is none.</summary>
    private int FindItem(Way direction)
    {
        if (Navigation.Mode != NavigationMode.Automatic || Grid is not { } grid || direction == Way.None)
            return -1;
        bool isVertical = direction is Way.Up or Way.Down;
        if (isVertical != grid.IsVertical)
            return -1;
        bool isForward = direction is Way.Up or Way.Right;
        int item = _itemIndex + (isForward == (grid.ContentWayMode == ContentWay.Positive) ? 1 : -1);
        return item < grid.NbVirtualChildren ? item : -1;
    }
}
