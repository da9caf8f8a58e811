using Zorvik.UI;

namespace Zorvik.Kivo.ResearchAndDevelopment.UI;

// Moves cards by drag and drop. With keys, one press picks a card up and another puts it down.
public sealed partial class PerformancePartUI
    : IPointerDownHandler,
        IPointerUpHandler,
        IPointerClickHandler,
        IBeginDragHandler,
        IDragHandler,
        IEndDragHandler,
        ISubmitHandler,
        ISelectHandler
{
    /// <summary>The card that has been held long enough to be dragged, until it starts to move.</summary>
    private static PerformancePartUI? _draggedPart;

    /// <summary>Whether a card from the inventory returns there if it is dropped outside all slots.</summary>
    [Authored]
    internal bool _dropOnSocketOnly = true;

    /// <summary>Whether the card can be dragged without holding it first.</summary>
    [Authored]
    internal bool _useInstantDrag = true;

    /// <summary>In seconds.</summary>
    [Authored]
    internal float _dragChargeDuration = 0.5f;

    [Authored]
    internal float _draggedScale = 1.1f;

    /// <summary>
    /// How steeply upwards the player must drag to take a card out of its list; 1 is straight up. Other movements scroll the list until the pointer
    /// leaves it.
    /// </summary>
    [Authored]
    internal float _minOrientationDragCoef = 0.8f;

    private PerformancePartSocketUI? _currentSocket;
    private ScrollView? _parentScrollRect;
    private Vector3 _offset;
    private Vector3 _originalPosition;
    private Vector2 _dragStartPosition;
    private bool _isDragged;
    private bool _hasBeenDragged;
    private bool _isPointerDown;
    private float _elapsedTime;

    public bool DropOnSocketOnly => _dropOnSocketOnly;
    public PerformancePartSocketUI? CurrentSocket
    {
        get => _currentSocket.Alive;
        set => _currentSocket = value;
    }

    /// <summary>The list that contains the card. Null in a deck.</summary>
    public ScrollView? ParentScrollRect
    {
        get => _parentScrollRect.Alive;
        set => _parentScrollRect = value;
    }

    private static PerformancePartUIManager? Manager => PerformancePartUIManager.TryGetInstance;

    public static void ReleaseDraggedPart() => _draggedPart = null;

    /// <summary>Places the card in the slot.</summary>
    public void SnapOnSocket(PerformancePartSocketUI socket)
    {
        if (Manager is not { } manager)
            return;
        bool isInList = socket.Type == SlotType.Inventory;
        if (!isInList)
            IsVisibleInList = true;
        ParentScrollRect = isInList ? manager.InventoryScrollRect : null;
        Transform anchor = isInList ? manager.InventoryPartsAnchor : manager.PartsAnchor;
        if (!ReferenceEquals(Transform.Parent, anchor))
            Transform.SetParent(anchor, keepWorldPlace: false);
        if (isInList)
            Transform.SetAsLastSibling();
        Transform.Position = socket.Transform.Position;
    }

    public void SnapOnCurrentSocket()
    {
        if (CurrentSocket is { } socket)
            Transform.Position = socket.Transform.Position;
    }

    /// <summary>Moves the card back to where it was picked up.</summary>
    public void ResetPosition()
    {
        if (CurrentSocket?.Type == SlotType.Inventory && Manager is { } manager)
            Transform.SetParent(manager.InventoryPartsAnchor);
        Transform.Position = _originalPosition;
    }

    /// <summary>Sets whether the card is enlarged because it was picked up with a key.</summary>
    public void SetLifted(bool isLifted) => InflateCard(isLifted ? 1f : 0f);

    /// <summary>Takes the card out of its list before it moves. The card still belongs to its slot.</summary>
    public void DetachFromSocket()
    {
        _originalPosition = Transform.Position;
        IsVisibleInList = true;
        if (Manager is { } manager)
            Transform.SetParent(manager.PartsAnchor);
    }

    public void OnPointerDown(PointerEventData data)
    {
        _isDragged = false;
        _hasBeenDragged = false;
        _isPointerDown = true;
        _elapsedTime = 0f;
        // The card keeps this offset from the pointer while it is dragged.
        if (TryGetMousePosition(data, out Vector3 position))
            _offset = position - Transform.Position;
        _part?.RemoveIsNewFlag();
    }

    public void OnPointerUp(PointerEventData data)
    {
        _isPointerDown = false;
        _elapsedTime = 0f;
        Transform.LocalScale = Vector3.One;
        if (!_hasBeenDragged)
            ToggleEnlarged();
        if (ReferenceEquals(_draggedPart, this))
            _draggedPart = null;
    }

    public void OnPointerClick(PointerEventData data)
    {
        if (!IsClickable || _hasBeenDragged)
            return;
        Manager?.OnPartClicked(this);
        _part!.RemoveIsNewFlag();
    }

    public void OnBeginDrag(PointerEventData data)
    {
        if (Manager is not { IsDragAuthorized: true, IsPartBeingDragged: false })
            return;
        _dragStartPosition = data.PressPosition;
        _hasBeenDragged = true;
        if (IsScrolling())
            ParentScrollRect!.OnBeginDrag(data);
        else if (IsDraggable)
        {
            StartDrag();
            InitDrag();
        }
    }

    public void OnDrag(PointerEventData data)
    {
        if (
            !_hasBeenDragged
            || Manager is not { } manager
            || !manager.IsDraggedPart(this)
            || (_draggedPart is not null && !ReferenceEquals(_draggedPart, this))
        )
            return;
        if (!_isDragged && IsScrolling() && IsDraggable && IsDraggedOutOfList(data))
        {
            ParentScrollRect!.OnEndDrag(data);
            StartDrag();
            InitDrag();
        }
        if (data.Delta.SquareLength > 1f)
            _elapsedTime = 0f;
        if (IsScrolling())
            ParentScrollRect!.OnDrag(data);
        else if (IsDraggable && TryGetMousePosition(data, out Vector3 position))
            Transform.Position = position - _offset;
    }

    public void OnEndDrag(PointerEventData data)
    {
        if (!_hasBeenDragged || Manager is not { } manager || !manager.IsDraggedPart(this))
            return;
        if (IsScrolling())
        {
            ParentScrollRect!.OnEndDrag(data);
            return;
        }
        if (!IsDraggable || !manager.IsPartBeingDragged)
            return;
        manager.DropPart(this);
        manager.SetDraggedPart(null);
        SnapOnCurrentSocket();
        FinishDrag();
    }

    /// <summary>Picks this card up. If another card was picked up before, places that card here.</summary>
    public void OnSubmit(EventData data)
    {
        _part?.RemoveIsNewFlag();
        if (IsClickable)
            Manager?.OnPartClicked(this);
        if (Manager is { IsDragAuthorized: true } manager && IsDraggable)
            manager.PressPart(this);
        else
            ToggleEnlarged();
    }

    public void OnSelect(EventData data) => Manager?.OnSelected(CurrentSocket);

    /// <summary>Shows or hides the enlarged card.</summary>
    public void ToggleEnlarged()
    {
        if (RnDBigCardPanel.TryGetInstance is not { } panel)
            return;
        if (panel.IsBigCardEnabled)
            panel.DisableBigCard();
        else if (_state == PerformancePartState.Found)
            panel.EnableBigCard(this);
    }

    protected override void OnFrame()
    {
        if (_useInstantDrag || !_isPointerDown || _isDragged)
            return;
        _elapsedTime += Clock.FrameTime;
        InflateCard(Maths.Clamp01(_elapsedTime / _dragChargeDuration));
        if (_elapsedTime >= _dragChargeDuration)
            StartDrag();
    }

    private bool IsScrolling() => !(_isDragged && _part is not null) && ParentScrollRect is not null;

    /// <summary>Returns whether the movement takes the card out of its list, instead of scrolling the list.</summary>
    private bool IsDraggedOutOfList(PointerEventData data) =>
        Vector2.Dot(Vector2.Up, (data.Position - _dragStartPosition).Normalized) >= _minOrientationDragCoef
        || !UiPoint.IsInside(ParentScrollRect!.Viewport, data.Position, data.PressCamera);

    private void StartDrag()
    {
        if (_state != PerformancePartState.Found)
            return;
        _isDragged = true;
        _draggedPart = this;
        if (!_useInstantDrag)
            InflateCard(1f);
    }

    private void InitDrag()
    {
        DetachFromSocket();
        _draggedPart = null;
        Manager?.ReleaseDraggedPart();
        Manager?.SetDraggedPart(this);
    }

    private void FinishDrag()
    {
        if (_isDragged)
            Transform.LocalScale = Vector3.One;
        _isDragged = false;
        if (ReferenceEquals(_draggedPart, this))
            _draggedPart = null;
    }

    private void ResetDrag()
    {
        _currentSocket = null;
        _parentScrollRect = null;
        _offset = default;
        _originalPosition = default;
        _dragStartPosition = default;
        _isDragged = false;
        _hasBeenDragged = false;
        _isPointerDown = false;
        _elapsedTime = 0f;
        Transform.LocalScale = Vector3.One;
    }

    private void InflateCard(float ratio)
    {
        float scale = Maths.Lerp(1f, _draggedScale, ratio);
        Transform.LocalScale = new Vector3(scale, scale, scale);
    }

    /// <summary>Returns the pointer's position on the plane of the cards.</summary>
    private bool TryGetMousePosition(PointerEventData data, out Vector3 position)
    {
        position = default;
        return Manager?.PartsAnchor is UiRect plane && UiPoint.TryToWorld(plane, data.Position, data.PressCamera, out position);
    }
}
