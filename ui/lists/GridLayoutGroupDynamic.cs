namespace Zorvik.UI;

public enum ContentAlign
{
    First = 0,
    Center = 1,
    Last = 2,
}

/// <summary>Where the first item is placed. Positive is the left or lower end, negative is the right or upper end.</summary>
public enum ContentWay
{
    Positive = 0,
    Negative = 1,
}

/// <summary>Displays any number of items with only a few cells, which are reused. The content must be anchored to the centre of the view.</summary>
[FrameOrder(10)]
public partial class GridLayoutGroupDynamic : UiBehaviour
{
    private const int NoItem = int.MaxValue;
    private const int Unbound = -1;

    /// <summary>Cells for a partly visible item at each end, for the next item, and for the selected item if it is invisible.</summary>
    private const int ExtraCells = 4;

    [Authored]
    internal Vector2 _cellSize;

    [Authored]
    internal float _spacing;

    [Authored]
    internal int _nbVirtualChildren;

    [Authored(isOptional: false)]
    internal ScrollView? _scrollRect;

    [Authored]
    internal bool _isVertical;

    /// <summary>Position of the items if they don't fill the view; otherwise the initial scroll position.</summary>
    [Authored]
    internal ContentAlign _contentAlign = ContentAlign.Center;

    [Authored]
    internal ContentWay _contentWay;

    /// <summary>Template of the cells. Without a template, the existing children are used as cells.</summary>
    [Authored]
    internal SceneObject? _itemTemplate;

    [Authored]
    internal Padding _padding;

    [Authored]
    internal bool _enableEdgeItemsFading;

    /// <summary>Fraction of a cell's length over which it fades at the edge.</summary>
    [Authored]
    internal float _edgeItemsFadeClearanceRatio = 0.5f;

    /// <summary>Whether a vertical list is as wide as its cells, and a horizontal list as high.</summary>
    [Authored]
    internal bool _fitContentToCellSize = true;

    /// <summary>In seconds.</summary>
    [Authored]
    internal float _animMoveDuration = 0.2f;

    [Authored]
    internal AnimationCurve _animMoveCurve = new();

    private readonly List<int> _freeRectIds = [];
    private readonly Dictionary<int, CanvasGroup> _itemsCanvasGroup = [];
    private List<UiRect> _rectChildrens = [];
    private List<int> _listId = [];
    private float _scrollRectLenght;
    private float _contentLenght;
    private float _lastPosition;
    private int _wantedCenterId = NoItem;
    private Listeners<Action<UiRect, int>> _initCellEvent;
    private Listeners<Action<UiRect, int>> _deInitCellEvent;
    private Listeners<Action> _reinitFinishedEvent;

    /// <summary>Raised when a cell has been assigned to an item and must be filled.</summary>
    public event Action<UiRect, int> InitCell
    {
        add => _initCellEvent.Add(value);
        remove => _initCellEvent.Remove(value);
    }

    /// <summary>Raised when a cell no longer shows its item and must release its resources.</summary>
    public event Action<UiRect, int> DeInitCell
    {
        add => _deInitCellEvent.Add(value);
        remove => _deInitCellEvent.Remove(value);
    }

    public event Action ReinitFinished
    {
        add => _reinitFinishedEvent.Add(value);
        remove => _reinitFinishedEvent.Remove(value);
    }

    // Call Reinit after changing these.

    public int NbVirtualChildren
    {
        get => _nbVirtualChildren;
        set => _nbVirtualChildren = value;
    }

    public Vector2 CellSize
    {
        get => _cellSize;
        set => _cellSize = value;
    }

    public float Spacing
    {
        get => _spacing;
        set => _spacing = value;
    }

    public ScrollView? ScrollRect
    {
        get => _scrollRect;
        set => _scrollRect = value;
    }

    public bool IsVertical
    {
        get => _isVertical;
        set => _isVertical = value;
    }

    public ContentAlign ContentAlignMode
    {
        get => _contentAlign;
        set => _contentAlign = value;
    }

    public ContentWay ContentWayMode
    {
        get => _contentWay;
        set => _contentWay = value;
    }

    public SceneObject? ItemTemplate
    {
        get => _itemTemplate;
        set => _itemTemplate = value;
    }

    public bool EnableEdgeItemsFading
    {
        get => _enableEdgeItemsFading;
        set => _enableEdgeItemsFading = value;
    }

    public bool FitContentToCellSize
    {
        get => _fitContentToCellSize;
        set => _fitContentToCellSize = value;
    }

    public float EdgeItemsFadeClearanceRatio
    {
        get => _edgeItemsFadeClearanceRatio;
        set => _edgeItemsFadeClearanceRatio = MathF.Max(0.01f, value);
    }

    public Padding padding
    {
        get => _padding;
        set
        {
            if (_padding.Equals(value))
                return;
            _padding = value;
            if (IsActiveAndEnabled)
                UiLayout.MarkDirty(UiRect);
        }
    }

    /// <summary>The cells.</summary>
    public List<UiRect> RectChildrens
    {
        get => _rectChildrens;
        set => _rectChildrens = value;
    }

    /// <summary>
    /// Index of the cell for each slot, or -1 if the slot has no cell. Slots are the places of the items, counted from the left or lower end.
    /// </summary>
    public List<int> ListId
    {
        get => _listId;
        set => _listId = value;
    }

    private ScrollRectSnap? Snap => _scrollRect as ScrollRectSnap;
    private UiAxis Axis => _isVertical ? UiAxis.Vertical : UiAxis.Horizontal;
    private bool IsReversed => _contentWay == ContentWay.Negative;

    /// <summary>Rebuilds the list for the current number of items.</summary>
    /// <param name="keepPosition">If false, the list scrolls to its initial position, or to the item that was last requested.</param>
    public virtual void Reinit(bool keepPosition)
    {
        Restart(keepPosition);
        PlaceChildrens();
        _reinitFinishedEvent.Alive?.Invoke();
    }

    /// <summary>Creates the cells before the list becomes visible.</summary>
    internal void Prepare() => InstanciateItems();

    /// <summary>Raises <see cref="InitCell"/> for all cells that show an item.</summary>
    public void RefreshItems()
    {
        for (int slot = 0; slot < _listId.Count; slot++)
            if (_listId[slot] != Unbound)
                _initCellEvent.Alive?.Invoke(_rectChildrens[_listId[slot]], GetInternCellId(slot));
    }

    /// <summary>Converts between the index of an item and its slot, in both directions.</summary>
    public int GetInternCellId(int id) => IsReversed ? _listId.Count - 1 - id : id;

    /// <summary>Returns the cell of an item; null if it has none. Only visible items and the selected one have cells.</summary>
    public UiRect? GetActiveChildById(int virtualChildrenId)
    {
        if (virtualChildrenId >= _listId.Count)
            Logger.LogError(nameof(GetActiveChildById), $"id {virtualChildrenId} not correct. list size : {_listId.Count}");
        if (virtualChildrenId < 0 || virtualChildrenId >= _listId.Count)
            return null;
        int cell = _listId[GetInternCellId(virtualChildrenId)];
        return cell == Unbound ? null : _rectChildrens[cell];
    }

    protected override void OnFirstFrame()
    {
        InstanciateItems();
        Reinit(keepPosition: false);
    }

    /// <summary>Updates the cells after the view has moved its content.</summary>
    protected override void OnLateFrame()
    {
        // The layout has run for the first time, or the size of the window has changed.
        if (GetScrollRectLength() != _scrollRectLenght)
        {
            bool hadRoom = _scrollRectLenght > 0f;
            InstanciateItems();
            Reinit(keepPosition: hadRoom);
            // The content is anchored to the centre, so it has moved with the view.
            if (hadRoom)
                SetScrollNormalizedPosition(_lastPosition);
        }
        UpdateAnimation();
        ConstructList();
        PlaceChildrens();
        FadeEdgeItems();
        _lastPosition = GetScrollNormalizedPosition();
    }

    protected override void OnDestroy()
    {
        _rectChildrens.Clear();
        _initCellEvent = default;
        _deInitCellEvent = default;
        base.OnDestroy();
    }

    private void Restart(bool keepPosition)
    {
        for (int slot = 0; slot < _listId.Count; slot++)
            if (_listId[slot] != Unbound)
                _deInitCellEvent.Alive?.Invoke(_rectChildrens[_listId[slot]], GetInternCellId(slot));

        _rectChildrens.Clear();
        for (int i = 0; i < Transform.ChildCount; i++)
            if (Transform.GetChild(i) is UiRect cell)
                _rectChildrens.Add(cell);
        _scrollRectLenght = GetScrollRectLength();
        InitRect();

        foreach (CanvasGroup group in _itemsCanvasGroup.Values)
            if (group != null)
                group.Alpha = 1f;
        _itemsCanvasGroup.Clear();
        _listId.Clear();
        _firstBound = 0;
        _lastBound = -1;
        _selectedSlot = Unbound;
        _freeRectIds.Clear();
        for (int i = 0; i < _nbVirtualChildren; i++)
            _listId.Add(Unbound);
        for (int i = 0; i < _rectChildrens.Count; i++)
        {
            _freeRectIds.Add(i);
            _rectChildrens[i].SceneObject.SetActive(false);
        }
        if (!keepPosition)
            SetScrollNormalizedPosition(GetFirstPosition());
        ConstructList();
    }

    /// <summary>Creates as many cells as the view can show, and a few more. Cells are never removed.</summary>
    private void InstanciateItems()
    {
        if (_itemTemplate == null)
            return;
        for (int i = Transform.ChildCount; i < GetNecessaryCellNumber(); i++)
        {
            SceneObject cell = Clone(_itemTemplate, Transform);
            cell.Name = $"object{i}";
            cell.SetActive(false);
        }
    }

    private void InitRect()
    {
        float padding = _isVertical ? _padding.Vertical : _padding.Horizontal;
        _contentLenght = MathF.Max(GetAllCellTotalSpacing() - _spacing, GetCellSize()) + padding;
        UiRect.SetSize(Axis, _contentLenght);
        if (!_fitContentToCellSize)
            return;
        if (_isVertical)
            UiRect.SetSize(UiAxis.Horizontal, _cellSize.X + _padding.Horizontal);
        else
            UiRect.SetSize(UiAxis.Vertical, _cellSize.Y + _padding.Vertical);
    }

    private float GetFirstPosition()
    {
        if (_scrollRectLenght > _contentLenght)
            return 0f;
        if (_wantedCenterId != NoItem)
            return GetCenterItemNormalizedPosition(_wantedCenterId);
        if (_contentAlign == ContentAlign.Center)
            return 0.5f;
        bool isAlignedToFirst = _contentAlign == ContentAlign.First;
        return isAlignedToFirst == IsReversed ? 1f : 0f;
    }
}
