/*
 * Turns button presses and direct requests into a timed scroll of a list. Step works out the
 * neighbouring item and passes it to ScrollTo, which limits it to the list, puts the cursor on it
 * and lets StartMove prepare the movement. OnFrame then advances the scroll position until the
 * target is reached. TryBegin decides whether a request may interrupt a running movement.
 */
using Zorvik.UI;

/// <summary>Navigates a long list with two buttons. The list scrolls to keep the selected item in the centre.</summary>
public sealed class ScrollController : Component
{
    [Authored]
    internal GridLayoutGroupDynamic _content = null!;

    [Authored]
    internal ScrollView _scrollRect = null!;

    [Authored]
    internal UiRect? _rectCursor;

    /// <summary>Seconds for moving by one item.</summary>
    [Authored]
    internal float _moveDuration = 0.5f;

    [Authored]
    internal AnimationCurve _moveCurve = new();

    [Authored]
    internal bool _allowMoveDuringMovement = true;

    /// <summary>
    /// The item last reached. While the list moves, _nextItem holds the destination, and it becomes
    /// the current item on arrival or when a new request interrupts.
    /// </summary>
    private int _currentItem;
    private int _nextItem;
    private int _moveWay = 1;
    private bool _isMoving;
    private float _startPosition;
    private float _nextPosition;
    private float _moveTotalDistance;
    /// <summary>
    /// Progress of the movement from 0 to 1, before the curve is applied.
    /// </summary>
    private float _coef;
    private float _coefMoveSpeed;

    public GridLayoutGroupDynamic Content
    {
        get => _content;
        set => _content = value;
    }

    public ScrollView ScrollRect
    {
        get => _scrollRect;
        set => _scrollRect = value;
    }

    public UiRect? RectCursor
    {
        get => _rectCursor;
        set => _rectCursor = value;
    }

    public float MoveDuration
    {
        get => _moveDuration;
        set => _moveDuration = value;
    }

    public AnimationCurve MoveCurve
    {
        get => _moveCurve;
        set => _moveCurve = value;
    }

    public bool AllowMoveDuringMovement
    {
        get => _allowMoveDuringMovement;
        set => _allowMoveDuringMovement = value;
    }

    /// <summary>The selected item. Changes as soon as the list starts to scroll.</summary>
    public int CurrentItem => _isMoving ? _nextItem : _currentItem;

    // Bound to buttons.
    public void ButtonUpPressed() => Decrement();

    public void ButtonDownPressed() => Increment();

    public void Init() => PlaceCursor(_currentItem);

    public void Increment() => Step(1);

    public void Decrement() => Step(-1);

    public void ScrollTo(int item)
    {
        if (!TryBegin())
            return;
        // Steps past either end stay on the first or last item, and an empty list gives 0.
        item = Maths.Clamp(item, 0, Math.Max(_content.NbVirtualChildren - 1, 0));
        PlaceCursor(item);
        StartMove(item);
    }

    public float GetScrollPosition() => _scrollRect.VerticalNormalizedPosition;

    public void SetScrollPosition(float pos) => _scrollRect.VerticalNormalizedPosition = pos;

    protected override void OnFirstFrame() => Init();

    protected override void OnFrame()
    {
        if (!_isMoving)
            return;
        _coef = MathF.Min(_coef + _coefMoveSpeed * Clock.FrameTime, 1f);
        float position = _startPosition + _moveWay * _moveTotalDistance * _moveCurve.Evaluate(_coef);
        if (_coef >= 1f)
        {
            // Ends exactly on the target, whatever value the curve has at 1.
            position = _nextPosition;
            _isMoving = false;
            _currentItem = _nextItem;
        }
        SetScrollPosition(position);
    }

    private bool TryBegin()
    {
        if (!_isMoving)
            return true;
        // The interrupted destination counts as reached, so that quick presses add up: two presses
        // from item 3 lead to item 5.
        if (_allowMoveDuringMovement)
            _currentItem = _nextItem;
        return _allowMoveDuringMovement;
    }

    private void Step(int step)
    {
        if (TryBegin())
            ScrollTo(_currentItem + step);
    }

    private void PlaceCursor(int item)
    {
        // Without an active cell for the item, the cursor stays where it is.
        if (_rectCursor == null || _content.GetActiveChildById(item) is not { } cell)
            return;
        _rectCursor.SetParent(cell, keepWorldPlace: false);
        _rectCursor.LocalPosition = Vector3.Zero;
    }

    private void StartMove(int item)
    {
        // Starts from the actual scroll position, so an interrupted movement continues without a
        // jump.
        _startPosition = GetScrollPosition();
        float target = _content.GetCenterItemNormalizedPosition(item);
        // The item can be selected without scrolling. Leaving here also keeps the distance used as
        // a divisor below from being zero.
        if (target == _startPosition)
        {
            _currentItem = item;
            _isMoving = false;
            return;
        }
        _nextPosition = target;
        _nextItem = item;
        _coef = 0f;
        // The longest distance between neighbouring items serves as the length of one step, which
        // turns the duration per item into a speed.
        float longestStep = 0f;
        for (int i = 1; i < _content.NbVirtualChildren; i++)
        {
            longestStep = MathF.Max(
                longestStep,
                MathF.Abs(_content.GetCenterItemNormalizedPosition(i) - _content.GetCenterItemNormalizedPosition(i - 1))
            );
        }
        if (longestStep <= 0f)
            return;
        _moveTotalDistance = MathF.Abs(_startPosition - target);
        // With a step of 0.1, a distance of 0.3 and 0.5 seconds per item, progress grows by about
        // 0.67 per second, so the movement takes 1.5 seconds. A duration of zero or less counts as
        // one second per item.
        _coefMoveSpeed = longestStep / _moveTotalDistance * (_moveDuration > 0f ? 1f / _moveDuration : 1f);
        _moveWay = target >= _startPosition ? 1 : -1;
        _isMoving = true;
    }
}
