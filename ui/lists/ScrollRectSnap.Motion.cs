/*
 * Moves the content through _curDX, which is 0 at the first page and falls by one interval per
 * page. Dragging shifts it directly in Transtale; releasing, clicking, entering or leaving lets
 * StartSnap choose a target mark, and OnFrame then runs Glide until the target is reached. A
 * _velocity other than 0 means that a glide is pending. While a movement started by code holds
 * _lockTranslate, drags and new snaps are ignored.
 */
namespace Zorvik.UI;

// Dragging of the pages and snapping. Replaces the behaviour of the base class completely.
public partial class ScrollRectSnap
{
    public override void OnPotentialDrag(PointerEventData data) { }

    public override void OnBeginDrag(PointerEventData data) { }

    public override void OnDrag(PointerEventData data)
    {
        _interactEvent.Alive?.Invoke(true);
        if (
            UiPoint.TryToLocal(UiRect, data.Position, data.PressCamera, out Vector2 now)
            && UiPoint.TryToLocal(UiRect, data.Position - data.Delta, data.PressCamera, out Vector2 before)
        )
            Transtale(now.X - before.X);
    }

    public override void OnEndDrag(PointerEventData data) => EndDrag();

    public override void OnScroll(PointerEventData data) { }

    public void OnPointerClick(PointerEventData data)
    {
        _interactEvent.Alive?.Invoke(true);
        StartSnap();
    }

    /// <summary>Snaps to the nearest page when a pointer enters the moving row.</summary>
    public void OnPointerEnter(PointerEventData data)
    {
        _transSpeed = 0f;
        StartSnap();
    }

    public void OnPointerExit(PointerEventData data) => EndDrag();

    public void OnPointerUp(PointerEventData data) => EndDrag();

    public override void StopMovement() { }

    public override void Rebuild() { }

    protected override void SetContentPosition(Vector2 position) { }

    protected override void OnEnable() { }

    protected override void OnDisable() { }

    protected override void OnLateFrame() { }

    protected override void OnFrame()
    {
        base.OnFrame();
        // The size of the window or the layout may have changed.
        bool hasNewContentLength = Content is { } content && content != null && content.Size.X != _contentLength;
        // Reinit measures without positioning, so both lengths can match although the content is
        // misplaced. Comparing Excess with _lastExcess catches that case.
        if (hasNewContentLength || UiRect.Size.X != _scrollLength || Excess != _lastExcess)
        {
            Measure();
            UpdateContentPosition();
        }
        if (_snapEnabled && _velocity != 0f)
            Glide();
    }

    private void Transtale(float way)
    {
        if (_lockTranslate)
            return;
        _velocity = 0f;
        float resistance = 1f;
        // Resistance grows with the overshoot: with a margin of 100 and _curDX at 50, the factor
        // is 0.5, so a drag of 20 moves the row by 10. Between the ends it is 1.
        if (_margin != 0f)
            resistance = Math.Clamp(1f - MathF.Max(_curDX, Last - _curDX) / _margin, 0f, 1f);
        float place = Math.Clamp(_curDX + resistance * way, Last - _margin, _margin);
        _transSpeed = Clock.FrameTime > 0f ? (place - _curDX) / Clock.FrameTime : 0f;
        _curDX = place;
        UpdateContentPosition();
    }

    private void EndDrag()
    {
        _interactEvent.Alive?.Invoke(false);
        StartSnap();
    }

    private void StartSnap()
    {
        if (_snapMarks.Count == 0 || _lockTranslate)
            return;
        int goal = -1;
        // With marks at 0 and -200, _curDX at -50, a speed of -500 and a minimum of 400, page 1 is
        // chosen although page 0 is nearer. If no page is ahead, goal stays -1 and the nearest
        // page is used.
        if (MathF.Abs(_transSpeed) > _minSpeedForceNextSnap)
        {
            // Find the nearest page in the direction of the movement.
            for (int i = 0; i < _snapMarks.Count; i++)
            {
                bool isAhead = (_snapMarks[i] - _curDX) * _transSpeed > 0f;
                bool isNearer = goal < 0 || MathF.Abs(_snapMarks[i] - _curDX) < MathF.Abs(_snapMarks[goal] - _curDX);
                if (isAhead && isNearer)
                    goal = i;
            }
        }
        _snapTarget = _snapMarks[goal < 0 ? GetNearestSnapMarkId() : goal];
        _velocity = GetSnapVelocity();
    }

    private void Glide()
    {
        _velocity = GetSnapVelocity();
        _curDX += _velocity * Clock.FrameTime;
        float direction = _velocity;
        // With a coefficient of 8, a frame longer than 0.125 s steps past the target. The signs
        // then differ, which ends the glide instead of letting it swing back.
        bool isDone = MathF.Abs(_velocity) <= _stopSnapMaxVelocity || (_snapTarget - _curDX) * _velocity < 0f;
        if (isDone)
        {
            // The state is settled before the events are raised, so a SnapDone listener can start
            // the next movement.
            _curDX = _snapTarget;
            _velocity = 0f;
            _transSpeed = 0f;
            _lockTranslate = false;
        }
        UpdateContentPosition();
        if (!isDone)
        {
            UpdateNearElement(direction);
            return;
        }
        // At low frame rates, the page may be reached before it was reported as the nearest.
        int shown = GetNearestSnapMarkId();
        SetNearestPage(shown);
        _snapDoneEvent.Alive?.Invoke(shown);
    }

    /// <summary>Raises the event if another page ahead has become the nearest.</summary>
    private void UpdateNearElement(float direction)
    {
        int nearest = GetNearestSnapMarkId();
        // A mark behind is the page being left. On the way from 0 to -200, page 1 is reported once
        // _curDX has passed -100.
        if (nearest >= 0 && (_snapMarks[nearest] - _curDX) * direction > 0f)
            SetNearestPage(nearest);
    }

    private void SetNearestPage(int page)
    {
        if (page == _curElement)
            return;
        _curElement = page;
        _snapNearEvent.Alive?.Invoke(page);
    }
}
