using Zorvik.Inputs;
using Zorvik.Vehicle;

/// <summary>The player's pedals and wheel, whichever device moves them.</summary>
[FrameOrder(-100)]
public class TouchController : ITouchController
{
    [Flags]
    public enum Config
    {
        None = 0,
        AutoAcceleration = 1,
        ManualTransmission = 2,
        UseVibration = 4,
        UseGyro = 8,
    }

    private readonly DriverHandling _handling;
    private CarControllerActionSet? _actions;

    public TouchController()
    {
        HasManualAcceleration = HasManualBrake = true;
        _handling = new DriverHandling(this);
    }

    public int DeviceId { get; private set; } = -1;
    public InputDevice InputDevice { get; private set; } = InputDevice.Null;

    /// <summary>Where the controls are shown; none for who isn't seen.</summary>
    public RacerView? RacerView { get; private set; }

    /// <summary>The player may still drive.</summary>
    public bool IsEngineRunning { get; private set; } = true;

    /// <summary>One control for both: the clutch on the grid, the wing on the road.</summary>
    public bool IsClutchOrDRSPressed => _actions?.clutch_DRS.IsPressed == true;

    /// <summary>The player turns the wheel by tilting the device.</summary>
    public virtual bool IsSteeredByTilt => false;

    public void Initialize(int deviceId, RacerView? racerView)
    {
        (DeviceId, RacerView) = (deviceId, racerView);
        SetInputDevice(InputManager.GetActiveDeviceById(deviceId) ?? InputManager.MainDevice, false);
        Initialize();
    }

    /// <param name="changeDeviceId">They belong to the new device from now on.</param>
    public void SetInputDevice(InputDevice inputDevice, bool changeDeviceId)
    {
        InputDevice = inputDevice;
        if (changeDeviceId) DeviceId = inputDevice.JoystickId;
        _actions = CarControllerActionSetCreator.CreateCarActionSet(inputDevice, _actions, GearBoxType);
    }

    /// <summary>Lets the car roll out, or with false drive again.</summary>
    /// <param name="brake">How hard it brakes meanwhile, from 0 to 1.</param>
    public virtual void ShutEngineDown(bool isShut, float brake)
    {
        IsEngineRunning = !isShut;
        EnginePedalPosition = 0f;
        BrakingControlPedalPosition = isShut ? brake : 0f;
    }

    /// <summary>Who accelerates by himself does so at once.</summary>
    public virtual void ForceAccelerate()
    {
        if (!HasManualAcceleration) EnginePedalPosition = 1f;
    }

    /// <summary>The wheel stands straight again.</summary>
    public void Retry() => SteeringControlPosition = 0f;

    public override void DestroyController()
    {
        _actions?.Destroy();
        _actions = null;
        base.DestroyController();
    }

    // A press counts for one step.
    public override bool ShiftDown() => Take(ref _shiftDown);
    public override bool ShiftUp() => Take(ref _shiftUp);

    protected override void OnFrame()
    {
        if (_actions is null || !IsEngineRunning || GameManager.TryGetInstance?.IsPaused() == true) return;
        if (RacerView?.Racer is not { Actor: { HasDynamics: true } car } racer) return;
        if (IsGearBoxControlEnabled())
        {
            _shiftUp |= _actions.shiftUp.WasPressed;
            _shiftDown |= _actions.shiftDown.WasPressed;
        }
        if (_actions.backOnTrack.WasPressed && !car.Dynamics.IsMotionLocked) AskForRescue(car.Dynamics.BackOnTrackContext);
        _handling.Drive(_actions, car.Dynamics, Clock.FrameTime);
        racer.ControlsStabilityAssistance = _handling.StabilityAssistance;
        if (!IsEngineControlEnabled()) EnginePedalPosition = 0f;
        if (!IsBrakingControlEnabled()) BrakingControlPedalPosition = 0f;
    }

    /// <summary>Who is being put back on the road already has to wait until he drives again.</summary>
    private static void AskForRescue(BackOnTrackContext rescue)
    {
        if (rescue.IsDisabled || rescue.IsActivating) rescue.TryActivateAtOnce();
    }

    private static bool Take(ref bool press)
    {
        bool was = press;
        press = false;
        return was;
    }
}
