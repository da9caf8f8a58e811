using Zorvik.Kivo.Analytics;

namespace Zorvik.Kivo.ResearchAndDevelopment.UI;

/// <summary>Manages all cards and their slots: which card is dragged, and where it would be placed.</summary>
public sealed class PerformancePartUIManager : Singleton<PerformancePartUIManager>
{
    [Authored]
    internal RnDMenu _menu = null!;

    // Parents of the cards. The first one is for the deck and the dragged card, the second one for the inventory.
    [Authored]
    internal Transform _partsAnchor = null!;

    [Authored]
    internal Transform _inventoryPartsAnchor = null!;

    [Authored]
    internal ScrollView _inventoryScrollRect = null!;

    private readonly List<IRnDHoverable> _hoverables = new(16);
    private readonly List<IRnDHoverable> _hovered = new(8);
    private readonly List<PerformancePartUI> _performanceParts = new(16);
    private IRnDHoverable? _selectedHoverable;
    private PerformancePartUI? _draggedPart;
    private PerformancePartUI? _pickedPart;
    private Listeners<Action<PerformancePartUI>> _partClickedEvent;
    private Listeners<Action<PerformancePartUI>> _partDragStartedEvent;
    private Listeners<Action<PerformancePartUI>> _partDragFinishedEvent;
    private Listeners<Action<PerformancePartSocketUI>> _socketClickedEvent;
    private Listeners<Action<PerformancePartUI?>> _pickedPartChangedEvent;

    public event Action<PerformancePartUI> PartClickedEvent
    {
        add => _partClickedEvent.Add(value);
        remove => _partClickedEvent.Remove(value);
    }

    public event Action<PerformancePartSocketUI> SocketClickedEvent
    {
        add => _socketClickedEvent.Add(value);
        remove => _socketClickedEvent.Remove(value);
    }

    public event Action<PerformancePartUI> PartDragStartedEvent
    {
        add => _partDragStartedEvent.Add(value);
        remove => _partDragStartedEvent.Remove(value);
    }

    public event Action<PerformancePartUI> PartDragFinishedEvent
    {
        add => _partDragFinishedEvent.Add(value);
        remove => _partDragFinishedEvent.Remove(value);
    }

    /// <summary>Raised when a card was picked up with a key, or with null when it was put down.</summary>
    public event Action<PerformancePartUI?> PickedPartChangedEvent
    {
        add => _pickedPartChangedEvent.Add(value);
        remove => _pickedPartChangedEvent.Remove(value);
    }

    public RnDMenu Menu => _menu;
    public Transform PartsAnchor => _partsAnchor;
    public Transform InventoryPartsAnchor => _inventoryPartsAnchor;
    public ScrollView InventoryScrollRect => _inventoryScrollRect;
    public IReadOnlyList<PerformancePartUI> PerformanceParts => _performanceParts;
    public bool IsPartBeingDragged => _draggedPart is not null;
    public bool IsDragAuthorized => _menu.IsDragAuthorized;

    /// <summary>The card that was picked up with a key and not put down yet.</summary>
    public PerformancePartUI? PickedPart => _pickedPart;

    /// <summary>A free slot of the deck for a card that was picked up in the inventory, or null.</summary>
    internal Selectable? SocketForPickedPart =>
        _pickedPart is { CurrentSocket.Type: SlotType.Inventory } part ? FindFreeSocket(part)?._selectable : null;

    /// <param name="anchor">The parent of the card. Null uses the parent of the deck's cards.</param>
    public PerformancePartUI InstantiatePart(PerformancePartSocketUI socket, Transform? anchor)
    {
        PerformancePartUI card = AcquirePart(anchor);
        card.Init(
            socket.Slot!.Part!,
            PartUIPermissions.IsClickable | PartUIPermissions.IsDraggable,
            PerformancePartSide.Front,
            PerformancePartState.Found
        );
        socket.SnapPart(card);
        socket.OnPositionChanged();
        return card;
    }

    public PerformancePartUI InstantiateUnfoundPart(PerformancePartSocketUI socket, PerformancePartDescription partDesc, Transform? anchor)
    {
        PerformancePartUI card = AcquirePart(anchor);
        card.Init(partDesc);
        card.Transform.Position = socket.Transform.Position;
        socket.SnapPart(card);
        socket.OnPositionChanged();
        return card;
    }

    public void RegisterHoverable(IRnDHoverable hoverable)
    {
        if (!_hoverables.Contains(hoverable))
            _hoverables.Add(hoverable);
    }

    public void UnregisterHoverable(IRnDHoverable hoverable)
    {
        _hoverables.Remove(hoverable);
        _hovered.Remove(hoverable);
        if (ReferenceEquals(_selectedHoverable, hoverable))
            SelectHoverable(null);
    }

    public void RegisterPart(PerformancePartUI part) => _performanceParts.Add(part);

    public void UnregisterPart(PerformancePartUI part) => _performanceParts.Remove(part);

    public PerformancePartUI? FindPartUI(int partDescUID) => _performanceParts.Find(card => card.Part?.PartDescUID == partDescUID);

    /// <param name="part">Null to stop dragging.</param>
    public void SetDraggedPart(PerformancePartUI? part)
    {
        PerformancePartUI? former = _draggedPart;
        // The next card starts without a target.
        if (former is not null)
            SelectHoverable(null);
        _hovered.Clear();
        _draggedPart = null;
        if (former is not null)
            _partDragFinishedEvent.Alive?.Invoke(former);
        if (part is null)
            return;
        ReturnPickedPart();
        _draggedPart = part;
        part.Transform.SetAsLastSibling();
        _partDragStartedEvent.Alive?.Invoke(part);
    }

    public void DropPart(PerformancePartUI part)
    {
        if (_selectedHoverable is { } target)
        {
            target.OnPartDrop(part);
            if (part is { Part: { } fitted, CurrentSocket.Type: SlotType.Deck })
                ResearchAnalytics.ReportPartEquipped(fitted);
        }
        else if (part.DropOnSocketOnly)
            part.ResetPosition();
    }

    /// <summary>Returns the dragged or picked card to its slot.</summary>
    public void ReleaseDraggedPart()
    {
        ReturnPickedPart();
        if (_draggedPart is not { } part)
            return;
        if (part.CurrentSocket is { } socket)
            part.SnapOnSocket(socket);
        SetDraggedPart(null);
    }

    /// <summary>Returns true if this card or no card at all is dragged.</summary>
    public bool IsDraggedPart(PerformancePartUI partUI) =>
        _draggedPart?.Part is not { } part || part.PartDescUID == partUI.Part?.PartDescUID;

    public PerformancePartSocketUI? FindFreeSocket(PerformancePartUI part) =>
        _hoverables.Find(target => target is PerformancePartSocketUI { PartUI: null, IsLocked: false }) as PerformancePartSocketUI;

    public void OnPartClicked(PerformancePartUI part) => _partClickedEvent.Alive?.Invoke(part);

    public void OnSocketClicked(PerformancePartSocketUI socket)
    {
        if (_pickedPart is not null)
            PlacePickedPart(socket);
        else
            _socketClickedEvent.Alive?.Invoke(socket);
    }

    /// <summary>Moves a part from the deck to the inventory.</summary>
    public void UnequipPart(PerformancePartUI part)
    {
        if (RnDHelpers.GetRnDProfile() is { } profile)
            _menu.InventoryPanel.CreateNewEmptySocket(profile.FindEmptySlotInInventory()).SnapPart(part);
    }

    public void ShowStatsPointIndicator(RnDPerformanceStat stat)
    {
        foreach (PerformancePartUI card in _performanceParts)
            card.ShowStatPointsIndicator(stat);
    }

    public void HideStatsPointsIndicator()
    {
        foreach (PerformancePartUI card in _performanceParts)
            card.HideStatPointsIndicator();
    }

    // Keys and gamepads.

    /// <summary>Picks a card up. A second press on the same card enlarges it. A press on another card places the picked card there.</summary>
    public void PressPart(PerformancePartUI part)
    {
        if (_pickedPart is not { } taken)
        {
            _pickedPart = part;
            part.SetLifted(true);
            _pickedPartChangedEvent.Alive?.Invoke(part);
        }
        else if (ReferenceEquals(taken, part))
        {
            ReturnPickedPart();
            part.ToggleEnlarged();
        }
        else if (part.CurrentSocket is { } socket)
            PlacePickedPart(socket);
    }

    /// <summary>Previews the move of the picked card to the selected place, if that is allowed.</summary>
    public void OnSelected(IRnDHoverable? target)
    {
        if (_pickedPart is { } taken)
            SelectHoverable(target is not null && CanReceive(target, taken) ? target : null);
    }

    public void PlacePickedPart(IRnDHoverable target)
    {
        if (_pickedPart is not { } part)
            return;
        bool canReceive = CanReceive(target, part);
        ReturnPickedPart();
        if (!canReceive)
            return;
        part.DetachFromSocket();
        SetDraggedPart(part);
        SelectHoverable(target);
        DropPart(part);
        SetDraggedPart(null);
        part.SnapOnCurrentSocket();
    }

    /// <summary>Puts the picked card down again without moving it.</summary>
    public void ReturnPickedPart()
    {
        if (_pickedPart is not { } part)
            return;
        SelectHoverable(null);
        _pickedPart = null;
        part.SetLifted(false);
        _pickedPartChangedEvent.Alive?.Invoke(null);
    }

    protected override void OnFrame()
    {
        if (_draggedPart is not { } part)
            return;
        foreach (IRnDHoverable target in _hoverables)
        {
            bool isOver = AreOverlapping(target, part);
            if (isOver == _hovered.Contains(target))
                continue;
            if (isOver)
                _hovered.Add(target);
            else
                _hovered.Remove(target);
        }
        SelectHoverable(_hovered.Find(static target => target is RnDUnequipZoneUI) ?? FindNearest(part));
    }

    protected override void OnDestroy()
    {
        _hoverables.Clear();
        _hovered.Clear();
        _draggedPart = null;
        _pickedPart = null;
        _selectedHoverable = null;
        base.OnDestroy();
    }

    /// <summary>Takes a card from the pool. Cards in the inventory stay empty until they are in the visible part of the list.</summary>
    private PerformancePartUI AcquirePart(Transform? anchor) =>
        RnDPartsPool.AcquirePart(anchor ?? _partsAnchor, isInSight: !ReferenceEquals(anchor, _inventoryPartsAnchor));

    private static bool CanReceive(IRnDHoverable target, PerformancePartUI part) =>
        !target.IsLocked && target.AreCompatible(part) && !ReferenceEquals(target, part.CurrentSocket);

    private static bool AreOverlapping(IRnDHoverable target, PerformancePartUI part)
    {
        if (target.IsLocked || !target.AreCompatible(part) || target.Transform is not UiRect area || part.Transform is not UiRect card)
            return false;
        Span<Vector3> corners = stackalloc Vector3[4];
        card.GetWorldCorners(corners);
        foreach (Vector3 corner in corners)
            if (Contains(area, corner))
                return true;
        return Contains(area, card.Position);
    }

    private static bool Contains(UiRect area, Vector3 point)
    {
        var local = (Vector2)area.InverseTransformPoint(point);
        Rect rect = area.Rect;
        return local.X >= rect.XMin && local.X <= rect.XMax && local.Y >= rect.YMin && local.Y <= rect.YMax;
    }

    private IRnDHoverable? FindNearest(PerformancePartUI part)
    {
        IRnDHoverable? nearest = null;
        float least = float.MaxValue;
        foreach (IRnDHoverable target in _hovered)
        {
            float distance = (target.Transform.Position - part.Transform.Position).SquareLength;
            if (distance < least)
            {
                nearest = target;
                least = distance;
            }
        }
        return nearest;
    }

    private void SelectHoverable(IRnDHoverable? target)
    {
        if (ReferenceEquals(target, _selectedHoverable) || (_draggedPart ?? _pickedPart) is not { } part)
            return;
        IRnDHoverable? former = _selectedHoverable;
        _selectedHoverable = target;
        former?.OnPartExit(part);
        target?.OnPartEnter(part);
    }
}
