/*
 * Checks how crafting points turn into module levels and costs, and how characteristic levels turn
 * into dynamic settings. The first two tests share one cost table for class A, whose entries are
 * the price of each single level, so the thresholds are its running sums 0, 10, 30 and 60.
 */
using QuorProfile;
using Vehicle;

namespace Zorvik.Tests.Vehicle;

public sealed class CraftingTests : GameTest
{
    private readonly CraftingModuleTypeClassInfluences _classA = new() { _craftingPointCosts = [0, 10, 20, 30] };

    /// <summary>Level 1 costs 10 points, level 2 another 20, level 3 another 30.</summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(10, 1)]
    [InlineData(29, 1)]
    [InlineData(30, 2)]
    [InlineData(60, 3)]
    [InlineData(1000, 3)]
    public void CraftingPointsDetermineModuleLevel(int points, int level)
    {
        Assert.Equal(level, CraftingHelper.ComputeCraftingModuleLevel(_classA, points));
        // A table with a single entry has only level 0, however many points are invested.
        Assert.Equal(0, CraftingHelper.ComputeCraftingModuleLevel(new() { _craftingPointCosts = [5] }, points));
    }

    [Fact]
    public void ModuleUpgradeComputesLevelCosts()
    {
        var module = new CraftingModuleType { _orderedClassInfluences = [_classA] };
        var car = new Description { _gameplayDescription = new() { SubClass = SubClass.A2 } };
        var model = new ModelDescription { VehicleDescription = car };
        // 35 points lie between the thresholds 30 and 60, so the module starts at level 2 with 5
        // points left over. Investing 60 reaches level 3.
        var upgrade = new CraftingModuleUpgradeData(module, model, new QuorCraftingModuleProfile(1, 35)) { InvestedPointsAfter = 60 };
        Assert.Equal(2, upgrade.ModuleLevelBefore);
        Assert.Equal(3, upgrade.ModuleMaxLevel);
        Assert.True(upgrade.IsModified());
        Assert.Equal(0, upgrade.ComputeModuleLevelFloorCP(0));
        Assert.Equal(30, upgrade.ComputeModuleLevelFloorCP(2));
        Assert.Equal(60, upgrade.ComputeModuleLevelCeilCP(2));
        // A level beyond the maximum is limited to the last one, so 7 costs as much as level 3.
        Assert.Equal(30, upgrade.ComputeModuleLevelCost(7));

        // The module has influences for class A only. For a car of class D there are no levels,
        // but the 35 invested points are kept.
        car.GameplayDescription.SubClass = SubClass.D1;
        upgrade = new CraftingModuleUpgradeData(module, model, new QuorCraftingModuleProfile(1, 35));
        Assert.Equal(0, upgrade.ModuleLevelBefore);
        Assert.Equal(0, upgrade.ModuleMaxLevel);
        Assert.Equal(35, upgrade.InvestedPointsAfter);
        Assert.False(upgrade.IsModified());
    }

    [Fact]
    public void CharacteristicLevelsSetDynamicSettings()
    {
        var settings = new CharacteristicSettings();
        // Gives each characteristic a known level first, so that the combined results below can be
        // calculated.
        foreach (DynamicCharacteristic characteristic in Enum.GetValues<DynamicCharacteristic>())
            settings.CharacteristicsLevels[characteristic] = 0.5f;
        settings.CharacteristicsLevels[DynamicCharacteristic.FrictionLateral] = 0.8f;
        settings.CharacteristicsLevels[DynamicCharacteristic.FrictionLateralDegradation] = 0.25f;
        settings.CharacteristicsLevels[DynamicCharacteristic.RPMMax] = 1.4f;
        settings.FillDynamicSettingsWithLevels();
        // The degradation reduces the friction: 0.8 * (1 - 0.25) = 0.6.
        Assert.Equal(0.6f, settings.DynamicSettings.LateralFrictionLevel, 1e-6f);
        // The level 1.4 is limited to 1.
        Assert.Equal(1f, settings.DynamicSettings.EngineRpmLevel);
        Assert.Equal(0.25f, settings.DynamicSettings.AeroLoadLevel);
        Assert.Equal(0.5f, settings.DynamicSettings.GearBoxRatioLevel);
        Assert.Equal(0f, settings.DynamicSettings.InertiaTensorSizeLevel);
    }
}
