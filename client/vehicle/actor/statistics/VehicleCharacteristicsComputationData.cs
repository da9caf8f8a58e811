/*
 * Holds the influences on a car's characteristics and turns them into the levels that the
 * simulation uses. A constructor gathers everything once, from an Actor, optionally with a
 * previewed part or module upgrades, or from a stored profile. Afterwards, ComputeDynamicLevel
 * passes the sums for a type of road through the model's crafting settings, and
 * ConstructDynamicSettings calls it for each setting except wear. The sums aren't updated when the
 * car changes, so a changed car needs a new object. Delete empties the data, after which levels
 * are 0.
 */
using QuorProfile;
using Zorvik.Common;

namespace Vehicle;

/// <summary>Computes how a car's parts, modules and model affect its characteristics.</summary>
public sealed class VehicleCharacteristicsComputationData : IDeletable
{
    /// <summary>
    /// Filled through InfluencesOf while gathering. The entries belong to this object and are
    /// deleted with it.
    /// </summary>
    private readonly Dictionary<DynamicCharacteristic, VehicleCharacteristicInfluences> _characteristicsInfluencers = [];
    /// <summary>
    /// Stays at the maximum if the car has no profile or the gathering fails.
    /// </summary>
    private int _wear = WearHelper.MAX_WEAR;
    /// <summary>
    /// Null until a model has been found and again after Delete. Levels are 0 during that time.
    /// </summary>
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

    /// <summary>
    /// The type of road matters because parts can have influences that apply to some roads only.
    /// Build the settings again for another type.
    /// </summary>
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

        // Gives 0 for a characteristic without an entry, so an unaffected setting gets level 0.
        float Level(DynamicCharacteristic characteristic) => ComputeDynamicLevel(characteristic, roadType);
        // The degradation takes away a share of the level: 0.8 with a degradation of 0.25 gives
        // 0.8 * 0.75 = 0.6. Without any degradation the level is unchanged, and at 1 nothing is
        // left of it.
        float Degraded(DynamicCharacteristic characteristic, DynamicCharacteristic degradation) =>
            Level(characteristic) * (1f - Level(degradation));
    }

    /// <summary>Returns the level of a characteristic, from 0 to 1.</summary>
    public float ComputeDynamicLevel(DynamicCharacteristic characteristic, RoadType roadType) =>
        _craftingSettings != null
        && _characteristicsInfluencers.TryGetValue(characteristic, out VehicleCharacteristicInfluences? influences)
            ? influences.ComputeDynamicLevel(_craftingSettings, characteristic, roadType)
            : 0f;

    /// <summary>
    /// Returns the plain sum from one source, without the crafting settings, so it isn't a level
    /// and needn't lie between 0 and 1.
    /// </summary>
    public float ComputeInfluence(CharacteristicInfluer influer, DynamicCharacteristic characteristic, RoadType roadType) =>
        _characteristicsInfluencers.GetValueOrDefault(characteristic)?.ComputeInfluence(influer, roadType) ?? 0f;

    /// <summary>
    /// Levels and influences can still be queried afterwards and give 0. The wear keeps its value.
    /// </summary>
    public void Delete()
    {
        foreach (VehicleCharacteristicInfluences influences in _characteristicsInfluencers.Values)
            influences.Delete();
        _characteristicsInfluencers.Clear();
        _craftingSettings = null;
    }

    /// <summary>Collects the influences on a car. A car that the catalog doesn't contain has none.</summary>
    private void ConstructFromActor(Actor actor, PartDescription? previewPart, List<CraftingModuleUpgradeData>? previewModuleUpgrades)
    {
        // Happens before anything is stored, so the object stays empty but usable.
        if (actor.ModelDescription is not { } model)
            return;
        _craftingSettings = model.CraftingSettings;
        var partsByType = new Dictionary<int, PartDescription>();
        // The preview is compared by type, and without a preview the comparison with null is
        // false, so the car's own part is taken.
        foreach ((PartType type, ActorPart actorPart) in actor.PartsByType)
            AddPart(partsByType, previewPart?.PartTypeUID == type.UniqueID ? previewPart : actorPart.Description, model);
        // Runs after the loop, not inside it, since the correction for a pair of parts needs both
        // parts in the dictionary.
        PopulateDataFromParts(partsByType);
        PopulateDataFromModules(actor.CraftingModulesByType, previewModuleUpgrades ?? []);
        PopulateDataFromModel(model);
        // Keeps the initial wear if the actor has no profile.
        _wear = actor.Profile?.Wear ?? _wear;
    }

    private void ConstructFromProfile_SubOptimal(QuorVehicleProfile? profile)
    {
        Catalog? catalog = DatabaseManager.TryGetInstance?.GetCatalog<Catalog>();
        // The pattern also rejects a null catalog, so the code below can use the catalog without
        // further checks.
        if (profile is null || catalog is not { IsCatalogLoaded: true })
        {
            string reason = profile is null ? "No vehicle profile " : "";
            if (catalog is null)
                reason += "No vehicle catalog ";
            else if (!catalog.IsCatalogLoaded)
                reason += "Vehicle Catalog is not loaded";
            Fail(reason);
            return;
        }
        // The profile stores only the ID of its model. An ID that can't be resolved ends the
        // gathering with an error in the log.
        if (profile.FindModelDescription() is not { } model)
        {
            Fail($"No model {profile.ModelDescUniqueID} in the catalog");
            return;
        }
        _craftingSettings = model.CraftingSettings;
        var partsByType = new Dictionary<int, PartDescription>();
        // The profile holds IDs, which the model resolves to descriptions. AddPart ignores those
        // that give null.
        foreach (QuorVehicleTypedPartProfile part in profile.TypedPartProfiles)
            AddPart(partsByType, model.FindPartDescription(part.TypeUniqueID, part.CurrentPartUniqueID), model);
        PopulateDataFromParts(partsByType);
        foreach (QuorCraftingModuleProfile module in profile.ModuleProfiles)
        {
            // Checks that the type exists before looking it up, so one unknown module doesn't keep
            // the others from being counted.
            if (!catalog.ContainsCraftingModuleType(module.ModuleTypeUniqueID))
                continue;
            CraftingModuleTypeClassInfluences? influences = catalog
                .FindCraftingModuleType(module.ModuleTypeUniqueID)
                .OrderedClassInfluences.Find(entry => entry.Class == model.GameplayDescription.Class);
            // The profile stores invested points instead of a level, so the level is derived here
            // from the influences for the car's class.
            if (influences is not null)
                AddModuleInfluence(influences, CraftingHelper.ComputeCraftingModuleLevel(influences, module.InvestedCraftingPoints));
        }
        PopulateDataFromModel(model);
        _wear = profile.Wear;

        static void Fail(string reason) =>
            Logger.LogError(nameof(VehicleCharacteristicsComputationData), $"Can not ConstructFromProfile_SubOptimal : {reason}");
    }

    /// <summary>Adds the part if it affects how the car drives.</summary>
    private static void AddPart(Dictionary<int, PartDescription> partsByType, PartDescription? part, ModelDescription model)
    {
        // Whether a type of part matters depends on the class of the car. Parts left out here are
        // also missing as partners for the modifiers of other parts.
        if (part?.PartCollection.PartType.HasDynamicInfluences(model.GameplayDescription.Class) is true)
            partsByType[part.PartTypeUID] = part;
    }

    /// <summary>
    /// Adds each part's influence at its current level, then the corrections for pairs of parts
    /// with different levels. The road types of the part whose collection lists the influence or
    /// modifier limit where it applies.
    /// </summary>
    private void PopulateDataFromParts(Dictionary<int, PartDescription> partsByType)
    {
        foreach (PartDescription part in partsByType.Values)
        {
            if (part.PartCollection.PartTypeInfluences is not { } influences)
                continue;
            List<RoadType>? roadTypes = part.PartCollection.PartType.DynamicInfluences?.InfluencedRoadTypes;
            foreach ((DynamicCharacteristic characteristic, LeveledInfluences levels) in influences.InfluencesByCharacteristicMap)
                InfluencesOf(characteristic).AddInfluence(CharacteristicInfluer.Part, levels.GetInfluence(part.Level), roadTypes);
            foreach (PartLevelDeltaModifier modifier in influences.PartLevelDeltaModifier ?? [])
            {
                // The first branch treats the current part as the base, the second as the delta.
                // Either way the base is passed first, because TryAddPartModifier reads its table
                // and compares the levels in that order.
                if (modifier.BaseTypeUID == part.PartTypeUID && partsByType.TryGetValue(modifier.DeltaTypeUID, out PartDescription? other))
                    TryAddPartModifier(modifier, part, other, roadTypes);
                else if (modifier.DeltaTypeUID == part.PartTypeUID && partsByType.TryGetValue(modifier.BaseTypeUID, out other))
                    TryAddPartModifier(modifier, other, part, roadTypes);
            }
        }
    }

    private void TryAddPartModifier(
        PartLevelDeltaModifier modifier,
        PartDescription basePart,
        PartDescription deltaPart,
        List<RoadType>? roadTypes
    )
    {
        // Equal levels need no correction. Neither can one be computed if the base part has no
        // influence on the modifier's characteristic.
        if (
            basePart.Level == deltaPart.Level
            || basePart.PartCollection.PartTypeInfluences is not { } influences
            || !influences.InfluencesByCharacteristicMap.TryGetValue(modifier.Characteristic, out LeveledInfluences? levels)
        )
            return;
        // Gap and factor are multiplied, so the sign comes from both. With influences of 0.2 at
        // the base's level 2 and 0.6 at the delta's level 4, the gap is 0.4, and a bonus of 0.25
        // gives 0.1. This is added to the part influence whenever that is computed.
        float gap = levels.GetInfluence(deltaPart.Level) - levels.GetInfluence(basePart.Level);
        float correction = gap * (deltaPart.Level < basePart.Level ? modifier.Malus : modifier.Bonus);
        if (correction != 0f)
            InfluencesOf(modifier.Characteristic).AddModifier(correction, roadTypes);
    }

    /// <summary>
    /// Each module counts once: at its level after the upgrade if there is one, else at its current
    /// level. Upgrades for modules that the car lacks follow in the second loop.
    /// </summary>
    private void PopulateDataFromModules(
        IReadOnlyDictionary<CraftingModuleType, ActorCraftingModule> modules,
        List<CraftingModuleUpgradeData> upgrades
    )
    {
        foreach ((CraftingModuleType type, ActorCraftingModule module) in modules)
        {
            if (upgrades.Find(upgrade => ReferenceEquals(upgrade.CatalogModuleType, type)) is { } upgrade)
                AddModuleInfluence(upgrade.CatalogModuleTypeClassInfluences, upgrade.ModuleLevelAfter);
            else
                AddModuleInfluence(module.ModuleTypeClassInfluences, module.CurrentLevel);
        }
        // An upgrade without a module type is ignored.
        foreach (CraftingModuleUpgradeData upgrade in upgrades)
            if (upgrade.CatalogModuleType is { } type && !modules.ContainsKey(type))
                AddModuleInfluence(upgrade.CatalogModuleTypeClassInfluences, upgrade.ModuleLevelAfter);
    }

    private void PopulateDataFromModel(ModelDescription model)
    {
        // Saves going through all the characteristics for a model that affects none.
        if (!model.PremiumCharacteristics.HasInfluence())
            return;
        foreach (DynamicCharacteristic characteristic in Enum.GetValues<DynamicCharacteristic>())
        {
            float influence = model.PremiumCharacteristics.ComputeInfluence(characteristic);
            if (influence != 0f)
                InfluencesOf(characteristic).AddInfluence(CharacteristicInfluer.Premium, influence, null);
        }
    }

    /// <param name="influences">Null if cars of this class don't have the module.</param>
    private void AddModuleInfluence(CraftingModuleTypeClassInfluences? influences, int moduleLevel)
    {
        // Lets callers pass on the influences of a module without checking whether they exist for
        // this class.
        if (influences is null)
            return;
        // The null stands for the road types, as modules affect every type of road alike.
        foreach ((DynamicCharacteristic characteristic, LeveledInfluences levels) in influences.InfluencesByCharacteristicMap)
            InfluencesOf(characteristic).AddInfluence(CharacteristicInfluer.Module, levels.GetInfluence(moduleLevel), null);
    }

    /// <summary>
    /// Several parts, modules and the model can affect the same characteristic, so they must share
    /// one entry for their influences to add up.
    /// </summary>
    private VehicleCharacteristicInfluences InfluencesOf(DynamicCharacteristic characteristic)
    {
        if (!_characteristicsInfluencers.TryGetValue(characteristic, out VehicleCharacteristicInfluences? influences))
        {
            influences = new VehicleCharacteristicInfluences();
            _characteristicsInfluencers.Add(characteristic, influences);
        }
        return influences;
    }
}
