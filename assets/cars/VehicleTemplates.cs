using Vehicle;
using Zorvik.Vehicle;

namespace Zorvik.Assets.Cars;

/// <summary>What cars are made from, each for its place in the game.</summary>
internal sealed class VehicleTemplates : ContentPiece
{
    public const string Player = "Vehicles/Templates/Player", Rival = "Vehicles/Templates/Rival",
        Ghost = "Vehicles/Templates/Ghost", Menu = "Vehicles/Templates/Menu";

    public override void Build(ContentOutput content)
    {
        content.Resource(Player, MakeRaceCar(ActorType.RacePlayer));
        content.Resource(Rival, MakeRaceCar(ActorType.RaceAI));
        content.Resource(Ghost, MakeRaceCar(ActorType.RaceGhost));
        content.Resource(Menu, MakeShownCar());
    }

    private static SceneObject MakeRaceCar(ActorType type)
    {
        var car = new SceneObject($"{type}");
        car.Has<RigidBody>();
        car.Has<CarDynamics>();
        car.Has<LodGroup>();
        Actor actor = car.Has<Actor>();
        (actor._actorType, actor._hasCollision, actor._isAutomatic) = (type, type != ActorType.RaceGhost, type == ActorType.RaceAI);
        if (type == ActorType.RacePlayer) car.Has<VehicleFx>();
        // One hears oneself, not the others.
        actor._hasBundledSound = type == ActorType.RacePlayer;
        // A memory throws no shade.
        actor._hasBundledShadow = type != ActorType.RaceGhost;
        return car;
    }

    /// <summary>Only stands there, so it needs few meshes. A finger can touch it.</summary>
    private static SceneObject MakeShownCar()
    {
        var car = new SceneObject("Car");
        car.Has<LodGroup>();
        car.Has<CapsuleCollider>()._axis = 2;
        Actor actor = car.Has<Actor>();
        (actor._actorType, actor._mergeDomain, actor._hasBundledSound) = (ActorType.PlayerGarage, ActorMergeDomain.Everything, false);
        return car;
    }
}
