using Zorvik.Vehicle;

namespace Zorvik.Assets.Cars;

/// <summary>Simulates a single car on an infinite plane, without waiting for real time.</summary>
internal sealed class CarTestBench : IDisposable
{
    /// <summary>The height of the plane on which the car drives, in metres.</summary>
    private const float Height = 200f;

    private const int SettlingSteps = 60;

    /// <summary>Steps until an automatic clutch is closed.</summary>
    private const int ClutchSteps = 2;

    private readonly SceneObject _sceneObject = new("test bench");

    public CarTestBench()
    {
        Vehicle.Common.Initialize();
        Car = _sceneObject.AddComponent<CarDynamics>();
        Car.InstantiateComponents(isHero: false);
        Car.HasDataExtracted = true;
        Car.IsAiBehaviourDisabled = true;
    }

    public CarTestBench(byte[] description, float level)
        : this()
    {
        if (!Car.TryDeserializeDescription("", description, out _))
            throw new InvalidDataException("The car's description can't be read");
        Car.ApplyDynamicSettings(new DynamicSettings(level));
    }

    public CarDynamics Car { get; }
    public float TimeStep => Car.TimeStep;
    public float VelocityInKmph => Car.LongitudinalVelocity * Constants.MpsToKmph;

    /// <summary>Places the car on its wheels, in first gear or neutral, and unlocks its motion.</summary>
    public void Place()
    {
        Car.TryStart();
        Car.ForceGround(Vector3.Up, -Height);
        Car.SetTransform(new Vector3(0f, Height, 0f), Quaternion.Identity, Vector3.Zero);
        Car.TryLockMotion(false);
        for (int i = 0; i < SettlingSteps; i++)
            Step(0f, 0f, 0f);
        Car.ClearVelocity();
        Car.Distance = 0f;
    }

    /// <summary>Places the car driving straight ahead, in the gear for that speed.</summary>
    public void Place(float velocityInKmph)
    {
        Place();
        Car.InitializeLongitudinalVelocity(ClutchSteps, velocityInKmph * Constants.KmphToMps);
    }

    public void Step(float enginePedal, float brakePedal, float steering)
    {
        Car.Engine.PedalPosition = enginePedal;
        Car.BrakingControl.PedalPosition = brakePedal;
        Car.BrakingControl.HandBrakePositionCommand = 0f;
        Car.SetSteeringControlPosition(steering);
        Car.SimulateStep();
    }

    public void Dispose() => EngineObject.DestroyNow(_sceneObject);
}
