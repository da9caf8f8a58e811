using Vehicle;
using Zorvik.Inputs;
using Zorvik.Vehicle;

/// <summary>
/// The player's pedals and wheel, whichever device moves them: keys, gamepad and mouse in the modes for pads, fingers in all others. It
/// changes over as soon as he takes up another one.
/// </summary>
[FrameOrder(-100)]
public partial class TouchController : ITouchController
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

    /// <summary>Brought by content where no game manager has any.</summary>
    [Authored(Optional = true)] internal ControllerSettings? _settings;

    private readonly SteeringResponse _response = new();
    private CarControllerActionSet? _carActionSet;
    private Actor? _carActor;
    private IRaceMode? _race;
    private float _rollSensitivityRatio = 1f, _rollingBrake, _driftCoef;
    private bool _enablePedals;

    public TouchController() => HasManualAcceleration = HasManualBrake = true;

    public int DeviceId { get; private set; } = -1;
    public bool HasDeviceId => DeviceId >= 0;
    public InputDevice InputDevice { get; private set; } = InputDevice.Null;

    /// <summary>The view in which the controls are shown; none for who isn't seen.</summary>
    public RacerView? RacerView { get; private set; }

    /// <summary>The player may still drive.</summary>
    public bool IsEngineRunning { get; private set; } = true;
    public bool IsHandbraking => HandBrakePosition > 0f;

    /// <summary>One control for both: the clutch on the grid, the wing on the road.</summary>
    public bool IsClutchDRSButtonPressed() => _carActionSet?.clutch_DRS.IsPressed == true;

    /// <summary>The player has chosen to, and uses a device that can.</summary>
    public bool IsShiftedManually => GearBoxType != GearBoxType.Automatic && SteeringType == SteeringControlType.PhysicalPad;

    /// <summary>Several play on one screen, each with a device of his own. Nobody drives with his fingers then.</summary>
    private bool IsScreenShared => _race is { IsLocalMultiplayer: true };

    private bool IsShiftingGear => _carActor is { HasDynamics: true, Dynamics.GearBox.IsShifting: true };

    /// <summary>The player holds the device like a steering wheel.</summary>
    public static bool UseYawForSteering() => InputManager.HasMainDevice()
        && GameManager.TryGetInstance?.PlayerProfile?.SettingsProfile.ControllerMode is ControllerMode.HorizontalTiltA or ControllerMode.HorizontalTiltB;

    public void Initialize(int deviceId, RacerView? racerView)
    {
        (RacerView, _race) = (racerView, racerView?.Racer?.RaceMode);
        if (GameManager.TryGetInstance is { } game)
        {
            _settings = game.ControllerSettings ?? _settings;
            game.GamePausedEvent += OnGamePaused;
            // A race has its sequences only when it starts, after its cars and their controls.
            game.GameModeStarted += OnGameModeStarted;
        }
        _rollSensitivityRatio = _settings?.ComputeSensitivityScreenRatio() ?? 1f;
        IsEngineRunning = HasManualBrake = true;
        UpdateInputMode();
        InputManager.OnTouchIsActive += OnInputChanged;
        InputManager.ForceGamepadChanged += OnInputChanged;
        InputManager.OnMainDeviceChanged += OnMainDeviceChanged;
        DeviceId = deviceId;
        SetInputDevice(InputManager.GetActiveDeviceById(deviceId) ?? (IsScreenShared ? InputDevice.Null : InputManager.MainDevice), false);
        if (racerView?.Racer?.Actor is { } car) Drive(car);
        if (_race is not null)
        {
            _race.RaceStartedEvent += OnRaceStarted;
            _race.RaceFinishedEvent += OnRaceFinished;
            FollowSequences();
        }
        Initialize();
    }

    /// <summary>The car that these controls are for.</summary>
    public void Drive(Actor car)
    {
        ClearCar();
        _carActor = car;
        if (car.HasDynamics) car.Dynamics.FxEventHandler += OnCarEffect;
    }

    /// <param name="changeInputId">They belong to the new device from now on.</param>
    public void SetInputDevice(InputDevice inputDevice, bool changeInputId)
    {
        if (ReferenceEquals(InputDevice, inputDevice) && _carActionSet is not null) return;
        InputDevice = inputDevice;
        if (changeInputId) DeviceId = inputDevice.JoystickId;
        RecreateActions();
    }

    public override void SetGearBoxType(GearBoxType type)
    {
        base.SetGearBoxType(type);
        if (_race?.Sequencer?.PeekSequence is { } sequence) PrepareGear(sequence);
        if (_carActionSet is not null) RecreateActions();
    }

    /// <summary>Lets the car roll out, or with false drive again.</summary>
    /// <param name="forcedBrakeValue">How hard it brakes meanwhile, from 0 to 1.</param>
    public virtual void ShutEngineDown(bool shutdown, float forcedBrakeValue)
    {
        (IsEngineRunning, _rollingBrake) = (!shutdown, shutdown ? forcedBrakeValue : 0f);
        Accelerate(!shutdown, dontShow: true);
        Brake(false, dontShow: true);
    }

    /// <summary>Who accelerates by himself does so at once.</summary>
    public virtual void ForceAccelerate()
    {
        if (!HasManualAcceleration) Accelerate(true);
    }

    /// <summary>The wheel stands straight again.</summary>
    public void Retry() => ResetDevicePosition();

    public override void EnableController(bool enabled)
    {
        base.EnableController(enabled);
        ResetDevicePosition();
        Brake(false);
        HandBrakePosition = 0f;
        Accelerate(enabled && !HasManualAcceleration);
    }

    public override void DestroyController()
    {
        _carActionSet?.Destroy();
        _carActionSet = null;
        ClearCar();
        if (GameManager.TryGetInstance is { } game)
        {
            game.GamePausedEvent -= OnGamePaused;
            game.GameModeStarted -= OnGameModeStarted;
        }
        InputManager.OnTouchIsActive -= OnInputChanged;
        InputManager.ForceGamepadChanged -= OnInputChanged;
        InputManager.OnMainDeviceChanged -= OnMainDeviceChanged;
        if (_race is not null)
        {
            _race.RaceStartedEvent -= OnRaceStarted;
            _race.RaceFinishedEvent -= OnRaceFinished;
            if (_race.Sequencer is { } sequencer) sequencer.SequenceChanged -= OnSequenceChanged;
            _race = null;
        }
        Touches.MouseIsFinger = Mouse.IsShown = true;
        base.DestroyController();
    }

    /// <summary>How the car shifts. While it drives by itself, it also shifts by itself.</summary>
    public override GearBoxType GetGearBoxType() => !IsShiftedManually
        || _carActor is { HasDynamics: true, Dynamics: { IsAutomatic: true } or { IsRaceFinished: true } } ? GearBoxType.Automatic : GearBoxType;

    // A press counts for one step, and waits for it: while the gears still change, too, so that two quick ones change two gears.
    public override bool ShiftDown() => !IsShiftingGear && AssignTouch(ref _shiftDown);
    public override bool ShiftUp() => !IsShiftingGear && (AssignTouch(ref _shiftUp) || WantsToDriveOff());

    protected override void OnFrame()
    {
        bool isPaused = GameManager.TryGetInstance?.IsPaused() == true;
        // While the mouse drives it is no finger; over a menu it is.
        Touches.MouseIsFinger = isPaused || SteeringType != SteeringControlType.PhysicalPad;
        // It would only stand before the road.
        Mouse.IsShown = isPaused || InputManager.IsPointing;
        // A duel waits for no menu: whoever looks into one has to get round the next bend.
        if (isPaused && _race is not { SuspendInputsOnPause: false }) return;
        if (SteeringType != SteeringControlType.PhysicalPad && !TouchDeviceInputManager.IsTouching(false)) ReleaseAll();
        if (SteeringType == SteeringControlType.PhysicalPad) UpdateGamepad();
        Steer(Clock.FrameTime);
    }

    protected override void OnDisable() => Touches.MouseIsFinger = Mouse.IsShown = true;

    protected override void OnDestroy()
    {
        DestroyController();
        base.OnDestroy();
    }

    /// <summary>Hands the actions on to another device. What is held then was never pressed anew, and what was just pressed isn't lost.</summary>
    private void RecreateActions()
    {
        if (_carActionSet is not null) ReadPresses(_carActionSet);
        CarControllerActionSet? old = _carActionSet;
        _carActionSet = CarControllerActionSetCreator.CreateCarActionSet(InputDevice, old, GearBoxType);
        if (_carActionSet is null || ReferenceEquals(_carActionSet, old)) return;
        _carActionSet.ClearInputState();
        _carActionSet.Update(InputManager.CurrentTick, 0f);
    }

    private void ClearCar()
    {
        if (_carActor is { HasDynamics: true }) _carActor.Dynamics.FxEventHandler -= OnCarEffect;
        _carActor = null;
    }

    private void OnCarEffect(object? sender, BaseEventArgs effect)
    {
        if (effect is AxleEventArgs { IsFrontAxle: false } axle
            && _carActor is { IsRewinding: false })
            _driftCoef = MathF.Abs(axle.DriftCoefficient);
    }

    private void OnGamePaused(bool isPaused)
    {
        if (!isPaused || _race is { SuspendInputsOnPause: false }) return;
        Brake(false);
        Accelerate(false);
    }

    private void OnRaceStarted() => _enablePedals = true;

    private void OnRaceFinished(FinishState state)
    {
        for (Control control = 0; control < Control.Count; control++) ShowControl(control, false);
        _enablePedals = false;
    }

    private void OnGameModeStarted(IGameMode mode)
    {
        if (ReferenceEquals(mode, _race)) FollowSequences();
    }

    private void FollowSequences()
    {
        if (_race?.Sequencer is { } sequencer) sequencer.SequenceChanged += OnSequenceChanged;
    }

    private void OnSequenceChanged(ISequence sequence, Sequencer.SequenceEventType eventType)
    {
        if (eventType == Sequencer.SequenceEventType.Started) PrepareGear(sequence);
    }

    private void PrepareGear(ISequence sequence)
    {
        if (_carActor is { HasDynamics: true, Dynamics: var dynamics }
            && sequence is IIntroSequence { IsInReplay: false } or ICinematicIntroSequence or IFirstTimeSequence)
            dynamics.PostBetweenUpdates(PrepareGear);
    }

    /// <summary>Who shifts by hand stands on the grid in gear. A car that rolls has one already.</summary>
    private void PrepareGear()
    {
        if (_race is not { RollingStartEnabled: false, IsRaceStarted: false } || _carActor is not { HasDynamics: true, Dynamics.GearBox: var gears }) return;
        // As automatic as it was, it would take the gear out again before it hears that it isn't any more.
        gears.Type = GetGearBoxType();
        gears.RatioId = gears.Type == GearBoxType.SemiAutomatic ? GearBoxRatio.First : GearBoxRatio.Neutral;
    }

    /// <summary>Whoever stands in neutral and accelerates means the first gear: a start without the clutch or a rescue has taken it out.</summary>
    private bool WantsToDriveOff() => EnginePedalPosition > 0f
        && _carActor is { HasDynamics: true, Dynamics: { IsMovingSlowly: true, IsMotionLocked: false, GearBox.IsAtNeutralState: true } };

    private void ResetDevicePosition()
    {
        AccelerometerPosition = SteeringControlPosition = 0f;
        _response.Reset();
        _steeringQueue.Clear();
        _lastPedalControl = Control.Count;
        _initialVirtualSteeringWheelPos = _lastVirtualSteeringWheelPos = Vector2.Zero;
        _touchSteeringActive = false;
    }

    private static bool AssignTouch(ref bool press)
    {
        bool was = press;
        press = false;
        return was;
    }
}
