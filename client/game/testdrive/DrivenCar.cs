using Vehicle;
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Driving;

/// <summary>A car of the series in the world: its model, its driver, and the simulation that moves both.</summary>
public sealed class DrivenCar
{
    /// <summary>What darkens the road under a car.</summary>
    public const string Shade = "Effects/CarShade";

    private const string Driver = "pilot_anim";

    /// <summary>Everyone drives as long as he likes.</summary>
    private const int MostLaps = 1000;

    private DrivenCar(CarDynamics dynamics, Actor actor) => (Dynamics, Actor) = (dynamics, actor);

    public CarDynamics Dynamics { get; }
    public Actor Actor { get; }
    public SceneObject SceneObject => Dynamics.SceneObject;

    /// <param name="racingLines">What the car follows its way on.</param>
    /// <param name="ranking">The place on the grid, from 1.</param>
    /// <param name="isHero">The player's own; others are silent and stir up no dust.</param>
    public static DrivenCar Build(SceneObject model, byte[] description, TrackMeshColliderToMaterial surfaces,
        RacingLineComponent racingLines, Course course, int ranking, bool isHero = true)
    {
        SceneObject car = EngineObject.Clone(model);
        SeatDriver(car);
        if (Resources.Load<SceneObject>(Shade) is { } shade) EngineObject.Clone(shade, car.Transform);
        car.AddComponent<RigidBody>();
        var dynamics = car.AddComponent<CarDynamics>();
        var actor = car.AddComponent<Actor>();
        (actor.ActorType, actor.HasCollision) = (isHero ? ActorType.RacePlayer : ActorType.RaceAI, true);
        actor.Initialize(model.Name, profile: null);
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
        Transform place = course.Grid.GetChild(ranking - 1);
        var driven = new DrivenCar(dynamics, actor);
        driven.Place(place.Position, place.Rotation, isStart: true);
        dynamics.RacingLineAnalyzer!.SetCheckpoints(course.MakeCheckpoints(), MostLaps, out _);
        dynamics.RacingLineAnalyzer.InitialRaceRanking = ranking;
        AddEffects(dynamics, isHero);
        actor.CompleteCreation();
        return driven;
    }

    public static void SeatDriver(SceneObject car)
    {
        if (car.Transform.FindChildRecursively("H_Pilot", false) is { } seat && Resources.Load<SceneObject>(Driver) is { } driver)
            EngineObject.Clone(driver, seat);
    }

    /// <summary>Hands that steer; for the player's car also sounds, and what its wheels throw up.</summary>
    public static void AddEffects(CarDynamics car, bool isHero, bool hasWheelEffects = true)
    {
        car.SceneObject.AddComponent<DriverHands>().Car = car;
        if (!isHero) return;
        car.SceneObject.AddComponent<CarSounds>();
        if (hasWheelEffects) car.SceneObject.AddComponent<WheelEffects>();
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
