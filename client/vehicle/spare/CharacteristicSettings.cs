/*
 * Translates a table of characteristic levels into the levels that the simulation settings take. A
 * caller first fills CharacteristicsLevels and then calls FillDynamicSettingsWithLevels; a later
 * change to the table has no effect until the next call. The same DynamicSettings object is
 * refilled each time, so whoever holds it sees the new levels.
 */
using Zorvik.Vehicle;

namespace Vehicle;

/// <summary>Converts the levels of a car's characteristics to settings of its simulation.</summary>
public sealed class CharacteristicSettings
{
    public DynamicSettings DynamicSettings { get; } = new(0f);

    /// <summary>Level of each characteristic. Must contain all that <see cref="FillDynamicSettingsWithLevels"/> reads.</summary>
    public Dictionary<DynamicCharacteristic, float> CharacteristicsLevels { get; } = [];

    public void FillDynamicSettingsWithLevels()
    {
        // A missing characteristic throws here or further down, and the settings assigned before
        // it then already have their new levels.
        DynamicSettings.MassLevel = CharacteristicsLevels[DynamicCharacteristic.BodyMassReduction];
        DynamicSettings.EngineRpmLevel = CharacteristicsLevels[DynamicCharacteristic.RPMMax];
        DynamicSettings.EngineLowRpmTorqueCurveLevel = CharacteristicsLevels[DynamicCharacteristic.TorqueLowRPM];
        DynamicSettings.EngineHighRpmTorqueCurveLevel = CharacteristicsLevels[DynamicCharacteristic.TorqueHighRPM];
        // One characteristic drives two settings, so a change of gear efficiency moves both the
        // ratio and the efficiency of the gearbox.
        DynamicSettings.GearBoxRatioLevel = CharacteristicsLevels[DynamicCharacteristic.GearEfficiency];
        DynamicSettings.GearBoxEfficiencyLevel = CharacteristicsLevels[DynamicCharacteristic.GearEfficiency];
        DynamicSettings.GearBoxShiftingLevel = CharacteristicsLevels[DynamicCharacteristic.GearShifting];
        // The degradation has no setting of its own; it only acts by lowering the grip level.
        DynamicSettings.LateralFrictionLevel = Degrade(
            DynamicCharacteristic.FrictionLateral,
            DynamicCharacteristic.FrictionLateralDegradation
        );
        DynamicSettings.LongitudinalFrictionLevel = Degrade(
            DynamicCharacteristic.FrictionLongitudinal,
            DynamicCharacteristic.FrictionLongitudinalDegradation
        );
        DynamicSettings.DriftToLongitudinalBoostLevel = CharacteristicsLevels[DynamicCharacteristic.SpeedLateralToLongitudinalConversion];
        DynamicSettings.BrakingLevel = CharacteristicsLevels[DynamicCharacteristic.Brake];
        DynamicSettings.KersLevel = CharacteristicsLevels[DynamicCharacteristic.KERSEfficiency];
        DynamicSettings.AeroDampingLevel = CharacteristicsLevels[DynamicCharacteristic.AeroDamping];
        DynamicSettings.AeroLateralDampingLevel = CharacteristicsLevels[DynamicCharacteristic.AeroLateralDamping];
        DynamicSettings.AeroLoadLevel = Degrade(DynamicCharacteristic.AeroLoad, DynamicCharacteristic.AeroLoadDegradation);
    }

    /// <summary>
    /// Takes away the share given by the degradation: a level of 0.8 with a degradation of 0.25
    /// gives 0.6. A degradation of 0 leaves the level as it is, and 1 reduces it to 0.
    /// </summary>
    private float Degrade(DynamicCharacteristic characteristic, DynamicCharacteristic degradation) =>
        CharacteristicsLevels[characteristic] * (1f - CharacteristicsLevels[degradation]);
}
