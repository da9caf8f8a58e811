/*
 * Gathers what raises or lowers a car's characteristics, either from an Actor or from a stored
 * profile. Both paths first take the model's crafting settings, then collect the relevant parts by
 * type, and add the influences of parts, modules and model in turn. Each step ends in
 * InfluencesOf, which holds one sum per characteristic in _characteristicsInfluencers. If the
 * model or the catalog is missing, the gathering stops early and the data stays empty.
 */
using QuorProfile;

namespace Vehicle;

// Collects the influences of a car's parts, modules and model on its characteristics.
public sealed partial class VehicleCharacteristicsComputationData
{
    /// <summary>Collects the influences on a car. A car that the catalog doesn't contain has none.</summary>
    private void ConstructFromActor(Actor actor, PartDescription? previewPart, List<CraftingModuleUpgradeData>? previewModuleUpgrades)
    {
        // Leaves _craftingSettings null, so every level is computed as 0, and the wear at its
        // initial value.
        if (actor.ModelDescription is not { } model)
            return;
        _craftingSettings = model.CraftingSettings;
        var partsByType = new Dictionary<int, PartDescription>();
        // The preview takes the place of a part that the car has. If the car has no part of that
        // type, the preview is ignored.
        foreach ((PartType type, ActorPart actorPart) in actor.PartsByType)
            AddPart(partsByType, previewPart?.PartTypeUID == type.UniqueID ? previewPart : actorPart.Description, model);
        // Needs the complete dictionary, because a part's modifiers look up the other part of
        // their pair in it.
        PopulateDataFromParts(partsByType);
        PopulateDataFromModules(actor.CraftingModulesByType, previewModuleUpgrades ?? []);
        PopulateDataFromModel(model);
        _wear = actor.Profile?.Wear ?? _wear;
    }

    private void ConstructFromProfile_SubOptimal(QuorVehicleProfile? profile)
    {
        Catalog? catalog = DatabaseManager.TryGetInstance?.GetCatalog<Catalog>();
        // Without a loaded catalog neither model nor parts can be resolved. The failure is logged,
        // not thrown, and the object stays usable with levels of 0. The reason can name a missing
        // profile and a catalog problem together.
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
        if (profile.FindModelDescription() is not { } model)
        {
            Fail($"No model {profile.ModelDescUniqueID} in the catalog");
            return;
        }
        _craftingSettings = model.CraftingSettings;
        var partsByType = new Dictionary<int, PartDescription>();
        foreach (QuorVehicleTypedPartProfile part in profile.TypedPartProfiles)
            AddPart(partsByType, model.FindPartDescription(part.TypeUniqueID, part.CurrentPartUniqueID), model);
        PopulateDataFromParts(partsByType);
        foreach (QuorCraftingModuleProfile module in profile.ModuleProfiles)
        {
            // Profiles can name modules that the catalog lacks. They are skipped before the
            // lookup.
            if (!catalog.ContainsCraftingModuleType(module.ModuleTypeUniqueID))
                continue;
            // A module type has separate influences for each class of car. Without an entry for
            // this class, the module adds nothing.
            CraftingModuleTypeClassInfluences? influences = catalog
                .FindCraftingModuleType(module.ModuleTypeUniqueID)
                .OrderedClassInfluences.Find(entry => entry.Class == model.GameplayDescription.Class);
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
        // Comparing with true also rejects a null part, for which the whole chain gives null. A
        // later part of the same type replaces an earlier one.
        if (part?.PartCollection.PartType.HasDynamicInfluences(model.GameplayDescription.Class) is true)
            partsByType[part.PartTypeUID] = part;
    }

    private void PopulateDataFromParts(Dictionary<int, PartDescription> partsByType)
    {
        foreach (PartDescription part in partsByType.Values)
        {
            if (part.PartCollection.PartTypeInfluences is not { } influences)
                continue;
            List<RoadType>? roadTypes = part.PartCollection.PartType.DynamicInfluences?.InfluencedRoadTypes;
            foreach ((DynamicCharacteristic characteristic, LeveledInfluences levels) in influences.InfluencesByCharacteristicMap)
                InfluencesOf(characteristic).AddInfluence(CharacteristicInfluer.Part, levels.GetInfluence(part.Level), roadTypes);
            // A modifier names two types of part, and the current part can be either of them. The
            // branches only sort out which is the base and which the delta. If the car lacks the
            // other part, no correction is made.
            foreach (PartLevelDeltaModifier modifier in influences.PartLevelDeltaModifier ?? [])
            {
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
        if (
            basePart.Level == deltaPart.Level
            || basePart.PartCollection.PartTypeInfluences is not { } influences
            || !influences.InfluencesByCharacteristicMap.TryGetValue(modifier.Characteristic, out LeveledInfluences? levels)
        )
            return;
        // Both levels are read from the base part's table. If level 3 gives 0.3 and level 5 gives
        // 0.5, a base at 3 with a delta at 5 has a gap of 0.2, and a bonus of 0.5 adds 0.1. With
        // the levels swapped, the gap is -0.2 and a malus of 0.5 takes 0.1 away.
        float gap = levels.GetInfluence(deltaPart.Level) - levels.GetInfluence(basePart.Level);
        float correction = gap * (deltaPart.Level < basePart.Level ? modifier.Malus : modifier.Bonus);
        if (correction != 0f)
            InfluencesOf(modifier.Characteristic).AddModifier(correction, roadTypes);
    }

    private void PopulateDataFromModules(
        IReadOnlyDictionary<CraftingModuleType, ActorCraftingModule> modules,
        List<CraftingModuleUpgradeData> upgrades
    )
    {
        foreach ((CraftingModuleType type, ActorCraftingModule module) in modules)
        {
            // Types are compared by reference, so the upgrade must hold the same type object as
            // the key of the dictionary.
            if (upgrades.Find(upgrade => ReferenceEquals(upgrade.CatalogModuleType, type)) is { } upgrade)
                AddModuleInfluence(upgrade.CatalogModuleTypeClassInfluences, upgrade.ModuleLevelAfter);
            else
                AddModuleInfluence(module.ModuleTypeClassInfluences, module.CurrentLevel);
        }
        // Handles the upgrades whose module the car doesn't have yet. Those it has were counted in
        // the first loop and would otherwise be added twice.
        foreach (CraftingModuleUpgradeData upgrade in upgrades)
            if (upgrade.CatalogModuleType is { } type && !modules.ContainsKey(type))
                AddModuleInfluence(upgrade.CatalogModuleTypeClassInfluences, upgrade.ModuleLevelAfter);
    }

    private void PopulateDataFromModel(ModelDescription model)
    {
        if (!model.PremiumCharacteristics.HasInfluence())
            return;
        foreach (DynamicCharacteristic characteristic in Enum.GetValues<DynamicCharacteristic>())
        {
            float influence = model.PremiumCharacteristics.ComputeInfluence(characteristic);
            // Skipping 0 avoids creating an entry for a characteristic that the model doesn't
            // affect.
            if (influence != 0f)
                InfluencesOf(characteristic).AddInfluence(CharacteristicInfluer.Premium, influence, null);
        }
    }

    /// <param name="influences">Null if cars of this class don't have the module.</param>
    private void AddModuleInfluence(CraftingModuleTypeClassInfluences? influences, int moduleLevel)
    {
        if (influences is null)
            return;
        foreach ((DynamicCharacteristic characteristic, LeveledInfluences levels) in influences.InfluencesByCharacteristicMap)
            InfluencesOf(characteristic).AddInfluence(CharacteristicInfluer.Module, levels.GetInfluence(moduleLevel), null);
    }

    /// <summary>
    /// Creates the entry on first use. Call it only to add something; reading through it would
    /// leave empty entries behind.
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
