using QuorProfile;
using Zorvik.Common;

namespace Vehicle;

/// <summary>An upgrade module of a car, into which the owner has put points.</summary>
public sealed class ActorCraftingModule : IDeletable
{
    public ActorCraftingModule(CraftingModuleType moduleType, Actor actor, QuorCraftingModuleProfile moduleProfile)
    {
        ModuleType = moduleType;
        Actor = actor;
        Profile = moduleProfile;
        ModuleTypeClassInfluences = moduleType.OrderedClassInfluences.Find(influences =>
            influences.Class == actor.ModelDescription?.GameplayDescription.Class
        );
        RefreshLevel();
    }

    public CraftingModuleType? ModuleType { get; set; }
    public QuorCraftingModuleProfile? Profile { get; set; }
    public Actor? Actor { get; set; }

    /// <summary>Effects of the module's levels. Null if cars of this class don't have the module.</summary>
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

    /// <summary>Stores the points that the player has put into the module. Returns false if nothing has changed.</summary>
    public bool ApplyUpgradeData(CraftingModuleUpgradeData upgradeData)
    {
        if (!upgradeData.IsModified())
            return false;
        if (Profile is { } profile)
            profile.InvestedCraftingPoints = upgradeData.InvestedPointsAfter;
        RefreshLevel();
        return true;
    }

    public void Delete()
    {
        ModuleType = null;
        Profile = null;
        Actor = null;
        ModuleTypeClassInfluences = null;
    }
}
