/*
 * Turns the state of a gamepad and the mouse into events for the selected menu element.
 * UpdateModule records the mouse, ShouldActivate samples stick and buttons through
 * UpdateInputState, and Process sends the events. Presses are found by comparing the this and last
 * fields, so the sampling must run once per frame before Process: without it a press would be sent
 * again, and a second sampling would swallow it.
 */
namespace Zorvik.Inputs;

/// <summary>Handles menu input from one device in tools and other scenes without the game's own menus.</summary>
public sealed class ZorvikInputModule : ZorvikPointerInputModule
{
    /// <summary>
    /// SubmitButton and CancelButton cast these numbers to InputControlType, so each must equal the
    /// number of the intended control there.
    /// </summary>
    public enum Button
    {
        Action1 = 15,
        Action2 = 16,
        Action3 = 17,
        Action4 = 18,
    }

    private const float MoveDeadZone = 0.5f;

    /// <summary>Seconds within which a direction that is pressed again continues the previous press.</summary>
    private const float SamePressTime = 0.1f;

    [Authored]
    internal Button submitButton = Button.Action1;

    [Authored]
    internal Button cancelButton = Button.Action2;

    [Authored]
    internal float analogMoveThreshold = 0.5f;

    // In seconds.
    [Authored]
    internal float moveRepeatFirstDuration = 0.8f;

    [Authored]
    internal float moveRepeatDelayDuration = 0.1f;

    /// <summary>Whether the module also works without a mouse.</summary>
    [Authored]
    internal bool allowMobileDevice = true;

    [Authored]
    internal bool allowMouseInput = true;

    /// <summary>Whether hovering with the mouse selects an element.</summary>
    [Authored]
    internal bool focusOnMouseHover;

    private InputDevice? _device;
    private Vector2 thisVectorState;
    private Vector2 lastVectorState;
    private bool thisSubmitState;
    private bool lastSubmitState;
    private bool thisCancelState;
    private bool lastCancelState;
    private Vector2 thisMousePosition;
    private Vector2 lastMousePosition;
    private float nextMoveRepeatTime;
    /// <summary>
    /// Negative infinity makes the very first press count as a new one, with the long delay before
    /// it repeats.
    /// </summary>
    private float lastVectorPressedTime = float.NegativeInfinity;

    /// <summary>The device that navigates menus: the one that was used last, unless another is set.</summary>
    public InputDevice Device
    {
        get => _device ?? InputManager.MainDevice;
        set => _device = value;
    }

    // If set, these actions replace the buttons and the stick of the device.
    public PlayerAction? SubmitAction { get; set; }
    public PlayerAction? CancelAction { get; set; }
    public PlayerTwoAxisAction? MoveAction { get; set; }

    public InputControl SubmitButton => Device.GetControl((InputControlType)submitButton);
    public InputControl CancelButton => Device.GetControl((InputControlType)cancelButton);

    public override bool IsSupported => allowMobileDevice || Input.HasMouse;

    public bool SubmitWasPressed => thisSubmitState && !lastSubmitState;
    public bool SubmitWasReleased => !thisSubmitState && lastSubmitState;
    public bool CancelWasPressed => thisCancelState && !lastCancelState;
    public bool VectorIsPressed => thisVectorState != Vector2.Zero;
    public bool VectorIsReleased => !VectorIsPressed;
    public bool VectorHasChanged => thisVectorState != lastVectorState;

    /// <summary>Whether the player requests a step in a menu. Repeats while a direction is held.</summary>
    public bool VectorWasPressed => VectorIsPressed && (lastVectorState == Vector2.Zero || Clock.RealTime > nextMoveRepeatTime);
    public bool MouseHasMoved => thisMousePosition != lastMousePosition;
    public bool MouseButtonIsPressed => Mouse.WasPressed(Mouse.Left);

    public override void UpdateModule()
    {
        // The old position must be saved before the new one is read, or MouseHasMoved would stay
        // false.
        lastMousePosition = thisMousePosition;
        thisMousePosition = Mouse.Position;
    }

    public override bool ShouldActivate()
    {
        if (!base.ShouldActivate())
            return false;
        // Comes before the checks below, which read the fields it sets. Process relies on the same
        // sample and does not take its own.
        UpdateInputState();
        bool isMouseUsed = allowMouseInput && (MouseHasMoved || MouseButtonIsPressed);
        return SubmitWasPressed || CancelWasPressed || VectorWasPressed || isMouseUsed;
    }

    public override void ActivateModule()
    {
        base.ActivateModule();
        // Equal positions keep the activation itself from counting as a mouse movement.
        thisMousePosition = lastMousePosition = Mouse.Position;
        EventSystem.Select(EventSystem.Selected.Alive ?? EventSystem.FirstSelected, GetBaseEvent());
    }

    public override void Process()
    {
        // The selected element gets its update event first. If it uses that event, neither
        // direction nor buttons are sent, and buttons are also skipped when the move event was
        // used.
        EventData update = GetBaseEvent();
        UiEvents.Execute(EventSystem.Selected, update, UiEvents.UpdateSelected);
        if (EventSystem.SendsNavigation && !update.Used && !SendVectorEventToSelectedObject())
            SendButtonEventToSelectedObject();
        if (allowMouseInput)
            ProcessPointers();
    }

    protected override void ProcessMove(PointerEventData pointer)
    {
        // Must be read before the base call, which can change Entered. Selecting only on a change
        // lets a resting mouse leave the selection to the gamepad.
        SceneObject? before = pointer.Entered;
        base.ProcessMove(pointer);
        if (
            focusOnMouseHover
            && !ReferenceEquals(before, pointer.Entered)
            && UiEvents.FindHandler<ISelectHandler>(pointer.Entered) is { } hovered
        )
            EventSystem.Select(hovered, pointer);
    }

    private void UpdateInputState()
    {
        Vector2 way = MoveAction?.Value ?? Device.Direction.Value;
        lastVectorState = thisVectorState;
        thisVectorState = new Vector2(Step(way.X), Step(way.Y));
        if (VectorIsPressed)
        {
            float now = Clock.RealTime;
            if (lastVectorState == Vector2.Zero)
            {
                // A direction pressed at 10 s steps at once and repeats from 10.8 s. If it is let
                // go and pressed again within 0.1 s, it repeats after 0.1 s instead, so a
                // flickering stick does not restart the long delay.
                nextMoveRepeatTime =
                    now + (now > lastVectorPressedTime + SamePressTime ? moveRepeatFirstDuration : moveRepeatDelayDuration);
            }
            // Renewed in each sample while a direction is held, so the time above is measured from
            // the release and not from the start of the press.
            lastVectorPressedTime = now;
        }
        lastSubmitState = thisSubmitState;
        thisSubmitState = SubmitAction?.IsPressed ?? SubmitButton.IsPressed;
        lastCancelState = thisCancelState;
        thisCancelState = CancelAction?.IsPressed ?? CancelButton.IsPressed;
    }

    /// <summary>
    /// Reduces each axis on its own, so diagonals survive: with a threshold of 0.5, (0.6, -0.7)
    /// becomes (1, -1).
    /// </summary>
    private float Step(float way) => MathF.Abs(way) > analogMoveThreshold ? MathF.Sign(way) : 0f;

    private bool SendVectorEventToSelectedObject()
    {
        if (!VectorWasPressed)
            return false;
        AxisEventData data = GetAxisEvent(thisVectorState.X, thisVectorState.Y, MoveDeadZone);
        // Without a selection, the first step only selects the starting element and does not move
        // on from it.
        if (EventSystem.Selected == null)
            EventSystem.Select(EventSystem.FirstSelected, data);
        else
            UiEvents.Execute(EventSystem.Selected, data, UiEvents.Move);
        // Sets the pace of the repeats. The maximum keeps the longer first delay, for example 10.8
        // s over 10.1 s, from being shortened by the step that started it.
        nextMoveRepeatTime = MathF.Max(nextMoveRepeatTime, Clock.RealTime + moveRepeatDelayDuration);
        return data.Used;
    }

    private void SendButtonEventToSelectedObject()
    {
        if (EventSystem.Selected == null)
            return;
        if (SubmitWasPressed)
            UiEvents.Execute(EventSystem.Selected, GetBaseEvent(), UiEvents.Submit);
        if (CancelWasPressed)
            UiEvents.Execute(EventSystem.Selected, GetBaseEvent(), UiEvents.Cancel);
    }
}
