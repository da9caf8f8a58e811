namespace Zorvik.UI;

/// <summary>An item of a scroll list. It knows whether it is in sight, and comes into sight when keys or a gamepad select it.</summary>
public class ScrollRectItem : ButtonClassic
{
    private readonly Vector3[] _corners = new Vector3[4];
    private UiRect? _itemTemplate, _rectTransform;
    private ScrollView? _scrollRect;
    private ScrollRectTranslator? _scrollRectTranslator;
    private bool _isVisible, _visibilityInitialized;
    private int _itemIndex;
    private Action<ScrollRectItem>? _ownHandler;
    private Listeners<Action<ScrollRectItem>> _itemClickedEvent;

    public event Action<ScrollRectItem> ItemClickedEvent { add => _itemClickedEvent.Add(value); remove => _itemClickedEvent.Remove(value); }

    /// <summary>Also with a part of it only.</summary>
    public bool IsVisible => _isVisible;
    public UiRect? ItemTemplate => _itemTemplate;
    public int ItemIndex => _itemIndex;

    /// <summary>Shows another item of the list from now on.</summary>
    public virtual void Init(InitializationParameters parameters)
    {
        if (parameters.Name.Length > 0) Name = parameters.Name;
        // Whoever wanted to hear of the former item wants nothing of this one.
        if (_ownHandler is not null) ItemClickedEvent -= _ownHandler;
        _ownHandler = parameters.ItemClickedEvent;
        if (_ownHandler is not null) ItemClickedEvent += _ownHandler;
        if (parameters.ItemTemplate != null) _itemTemplate = parameters.ItemTemplate;
        _itemIndex = parameters.ItemIndex;
    }

    /// <summary>Content binds it to the item's click.</summary>
    public void OnClickItem() => _itemClickedEvent.Alive?.Invoke(this);

    public override void OnSelect(EventData data)
    {
        base.OnSelect(data);
        if (_scrollRect != null) _scrollRect.ShowSelected(_rectTransform, _scrollRectTranslator, _corners);
    }

    protected virtual void OnVisibilityChanged(bool isVisible)
    {
    }

    protected override void OnWake()
    {
        base.OnWake();
        InitScrollRectInfos();
        _rectTransform = UiRect;
    }

    protected override void OnFrame()
    {
        if (_visibilityInitialized) return;
        if (_scrollRect == null) InitScrollRectInfos();
        if (_scrollRect == null) return;
        _visibilityInitialized = true;
        TestVisibility();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        if (_scrollRect != null) _scrollRect.ValueChanged.RemoveListener(OnScrollRectValueChanged);
        (_itemClickedEvent, _ownHandler) = (default, null);
        (_itemTemplate, _scrollRect, _scrollRectTranslator, _rectTransform) = (null, null, null, null);
    }

    private void InitScrollRectInfos()
    {
        _scrollRect = GetComponentInParent<ScrollView>(includeInactive: true);
        if (_scrollRect == null) return;
        _scrollRect.ValueChanged.RemoveListener(OnScrollRectValueChanged);
        _scrollRect.ValueChanged.AddListener(OnScrollRectValueChanged);
        _scrollRectTranslator = _scrollRect.GetComponent<ScrollRectTranslator>();
    }

    private void OnScrollRectValueChanged(Vector2 position) => TestVisibility();

    private void TestVisibility()
    {
        if (_scrollRect == null || _rectTransform == null) return;
        bool isVisible = _scrollRect.IsItemVisible(_rectTransform, entirelyVisible: false, _corners);
        if (isVisible == _isVisible) return;
        _isVisible = isVisible;
        OnVisibilityChanged(isVisible);
    }

    /// <summary>What a list has to know of an item. Lists of a kind of their own add what their rows show.</summary>
    public class InitializationParameters(int itemIndex = 0, string name = "", UiRect? itemTemplate = null,
        Action<ScrollRectItem>? itemClickedEvent = null)
    {
        public Action<ScrollRectItem>? ItemClickedEvent = itemClickedEvent;

        /// <summary>Name of the scene object, which keeps its template's name without one.</summary>
        public string Name { get; set; } = name;

        /// <summary>None stands for the list's own.</summary>
        public UiRect? ItemTemplate { get; set; } = itemTemplate;
        public int ItemIndex { get; set; } = itemIndex;

        public virtual void Destroy() => (ItemTemplate, ItemClickedEvent) = (null, null);
    }
}
