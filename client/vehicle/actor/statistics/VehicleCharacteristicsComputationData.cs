using QuorProfile;
using Zorvik.Common;

namespace Vehicle;

/// <summary>Computes how a car's parts, modules and model affect its characteristics.</summary>
public sealed partial class VehicleCharacteristicsComputationData : IDeletable
{
    private readonly Dictionary<DynamicCharacteristic, VehicleCharacteristicInfluences> _characteristicsInfluencers = [];
    private int _wear = WearHelper.MAX_WEAR;
    private CraftingSettings? _craftingSettings;

    public VehicleCharacteristicsComputationData(Actor actor) => ConstructFromActor(actor, null, null);

    /// <param name="previewPart">Replaces the car's own part of the same type.</param>
    public VehicleCharacteristicsComputationData(Actor actor, PartDescription previewPart) => ConstructFromActor(actor, previewPart, null);

    /// <param name="previewModuleUpgrades">
    /// Each upgrade replaces the car's module of the same type, or is added if the car has no such module.
    /// </param>
    public VehicleCharacteristicsComputationData(Actor actor, List<CraftingModuleUpgradeData> previewModuleUpgrades) =>
        ConstructFromActor(actor, null, previewModuleUpgrades);

    /// <summary>Computes the data for a car that isn't in a scene.</summary>
    public VehicleCharacteristicsComputationData(QuorVehicleProfile? profile) => ConstructFromProfile_SubOptimal(profile);

    /// <summary>The influences on each characteristic. Characteristics without any influence are missing.</summary>
    public IReadOnlyDictionary<DynamicCharacteristic, VehicleCharacteristicInfluences> CharacteristicsInfluencers =>
        _characteristicsInfluencers;

    public Zorvik.Vehicle.DynamicSettings ConstructDynamicSettings(RoadType roadType)
    {
        return new Zorvik.Vehicle.DynamicSettings(0f)
        {
            MassLevel = Level(DynamicCharacteristic.BodyMassReduction),
            EngineRpmLevel = Level(DynamicCharacteristic.RPMMax),
            EngineLowRpmTorqueCurveLevel = Level(DynamicCharacteristic.TorqueLowRPM),
            EngineHighRpmTorqueCurveLevel = Level(DynamicCharacteristic.TorqueHighRPM),
            GearBoxEfficiencyLevel = Level(DynamicCharacteristic.GearEfficiency),
            GearBoxRatioLevel = Level(DynamicCharacteristic.GearEfficiency),
            GearBoxShiftingLevel = Level(DynamicCharacteristic.GearShifting),
            LateralFrictionLevel = Degraded(DynamicCharacteristic.FrictionLateral, DynamicCharacteristic.FrictionLateralDegradation),
            LongitudinalFrictionLevel = Degraded(
                DynamicCharacteristic.FrictionLongitudinal,
                DynamicCharacteristic.FrictionLongitudinalDegradation
            ),
            DriftToLongitudinalBoostLevel = Level(DynamicCharacteristic.SpeedLateralToLongitudinalConversion),
            BrakingLevel = Level(DynamicCharacteristic.Brake),
            KersLevel = Level(DynamicCharacteristic.KERSEfficiency),
            AeroDampingLevel = Level(DynamicCharacteristic.AeroDamping),
            AeroLateralDampingLevel = Level(DynamicCharacteristic.AeroLateralDamping),
            AeroLoadLevel = Degraded(DynamicCharacteristic.AeroLoad, DynamicCharacteristic.AeroLoadDegradation),
            WearLevel = _wear * 0.01f,
        };

        float Level(DynamicCharacteristic characteristic) => ComputeDynamicLevel(characteristic, roadType);
        float Degraded(DynamicCharacteristic characteristic, DynamicCharacteristic degradation) =>
            Level(characteristic) * (1f - Level(degradation));
    }

    /// <summary>Returns the level of a characteristic, from 0 to 1.</summary>
    public float ComputeDynamicLevel(DynamicCharacteristic characteristic, RoadType roadType) =>
        _craftingSettings != null
        && _characteristicsInfluencers.TryGetValue(characteristic, out VehicleCharacteristicInfluences? influences)
            ? influences.ComputeDynamicLevel(_craftingSettings, characteristic, roadType)
            : 0f;

    public float ComputeInfluence(CharacteristicInfluer influer, DynamicCharacteristic characteristic, RoadType roadType) =>
        _characteristicsInfluencers.GetValueOrDefault(characteristic)?.ComputeInfluence(influer, roadType) ?? 0f;

    public void Delete()
    {
        foreach (VehicleCharacteristicInfluences influences in _characteristicsInfluencers.Values)
            influences.Delete();
        _characteristicsInfluencers.Clear();
        _craftingSettings = null;
    }
}
