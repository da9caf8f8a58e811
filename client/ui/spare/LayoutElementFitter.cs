public enum FittingPolicy
{
    /// <summary>As large as the first of the references that needs any room.</summary>
    PreferredSizePrioritizedNonZero = 0,
    Unconstrained = 1,
}

/// <summary>Asks its layout for as much room as something elsewhere needs.</summary>
public sealed class LayoutElementFitter : UiBehaviour
{
    [Authored] internal List<UiRect?> _referenceLayouts = [];
    [Authored] internal FittingPolicy _horizontalFit = FittingPolicy.Unconstrained, _verticalFit = FittingPolicy.Unconstrained;

    private LayoutElement? _selfLayout;

    public List<UiRect?> ReferenceLayouts => _referenceLayouts;
    public FittingPolicy HorizontalFit { get => _horizontalFit; set => _horizontalFit = value; }
    public FittingPolicy VerticalFit { get => _verticalFit; set => _verticalFit = value; }

    public void Fit()
    {
        if (_selfLayout == null) return;
        Vector2 size = _selfLayout.PreferredSize;
        if (_horizontalFit == FittingPolicy.PreferredSizePrioritizedNonZero) size.X = FindSize(UiAxis.Horizontal, size.X);
        if (_verticalFit == FittingPolicy.PreferredSizePrioritizedNonZero) size.Y = FindSize(UiAxis.Vertical, size.Y);
        if (size != _selfLayout.PreferredSize) _selfLayout.PreferredSize = size;
    }

    protected override void OnWake() => _selfLayout = GetComponent<LayoutElement>();
    protected override void OnEnable() => Fit();
    protected override void OnFrame() => Fit();

    private float FindSize(UiAxis axis, float own)
    {
        foreach (UiRect? reference in _referenceLayouts)
        {
            if (reference == null) continue;
            UiLayout.RebuildNow(reference);
            if (UiLayout.PreferredSize(reference, axis) is > 0f and var size) return size;
        }
        return own;
    }
}
