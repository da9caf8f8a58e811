namespace Zorvik.UI;

// Scrolling to items.
public partial class GridLayoutGroupDynamic
{
    private float _animStartPosition;
    private float _animTargetPosition;

    /// <summary>Change of the scroll position per second; 0 if no animation is running.</summary>
    private float _animSpeed;

    /// <summary>Centres an item immediately. <see cref="Reinit"/> scrolls to this item again, unless it keeps the position.</summary>
    public void CenterToItem(int centerId)
    {
        _wantedCenterId = centerId;
        _animSpeed = 0f;
        SetScrollNormalizedPosition(GetCenterItemNormalizedPosition(centerId));
    }

    /// <summary>Scrolls smoothly until an item is centred.</summary>
    public void CenterToItemAnimated(int centerId)
    {
        // The position is unknown before the first layout.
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

    /// <summary>Returns the scroll position: 0 at the left or lower end, 1 at the opposite end.</summary>
    public float GetScrollNormalizedPosition()
    {
        if (_scrollRect == null)
            return 0f;
        if (Snap is { } pages)
            return pages.GetNormalizedPosition();
        return _isVertical ? _scrollRect.VerticalNormalizedPosition : _scrollRect.HorizontalNormalizedPosition;
    }

    public void SetScrollNormalizedPosition(float pos)
    {
        if (_scrollRect == null)
            return;
        if (Snap is { } pages)
            pages.SetNormalizedPosition(pos);
        else if (_isVertical)
            _scrollRect.VerticalNormalizedPosition = pos;
        else
            _scrollRect.HorizontalNormalizedPosition = pos;
    }

    /// <summary>Returns the scroll position that centres an item as far as the ends of the list allow.</summary>
    public virtual float GetCenterItemNormalizedPosition(int centerId)
    {
        if (_contentLenght < _scrollRectLenght)
            return 0f;
        return Snap is { } pages ? pages.GetElementScrollPosition(centerId) : GetCenterPosition(GetInternCellId(centerId));
    }

    /// <summary>Returns the slot closest to the centre of the view; -1 if there are no items.</summary>
    public virtual int GetMostCenteredItem()
    {
        if (_scrollRect == null)
            return _listId.Count > 0 ? 0 : -1;
        // With the tolerance, the first one of two equally distant slots is chosen.
        const float Tolerance = 0.01f;
        Vector3 middle = Transform.InverseTransformPoint(_scrollRect.Transform.TransformPoint(_scrollRect.UiRect.Rect.Center));
        float place = _isVertical ? middle.Y : middle.X;
        float least = float.PositiveInfinity;
        int best = -1;
        for (int slot = 0; slot < _listId.Count; slot++)
        {
            float away = MathF.Abs(GetSlotCenter(slot) - place);
            if (away < least - Tolerance)
            {
                best = slot;
                least = away;
            }
        }
        return best;
    }

    private protected float GetCenterPosition(int slot) =>
        _contentLenght <= _scrollRectLenght
            ? 0f
            : Maths.Clamp01((GetSlotCenter(slot) + (_contentLenght - _scrollRectLenght) * 0.5f) / (_contentLenght - _scrollRectLenght));

    private void UpdateAnimation()
    {
        if (_animSpeed == 0f)
            return;
        float position = GetScrollNormalizedPosition();
        position += GetAnimationSpeed(position) * Clock.FrameTime;
        if ((position - _animTargetPosition) * _animSpeed >= 0f)
        {
            position = _animTargetPosition;
            _animSpeed = 0f;
        }
        SetScrollNormalizedPosition(position);
    }

    private float GetAnimationSpeed(float position)
    {
        float way = MathF.Abs(_animStartPosition - _animTargetPosition);
        return _animMoveCurve.Length == 0 || way == 0f
            ? _animSpeed
            : _animSpeed * _animMoveCurve.Evaluate(MathF.Abs(_animStartPosition - position) / way);
    }
}
