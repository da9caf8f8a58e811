/*
 * Checks the arithmetic of wear and the bar that displays it. The constructor installs two tiers
 * in WearHelper: below 50 a car loses condition twice as fast as above. This data is static, so
 * Dispose removes it again to keep it from reaching other tests.
 */
using Zorvik.UI;

namespace Zorvik.Tests.Vehicle;

/// <summary>The wear of cars in races, and the bar that shows it.</summary>
public sealed class WearTests : EngineTest
{
    public WearTests()
    {
        StaticConstructorAttribute.Initialize();
        var data = DataAsset.Create<WearData>();
        data.WearTiers.Add(
            new WearTier
            {
                LowerWearBound = 0,
                UpperWearBound = 50,
                WearDownRatio = 2f,
                WearUpRatio = 0.5f,
                TierColor = Color.Magenta,
            }
        );
        data.WearTiers.Add(
            new WearTier
            {
                LowerWearBound = 50,
                UpperWearBound = 100,
                WearDownRatio = 1f,
                WearUpRatio = 1f,
            }
        );
        WearHelper.SetWearData(data);
    }

    /// <summary>
    /// Damage is used up tier by tier. From 60, the first 10 of 20 damage lead down to 50 at ratio
    /// 1, and the other 10 cost 20 at ratio 2, so 30 are lost. The loss can't exceed what is left:
    /// 500 damage at 40 costs 40.
    /// </summary>
    [Theory]
    [InlineData(60, 20, 30f)]
    [InlineData(60, 0, 0f)]
    [InlineData(100, 10, 10f)]
    [InlineData(40, 500, 40f)]
    [InlineData(0, 5, 0f)]
    public void WornCarsLoseMoreConditionFromTheSameDamage(int wear, int damage, float lost) =>
        Assert.Equal(lost, WearHelper.ComputeLoss(wear, damage));

    [Fact]
    public void CarefulDrivingReducesWear()
    {
        var settings = new GameSettings.WearSettings { _noCollisionWearBonusPercent = 10, _stayedOnTrackWearBonusPercent = 10 };
        // The two bonuses are multiplied and not added: 100 * 0.9 * 0.9 = 81.
        Assert.Equal(
            81,
            WearHelper.ApplyBonuses(100, RaceModeWearModificator.NoCollisions | RaceModeWearModificator.StayedOnTrack, settings)
        );
        Assert.Equal(70, WearHelper.ApplyRepairRatio(40));
        // A value above 100 counts as nothing missing and not as a negative amount.
        Assert.Equal(0, WearHelper.ComputeMissingWearPercent(120));
        Assert.Equal(60, WearHelper.ComputeMissingWearPercent(40));
    }

    [Fact]
    public void WearBarMovesGraduallyToItsNewValue()
    {
        var bar = new SceneObject("Bar", typeof(UiRect)).AddComponent<WearBarLight>();
        for (int i = 0; i < 10; i++)
        {
            var piece = new SceneObject($"{i}", typeof(UiRect)).AddComponent<WearBriquette>();
            piece._lowerWearBound = i * 10;
            piece._upperWearBound = i * 10 + 10;
            bar._briquettes.Add(piece);
        }
        // Before Initialize a value is ignored, so the bar still shows 100.
        bar.SetValue(20);
        Assert.Equal(100, bar.CurrentWear);
        bar.Initialize(new QuorProfile.QuorVehicleProfile());
        bar.SetValue(45);
        Assert.Equal(45, bar.CurrentWear);
        // A piece covers 10 points and has a value from 0 to 1. For 45, four are full and one is
        // half full, which makes 4.5.
        Assert.Equal(4.5f, bar._briquettes.Sum(static piece => piece.Value));
        bar.SetValueAnimated(18);
        // The first animation is still running, so this second request is ignored and the bar ends
        // at 18.
        bar.SetValueAnimated(90);
        StepFrames(8);
        Assert.InRange(bar.CurrentWear, 40, 44);
        StepFrames(90);
        Assert.Equal(18, bar.CurrentWear);
        Assert.Equal(1.8f, bar._briquettes.Sum(static piece => piece.Value));
    }

    public override void Dispose()
    {
        WearHelper.SetWearData(null);
        base.Dispose();
    }
}
