namespace Zorvik.UI;

/// <summary>Makes a scroll view stop at steps of equal length. After a swipe, the view stops at the next step in that direction.</summary>
internal sealed class SteppedScroll(ScrollView view, int offsetLeft)
{
    private const float ScrollEndTolerance = 0.001f;
    private const float PositionTolerance = 0.01f;

    /// <summary>How close the view must be to the selected step before the mouse wheel works again, in steps.</summary>
    private const float NextStepTolerance = 0.25f;

    /// <summary>Speed per unit of remaining distance, in 1/s.</summary>
    private const float Speed = 5f;

    // Length of a step and position of the goal, as fractions of the total distance.
    private float _clampedValue = 1f;
    private float _goalPosition;

    private float _velocity;
    private int _selected;
    private bool _valueChanged;
    private bool _clamping;
    private bool _raiseCallback;
    private bool _needForcePosition;
    private bool _dragEnded;
    private Listeners<Action<int>> _selectionChanged;

    /// <summary>
    /// Raised with the selected step after a movement, if the last call of <see cref="GoToNext"/> or <see cref="GoToPrevious"/> requested it.
    /// </summary>
    public event Action<int> SelectionChanged
    {
        add => _selectionChanged.Add(value);
        remove => _selectionChanged.Remove(value);
    }

    public int Selected
    {
        get => _selected;
        set => _selected = Math.Clamp(value, 0, Math.Max(ChildCount + offsetLeft - 1, 0));
    }

    public float NormalizedPosition
    {
        get => view.Horizontal ? view.HorizontalNormalizedPosition : view.VerticalNormalizedPosition;
        set
        {
            if (view.Horizontal)
                view.HorizontalNormalizedPosition = value;
            else
                view.VerticalNormalizedPosition = value;
        }
    }

    private int ChildCount => view.Content is { } content ? content.ChildCount : 0;

    /// <summary>Measures the steps and finds the current one. Must be called again after children were added or removed.</summary>
    /// <param name="startSelection">Step to scroll to initially; -1 keeps the current position.</param>
    public void Initialize(int startSelection)
    {
        _clampedValue = ChildCount < 2 ? 1f : 1f / (ChildCount - 1);
        _valueChanged = false;
        _clamping = false;
        Selected = Math.Clamp((int)(NormalizedPosition / _clampedValue), 0, ChildCount);
        view.ValueChanged.RemoveListener(ValueChange);
        view.ValueChanged.AddListener(ValueChange);
        if (startSelection == -1)
            return;
        Selected = startSelection;
        ScrollToStep(startSelection);
    }

    /// <summary>Moves the view towards the selected step. Called each frame.</summary>
    /// <param name="setNewSelection">Selects the step at which the view stops. Called after the player has released the view.</param>
    public void Update(Action setNewSelection)
    {
        if (_valueChanged && _dragEnded)
        {
            setNewSelection();
            _valueChanged = false;
        }
        if (_clamping)
        {
            NormalizedPosition = Maths.Lerp(NormalizedPosition, _goalPosition, Clock.FrameTime * Speed);
            if (MathF.Abs(NormalizedPosition - _goalPosition) >= ScrollEndTolerance)
                return;
            _clamping = false;
            NormalizedPosition = _goalPosition;
            OnSelectionChanged(waitClamping: true);
        }
        else if (_needForcePosition)
            _needForcePosition = !TryReachGoal();
    }

    /// <summary>Selects the nearest step in the direction of the movement.</summary>
    /// <param name="mayPassLast">Whether the step after the last child can be selected.</param>
    public void SetNewSelection(bool mayPassLast)
    {
        int last = mayPassLast ? ChildCount : Math.Max(ChildCount - 1, 0);
        Selected = Math.Clamp((int)(NormalizedPosition / _clampedValue) + (_velocity < 0f ? 1 : 0), 0, last);
        ScrollToStep(Selected);
    }

    public void SetSelection(int selection, bool animate)
    {
        _valueChanged = false;
        Selected = Math.Clamp(selection, 0, ChildCount);
        ScrollToStep(Selected);
        if (!animate)
        {
            _clamping = false;
            _needForcePosition = !TryReachGoal();
        }
        OnSelectionChanged(waitClamping: true);
    }

    /// <summary>Selects the next step. Wraps around if the step after the last child is selected.</summary>
    public void GoToNext(bool raiseCallback) => GoToStep(Selected == ChildCount ? 0 : Selected + 1, raiseCallback);

    /// <summary>Selects the previous step. If the first step is selected, goes to the last child.</summary>
    public void GoToPrevious(bool raiseCallback) => GoToStep(Selected == 0 ? ChildCount - 1 : Selected - 1, raiseCallback);

    /// <summary>Raises the event if the last call of <see cref="GoToNext"/> or <see cref="GoToPrevious"/> requested it.</summary>
    /// <param name="waitClamping">Whether to skip the event during a movement.</param>
    public void OnSelectionChanged(bool waitClamping)
    {
        if (_raiseCallback && !(_clamping && waitClamping))
            _selectionChanged.Alive?.Invoke(Selected);
    }

    public void ValueChange(Vector2 newPosition)
    {
        _dragEnded = false;
        _velocity = view.Horizontal ? view.Velocity.X : view.Velocity.Y;
        _valueChanged = _velocity != 0f;
    }

    public void EndDrag() => _dragEnded = true;

    /// <summary>Selects the next or previous step. Ignores the mouse wheel until the previous movement is nearly finished.</summary>
    public void HandleWheel(Vector2 notches)
    {
        float way =
            !view.Horizontal ? notches.Y
            : notches.X != 0f ? notches.X
            : -notches.Y;
        if (way == 0f)
            return;
        if (_clamping && MathF.Abs(NormalizedPosition - _goalPosition) > _clampedValue * NextStepTolerance)
            return;
        SetSelection(Math.Clamp(Selected + MathF.Sign(way), 0, Math.Max(ChildCount - 1, 0)), animate: true);
    }

    private void GoToStep(int step, bool raiseCallback)
    {
        Selected = step;
        _raiseCallback = raiseCallback;
        ScrollToStep(Selected);
        OnSelectionChanged(waitClamping: true);
    }

    private void ScrollToStep(int step)
    {
        // Steps after the last child have no position of their own.
        _goalPosition = MathF.Min(step * _clampedValue, 1f);
        _clamping = true;
        view.StopMovement();
    }

    /// <summary>Jumps to the goal. Returns false while the view isn't ready.</summary>
    private bool TryReachGoal()
    {
        NormalizedPosition = _goalPosition;
        return MathF.Abs(NormalizedPosition - _goalPosition) <= PositionTolerance;
    }
}
