/// <summary>
/// Copies the preferred size of a reference rectangle into the LayoutElement on the same object,
/// per axis and only where the policy asks for it. OnWake fetches the LayoutElement; Fit then runs
/// on enabling and on each frame, and FindSize searches the references in list order.
/// </summary>
public enum FittingPolicy
{
    /// <summary>Uses the preferred size of the first reference whose size isn't zero.</summary>
    PreferredSizePrioritizedNonZero = 0,
    Unconstrained = 1,
}

/// <summary>Requests the same space in its layout as another element needs.</summary>
public sealed class LayoutElementFitter : UiBehaviour
{
    [Authored]
    internal List<UiRect?> _referenceLayouts = [];

    [Authored]
    internal FittingPolicy _horizontalFit = FittingPolicy.Unconstrained;

    [Authored]
    internal FittingPolicy _verticalFit = FittingPolicy.Unconstrained;

    private LayoutElement? _selfLayout;

    public List<UiRect?> ReferenceLayouts => _referenceLayouts;
    public FittingPolicy HorizontalFit
    {
        get => _horizontalFit;
        set => _horizontalFit = value;
    }

    public FittingPolicy VerticalFit
    {
        get => _verticalFit;
        set => _verticalFit = value;
    }

    public void Fit()
    {
        if (_selfLayout == null)
            return;
        Vector2 size = _selfLayout.PreferredSize;
        if (_horizontalFit == FittingPolicy.PreferredSizePrioritizedNonZero)
            size.X = FindSize(UiAxis.Horizontal, size.X);
        if (_verticalFit == FittingPolicy.PreferredSizePrioritizedNonZero)
            size.Y = FindSize(UiAxis.Vertical, size.Y);
        // Skips the assignment if both axes kept their values, as Fit runs on each frame.
        if (size != _selfLayout.PreferredSize)
            _selfLayout.PreferredSize = size;
    }

    protected override void OnWake() => _selfLayout = GetComponent<LayoutElement>();

    protected override void OnEnable() => Fit();

    protected override void OnFrame() => Fit();

    /// <summary>
    /// With reference sizes 0, 80 and 120, the result is 80. If no reference has a positive size,
    /// own is returned and the axis keeps its value.
    /// </summary>
    private float FindSize(UiAxis axis, float own)
    {
        foreach (UiRect? reference in _referenceLayouts)
        {
            if (reference == null)
                continue;
            // The rebuild comes first so that the size read next reflects the current content of
            // the reference.
            UiLayout.RebuildNow(reference);
            float size = UiLayout.PreferredSize(reference, axis);
            if (size > 0f)
                return size;
        }
        return own;
    }
}
