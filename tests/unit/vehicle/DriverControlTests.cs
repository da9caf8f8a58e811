/*
 * Checks how the player's controls and those of the AI are combined into the pedals and steering
 * of a vehicle. Each test sets the wishes of a fake driver and a fake AI, lets the simulation run
 * where needed, and reads the resulting positions. The pedal cases describe their circumstances in
 * a short text, from which the vehicle is set up and the expected side effects are chosen. The
 * remaining tests cover the steering aid, rounding, reversal and a vehicle that nobody drives.
 */
using Zorvik.Vehicle;

namespace Zorvik.Tests.Vehicle;

public sealed class DriverControlTests : EngineTest
{
    /// <summary>
    /// The test framework creates a new instance for each case, so changes to the driver and the AI
    /// don't reach the next case.
    /// </summary>
    private readonly Driver _driver = new();
    private readonly FakeAi _ai = new();

    /// <summary>
    /// An aid moves a pedal from the player's position towards the AI's by its strength. Brake 0.2
    /// with the AI at 1 and strength 0.5 gives 0.2 + 0.5 * 0.8 = 0.6; throttle 0.8 with the AI at
    /// 0.4 gives 0.6. A move that would release the brake or add throttle is dropped, so brake 0.8
    /// stays although the AI asks for 0.
    /// </summary>
    [Theory]
    // The pedals of the player and of the AI, the situation with the strengths of the aids, and the resulting pedals.
    [InlineData(0.8f, 0.2f, 0f, 1f, "braking 0.5", 0.8f, 0.6f)]
    [InlineData(0.8f, 0.8f, 0f, 0f, "braking 0.5", 0.8f, 0.8f)]
    [InlineData(0.8f, 0f, 0.4f, 0f, "velocity 0.5", 0.6f, 0f)]
    [InlineData(0.4f, 0f, 1f, 0f, "velocity 1", 0.4f, 0f)]
    [InlineData(0.8f, 0f, 1f, 0.5f, "braking 1, velocity 0.1", 0f, 0.5f)]
    [InlineData(0.8f, 0f, 0f, 1f, "", 0.8f, 0f)]
    [InlineData(0.8f, 0f, 0f, 1f, "braking 1, disabled", 0.8f, 0f)]
    [InlineData(0.8f, 0f, 0f, 1f, "braking 1, silent", 0.8f, 0f)]
    [InlineData(0.8f, 0f, 0f, 1f, "braking 1, lost", 0.8f, 0f)]
    [InlineData(0.8f, 0f, 0f, 1f, "braking 1, lost, standing", 0.8f, 1f)]
    [InlineData(0.8f, 0f, 0.3f, 0.4f, "automatic", 0.3f, 0.4f)]
    [InlineData(0.8f, 0f, 0.3f, 0.4f, "finished", 0.3f, 0.4f)]
    [InlineData(0.8f, 0f, 0.3f, 0f, "locked", 0.8f, 1f)]
    [InlineData(0.8f, 0f, 0.3f, 0f, "locked, engine left to the AI", 0.3f, 1f)]
    [InlineData(0.8f, 0.1f, 0f, 0f, "braking forced", 0f, 0.1f)]
    public void DrivingAidsOnlyAddBrakeAndReduceThrottle(
        float throttle,
        float brake,
        float aiThrottle,
        float aiBrake,
        string situation,
        float expectedThrottle,
        float expectedBrake
    )
    {
        Cart cart = MakeCart(situation);
        _driver.Throttle = throttle;
        _driver.Brake = brake;
        _ai.EnginePedalPosition = aiThrottle;
        _ai.BrakingControlPedalPosition = aiBrake;
        _ai.IsSilent = situation.Contains("silent");
        // Speed matters for a lost car: while it moves, the braking aid leaves the brake at 0, but
        // when it stands, the brake goes to 1.
        if (!situation.Contains("standing"))
            cart.Velocity = new Vector3(0f, 0f, 20f);
        if (situation.Contains("locked"))
            cart.TryLockMotion(true);
        StepFrames(1);
        Assert.Equal((expectedThrottle, expectedBrake), (cart.Engine.PedalPosition, cart.BrakingControl.PedalPosition), Closely);
        Assert.Equal(situation.Contains("forced") ? 1f : 0f, cart.BrakingControl.HandBrakePositionCommand);
        if (!situation.Contains("disabled"))
        {
            Assert.Equal(situation.Contains("finished") ? 0f : 1f, _ai.LastRequest.Preservation);
            Assert.Equal(situation.Contains("automatic"), _ai.LastRequest.HasRandomDeviation);
        }
    }

    [Fact]
    public void SteeringAidTurnsTheWheelSlowlyAndReducesThrottle()
    {
        Cart cart = MakeCart("");
        // The value 2 is above the range on purpose; it is read back as 1 below.
        cart.AutoSteeringControlCoefficient = 2f;
        cart.AutoSteeringControlMaxPenaltyCoefficient = 0.5f;
        _ai.SteeringControlPosition = 1f;
        _driver.Throttle = 1f;
        StepFrames(1);
        Assert.True(cart.HasAutoControlEnabled && cart.AutoSteeringControlCoefficient == 1f);
        // The AI wants the wheel at 1 at once, but the aid turns it by 0.6 per second, which is
        // 0.01 in one step. The throttle loses the whole penalty of 0.5 in that same step.
        Assert.Equal(0.6f / 60f, cart.SteeringControl.PositionCommand, 0.001f);
        Assert.Equal(0.5f, cart.Engine.PedalPosition, 0.001f);
        cart.AutoSteeringControlCoefficient = 0f;
        Assert.False(cart.HasAutoControlEnabled);
    }

    /// <summary>
    /// Positions from -1 to 1 are stored as 0 to 4095, and larger ones are limited first. The
    /// middle has no exact value: 0 maps to 2047.5, is cut to 2047, and comes back as 2047 / 4095 *
    /// 2 - 1 = -0.00024.
    /// </summary>
    [Theory]
    [InlineData(1f, 4095, 1f)]
    [InlineData(2f, 4095, 1f)]
    [InlineData(0f, 2047, -0.00024f)]
    [InlineData(-1f, 0, -1f)]
    public void SteeringPositionIsRoundedToReplayPrecision(float position, int stored, float command)
    {
        Cart cart = Cart.Make();
        cart.SetSteeringControlPosition(position);
        Assert.Equal(stored, cart.ConvertedSteeringControlPosition);
        Assert.Equal(command, cart.SteeringControl.PositionCommand, 0.00001f);
    }

    [Fact]
    public void SteeringIsReversedOnlyForCarsThatAllowIt()
    {
        Cart cart = MakeCart("");
        _driver.Steering = 0.5f;
        cart.IsSteeringControlReversed = true;
        StepFrames(1);
        Assert.Equal(0.5f, cart.SteeringControl.PositionCommand, 0.001f);
        cart.IsSteeringControlReversible = true;
        // The reversal is requested again once the car allows it, so the result doesn't depend on
        // what became of the first request.
        cart.IsSteeringControlReversed = true;
        StepFrames(1);
        Assert.Equal(-0.5f, cart.SteeringControl.PositionCommand, 0.001f);
    }

    // The vehicle has no driver, no AI and no racing line. Its pedals and its steering stay as they are.
    [Fact]
    public void VehicleWithoutDriverKeepsItsPedalAndSteeringPositions()
    {
        Cart cart = Cart.Make();
        cart.AutoBrakingCoefficient = 1f;
        cart.Engine.PedalPosition = 0.7f;
        cart.SetSteeringControlPosition(0.3f);
        StepFrames(5);
        Assert.Equal((0.7f, 0.3f), (cart.Engine.PedalPosition, cart.SteeringControl.PositionCommand), Closely);
    }

    /// <summary>
    /// The tolerance is wider than one step of the stored steering position, 2 / 4095 or about
    /// 0.0005, so a rounded 0.3 still matches.
    /// </summary>
    private static bool Closely((float, float) a, (float, float) b) =>
        MathF.Abs(a.Item1 - b.Item1) < 0.001f && MathF.Abs(a.Item2 - b.Item2) < 0.001f;

    /// <summary>
    /// Builds a vehicle from keywords in the text. They are searched independently, so one text can
    /// combine several, and an empty text gives a vehicle without pedal aids.
    /// </summary>
    private Cart MakeCart(string situation)
    {
        Cart cart = Cart.Make();
        // Pressing the pedal fully takes less than one step.
        cart.Engine._pedalPressingTimeCurve = AnimationCurve.Constant(0.001f);
        cart.Inputs = _driver;
        cart.AiBehaviour = _ai;
        cart.IsAiBehaviourDisabled = situation.Contains("disabled");
        cart.IsAutomatic = situation.Contains("automatic");
        cart.IsBrakingControlForced = situation.Contains("forced");
        _driver.IsEngineLeftToTheAi = situation.Contains("left to the AI");
        cart.Analyzer.RacingLineAnalyzer = new FakeRacingLine(cart)
        {
            IsLost = situation.Contains("lost"),
            IsDone = situation.Contains("finished"),
        };
        cart.AutoBrakingCoefficient = Read("braking ");
        cart.AutoVelocityCoefficient = Read("velocity ");
        return cart;

        float Read(string aid)
        {
            int start = situation.IndexOf(aid, StringComparison.Ordinal);
            if (start < 0)
                return 0f;
            // Takes the text between the aid's name and the next comma: "braking 1, velocity 0.1"
            // gives 1 for braking and 0.1 for velocity. In "braking forced" the rest is no number,
            // so the strength is 0.
            string strength = situation[(start + aid.Length)..].Split(',')[0];
            return float.TryParse(strength, out float value) ? value : 0f;
        }
    }
}
