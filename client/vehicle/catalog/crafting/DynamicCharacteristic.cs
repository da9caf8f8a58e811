/*
 * Serves as the key for module influences and for the overrides in the crafting settings; the
 * numbers are explicit, so a new member doesn't shift the others, and must fit a byte.
 */
namespace Vehicle;

/// <summary>Characteristics of a car that parts can change.</summary>
public enum DynamicCharacteristic : byte
{
    Fiability = 0,
    BodyMassReduction = 1,
    AeroLoad = 10,
    AeroDamping = 11,
    AeroLateralDamping = 12,
    AeroLoadDegradation = 13,
    TorqueLowRPM = 21,
    TorqueHighRPM = 22,
    RPMMax = 23,
    GearEfficiency = 30,
    GearShifting = 31,
    FrictionLongitudinal = 40,
    FrictionLateral = 41,
    SpeedLateralToLongitudinalConversion = 42,
    FrictionLongitudinalDegradation = 43,
    FrictionLateralDegradation = 44,
    Brake = 50,
    KERSEfficiency = 51,
    KERSDuration = 52,
}
