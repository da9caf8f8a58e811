/*
 * Checks that AI drivers get past standing and slow cars without contact, return to the racing
 * line and recover when stuck, and tests the measurements behind this. The driving tests place
 * cars on the shared field, call Begin and step the simulation, checking for contact after every
 * step. The car to be passed is added first, so Skip(1) selects the rivals. The last tests feed
 * the avoidance data directly and compare its distances, contact times and predicted positions
 * with values worked out by hand.
 */
using Zorvik.Ai;
using Zorvik.Kivo.Race.AI;
using Zorvik.Tests.Tracks;
using Zorvik.Tests.Vehicle;
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Ai;

/// <summary>AI drivers among other cars, on an oval with two long straights.</summary>
public sealed class AvoidanceTests : GameTest
{
    private const float Straight = 900f;
    private const float Radius = 90f;

    private readonly RacingLine _line = Lines.Oval(Straight, Radius, width: 14f);
    private readonly DriversField _field;

    public AvoidanceTests()
    {
        // One braking point for each bend: half a straight after the start of the lap, and again
        // half a lap later.
        for (int bend = 0; bend < 2; bend++)
            _line.Item((int)((Straight / 2f + bend * _line.Length / 2f) / Lines.Spacing)).IsBrakingPoint = true;
        _field = new DriversField(_line);
    }

    public override void Dispose()
    {
        _field.End();
        base.Dispose();
    }

    /// <summary>
    /// Advances the field at 60 steps per second and checks after every step, so that a brief
    /// contact isn't missed. The list of cars includes the car itself, so AreTouching has to be
    /// false for a car compared with itself.
    /// </summary>
    private void StepWithoutTouching(CarDynamics car, float seconds)
    {
        for (int i = 0; i < seconds * 60f; i++)
        {
            _field.Step();
            Assert.DoesNotContain(_field.Cars, other => DriversField.AreTouching(car, other));
        }
    }

    [Fact]
    public void RivalsPassStandingCarInEachLap()
    {
        CarDynamics standing = _field.Add(350f);
        // The rivals start 30 m apart, on alternating sides of the racing line.
        for (int i = 0; i < 3; i++)
            _field.Add(-30f * i, i % 2 == 0 ? 2f : -2f);
        _field.Begin();
        standing.TryLockMotion(true);
        StepWithoutTouching(standing, 75f);
        // The standing car is at 350 m, so a rival 400 m into its second lap has passed it twice.
        Assert.All(_field.Cars.Skip(1), car => Assert.True(car.RacingLineAnalyzer!.MainDistance > _line.Length + 400f));
    }

    // Position of the player's car: metres along the lap, metres to the right of the racing line, and heading in degrees.
    [Theory]
    [InlineData(400f, 0f, 0f)]
    [InlineData(400f, 2f, 0f)]
    [InlineData(400f, -5f, 0f)]
    [InlineData(400f, 0f, 90f)]
    [InlineData(400f, 1f, 180f)]
    [InlineData(580f, 0f, 0f)]
    [InlineData(580f, 3f, 40f)]
    [InlineData(700f, -1f, 90f)]
    [InlineData(740f, 0f, 0f)]
    public void RivalsPassStandingPlayerWithoutContact(float way, float aside, float turnedInDeg)
    {
        CarDynamics standing = _field.Add(way, aside, isHero: true);
        // The first rival starts 450 m behind the player, the others 20 m apart, so they arrive at
        // speed. For a player at 400 m they start at -50, -70 and -90 m.
        for (int i = 0; i < 3; i++)
            _field.Add(way - 450f - 20f * i, i % 2 == 0 ? 1.5f : -1.5f);
        standing.IsAutomatic = false;
        standing.Inputs = new Driver { HandBrake = 1f };
        _field.Begin();
        _field.Step();
        // Turns the car on the spot: the position stays, and the angle is added to the heading
        // that the car has on the road.
        standing.SetMotion(
            standing.Position,
            standing.Rotation * Quaternion.Euler(0f, turnedInDeg, 0f),
            false,
            false,
            Vector3.Zero,
            true,
            0f,
            0,
            -1
        );
        StepWithoutTouching(standing, 24f);
        Assert.All(_field.Cars.Skip(1), car =>
            Assert.True(car.RacingLineAnalyzer!.MainDistance > standing.RacingLineAnalyzer!.MainDistance + 10f)
        );
    }

    // The player drives only about 110 km/h. Rivals keep extra distance when they pass, because a slow car may swerve.
    [Theory]
    [InlineData(0f)]
    [InlineData(-2f)]
    public void RivalsKeepExtraDistanceToSlowPlayer(float aside)
    {
        const float limping = 30f;
        // Least sideways offset in metres while a rival is alongside.
        const float leastRoom = 1.6f;
        CarDynamics slow = _field.Add(60f, aside, isHero: true);
        for (int i = 0; i < 3; i++)
            _field.Add(-140f - 14f * i, i % 2 == 0 ? 1f : -1f);
        _field.Begin();
        // All cars start at the player's speed, so the player is slow from the first step and
        // needs no time to accelerate.
        foreach (CarDynamics car in _field.Cars)
            car.Velocity = car.ForwardVector * limping;
        var driver = new Driver();
        slow.IsAutomatic = false;
        slow.Inputs = driver;
        for (int i = 0; i < 16f * 60f; i++)
        {
            driver.Throttle = slow.LongitudinalVelocity < limping ? 0.5f : 0f;
            _field.Step();
            // An offset of 0 along the car means that the other car is alongside, and only then
            // does the sideways offset count: 1.7 m passes, 1.5 m fails.
            foreach (OpponentRaceData other in slow.Analyzer.OpponentRaceDataArray)
                Assert.True(other.LocalOffset.Z != 0f || MathF.Abs(other.LocalOffset.X) > leastRoom);
        }
        Assert.All(_field.Cars.Skip(1), car =>
            Assert.True(car.RacingLineAnalyzer!.MainDistance > slow.RacingLineAnalyzer!.MainDistance + 10f)
        );
    }

    // The standing car is just ahead on the grid when all others start.
    [Fact]
    public void RivalsPassCarThatStaysOnGrid()
    {
        CarDynamics standing = _field.Add(0f, 2f, isHero: true);
        // Counts from 1, so the rivals with an even number stand in the lane of the standing car,
        // 2 m to the right, and have to pull out to get past.
        for (int i = 1; i < 6; i++)
            _field.Add(-8f * i, i % 2 == 0 ? 2f : -2f);
        standing.IsAutomatic = false;
        standing.Inputs = new Driver { HandBrake = 1f };
        _field.Begin();
        StepWithoutTouching(standing, 12f);
        Assert.All(_field.Cars.Skip(1), car => Assert.True(car.RacingLineAnalyzer!.MainDistance > 100f));
    }

    [Fact]
    public void FasterRivalPassesSlowCarWithoutLeavingRoad()
    {
        CarDynamics slow = _field.Add(0f);
        CarDynamics fast = _field.Add(-20f);
        // Extra damping makes this car the slower one, although the same kind of driver controls
        // both.
        slow.ExtraDampingCoefficient = 100f;
        _field.Begin();
        float widest = 0f;
        bool hasPassed = false;
        // Being put back on the road would also end a bad pass, so the event itself fails the
        // test.
        fast.EventHandler += (_, type) => Assert.NotEqual(EventType.BackOnTrack, type);
        // Runs in pieces of one second, for at most 40 s, and measures the deviation after each
        // piece.
        for (int i = 0; i < 40 && !hasPassed; i++)
        {
            StepWithoutTouching(fast, 1f);
            widest = MathF.Max(widest, MathF.Abs(fast.RacingLineAnalyzer!.LateralDeviation));
            hasPassed = fast.RacingLineAnalyzer.MainDistance > slow.RacingLineAnalyzer!.MainDistance + 10f;
        }
        Assert.True(hasPassed && widest < 6f);
        // Having passed, the rival gets 8 s to return to within 1 m of the racing line.
        _field.Step(8f);
        Assert.True(MathF.Abs(fast.RacingLineAnalyzer!.LateralDeviation) < 1f);
    }

    [Fact]
    public void StuckRivalIsPutBackOnRoad()
    {
        CarDynamics car = _field.Add(100f, aside: 5f);
        _field.Begin();
        float stuckSeconds = 0f;
        // The event sets the time to float.MaxValue, which ends the loop. The 1/60 s added
        // afterwards is lost in rounding, so the exact comparison below holds.
        car.EventHandler += (_, type) => stuckSeconds = type == EventType.BackOnTrack ? float.MaxValue : stuckSeconds;
        for (; stuckSeconds < 8f; stuckSeconds += 1f / 60f)
        {
            // Stops the car again before each step, so it can't free itself by driving.
            car.Velocity = Vector3.Zero;
            _field.Step();
        }
        Assert.Equal(float.MaxValue, stuckSeconds);
        // It started 5 m off the racing line, so a deviation below 1 m shows that it was moved.
        Assert.True(MathF.Abs(car.RacingLineAnalyzer!.LateralDeviation) < 1f);
        _field.Step(4f);
        Assert.True(car.LongitudinalVelocity > 15f);
    }

    /// <param name="ahead">Metres by which the other car is ahead on the road.</param>
    /// <param name="laps">Laps by which the other car is ahead.</param>
    [Theory]
    [InlineData(25f, 0)]
    [InlineData(-40f, 0)]
    [InlineData(60f, -1)]
    [InlineData(-60f, 1)]
    public void AvoidanceDetectsNearbyCarOnAnotherLap(float ahead, int laps)
    {
        CarDynamics own = _field.Add(100f);
        CarDynamics other = _field.Add(100f + ahead);
        _field.Begin();
        // Fills the data of the opponents first; a later call could overwrite the offset set by
        // hand below.
        DynamicsManager.Instance.TryUpdateRelativeRaceData();
        float length = own.Collider.LocalBounds.Size.Z;
        float way = ahead + laps * own.RaceLapLength;
        // The offset is the gap between the cars, one car length shorter than the distance of
        // their centres. For 60 m ahead and one lap behind, the centres are 60 m minus a lap
        // apart, a negative number, so the length is added. Simply adding a lap would then give 60
        // m plus a length, but the expected gap is 60 m minus a length.
        own.Analyzer.OpponentRaceDataArray[0].RacingLineLapDistanceOffset = way - Maths.Sign(way) * length;
        AvoidanceSystem eyes = DriversField.DriverOf(own).AvoidanceSystem!;
        eyes.Start();
        eyes.TryUpdateMaps(1f, 1f);
        Assert.Equal(ahead - Maths.Sign(ahead) * length, eyes.OpponentsAvoidanceData![0].NoseToTail, 0.1f);
    }

    /// <param name="distances">Metres to the nearest car on the left, measured every 0.05 s.</param>
    /// <param name="time">Seconds until contact, as a negative number, or float.MaxValue if the cars don't get closer.</param>
    [Theory]
    [InlineData(new[] { 3f }, float.MaxValue)]
    [InlineData(new[] { 3f, 3f, 3f }, float.MaxValue)]
    [InlineData(new[] { 3f, 2.9f, 2.8f, 2.7f }, -1.35f)]
    [InlineData(new[] { 1f, 9f, 3f, 2.9f, 2.8f }, -1.4f)]
    public void LateralCollisionTimeFollowsFromMeasuredDistances(float[] distances, float time)
    {
        var data = new AiAvoidanceData(10, 0.1f);
        // Falling from 3 m to 2.7 m in steps of 0.1 m per 0.05 s is 2 m/s, so contact is 2.7 / 2 =
        // 1.35 s away. In the last case the jumps from 1 to 9 to 3 m must not affect the speed:
        // 2.8 / 2 = 1.4 s. A single distance gives no speed and so no time.
        for (int i = 0; i < distances.Length; i++)
            data.UpdateLateralDistance(new Vector2(distances[i], float.MaxValue), i * 0.05f);
        Assert.Equal(time, data.TimeToLateralCollision.X, 0.01f);
        Assert.Equal(float.MaxValue, data.TimeToLateralCollision.Y);
        data.Reset(10, 0.1f);
        Assert.Equal(AiAvoidanceData.MAX_VECTOR2, data.CurrentLateralDistances);
    }

    [Fact]
    public void CarPositionsArePredictedForTheRequestedTimes()
    {
        CarDynamics car = _field.Add(100f);
        car.Velocity = car.ForwardVector * 20f;
        var manager = new AiDataExtrapolationManager([car], stepsCount: 5, timeBetweenExtrapolations: -1f);
        // Nothing has been computed yet, so there is no position to find.
        Assert.False(manager.DataContainer.GetPositionExtrapolationData(car, 0f, out _));
        manager.PrepareExtrapolationParameters(0.05f, [0f, 0.2f]);
        manager.ComputeAllExtrapolationData();
        // Positions exist for 0 s and 0.2 s only. A request for 0.1 s, halfway between, gets the
        // earlier one, 0.15 s gets the later one, and 9 s gets the last.
        foreach ((float time, float found) in new[] { (0f, 0f), (0.1f, 0f), (0.15f, 0.2f), (9f, 0.2f) })
        {
            Assert.True(manager.DataContainer.GetPositionExtrapolationData(car, time, out PositionExtrapolationData place));
            Assert.Equal(found, place._extrapolationTime);
            // At 20 m/s the car is 4 m further on after 0.2 s.
            Assert.Equal(20f * found, Vector3.Distance(car.Position, place._extrapolatedMatrix.GetPosition()), 0.1f);
            // The road is 14 m wide, the car 1.9 m.
            Assert.Equal(14f - 1.9f, place._freeRacingLineDistances.X + place._freeRacingLineDistances.Y, 0.2f);
        }
        // Discards the earlier results, so old positions can't be read while new ones are pending.
        manager.OnBeforeDataComputation();
        Assert.False(manager.DataContainer.GetPositionExtrapolationData(car, 0f, out _));
    }
}
