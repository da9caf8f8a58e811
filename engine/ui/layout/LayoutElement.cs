namespace Engine;

/// <summary>Overrides the sizes that its object requests from a layout.</summary>
public sealed class LayoutElement : UiBehaviour, ILayoutMeasured, ILayoutIgnorer
{
    [Authored]
    internal bool _ignoresLayout;

    [Authored]
    internal Vector2 _minSize = new(-1f, -1f);

    [Authored]
    internal Vector2 _preferredSize = new(-1f, -1f);

    [Authored]
    internal Vector2 _flexibleSize = new(-1f, -1f);

    [Authored]
    internal int _priority = 1;

    public bool IgnoresLayout
    {
        get => _ignoresLayout;
        set => Set(ref _ignoresLayout, value);
    }

    /// <summary>Width and height. Negative values leave the size to other components.</summary>
    public Vector2 MinSize
    {
        get => _minSize;
        set => Set(ref _minSize, value);
    }

    public Vector2 PreferredSize
    {
        get => _preferredSize;
        set => Set(ref _preferredSize, value);
    }

    public Vector2 FlexibleSize
    {
        get => _flexibleSize;
        set => Set(ref _flexibleSize, value);
    }

    public int LayoutPriority
    {
        get => _priority;
        set => Set(ref _priority, value);
    }

    void ILayoutMeasured.Measure(UiAxis axis) { }

    float ILayoutMeasured.GetMinSize(UiAxis axis) => _minSize[(int)axis];

    float ILayoutMeasured.GetPreferredSize(UiAxis axis) => _preferredSize[(int)axis];

    float ILayoutMeasured.GetFlexibleSize(UiAxis axis) => _flexibleSize[(int)axis];

    protected override void OnEnable() => UiLayout.MarkDirty(UiRect);

    protected override void OnDisable() => UiLayout.MarkDirty(UiRect);

    private void Set<T>(ref T field, T value)
        where T : IEquatable<T>
    {
        if (field.Equals(value))
            return;
        field = value;
        if (IsActiveAndEnabled)
            UiLayout.MarkDirty(UiRect);
    }
}
