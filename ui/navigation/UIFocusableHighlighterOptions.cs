public enum SelectionShapeType
{
    Normal = 0,
    OnlyCorner = 1,
}

/// <summary>Options for the frame that is shown around a control while it is selected.</summary>
public sealed class UIFocusableHighlighterOptions : Component
{
    /// <summary>The rectangle that is highlighted instead of the control.</summary>
    [Authored]
    internal UiRect? _customBoundingBox;

    [Authored]
    internal SelectionShapeType _selectionShape;

    public UiRect? CustomBoundingBox => _customBoundingBox.Alive;
    public SelectionShapeType SelectionShape => _selectionShape;
}
