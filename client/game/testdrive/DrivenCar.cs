using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Driving;

/// <summary>A car of the series in the world: its model, its driver, and the simulation that moves both.</summary>
public sealed class DrivenCar
{
    private const string Driver = "pilot_anim";

    private DrivenCar(CarDynamics dynamics) => Dynamics = dynamics;

    public CarDynamics Dynamics { get; }
    public SceneObject SceneObject => Dynamics.SceneObject;

    /// <param name="racingLines">What the car follows its way on.</param>
    /// <param name="line">The car's front stands on it.</param>
    /// <param name="isHero">The player's own; others are silent and stir up no dust.</param>
    public static DrivenCar Build(SceneObject model, byte[] description, TrackMeshColliderToMaterial surfaces,
        RacingLineComponent racingLines, Transform line, bool isHero = true)
    {
        SceneObject car = EngineObject.Clone(model);
        if (car.Transform.FindChildRecursively("H_Pilot", false) is { } seat && Resources.Load<SceneObject>(Driver) is { } driver)
            EngineObject.Clone(driver, seat);
        car.AddComponent<RigidBody>();
        var dynamics = car.AddComponent<CarDynamics>();
        dynamics.InstantiateComponents(isHero);
        if (!dynamics.TryDeserializeDescription(model.Name, description, out _))
            throw new InvalidDataException($"The simulation can't read the car {model.Name}");
        dynamics.Initialize(isColliderSimplified: false, damageablePartNames: null);
        dynamics.MeshColliderToMaterial = surfaces;
        dynamics.Collider.CollisionValidationEventHandler += static (_, _, _, ref isValid) => isValid = true;
        dynamics.HasCollision = true;
        dynamics.DisableGroundCollision();
        dynamics.AreFxEventsRaised = true;
        dynamics.TryStart();
        dynamics.Analyzer.CreateRacingLineAnalyzer(racingLines.RacingLine, racingLines.ReversedRacingLine, cloneRacingLines: false,
            noWrongWay: false, stayOnMainItemSeries: false, checkpoints: null, raceLapCount: 1);
        var driven = new DrivenCar(dynamics);
        driven.Place(line.Position, line.Rotation, isStart: true);
        car.AddComponent<DriverHands>().Car = dynamics;
        if (!isHero) return driven;
        car.AddComponent<CarSounds>();
        car.AddComponent<WheelEffects>();
        return driven;
    }

    /// <summary>Stands there on its wheels, ready to go.</summary>
    public void Place(Vector3 position, Quaternion rotation, bool isStart)
    {
        Dynamics.SetMotion(position, rotation, initializeTransform: true, isRestartTransform: isStart, Vector3.Zero,
            forceRigidBodyTransform: true, initialLongitudinalVelocity: 0f, simulationIterationCount: 50, raceLapIndexBegin: -1);
        Dynamics.TryLockMotion(false);
    }

    /// <summary>Back to where it began.</summary>
    public void Restart()
    {
        Dynamics.Restart();
        Dynamics.TryLockMotion(false);
    }
}
