using Vehicle;
using Zorvik.Inputs;
using Zorvik.Vehicle;

/// <summary>The player's pedals, steering and gears, controlled by touch, keyboard, gamepad or mouse.</summary>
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

    /// <summary>Used if the game manager has no settings.</summary>
    [Authored]
    internal ControllerSettings? _settings;

    private readonly SteeringResponse _response = new();
    private CarControllerActionSet? _carActionSet;
    private Actor? _carActor;
    private IRaceMode? _race;
    private float _rollSensitivityRatio = 1f;
    private float _rollingBrake;
    private float _driftCoef;
    private bool _enablePedals;

    public TouchController() => HasManualAcceleration = HasManualBrake = true;

    public int DeviceId { get; private set; } = -1;
    public bool HasDeviceId => DeviceId >= 0;
    public InputDevice InputDevice { get; private set; } = InputDevice.Null;

    /// <summary>The view in which the controls are shown, or null.</summary>
    public RacerView? RacerView { get; private set; }

    /// <summary>Whether the player may still drive.</summary>
    public bool IsEngineRunning { get; private set; } = true;
    public bool IsHandbraking => HandBrakePosition > 0f;

    /// <summary>Returns whether the button for the clutch (on the grid) and DRS (on the track) is pressed.</summary>
    public bool IsClutchDRSButtonPressed() => _carActionSet?.clutch_DRS.IsPressed == true;

    /// <summary>Whether the player shifts gears: this must be enabled, and supported by the device.</summary>
    public bool IsShiftedManually => GearBoxType != GearBoxType.Automatic && SteeringType == SteeringControlType.PhysicalPad;

    /// <summary>Whether several players share the screen, each with a device. There are no touch controls then.</summary>
    private bool IsScreenShared => _race is { IsLocalMultiplayer: true };

    private bool IsShiftingGear => _carActor is { HasDynamics: true, Dynamics.GearBox.IsShifting: true };

    /// <summary>Returns whether the player holds the device like a steering wheel.</summary>
    public static bool UseYawForSteering()
    {
        ControllerMode? mode = GameManager.TryGetInstance?.PlayerProfile?.SettingsProfile.ControllerMode;
        return InputManager.HasMainDevice() && mode is ControllerMode.HorizontalTiltA or ControllerMode.HorizontalTiltB;
    }

    public void Initialize(int deviceId, RacerView? racerView)
    {
        RacerView = racerView;
        _race = racerView?.Racer?.RaceMode;
        if (GameManager.TryGetInstance is { } game)
        {
            _settings = game.ControllerSettings ?? _settings;
            game.GamePausedEvent += OnGamePaused;
            // A race creates its sequences only when it starts, after its cars and their controls.
            game.GameModeStarted += OnGameModeStarted;
        }
        _rollSensitivityRatio = _settings?.ComputeSensitivityScreenRatio() ?? 1f;
        HasManualBrake = true;
        IsEngineRunning = true;
        UpdateInputMode();
        InputManager.OnTouchIsActive += OnInputChanged;
        InputManager.ForceGamepadChanged += OnInputChanged;
        InputManager.OnMainDeviceChanged += OnMainDeviceChanged;
        DeviceId = deviceId;
        SetInputDevice(InputManager.GetActiveDeviceById(deviceId) ?? (IsScreenShared ? InputDevice.Null : InputManager.MainDevice), false);
        if (racerView?.Racer?.Actor is { } car)
            Drive(car);
        if (_race is not null)
        {
            _race.RaceStartedEvent += OnRaceStarted;
            _race.RaceFinishedEvent += OnRaceFinished;
            SubscribeToSequences();
        }
        Initialize();
    }

    /// <summary>Sets the car to control.</summary>
    public void Drive(Actor car)
    {
        ClearCar();
        _carActor = car;
        if (car.HasDynamics)
            car.Dynamics.FxEventHandler += OnCarEffect;
    }

    /// <param name="changeInputId">Whether to change <see cref="DeviceId"/> to the id of the new device.</param>
    public void SetInputDevice(InputDevice inputDevice, bool changeInputId)
    {
        if (ReferenceEquals(InputDevice, inputDevice) && _carActionSet is not null)
            return;
        InputDevice = inputDevice;
        if (changeInputId)
            DeviceId = inputDevice.JoystickId;
        RecreateActions();
    }

    public override void SetGearBoxType(GearBoxType type)
    {
        base.SetGearBoxType(type);
        if (_race?.Sequencer?.PeekSequence is { } sequence)
            PrepareGear(sequence);
        if (_carActionSet is not null)
            RecreateActions();
    }

    /// <summary>Switches the engine off, so that the car rolls to a stop, or on again.</summary>
    /// <param name="shutdown">Whether to switch the engine off.</param>
    /// <param name="forcedBrakeValue">How hard the car brakes while the engine is off, from 0 to 1.</param>
    public virtual void ShutEngineDown(bool shutdown, float forcedBrakeValue)
    {
        IsEngineRunning = !shutdown;
        _rollingBrake = shutdown ? forcedBrakeValue : 0f;
        Accelerate(!shutdown, dontShow: true);
        Brake(false, dontShow: true);
    }

    /// <summary>Accelerates immediately, unless the player does so manually.</summary>
    public virtual void ForceAccelerate()
    {
        if (!HasManualAcceleration)
            Accelerate(true);
    }

    /// <summary>Resets the steering.</summary>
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
            if (_race.Sequencer is { } sequencer)
                sequencer.SequenceChanged -= OnSequenceChanged;
            _race = null;
        }
        Mouse.IsShown = true;
        Touches.MouseIsFinger = true;
        base.DestroyController();
    }

    /// <summary>Returns how the car shifts: always automatically while it drives by itself.</summary>
    public override GearBoxType GetGearBoxType() =>
        !IsShiftedManually || _carActor is { HasDynamics: true, Dynamics: { IsAutomatic: true } or { IsRaceFinished: true } }
            ? GearBoxType.Automatic
            : GearBoxType;

    // Presses stay pending while the gearbox is shifting, so that two quick presses change two gears.
    public override bool ShiftDown() => !IsShiftingGear && ConsumePress(ref _shiftDown);

    public override bool ShiftUp() => !IsShiftingGear && (ConsumePress(ref _shiftUp) || ShouldEngageFirstGear());

    protected override void OnFrame()
    {
        bool isPaused = GameManager.TryGetInstance?.IsPaused() == true;
        // Outside of the pause menu, the mouse only counts as a finger while the player uses touch controls.
        Touches.MouseIsFinger = isPaused || SteeringType != SteeringControlType.PhysicalPad;
        // Hide the pointer unless the player uses it, because it would cover the road.
        Mouse.IsShown = isPaused || InputManager.IsPointing;
        // Duels continue behind the pause menu, so the player must still be able to steer.
        if (isPaused && (_race is null or { SuspendInputsOnPause: true }))
            return;
        if (SteeringType != SteeringControlType.PhysicalPad && !TouchDeviceInputManager.IsTouching(false))
            ReleaseAll();
        if (SteeringType == SteeringControlType.PhysicalPad)
            UpdateFromDevice();
        Steer(Clock.FrameTime);
    }

    protected override void OnDisable() => Touches.MouseIsFinger = Mouse.IsShown = true;

    protected override void OnDestroy()
    {
        DestroyController();
        base.OnDestroy();
    }

    /// <summary>Creates the actions for the current device and type of gearbox. Earlier presses are neither lost nor counted twice.</summary>
    private void RecreateActions()
    {
        if (_carActionSet is not null)
            ReadPresses(_carActionSet);
        CarControllerActionSet? old = _carActionSet;
        _carActionSet = CarControllerActionSetCreator.CreateCarActionSet(InputDevice, old, GearBoxType);
        if (_carActionSet is null || ReferenceEquals(_carActionSet, old))
            return;
        _carActionSet.ClearInputState();
        _carActionSet.Update(InputManager.CurrentTick, 0f);
    }

    private void ClearCar()
    {
        if (_carActor is { HasDynamics: true })
            _carActor.Dynamics.FxEventHandler -= OnCarEffect;
        _carActor = null;
    }

    private void OnCarEffect(object? sender, BaseEventArgs effect)
    {
        if (effect is AxleEventArgs { IsFrontAxle: false } axle && _carActor is { IsRewinding: false })
            _driftCoef = MathF.Abs(axle.DriftCoefficient);
    }

    private void OnGamePaused(bool isPaused)
    {
        if (!isPaused || _race is { SuspendInputsOnPause: false })
            return;
        Brake(false);
        Accelerate(false);
    }

    private void OnRaceStarted() => _enablePedals = true;

    private void OnRaceFinished(FinishState state)
    {
        for (Control control = 0; control < Control.Count; control++)
            ShowControl(control, false);
        _enablePedals = false;
    }

    private void OnGameModeStarted(IGameMode mode)
    {
        if (ReferenceEquals(mode, _race))
            SubscribeToSequences();
    }

    private void SubscribeToSequences()
    {
        if (_race?.Sequencer is { } sequencer)
            sequencer.SequenceChanged += OnSequenceChanged;
    }

    private void OnSequenceChanged(ISequence sequence, Sequencer.SequenceEventType eventType)
    {
        if (eventType == Sequencer.SequenceEventType.Started)
            PrepareGear(sequence);
    }

    private void PrepareGear(ISequence sequence)
    {
        if (
            _carActor is { HasDynamics: true, Dynamics: var dynamics }
            && sequence is IIntroSequence { IsInReplay: false } or ICinematicIntroSequence or IFirstTimeSequence
        )
            dynamics.PostBetweenUpdates(PrepareGear);
    }

    /// <summary>Puts a car with manual gears into first gear on the grid. A car with a rolling start is in gear already.</summary>
    private void PrepareGear()
    {
        if (
            _race is not { RollingStartEnabled: false, IsRaceStarted: false }
            || _carActor is not { HasDynamics: true, Dynamics.GearBox: var gears }
        )
            return;
        // Set the type first, because an automatic gearbox would shift from first gear back into neutral.
        gears.Type = GetGearBoxType();
        gears.RatioId = gears.Type == GearBoxType.SemiAutomatic ? GearBoxRatio.First : GearBoxRatio.Neutral;
    }

    /// <summary>Returns whether the player accelerates in neutral, for example after a rescue.</summary>
    private bool ShouldEngageFirstGear() =>
        EnginePedalPosition > 0f
        && _carActor is { HasDynamics: true, Dynamics: { IsMovingSlowly: true, IsMotionLocked: false, GearBox.IsAtNeutralState: true } };

    private void ResetDevicePosition()
    {
        SteeringControlPosition = 0f;
        AccelerometerPosition = 0f;
        _response.Reset();
        _steeringQueue.Clear();
        _lastPedalControl = Control.Count;
        _initialVirtualSteeringWheelPos = Vector2.Zero;
        _lastVirtualSteeringWheelPos = Vector2.Zero;
        _touchSteeringActive = false;
    }

    private static bool ConsumePress(ref bool press)
    {
        bool was = press;
        press = false;
        return was;
    }
}
