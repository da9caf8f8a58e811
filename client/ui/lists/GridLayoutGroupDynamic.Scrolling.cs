namespace Zorvik.UI;

// Ways to an item.
public partial class GridLayoutGroupDynamic
{
    private float _animStartPosition, _animTargetPosition;

    /// <summary>Share of the whole way that goes by in a second; 0 without a move.</summary>
    private float _animSpeed;

    /// <summary>At once. The list comes back there until another item is wanted.</summary>
    public void CenterToItem(int centerId)
    {
        _wantedCenterId = centerId;
        _animSpeed = 0f;
        SetScrollNormalizedPosition(GetCenterItemNormalizedPosition(centerId));
    }

    /// <inheritdoc cref="CenterToItem"/>
    public void CenterToItemAnimated(int centerId)
    {
        // Before the first layout nobody knows where it will lie.
        if (_scrollRectLenght <= 0f)
        {
            CenterToItem(centerId);
            return;
        }
        _wantedCenterId = centerId;
        _animStartPosition = GetScrollNormalizedPosition();
        _animTargetPosition = GetCenterItemNormalizedPosition(centerId);
        _animSpeed = _animMoveDuration > 0f ? (_animTargetPosition - _animStartPosition) / _animMoveDuration : 1f;
        if (_nbVirtualChildren >= 1 && MathF.Abs(_animSpeed) < 1f / _nbVirtualChildren)
            _animSpeed = (_animSpeed < 0f ? -1f : 1f) / _nbVirtualChildren;
    }

    /// <summary>0 shows the left or lower end, 1 the other one.</summary>
    public float GetScrollNormalizedPosition()
    {
        if (_scrollRect == null) return 0f;
        if (Snap is { } pages) return pages.GetNormalizedPosition();
        return _isVertical ? _scrollRect.VerticalNormalizedPosition : _scrollRect.HorizontalNormalizedPosition;
    }

    public void SetScrollNormalizedPosition(float pos)
    {
        if (_scrollRect == null) return;
        if (Snap is { } pages) pages.SetNormalizedPosition(pos);
        else if (_isVertical) _scrollRect.VerticalNormalizedPosition = pos;
        else _scrollRect.HorizontalNormalizedPosition = pos;
    }

    /// <summary>The place of the view that has an item in its middle, as far as the ends allow.</summary>
    public virtual float GetCenterItemNormalizedPosition(int centerId)
    {
        if (_contentLenght < _scrollRectLenght) return 0f;
        return Snap is { } pages ? pages.GetElementScrollPosition(centerId) : GetCenterPosition(GetInternCellId(centerId));
    }

    /// <summary>The slot in the middle of the view; -1 without items.</summary>
    public virtual int GetMostCenteredItem()
    {
        if (_scrollRect == null) return _listId.Count > 0 ? 0 : -1;
        // Halves of a unit don't count: of two slots as near as each other the first one is meant.
        const float Tolerance = 0.01f;
        Vector3 middle = Transform.InverseTransformPoint(_scrollRect.Transform.TransformPoint(_scrollRect.UiRect.Rect.Center));
        float place = _isVertical ? middle.Y : middle.X, least = float.PositiveInfinity;
        int best = -1;
        for (int slot = 0; slot < _listId.Count; slot++)
        {
            float away = MathF.Abs(GetSlotCenter(slot) - place);
            if (away < least - Tolerance) (best, least) = (slot, away);
        }
        return best;
    }

    private protected float GetCenterPosition(int slot) => _contentLenght <= _scrollRectLenght ? 0f
        : Maths.Clamp01((GetSlotCenter(slot) + (_contentLenght - _scrollRectLenght) * 0.5f) / (_contentLenght - _scrollRectLenght));

    private void UpdateAnimation()
    {
        if (_animSpeed == 0f) return;
        float position = GetScrollNormalizedPosition();
        position += GetAnimationSpeed(position) * Clock.FrameTime;
        if ((position - _animTargetPosition) * _animSpeed >= 0f) (position, _animSpeed) = (_animTargetPosition, 0f);
        SetScrollNormalizedPosition(position);
    }

    private float GetAnimationSpeed(float position)
    {
        float way = MathF.Abs(_animStartPosition - _animTargetPosition);
        return _animMoveCurve.Length == 0 || way == 0f ? _animSpeed
            : _animSpeed * _animMoveCurve.Evaluate(MathF.Abs(_animStartPosition - position) / way);
    }
}
