using System.Collections;
using Zorvik.Inputs;
using Zorvik.Kivo.Inputs;
using Zorvik.Kivo.Race;
using Zorvik.Vehicle;

// The controllers for driving, the cameras and vibration. Cars without an input device have none.
public sealed partial class Racer
{
    private int _deviceId = NoDevice;
    private RoutineEx? _overrideControlsRoutine;

    public TouchController? TouchController { get; private set; }
    public RaceCamController? CameraController { get; private set; }

    /// <summary>Controls the car during the countdown, when the player can only use the clutch.</summary>
    public IntroTouchController? IntroTouchController { get; private set; }
    public CarVibrationController? VibrationController { get; private set; }

    /// <summary>The controller that currently drives the car.</summary>
    public ITouchController? CurrentGameController { get; private set; }
    public TouchController.Config Config { get; private set; }
    public bool HasIntroAndTouchControllers => IntroTouchController is not null && TouchController is not null;
    public bool HasControllers => HasIntroAndTouchControllers;

    public void PrepareGameControllers(int deviceId, TouchController.Config config)
    {
        _deviceId = deviceId;
        if (deviceId == NoDevice || _actor is null)
            return;
        SubscribeToDevices();
        TouchController = _racerSceneObject.AddComponent<TouchController>();
        CameraController = _racerSceneObject.AddComponent<RaceCamController>();
        VibrationController = _racerSceneObject.AddComponent<CarVibrationController>();
        ApplyControllerConfig(config);
        TouchController.Initialize(deviceId, View);
        CameraController.Initialize(deviceId);
        VibrationController.Initialize(deviceId);
        if (_actor.HasDynamics)
        {
            VibrationController.AddOnCollisionEvent(_actor.Dynamics);
            _actor.SetGameController(TouchController);
        }
        if (_raceMode!.StartMiniGameEnabled)
        {
            IntroTouchController = _racerSceneObject.AddComponent<IntroTouchController>();
            IntroTouchController.Initialize();
            IntroTouchController.OwnControls = TouchController;
        }
        CurrentGameController = TouchController;
        TouchController.ShowControlEvent += OnTouchControllerShown;
        _gameControllerCreatedEvent.Alive?.Invoke();
    }

    public void ApplyControllerConfig(TouchController.Config config)
    {
        if (InputManager.GetActiveDeviceById(_deviceId) is { } device)
        {
            if ((config & TouchController.Config.UseGyro) != 0)
                device.StartGyroscope();
            else
                device.StopGyroscope();
        }
        // `ManualTransmission` has the same value as `GearBoxType.SemiAutomatic`.
        var gearBox = (GearBoxType)(config & TouchController.Config.ManualTransmission);
        TouchController?.SetGearBoxType(gearBox);
        CameraController?.SetGearBoxType(gearBox);
        if ((config & TouchController.Config.UseVibration) != 0)
            VibrationController?.StartVibration();
        else
            VibrationController?.StopVibration();
    }

    /// <summary>Stores and applies the player's new choice of controls.</summary>
    public void ChangeConfig(TouchController.Config config)
    {
        if (_playerControls is not null)
            _playerControls.Config = config;
        Config = config;
        ApplyControllerConfig(config);
    }

    public void CleanGameControllers()
    {
        UnsubscribeFromDevices();
        if (TouchController is not null)
        {
            TouchController.ShowControlEvent -= OnTouchControllerShown;
            TouchController.DestroyController();
        }
        if (View is not null && CameraController is not null)
        {
            CameraController.OnChangeCam -= View.ChangeCamera;
            CameraController.OnRearviewStartCam -= View.StartLookingBack;
            CameraController.OnRearviewEndCam -= View.StopLookingBack;
        }
        IntroTouchController?.DestroyController();
        if (VibrationController is null)
            return;
        VibrationController.StopVibration();
        if (_actor is { HasDynamics: true })
            VibrationController.RemoveOnCollisionEvent(_actor.Dynamics);
    }

    /// <summary>Lets the player use the clutch during the countdown. The throttle stays fully open.</summary>
    public void EnableIntroTouchController()
    {
        if (_raceMode is not IKivoRaceMode { StartMiniGameEnabled: true } || !HasControllers)
            return;
        TouchController!.EnableController(false);
        IntroTouchController!.EnableController(true);
        IntroTouchController.Initialize();
        ChangeController(IntroTouchController);
    }

    /// <summary>Lets the player drive when the race begins. The clutch keeps its position.</summary>
    public void EnableTouchController()
    {
        if (!HasControllers)
            return;
        bool wasIntro = CurrentGameController == IntroTouchController;
        TouchController!.EnableController(true);
        TouchController.ClutchPosition = IntroTouchController!.GetClutchPosition();
        IntroTouchController.EnableController(false);
        if (wasIntro && !TouchController.HasManualAcceleration)
        {
            StopOverridingControls();
            _overrideControlsRoutine = RoutineManager.Start(OverrideControls(_raceMode!.StartMinigameInputTransitionDuration));
        }
        ChangeController(TouchController);
    }

    /// <summary>Makes the car accelerate by itself, without braking, for some seconds.</summary>
    public IEnumerator OverrideControls(float duration)
    {
        TouchController controller = TouchController!;
        bool hadManualAcceleration = controller.HasManualAcceleration;
        if (hadManualAcceleration)
            controller.HasManualAcceleration = false;
        AddPreventerInputBrake(this);
        float elapsed = 0f;
        while (elapsed < duration)
        {
            elapsed += Clock.FrameTime;
            yield return null;
        }
        if (hadManualAcceleration)
            controller.HasManualAcceleration = true;
        RemovePreventerInputBrake(this);
        _overrideControlsRoutine = null;
    }

    // Only the object that blocked a control can release it.
    public void AddPreventerInputEngine(object preventer) => TouchController?.AddPreventerInputEngine(preventer);

    public void RemovePreventerInputEngine(object preventer) => TouchController?.RemovePreventerInputEngine(preventer);

    public void AddPreventerInputSteering(object preventer) => TouchController?.AddPreventerInputSteering(preventer);

    public void RemovePreventerInputSteering(object preventer) => TouchController?.RemovePreventerInputSteering(preventer);

    public void AddPreventerInputBrake(object preventer) => TouchController?.AddPreventerInputBrake(preventer);

    public void RemovePreventerInputBrake(object preventer) => TouchController?.RemovePreventerInputBrake(preventer);

    public void AddPreventerInputGearBox(object preventer) => TouchController?.AddPreventerInputGearBox(preventer);

    public void RemovePreventerInputGearBox(object preventer) => TouchController?.RemovePreventerInputGearBox(preventer);

    public void AddPreventerInputCamera(object preventer) => CameraController?.AddPreventerInput(preventer);

    public void RemovePreventerInputCamera(object preventer) => CameraController?.RemovePreventerInput(preventer);

    private void ChangeController(ITouchController controller)
    {
        ITouchController? previous = CurrentGameController;
        CurrentGameController = controller;
        _actor!.SetGameController(controller);
        _controllerChangedEvent.Alive?.Invoke(previous, controller);
    }

    private void StopOverridingControls()
    {
        if (_overrideControlsRoutine is null)
            return;
        RoutineManager.Stop(_overrideControlsRoutine);
        _overrideControlsRoutine = null;
        RemovePreventerInputBrake(this);
    }
}
