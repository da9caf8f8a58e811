/*
 * Turns touches into pedal, handbrake and steering input. OnTouch passes each touch to the
 * handlers in a fixed order: handbrake, steering, then pedals. _pedalUID records which finger
 * holds which control, and the handlers use it to tell whether a touch may move or release
 * something. Pedals and handbrake take effect at once, whereas steering is only recorded in
 * _steeringQueue and the wheel positions, which Steer reads once per frame. ReleaseAll clears the
 * pedals when no finger is left on the screen.
 */
using Zorvik.Inputs;

// Touch controls: pedals, arrows, wheel and handbrake. Only the finger that last pressed a control can release it.
public partial class TouchController
{
    private const int NoFinger = -1;

    /// <summary>Id of the finger that holds each control.</summary>
    private readonly int[] _pedalUID = new int[(int)Control.Count];

    /// <summary>Distance that each finger has moved since it went down, in pixels.</summary>
    private readonly Dictionary<int, Vector2> _distances = new(8);

    /// <summary>
    /// While one of these flags is false, a finger that is already down can slide onto a control of
    /// that kind and press it.
    /// </summary>
    private bool _touchSteeringActive;
    private bool _touchPedalsActive;
    /// <summary>
    /// Where the current pedal was last pressed. In relative mode, movement is measured from here.
    /// </summary>
    private Vector2 _lastPedalReferencePoint;
    /// <summary>
    /// Control.Count stands for no pedal yet.
    /// </summary>
    private Control _lastPedalControl = Control.Count;

    public override void OnTouch(TouchData touch)
    {
        if (SteeringType == SteeringControlType.PhysicalPad)
            return;
        // Must come before HandleHandbrake, which looks up this finger's entry. A held finger adds
        // to its sum, so moves of 3 and 5 pixels give 8, while a new touch starts again from its
        // own movement.
        _distances[touch.FingerId] =
            touch.IsOver ? Vector2.Zero
            : touch.IsHeld ? _distances.GetValueOrDefault(touch.FingerId) + touch.DeltaPosition
            : touch.DeltaPosition;
        // Goes first, so that a finger that has just changed from brake to handbrake no longer
        // counts as braking in the handlers below.
        if (_settings is { UseHandBrake: true })
            HandleHandbrake(touch, _settings);
        if (SteeringType is SteeringControlType.VirtualPad or SteeringControlType.Arrows)
            HandleSteering(touch);
        if (HasManualAcceleration)
            HandlePedals(touch);
        else
            HandleBrake(touch);
    }

    private void Accelerate(bool accelerates, bool dontShow = false)
    {
        if (!IsEngineControlEnabled())
            return;
        // With the engine off, the pedal stays at 0 even if the accelerator is pressed.
        EnginePedalPosition = accelerates && IsEngineRunning ? GetPressure(Control.Accelerator) : 0f;
        if (HasManualAcceleration && !dontShow)
            ShowControl(Control.Accelerator, accelerates);
    }

    /// <summary>Presses or releases the brake. With the engine off, the car brakes by itself.</summary>
    private void Brake(bool brakes, bool dontShow = false)
    {
        if (!IsBrakingControlEnabled())
            return;
        // The engine is checked first, so that releasing the brake cannot lift the rolling brake.
        // ShutEngineDown relies on this when it calls Brake(false) to apply it.
        BrakingControlPedalPosition =
            !IsEngineRunning ? _rollingBrake
            : brakes ? GetPressure(Control.Brake)
            : 0f;
        if (!dontShow)
            ShowControl(Control.Brake, brakes);
    }

    /// <summary>Shows a pressed control in the HUD, or hides a released one. Does nothing before the start and after the finish.</summary>
    private void ShowControl(Control control, bool isPressed)
    {
        if (_enablePedals)
            _showControlEvent.Alive?.Invoke(control, isPressed);
    }

    /// <summary>Releases the pedals that the player controls. Called while there is no finger on the screen.</summary>
    private void ReleaseAll()
    {
        // The check for a pressed pedal keeps the HUD event from being raised again in each frame
        // without touches.
        if (HasManualAcceleration && EnginePedalPosition > 0f)
            Accelerate(false);
        // With the engine off, the position is the rolling brake's and not the player's, so it is
        // left alone.
        if (HasManualBrake && IsEngineRunning && BrakingControlPedalPosition > 0f)
            Brake(false);
        if (HandBrakePosition <= 0f)
            return;
        HandBrakePosition = 0f;
        ShowControl(Control.Handbrake, false);
    }

    // For cars that accelerate automatically: a touch brakes.
    private void HandleBrake(TouchData touch)
    {
        bool isBraking = IsHeldBy(Control.Brake, touch);
        if (touch.Phase == TouchPhase.Began)
        {
            // A second finger cannot take over a brake that is already held.
            if (FindControl(touch.Position) != Control.Brake || IsHandbraking || !IsFree(Control.Brake) || !IsBrakingControlEnabled())
                return;
            AssignTouch(Control.Brake, touch);
            Brake(true);
            Accelerate(false);
        }
        else if (isBraking && touch.IsOver)
        {
            // The car accelerates by itself again as soon as the braking finger lifts.
            Free(Control.Brake);
            Brake(false);
            Accelerate(true);
        }
        else if (isBraking)
            RaiseControlPosition(Control.Brake, touch.Position);
    }

    // For manual acceleration. A finger holds either the accelerator or the brake.
    private void HandlePedals(TouchData touch)
    {
        if (touch.IsOver)
        {
            if (IsHeldBy(Control.Brake, touch))
                EndPedal(Control.Brake);
            else if (IsHeldBy(Control.Accelerator, touch))
                EndPedal(Control.Accelerator);
            return;
        }
        // Besides new touches, this lets a finger slide from one pedal to the other: leaving the
        // first one clears _touchPedalsActive, and the finger's next event presses the second.
        if (touch.Phase == TouchPhase.Began || !_touchPedalsActive)
            PressPedal(touch);
        // Looked up after PressPedal, which may have just given this finger a pedal.
        Control pedal =
            IsHeldBy(Control.Brake, touch) ? Control.Brake
            : IsHeldBy(Control.Accelerator, touch) ? Control.Accelerator
            : Control.Count;
        if (touch.Phase == TouchPhase.Began || pedal == Control.Count)
            return;
        if (ShouldReleasePedal(pedal, touch.Position))
        {
            EndPedal(pedal);
            return;
        }
        // Pressing again on each event lets the pedal follow a change in pressure.
        Press(pedal, true);
        RaiseControlPosition(pedal, touch.Position);
    }

    /// <summary>
    /// Unlike steering controls, a pedal that is already held can be taken over. The new finger
    /// replaces the old one in _pedalUID, so lifting the old one no longer releases the pedal.
    /// </summary>
    private void PressPedal(TouchData touch)
    {
        Control pedal = FindControl(touch.Position);
        if (pedal is not (Control.Brake or Control.Accelerator))
            return;
        // In relative mode, the touched area only decides the first press. After that, the height
        // and the last pedal decide.
        if (_relativeManualMode && _lastPedalControl != Control.Count)
            pedal = FindRelativePedal(touch.Position.Y);
        // While the handbrake is on, its finger is usually still over the brake and would
        // otherwise press it again.
        if (pedal == Control.Brake && (!IsBrakingControlEnabled() || IsHandbraking))
            return;
        // A finger holds only one pedal, so release the other one.
        Control other = pedal == Control.Brake ? Control.Accelerator : Control.Brake;
        if (IsHeldBy(other, touch))
            EndPedal(other);
        Press(pedal, true);
        AssignTouch(pedal, touch);
        _lastPedalReferencePoint = touch.Position;
        _lastPedalControl = pedal;
        // Set last, because EndPedal above clears it.
        _touchPedalsActive = true;
    }

    /// <summary>
    /// Returns the pedal for a touch: the brake at the top, the accelerator at the bottom. Near the middle, the player changes pedals by moving the
    /// finger up or down.
    /// </summary>
    private Control FindRelativePedal(float height)
    {
        // Y grows upwards. On a screen 1000 pixels high with a separation of 100, the brake starts
        // at 600 and the accelerator ends at 400. In between, a finger that braked at 590 changes
        // to the accelerator at 490 or lower.
        float way = PedalSeparation;
        float middle = Screen.Height * 0.5f;
        float moved = height - _lastPedalReferencePoint.Y;
        if (height >= middle + way)
            return Control.Brake;
        if (height <= middle - way)
            return Control.Accelerator;
        if (_lastPedalControl == Control.Brake)
            return moved <= -way ? Control.Accelerator : Control.Brake;
        return moved >= way ? Control.Brake : Control.Accelerator;
    }

    /// <summary>
    /// The setting is a percentage of the screen's height: 10 means 100 pixels on a screen 1000
    /// pixels high.
    /// </summary>
    private float PedalSeparation => (_settings?.ManualPedalSeperation ?? 10f) * Screen.Height / 100f;

    private bool ShouldReleasePedal(Control pedal, Vector2 position)
    {
        Control under = FindControl(position);
        if (!_relativeManualMode)
            return under != pedal;
        // Moving far enough in either direction releases the pedal. The finger's next event then
        // presses one again, possibly the same, and measures from the new position.
        return under is not (Control.Brake or Control.Accelerator) || MathF.Abs(position.Y - _lastPedalReferencePoint.Y) >= PedalSeparation;
    }

    private void EndPedal(Control pedal)
    {
        Press(pedal, false);
        Free(pedal);
        _touchPedalsActive = false;
    }

    private void Press(Control pedal, bool isPressed)
    {
        if (pedal == Control.Brake)
            Brake(isPressed);
        else
            Accelerate(isPressed);
    }

    private void HandleHandbrake(TouchData touch, ControllerSettings settings)
    {
        // A quick swipe with the braking finger turns the brake into the handbrake.
        if (touch.IsHeld && IsHeldBy(Control.Brake, touch) && IsBrakingControlEnabled())
        {
            // In centimetres per second: 0.5 cm within 0.02 s gives 25. The lower limit avoids
            // dividing by zero when no time has passed.
            float speed = ScreenUtils.PixelsToCms(touch.DeltaPosition).Length / MathF.Max(Clock.FrameTime, 1e-4f);
            // Both thresholds must be exceeded, so neither a slow drag nor a short jerk is enough.
            // The distance is in pixels, unlike the speed.
            if (_distances[touch.FingerId].Length <= settings.HandbrakeDistanceThreshold || speed <= settings.HandbrakeSpeedThreshold)
                return;
            // Give up the brake before taking the handbrake, so that the finger holds one control
            // at a time.
            Free(Control.Brake);
            _touchPedalsActive = false;
            Brake(false);
            if (!HasManualAcceleration)
                Accelerate(true, dontShow: true);
            HandBrakePosition = settings.HandbrakeStrength;
            ShowControl(Control.Handbrake, true);
            AssignTouch(Control.Handbrake, touch);
        }
        else if (IsHeldBy(Control.Handbrake, touch))
        {
            // With automatic acceleration, the handbrake lasts until the finger lifts. With manual
            // acceleration, it also ends when the finger leaves the brake's area.
            if (!touch.IsOver && !(HasManualAcceleration && FindControl(touch.Position) != Control.Brake))
            {
                RaiseControlPosition(Control.Handbrake, touch.Position);
                return;
            }
            Free(Control.Handbrake);
            if (IsBrakingControlEnabled())
                HandBrakePosition = 0f;
            ShowControl(Control.Handbrake, false);
            if (!HasManualAcceleration)
                Accelerate(true, dontShow: true);
        }
    }

    private void HandleSteering(TouchData touch)
    {
        // The index in _pedalUID is the control itself, and Control.Count means that this finger
        // holds nothing.
        Control control = Array.IndexOf(_pedalUID, touch.FingerId) is >= 0 and var found ? (Control)found : Control.Count;
        if (touch.IsOver)
        {
            if (control is Control.SteerLeft or Control.SteerRight or Control.VirtualWheel)
                EndSteering(control);
        }
        else if (touch.Phase == TouchPhase.Began || (!_touchSteeringActive && control != Control.Brake))
            BeginSteering(touch);
        else if (control is Control.SteerLeft or Control.SteerRight)
            RaiseControlPosition(control, touch.Position);
        else if (control == Control.VirtualWheel)
        {
            // Leaving the wheel's area ends the steering. If the finger returns, it takes hold
            // again and that point becomes the new centre.
            if (FindControl(touch.Position) == Control.VirtualWheel)
                _lastVirtualSteeringWheelPos = touch.Position;
            else
                EndSteering(control);
        }
    }

    private void BeginSteering(TouchData touch)
    {
        Control control = FindControl(touch.Position);
        // A control that another finger holds is not taken over.
        if (control is not (Control.SteerLeft or Control.SteerRight or Control.VirtualWheel) || !IsFree(control))
            return;
        // Both points start at the touch, so the wheel begins at zero wherever the finger lands.
        if (control == Control.VirtualWheel)
            _initialVirtualSteeringWheelPos = _lastVirtualSteeringWheelPos = touch.Position;
        else
            _steeringQueue.Add(control);
        ShowControl(control, true);
        AssignTouch(control, touch);
        _touchSteeringActive = true;
    }

    private void EndSteering(Control control)
    {
        Free(control);
        // Removes nothing for the wheel, which is never queued.
        _steeringQueue.Remove(control);
        ShowControl(control, false);
        // Another finger may still steer.
        _touchSteeringActive = _steeringQueue.Count > 0;
    }

    private bool IsFree(Control control) => _pedalUID[(int)control] == NoFinger;

    private bool IsHeldBy(Control control, TouchData touch) => _pedalUID[(int)control] == touch.FingerId;

    private void Free(Control control) => _pedalUID[(int)control] = NoFinger;

    private void AssignTouch(Control control, TouchData touch)
    {
        // Overwrites any earlier holder, so callers that must not take over a control check IsFree
        // first.
        _pedalUID[(int)control] = touch.FingerId;
        RaiseControlPosition(control, touch.Position);
    }

    private void RaiseControlPosition(Control control, Vector2 position) => _updateControlPositionEvent.Alive?.Invoke(control, position);
}
