using Zorvik.Graphics;

namespace Zorvik.Inputs;

/// <summary>Settings for driving by touch, tilt, keyboard and gamepad.</summary>
public sealed class ControllerSettings : DataAsset
{
    /// <summary>Converts the roll of the device, in degrees, to steering.</summary>
    [Authored]
    internal AnimationCurve _deviceRollSensitivityCurve = new();

    [Authored]
    internal ControllerSteeringSetup? _defaultGamepadSteeringSetup;

    /// <summary>The first matching setup is used.</summary>
    [Authored(isOptional: false)]
    internal List<InputStyleSteering>? _gamepadSteeringSetups = [];

    [Authored]
    internal ControllerSteeringSetup? _arrowSteeringSetup;

    [Authored]
    internal ControllerSteeringSetup? _virtualWheelSteeringSetup;

    // Screen sizes in inches, with the factors of the tilt sensitivity at these sizes.
    [Authored]
    internal float _smallScreenSize = 4f;

    [Authored]
    internal float _wideScreenSize = 6f;

    [Authored]
    internal float _sensitivityRatioForSmallScreen = 1f;

    [Authored]
    internal float _sensitivityRatioForWideScreen = 1f;

    /// <summary>Width of the steering zone on each side, as a fraction of the screen.</summary>
    [Authored]
    internal float _steeringZoneSize = 0.2f;

    /// <summary>
    /// Whether a quick swipe of the braking finger pulls the handbrake. The thresholds are in pixels and in centimetres per second.
    /// </summary>
    [Authored]
    internal bool _useHandbrake;

    [Authored]
    internal float _handbrakeDistanceThreshold = 0.1f;

    [Authored]
    internal float _handbrakeSpeedThreshold = 1f;

    [Authored]
    internal float _handbrakeStrength = 0.8f;

    /// <summary>Distance that a finger moves to change the pedal, in percent of the screen's height.</summary>
    [Authored]
    internal float _manualPedalSeperationPercent = 10f;

    /// <summary>Steering setup for one input style.</summary>
    [Storable]
    public sealed class InputStyleSteering
    {
        [Authored]
        internal InputStyle _style = InputStyle.Windows;

        [Authored(isOptional: false)]
        internal ControllerSteeringSetup? _setup;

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

    /// <summary>Returns the factor of the tilt sensitivity for the size of the screen.</summary>
    public float ComputeSensitivityScreenRatio() =>
        Maths.Lerp(
            _sensitivityRatioForSmallScreen,
            _sensitivityRatioForWideScreen,
            Maths.InverseLerp(_smallScreenSize, _wideScreenSize, GraphicsQualityManager.ComputeScreenPhysicalSize())
        );

    /// <summary>Returns the steering setup for the device that the player used last.</summary>
    public ControllerSteeringSetup? GetGamePadSteeringSetup() => GetGamePadSteeringSetup(InputManager.CurrentMainInputStyle);

    public ControllerSteeringSetup? GetGamePadSteeringSetup(InputStyle style)
    {
        foreach (InputStyleSteering steering in _gamepadSteeringSetups ?? [])
            if (steering._style == style)
                return steering._setup;
        return _defaultGamepadSteeringSetup;
    }
}
