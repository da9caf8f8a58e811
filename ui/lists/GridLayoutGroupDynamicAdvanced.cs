/*
 * Extends the recycling list with a start position, a length and two offsets per slot, so cells
 * can differ in length and be moved without changing the scroll position. SetCustomSizes and
 * Reinit compute the start positions, and the MoveCell methods only store offsets. The inherited
 * late frame update then calls ConstructList and PlaceChildrens, which read them to bind and place
 * cells. The per-slot lists must match ListId in length, which Reinit ensures.
 */
namespace Zorvik.UI;

/// <summary>A list whose items can have individual lengths and offsets.</summary>
public sealed class GridLayoutGroupDynamicAdvanced : GridLayoutGroupDynamic
{
    // One value per slot: position, offset along the list, offset across the list, and length. Slots are counted from the left or lower end.
    private readonly List<float> _initialCellPos = [];
    private readonly List<float> _currentCellOffset = [];
    private readonly List<float> _currentCellOffset2 = [];
    private readonly List<float> _cellCustomSizes = [];

    /// <summary>Sets the length of each item. Call <see cref="Reinit"/> afterwards.</summary>
    /// <param name="sizes">An empty list makes all items equally long.</param>
    public void SetCustomSizes(List<float> sizes)
    {
        _cellCustomSizes.Clear();
        _cellCustomSizes.AddRange(sizes);
        // Sizes come in item order but are stored by slot, so the content way must be set before
        // this call.
        if (ContentWayMode == ContentWay.Negative)
            _cellCustomSizes.Reverse();
        RecomputeInitialCellPos();
    }

    /// <summary>Moves an item along the list. Positive offsets move it towards the first item.</summary>
    public void MoveCell(int id, float offset) =>
        _currentCellOffset[GetInternCellId(id)] = ContentWayMode == ContentWay.Negative ? offset : -offset;

    /// <summary>
    /// Not mirrored by the content way, which only reverses the order along the list.
    /// </summary>
    public void MoveCellOtherAxis(int id, float offset2) => _currentCellOffset2[GetInternCellId(id)] = offset2;

    public void MoveCell(int id, Vector2 offsetVector)
    {
        MoveCell(id, IsVertical ? offsetVector.Y : offsetVector.X);
        MoveCellOtherAxis(id, IsVertical ? offsetVector.X : offsetVector.Y);
    }

    public void ClearCellOffsets()
    {
        for (int slot = 0; slot < _currentCellOffset.Count; slot++)
            _currentCellOffset[slot] = _currentCellOffset2[slot] = 0f;
    }

    public float GetTotalCellSpacing(int slot) => Spacing + GetCellSize(slot);

    /// <summary>Returns the distance from item id2 to item id1 in cells. Positive distances go to the right or up.</summary>
    public float GetCellNormalizedPositionDiff(int id1, int id2) =>
        GetCellNormalizedPosition(GetInternCellId(id1)) - GetCellNormalizedPosition(GetInternCellId(id2));

    /// <summary>
    /// The offsets and start positions must be rebuilt first, because the base method binds and
    /// places cells and reads them for each slot.
    /// </summary>
    public override void Reinit(bool keepPosition)
    {
        ReadOnlySpan<List<float>> offsetLists = [_currentCellOffset, _currentCellOffset2];
        foreach (List<float> offsets in offsetLists)
        {
            offsets.Clear();
            for (int slot = 0; slot < NbVirtualChildren; slot++)
                offsets.Add(0f);
        }
        RecomputeInitialCellPos();
        base.Reinit(keepPosition);
    }

    public override float GetCenterItemNormalizedPosition(int centerId)
    {
        if (centerId < 0 || centerId >= ListId.Count)
            return 0f;
        if (ScrollRect is ScrollRectSnap && ContentLength >= ViewLength)
            Logger.LogWarning(nameof(GridLayoutGroupDynamicAdvanced), "Not implemented for ScrollRectSnap");
        return GetCenterPosition(GetInternCellId(centerId));
    }

    internal override float GetAllCellTotalSpacing()
    {
        if (_cellCustomSizes.Count == 0)
            return base.GetAllCellTotalSpacing();
        float sum = 0f;
        foreach (float size in _cellCustomSizes)
            sum += Spacing + size;
        // Includes the space after the last item, which InitRect subtracts: lengths 50 and 80 with
        // spacing 10 give 150, so the content is 140 long plus padding.
        return sum;
    }

    internal override void ConstructList()
    {
        float distance = GetScrollCurrentDistance();
        // Offsets can bring any slot into view, so all are checked instead of one range. Releasing
        // comes first to free cells for the second loop. A selected cell that ReleaseCell keeps
        // stays bound, and is tried again on the next call.
        for (int slot = 0; slot < ListId.Count; slot++)
            if (IsBound(slot) && !IsVisible(slot, distance))
                ReleaseCell(slot);
        for (int slot = 0; slot < ListId.Count; slot++)
            if (!IsBound(slot) && IsVisible(slot, distance))
                AddNewCell(slot);
    }

    internal override void PlaceChildrens()
    {
        for (int slot = 0; slot < ListId.Count; slot++)
            if (IsBound(slot))
                PlaceCell(slot, GetSlotCenter(slot), _currentCellOffset2[slot]);
    }

    /// <summary>
    /// The begin value depends on this cell's own length, which turns its start into a centre. For
    /// lengths 50 and 80, spacing 10 and no padding in a shorter view, slot 1 gets -30 + 60 = 30
    /// and ends at 70, the end of the content.
    /// </summary>
    private protected override float GetSlotCenter(int slot) =>
        GetPlacementBegin(GetCellSize(slot)) + _initialCellPos[slot] + _currentCellOffset[slot];

    private float GetCellSize(int slot) => slot < _cellCustomSizes.Count ? _cellCustomSizes[slot] : GetCellSize();

    private float GetCellNormalizedPosition(int slot) => (_initialCellPos[slot] + _currentCellOffset[slot]) / GetTotalCellSpacing(slot);

    /// <summary>
    /// A cell that just touches an edge counts as visible. With length 100, distance 250 and a view
    /// of 200, places from 150 to 450 pass.
    /// </summary>
    private bool IsVisible(int slot, float distance)
    {
        float place = _initialCellPos[slot] + _currentCellOffset[slot];
        return place >= distance - GetCellSize(slot) && place <= distance + ViewLength;
    }

    /// <summary>
    /// Places leave out the padding, which GetPlacementBegin and GetScrollCurrentDistance account
    /// for.
    /// </summary>
    private void RecomputeInitialCellPos()
    {
        _initialCellPos.Clear();
        float place = 0f;
        for (int slot = 0; slot < NbVirtualChildren; slot++)
        {
            _initialCellPos.Add(place);
            place += GetTotalCellSpacing(slot);
        }
    }
}
