namespace Engine;

public enum GridLimit
{
    /// <summary>Only the width limits the number of columns.</summary>
    None = 0,
    Columns = 1,
    Rows = 2,
}

/// <summary>Arranges its children in cells of equal size.</summary>
public class GridLayout : LayoutGroup
{
    [Authored]
    internal Vector2 _cellSize = new(100f, 100f);

    [Authored]
    internal Vector2 _spacing;

    /// <summary>Whether rows or columns are filled first.</summary>
    [Authored]
    internal UiAxis _startAxis;

    [Authored]
    internal GridLimit _limit;

    [Authored]
    internal int _limitCount = 2;

    public Vector2 CellSize
    {
        get => _cellSize;
        set => Set(ref _cellSize, value);
    }

    public Vector2 Spacing
    {
        get => _spacing;
        set => Set(ref _spacing, value);
    }

    public GridLimit Limit
    {
        get => _limit;
        set
        {
            if (_limit == value)
                return;
            _limit = value;
            MarkDirty();
        }
    }

    public int LimitCount
    {
        get => _limitCount;
        set => Set(ref _limitCount, Math.Max(1, value));
    }

    protected override (float Min, float Preferred, float Flexible) MeasureChildren(UiAxis axis)
    {
        int count = Children.Count;
        int least;
        int preferred;
        if (axis == UiAxis.Horizontal)
        {
            least = _limit switch
            {
                GridLimit.Columns => _limitCount,
                GridLimit.Rows => DivideRoundingUp(count, _limitCount),
                _ => 1,
            };
            preferred = _limit == GridLimit.None ? (int)MathF.Ceiling(MathF.Sqrt(count)) : least;
        }
        else
            least = preferred = DivideRoundingUp(count, Columns());
        return (Extent(axis, least), Extent(axis, preferred), -1f);
    }

    public override void Arrange(UiAxis axis)
    {
        int count = Children.Count;
        if (count == 0)
            return;
        int columns = Columns();
        int rows = DivideRoundingUp(count, columns);
        if (_startAxis == UiAxis.Vertical)
            columns = DivideRoundingUp(count, rows);
        float step = _cellSize[(int)axis] + _spacing[(int)axis];
        float start = StartOf(axis, Extent(axis, Math.Min(count, axis == UiAxis.Horizontal ? columns : rows)) - PaddingOf(axis));
        for (int i = 0; i < count; i++)
        {
            int column = _startAxis == UiAxis.Horizontal ? i % columns : i / rows;
            int row = _startAxis == UiAxis.Horizontal ? i / columns : i % rows;
            PlaceChild(Children[i], axis, start + (axis == UiAxis.Horizontal ? column : row) * step, _cellSize[(int)axis]);
        }
    }

    private int Columns()
    {
        int count = Math.Max(1, Children.Count);
        if (_limit == GridLimit.Columns)
            return _limitCount;
        if (_limit == GridLimit.Rows)
            return DivideRoundingUp(count, _limitCount);
        float room = UiRect.Size.X - _padding.Horizontal + _spacing.X;
        return Math.Max(1, Maths.FloorToInt((room + 0.001f) / (_cellSize.X + _spacing.X)));
    }

    private float Extent(UiAxis axis, int cells) =>
        PaddingOf(axis) + (cells <= 0 ? 0f : cells * (_cellSize[(int)axis] + _spacing[(int)axis]) - _spacing[(int)axis]);

    private static int DivideRoundingUp(int count, int per) => (count + per - 1) / per;
}
