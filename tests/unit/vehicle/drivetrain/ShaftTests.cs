/*
 * Checks how shafts carry speed and inertia between engine, clutch, gearbox, differential and
 * rollers. The first test joins two anchors by hand, and the others use the DriveTrain bench.
 * UpdateInputVelocityRec collects speeds from the rollers toward the engine, and
 * UpdateOutputVelocityRec sends the result back, so they are called in that order.
 */
using Zorvik.Vehicle;

namespace Zorvik.Tests.Vehicle;

public sealed class ShaftTests : EngineTest
{
    [Fact]
    public void ShaftJoinsItsEndVelocitiesWithoutLosingMomentum()
    {
        Cart cart = Cart.Make(hasBody: false, isReady: false);
        var shaft = new Shaft(cart.Engine);
        var lower = new ShaftAnchor(cart.Clutch) { Shaft = shaft };
        lower.SetVelocity(10f, false);
        shaft._UpdateData();
        // Without inertia at either end the weighted mean has no weight, and the result must be 0.
        Assert.Equal(0f, shaft.Velocity);

        shaft.InputShaftAnchor.Inertia = 1f;
        lower.Inertia = 3f;
        shaft._UpdateData();
        // The mean is weighted by inertia: (1 * 0 + 3 * 10) / 4 = 7.5.
        Assert.Equal(7.5f, shaft.Velocity);
        // A controlled output end imposes its own speed of 10, whatever the inertias are.
        lower.IsOutputVelocityControlled = true;
        Assert.Equal(10f, shaft.Velocity);
        shaft.AddVelocityOffset(2f);
        shaft.UpdateOutputVelocity();
        // The output update starts from the input end, which stands at 0, adds the offset of 2 and
        // ends the output's control.
        Assert.Equal((2f, false), (shaft.Velocity, shaft.IsOutputVelocityControlled));

        lower.Shaft = null;
        Assert.Equal(cart.Clutch, shaft.OutputMechanism);
        Assert.Null(lower.OtherMechanism);
    }

    [Fact]
    public void InertiaIsTransmittedThroughClutchAndGears()
    {
        var train = new DriveTrain(load: 50f);
        ShaftAnchor load = train.Engine.OtherDriveShaftAnchor!;
        train.Drive(GearBoxRatio.Second, 20f);
        Assert.Equal(8f, train.Roller.AxleShaft!.Ratio);
        // Seen from the engine, the roller's 50 is divided by the squared ratio: 50 / 64 = 0.781.
        // The remaining 0.113 belongs to the clutch and gears.
        Assert.Equal(0.8939f, load.Inertia, 0.0001f);
        // In the other direction inertia is multiplied: 50 + 64 * (0.25 + 0.1127) = 73.21.
        Assert.Equal(73.21f, train.Roller.AxleShaft.Inertia, 0.001f);

        train.Clutch.Position = 1f;
        Assert.Equal(0f, train.Roller.AxleShaft.Ratio);
        // With the clutch open, the engine is left with the clutch's input disc of 0.05.
        Assert.Equal(0.05f, load.Inertia, 0.0001f);
    }

    /// <summary>
    /// Second gear gives 300 * 8 * 0.9 / 73.21 = 29.5 rad/s². Sixty steps last one second, so that
    /// is also the gain in speed over the initial 40.
    /// </summary>
    [Theory]
    [InlineData(GearBoxRatio.Second, 29.5f)]
    [InlineData(GearBoxRatio.Third, 25.6f)]
    public void EngineAcceleratesWheelsThroughGearRatio(GearBoxRatio gear, float acceleration)
    {
        var train = new DriveTrain(GearBoxType.SemiAutomatic, load: 50f);
        train.Drive(gear, 20f);
        train.Engine.PedalPosition = 1f;
        train.Step(60);
        Assert.Equal(40f + acceleration, train.Roller.AngularVelocity, 0.5f);
        Assert.Equal(train.Roller.AngularVelocity * train.GearBox.InputOutputRatio, train.Engine.Velocity, 0.01f);
    }

    [Fact]
    public void DifferentialAveragesAxleVelocities()
    {
        var train = new DriveTrain(hasDifferential: true);
        train.Drive(GearBoxRatio.First, 5f);
        // Drive leaves the first roller held. With neither held, the mean of 12 still reaches the
        // differential but does not control the engine.
        train.Roller.IsHeld = false;
        train.Roller.Turn(10f);
        train.SecondRoller!.Turn(14f);
        train.Engine.UpdateInputVelocityRec();
        Assert.Equal(12f, train.Differential!.InputShaft!.OutputVelocity);
        Assert.False(train.Engine.IsOutputVelocityControlled);
        // One held roller is enough to control the engine.
        train.SecondRoller.IsHeld = true;
        train.SecondRoller.Turn(14f);
        train.Engine.UpdateInputVelocityRec();
        Assert.True(train.Engine.IsOutputVelocityControlled);
        train.Engine.UpdateOutputVelocityRec();
        Assert.Equal((12f, 12f), (train.Roller.AngularVelocity, train.SecondRoller.AngularVelocity));
        Assert.Equal(Roller.DiscRadius, train.Engine.GetHubRadiusRec());

        float engineSide = train.Differential.OtherInputShaftAnchor.Inertia;
        float firstSide = train.Differential.FirstOutputShaftAnchor.Inertia;
        // An output's anchor carries the engine side plus the opposite roller, not its own.
        // Raising the first roller to 70 therefore changes the second anchor and leaves the first
        // as it was.
        Assert.Equal(engineSide + 50f, firstSide, 0.001f);
        train.Roller.RotorInertia = 70f;
        Assert.Equal(120f, train.Differential.InputShaft.OutputInertia, 0.001f);
        Assert.Equal(engineSide + 70f, train.Differential.SecondOutputShaftAnchor.Inertia, 0.001f);
        Assert.Equal(firstSide, train.Differential.FirstOutputShaftAnchor.Inertia, 0.001f);
    }

    [Fact]
    public void DriveTrainStepAllocatesNothing()
    {
        var train = new DriveTrain(hasDifferential: true);
        train.Drive(GearBoxRatio.First, 5f);
        train.Engine.PedalPosition = 1f;
        // These steps come before the measurement, so that allocations made once at the start are
        // not counted.
        train.Step(30);
        Assert.Equal(0, Allocations.Of(() => train.Step(600)));
        // Shows that the run included at least one shift up.
        Assert.True(train.GearBox.RatioId > GearBoxRatio.First);
    }
}
