public enum SelectionShapeType
{
    Normal = 0,
    OnlyCorner = 1,
}

/// <summary>How a control wants to be framed.</summary>
public sealed class UIFocusableHighlighterOptions : Component
{
    /// <summary>Framed in place of the control.</summary>
    [Authored(Optional = true)] internal UiRect? _customBoundingBox;
    [Authored] internal SelectionShapeType _selectionShape;

    public UiRect? CustomBoundingBox => _customBoundingBox != null ? _customBoundingBox : null;
    public SelectionShapeType SelectionShape => _selectionShape;
}
