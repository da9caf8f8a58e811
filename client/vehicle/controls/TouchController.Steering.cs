/*
 * Produces SteeringControlPosition once per frame, with Steer choosing the source by SteeringType.
 * Device tilt goes through a sensitivity curve straight to the result, while the touch wheel, the
 * arrows and a physical device give a raw value that Turn passes to _response with a setup and the
 * car's state. The touch handlers merely record wheel points and held arrows in shared fields,
 * which are read here in the next frame. UpdateFromDevice has to run before Steer, because it
 * refreshes _isMouseDriving.
 */
using Zorvik.Inputs;

// Converts the player's input to steering in each frame.
public partial class TouchController
{
    /// <summary>Distance from the middle of the screen at which the mouse steers fully, as a fraction of the screen's width.</summary>
    private const float MouseSteeringRange = 0.35f;

    /// <summary>Tilt of a gamepad at the maximum value of its sensor, in degrees.</summary>
    private const float GamepadTilt = 90f;

    /// <summary>The arrows that are held, the latest one last.</summary>
    private readonly List<Control> _steeringQueue = [];

    /// <summary>
    /// Where the finger took hold of the wheel and where it was last, in pixels. Their horizontal
    /// difference steers.
    /// </summary>
    private Vector2 _initialVirtualSteeringWheelPos;
    private Vector2 _lastVirtualSteeringWheelPos;
    /// <summary>
    /// Kept between frames, so that the setup does not change while the input rests at zero.
    /// </summary>
    private bool _isSteeringByKeys = true;

    /// <summary>In degrees.</summary>
    public float DeviceRoll { get; private set; }

    /// <summary>Steering according to the tilt of the device.</summary>
    public float AccelerometerPosition { get; private set; }

    private void Steer(float seconds)
    {
        switch (SteeringType)
        {
            case SteeringControlType.Accelerometer:
                DeviceRoll = TouchDeviceInputManager.TryGetInstance is null ? 0f : TouchDeviceInputManager.GetDeviceRoll();
                AccelerometerPosition = ComputeTiltSteering(DeviceRoll, _rollSensitivityRatio);
                // The two properties above stay current even while steering is disabled.
                if (IsSteeringControlEnabled())
                    SteeringControlPosition = AccelerometerPosition;
                SetStabilityAssistance(0f);
                break;
            case SteeringControlType.VirtualPad:
                Turn(ReadVirtualWheel(), _settings?.VirtualWheelSteeringSetup, seconds);
                break;
            case SteeringControlType.Arrows:
                Turn(ReadArrows(), _settings?.ArrowSteeringSetup, seconds);
                break;
            case SteeringControlType.PhysicalPad:
                // Arguments are evaluated from left to right, so ReadPad updates _isSteeringByKeys
                // before FindPadSetup chooses by it.
                Turn(ReadPad(), FindPadSetup(), seconds);
                // Turn has just assigned the steering anew, so the tilt is added once and does not
                // build up over the frames.
                if (IsSteeringControlEnabled() && InputDevice.IsGyroscopeActivated() && _carActionSet is not null)
                    SteeringControlPosition += ComputeTiltSteering(_carActionSet.steeringTilt.Value * GamepadTilt, 1f);
                break;
        }
    }

    /// <summary>
    /// A negative raw value steers left, a positive one right. Without a setup, the raw value is
    /// used unchanged.
    /// </summary>
    private void Turn(float raw, ControllerSteeringSetup? setup, float seconds)
    {
        if (!IsSteeringControlEnabled())
            return;
        if (setup is null)
        {
            SteeringControlPosition = raw;
            return;
        }
        SetStabilityAssistance(setup.StabilityAssistance);
        var conditions = new SteeringConditions(
            0f,
            0f,
            _driftCoef,
            TouchDeviceInputManager.TryGetInstance?.AccelerometerSettings.Sensitivity ?? 1f
        );
        if (_carActor is { HasDynamics: true, Dynamics: { } car })
        {
            // The speed has no sign: reversing at 10 m/s counts like driving forwards at 10 m/s.
            conditions = conditions with
            {
                SpeedInKmph = MathF.Abs(car.LongitudinalVelocity) * Constants.MpsToKmph,
                SlipAngleInDeg = car.SlipAngleInDeg,
            };
        }
        SteeringControlPosition = _response.Turn(raw, setup, conditions, seconds);
        _updateSteeringEvent.Alive?.Invoke(SteeringControlPosition);
    }

    private float ReadVirtualWheel()
    {
        if (_pedalUID[(int)Control.VirtualWheel] == NoFinger || _settings?.VirtualWheelSteeringSetup is not { } setup)
            return 0f;
        // With a sensitivity of 2, a finger 1 cm to the right of its starting point gives 0.5, and
        // from 2 cm on it gives 1.
        return Maths.Clamp(
            ScreenUtils.PixelsToCms(_lastVirtualSteeringWheelPos.X - _initialVirtualSteeringWheelPos.X) / setup.VirtualWheelSensitivity,
            -1f,
            1f
        );
    }

    /// <summary>
    /// The latest arrow wins. If right is pressed while left is held, the car steers right, and it
    /// steers left again once right is released.
    /// </summary>
    private float ReadArrows() =>
        _steeringQueue.Count == 0 ? 0f
        : _steeringQueue[^1] == Control.SteerLeft ? -GetPressure(Control.SteerLeft)
        : GetPressure(Control.SteerRight);

    private float ReadPad()
    {
        if (_isMouseDriving)
        {
            _isSteeringByKeys = false;
            // The middle of the screen gives 0, 67.5% of its width gives 0.5, and 85% or more
            // gives 1.
            return Maths.Clamp((Mouse.Position.X / Screen.Width - 0.5f) / MouseSteeringRange, -1f, 1f);
        }
        if (_carActionSet is null)
            return 0f;
        float way = _carActionSet.steering.Value;
        // At zero there is no direction to check, so the last known kind of input stays in force.
        if (way != 0f)
            _isSteeringByKeys = !IsAnalog(way < 0f ? _carActionSet.steerLeft : _carActionSet.steerRight);
        return way;
    }

    /// <summary>Returns the steering setup of the device in use. Keys and directional pads share a setup, because both are digital.</summary>
    private ControllerSteeringSetup? FindPadSetup()
    {
        if (_isSteeringByKeys)
            return _settings?.GetGamePadSteeringSetup(InputStyle.Windows);
        // A stick, a trigger or the mouse can steer while the main style is still Windows, whose
        // own setup is for keys.
        return InputManager.CurrentMainInputStyle == InputStyle.Windows
            ? _settings?.GetGamePadSteeringSetup(InputStyle.DefaultGamepad)
            : _settings?.GetGamePadSteeringSetup();
    }

    /// <summary>Returns whether the action's last value came from a stick or a trigger.</summary>
    private static bool IsAnalog(PlayerAction action)
    {
        if (action.LastInputType != BindingSourceType.DeviceBindingSource)
            return false;
        // The ranges rely on the four directions of a stick being neighbours in the enum.
        return ControlBindings.GetControl(action.ActionType) switch
        {
            >= InputControlType.LeftStickUp and <= InputControlType.LeftStickRight => true,
            >= InputControlType.RightStickUp and <= InputControlType.RightStickRight => true,
            InputControlType.LeftTrigger or InputControlType.RightTrigger => true,
            _ => false,
        };
    }

    private float ComputeTiltSteering(float degrees, float ratio)
    {
        if (_settings is null)
            return 0f;
        // The curve only sees the size of the tilt, so left and right respond alike. With a ratio
        // of 1.5, a tilt of -20 degrees takes the curve's value at 30 and makes it negative.
        return MathF.CopySign(_settings.DeviceRollSensitivityCurve.Evaluate(MathF.Abs(degrees) * ratio), degrees);
    }

    /// <summary>Sets the stability assistance for the controls in use, from 0 to 1.</summary>
    private void SetStabilityAssistance(float assistance)
    {
        // A racer takes precedence. The car's dynamics are set directly only if there is no racer.
        if (RacerView?.Racer is { } racer)
            racer.ControlsStabilityAssistance = assistance;
        else if (_carActor is { HasDynamics: true })
            _carActor.Dynamics.StabilityAssistanceCoefficient = assistance;
    }
}
