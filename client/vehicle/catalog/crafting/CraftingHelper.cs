namespace Vehicle;

/// <summary>Calculations with crafting points and module levels.</summary>
public static class CraftingHelper
{
    /// <summary>Returns the highest level that the points pay for. The cost of level 0 isn't counted.</summary>
    public static int ComputeCraftingModuleLevel(CraftingModuleTypeClassInfluences classInfluences, int investedCP)
    {
        int level = 0;
        int needed = classInfluences.GetCPCost(1);
        while (needed <= investedCP && level < classInfluences.GetMaxLevel())
        {
            level++;
            needed += classInfluences.GetCPCost(level + 1);
        }
        return level;
    }

    /// <summary>Returns the cost of all levels up to this one in points, including level 0.</summary>
    public static int ComputeCraftingModuleLevelOverallCost(CraftingModuleTypeClassInfluences classInfluences, int moduleLevel)
    {
        int cost = 0;
        for (int level = 0; level <= moduleLevel; level++)
            cost += classInfluences.GetCPCost(level);
        return cost;
    }

    /// <summary>Returns the crafting points that come with the car's parts.</summary>
    public static int ComputeTotalCPCount(Actor actor) =>
        actor.PartsByType.Values.Sum(static part => part.Description?.IntrinsicCraftingPoints ?? 0);
}
