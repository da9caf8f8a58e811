using Zorvik.Tests.Vehicle;
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Benchmarks;

/// <summary>Twenty whole cars racing round a hilly plain on one thread, physics included.</summary>
public sealed class TwentyCars : IMeasurement
{
    private const int Cars = 20, StepsPerCall = 60;

    /// <summary>In metres and km/h: fast enough that the tyres work.</summary>
    private const float LapRadius = 350f, Velocity = 210f;

    private readonly List<(CarDynamics Car, Driver Driver)> _cars = [];

    public IEnumerable<Figure> Measure()
    {
        TrackMeshColliderToMaterial track = RoadCar.MakePlain(cells: 220, height: static (x, z) => 6f * MathF.Sin(x / 60f) * MathF.Cos(z / 80f));
        for (int i = 0; i < Cars; i++)
        {
            float angle = i * MathF.Tau / Cars;
            Vector3 place = new Vector3(-MathF.Cos(angle), 0f, MathF.Sin(angle)) * LapRadius;
            Physics.RayCast(place + Vector3.Up * 20f, Vector3.Down, 40f, out RayHit ground);
            var driver = new Driver();
            CarDynamics car = RoadCar.Make(ground.Point, angle * 180f / MathF.PI, track, isHero: i == 0);
            car.Inputs = driver;
            _cars.Add((car, driver));
        }
        for (int i = 0; i < 20; i++) Drive();
        double seconds = Measuring.ProcessorMilliseconds(Drive, times: 60) / 1000.0;
        yield return new Figure("Twenty cars: simulated", Cars / seconds, "car-seconds/s");
        yield return new Figure("Twenty cars: allocated by a step", Measuring.AllocatedBytes(Drive, times: 20) / StepsPerCall, "bytes");
        yield return new Figure("Twenty cars: mean speed", _cars.Average(static entry => entry.Car.Velocity.Length) * 3.6, "km/h");
    }

    private void Drive()
    {
        for (int i = 0; i < StepsPerCall; i++)
        {
            foreach ((CarDynamics car, Driver driver) in _cars) Steer(car, driver);
            GameLoop.Step();
        }
    }

    /// <summary>Round the middle of the plain, clockwise.</summary>
    private static void Steer(CarDynamics car, Driver driver)
    {
        Vector3 place = car.Position with { Y = 0f };
        float angle = MathF.Atan2(place.Z, -place.X) + 0.12f;
        Vector3 target = new Vector3(-MathF.Cos(angle), 0f, MathF.Sin(angle)) * LapRadius;
        driver.Steering = car.GetSteeringControlPositionFromTarget(target + Vector3.Up * car.Position.Y);
        float missing = Velocity - car.LongitudinalVelocity * 3.6f;
        driver.Throttle = Math.Clamp(missing * 0.1f, 0f, 1f);
        driver.Brake = Math.Clamp(missing * -0.05f, 0f, 1f);
    }
}
