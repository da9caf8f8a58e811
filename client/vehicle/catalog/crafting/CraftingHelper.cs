
namespace Vehicle;

/// <summary>Turns points into the levels of modules, and levels into what they cost.</summary>
public static class CraftingHelper
{
    /// <summary>The highest level that the points pay for, from level 1 on.</summary>
    public static int ComputeCraftingModuleLevel(CraftingModuleTypeClassInfluences classInfluences, int investedCP)
    {
        int level = 0;
        for (int needed = classInfluences.GetCPCost(1); needed <= investedCP && level < classInfluences.GetMaxLevel();)
            needed += classInfluences.GetCPCost(++level + 1);
        return level;
    }

    /// <summary>Level 0 counts too.</summary>
    public static int ComputeCraftingModuleLevelOverallCost(CraftingModuleTypeClassInfluences classInfluences, int moduleLevel)
    {
        int cost = 0;
        for (int level = 0; level <= moduleLevel; level++) cost += classInfluences.GetCPCost(level);
        return cost;
    }

    /// <summary>The points that the car's parts bring by themselves, also those that are only tried on.</summary>
    public static int ComputeTotalCPCount(Actor actor) =>
        actor.PartsByType.Values.Sum(static part => part.Description?.IntrinsicCraftingPoints ?? 0);
}
