using QuorProfile;
using Zorvik.Common;

namespace Vehicle;

/// <summary>A side of a car that its owner has put points into.</summary>
public sealed class ActorCraftingModule : IDeletable
{
    public ActorCraftingModule(CraftingModuleType moduleType, Actor actor, QuorCraftingModuleProfile moduleProfile)
    {
        (ModuleType, Actor, Profile) = (moduleType, actor, moduleProfile);
        ModuleTypeClassInfluences =
            moduleType.OrderedClassInfluences.Find(influences => influences.Class == actor.ModelDescription?.GameplayDescription.Class);
        RefreshLevel();
    }

    public CraftingModuleType? ModuleType { get; set; }
    public QuorCraftingModuleProfile? Profile { get; set; }
    public Actor? Actor { get; set; }

    /// <summary>What the module's levels do; none where cars of this class don't have the module.</summary>
    public CraftingModuleTypeClassInfluences? ModuleTypeClassInfluences { get; set; }
    public int CurrentLevel { get; set; }

    public void RefreshLevel()
    {
        if (ModuleTypeClassInfluences is { } influences && Profile is { } profile)
        {
            CurrentLevel = CraftingHelper.ComputeCraftingModuleLevel(influences, profile.InvestedCraftingPoints);
            return;
        }
        Logger.LogError(nameof(ActorCraftingModule), "Refreshing level while either ModuleTypeClassInfluences or Profile is null !");
        CurrentLevel = 0;
    }

    /// <summary>Keeps what the player has chosen. False when he has left all as it was.</summary>
    public bool ApplyUpgradeData(CraftingModuleUpgradeData upgradeData)
    {
        if (!upgradeData.IsModified()) return false;
        if (Profile is { } profile) profile.InvestedCraftingPoints = upgradeData.InvestedPointsAfter;
        RefreshLevel();
        return true;
    }

    public void Delete() => (ModuleType, Profile, Actor, ModuleTypeClassInfluences) = (null, null, null, null);
}
