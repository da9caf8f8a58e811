namespace Engine;

/// <summary>The change of a button in one frame.</summary>
public enum FramePress
{
    Pressed,
    Released,
    PressedAndReleased,
    NotChanged,
}

/// <summary>Tracks each finger and mouse button, and translates their actions into pointer events.</summary>
public abstract class PointerInputModule : InputModule
{
    public const int LeftButtonId = -1;
    public const int RightButtonId = -2;
    public const int MiddleButtonId = -3;

    /// <summary>Two presses within this many seconds count as a double click.</summary>
    private const float DoubleClickSeconds = 0.3f;

    private readonly Dictionary<int, PointerEventData> _pointers = [];
    private readonly List<PointerHit> _hits = [];

    public UiInput Input { get; set; } = DeviceUiInput.Instance;

    protected IEnumerable<PointerEventData> Pointers => _pointers.Values;

    /// <summary>Whether objects can be pressed. While false, held presses end without a click.</summary>
    protected virtual bool AcceptsPresses => true;

    /// <summary>Returns the last event of a pointer, or null if there is none.</summary>
    public PointerEventData? GetLastPointerEventData(int id) => _pointers.GetValueOrDefault(id);

    public override bool IsPointerOver(int pointerId) => GetLastPointerEventData(pointerId) is { } pointer && pointer.Entered != null;

    public override void DeactivateModule() => ClearSelection();

    /// <summary>Sends exit events for all pointers and clears the selection.</summary>
    protected void ClearSelection()
    {
        foreach (PointerEventData pointer in _pointers.Values)
            HandleEnterExit(pointer, null);
        _pointers.Clear();
        EventSystem.Select(null, GetBaseEvent());
    }

    /// <summary>Sends the events of all touches. Returns false if there were none.</summary>
    protected bool ProcessTouches()
    {
        int count = Input.TouchCount;
        // Touches replace the mouse, so its hover ends.
        if (count > 0 && GetLastPointerEventData(LeftButtonId) is { } mouse)
            HandleEnterExit(mouse, null);
        for (int i = 0; i < count; i++)
        {
            UiTouch touch = Input.GetTouch(i);
            if (touch.IsIndirect)
                continue;
            PointerEventData pointer = GetTouchPointerEventData(touch, out bool pressed, out bool released);
            PressStep(pointer, pressed, released, isTouch: true, touch.Canceled);
            if (released)
            {
                RemovePointerData(pointer);
                continue;
            }
            ProcessMove(pointer);
            ProcessDrag(pointer);
        }
        return count > 0;
    }

    protected void ProcessMouse()
    {
        PointerEventData left = GetPointerData(LeftButtonId, Input.MousePosition, out _);
        left.ScrollDelta = Input.MouseScroll;
        left.Button = PointerButton.Left;
        Cast(left);
        PointerEventData right = GetPointerData(RightButtonId, left.Position, out _);
        PointerEventData middle = GetPointerData(MiddleButtonId, left.Position, out _);
        CopyFromTo(left, right);
        CopyFromTo(left, middle);
        right.Button = PointerButton.Right;
        middle.Button = PointerButton.Middle;

        ProcessButton(left, 0);
        ProcessMove(left);
        ProcessDrag(left);
        ProcessButton(right, 1);
        ProcessDrag(right);
        ProcessButton(middle, 2);
        ProcessDrag(middle);

        if (Maths.Approximately(left.ScrollDelta.SquareLength, 0f))
            return;
        SceneObject? scroller = UiEvents.FindHandler<IScrollHandler>(left.CurrentHit.Target);
        UiEvents.ExecuteUpwards(scroller, left, UiEvents.Scroll);
    }

    protected FramePress StateForMouseButton(int button) =>
        (Input.IsMousePressed(button), Input.IsMouseReleased(button)) switch
        {
            (true, true) => FramePress.PressedAndReleased,
            (true, false) => FramePress.Pressed,
            (false, true) => FramePress.Released,
            _ => FramePress.NotChanged,
        };

    protected virtual void ProcessMove(PointerEventData pointer) => HandleEnterExit(pointer, pointer.CurrentHit.Target);

    protected virtual void ProcessDrag(PointerEventData pointer)
    {
        if (!pointer.IsMoving || pointer.Dragged == null)
            return;
        if (
            !pointer.IsDragging
            && ShouldStartDrag(pointer.PressPosition, pointer.Position, EventSystem.DragThreshold, pointer.UsesDragThreshold)
        )
        {
            UiEvents.Execute(pointer.Dragged, pointer, UiEvents.BeginDrag);
            pointer.IsDragging = true;
        }
        if (!pointer.IsDragging)
            return;
        if (!ReferenceEquals(pointer.Pressed, pointer.Dragged))
        {
            UiEvents.Execute(pointer.Pressed, pointer, UiEvents.PointerUp);
            pointer.EligibleForClick = false;
            pointer.Pressed = null;
            pointer.RawPressed = null;
        }
        UiEvents.Execute(pointer.Dragged, pointer, UiEvents.Drag);
    }

    private static bool ShouldStartDrag(Vector2 pressPos, Vector2 currentPos, float threshold, bool useDragThreshold) =>
        !useDragThreshold || (pressPos - currentPos).SquareLength >= threshold * threshold;

    private PointerEventData GetTouchPointerEventData(in UiTouch touch, out bool pressed, out bool released)
    {
        PointerEventData pointer = GetPointerData(touch.Id, touch.Position, out bool isNew);
        pressed = isNew || touch.Began;
        released = touch.Ended;
        if (pressed)
            pointer.Delta = Vector2.Zero;
        pointer.Button = PointerButton.Left;
        Cast(pointer);
        return pointer;
    }

    private PointerEventData GetPointerData(int id, Vector2 position, out bool isNew)
    {
        isNew = !_pointers.TryGetValue(id, out PointerEventData? pointer);
        if (pointer is null)
        {
            pointer = new PointerEventData(EventSystem) { Id = id, Position = position };
            _pointers[id] = pointer;
        }
        pointer.Reset();
        pointer.Delta = position - pointer.Position;
        pointer.Position = position;
        return pointer;
    }

    private void RemovePointerData(PointerEventData pointer) => _pointers.Remove(pointer.Id);

    private static void CopyFromTo(PointerEventData from, PointerEventData to)
    {
        to.Position = from.Position;
        to.Delta = from.Delta;
        to.ScrollDelta = from.ScrollDelta;
        to.CurrentHit = from.CurrentHit;
        to.Entered = from.Entered;
    }

    private void Cast(PointerEventData pointer)
    {
        EventSystem.RayCastAll(pointer, _hits);
        pointer.CurrentHit = FirstHit(_hits);
        _hits.Clear();
    }

    private void ProcessButton(PointerEventData pointer, int button)
    {
        FramePress press = StateForMouseButton(button);
        bool isBoth = press is FramePress.PressedAndReleased;
        PressStep(pointer, isBoth || press is FramePress.Pressed, isBoth || press is FramePress.Released, isTouch: false);
    }

    private void PressStep(PointerEventData pointer, bool pressed, bool released, bool isTouch, bool isCanceled = false)
    {
        SceneObject? target = pointer.CurrentHit.Target;
        if (pressed && AcceptsPresses)
            Press(pointer, target, isTouch);
        if (released)
            Release(pointer, target, isTouch, isCanceled || !AcceptsPresses);
    }

    private void Press(PointerEventData pointer, SceneObject? target, bool isTouch)
    {
        pointer.EligibleForClick = true;
        pointer.Delta = Vector2.Zero;
        pointer.IsDragging = false;
        pointer.UsesDragThreshold = true;
        pointer.PressPosition = pointer.Position;
        pointer.PressHit = pointer.CurrentHit;
        if (isTouch && !ReferenceEquals(pointer.Entered, target))
            HandleEnterExit(pointer, target);

        SceneObject? taker = UiEvents.ExecuteUpwards(target, pointer, UiEvents.PointerDown)
            ?? UiEvents.FindHandler<IPointerClickHandler>(target);
        float now = Clock.UnscaledTime;
        bool isRepeated = ReferenceEquals(taker, pointer.LastPressed) && now - pointer.ClickTime < DoubleClickSeconds;
        pointer.ClickCount = isRepeated ? pointer.ClickCount + 1 : 1;
        pointer.Pressed = taker;
        pointer.RawPressed = target;
        pointer.ClickTime = now;

        pointer.Dragged = UiEvents.FindHandler<IDragHandler>(target);
        if (pointer.Dragged != null)
            UiEvents.Execute(pointer.Dragged, pointer, UiEvents.PotentialDrag);
    }

    private static void Release(PointerEventData pointer, SceneObject? target, bool isTouch, bool isCanceled)
    {
        UiEvents.Execute(pointer.Pressed, pointer, UiEvents.PointerUp);
        // A cancelled press neither clicks nor drops.
        SceneObject? clickable = isCanceled ? null : UiEvents.FindHandler<IPointerClickHandler>(target);
        if (pointer.Pressed != null && ReferenceEquals(pointer.Pressed, clickable) && pointer.EligibleForClick)
            UiEvents.Execute(pointer.Pressed, pointer, UiEvents.PointerClick);
        else if (!isCanceled && pointer.Dragged != null && pointer.IsDragging)
            UiEvents.ExecuteUpwards(target, pointer, UiEvents.Drop);

        pointer.EligibleForClick = false;
        pointer.Pressed = null;
        pointer.RawPressed = null;
        if (pointer.Dragged != null && pointer.IsDragging)
            UiEvents.Execute(pointer.Dragged, pointer, UiEvents.EndDrag);
        pointer.IsDragging = false;
        pointer.Dragged = null;

        // A lifted finger doesn't hover over anything.
        if (isTouch)
            HandleEnterExit(pointer, null);
        else if (!ReferenceEquals(target, pointer.Entered))
        {
            HandleEnterExit(pointer, null);
            HandleEnterExit(pointer, target);
        }
    }
}
