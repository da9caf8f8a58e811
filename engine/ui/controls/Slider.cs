namespace Engine;

/// <summary>The direction in which the value of a slider or bar increases.</summary>
public enum BarDirection
{
    LeftToRight = 0,
    RightToLeft = 1,
    BottomToTop = 2,
    TopToBottom = 3,
}

/// <summary>Sets a value between two limits with a handle.</summary>
public class Slider : Selectable, ISubmitHandler, IPotentialDragHandler, IDragHandler
{
    private const float StepsPerLine = 10f;

    [Authored]
    internal UiRect? _fill;

    [Authored]
    internal UiRect? _handle;

    [Authored]
    internal BarDirection _direction;

    [Authored]
    internal float _minValue;

    [Authored]
    internal float _maxValue = 1f;

    [Authored]
    internal bool _wholeNumbers;

    [Authored]
    internal float _value;

    [Authored]
    internal EngineEvent<float> _valueChanged = new();

    private Vector2 _grabbedAt;

    /// <summary>The bar that stretches from the lowest value to the handle, within its own parent.</summary>
    public UiRect? Fill
    {
        get => _fill;
        set
        {
            _fill = value;
            PositionHandle();
        }
    }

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

    public float MinValue
    {
        get => _minValue;
        set
        {
            _minValue = value;
            Set(_value, tells: true);
            PositionHandle();
        }
    }

    public float MaxValue
    {
        get => _maxValue;
        set
        {
            _maxValue = value;
            Set(_value, tells: true);
            PositionHandle();
        }
    }

    public bool WholeNumbers
    {
        get => _wholeNumbers;
        set
        {
            _wholeNumbers = value;
            Set(_value, tells: true);
        }
    }

    public virtual float Value
    {
        get => _value;
        set => Set(value, tells: true);
    }

    /// <summary>The value as a fraction: 0 at the lowest value, 1 at the highest.</summary>
    public float NormalizedValue
    {
        get => Maths.InverseLerp(_minValue, _maxValue, _value);
        set => Value = Maths.Lerp(_minValue, _maxValue, value);
    }

    public EngineEvent<float> ValueChanged
    {
        get => _valueChanged;
        set => _valueChanged = value;
    }

    private UiAxis Axis => _direction is BarDirection.LeftToRight or BarDirection.RightToLeft ? UiAxis.Horizontal : UiAxis.Vertical;
    private bool IsReversed => _direction is BarDirection.RightToLeft or BarDirection.TopToBottom;

    /// <summary>
    /// Whether submitting selects the control below. Off by default, because a second press could change the next setting by mistake.
    /// </summary>
    public bool SubmitMovesOn { get; set; }

    public void SetWithoutNotify(float value) => Set(value, tells: false);

    public override void OnPointerDown(PointerEventData data)
    {
        if (!CanDrag(data))
            return;
        base.OnPointerDown(data);
        _grabbedAt = Vector2.Zero;
        // A grabbed handle keeps its offset to the pointer. A press elsewhere moves the handle to the pointer.
        if (_handle != null && UiPoint.IsInside(_handle, data.Position, data.PressCamera))
        {
            if (UiPoint.TryToLocal(_handle, data.Position, data.PressCamera, out Vector2 local))
                _grabbedAt = local - _handle.Rect.Center;
        }
        else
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
        float step = _wholeNumbers ? 1f : (_maxValue - _minValue) / StepsPerLine;
        Value = _value + (isUp != IsReversed ? step : -step);
        data.Use();
    }

    public void OnSubmit(EventData data)
    {
        if (SubmitMovesOn && FindSelectableOnDown() is { IsActiveAndEnabled: true } next)
            next.Select();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        PositionHandle();
    }

    protected virtual void Set(float value, bool tells)
    {
        value = Maths.Clamp(value, _minValue, _maxValue);
        if (_wholeNumbers)
            value = MathF.Round(value);
        if (_value == value)
            return;
        _value = value;
        PositionHandle();
        if (tells)
            _valueChanged.Invoke(value);
    }

    private bool CanDrag(PointerEventData data) => data.Button == PointerButton.Left && IsActiveAndEnabled && IsInteractable();

    private void Follow(PointerEventData data)
    {
        UiRect? moving = _handle.Alive ?? _fill;
        if (
            moving == null
            || moving.Parent is not UiRect line
            || !UiPoint.TryToLocal(line, data.Position, data.PressCamera, out Vector2 local)
        )
            return;
        int i = (int)Axis;
        float length = line.Size[i];
        if (length <= 0f)
            return;
        float part = Maths.Clamp01((local[i] - line.Rect.Min[i] - _grabbedAt[i]) / length);
        NormalizedValue = IsReversed ? 1f - part : part;
    }

    private void PositionHandle()
    {
        int i = (int)Axis;
        float part = IsReversed ? 1f - NormalizedValue : NormalizedValue;
        if (_fill != null)
        {
            Vector2 low = Vector2.Zero;
            Vector2 high = Vector2.One;
            if (IsReversed)
                low[i] = part;
            else
                high[i] = part;
            _fill.AnchorMin = low;
            _fill.AnchorMax = high;
        }
        if (_handle != null)
        {
            Vector2 low = Vector2.Zero;
            Vector2 high = Vector2.One;
            low[i] = high[i] = part;
            _handle.AnchorMin = low;
            _handle.AnchorMax = high;
        }
    }
}
