namespace Zorvik.Inputs;

/// <summary>
/// Settings for how the steering follows one type of input. The steering ranges from 0 (centre) to 1 (full lock). Curves without keys have no effect.
/// Without a speed curve, the steering follows the input immediately.
/// </summary>
public sealed class ControllerSteeringSetup : DataAsset
{
    /// <summary>Converts the deflection of the control to the wanted steering.</summary>
    [Authored]
    internal AnimationCurve _stickResponseCurve = new();

    /// <summary>The steering counts as neutral up to this value. On the way back to the centre, `_returnToNeutralValue` applies instead.</summary>
    [Authored]
    internal float _neutralZoneSize = 0.5f;

    [Authored]
    internal float _returnToNeutralValue = 0.2f;

    // Steering speeds, by the current steering. Speed 1 moves the steering from the centre to full lock in one second.
    [Authored]
    internal AnimationCurve _steeringAscendingNeutralZoneAngularVelocity = new();

    [Authored]
    internal AnimationCurve _steeringDescendingNeutralZoneAngularVelocity = new();

    [Authored]
    internal AnimationCurve _steeringNeutralToMaxZoneAngularVelocity = new();

    [Authored]
    internal AnimationCurve _steeringNeutralToMaxOppositeDirZoneAngularVelocity = new();

    [Authored]
    internal AnimationCurve _steeringMaxToNeutralZoneAngularVelocity = new();

    [Authored]
    internal AnimationCurve _steeringMaxZoneAngularVelocity = new();

    [Authored]
    internal AnimationCurve _steeringDescendingMaxZoneAngularVelocity = new();

    [Authored]
    internal AnimationCurve _steeringMaxToOtherMaxZoneAngularVelocity = new();

    // Factors of the steering speeds, by the player's sensitivity setting.
    [Authored]
    internal AnimationCurve _sensitivityOnNeutral = new();

    [Authored]
    internal AnimationCurve _sensitivityOnMax = new();

    /// <summary>Length of the input history that detects sudden movements, in sixtieths of a second.</summary>
    [Authored]
    internal int _inputDeltaBufferSize = 9;

    // The curves are factors of the steering speed. Each one only applies within the range declared before it.

    // Range of the current steering. The curve depends on how far the wanted steering exceeds its recent average.
    [Authored]
    internal Vector2 _inputDeltaSteeringBound = new(0f, 1f);

    [Authored]
    internal AnimationCurve _inputDeltaVelocityFactorCurve = new();

    // Ranges of the difference between the current and the wanted steering. The curves depend on the car's speed in km/h. The second curve only
    // applies while the steering returns towards the centre.
    [Authored]
    internal Vector2 _inputSteeringDeltaLowVelocityBound = new(0f, 1f);

    [Authored]
    internal AnimationCurve _lowSpeedVelocityFactorCurve = new();

    [Authored]
    internal Vector2 _inputSteeringDeltaHighVelocityBound = new(0f, 1f);

    [Authored]
    internal AnimationCurve _highSpeedVelocityFactorCurve = new();

    /// <summary>
    /// Factor of the steering speed while the steering moves through the centre to the other side, by the slip angle of the rear axle (1 = 90°).
    /// </summary>
    [Authored]
    internal AnimationCurve _counterSteeringVelocityFactorCurve = new();

    /// <summary>Factor of the steering, by the car's speed in km/h. At high speed, the tyres lose their grip at full lock.</summary>
    [Authored]
    internal AnimationCurve _speedToSteeringFactor = new();

    /// <summary>Between these slip angles, in degrees, `_speedToSteeringFactor` fades out. This lets the player catch a sliding car.</summary>
    [Authored]
    internal Vector2 _slideBound = new(5f, 12f);

    /// <summary>The minimum stability assistance with this type of input, from 0 to 1. The player can choose more.</summary>
    [Authored]
    internal float _stabilityAssistance;

    /// <summary>Distance that a finger moves on the virtual wheel for full steering, in centimetres.</summary>
    [Authored]
    internal float _virtualWheelSensitivity = 1.5f;

    [Authored]
    internal float _virtualWheelSensitivityPercentage = 17f; // Stored; nothing reads it.

    public AnimationCurve StickResponseCurve => _stickResponseCurve;
    public float NeutralZoneSize => _neutralZoneSize;
    public float ReturnToNeutralValue => _returnToNeutralValue;
    public AnimationCurve SteeringAscendingNeutralZoneAngularVelocity => _steeringAscendingNeutralZoneAngularVelocity;
    public AnimationCurve SteeringDescendingNeutralZoneAngularVelocity => _steeringDescendingNeutralZoneAngularVelocity;
    public AnimationCurve SteeringNeutralToMaxZoneAngularVelocity => _steeringNeutralToMaxZoneAngularVelocity;
    public AnimationCurve SteeringNeutralToMaxOppositeDirZoneAngularVelocity => _steeringNeutralToMaxOppositeDirZoneAngularVelocity;
    public AnimationCurve SteeringMaxToNeutralZoneAngularVelocity => _steeringMaxToNeutralZoneAngularVelocity;
    public AnimationCurve SteeringMaxZoneAngularVelocity => _steeringMaxZoneAngularVelocity;
    public AnimationCurve SteeringDescendingMaxZoneAngularVelocity => _steeringDescendingMaxZoneAngularVelocity;
    public AnimationCurve SteeringMaxToOtherMaxZoneAngularVelocity => _steeringMaxToOtherMaxZoneAngularVelocity;
    public AnimationCurve SensitivityOnNeutral => _sensitivityOnNeutral;
    public AnimationCurve SensitivityOnMax => _sensitivityOnMax;
    public int InputDeltaBufferSize => _inputDeltaBufferSize;
    public Vector2 InputDeltaSteeringBound => _inputDeltaSteeringBound;
    public AnimationCurve InputDeltaVelocityFactorCurve => _inputDeltaVelocityFactorCurve;
    public Vector2 InputSteeringDeltaLowVelocityBound => _inputSteeringDeltaLowVelocityBound;
    public AnimationCurve LowSpeedVelocityFactorCurve => _lowSpeedVelocityFactorCurve;
    public Vector2 InputSteeringDeltaHighVelocityBound => _inputSteeringDeltaHighVelocityBound;
    public AnimationCurve HighSpeedVelocityFactorCurve => _highSpeedVelocityFactorCurve;
    public AnimationCurve CounterSteeringVelocityFactorCurve => _counterSteeringVelocityFactorCurve;
    public AnimationCurve SpeedToSteeringFactor => _speedToSteeringFactor;
    public Vector2 SlideBound => _slideBound;
    public float StabilityAssistance => _stabilityAssistance;
    public float VirtualWheelSensitivity => _virtualWheelSensitivity;
    public float VirtualWheelSensitivityPercentage => _virtualWheelSensitivityPercentage;
}
