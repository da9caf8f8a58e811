using Zorvik.Vehicle;

namespace Zorvik.Benchmarks;

/// <summary>Twenty vehicles without chassis: what loop, contexts, events and rigid bodies cost before a wheel turns.</summary>
public sealed class VehicleLoop : IMeasurement
{
    private const int Vehicles = 20, StepsPerCall = 60;

    public IEnumerable<Figure> Measure()
    {
        for (int i = 0; i < Vehicles; i++) Make(i);
        double seconds = Measuring.Milliseconds(Drive) / 1000.0;
        yield return new Figure("Vehicles: loop without chassis", Vehicles / seconds, "car-seconds/s");
        yield return new Figure("Vehicles: allocated by such a step", Measuring.AllocatedBytes(Drive) / StepsPerCall, "bytes");
    }

    private static void Drive()
    {
        for (int i = 0; i < StepsPerCall; i++) GameLoop.Step();
    }

    private static void Make(int number)
    {
        var sceneObject = new SceneObject("vehicle");
        sceneObject.Transform.Position = new Vector3(number * 10f, 0f, 0f);
        sceneObject.AddComponent<RigidBody>();
        var vehicle = sceneObject.AddComponent<Bare>();
        vehicle.InstantiateComponents(isHero: number == 0);
        vehicle.TryStart();
        vehicle.IsMotionValid = true;
        vehicle.SetInitialMotion(vehicle.SaveMotion(), raiseEvent: false);
        vehicle.TryLockMotion(false);
        vehicle.AngularVelocity = new Vector3(0f, 0.1f, 0f);
    }

    private sealed class Bare : Dynamics
    {
        public override BaseMotion CreateMotionInstance() => new();
    }
}
