namespace Zorvik.UI;

// Assigns items to cells and positions them.
public partial class GridLayoutGroupDynamic
{
    // The first and the last visible slot. Slots are the places of the items, counted from the left or lower end.
    private int _firstBound;
    private int _lastBound = -1;

    /// <summary>The slot of the selected item while the player has scrolled it away; otherwise -1.</summary>
    private int _selectedSlot = Unbound;

    /// <summary>Returns the distance from the start of one cell to the start of the next.</summary>
    public float GetTotalCellSpacing() => _spacing + GetCellSize();

    public int GetNecessaryCellNumber() => (int)(GetScrollRectLength() / GetTotalCellSpacing()) + ExtraCells;

    internal float GetCellSize() => _isVertical ? _cellSize.Y : _cellSize.X;

    /// <summary>Returns the length of all cells, including the space after the last one.</summary>
    internal virtual float GetAllCellTotalSpacing() => GetTotalCellSpacing() * _nbVirtualChildren;

    /// <summary>Assigns cells to the visible slots. Cells outside the view are reused.</summary>
    internal virtual void ConstructList()
    {
        int count = _listId.Count;
        if (count < 1)
            return;
        float distance = GetScrollCurrentDistance();
        float step = GetTotalCellSpacing();
        int first = Math.Clamp((int)(distance / step), 0, count - 1);
        int last = Math.Clamp((int)((distance + _scrollRectLenght) / step) + 1, 0, count - 1);
        int selected = _selectedSlot;
        _selectedSlot = Unbound;
        if (selected != Unbound && (selected < first || selected > last))
            ReleaseCell(selected);
        // All other slots outside the previous range have no cells.
        for (int slot = Math.Max(last + 1, _firstBound); slot <= _lastBound; slot++)
            ReleaseCell(slot);
        for (int slot = _firstBound; slot < first && slot <= _lastBound; slot++)
            ReleaseCell(slot);
        _firstBound = first;
        _lastBound = last;
        for (int slot = first; slot <= last; slot++)
            if (_listId[slot] == Unbound)
                AddNewCell(slot);
    }

    internal virtual void PlaceChildrens()
    {
        float begin = GetPlacementBegin(GetCellSize());
        float step = GetTotalCellSpacing();
        for (int slot = _firstBound; slot <= _lastBound; slot++)
            if (_listId[slot] != Unbound)
                PlaceCell(slot, begin + slot * step, 0f);
    }

    /// <summary>Returns the centre of a slot in the content's coordinates.</summary>
    private protected virtual float GetSlotCenter(int slot) => GetPlacementBegin(GetCellSize()) + slot * GetTotalCellSpacing();

    /// <summary>Returns the centre of the first slot if its cell has the given length.</summary>
    private protected float GetPlacementBegin(float cellSize)
    {
        float begin = (_isVertical ? _padding.Bottom : _padding.Left) - (_contentLenght - cellSize) * 0.5f;
        if (Snap is not null || _scrollRectLenght <= _contentLenght || _contentAlign == ContentAlign.Center)
            return begin;
        float free = (_scrollRectLenght - _contentLenght) * 0.5f;
        bool isAlignedToLast = _contentAlign == ContentAlign.Last;
        return isAlignedToLast == IsReversed ? begin - free : begin + free;
    }

    /// <summary>Returns how far the list has scrolled past the start of the first cell.</summary>
    private protected float GetScrollCurrentDistance()
    {
        bool canScroll = _contentLenght >= _scrollRectLenght;
        float scrolled = canScroll ? (_contentLenght - _scrollRectLenght) * GetScrollNormalizedPosition() : 0f;
        float padding = _isVertical ? _padding.Bottom : _padding.Left;
        return scrolled - padding;
    }

    private protected float ViewLength => _scrollRectLenght;
    private protected float ContentLength => _contentLenght;

    private protected bool IsBound(int slot) => _listId[slot] != Unbound;

    private protected void PlaceCell(int slot, float along, float across)
    {
        UiRect cell = _rectChildrens[_listId[slot]];
        Vector3 template = _itemTemplate != null ? _itemTemplate.Transform.LocalPosition : default;
        cell.LocalPosition = _isVertical
            ? new Vector3(template.X + across, along, cell.LocalPosition.Z)
            : new Vector3(along, template.Y + across, cell.LocalPosition.Z);
    }

    /// <summary>Removes the cell of an invisible slot. The selected item keeps its cell, because another one would get selected instead.</summary>
    private protected void ReleaseCell(int slot)
    {
        if (!IsBound(slot))
            return;
        // Views that stop at whole pages select the visible page.
        if (Snap is null && EventSystem.Current?.Selected.Alive?.Transform.IsChildOf(_rectChildrens[_listId[slot]]) == true)
            _selectedSlot = slot;
        else
            RemoveCell(slot);
    }

    private void RemoveCell(int slot)
    {
        int id = _listId[slot];
        UiRect cell = _rectChildrens[id];
        if (_itemsCanvasGroup.Remove(id, out CanvasGroup? group) && group != null)
            group.Alpha = 1f;
        _freeRectIds.Add(id);
        _listId[slot] = Unbound;
        cell.SceneObject.SetActive(false);
        _deInitCellEvent.Alive?.Invoke(cell, GetInternCellId(slot));
    }

    /// <summary>Assigns a cell to a slot. If none is free, this is tried again later.</summary>
    private protected void AddNewCell(int slot)
    {
        if (_freeRectIds.Count == 0)
            return;
        int id = _freeRectIds[0];
        _freeRectIds.RemoveAt(0);
        _listId[slot] = id;
        UiRect cell = _rectChildrens[id];
        cell.SceneObject.SetActive(true);
        if (_enableEdgeItemsFading)
            _itemsCanvasGroup[id] = cell.GetComponent<CanvasGroup>() ?? cell.SceneObject.AddComponent<CanvasGroup>();
        _initCellEvent.Alive?.Invoke(cell, GetInternCellId(slot));
    }

    private float GetScrollRectLength() =>
        _scrollRect == null ? 0f
        : _isVertical ? _scrollRect.UiRect.Size.Y
        : _scrollRect.UiRect.Size.X;

    /// <summary>Fades cells that are only partly visible.</summary>
    private void FadeEdgeItems()
    {
        if (!_enableEdgeItemsFading || _listId.Count == 0)
            return;
        float step = GetTotalCellSpacing();
        float near = GetScrollCurrentDistance() / step;
        float far = near + _scrollRectLenght / step;
        for (int slot = 0; slot < _listId.Count; slot++)
        {
            if (!IsBound(slot) || !_itemsCanvasGroup.TryGetValue(_listId[slot], out CanvasGroup? group))
                continue;
            float inSight = MathF.Min(slot + 1 - near, far - slot);
            group.Alpha = Maths.Clamp01(inSight / _edgeItemsFadeClearanceRatio);
        }
    }
}
