using Zorvik.Inputs;
using Zorvik.Kivo.Tools;
using Zorvik.Vehicle;

// Keys, gamepad and mouse. The mouse drives while one of its buttons is held: left for the throttle, right for the brakes, its place for
// the wheel.
public partial class TouchController
{
    private bool _isMouseDriving;
    private int _lastMouseFrame = -1;
    private Listeners<Action> _gearBoxModeChanged;

    /// <summary>The player has taken the gears into his hands, or given them back.</summary>
    public event Action GearBoxModeChanged { add => _gearBoxModeChanged.Add(value); remove => _gearBoxModeChanged.Remove(value); }

    private void UpdateGamepad()
    {
        FollowMouse();
        if (_carActionSet is null) return;
        ReadPresses(_carActionSet);
        float accelerates = MathF.Max(_carActionSet.accel.Value, _isMouseDriving && Mouse.IsHeld(Mouse.Left) ? 1f : 0f);
        float brakes = MathF.Max(_carActionSet.brake.Value, _isMouseDriving && Mouse.IsHeld(Mouse.Right) ? 1f : 0f);
        if (!HasManualAcceleration) accelerates = brakes > 0f ? 0f : 1f;
        EnginePedalPosition = IsEngineRunning && IsEngineControlEnabled() ? accelerates : 0f;
        BrakingControlPedalPosition = !IsBrakingControlEnabled() ? 0f : IsEngineRunning ? brakes : _rollingBrake;
        // Behind a menu its key presses buttons there.
        HandBrakePosition = IsBrakingControlEnabled() && !IRaceMode.RunsBehindMenu ? _carActionSet.handbrake.Value * (_settings?.HandbrakeStrength ?? 1f) : 0f;
        // Last, for it brings new actions.
        TryChangeGearBoxMode();
    }

    /// <summary>The player takes the gears into his hands, or gives them back. On the grid others ask for it, while these controls sleep.</summary>
    public void TryChangeGearBoxMode()
    {
        if (!IsEngineRunning || _carActionSet?.gearBoxMode.WasPressed != true || GameManager.TryGetInstance?.IsPaused() == true) return;
        if (RacerView?.Racer is not { } racer)
        {
            SetGearBoxType(GearBoxType == GearBoxType.SemiAutomatic ? GearBoxType.Automatic : GearBoxType.SemiAutomatic);
            return;
        }
        racer.ChangeConfig(racer.Config ^ Config.ManualTransmission);
        _gearBoxModeChanged.Alive?.Invoke();
        // A guest's choice is for this race.
        if (IsScreenShared || GameManager.TryGetInstance?.PlayerProfile?.SettingsProfile is not { } settings) return;
        settings.ControllerConfig = (settings.ControllerConfig & ~Config.ManualTransmission) | (racer.Config & Config.ManualTransmission);
        StoredPrefsHelper.SetInt(KivoConstants.CONTROLLER_CONFIG_KEY, (int)settings.ControllerConfig);
    }

    private void ReadPresses(CarControllerActionSet actions)
    {
        if (!IsEngineRunning || GameManager.TryGetInstance?.IsPaused() == true) return;
        if (GearBoxType == GearBoxType.SemiAutomatic && IsGearBoxControlEnabled())
        {
            _shiftUp |= actions.shiftUp.WasPressed;
            _shiftDown |= actions.shiftDown.WasPressed;
        }
        else _shiftUp = _shiftDown = false;
        if (actions.backOnTrack.WasPressed && _carActor is
            {
                HasDynamics: true,
                Dynamics: { IsMotionLocked: false, BackOnTrackContext: { } rescue }
            }
            // Who is being put back on the road already has to wait until he drives again.
            && (rescue.IsDisabled || rescue.IsActivating)) rescue.TryActivateAtOnce();
    }

    /// <summary>A click on something that the race shows isn't meant for the car. What is held when these controls awake counts as pressed then.</summary>
    private void FollowMouse()
    {
        // It lies beside the keyboard.
        if (IsScreenShared && InputDevice is not KeyboardInputDevice) return;
        bool isHeld = Mouse.IsHeld(Mouse.Left) || Mouse.IsHeld(Mouse.Right), hasSlept = Clock.FrameCount != _lastMouseFrame + 1;
        _lastMouseFrame = Clock.FrameCount;
        if (!_isMouseDriving && isHeld && (hasSlept || Mouse.WasPressed(Mouse.Left) || Mouse.WasPressed(Mouse.Right)))
            _isMouseDriving = !TouchDeviceInputManager.IsMenuAt(Mouse.Position);
        _isMouseDriving &= isHeld;
    }
}
