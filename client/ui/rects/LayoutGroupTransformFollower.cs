namespace Zorvik.UI;

/// <summary>Gives the first element of a row or column such a length that the gap behind it lies on a target.</summary>
public sealed class LayoutGroupTransformFollower : Component
{
    [Authored(Optional = true)] internal LineLayout? _layoutGroup;
    [Authored(Optional = true)] internal LayoutElement? _firstLayoutElement;
    [Authored(Optional = true)] internal UiRect? _targetTransform;

    /// <summary>In each frame.</summary>
    [Authored] internal bool _updatePosition;

    private UiAxis Axis => _layoutGroup is HorizontalLayout ? UiAxis.Horizontal : UiAxis.Vertical;

    public void FollowTarget()
    {
        if (_targetTransform != null) FollowTarget(_targetTransform.Position);
    }

    public void FollowTarget(UiRect target)
    {
        _targetTransform = target;
        FollowTarget();
    }

    public void FollowTarget(Vector3 worldPosition)
    {
        if (_layoutGroup == null || _firstLayoutElement == null) return;
        // Whoever asks only once may do so before the row has ever been laid out.
        if (!_updatePosition) UiLayout.RebuildNow(_layoutGroup.UiRect);
        int axis = (int)Axis;
        var spacer = (UiRect)_firstLayoutElement.Transform;
        Vector2 place = spacer.InverseTransformPoint(worldPosition), size = _firstLayoutElement.PreferredSize;
        // A row may be narrower than its margins, and then has less than no length.
        float most = MathF.Max(0f, _layoutGroup.UiRect.Size[axis]);
        size[axis] = Math.Clamp(place[axis] - spacer.Rect.Min[axis] - _layoutGroup.Spacing * 0.5f, 0f, most);
        if (size != _firstLayoutElement.PreferredSize) _firstLayoutElement.PreferredSize = size;
    }

    protected override void OnFrame()
    {
        if (_updatePosition) FollowTarget();
    }
}
