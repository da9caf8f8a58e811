using Zorvik.Serialization;

namespace Zorvik.Ai.Settings;

/// <summary>Settings for when drivers overtake. In metres, seconds and metres per second.</summary>
public class OvertakingStateSettings(int uniqueID) : DrivingStateSettings(uniqueID)
{
    /// <summary>Seconds until the driver tries to overtake the same car again.</summary>
    [DtdSerializeField]
    internal float _minTimeBetweenOvertakings = 2f;

    [DtdSerializeField]
    internal float _overtakingPriorityUpdatePeriod = 0.5f;

    [DtdSerializeField]
    internal float _overtakingLateralCautionCoef = 0.5f;

    [DtdSerializeField]
    internal float _minAvoidanceOvertakingDeltaSpeed = -10f;

    /// <summary>Overtaking has to be finished before bends with a smaller radius than this.</summary>
    [DtdSerializeField]
    internal float _dangerousBrakingPointMaxCurvatureRadius = 200f;

    [DtdSerializeField]
    internal float _maxRequiredTimeForPriorityBonus = 6f;

    /// <summary>
    /// If overtaking takes less than <see cref="_maxRequiredTimeForPriorityBonus"/>, the priority rises by this value for each second saved.
    /// </summary>
    [DtdSerializeField]
    internal float _requiredTimePriorityBonusCoef = 5f;

    [DtdSerializeField]
    internal float _minTtcToStartOvertake = 0.9f;

    [DtdSerializeField]
    internal float _straightLineOvertakingDistance = 5f;

    [DtdSerializeField]
    internal float _timeToCheckAhead = 4f;

    /// <summary>Positions with more repulsion than this on the avoidance map are closed for overtaking.</summary>
    [DtdSerializeField]
    internal float _maxOvertakingCorridorAvoidance = 10f;

    [DtdSerializeField]
    internal float _ttcPriorityCoef = 20f;

    [DtdSerializeField]
    internal List<SerializableKeyframe>? _ttcPriorityCurveKeyframes = [];

    [DtdSerializeField]
    internal float _clrPriorityCoef = 20f;

    [DtdSerializeField]
    internal List<SerializableKeyframe>? _clrPriorityCurveKeyframes = [];

    /// <summary>Fraction of the maximum braking from which a driver counts as braking hard.</summary>
    [DtdSerializeField]
    internal float _maxBrakingAccelerationCoef = 0.5f;

    [DtdSerializeField]
    internal float _siTimeForMaxOngoingPriority = 0.1f;

    [DtdSerializeField]
    internal float _siTimeOngoingPriorityCoef = 20f;

    [DtdSerializeField]
    internal List<SerializableKeyframe>? _siTimeOngoingPriorityCurveKeyframes = [];

    [DtdSerializeField]
    internal float _minOngoingOvertakingPriority = 50f;

    // While overtaking, the driver slows down only if they would reach the other car within a time limit. The limit rises with the sideways overlap
    // of the two cars. The first range is the overlap, from 0 (none) to 1. The second range is the limit in seconds.
    [DtdSerializeField]
    internal Vector2 _overtakingReducedCautionLateralOverlappingCoefRange = new(0.1f, 1f);

    [DtdSerializeField]
    internal Vector2 _overtakingReducedCautionDistanceCoefRange = new(0.3f, 1f);

    [DtdSerializeField]
    internal Vector2 _networkVelocityModifierPriorityRange = new(0f, 10f);

    internal AnimationCurve _ttcPriorityCurve = new();
    internal AnimationCurve _clrPriorityCurve = new();
    internal AnimationCurve _siTimeOngoingPriorityCurve = new();

    public float MinTimeBetweenOvertakings => _minTimeBetweenOvertakings;
    public float OvertakingPriorityUpdatePeriod => _overtakingPriorityUpdatePeriod;
    public float OvertakingLateralCautionCoef => _overtakingLateralCautionCoef;
    public float MinAvoidanceOvertakingDeltaSpeed => _minAvoidanceOvertakingDeltaSpeed;
    public float DangerousBrakingPointMaxCurvatureRadius => _dangerousBrakingPointMaxCurvatureRadius;
    public float MaxRequiredTimeForPriorityBonus => _maxRequiredTimeForPriorityBonus;
    public float RequiredTimePriorityBonusCoef => _requiredTimePriorityBonusCoef;
    public float MinTtcToStartOvertake => _minTtcToStartOvertake;
    public float StraightLineOvertakingDistance => _straightLineOvertakingDistance;
    public float TimeToCheckAhead => _timeToCheckAhead;
    public float MaxOvertakingCorridorAvoidance => _maxOvertakingCorridorAvoidance;
    public float ClrPriorityCoef => _clrPriorityCoef;
    public float MaxBrakingAccelerationCoef => _maxBrakingAccelerationCoef;
    public float MinOngoingOvertakingPriority => _minOngoingOvertakingPriority;
    public Vector2 OvertakingReducedCautionLateralOverlappingCoefRange => _overtakingReducedCautionLateralOverlappingCoefRange;
    public Vector2 OvertakingReducedCautionDistanceCoefRange => _overtakingReducedCautionDistanceCoefRange;
    public Vector2 NetworkVelocityModifierPriorityRange => _networkVelocityModifierPriorityRange;

    /// <summary>The priority of overtaking by the time until the cars would touch.</summary>
    public AnimationCurve TtcPriorityCurve => _ttcPriorityCurve;

    /// <summary>The priority of overtaking by the speed at which the gap closes.</summary>
    public AnimationCurve ClrPriorityCurve => _clrPriorityCurve;

    /// <summary>
    /// The priority of continuing to overtake. The input is the time until the driver reaches the other car's current position, divided by
    /// `_siTimeForMaxOngoingPriority`.
    /// </summary>
    public AnimationCurve SiTimeOngoingPriorityCurve => _siTimeOngoingPriorityCurve;

    public float GetTTCPriorityCurve(AnimationCurve ttcPriorityCurve, float ttc) => ttcPriorityCurve.Evaluate(ttc) * _ttcPriorityCoef;

    public float GetCLRPriorityCurve(AnimationCurve clrPriorityCurve, float clr) => clrPriorityCurve.Evaluate(clr) * _clrPriorityCoef;

    /// <summary>Returns the curve's priority for a time; 0 if the time is unknown.</summary>
    public float GetOnGoingSiPriorityCurve(AnimationCurve siTimeOngoingPriorityCurve, float siTime)
    {
        float share = siTime / _siTimeForMaxOngoingPriority;
        return siTime == float.MaxValue || float.IsNaN(share)
            ? 0f
            : Maths.Clamp01(siTimeOngoingPriorityCurve.Evaluate(share)) * _siTimeOngoingPriorityCoef;
    }

    public override void OnPreSerialize(GeneralAiSettingsContainer container, object? data)
    {
        SaveTtcPriorityCurve();
        SaveClrPriorityCurve();
        SaveSiTimeOngoingPriorityCurve();
    }

    public override void OnPostDeserialize(GeneralAiSettingsContainer container, object? data)
    {
        LoadTtcPriorityCurve();
        LoadClrPriorityCurve();
        LoadSiTimeOngoingPriorityCurve();
    }

    public void SaveTtcPriorityCurve() => SerializableKeyframe.ExtractFromAnimationCurve(_ttcPriorityCurve, ref _ttcPriorityCurveKeyframes);

    public void SaveClrPriorityCurve() => SerializableKeyframe.ExtractFromAnimationCurve(_clrPriorityCurve, ref _clrPriorityCurveKeyframes);

    public void SaveSiTimeOngoingPriorityCurve() =>
        SerializableKeyframe.ExtractFromAnimationCurve(_siTimeOngoingPriorityCurve, ref _siTimeOngoingPriorityCurveKeyframes);

    public void LoadTtcPriorityCurve()
    {
        _ttcPriorityCurveKeyframes ??= [];
        SerializableKeyframe.ApplyToAnimationCurve(ref _ttcPriorityCurve, _ttcPriorityCurveKeyframes);
    }

    public void LoadClrPriorityCurve()
    {
        _clrPriorityCurveKeyframes ??= [];
        SerializableKeyframe.ApplyToAnimationCurve(ref _clrPriorityCurve, _clrPriorityCurveKeyframes);
    }

    public void LoadSiTimeOngoingPriorityCurve()
    {
        _siTimeOngoingPriorityCurveKeyframes ??= [];
        SerializableKeyframe.ApplyToAnimationCurve(ref _siTimeOngoingPriorityCurve, _siTimeOngoingPriorityCurveKeyframes);
    }
}
