using QuorProfile;
using Zorvik.Common;

namespace Vehicle;

/// <summary>A module of a car while the player chooses how many points to put into it.</summary>
public class CraftingModuleUpgradeData : IDeletable
{
    /// <param name="moduleProfile">Null for a module without any points.</param>
    public CraftingModuleUpgradeData(
        CraftingModuleType moduleType,
        ModelDescription vehicleModelDescription,
        QuorCraftingModuleProfile? moduleProfile
    )
    {
        CatalogModuleType = moduleType;
        CatalogVehicleModelDescription = vehicleModelDescription;
        Class vehicleClass = vehicleModelDescription.GameplayDescription.Class;
        CatalogModuleTypeClassInfluences = moduleType.OrderedClassInfluences.Find(entry => entry.Class == vehicleClass);
        InvestedPointsBefore = InvestedPointsAfter = moduleProfile?.InvestedCraftingPoints ?? 0;
        ModuleMaxLevel = GetModuleMaxLevel();
        ModuleLevelBefore = ModuleLevelAfter = Math.Min(ModuleMaxLevel, GetModuleLevelFromCP(InvestedPointsBefore));
    }

    public CraftingModuleType? CatalogModuleType { get; set; }
    public ModelDescription? CatalogVehicleModelDescription { get; set; }

    /// <summary>Cost and effects of the module's levels. Null if cars of this class don't have the module.</summary>
    public CraftingModuleTypeClassInfluences? CatalogModuleTypeClassInfluences { get; set; }
    public int InvestedPointsBefore { get; set; }
    public int InvestedPointsAfter { get; set; }
    public int ModuleMaxLevel { get; set; }
    public int ModuleLevelBefore { get; set; }
    public int ModuleLevelAfter { get; set; }

    public int GetModuleMaxLevel() => CatalogModuleTypeClassInfluences?.GetMaxLevel() ?? 0;

    public int GetModuleLevelFromCP(int points) =>
        CatalogModuleTypeClassInfluences is { } levels ? CraftingHelper.ComputeCraftingModuleLevel(levels, points) : 0;

    // The Compute methods require that cars of this class have the module.

    public int ComputeModuleLevelFloorCP(int level) =>
        CraftingHelper.ComputeCraftingModuleLevelOverallCost(CatalogModuleTypeClassInfluences!, level);

    public int ComputeModuleLevelCeilCP(int level) => ComputeModuleLevelFloorCP(level) + ComputeModuleLevelCost(level + 1);

    public int ComputeModuleLevelCost(int level) => CatalogModuleTypeClassInfluences!.GetCPCost(level);

    public bool IsModified() => InvestedPointsBefore != InvestedPointsAfter;

    public virtual void Delete()
    {
        CatalogVehicleModelDescription = null;
        CatalogModuleTypeClassInfluences = null;
        CatalogModuleType = null;
    }
}
