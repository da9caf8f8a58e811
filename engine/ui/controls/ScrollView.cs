namespace Engine;

public enum ScrollMovement
{
    /// <summary>The content moves without limits.</summary>
    Free = 0,

    /// <summary>The content can be pulled past its ends and springs back.</summary>
    Elastic = 1,

    /// <summary>The content stops at its ends.</summary>
    Clamped = 2,
}

/// <summary>Scrolls content that is larger than its viewport.</summary>
public partial class ScrollView : UiBehaviour, IPotentialDragHandler, IBeginDragHandler, IDragHandler, IEndDragHandler, IScrollHandler
{
    [Authored]
    internal UiRect? _content;

    [Authored]
    internal UiRect? _viewport;

    [Authored]
    internal bool _horizontal = true;

    [Authored]
    internal bool _vertical = true;

    [Authored]
    internal ScrollMovement _movement = ScrollMovement.Elastic;

    /// <summary>Approximate time in which content springs back.</summary>
    [Authored]
    internal float _springSeconds = 0.1f;

    [Authored]
    internal bool _hasInertia = true;

    [Authored]
    internal float _decelerationRate = 0.135f;

    [Authored]
    internal float _unitsPerNotch = 60f;

    [Authored]
    internal ScrollBar? _horizontalBar;

    [Authored]
    internal ScrollBar? _verticalBar;

    [Authored]
    internal EngineEvent<Vector2> _valueChanged = new();

    /// <summary>Whether the mouse is over a scroll view, which then uses the wheel.</summary>
    public static bool IsPointedAt
    {
        get
        {
            var module = EventSystem.Current?.CurrentModule as PointerInputModule;
            SceneObject? pointed = module?.GetLastPointerEventData(PointerInputModule.LeftButtonId)?.Entered;
            return pointed != null && pointed.GetComponentInParent<ScrollView>() != null;
        }
    }

    /// <summary>The rectangle that is scrolled.</summary>
    public UiRect? Content
    {
        get => _content;
        set => _content = value;
    }

    /// <summary>The visible area; defaults to the view's own rectangle.</summary>
    public UiRect Viewport
    {
        get => _viewport.Alive ?? UiRect;
        set => _viewport = value;
    }

    public bool Horizontal
    {
        get => _horizontal;
        set => _horizontal = value;
    }

    public bool Vertical
    {
        get => _vertical;
        set => _vertical = value;
    }

    public ScrollMovement Movement
    {
        get => _movement;
        set => _movement = value;
    }

    /// <summary>Whether content keeps moving after a drag.</summary>
    public bool HasInertia
    {
        get => _hasInertia;
        set => _hasInertia = value;
    }

    /// <summary>Fraction of its speed that moving content keeps per second.</summary>
    public float DecelerationRate
    {
        get => _decelerationRate;
        set => _decelerationRate = value;
    }

    public ScrollBar? HorizontalBar
    {
        get => _horizontalBar;
        set => SetBar(ref _horizontalBar, value, OnHorizontalBar);
    }

    public ScrollBar? VerticalBar
    {
        get => _verticalBar;
        set => SetBar(ref _verticalBar, value, OnVerticalBar);
    }

    /// <summary>Raised with the normalised position whenever it changes.</summary>
    public EngineEvent<Vector2> ValueChanged
    {
        get => _valueChanged;
        set => _valueChanged = value;
    }

    /// <summary>The velocity of the content, in units per second.</summary>
    public Vector2 Velocity { get; set; }

    protected bool IsDragging { get; private set; }

    /// <summary>The scroll position on both axes: 0 shows the left or bottom end, 1 the right or top end.</summary>
    public Vector2 NormalizedPosition
    {
        get => new(HorizontalNormalizedPosition, VerticalNormalizedPosition);
        set
        {
            SetNormalizedPosition(value.X, UiAxis.Horizontal);
            SetNormalizedPosition(value.Y, UiAxis.Vertical);
        }
    }

    public float HorizontalNormalizedPosition
    {
        get => GetNormalizedPosition(UiAxis.Horizontal);
        set => SetNormalizedPosition(value, UiAxis.Horizontal);
    }

    public float VerticalNormalizedPosition
    {
        get => GetNormalizedPosition(UiAxis.Vertical);
        set => SetNormalizedPosition(value, UiAxis.Vertical);
    }

    public virtual void StopMovement() => Velocity = Vector2.Zero;

    protected virtual float GetNormalizedPosition(UiAxis axis)
    {
        (Rect view, Rect content) = Measure();
        int i = (int)axis;
        float way = content.Size[i] - view.Size[i];
        if (way <= 0f)
            return view.Min[i] > content.Min[i] ? 1f : 0f;
        return (view.Min[i] - content.Min[i]) / way;
    }

    protected virtual void SetNormalizedPosition(float value, UiAxis axis)
    {
        if (_content == null)
            return;
        (Rect view, Rect content) = Measure();
        int i = (int)axis;
        float way = content.Size[i] - view.Size[i];
        // Content that fits is aligned by its pivot.
        if (way < 0f && _movement != ScrollMovement.Free)
            value = _content.Pivot[i];
        Vector2 position = _content.AnchoredPosition;
        position[i] += view.Min[i] - value * way - content.Min[i];
        if (MathF.Abs(position[i] - _content.AnchoredPosition[i]) <= 0.01f)
            return;
        Vector2 velocity = Velocity;
        velocity[i] = 0f;
        Velocity = velocity;
        _content.AnchoredPosition = position;
    }

    /// <summary>Updates layout and bars after the content has changed.</summary>
    public virtual void Rebuild()
    {
        if (_content != null)
            UiLayout.RebuildNow(_content);
        UpdateBars();
    }

    private void SetBar(ref ScrollBar? field, ScrollBar? value, Action<float> listener)
    {
        if (field != null)
            field.ValueChanged.RemoveListener(listener);
        field = value;
        if (field != null && IsActiveAndEnabled)
            field.ValueChanged.AddListener(listener);
    }

    private void OnHorizontalBar(float value) => SetNormalizedPosition(value, UiAxis.Horizontal);

    private void OnVerticalBar(float value) => SetNormalizedPosition(value, UiAxis.Vertical);

    /// <summary>Returns the viewport and the content, both in the viewport's coordinates.</summary>
    private (Rect View, Rect Content) Measure()
    {
        UiRect viewport = Viewport;
        if (_content == null)
            return (viewport.Rect, default);
        Span<Vector3> corners = stackalloc Vector3[4];
        _content.GetWorldCorners(corners);
        Matrix4x4 toView = viewport.WorldToLocal;
        Vector3 low = toView.MultiplyPoint3x4(corners[0]);
        Vector3 high = low;
        for (int i = 1; i < 4; i++)
        {
            Vector3 corner = toView.MultiplyPoint3x4(corners[i]);
            low = Vector3.Min(low, corner);
            high = Vector3.Max(high, corner);
        }
        return (viewport.Rect, Rect.FromMinMax(low.X, low.Y, high.X, high.Y));
    }
}
