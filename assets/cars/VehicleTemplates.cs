using Vehicle;
using Zorvik.Vehicle;

namespace Zorvik.Assets.Cars;

/// <summary>What cars are made from, each for its place in the game.</summary>
internal sealed class VehicleTemplates : ContentPiece
{
    public const string Player = "Vehicles/Templates/Player", Rival = "Vehicles/Templates/Rival";

    public override void Build(ContentOutput content)
    {
        content.Resource(Player, MakeRaceCar(ActorType.RacePlayer));
        content.Resource(Rival, MakeRaceCar(ActorType.RaceAI));
    }

    private static SceneObject MakeRaceCar(ActorType type)
    {
        var car = new SceneObject($"{type}");
        car.Has<RigidBody>();
        car.Has<CarDynamics>();
        Actor actor = car.Has<Actor>();
        (actor._actorType, actor._hasCollision, actor._isAutomatic) = (type, true, type == ActorType.RaceAI);
        return car;
    }
}
