using Vehicle;
using Zorvik.Assets;
using Zorvik.Assets.Circuits;
using Zorvik.Assets.Race;
using Zorvik.Racing.Rendering;

namespace Zorvik.Visual.World;

/// <summary>The cars of <see cref="CarShadows"/> at night, with their lamps on. The player's car also shows its brake lights.</summary>
public sealed class CarLamps : CarShadows
{
    public override string Shows => "the lamps of cars at night, and their light on the road";

    private protected override Landscape Light => PortLanterne.Design.Landscape.Floodlit!;
    private protected override Vector3 Eye => new(3.6f, 2.6f, -6.5f);

    private protected override void Arrange(Actor player, Actor rival)
    {
        player.GetComponent<VehicleLighter>()!.IsBrakeLightForce = true;
        var level = new SceneObject("Level");
        HeadLights.AddTo(level);
        VehicleProjectorDebugger cars = level.AddComponent<VehicleProjectorDebugger>();
        cars.Player = player.Transform;
        cars.Opponents = [rival.Transform];
    }
}
