using System.Collections;

namespace Zorvik.UI;

// Handles touch, mouse and keys. The drawer is the panel that players move between two end positions.
public partial class TouchTranslator
{
    public virtual void OnBeginDrag(PointerEventData data)
    {
        if (_canTranslate && ValidateAxisTolerance(data.Delta.Normalized))
            StartDrag(DragHelpers.Project(_dragabbleTransform, data));
        else
            this.Pass(data, UiEvents.BeginDrag);
    }

    public virtual void OnDrag(PointerEventData data)
    {
        if (_currentState == TranslatorState.Dragging)
            MoveTo(DragHelpers.Project(_dragabbleTransform, data));
        else
            this.Pass(data, UiEvents.Drag);
    }

    public virtual void OnEndDrag(PointerEventData data)
    {
        if (_currentState == TranslatorState.Dragging)
            StopDrag();
        else
            this.Pass(data, UiEvents.EndDrag);
    }

    /// <summary>Starts dragging the drawer if it is already moving. Otherwise shows it as pressed.</summary>
    public override void OnPointerDown(PointerEventData data)
    {
        base.OnPointerDown(data);
        if (_currentState == TranslatorState.Translating && _canTranslate)
        {
            StartDrag(DragHelpers.Project(_dragabbleTransform, data));
            return;
        }
        this.Pass(data, UiEvents.PointerDown);
        if (_currentState == TranslatorState.Max)
            CurrentState = TranslatorState.Max_Pressed;
        else if (_currentState == TranslatorState.Min)
            CurrentState = TranslatorState.Min_Pressed;
    }

    public override void OnPointerUp(PointerEventData data)
    {
        base.OnPointerUp(data);
        this.Pass(data, UiEvents.PointerUp);
        if (!data.IsDragging && _currentState == TranslatorState.Dragging)
        {
            StopDrag();
            return;
        }
        // The click event that follows handles the tap.
        if (_canTranslate && data.CurrentHit.Target is { } hit && hit != null && hit.Transform.IsChildOf(Transform))
            return;
        ReleasePress();
    }

    public virtual void OnPointerClick(PointerEventData data)
    {
        Press();
        if (_translateOnTap && _canTranslate)
            return;
        ReleasePress();
        this.Pass(data, UiEvents.PointerClick);
    }

    public virtual void OnSubmit(EventData data)
    {
        Press();
        if (!IsActiveAndEnabled || !IsInteractable())
            return;
        DoStateTransition(SelectionState.Pressed, instant: false);
        StartRoutine(OnFinishSubmit());
    }

    private void ReleasePress()
    {
        if (_currentState == TranslatorState.Max_Pressed)
            CurrentState = TranslatorState.Max;
        else if (_currentState == TranslatorState.Min_Pressed)
            CurrentState = TranslatorState.Min;
    }

    private IEnumerator OnFinishSubmit()
    {
        for (float time = 0f; time < Colors.FadeSeconds; time += Clock.UnscaledFrameTime)
            yield return null;
        ShowState(instant: false);
    }

    private bool ValidateAxisTolerance(Vector2 dragDirection)
    {
        (float up, float along) = MathF.SinCos(_dragAxisTolerance * Maths.ToRadians);
        return _dragAxis == Axis.Horizontal ? MathF.Abs(dragDirection.X) >= along : MathF.Abs(dragDirection.Y) >= up;
    }

    private void StartDrag(Vector3 point)
    {
        StopAllRoutines();
        CurrentState = TranslatorState.Dragging;
        _dragOffset = -_dragabbleTransform.InverseTransformPoint(point);
        onDragStarted.Invoke();
    }

    private void MoveTo(Vector3 point)
    {
        Vector3 place = _dragabbleTransform.LocalPosition;
        Vector3 former = place;
        Vector3 local = _dragabbleTransform.Parent is { } parent ? parent.InverseTransformPoint(point) : point;
        place[AxisIndex] = Math.Clamp(
            _dragOffset[AxisIndex] + local[AxisIndex],
            MathF.Min(_minLocalPosition, _maxLocalPosition),
            MathF.Max(_minLocalPosition, _maxLocalPosition)
        );
        if (Clock.FrameTime > 0f)
            SmoothSpeed((place - former) / Clock.FrameTime);
        _dragabbleTransform.LocalPosition = place;
    }

    private void StopDrag()
    {
        float place = _dragabbleTransform.LocalPosition[AxisIndex];
        if (place == _minLocalPosition)
            CurrentState = TranslatorState.Min;
        else if (place == _maxLocalPosition)
            CurrentState = TranslatorState.Max;
        else
            FinishTranslation();
        onDragEnded.Invoke();
    }

    /// <summary>Moves the drawer to the nearer end, taking its momentum into account.</summary>
    private void FinishTranslation()
    {
        float place = _dragabbleTransform.LocalPosition[AxisIndex];
        float speed = _dragSpeed[AxisIndex];
        float progress = Progress(place);
        float projected = Progress(place + speed * _speedConservationTime);
        bool goesToMin = projected < 0.5f;
        bool isSpeedPositive = speed >= 0f;
        bool isMaxAboveMin = _maxLocalPosition >= _minLocalPosition;
        bool pushesToMax = isSpeedPositive == isMaxAboveMin;
        if (goesToMin == pushesToMax)
            _dragSpeed[AxisIndex] = 0f;
        float duration = Maths.Lerp(_littleTranslationDuration, _greatTranslationDuration, goesToMin ? progress : 1f - progress);
        float distance = MathF.Abs((goesToMin ? _minLocalPosition : _maxLocalPosition) - place);
        StartTranslation(
            goesToMin ? TranslationTarget.Min : TranslationTarget.Max,
            MathF.Min(duration, distance / MathF.Max(_dragSpeed.Length, float.Epsilon))
        );
    }

    private float Progress(float place) =>
        _maxLocalPosition == _minLocalPosition ? 0f : Maths.Clamp01((place - _minLocalPosition) / (_maxLocalPosition - _minLocalPosition));

    private void SmoothSpeed(Vector3 speed)
    {
        if (Clock.FrameTime > 0f)
            _dragSpeed = Maths.SmoothDamp(_dragSpeed, speed, ref _dragSpeedAttenuationVelocity, _speedConservationTime, Clock.FrameTime);
    }
}
