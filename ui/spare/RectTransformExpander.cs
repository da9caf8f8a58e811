/// <summary>Switches a rectangle between two sizes.</summary>
public class RectTransformExpander : UiBehaviour
{
    /// <summary>
    /// Must be assigned before an enabled axis is resized, as SetSize uses it without a null check.
    /// </summary>
    [Authored]
    internal UiRect _targetRectTransform = null!;

    /// <summary>
    /// Whether the width takes part at all, not whether it is expanded now. If both axis flags are
    /// off, SetSize changes nothing.
    /// </summary>
    [Authored]
    internal bool _horizontalExpand;

    [Authored]
    internal bool _verticalExpand;

    [Authored]
    internal float _horizontalCollapseSize = 100f;

    [Authored]
    internal float _horizontalExpandSize = 150f;

    [Authored]
    internal float _verticalCollapseSize = 100f;

    [Authored]
    internal float _verticalExpandSize = 150f;

    /// <summary>
    /// Like the other setters here, this one only stores the value; the rectangle changes at the
    /// next SetSize.
    /// </summary>
    public UiRect TargetRectTransform
    {
        get => _targetRectTransform;
        set => _targetRectTransform = value;
    }

    public bool HorizontalExpand
    {
        get => _horizontalExpand;
        set => _horizontalExpand = value;
    }

    public bool VerticalExpand
    {
        get => _verticalExpand;
        set => _verticalExpand = value;
    }

    public float HorizontalCollapseSize
    {
        get => _horizontalCollapseSize;
        set => _horizontalCollapseSize = value;
    }

    public float HorizontalExpandSize
    {
        get => _horizontalExpandSize;
        set => _horizontalExpandSize = value;
    }

    public float VerticalCollapseSize
    {
        get => _verticalCollapseSize;
        set => _verticalCollapseSize = value;
    }

    public float VerticalExpandSize
    {
        get => _verticalExpandSize;
        set => _verticalExpandSize = value;
    }

    /// <summary>
    /// Expand and Collapse are the two ends of SetSize; a derived class can override them and pass
    /// the shares in between.
    /// </summary>
    public virtual void Expand() => SetSize(1f);

    public virtual void Collapse() => SetSize(0f);

    /// <summary>Sets the size of the rectangle.</summary>
    /// <param name="share">From 0 (collapsed) to 1 (expanded).</param>
    protected void SetSize(float share)
    {
        // With the sizes 100 and 150, share 0.5 gives 125. An axis that is off keeps its size.
        if (_horizontalExpand)
            _targetRectTransform.SetSize(UiAxis.Horizontal, Maths.Lerp(_horizontalCollapseSize, _horizontalExpandSize, share));
        if (_verticalExpand)
            _targetRectTransform.SetSize(UiAxis.Vertical, Maths.Lerp(_verticalCollapseSize, _verticalExpandSize, share));
    }
}
