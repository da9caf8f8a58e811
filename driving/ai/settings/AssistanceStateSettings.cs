using Zorvik.Serialization;

namespace Zorvik.Ai.Settings;

/// <summary>Settings for the assistance that drives along with a human player. Most values are factors on the driving settings.</summary>
public class AssistanceStateSettings(int uniqueID) : DrivingStateSettings(uniqueID)
{
    [DtdSerializeField]
    internal AssistanceSettings? _assistanceSettings;

    [DtdSerializeField]
    internal float _pathAccelerationMaxEmergencyChangeCoef = 1f;

    [DtdSerializeField]
    internal float _pathDecelerationMaxEmergencyChangeCoef = 0.5f;

    [DtdSerializeField]
    internal float _curveVelocityDecreaseCoef = 0.02f;

    [DtdSerializeField]
    internal float _curveMaxVelocityCoef = 0.03f;

    [DtdSerializeField]
    internal float _brakingCurvatureRadiusCoef = 1.1f;

    [DtdSerializeField]
    internal float _brakingDistanceCoef = 1.05f;

    [DtdSerializeField]
    internal float _brakingPointVelocityCoef = 1f;

    [DtdSerializeField]
    internal float _pathCurvatureRadiusCoef = 0.95f;

    [DtdSerializeField]
    internal float _steeringTargetDistanceCoef = 1.5f;

    [DtdSerializeField]
    internal float _steeringAnticipationCoef = 0.5f;

    // Whether the assistance steers more slowly while the player overtakes.
    [DtdSerializeField]
    internal bool _disableSteeringAssistWhenOvertaking = true;

    // Times are in seconds. The player counts as overtaking if they would touch another car within `_overtakingTryMinTTC`, or reach the current
    // position of a slower car within `_overtakingTryMinSI`. The coefficient then reduces the assistance's steering speed.
    [DtdSerializeField]
    internal float _steeringAssistanceDisablingUpdatePeriod = 0.5f;

    [DtdSerializeField]
    internal float _overtakingTryMinTTC = 1f;

    [DtdSerializeField]
    internal float _overtakingTryMinSI = 0.5f;

    [DtdSerializeField]
    internal float _overtakingSteeringAssistanceCoef = 0.2f;

    public AssistanceSettings? AssistanceSettings => _assistanceSettings;
    public float PathAccelerationMaxEmergencyChangeCoef => _pathAccelerationMaxEmergencyChangeCoef;
    public float PathDecelerationMaxEmergencyChangeCoef => _pathDecelerationMaxEmergencyChangeCoef;
    public float CurveVelocityDecreaseCoef => _curveVelocityDecreaseCoef;
    public float CurveMaxVelocityCoef => _curveMaxVelocityCoef;
    public float AssistanceBrakingCurvatureRadiusCoef => _brakingCurvatureRadiusCoef;
    public float AssistanceBrakingDistanceCoef => _brakingDistanceCoef;
    public float BrakingPointVelocityCoef => _brakingPointVelocityCoef;
    public float PathCurvatureRadiusCoef => _pathCurvatureRadiusCoef;
    public float SteeringTargetDistanceCoef => _steeringTargetDistanceCoef;
    public float SteeringAnticipationCoef => _steeringAnticipationCoef;
    public bool DisableSteeringAssistWhenOvertaking => _disableSteeringAssistWhenOvertaking;
    public float SteeringAssistanceDisablingUpdatePeriod => _steeringAssistanceDisablingUpdatePeriod;
    public float OvertakingTryMinTTC => _overtakingTryMinTTC;
    public float OvertakingTryMinSI => _overtakingTryMinSI;
    public float OvertakingSteeringAssistanceCoef => _overtakingSteeringAssistanceCoef;
}
