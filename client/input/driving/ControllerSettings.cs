namespace Zorvik.Inputs;

/// <summary>How fingers, tilt, keys and gamepads drive the car.</summary>
public sealed class ControllerSettings : DataAsset
{
    /// <summary>The wheel over the degrees by which the device is turned.</summary>
    [Authored] internal AnimationCurve _deviceRollSensitivityCurve = new();
    [Authored(Optional = true)] internal ControllerSteeringSetup? _defaultGamepadSteeringSetup;

    /// <summary>The first that fits counts.</summary>
    [Authored] internal List<InputStyleSteering>? _gamepadSteeringSetups = [];
    [Authored(Optional = true)] internal ControllerSteeringSetup? _arrowSteeringSetup;
    [Authored(Optional = true)] internal ControllerSteeringSetup? _virtualWheelSteeringSetup;

    // Screens in inches, and how much a tilt counts there.
    [Authored] internal float _smallScreenSize = 4f;
    [Authored] internal float _wideScreenSize = 6f;
    [Authored] internal float _sensitivityRatioForSmallScreen = 1f;
    [Authored] internal float _sensitivityRatioForWideScreen = 1f;

    /// <summary>How much of the screen's width steers, on each side.</summary>
    [Authored] internal float _steeringZoneSize = 0.2f;

    /// <summary>A quick wipe of the finger that brakes pulls the handbrake. In pixels, and in centimetres a second.</summary>
    [Authored] internal bool _useHandbrake;
    [Authored] internal float _handbrakeDistanceThreshold = 0.1f;
    [Authored] internal float _handbrakeSpeedThreshold = 1f;
    [Authored] internal float _handbrakeStrength = 0.8f;

    /// <summary>How far a finger moves to change the pedal, in percent of the screen's height.</summary>
    [Authored] internal float _manualPedalSeperationPercent = 10f;

    /// <summary>How one kind of device steers.</summary>
    [Storable]
    public sealed class InputStyleSteering
    {
        [Authored] internal InputStyle _style = InputStyle.Windows;
        [Authored] internal ControllerSteeringSetup? _setup;

        public InputStyle Style => _style;
        public ControllerSteeringSetup? Setup => _setup;
    }

    public AnimationCurve DeviceRollSensitivityCurve => _deviceRollSensitivityCurve;
    public ControllerSteeringSetup? ArrowSteeringSetup => _arrowSteeringSetup;
    public ControllerSteeringSetup? VirtualWheelSteeringSetup => _virtualWheelSteeringSetup;
    public float SmallScreenSize => _smallScreenSize;
    public float WideScreenSize => _wideScreenSize;
    public float SensitivityRatioForSmallScreen => _sensitivityRatioForSmallScreen;
    public float SensitivityRatioForWideScreen => _sensitivityRatioForWideScreen;
    public float SteeringZoneSize => _steeringZoneSize;
    public bool UseHandBrake => _useHandbrake;
    public float HandbrakeDistanceThreshold => _handbrakeDistanceThreshold;
    public float HandbrakeSpeedThreshold => _handbrakeSpeedThreshold;
    public float HandbrakeStrength => _handbrakeStrength;
    public float ManualPedalSeperation => _manualPedalSeperationPercent;

    /// <summary>A factor on the sensitivity of tilting: on a larger screen the device is turned less.</summary>
    public float ComputeSensitivityScreenRatio() => Maths.Lerp(_sensitivityRatioForSmallScreen, _sensitivityRatioForWideScreen,
        Maths.InverseLerp(_smallScreenSize, _wideScreenSize, DeviceHelper.ComputeScreenPhysicalSize()));

    /// <summary>The steering setup of the device that the player used last.</summary>
    public ControllerSteeringSetup? GetGamePadSteeringSetup() => GetGamePadSteeringSetup(InputManager.CurrentMainInputStyle);

    public ControllerSteeringSetup? GetGamePadSteeringSetup(InputStyle style)
    {
        foreach (InputStyleSteering steering in _gamepadSteeringSetups ?? [])
            if (steering._style == style) return steering._setup;
        return _defaultGamepadSteeringSetup;
    }
}
