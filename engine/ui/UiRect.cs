namespace Engine;

/// <summary>The two axes of a layout.</summary>
public enum UiAxis
{
    Horizontal = 0,
    Vertical = 1,
}

/// <summary>A rectangle of the user interface. Its position and size follow its parent's through anchors.</summary>
public sealed class UiRect : Transform, IAfterLoad
{
    [Authored]
    internal Vector2 _anchorMin = new(0.5f, 0.5f);

    [Authored]
    internal Vector2 _anchorMax = new(0.5f, 0.5f);

    [Authored]
    internal Vector2 _pivot = new(0.5f, 0.5f);

    [Authored]
    internal Vector2 _anchoredPosition;

    [Authored]
    internal Vector2 _sizeDelta = new(100f, 100f);

    private Rect _rect = new(-50f, -50f, 100f, 100f);

    /// <summary>The rectangle in local coordinates: the pivot is the origin, and y points up.</summary>
    public Rect Rect => _rect;

    public Vector2 Size => _rect.Size;

    /// <summary>Anchor of the bottom left corner within the parent: 0 is left or bottom, 1 right or top.</summary>
    public Vector2 AnchorMin
    {
        get => _anchorMin;
        set => Set(ref _anchorMin, value);
    }

    public Vector2 AnchorMax
    {
        get => _anchorMax;
        set => Set(ref _anchorMax, value);
    }

    /// <summary>The point, as a fraction of the size, to which position, rotation and scale refer.</summary>
    public Vector2 Pivot
    {
        get => _pivot;
        set => Set(ref _pivot, value);
    }

    /// <summary>
    /// Offset of the pivot from the anchors. With a pivot of 0, the offset starts at <see cref="AnchorMin"/>; with a pivot of 0.5, halfway between
    /// the anchors.
    /// </summary>
    public Vector2 AnchoredPosition
    {
        get => _anchoredPosition;
        set => Set(ref _anchoredPosition, value);
    }

    /// <summary>The size minus the distance between the anchors; the size itself if both anchors coincide.</summary>
    public Vector2 SizeDelta
    {
        get => _sizeDelta;
        set => Set(ref _sizeDelta, value);
    }

    /// <summary>Offset of the bottom left corner from the lower anchor.</summary>
    public Vector2 OffsetMin
    {
        get => _anchoredPosition - _sizeDelta * _pivot;
        set
        {
            Vector2 change = value - OffsetMin;
            _anchoredPosition += change * (Vector2.One - _pivot);
            _sizeDelta -= change;
            UpdateRect();
        }
    }

    /// <summary>Offset of the top right corner from the upper anchor.</summary>
    public Vector2 OffsetMax
    {
        get => _anchoredPosition + _sizeDelta * (Vector2.One - _pivot);
        set
        {
            Vector2 change = value - OffsetMax;
            _anchoredPosition += change * _pivot;
            _sizeDelta += change;
            UpdateRect();
        }
    }

    /// <summary>Sets the size on one axis without changing the anchors.</summary>
    public void SetSize(UiAxis axis, float size)
    {
        int i = (int)axis;
        Vector2 delta = _sizeDelta;
        delta[i] = size - ParentRect.Size[i] * (_anchorMax[i] - _anchorMin[i]);
        SizeDelta = delta;
    }

    public void SetSize(Vector2 size) => SizeDelta = size - ParentRect.Size * (_anchorMax - _anchorMin);

    /// <summary>Sets all layout values except the pivot at once.</summary>
    public void Set(Vector2 anchorMin, Vector2 anchorMax, Vector2 anchoredPosition, Vector2 sizeDelta)
    {
        if (
            _anchorMin.Equals(anchorMin)
            && _anchorMax.Equals(anchorMax)
            && _anchoredPosition.Equals(anchoredPosition)
            && _sizeDelta.Equals(sizeDelta)
        )
            return;
        _anchorMin = anchorMin;
        _anchorMax = anchorMax;
        _anchoredPosition = anchoredPosition;
        _sizeDelta = sizeDelta;
        UpdateRect();
    }

    /// <summary>Fills the parent, except for the margins.</summary>
    public void Stretch(float left = 0f, float bottom = 0f, float right = 0f, float top = 0f)
    {
        _anchorMin = Vector2.Zero;
        _anchorMax = Vector2.One;
        _sizeDelta = new Vector2(-left - right, -bottom - top);
        _anchoredPosition = new Vector2(left, bottom) + _sizeDelta * _pivot;
        UpdateRect();
    }

    /// <summary>Writes the corners in this order: bottom left, top left, top right, bottom right.</summary>
    public void GetLocalCorners(Span<Vector3> corners)
    {
        corners[0] = new Vector3(_rect.XMin, _rect.YMin, 0f);
        corners[1] = new Vector3(_rect.XMin, _rect.YMax, 0f);
        corners[2] = new Vector3(_rect.XMax, _rect.YMax, 0f);
        corners[3] = new Vector3(_rect.XMax, _rect.YMin, 0f);
    }

    /// <summary>Writes the corners in this order: bottom left, top left, top right, bottom right.</summary>
    public void GetWorldCorners(Span<Vector3> corners)
    {
        GetLocalCorners(corners);
        Matrix4x4 toWorld = LocalToWorld;
        for (int i = 0; i < 4; i++)
            corners[i] = toWorld.MultiplyPoint3x4(corners[i]);
    }

    void IAfterLoad.AfterLoad() => UpdateRect();

    /// <summary>The parent's rectangle in its local coordinates; empty if there is none.</summary>
    private Rect ParentRect => Parent is UiRect parent ? parent._rect : default;

    /// <summary>Returns the point from which <see cref="AnchoredPosition"/> counts, in the parent's local coordinates.</summary>
    private Vector2 Reference(Rect frame) => frame.Min + frame.Size * (_anchorMin + (_anchorMax - _anchorMin) * _pivot);

    private void Set(ref Vector2 field, Vector2 value)
    {
        if (field.Equals(value))
            return;
        field = value;
        UpdateRect();
    }

    private void UpdateRect()
    {
        Rect frame = ParentRect;
        Vector2 position = Reference(frame) + _anchoredPosition;
        MoveWithoutNotify(new Vector3(position.X, position.Y, LocalPosition.Z));

        Vector2 size = frame.Size * (_anchorMax - _anchorMin) + _sizeDelta;
        var rect = new Rect(-_pivot * size, size);
        if (rect.Equals(_rect))
            return;
        _rect = rect;
        for (int i = 0; i < ChildCount; i++)
            if (GetChild(i) is UiRect child)
                child.UpdateRect();
        UiBehaviour.Notify(SceneObject, static behaviour => behaviour.OnRectChanged());
    }

    private protected override void OnPlaced() => _anchoredPosition = (Vector2)LocalPosition - Reference(ParentRect);

    /// <summary>Called when the parent has changed. If the object keeps its place in the world, it also keeps its size.</summary>
    private protected override void OnLinked(bool keepsWorldPlace)
    {
        if (keepsWorldPlace)
            _sizeDelta = _rect.Size - ParentRect.Size * (_anchorMax - _anchorMin);
        UpdateRect();
    }

    private protected override void OnChildrenChanged()
    {
        Canvas.MarkChanged(this);
        UiLayout.MarkDirty(this);
    }
}
