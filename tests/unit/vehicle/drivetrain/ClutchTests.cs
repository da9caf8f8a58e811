/*
 * Checks on the DriveTrain bench how the clutch joins engine and wheels: its travel over time, the
 * ratio it passes on and the speeds on its two sides. Writing Position moves the clutch at once,
 * while TrySetState followed by UpdateState moves it gradually. The expected numbers rest on the
 * values in DriveTrain.Describe and must be worked out again if those change.
 */
using Zorvik.Vehicle;

namespace Zorvik.Tests.Vehicle;

public sealed class ClutchTests : EngineTest
{
    [Fact]
    public void AutomaticClutchMovesExponentiallyThenSnaps()
    {
        Clutch clutch = new DriveTrain().Clutch;
        clutch.Position = 0f;
        clutch.TrySetState(ClutchState.Disengaging);
        for (int step = 1; step <= 5; step++)
        {
            clutch.UpdateState(DriveTrain.TimeStep);
            Assert.Equal(1f - MathF.Exp(-step), clutch.Position, 0.0001f);
        }
        // The sixth step completes the 0.1 s disengaging time. The position must now be exactly 1,
        // where the exponential alone would give 0.9975.
        clutch.UpdateState(DriveTrain.TimeStep);
        Assert.Equal((1f, ClutchState.Disengaged), (clutch.Position, clutch.State));

        // A time of zero must finish the whole movement in one update.
        clutch.EngagingTime = 0f;
        clutch.TrySetState(ClutchState.Engaging);
        clutch.UpdateState(DriveTrain.TimeStep);
        Assert.Equal((0f, ClutchState.Engaged), (clutch.Position, clutch.State));
    }

    [Fact]
    public void TransmissionRatioStaysFixedWhileTheClutchEngages()
    {
        var train = new DriveTrain(GearBoxType.Manual);
        train.Drive(GearBoxRatio.Second, 20f);
        Assert.True(train.Clutch.IsManual && train.Clutch.IsEngaged);
        train.Clutch.Position = 0.5f;
        float ratio = train.Roller.AxleShaft!.Ratio;
        // Second gear gives 2 * 4 = 8, and the half-open clutch halves it to 4. Closing further to
        // 0.3 must not raise it to 5.6; the full 8 returns at position 0.
        train.Clutch.Position = 0.3f;
        Assert.Equal(ClutchState.Engaging, train.Clutch.State);
        Assert.Equal(4f, ratio);
        Assert.Equal(4f, train.Roller.AxleShaft.Ratio);
        train.Clutch.Position = 0f;
        Assert.Equal((ClutchState.Engaged, 8f), (train.Clutch.State, train.Roller.AxleShaft.Ratio));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ClutchEqualisesEngineAndWheelSpeedsOnlyInASlowCar(bool isMovingSlowly)
    {
        var train = new DriveTrain();
        train.GearBox.RatioId = GearBoxRatio.First;
        train.Clutch.Position = 1f;
        train.Engine.Velocity = 50f;
        train.Cart.IsMovingSlowly = isMovingSlowly;
        float input = train.Clutch.InputInertia;
        float output = train.Clutch.OutputInertia;
        train.Clutch.Position = 0f;
        // In a slow car momentum is shared between both sides, starting from a standing output.
        // First gear then divides the common speed by 3 * 4 = 12 for the roller.
        float common = isMovingSlowly ? 50f * input / (input + output) : 50f;
        Assert.Equal(common, train.Engine.Velocity, 0.001f);
        Assert.Equal(isMovingSlowly ? common / 12f : 0f, train.Roller.AngularVelocity, 0.001f);
    }

    [Fact]
    public void DisengagedClutchLetsEngineRevFreely()
    {
        var train = new DriveTrain(GearBoxType.Manual);
        train.Drive(GearBoxRatio.Second, 20f);
        train.Clutch.Position = 1f;
        train.Engine.PedalPosition = 1f;
        train.Step(12);
        // The clutch's own disc turns with the engine.
        Assert.Equal(320f + 2000f * 0.2f * 0.25f / 0.3f, train.Engine.Velocity, 1f);
        Assert.Equal(40f, train.Roller.AngularVelocity, 0.001f);
    }
}
