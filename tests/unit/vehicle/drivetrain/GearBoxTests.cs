/*
 * Checks ratios, the choice of gear and the course of a shift for automatic, semi-automatic and
 * manual gearboxes. An automatic one shifts by itself during DriveTrain.Step, while the others are
 * asked through TryShiftFromInputs, which reads the Paddles set as the cart's inputs. A shift then
 * needs further steps to open the clutch, change the gear and close the clutch again. Heavy
 * rollers are used where the speed has to stay nearly constant meanwhile.
 */
using Zorvik.Vehicle;

namespace Zorvik.Tests.Vehicle;

public sealed class GearBoxTests : EngineTest
{
    [Fact]
    public void GearRatioFollowsTuningAndNeutralDisconnectsTheWheels()
    {
        var train = new DriveTrain();
        GearBox gearBox = train.GearBox;
        gearBox.SetRatioRange(GearBoxRatio.First, 3f, 2f);
        gearBox.RatioLevel = 0.5f;
        gearBox.RatioId = GearBoxRatio.First;
        train.Clutch.Position = 0f;
        // Halfway between 3 and 2. The final ratio of 4 is not part of this value.
        Assert.Equal(2.5f, gearBox.Ratio);
        Assert.Equal(0.4f, gearBox.InvRatio);
        Assert.Equal(6.25f, gearBox.SquareRatio);
        Assert.Equal(0.9f, gearBox.GetEfficiency());

        gearBox.RatioId = GearBoxRatio.Neutral;
        // Neutral has a ratio of 0, yet its inverse is 0 as well and not infinite. Neither
        // direction passes on a speed, since both calls must return false.
        Assert.Equal((0f, 1f), (gearBox.InvRatio, gearBox.GetEfficiency()));
        Assert.False(gearBox.TryUpdateInputVelocity() || gearBox.TryUpdateOutputVelocity());
    }

    // At the red line, first gear reaches 41.7 m/s, second 62.5, third 83.3.
    [Theory]
    [InlineData(-50f, GearBoxRatio.Reverse)]
    [InlineData(0f, GearBoxRatio.Neutral)]
    [InlineData(41f, GearBoxRatio.First)]
    [InlineData(42f, GearBoxRatio.Second)]
    [InlineData(500f, GearBoxRatio.Fourth)]
    public void GearIsChosenFromVelocity(float velocity, GearBoxRatio gear) =>
        Assert.Equal(gear, new DriveTrain().GearBox.GetRatioIdFromVelocity(velocity));

    [Fact]
    public void AutomaticGearBoxShiftsUpAtRedLineExceptInDrift()
    {
        var train = new DriveTrain(load: 2000f);
        // At 84 m/s third gear needs 84 / 0.5 * 6 = 1008 rad/s, just over the red line, so only
        // the drift holds the shift back.
        train.Drive(GearBoxRatio.Third, 84f);
        train.Cart.DriftContext.TrySetState(ContextState.Activated);
        train.Engine.PedalPosition = 1f;
        train.Step();
        Assert.Equal(GearBoxState.Drive, train.GearBox.State);

        train.Cart.DriftContext.TrySetState(ContextState.Disabled);
        train.Step();
        Assert.Equal(GearBoxState.ShiftingUp, train.GearBox.State);
        Assert.Equal(GearBoxRatio.Fourth, train.GearBox.ShiftedRatioId);
        int steps = 0;
        // The bound of 100 ends the loop if no shift comes, and the range check below then fails.
        for (; train.GearBox.RatioId == GearBoxRatio.Third && steps < 100; steps++)
        {
            train.Step();
            // The throttle stays closed until the gear has changed, although the pedal is fully
            // down.
            Assert.Equal(0f, train.Engine.Position);
        }
        // The clutch takes a tenth of a second, and the gears take another.
        Assert.InRange(steps, 13, 15);
        // Eight steps last 0.13 s, enough for the clutch to close in 0.1 s and the throttle to
        // open again.
        train.Step(8);
        Assert.Equal(GearBoxRatio.Fourth, train.GearBox.RatioId);
        Assert.Equal(ClutchState.Engaged, train.Clutch.State);
        Assert.Equal(1f, train.Engine.Position);
    }

    /// <summary>
    /// In first gear, 33 m/s means 792 rad/s and 34 m/s means 816. The shift down therefore comes
    /// well below the red line, which leaves room before the next shift up.
    /// </summary>
    [Theory]
    [InlineData(34f, GearBoxRatio.Second)]
    [InlineData(33f, GearBoxRatio.First)]
    public void GearBoxShiftsDownOnceVelocityFitsLowerGear(float velocity, GearBoxRatio gear)
    {
        var train = new DriveTrain(load: 100000f);
        train.Drive(GearBoxRatio.Second, velocity);
        train.Engine.PedalPosition = 0.5f;
        train.Step(30);
        Assert.Equal(gear, train.GearBox.RatioId);
    }

    [Fact]
    public void StandingCarDrivesForwardByThrottleAndBackByBrake()
    {
        var train = new DriveTrain(load: 200f);
        train.Engine.PedalPosition = 1f;
        train.Step(90);
        Assert.Equal(GearBoxRatio.First, train.GearBox.RatioId);
        Assert.True(train.Cart.LongitudinalVelocity > 5f, $"{train.Cart.LongitudinalVelocity}");

        train = new DriveTrain(load: 200f);
        train.Brakes.PedalPosition = 1f;
        // Reversing takes 0.5 s, or 30 steps, of braking at a standstill. After 29 the gearbox
        // must still be in neutral.
        train.Step(29);
        Assert.Equal(GearBoxRatio.Neutral, train.GearBox.RatioId);
        train.Step(90);
        Assert.True(train.GearBox.IsAtReverseState && train.Cart.LongitudinalVelocity < -2f, $"{train.Cart.LongitudinalVelocity}");
        // In reverse the pedals swap roles: the brake pedal drives the engine, and the throttle
        // pedal brakes, as the last check shows.
        Assert.Equal((1f, 0f), (train.Engine.Position, train.Brakes.Position));

        train.Brakes.PedalPosition = 0f;
        train.Engine.PedalPosition = 1f;
        train.Step();
        Assert.Equal((0f, 1f), (train.Engine.Position, train.Brakes.Position));
    }

    [Fact]
    public void BrakeDoesNotReverseWithoutAutoReverse()
    {
        var train = new DriveTrain();
        // A lowest gear of neutral leaves reverse out of range, which turns automatic reversing
        // off. The 2 s of braking below are four times the reversing time.
        train.GearBox.MinRatioId = GearBoxRatio.Neutral;
        train.Brakes.PedalPosition = 1f;
        train.Step(120);
        Assert.False(train.GearBox.IsAutoReverseEnabled);
        Assert.Equal(GearBoxRatio.Neutral, train.GearBox.RatioId);
        Assert.Equal(0f, train.Cart.LongitudinalVelocity);
    }

    [Fact]
    public void ShiftPaddlesChangeOneGearAtATime()
    {
        var train = new DriveTrain(GearBoxType.SemiAutomatic, load: 2000f);
        var inputs = new Paddles { Type = GearBoxType.SemiAutomatic };
        train.Cart.Inputs = inputs;
        train.Drive(GearBoxRatio.Second, 30f);
        // Both paddles together cancel out, and no shift starts.
        inputs.IsDown = true;
        inputs.IsUp = true;
        Assert.False(train.GearBox.TryShiftFromInputs());
        inputs.IsDown = false;
        Assert.True(train.GearBox.TryShiftFromInputs());
        train.Step();
        // The paddle is still held, but a running shift refuses another request. One pull thus
        // moves one gear.
        Assert.False(train.GearBox.TryShiftFromInputs());
        train.Step(30);
        Assert.Equal(GearBoxRatio.Third, train.GearBox.RatioId);
        Assert.Equal(ClutchState.Engaged, train.Clutch.State);
    }

    [Fact]
    public void ManualShiftWaitsForClutchPedal()
    {
        var train = new DriveTrain(GearBoxType.Manual);
        var inputs = new Paddles { Type = GearBoxType.Manual, Gear = GearBoxRatio.Third };
        train.Cart.Inputs = inputs;
        train.Drive(GearBoxRatio.Second, 30f);
        Assert.True(train.GearBox.TryShiftFromInputs());
        // With the clutch closed, the request neither succeeds nor lapses: the gearbox cracks and
        // keeps the old gear.
        train.Step(10);
        Assert.True(train.GearBox.IsCracking && train.GearBox.IsShiftingLocked);
        Assert.Equal(GearBoxRatio.Second, train.GearBox.RatioId);
        // The clutch need not be fully open, and at 0.8 the waiting shift completes in a single
        // step.
        train.Clutch.Position = 0.8f;
        train.Step();
        Assert.Equal(GearBoxRatio.Third, train.GearBox.RatioId);
        Assert.Equal(GearBoxState.Drive, train.GearBox.State);
        Assert.False(train.GearBox.IsShiftingLocked);
    }

    /// <summary>
    /// Inputs that control nothing but the gearbox. The fields keep their values until a test
    /// changes them, like a paddle or lever that is held.
    /// </summary>
    private sealed class Paddles : IInputs
    {
        public GearBoxType Type;
        public GearBoxRatio Gear;
        public bool IsDown;
        public bool IsUp;

        public bool IsEngineControlEnabled() => false;

        public float GetEnginePedalPosition() => 0f;

        public bool IsEngineAutomaticallyControlled() => false;

        public bool IsBrakingControlEnabled() => false;

        public float GetBrakingControlPedalPosition() => 0f;

        public float GetHandBrakePosition() => 0f;

        public float GetSteeringControlPosition() => 0f;

        public bool IsGearBoxControlEnabled() => true;

        public GearBoxType GetGearBoxType() => Type;

        public bool ShiftDown() => IsDown;

        public bool ShiftUp() => IsUp;

        /// <summary>
        /// The semi-automatic test leaves this at the enum's zero value, Reverse, and still reaches
        /// third, so that type goes by the paddles.
        /// </summary>
        public GearBoxRatio ShiftTo() => Gear;

        public float GetClutchPosition() => 0f;
    }
}
