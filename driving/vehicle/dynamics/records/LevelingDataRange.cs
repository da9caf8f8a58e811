namespace Zorvik.Vehicle;

/// <summary>Values of a vehicle at the lowest and the highest level of its settings, in the order in which they are stored.</summary>
public sealed partial class LevelingDataRange
{
    public float StartMass { get; set; }
    public float EndMass { get; set; }
    public Vector3 StartInertiaTensorSize { get; set; }
    public Vector3 EndInertiaTensorSize { get; set; }
    public float StartEngineMaxRpm { get; set; }
    public float EndEngineMaxRpm { get; set; }
    public float EngineMaxTorque { get; set; }
    public float EngineLowRpmMaxAdditionalTorque { get; set; }
    public float StartEngineLowRpmMaxAdditionalTorque { get; set; }
    public float EndEngineLowRpmMaxAdditionalTorque { get; set; }
    public float EngineHighRpmMaxAdditionalTorque { get; set; }
    public float StartEngineHighRpmMaxAdditionalTorque { get; set; }
    public float EndEngineHighRpmMaxAdditionalTorque { get; set; }
    public float StartGearBoxEfficiency { get; set; }
    public float EndGearBoxEfficiency { get; set; }
    public float StartGearBoxShifting { get; set; }
    public float EndGearBoxShifting { get; set; }
    public float StartFrontAxleMaxLateralFriction { get; set; }
    public float EndFrontAxleMaxLateralFriction { get; set; }
    public float StartFrontAxleMaxLongitudinalFriction { get; set; }
    public float EndFrontAxleMaxLongitudinalFriction { get; set; }
    public float StartRearAxleMaxLateralFriction { get; set; }
    public float EndRearAxleMaxLateralFriction { get; set; }
    public float StartRearAxleMaxLongitudinalFriction { get; set; }
    public float EndRearAxleMaxLongitudinalFriction { get; set; }
    public float StartFrontAxleBrakingSlipRatioAt100Kmph { get; set; }
    public float EndFrontAxleBrakingSlipRatioAt100Kmph { get; set; }
    public float StartRearAxleBrakingSlipRatioAt100Kmph { get; set; }
    public float EndRearAxleBrakingSlipRatioAt100Kmph { get; set; }
    public float StartAeroDampingInKgAt100Kmph { get; set; }
    public float EndAeroDampingInKgAt100Kmph { get; set; }
    public float StartAeroLateralDampingInKgAt100Kmph { get; set; }
    public float EndAeroLateralDampingInKgAt100Kmph { get; set; }
    public float StartAeroLoadInKgAt100Kmph { get; set; }
    public float EndAeroLoadInKgAt100Kmph { get; set; }
    public float StartAeroGroundLoadInKgAt100Kmph { get; set; }
    public float EndAeroGroundLoadInKgAt100Kmph { get; set; }
}
