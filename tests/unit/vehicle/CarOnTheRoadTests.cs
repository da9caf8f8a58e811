using Zorvik.Common;
using Zorvik.Tests.Tracks;
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Vehicle;

/// <summary>A complete car in the running game, driven with the pedals and the steering wheel.</summary>
public sealed class CarOnTheRoadTests : EngineTest
{
    [Fact]
    public void CarAcceleratesShiftsBrakesAndReverses()
    {
        var driver = new Driver();
        CarDynamics car = RoadCar.Make(new Vector3(0f, 0f, -500f), track: RoadCar.MakePlain(), isHero: true);
        car.Inputs = driver;
        StepFrames(30);
        Assert.InRange(car.Position.Y, -0.01f, 0.01f);
        Assert.True(car.IsDeactivated && car.GetWheelOnGroundCount() == 4);

        driver.Throttle = 1f;
        StepFrames(240);
        Assert.InRange(car.LongitudinalVelocity, 35f, 50f);
        Assert.True(car.GearBox.RatioId >= GearBoxRatio.Third);
        Assert.InRange(MathF.Abs(car.Position.X), 0f, 1f);

        driver.Throttle = 0f;
        driver.Brake = 1f;
        StepFrames(150);
        Assert.InRange(car.LongitudinalVelocity, -1f, 1f);
        // Holding the brake after a stop engages the reverse gear.
        StepFrames(180);
        Assert.True(car.LongitudinalVelocity < -2f && car.GearBox.RatioId == GearBoxRatio.Reverse);
    }

    [Fact]
    public void SlipstreamMakesFollowingCarFaster()
    {
        LineRoad road = LineRoad.Straight();
        Checkpoint[] checkpoints =
        [
            Lines.CheckpointAt(road.Line.Item(12), isStart: true),
            Lines.CheckpointAt(road.Line.Item(330), isEnd: true),
        ];
        CarDynamics[] cars = [.. new[] { -760f, -780f }.Select(place => road.Add(new Vector3(0f, 0f, place)))];
        for (int i = 0; i < cars.Length; i++)
        {
            cars[i].RacingLineAnalyzer!.SetCheckpoints(checkpoints, 1, out _);
            cars[i].RacingLineAnalyzer!.InitialRaceRanking = i + 1;
            cars[i].Inputs = new Driver { Throttle = 1f };
        }
        DynamicsManager.Instance.IsCollisionBetweenVehiclesEnabled = true;
        for (int i = 0; i < 450; i++)
        {
            StepFrames(1);
            DynamicsManager.Instance.Update();
        }
        float gain = (cars[1].LongitudinalVelocity - cars[0].LongitudinalVelocity) * Constants.MpsToKmph;
        Assert.InRange(gain, 5f, 20f);
    }

    // Every key is either fully pressed or released. The car still stays near the middle of the road, and completes a lap within 50 s.
    [Fact]
    public void KeyboardSteeringCompletesCleanLap()
    {
        var race = CircuitRace.OnAPlain(cars: 1);
        CircuitRace.Racer racer = race.Racers[0];
        racer.Keys = new CircuitRace.KeyHands();
        float aside = 0f;
        float slide = 0f;
        for (int i = 0; i < 50 * 60 && race.GetLaps(racer) < 1f; i++)
        {
            race.Step();
            aside = MathF.Max(aside, race.GetDistanceFromMiddle(racer));
            slide = MathF.Max(slide, MathF.Abs(racer.Car.SlipAngleInDeg));
        }
        Assert.True(
            race.GetLaps(racer) >= 1f && aside < 3f && slide < 20f,
            $"{race.GetLaps(racer)} laps, {aside} m aside, {slide} degrees"
        );
    }

    [Fact]
    public void CarsSurviveRandomDriving()
    {
        var race = new WildRace(seed: 1);
        race.Drive(seconds: 25f);
        Assert.True(race.Distance > 2000f, $"{race.Distance} m");
    }

    [Fact]
    public void RaceIsReproducibleOnMainThreadAndWorkers()
    {
        List<Vector3> first = Race(isMultiThreaded: false);
        List<Vector3> again = Race(isMultiThreaded: false);
        List<Vector3> onWorkers = Race(isMultiThreaded: true);
        DynamicsManager.Instance.IsMultiThreaded = false;
        Assert.Equal(first, again);
        Assert.Equal(first, onWorkers);

        static List<Vector3> Race(bool isMultiThreaded)
        {
            DynamicsManager.Instance.IsMultiThreaded = isMultiThreaded;
            var race = new WildRace(seed: 7);
            race.Drive(seconds: 6f);
            List<Vector3> places = [.. race.All.Select(static car => car.Position), .. race.All.Select(static car => car.Velocity)];
            race.End();
            return places;
        }
    }
}
