namespace Zorvik.Inputs;

/// <summary>
/// How the wheel follows one kind of hands. Where it stands, in shares of the whole way, decides how fast it turns. A curve without keys
/// changes nothing.
/// </summary>
public sealed class ControllerSteeringSetup : DataAsset
{
    /// <summary>How far the player means to steer, over how far he moves his control.</summary>
    [Authored] internal AnimationCurve _stickResponseCurve = new();

    /// <summary>How far the wheel may be turned and still count as straight; on its way back it does so only from the lower value on.</summary>
    [Authored] internal float _neutralZoneSize = 0.5f;
    [Authored] internal float _returnToNeutralValue = 0.2f;

    // Shares of the whole way in a second, over where the wheel stands.
    [Authored] internal AnimationCurve _steeringAscendingNeutralZoneAngularVelocity = new();
    [Authored] internal AnimationCurve _steeringDescendingNeutralZoneAngularVelocity = new();
    [Authored] internal AnimationCurve _steeringNeutralToMaxZoneAngularVelocity = new();
    [Authored] internal AnimationCurve _steeringNeutralToMaxOppositeDirZoneAngularVelocity = new();
    [Authored] internal AnimationCurve _steeringMaxToNeutralZoneAngularVelocity = new();
    [Authored] internal AnimationCurve _steeringMaxZoneAngularVelocity = new();
    [Authored] internal AnimationCurve _steeringDescendingMaxZoneAngularVelocity = new();
    [Authored] internal AnimationCurve _steeringMaxToOtherMaxZoneAngularVelocity = new();

    // Factors of these, over the sensitivity that the player has chosen.
    [Authored] internal AnimationCurve _sensitivityOnNeutral = new();
    [Authored] internal AnimationCurve _sensitivityOnMax = new();

    /// <summary>How many sixtieths of a second the wheel remembers, to tell a sudden move.</summary>
    [Authored] internal int _inputDeltaBufferSize = 9;

    // More factors, each while the wheel, or its distance from where the player wants it, lies within the bound.
    [Authored] internal Vector2 _inputDeltaSteeringBound = new(0f, 1f);
    [Authored] internal AnimationCurve _inputDeltaVelocityFactorCurve = new();
    [Authored] internal Vector2 _inputSteeringDeltaLowVelocityBound = new(0f, 1f);
    [Authored] internal AnimationCurve _lowSpeedVelocityFactorCurve = new();
    [Authored] internal Vector2 _inputSteeringDeltaHighVelocityBound = new(0f, 1f);
    [Authored] internal AnimationCurve _highSpeedVelocityFactorCurve = new();

    /// <summary>How fast the wheel turns against a slide, over how far the car slides.</summary>
    [Authored] internal AnimationCurve _counterSteeringVelocityFactorCurve = new();

    /// <summary>How far the wheel turns at most, over km/h: tyres hold no more than that.</summary>
    [Authored] internal AnimationCurve _speedToSteeringFactor = new();

    /// <summary>From the first slip angle to the second the car gets the whole way back, so that one can catch it. In degrees.</summary>
    [Authored] internal Vector2 _slideBound = new(5f, 12f);

    /// <summary>How much the car helps these hands against sliding, from 0 to 1.</summary>
    [Authored] internal float _stabilityAssistance;

    /// <summary>Centimetres from the middle to the end of the wheel on the screen.</summary>
    [Authored] internal float _virtualWheelSensitivity = 1.5f;
    [Authored] internal float _virtualWheelSensitivityPercentage = 17f;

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
