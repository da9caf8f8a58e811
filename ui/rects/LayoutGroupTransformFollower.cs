namespace Zorvik.UI;

/// <summary>Changes the size of a row's first element, so that the gap after the element is at the target's position.</summary>
public sealed class LayoutGroupTransformFollower : Component
{
    [Authored]
    internal LineLayout? _layoutGroup;

    [Authored]
    internal LayoutElement? _firstLayoutElement;

    [Authored]
    internal UiRect? _targetTransform;

    /// <summary>Whether to update in every frame.</summary>
    [Authored]
    internal bool _updatePosition;

    private UiAxis Axis => _layoutGroup is HorizontalLayout ? UiAxis.Horizontal : UiAxis.Vertical;

    public void FollowTarget()
    {
        if (_targetTransform != null)
            FollowTarget(_targetTransform.Position);
    }

    public void FollowTarget(UiRect target)
    {
        _targetTransform = target;
        FollowTarget();
    }

    public void FollowTarget(Vector3 worldPosition)
    {
        if (_layoutGroup == null || _firstLayoutElement == null)
            return;
        // Lay out the row first, because there may be no further update.
        if (!_updatePosition)
            UiLayout.RebuildNow(_layoutGroup.UiRect);
        int axis = (int)Axis;
        var spacer = (UiRect)_firstLayoutElement.Transform;
        Vector2 place = spacer.InverseTransformPoint(worldPosition);
        Vector2 size = _firstLayoutElement.PreferredSize;
        // The row's size is negative while its parent is smaller than the row's margins.
        float most = MathF.Max(0f, _layoutGroup.UiRect.Size[axis]);
        size[axis] = Math.Clamp(place[axis] - spacer.Rect.Min[axis] - _layoutGroup.Spacing * 0.5f, 0f, most);
        if (size != _firstLayoutElement.PreferredSize)
            _firstLayoutElement.PreferredSize = size;
    }

    protected override void OnFrame()
    {
        if (_updatePosition)
            FollowTarget();
    }
}
