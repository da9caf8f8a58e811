namespace Engine;

public enum FitMode
{
    /// <summary>Keeps the current size.</summary>
    None = 0,
    Min = 1,
    Preferred = 2,
}

/// <summary>Sizes its rectangle to fit its content.</summary>
public sealed class ContentFitter : UiBehaviour, ILayoutArranger
{
    [Authored]
    internal FitMode _horizontal;

    [Authored]
    internal FitMode _vertical;

    public FitMode Horizontal
    {
        get => _horizontal;
        set => Set(ref _horizontal, value);
    }

    public FitMode Vertical
    {
        get => _vertical;
        set => Set(ref _vertical, value);
    }

    bool ILayoutArranger.ArrangesChildren => false;

    void ILayoutArranger.Arrange(UiAxis axis)
    {
        FitMode mode = axis == UiAxis.Horizontal ? _horizontal : _vertical;
        if (mode == FitMode.None)
            return;
        UiRect.SetSize(axis, mode == FitMode.Min ? UiLayout.MinSize(UiRect, axis) : UiLayout.PreferredSize(UiRect, axis));
    }

    protected override void OnEnable() => UiLayout.MarkDirty(UiRect);

    protected override void OnDisable() => UiLayout.MarkDirty(UiRect);

    private void Set(ref FitMode field, FitMode value)
    {
        if (field == value)
            return;
        field = value;
        if (IsActiveAndEnabled)
            UiLayout.MarkDirty(UiRect);
    }
}
