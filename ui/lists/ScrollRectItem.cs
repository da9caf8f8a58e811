namespace Zorvik.UI;

/// <summary>An item of a scroll list. Tracks whether it is visible.</summary>
public class ScrollRectItem : ButtonClassic
{
    private readonly Vector3[] _corners = new Vector3[4];
    private UiRect? _itemTemplate;
    private UiRect? _rectTransform;
    private ScrollView? _scrollRect;
    private bool _isVisible;
    private bool _visibilityInitialized;
    private int _itemIndex;
    private Action<ScrollRectItem>? _ownHandler;
    private Listeners<Action<ScrollRectItem>> _itemClickedEvent;

    public event Action<ScrollRectItem> ItemClickedEvent
    {
        add => _itemClickedEvent.Add(value);
        remove => _itemClickedEvent.Remove(value);
    }

    /// <summary>Whether at least a part of the item is visible.</summary>
    public bool IsVisible => _isVisible;
    public UiRect? ItemTemplate => _itemTemplate;
    public int ItemIndex => _itemIndex;

    /// <summary>Sets the item's data. A list may call this again to reuse the object for another item.</summary>
    public virtual void Init(InitializationParameters parameters)
    {
        if (parameters.Name.Length > 0)
            Name = parameters.Name;
        // Remove the previous item's listener.
        if (_ownHandler is not null)
            ItemClickedEvent -= _ownHandler;
        _ownHandler = parameters.ItemClickedEvent;
        if (_ownHandler is not null)
            ItemClickedEvent += _ownHandler;
        if (parameters.ItemTemplate != null)
            _itemTemplate = parameters.ItemTemplate;
        _itemIndex = parameters.ItemIndex;
    }

    /// <summary>Bound to the item's click.</summary>
    public void OnClickItem() => _itemClickedEvent.Alive?.Invoke(this);

    protected virtual void OnVisibilityChanged(bool isVisible) { }

    protected override void OnWake()
    {
        base.OnWake();
        InitScrollRectInfos();
        _rectTransform = UiRect;
    }

    protected override void OnFrame()
    {
        if (_visibilityInitialized)
            return;
        if (_scrollRect == null)
            InitScrollRectInfos();
        if (_scrollRect == null)
            return;
        _visibilityInitialized = true;
        TestVisibility();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        if (_scrollRect != null)
            _scrollRect.ValueChanged.RemoveListener(OnScrollRectValueChanged);
        _itemClickedEvent = default;
        _ownHandler = null;
        _itemTemplate = null;
        _scrollRect = null;
        _rectTransform = null;
    }

    private void InitScrollRectInfos()
    {
        _scrollRect = GetComponentInParent<ScrollView>(includeInactive: true);
        if (_scrollRect == null)
            return;
        _scrollRect.ValueChanged.RemoveListener(OnScrollRectValueChanged);
        _scrollRect.ValueChanged.AddListener(OnScrollRectValueChanged);
    }

    private void OnScrollRectValueChanged(Vector2 position) => TestVisibility();

    private void TestVisibility()
    {
        if (_scrollRect == null || _rectTransform == null)
            return;
        bool isVisible = _scrollRect.IsItemVisible(_rectTransform, entirelyVisible: false, _corners);
        if (isVisible == _isVisible)
            return;
        _isVisible = isVisible;
        OnVisibilityChanged(isVisible);
    }

    /// <summary>The data that a list needs for an item. Subclasses add the data that their rows display.</summary>
    public class InitializationParameters(
        int itemIndex = 0,
        string name = "",
        UiRect? itemTemplate = null,
        Action<ScrollRectItem>? itemClickedEvent = null
    )
    {
        public Action<ScrollRectItem>? ItemClickedEvent = itemClickedEvent;

        /// <summary>Name of the scene object. If empty, the template's name is kept.</summary>
        public string Name { get; set; } = name;

        /// <summary>The template of the item; null for the list's default template.</summary>
        public UiRect? ItemTemplate { get; set; } = itemTemplate;
        public int ItemIndex { get; set; } = itemIndex;

        public virtual void Destroy()
        {
            ItemTemplate = null;
            ItemClickedEvent = null;
        }
    }
}
