namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>A row or column of equal steps that comes to rest on one of them, in the direction in which it was thrown.</summary>
public class ScrollRectStepped : PopupWidget, IEndDragHandler
{
    private const float Reached = 0.001f, PlacedWell = 0.01f;

    /// <summary>Steps behind the last child that may be chosen too.</summary>
    [Authored] internal int offsetLeft;

    /// <summary>Where it glides to at first; -1 leaves it where it is.</summary>
    [Authored] internal int StartSelection = -1;

    private ScrollView? _scrollRect;

    /// <summary>Of the whole way, from 0 to 1.</summary>
    private float _clampedValue = 1f, _goalPosition;
    private float _speed = 5f, _velocity;
    private int _selected;
    private bool _valueChanged, _clamping, _raiseCallback, _needForcePosition, dragEnded;
    private Listeners<Action<int>> _selectionChanged;

    /// <summary>The step on which a move has ended that asked to be told.</summary>
    public event Action<int> SelectionChanged { add => _selectionChanged.Add(value); remove => _selectionChanged.Remove(value); }

    public int Selected
    {
        get => _selected;
        set => _selected = Math.Clamp(value, 0, Math.Max(ChildCount + offsetLeft - 1, 0));
    }

    public float NormalizedPosition
    {
        get => _scrollRect!.Horizontal ? _scrollRect.HorizontalNormalizedPosition : _scrollRect.VerticalNormalizedPosition;
        set
        {
            if (_scrollRect!.Horizontal) _scrollRect.HorizontalNormalizedPosition = value;
            else _scrollRect.VerticalNormalizedPosition = value;
        }
    }

    private int ChildCount => _scrollRect is { Content: { } content } ? content.ChildCount : 0;

    public virtual void Initialize()
    {
        _clampedValue = ChildCount < 2 ? 1f : 1f / (ChildCount - 1);
        _valueChanged = _clamping = false;
        Selected = StepAt(NormalizedPosition);
        _scrollRect!.ValueChanged.RemoveListener(ValueChange);
        _scrollRect.ValueChanged.AddListener(ValueChange);
        if (StartSelection == -1) return;
        Selected = StartSelection;
        GlideTo(StartSelection);
    }

    /// <summary>After the player has let go: on to the next step, or back to the one before.</summary>
    public virtual void SetNewSelection()
    {
        int step = (int)(NormalizedPosition / _clampedValue) + (_velocity < 0f ? 1 : 0);
        Selected = Math.Clamp(step, 0, ChildCount);
        GlideTo(Selected);
    }

    public void SetSelection(int selection, bool animate)
    {
        _valueChanged = false;
        Selected = Math.Clamp(selection, 0, ChildCount);
        GlideTo(Selected);
        if (!animate)
        {
            _clamping = false;
            _needForcePosition = !Place();
        }
        OnSelectionChanged(waitClamping: true);
    }

    /// <summary>The last step stays, unless there are more behind it: then the first one follows.</summary>
    public void GoToNext(bool raiseCallback) => Go(Selected == ChildCount ? 0 : Selected + 1, raiseCallback);

    /// <summary>The last one lies before the first.</summary>
    public void GoToPrevious(bool raiseCallback) => Go(Selected == 0 ? ChildCount - 1 : Selected - 1, raiseCallback);

    /// <param name="waitClamping">Not before the glide has ended.</param>
    public void OnSelectionChanged(bool waitClamping)
    {
        if (_raiseCallback && !(_clamping && waitClamping)) _selectionChanged.Alive?.Invoke(Selected);
    }

    public void ValueChange(Vector2 newPosition)
    {
        dragEnded = false;
        _velocity = _scrollRect!.Horizontal ? _scrollRect.Velocity.X : _scrollRect.Velocity.Y;
        _valueChanged = _velocity != 0f;
    }

    public virtual void OnEndDrag(PointerEventData data) => dragEnded = true;

    protected override void OnWake()
    {
        base.OnWake();
        _scrollRect = GetComponent<ScrollView>();
        Initialize();
    }

    protected override void OnFrame()
    {
        if (_valueChanged && dragEnded)
        {
            SetNewSelection();
            _valueChanged = false;
        }
        if (_clamping)
        {
            NormalizedPosition = Maths.Lerp(NormalizedPosition, _goalPosition, Clock.FrameTime * _speed);
            if (MathF.Abs(NormalizedPosition - _goalPosition) >= Reached) return;
            _clamping = false;
            NormalizedPosition = _goalPosition;
            OnSelectionChanged(waitClamping: true);
        }
        else if (_needForcePosition) _needForcePosition = !Place();
    }

    protected override void OnDestroy()
    {
        (_scrollRect, _selectionChanged) = (null, default);
        base.OnDestroy();
    }

    private int StepAt(float position) => Math.Clamp((int)(position / _clampedValue), 0, ChildCount);

    private void Go(int step, bool raiseCallback)
    {
        Selected = step;
        _raiseCallback = raiseCallback;
        GlideTo(Selected);
        OnSelectionChanged(waitClamping: true);
    }

    private void GlideTo(int step)
    {
        // Steps behind the last child have no place of their own.
        _goalPosition = MathF.Min(step * _clampedValue, 1f);
        _clamping = true;
        _scrollRect!.StopMovement();
    }

    /// <summary>False as long as the view isn't ready for it.</summary>
    private bool Place()
    {
        NormalizedPosition = _goalPosition;
        return MathF.Abs(NormalizedPosition - _goalPosition) <= PlacedWell;
    }
}
