namespace Engine;

/// <summary>Shows and sets the visible part of scrolled content.</summary>
public class ScrollBar : Selectable, IPotentialDragHandler, IDragHandler
{
    private const float MinHandleShare = 0.05f;
    private const float StepByKey = 0.1f;

    [Authored]
    internal UiRect? _handle;

    [Authored]
    internal BarDirection _direction;

    [Authored]
    internal float _value;

    [Authored]
    internal float _part = 0.2f;

    [Authored]
    internal EngineEvent<float> _valueChanged = new();

    private float _grabbedAt;

    public UiRect? Handle
    {
        get => _handle;
        set
        {
            _handle = value;
            PositionHandle();
        }
    }

    public BarDirection Direction
    {
        get => _direction;
        set
        {
            _direction = value;
            PositionHandle();
        }
    }

    /// <summary>The position, from 0 to 1.</summary>
    public float Value
    {
        get => _value;
        set => Set(value, tells: true);
    }

    /// <summary>The length of the handle as a fraction of the bar.</summary>
    public float Part
    {
        get => _part;
        set
        {
            value = Maths.Clamp(value, MinHandleShare, 1f);
            if (_part == value)
                return;
            _part = value;
            PositionHandle();
        }
    }

    public EngineEvent<float> ValueChanged
    {
        get => _valueChanged;
        set => _valueChanged = value;
    }

    private UiAxis Axis => _direction is BarDirection.LeftToRight or BarDirection.RightToLeft ? UiAxis.Horizontal : UiAxis.Vertical;
    private bool IsReversed => _direction is BarDirection.RightToLeft or BarDirection.TopToBottom;

    public void SetWithoutNotify(float value) => Set(value, tells: false);

    public override void OnPointerDown(PointerEventData data)
    {
        if (!CanDrag(data))
            return;
        base.OnPointerDown(data);
        bool isOnHandle = _handle != null && UiPoint.IsInside(_handle, data.Position, data.PressCamera);
        _grabbedAt =
            isOnHandle && UiPoint.TryToLocal(_handle!, data.Position, data.PressCamera, out Vector2 local)
                ? local[(int)Axis] - _handle!.Rect.Center[(int)Axis]
                : 0f;
        if (!isOnHandle)
            Follow(data);
    }

    public virtual void OnPotentialDrag(PointerEventData data) => data.UsesDragThreshold = false;

    public virtual void OnDrag(PointerEventData data)
    {
        if (CanDrag(data))
            Follow(data);
    }

    public override void OnMove(AxisEventData data)
    {
        bool isAlong =
            Axis == UiAxis.Horizontal
                ? data.Direction is MoveDirection.Left or MoveDirection.Right
                : data.Direction is MoveDirection.Up or MoveDirection.Down;
        if (!isAlong || !IsActiveAndEnabled || !IsInteractable())
        {
            base.OnMove(data);
            return;
        }
        bool isUp = data.Direction is MoveDirection.Right or MoveDirection.Up;
        Value = _value + (isUp != IsReversed ? StepByKey : -StepByKey);
        data.Use();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        PositionHandle();
    }

    private bool CanDrag(PointerEventData data) => data.Button == PointerButton.Left && IsActiveAndEnabled && IsInteractable();

    private void Set(float value, bool tells)
    {
        value = Maths.Clamp01(value);
        if (_value == value)
            return;
        _value = value;
        PositionHandle();
        if (tells)
            _valueChanged.Invoke(value);
    }

    private void Follow(PointerEventData data)
    {
        if (
            _handle == null
            || _handle.Parent is not UiRect line
            || !UiPoint.TryToLocal(line, data.Position, data.PressCamera, out Vector2 local)
        )
            return;
        int i = (int)Axis;
        float way = line.Size[i] * (1f - _part);
        if (way <= 0f)
            return;
        float value = Maths.Clamp01((local[i] - line.Rect.Min[i] - _grabbedAt - line.Size[i] * _part * 0.5f) / way);
        Value = IsReversed ? 1f - value : value;
    }

    private void PositionHandle()
    {
        if (_handle == null)
            return;
        int i = (int)Axis;
        float start = (IsReversed ? 1f - _value : _value) * (1f - _part);
        Vector2 low = Vector2.Zero;
        Vector2 high = Vector2.One;
        low[i] = start;
        high[i] = start + _part;
        _handle.AnchorMin = low;
        _handle.AnchorMax = high;
    }
}
