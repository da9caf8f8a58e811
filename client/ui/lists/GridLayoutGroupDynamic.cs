namespace Zorvik.UI;

public enum ContentAlign
{
    First = 0,
    Center = 1,
    Last = 2,
}

/// <summary>Whether the first item lies at the left or lower end, or at the other one.</summary>
public enum ContentWay
{
    Positive = 0,
    Negative = 1,
}

/// <summary>
/// Lays out any number of items in a scroll view with a handful of cells: those in sight are bound to items, and who fills the cells is
/// told which. Items count as their owner numbers them. Slots count from the left or lower end. The content is tied to the view by its middle.
/// </summary>
[FrameOrder(10)]
public partial class GridLayoutGroupDynamic : UiBehaviour
{
    private const int NoItem = int.MaxValue, Unbound = -1, ExtraCells = 3;

    [Authored] internal Vector2 _cellSize;
    [Authored] internal float _spacing;
    [Authored] internal int _nbVirtualChildren;
    [Authored] internal ScrollView? _scrollRect;
    [Authored] internal bool _isVertical;

    /// <summary>Where less than a view full of items lies, and what a longer list shows first.</summary>
    [Authored] internal ContentAlign _contentAlign = ContentAlign.Center;
    [Authored] internal ContentWay _contentWay;

    /// <summary>Cells are copies of it, as far from the middle across the list. Without it the children are the cells.</summary>
    [Authored(Optional = true)] internal SceneObject? _itemTemplate;
    [Authored] internal Padding _padding;
    [Authored] internal bool _enableEdgeItemsFading;

    /// <summary>The part of a step in which a cell at the edge fades.</summary>
    [Authored] internal float _edgeItemsFadeClearanceRatio = 0.5f;

    /// <summary>Across the list the content is as large as a cell.</summary>
    [Authored] internal bool _fitContentToCellSize = true;

    /// <summary>Seconds.</summary>
    [Authored] internal float _animMoveDuration = 0.2f;
    [Authored] internal AnimationCurve _animMoveCurve = new();

    private readonly List<int> _freeRectIds = [];
    private readonly Dictionary<int, CanvasGroup> _itemsCanvasGroup = [];
    private List<UiRect> _rectChildrens = [];
    private List<int> _listId = [];
    private float _scrollRectLenght, _contentLenght, _lastPosition;
    private int _wantedCenterId = NoItem;
    private Listeners<Action<UiRect, int>> _initCellEvent, _deInitCellEvent;
    private Listeners<Action> _reinitFinishedEvent;

    /// <summary>A cell shows an item from now on, and wants to be filled.</summary>
    public event Action<UiRect, int> InitCell { add => _initCellEvent.Add(value); remove => _initCellEvent.Remove(value); }

    /// <summary>A cell no longer shows the item, and gives back what it holds.</summary>
    public event Action<UiRect, int> DeInitCell { add => _deInitCellEvent.Add(value); remove => _deInitCellEvent.Remove(value); }

    public event Action ReinitFinished { add => _reinitFinishedEvent.Add(value); remove => _reinitFinishedEvent.Remove(value); }

    // What is changed here counts from the next Reinit on.

    public int NbVirtualChildren { get => _nbVirtualChildren; set => _nbVirtualChildren = value; }
    public Vector2 CellSize { get => _cellSize; set => _cellSize = value; }
    public float Spacing { get => _spacing; set => _spacing = value; }
    public ScrollView? ScrollRect { get => _scrollRect; set => _scrollRect = value; }
    public bool IsVertical { get => _isVertical; set => _isVertical = value; }
    public ContentAlign ContentAlignMode { get => _contentAlign; set => _contentAlign = value; }
    public ContentWay ContentWayMode { get => _contentWay; set => _contentWay = value; }
    public SceneObject? ItemTemplate { get => _itemTemplate; set => _itemTemplate = value; }
    public bool EnableEdgeItemsFading { get => _enableEdgeItemsFading; set => _enableEdgeItemsFading = value; }
    public bool FitContentToCellSize { get => _fitContentToCellSize; set => _fitContentToCellSize = value; }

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
            if (_padding.Equals(value)) return;
            _padding = value;
            if (IsActiveAndEnabled) UiLayout.MarkDirty(UiRect);
        }
    }

    /// <summary>The cells.</summary>
    public List<UiRect> RectChildrens { get => _rectChildrens; set => _rectChildrens = value; }

    /// <summary>The number of the cell that shows each slot, or -1.</summary>
    public List<int> ListId { get => _listId; set => _listId = value; }

    private ScrollRectSnap? Snap => _scrollRect as ScrollRectSnap;
    private UiAxis Axis => _isVertical ? UiAxis.Vertical : UiAxis.Horizontal;
    private bool IsReversed => _contentWay == ContentWay.Negative;

    /// <summary>Shows the present number of items, each of them anew.</summary>
    /// <param name="keepPosition">Otherwise the list begins where it is aligned, or where somebody last wanted it to be.</param>
    public virtual void Reinit(bool keepPosition)
    {
        Restart(keepPosition);
        PlaceChildrens();
        _reinitFinishedEvent.Alive?.Invoke();
    }

    /// <summary>The cells are there before anybody sees the list.</summary>
    internal void Prepare() => InstanciateItems();

    /// <summary>Has all cells in sight filled again.</summary>
    public void RefreshItems()
    {
        for (int slot = 0; slot < _listId.Count; slot++)
            if (_listId[slot] != Unbound) _initCellEvent.Alive?.Invoke(_rectChildrens[_listId[slot]], GetInternCellId(slot));
    }

    /// <summary>The slot of an item, or the item of a slot.</summary>
    public int GetInternCellId(int id) => IsReversed ? _listId.Count - 1 - id : id;

    /// <summary>The cell that shows an item, if it is in sight.</summary>
    public UiRect? GetActiveChildById(int virtualChildrenId)
    {
        if (virtualChildrenId >= _listId.Count)
            Logger.LogError(nameof(GetActiveChildById), $"id {virtualChildrenId} not correct. list size : {_listId.Count}");
        if (virtualChildrenId < 0 || virtualChildrenId >= _listId.Count) return null;
        int cell = _listId[GetInternCellId(virtualChildrenId)];
        return cell == Unbound ? null : _rectChildrens[cell];
    }

    protected override void OnFirstFrame()
    {
        InstanciateItems();
        Reinit(keepPosition: false);
    }

    /// <summary>After the view has moved its content.</summary>
    protected override void OnLateFrame()
    {
        // The layout has run for the first time, or the window has changed.
        if (GetScrollRectLength() != _scrollRectLenght)
        {
            bool hadRoom = _scrollRectLenght > 0f;
            InstanciateItems();
            Reinit(keepPosition: hadRoom);
            // Tied to the view by its middle, the content has moved along.
            if (hadRoom) SetScrollNormalizedPosition(_lastPosition);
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
        (_initCellEvent, _deInitCellEvent) = (default, default);
        base.OnDestroy();
    }

    private void Restart(bool keepPosition)
    {
        for (int slot = 0; slot < _listId.Count; slot++)
            if (_listId[slot] != Unbound) _deInitCellEvent.Alive?.Invoke(_rectChildrens[_listId[slot]], GetInternCellId(slot));

        _rectChildrens.Clear();
        for (int i = 0; i < Transform.ChildCount; i++)
            if (Transform.GetChild(i) is UiRect cell) _rectChildrens.Add(cell);
        _scrollRectLenght = GetScrollRectLength();
        InitRect();

        foreach (CanvasGroup group in _itemsCanvasGroup.Values)
            if (group != null) group.Alpha = 1f;
        _itemsCanvasGroup.Clear();
        _listId.Clear();
        (_firstBound, _lastBound) = (0, -1);
        _freeRectIds.Clear();
        for (int i = 0; i < _nbVirtualChildren; i++) _listId.Add(Unbound);
        for (int i = 0; i < _rectChildrens.Count; i++)
        {
            _freeRectIds.Add(i);
            _rectChildrens[i].SceneObject.SetActive(false);
        }
        if (!keepPosition) SetScrollNormalizedPosition(GetFirstPosition());
        ConstructList();
    }

    /// <summary>As many cells as the view can show, and some to spare. They are only ever added.</summary>
    private void InstanciateItems()
    {
        if (_itemTemplate == null) return;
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
        if (!_fitContentToCellSize) return;
        if (_isVertical) UiRect.SetSize(UiAxis.Horizontal, _cellSize.X + _padding.Horizontal);
        else UiRect.SetSize(UiAxis.Vertical, _cellSize.Y + _padding.Vertical);
    }

    private float GetFirstPosition()
    {
        if (_scrollRectLenght > _contentLenght) return 0f;
        if (_wantedCenterId != NoItem) return GetCenterItemNormalizedPosition(_wantedCenterId);
        if (_contentAlign == ContentAlign.Center) return 0.5f;
        return _contentAlign == ContentAlign.First == IsReversed ? 1f : 0f;
    }
}
