using Zorvik.Inputs;
using Zorvik.Kivo.Tools;
using Zorvik.Vehicle;

// Driving with keyboard, gamepad and mouse. The left mouse button accelerates, the right button brakes, and the mouse's position steers.
public partial class TouchController
{
    private bool _isMouseDriving;
    private int _lastMouseFrame = -1;
    private Listeners<Action> _gearBoxModeChanged;

    /// <summary>Raised when the player has switched between automatic and manual gears.</summary>
    public event Action GearBoxModeChanged
    {
        add => _gearBoxModeChanged.Add(value);
        remove => _gearBoxModeChanged.Remove(value);
    }

    /// <summary>
    /// Whether gears, gearbox mode and reset react to buttons. During a rewind, a reset would stop the car at the moment that the player pays for.
    /// </summary>
    private bool CanPressButtons =>
        IsEngineRunning && GameManager.TryGetInstance?.IsPaused() != true && !VehicleManager.Instance.IsRewinding;

    private void UpdateFromDevice()
    {
        UpdateMouseDriving();
        if (_carActionSet is null)
            return;
        ReadPresses(_carActionSet);
        float accelerates = MathF.Max(_carActionSet.accel.Value, _isMouseDriving && Mouse.IsHeld(Mouse.Left) ? 1f : 0f);
        float brakes = MathF.Max(_carActionSet.brake.Value, _isMouseDriving && Mouse.IsHeld(Mouse.Right) ? 1f : 0f);
        if (!HasManualAcceleration)
            accelerates = brakes > 0f ? 0f : 1f;
        EnginePedalPosition = IsEngineRunning && IsEngineControlEnabled() ? accelerates : 0f;
        BrakingControlPedalPosition =
            !IsBrakingControlEnabled() ? 0f
            : IsEngineRunning ? brakes
            : _rollingBrake;
        // While the race continues behind a menu, the handbrake key activates the menu's buttons.
        HandBrakePosition =
            IsBrakingControlEnabled() && !IRaceMode.RunsBehindMenu
                ? _carActionSet.handbrake.Value * (_settings?.HandbrakeStrength ?? 1f)
                : 0f;
        // Change the gearbox mode last, because this replaces the actions that are read above.
        TryChangeGearBoxMode();
    }

    /// <summary>
    /// Switches between automatic and manual gears if the player has pressed the button for this. On the grid, `IntroTouchController` calls this
    /// method.
    /// </summary>
    public void TryChangeGearBoxMode()
    {
        if (!CanPressButtons || _carActionSet?.gearBoxMode.WasPressed != true)
            return;
        if (RacerView?.Racer is not { } racer)
        {
            SetGearBoxType(GearBoxType == GearBoxType.SemiAutomatic ? GearBoxType.Automatic : GearBoxType.SemiAutomatic);
            return;
        }
        racer.ChangeConfig(racer.Config ^ Config.ManualTransmission);
        _gearBoxModeChanged.Alive?.Invoke();
        // On a shared screen, the new gearbox mode only applies to this race.
        if (IsScreenShared || GameManager.TryGetInstance?.PlayerProfile?.SettingsProfile is not { } settings)
            return;
        settings.ControllerConfig = (settings.ControllerConfig & ~Config.ManualTransmission) | (racer.Config & Config.ManualTransmission);
        StoredPrefsHelper.SetInt(KivoConstants.CONTROLLER_CONFIG_KEY, (int)settings.ControllerConfig);
    }

    private void ReadPresses(CarControllerActionSet actions)
    {
        if (!CanPressButtons)
            return;
        if (GearBoxType == GearBoxType.SemiAutomatic && IsGearBoxControlEnabled())
        {
            _shiftUp |= actions.shiftUp.WasPressed;
            _shiftDown |= actions.shiftDown.WasPressed;
        }
        else
        {
            _shiftUp = false;
            _shiftDown = false;
        }
        if (!actions.backOnTrack.WasPressed)
            return;
        if (_carActor is not { HasDynamics: true, Dynamics: { IsMotionLocked: false, BackOnTrackContext: { } rescue } })
            return;
        // The key works while the car is waiting for an automatic reset, but not during a reset.
        if (rescue.IsDisabled || rescue.IsActivating)
            rescue.TryActivateAtOnce();
    }

    /// <summary>Updates whether the mouse drives the car. After a pause in the updates, a held button counts as newly pressed.</summary>
    private void UpdateMouseDriving()
    {
        // On a shared screen, the mouse belongs to the keyboard's player.
        if (IsScreenShared && InputDevice is not KeyboardInputDevice)
            return;
        bool isHeld = Mouse.IsHeld(Mouse.Left) || Mouse.IsHeld(Mouse.Right);
        bool hasSlept = Clock.FrameCount != _lastMouseFrame + 1;
        _lastMouseFrame = Clock.FrameCount;
        bool isNewlyPressed = hasSlept || Mouse.WasPressed(Mouse.Left) || Mouse.WasPressed(Mouse.Right);
        if (!_isMouseDriving && isHeld && isNewlyPressed)
            _isMouseDriving = !TouchDeviceInputManager.IsMenuAt(Mouse.Position);
        _isMouseDriving &= isHeld;
    }
}
