namespace Zorvik.Inputs;

/// <summary>
/// Settings for how the steering follows one type of input. Its speed depends on its position, as a fraction of the full range. Curves without keys
/// have no effect.
/// </summary>
public sealed class ControllerSteeringSetup : DataAsset
{
    /// <summary>Wanted steering over the deflection of the control.</summary>
    [Authored] internal AnimationCurve _stickResponseCurve = new();

    /// <summary>Steering up to the first value counts as neutral. On the way back, it does so only below the second value.</summary>
    [Authored] internal float _neutralZoneSize = 0.5f;
    [Authored] internal float _returnToNeutralValue = 0.2f;

    // Fractions of the full range per second, over the current steering.
    [Authored] internal AnimationCurve _steeringAscendingNeutralZoneAngularVelocity = new();
    [Authored] internal AnimationCurve _steeringDescendingNeutralZoneAngularVelocity = new();
    [Authored] internal AnimationCurve _steeringNeutralToMaxZoneAngularVelocity = new();
    [Authored] internal AnimationCurve _steeringNeutralToMaxOppositeDirZoneAngularVelocity = new();
    [Authored] internal AnimationCurve _steeringMaxToNeutralZoneAngularVelocity = new();
    [Authored] internal AnimationCurve _steeringMaxZoneAngularVelocity = new();
    [Authored] internal AnimationCurve _steeringDescendingMaxZoneAngularVelocity = new();
    [Authored] internal AnimationCurve _steeringMaxToOtherMaxZoneAngularVelocity = new();

    // Factors of these speeds, over the player's sensitivity setting.
    [Authored] internal AnimationCurve _sensitivityOnNeutral = new();
    [Authored] internal AnimationCurve _sensitivityOnMax = new();

    /// <summary>Length of the input history that detects sudden movements, in sixtieths of a second.</summary>
    [Authored] internal int _inputDeltaBufferSize = 9;

    // More factors. Each applies while the steering, or its distance from the wanted value, is within the bound.
    [Authored] internal Vector2 _inputDeltaSteeringBound = new(0f, 1f);
    [Authored] internal AnimationCurve _inputDeltaVelocityFactorCurve = new();
    [Authored] internal Vector2 _inputSteeringDeltaLowVelocityBound = new(0f, 1f);
    [Authored] internal AnimationCurve _lowSpeedVelocityFactorCurve = new();
    [Authored] internal Vector2 _inputSteeringDeltaHighVelocityBound = new(0f, 1f);
    [Authored] internal AnimationCurve _highSpeedVelocityFactorCurve = new();

    /// <summary>Factor of the speed when steering against a slide, over how far the car slides.</summary>
    [Authored] internal AnimationCurve _counterSteeringVelocityFactorCurve = new();

    /// <summary>Maximum steering over the speed in km/h, because the tyres don't hold more.</summary>
    [Authored] internal AnimationCurve _speedToSteeringFactor = new();

    /// <summary>Between these slip angles the maximum is lifted, so that the player can catch the car. In degrees.</summary>
    [Authored] internal Vector2 _slideBound = new(5f, 12f);

    /// <summary>How much the car prevents slides with this type of input, from 0 to 1.</summary>
    [Authored] internal float _stabilityAssistance;

    /// <summary>Distance from the centre to the end of the virtual wheel, in centimetres.</summary>
    [Authored] internal float _virtualWheelSensitivity = 1.5f;
    [Authored] internal float _virtualWheelSensitivityPercentage = 17f; // Stored; nothing reads it.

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
