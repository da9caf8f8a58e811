namespace Engine;

/// <summary>What a button did in one frame.</summary>
public enum FramePress
{
    Pressed,
    Released,
    PressedAndReleased,
    NotChanged,
}

/// <summary>Keeps one record for each finger and mouse button, and turns what they do into pointer events.</summary>
public abstract class PointerInputModule : InputModule
{
    public const int LeftButtonId = -1;
    public const int RightButtonId = -2;
    public const int MiddleButtonId = -3;

    /// <summary>Two presses within this many seconds count as one double click.</summary>
    private const float DoubleClickSeconds = 0.3f;

    private readonly Dictionary<int, PointerEventData> _pointers = [];
    private readonly List<PointerHit> _hits = [];

    public UiInput Input { get; set; } = DeviceUiInput.Instance;

    protected IEnumerable<PointerEventData> Pointers => _pointers.Values;

    public PointerEventData? GetPointer(int id) => _pointers.GetValueOrDefault(id);

    public override bool IsPointerOver(int pointerId) => GetPointer(pointerId) is { } pointer && pointer.Entered != null;

    public override void DeactivateModule() => ClearSelection();

    /// <summary>Takes every pointer out of what it hovers, and selects nothing.</summary>
    protected void ClearSelection()
    {
        foreach (PointerEventData pointer in _pointers.Values) HandleEnterExit(pointer, null);
        _pointers.Clear();
        EventSystem.Select(null, GetBaseEvent());
    }

    /// <summary>Answers whether there was any touch; the mouse is then left alone for this frame.</summary>
    protected bool ProcessTouches()
    {
        int count = Input.TouchCount;
        // A mouse that became a finger hovers nothing until it is a mouse again.
        if (count > 0 && GetPointer(LeftButtonId) is { } mouse) HandleEnterExit(mouse, null);
        for (int i = 0; i < count; i++)
        {
            UiTouch touch = Input.GetTouch(i);
            if (touch.IsIndirect) continue;
            PointerEventData pointer = Take(touch.Id, touch.Position, out bool isNew);
            bool pressed = isNew || touch.Began;
            if (pressed) pointer.Delta = Vector2.Zero;
            pointer.Button = PointerButton.Left;
            Cast(pointer);
            PressStep(pointer, pressed, touch.Ended, isTouch: true);
            if (touch.Ended)
            {
                _pointers.Remove(touch.Id);
                continue;
            }
            ProcessMove(pointer);
            ProcessDrag(pointer);
        }
        return count > 0;
    }

    protected void ProcessMouse()
    {
        PointerEventData left = Take(LeftButtonId, Input.MousePosition, out _);
        left.ScrollDelta = Input.MouseScroll;
        left.Button = PointerButton.Left;
        Cast(left);
        PointerEventData right = Follow(RightButtonId, PointerButton.Right, left);
        PointerEventData middle = Follow(MiddleButtonId, PointerButton.Middle, left);

        ProcessButton(left, 0);
        ProcessMove(left);
        ProcessDrag(left);
        ProcessButton(right, 1);
        ProcessDrag(right);
        ProcessButton(middle, 2);
        ProcessDrag(middle);

        if (Maths.Approximately(left.ScrollDelta.SquareLength, 0f)) return;
        SceneObject? scroller = UiEvents.FindHandler<IScrollHandler>(left.CurrentHit.Target);
        UiEvents.ExecuteUpwards(scroller, left, UiEvents.Scroll);
    }

    protected FramePress PressOf(int button) => (Input.IsMousePressed(button), Input.IsMouseReleased(button)) switch
    {
        (true, true) => FramePress.PressedAndReleased,
        (true, false) => FramePress.Pressed,
        (false, true) => FramePress.Released,
        _ => FramePress.NotChanged,
    };

    protected virtual void ProcessMove(PointerEventData pointer) => HandleEnterExit(pointer, pointer.CurrentHit.Target);

    protected virtual void ProcessDrag(PointerEventData pointer)
    {
        if (!pointer.IsMoving || pointer.Dragged == null) return;
        if (!pointer.IsDragging && IsDrag(pointer))
        {
            UiEvents.Execute(pointer.Dragged, pointer, UiEvents.BeginDrag);
            pointer.IsDragging = true;
        }
        if (!pointer.IsDragging) return;
        if (!ReferenceEquals(pointer.Pressed, pointer.Dragged))
        {
            UiEvents.Execute(pointer.Pressed, pointer, UiEvents.PointerUp);
            pointer.EligibleForClick = false;
            pointer.Pressed = null;
            pointer.RawPressed = null;
        }
        UiEvents.Execute(pointer.Dragged, pointer, UiEvents.Drag);
    }

    private bool IsDrag(PointerEventData pointer)
    {
        float threshold = EventSystem.DragThreshold;
        return !pointer.UsesDragThreshold || (pointer.PressPosition - pointer.Position).SquareLength >= threshold * threshold;
    }

    private PointerEventData Take(int id, Vector2 position, out bool isNew)
    {
        isNew = !_pointers.TryGetValue(id, out PointerEventData? pointer);
        if (pointer is null) _pointers[id] = pointer = new PointerEventData(EventSystem) { Id = id, Position = position };
        pointer.Reset();
        pointer.Delta = position - pointer.Position;
        pointer.Position = position;
        return pointer;
    }

    private PointerEventData Follow(int id, PointerButton button, PointerEventData leader)
    {
        PointerEventData pointer = Take(id, leader.Position, out _);
        pointer.Delta = leader.Delta;
        pointer.ScrollDelta = leader.ScrollDelta;
        pointer.CurrentHit = leader.CurrentHit;
        pointer.Entered = leader.Entered;
        pointer.Button = button;
        return pointer;
    }

    private void Cast(PointerEventData pointer)
    {
        EventSystem.RayCastAll(pointer, _hits);
        pointer.CurrentHit = FirstHit(_hits);
        _hits.Clear();
    }

    private void ProcessButton(PointerEventData pointer, int button)
    {
        FramePress press = PressOf(button);
        bool isBoth = press is FramePress.PressedAndReleased;
        PressStep(pointer, isBoth || press is FramePress.Pressed, isBoth || press is FramePress.Released, isTouch: false);
    }

    private void PressStep(PointerEventData pointer, bool pressed, bool released, bool isTouch)
    {
        SceneObject? target = pointer.CurrentHit.Target;
        if (pressed) Press(pointer, target, isTouch);
        if (released) Release(pointer, target, isTouch);
    }

    private void Press(PointerEventData pointer, SceneObject? target, bool isTouch)
    {
        pointer.EligibleForClick = true;
        pointer.Delta = Vector2.Zero;
        pointer.IsDragging = false;
        pointer.UsesDragThreshold = true;
        pointer.PressPosition = pointer.Position;
        pointer.PressHit = pointer.CurrentHit;
        if (isTouch && !ReferenceEquals(pointer.Entered, target)) HandleEnterExit(pointer, target);

        SceneObject? taker = UiEvents.ExecuteUpwards(target, pointer, UiEvents.PointerDown)
            ?? UiEvents.FindHandler<IPointerClickHandler>(target);
        float now = Clock.UnscaledTime;
        bool isRepeated = ReferenceEquals(taker, pointer.LastPressed) && now - pointer.ClickTime < DoubleClickSeconds;
        pointer.ClickCount = isRepeated ? pointer.ClickCount + 1 : 1;
        pointer.Pressed = taker;
        pointer.RawPressed = target;
        pointer.ClickTime = now;

        pointer.Dragged = UiEvents.FindHandler<IDragHandler>(target);
        if (pointer.Dragged != null) UiEvents.Execute(pointer.Dragged, pointer, UiEvents.PotentialDrag);
    }

    private static void Release(PointerEventData pointer, SceneObject? target, bool isTouch)
    {
        UiEvents.Execute(pointer.Pressed, pointer, UiEvents.PointerUp);
        SceneObject? clickable = UiEvents.FindHandler<IPointerClickHandler>(target);
        if (pointer.Pressed != null && ReferenceEquals(pointer.Pressed, clickable) && pointer.EligibleForClick)
            UiEvents.Execute(pointer.Pressed, pointer, UiEvents.PointerClick);
        else if (pointer.Dragged != null && pointer.IsDragging) UiEvents.ExecuteUpwards(target, pointer, UiEvents.Drop);

        pointer.EligibleForClick = false;
        pointer.Pressed = null;
        pointer.RawPressed = null;
        if (pointer.Dragged != null && pointer.IsDragging) UiEvents.Execute(pointer.Dragged, pointer, UiEvents.EndDrag);
        pointer.IsDragging = false;
        pointer.Dragged = null;

        if (isTouch)
        {
            // A lifted finger hovers nothing.
            UiEvents.ExecuteUpwards(pointer.Entered, pointer, UiEvents.PointerExit);
            pointer.Entered = null;
        }
        else if (!ReferenceEquals(target, pointer.Entered))
        {
            HandleEnterExit(pointer, null);
            HandleEnterExit(pointer, target);
        }
    }
}
