using Zorvik.Inputs;

// Chooses the control mode for the device in use, and places the touch controls on the screen.
public partial class TouchController
{
    public enum SteeringControlType
    {
        /// <summary>The device is turned like a steering wheel.</summary>
        Accelerometer = 0,
        VirtualPad = 1,
        Arrows = 2,
        PhysicalPad = 3,
    }

    /// <summary>How a TV remote is held.</summary>
    public enum AppleTVRemoteSteeringOrientation
    {
        Vertical = 0,
        Horizontal = 1,
    }

    public enum HorizontalZone
    {
        Left = 0,
        Center = 1,
        Right = 2,
        _count = 3,
    }

    public enum VerticalZone
    {
        Top = 0,
        Bottom = 1,
        _count = 2,
    }

    /// <summary>The control in each zone of the screen.</summary>
    private readonly Control[,] _controls = new Control[(int)HorizontalZone._count, (int)VerticalZone._count];

    private ControllerMode _mode = ControllerMode._count;
    private SteeringControlType _steeringControlType;
    private bool _virtualSteeringOnLeft = true;
    private bool _relativeManualMode;

    public ControllerMode Mode => _mode;

    public SteeringControlType SteeringType
    {
        get => _steeringControlType;
        set
        {
            _steeringControlType = value;
            ChangeLayout();
        }
    }

    public AppleTVRemoteSteeringOrientation ATVRemoteSteeringOrientation { get; private set; }

    public virtual bool IsSteeredByTilt => SteeringType == SteeringControlType.Accelerometer;

    /// <summary>Whether the player accelerates. Otherwise the car does so, and a touch brakes.</summary>
    public override bool HasManualAcceleration
    {
        get => base.HasManualAcceleration;
        set
        {
            base.HasManualAcceleration = value;
            if (value)
                EnginePedalPosition = 0f;
            else
            {
                Accelerate(true, dontShow: true);
                ShowControl(Control.Accelerator, false);
            }
            ChangeLayout();
        }
    }

    public void SetMode(ControllerMode mode)
    {
        (bool isManual, SteeringControlType steering, bool isHorizontal) = mode switch
        {
            ControllerMode.TiltA => (false, SteeringControlType.Accelerometer, false),
            ControllerMode.TiltB => (true, SteeringControlType.Accelerometer, false),
            ControllerMode.Buttons => (false, SteeringControlType.Arrows, false),
            ControllerMode.GamePadA => (true, SteeringControlType.PhysicalPad, false),
            ControllerMode.HorizontalTiltA => (false, SteeringControlType.Accelerometer, true),
            ControllerMode.HorizontalTiltB => (true, SteeringControlType.Accelerometer, true),
            ControllerMode.GamePadB => (false, SteeringControlType.PhysicalPad, false),
            ControllerMode.VirtualSteeringWheelAutoL or ControllerMode.VirtualSteeringWheelAutoR => (
                false,
                SteeringControlType.VirtualPad,
                true
            ),
            ControllerMode.VirtualSteeringWheelManualL or ControllerMode.VirtualSteeringWheelManualR => (
                true,
                SteeringControlType.VirtualPad,
                true
            ),
            _ => throw new NotImplementedException($"Unknown control mode {mode}."),
        };
        _mode = mode;
        _relativeManualMode = mode is ControllerMode.VirtualSteeringWheelManualL or ControllerMode.VirtualSteeringWheelManualR;
        // In the L modes (for left-handed players), the pedals are on the left and the wheel is on the right.
        _virtualSteeringOnLeft = mode is not (ControllerMode.VirtualSteeringWheelAutoL or ControllerMode.VirtualSteeringWheelManualL);
        ATVRemoteSteeringOrientation = isHorizontal
            ? AppleTVRemoteSteeringOrientation.Horizontal
            : AppleTVRemoteSteeringOrientation.Vertical;
        _steeringControlType = steering;
        HasManualAcceleration = isManual;
        if (steering == SteeringControlType.VirtualPad)
            HasManualBrake = true;
        _steeringQueue.Clear();
    }

    /// <summary>Selects touch controls, or the controls for keyboard and gamepad, depending on what the player used last.</summary>
    public void UpdateInputMode()
    {
        // Before the input manager is set up, assume that the player doesn't use touch.
        bool isDeviceUsed = InputManager.UsesMainDevice() || !InputManager.IsSetup;
        bool isPad = IsScreenShared || (isDeviceUsed && !InputManager.IsTouchActive);
        if (isPad && SteeringType == SteeringControlType.PhysicalPad && _mode != ControllerMode._count)
            return;
        ControllerMode mode = isPad
            ? ControllerMode.GamePadA
            : FindTouchMode(GameManager.TryGetInstance?.PlayerProfile?.SettingsProfile.ControllerMode ?? ControllerMode.Buttons);
        if (mode == _mode)
            return;
        SetMode(mode);
        HandBrakePosition = 0f;
        Brake(false);
    }

    /// <summary>Returns the player's control mode, or a replacement if the mode doesn't work with touch on this machine.</summary>
    private static ControllerMode FindTouchMode(ControllerMode chosen) =>
        chosen switch
        {
            ControllerMode.GamePadA or ControllerMode.GamePadB => ControllerMode.Buttons,
            ControllerMode.TiltB or ControllerMode.HorizontalTiltB when !Motion.HasReading => ControllerMode.VirtualSteeringWheelManualR,
            ControllerMode.TiltA or ControllerMode.HorizontalTiltA when !Motion.HasReading => ControllerMode.Buttons,
            < 0 or >= ControllerMode._count => Motion.HasReading ? ControllerMode.TiltA : ControllerMode.Buttons,
            _ => chosen,
        };

    private void OnInputChanged(bool isChanged) => UpdateInputMode();

    /// <summary>Updates the input mode, which depends on whether there is a main device.</summary>
    private void OnMainDeviceChanged(InputDevice old, InputDevice now) => UpdateInputMode();

    private void ChangeLayout()
    {
        Control pedal = HasManualAcceleration ? Control.Accelerator : Control.Brake;
        switch (SteeringType)
        {
            case SteeringControlType.Accelerometer:
                SetColumn(HorizontalZone.Left, Control.Brake, Control.Brake);
                SetColumn(HorizontalZone.Center, Control.Brake, Control.Brake);
                SetColumn(HorizontalZone.Right, pedal, pedal);
                break;
            case SteeringControlType.VirtualPad:
                SetColumn(HorizontalZone.Center, Control.VirtualWheel, Control.VirtualWheel);
                SetColumn(_virtualSteeringOnLeft ? HorizontalZone.Left : HorizontalZone.Right, Control.VirtualWheel, Control.VirtualWheel);
                SetColumn(_virtualSteeringOnLeft ? HorizontalZone.Right : HorizontalZone.Left, Control.Brake, pedal);
                break;
            case SteeringControlType.Arrows:
                SetColumn(HorizontalZone.Left, Control.SteerLeft, Control.SteerLeft);
                SetColumn(HorizontalZone.Center, Control.Brake, Control.Brake);
                SetColumn(HorizontalZone.Right, Control.SteerRight, Control.SteerRight);
                break;
            case SteeringControlType.PhysicalPad:
                for (HorizontalZone zone = 0; zone < HorizontalZone._count; zone++)
                    SetColumn(zone, Control.Count, Control.Count);
                break;
            default:
                throw new NotImplementedException($"Unsupported steering type {SteeringType}.");
        }
        Array.Fill(_pedalUID, NoFinger);
    }

    private void SetColumn(HorizontalZone column, Control top, Control bottom)
    {
        _controls[(int)column, (int)VerticalZone.Top] = top;
        _controls[(int)column, (int)VerticalZone.Bottom] = bottom;
    }

    private Control FindControl(Vector2 position)
    {
        bool hasArrows = SteeringType == SteeringControlType.Arrows;
        float sideFraction = hasArrows ? _settings?.SteeringZoneSize ?? 0.2f : 0.5f;
        float side = sideFraction * Screen.Width;
        HorizontalZone column = HorizontalZone.Right;
        if (position.X < side)
            column = HorizontalZone.Left;
        else if (hasArrows && position.X < Screen.Width - side)
            column = HorizontalZone.Center;
        VerticalZone row = position.Y < Screen.Height * 0.5f ? VerticalZone.Bottom : VerticalZone.Top;
        return _controls[(int)column, (int)row];
    }
}
