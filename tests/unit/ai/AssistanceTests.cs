/*
 * Drives a human player's car with the aids for braking, speed and steering switched on, and
 * checks how they act before bends and near other cars. Each test adds cars to the shared field,
 * replaces the inputs of the human ones with a scripted Driver, calls Begin and then advances the
 * field in steps of 1/60 s. The scripted player mostly holds the throttle, so a drop in speed has
 * to come from the aids.
 */
using Zorvik.Kivo.Race.AI;
using Zorvik.Tests.Tracks;
using Zorvik.Tests.Vehicle;
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Ai;

/// <summary>Driving aids for a human player, on an oval circuit with a road 14 m wide.</summary>
public sealed class AssistanceTests : GameTest
{
    private readonly RacingLine _line = Lines.Oval(600f, 70f, width: 14f);
    private readonly DriversField _field;

    public AssistanceTests()
    {
        // Marks two braking points, the first 300 m along the lap and the second half a lap
        // further on, one for each bend.
        for (int bend = 0; bend < 2; bend++)
            _line.Item((int)((300f + bend * _line.Length / 2f) / Lines.Spacing)).IsBrakingPoint = true;
        _field = new DriversField(_line);
    }

    public override void Dispose()
    {
        _field.End();
        base.Dispose();
    }

    [Fact]
    public void BrakingAidSlowsPlayerForEachBend()
    {
        CarDynamics car = _field.Add(0f, isHero: true);
        car.IsAutomatic = false;
        var person = new Driver { Throttle = 1f };
        car.Inputs = person;
        car.AutoBrakingCoefficient = 1f;
        car.AutoVelocityCoefficient = 1f;
        _field.Begin();
        float fastest = 0f;
        float slowest = float.MaxValue;
        // Ends 300 m into the second lap, so both bends have been driven, or after 90 s if the car
        // doesn't get that far.
        for (int step = 0; step < 90 * 60 && car.RacingLineAnalyzer!.MainDistance < _line.Length + 300f; step++)
        {
            // Aims further ahead at higher speed: at 40 m/s the target is 10 + 10 = 20 m ahead.
            // Dividing by the spacing turns metres into items, and the modulo below wraps the
            // index at the end of the lap.
            int ahead = (int)((10f + car.LongitudinalVelocity * 0.25f) / Lines.Spacing);
            person.Steering = car.GetSteeringControlPositionFromTarget(
                _line.Item((car.RacingLineAnalyzer.NearestItem!.Index + ahead) % _line.ItemCount).Position
            );
            _field.Step();
            Assert.True(MathF.Abs(car.RacingLineAnalyzer.LateralDeviation) < 6f);
            fastest = MathF.Max(fastest, car.LongitudinalVelocity);
            // Skips the first ten seconds, because the low speeds after the start would otherwise
            // count as the slowest.
            if (step > 600)
                slowest = MathF.Min(slowest, car.LongitudinalVelocity);
        }
        Assert.IsType<KivoAssistanceState>(DriversField.DriverOf(car).CurrentFsmState);
        // The distance check also fails the test if the loop ran out of time before a full lap.
        Assert.True(car.RacingLineAnalyzer!.MainDistance > _line.Length && fastest > 60f && slowest < 45f);
    }

    /// <summary>After a rewind, the speeds for the next bends are computed again, for the player's car and for AI cars.</summary>
    [Fact]
    public void RewindRecomputesSpeedsForNextBends()
    {
        CarDynamics[] cars = [_field.Add(0f, isHero: true), _field.Add(60f)];
        cars[0].IsAutomatic = false;
        cars[0].Inputs = new Driver { Throttle = 0.5f };
        cars[0].AutoBrakingCoefficient = 1f;
        cars[0].AutoVelocityCoefficient = 1f;
        _field.Begin();
        _field.Step(6f);
        // Sets the clock back by 300 frames, 5 s at 60 frames per second, after 6 s of driving.
        foreach (CarDynamics car in cars)
            car.FrameCount -= 300f;
        _field.Step(0.1f);
        // The limit of 0.11 s is just above the 0.1 s stepped since the rewind. A time kept from
        // before the rewind would be later than car.Time and fall outside the range.
        Assert.All(cars, static car =>
            Assert.InRange(DriversField.DriverOf(car).AiData!.LastBrakingVelocityUpdateTime, car.Time - 0.11f, car.Time)
        );
    }

    /// <summary>Without the braking aid for cars ahead, the player hits a slower car at high speed.</summary>
    [Theory]
    [InlineData(true, 0f, 6f)]
    [InlineData(false, 20f, 60f)]
    public void BrakingAidForCarsSlowsPlayerBehindSlowCar(bool heeds, float least, float most)
    {
        CarDynamics car = _field.Add(0f, isHero: true);
        CarDynamics slow = _field.Add(150f);
        car.IsAutomatic = false;
        var person = new Driver { Throttle = 1f };
        car.Inputs = person;
        car.AutoBrakingCoefficient = 1f;
        car.AutoVelocityCoefficient = 1f;
        car.HasAutoBrakingForCars = heeds;
        slow.IsAutomatic = false;
        var crawler = new Driver();
        slow.Inputs = crawler;
        _field.Begin();
        // Zero means no contact so far and keeps the loop running. With the aid on, 0 after 12 s
        // is a valid result, so the lower limit of that case is 0.
        float hit = 0f;
        for (int step = 0; step < 12 * 60 && hit == 0f; step++)
        {
            // Keeps the slow car near 20 m/s: half throttle below that speed, none above.
            crawler.Throttle = slow.LongitudinalVelocity < 20f ? 0.5f : 0f;
            // Taken before the step, because the contact itself changes both speeds.
            float faster = car.LongitudinalVelocity - slow.LongitudinalVelocity;
            _field.Step();
            if (DriversField.AreTouching(car, slow))
                hit = faster;
        }
        Assert.InRange(hit, least, most);
    }

    [Fact]
    public void BrakingAidLetsPlayerOvertakeSlowCar()
    {
        CarDynamics car = _field.Add(0f, isHero: true);
        CarDynamics slow = _field.Add(100f);
        car.IsAutomatic = false;
        slow.IsAutomatic = false;
        var person = new Driver { Throttle = 1f };
        var crawler = new Driver();
        car.Inputs = person;
        slow.Inputs = crawler;
        car.AutoBrakingCoefficient = 1f;
        car.AutoVelocityCoefficient = 1f;
        car.HasAutoBrakingForCars = true;
        _field.Begin();
        float seconds = 0f;
        // Ends once the player is 10 m past the slow car, or after 15 s. A timeout then fails the
        // limit of 12 s below.
        for (; seconds < 15f && car.RacingLineAnalyzer!.MainDistance < slow.RacingLineAnalyzer!.MainDistance + 10f; seconds += 1f / 60f)
        {
            crawler.Throttle = slow.LongitudinalVelocity < 20f ? 0.5f : 0f;
            // Leave the lane when the slow car is near.
            float aside = slow.RacingLineAnalyzer.MainDistance - car.RacingLineAnalyzer.MainDistance < 40f ? 4f : 0f;
            int ahead = (int)((10f + car.LongitudinalVelocity * 0.25f) / Lines.Spacing);
            RacingLineItem target = _line.Item((car.RacingLineAnalyzer.NearestItem!.Index + ahead) % _line.ItemCount);
            // Shifts the target 4 m to the right of the racing line while the slow car is less
            // than 40 m ahead, and also once it is behind.
            person.Steering = car.GetSteeringControlPositionFromTarget(target.Position + target.Right * aside);
            _field.Step();
            Assert.False(DriversField.AreTouching(car, slow));
        }
        Assert.True(seconds < 12f, $"{seconds} {car.LongitudinalVelocity}");
    }

    [Fact]
    public void SteeringAidWeakensWhilePlayerOvertakes()
    {
        CarDynamics car = _field.Add(0f, isHero: true);
        CarDynamics slow = _field.Add(60f);
        car.IsAutomatic = false;
        car.Inputs = new Driver { Throttle = 1f };
        car.AutoBrakingCoefficient = 1f;
        car.AutoVelocityCoefficient = 1f;
        car.AutoSteeringControlCoefficient = 1f;
        car.AutoSteeringControlMaxVelocity = 2f;
        _field.Begin();
        slow.TryLockMotion(true);
        // Starts at the full value, so it stays at 2 if the aid is never weakened.
        float least = 2f;
        for (int step = 0; step < 15 * 60; step++)
        {
            _field.Step();
            least = MathF.Min(least, car.AutoSteeringControlMaxVelocity);
        }
        // The limit has to fall to exactly 0.4 during the pass and be back at 2 by the end of the
        // 15 s.
        Assert.Equal((0.4f, 2f), (least, car.AutoSteeringControlMaxVelocity));
    }
}
