using Zorvik.Assets;
using Zorvik.Driving;
using Zorvik.Tests.Ai;
using Zorvik.Tests.Vehicle;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Game;

/// <summary>Walls don't drive for the player.</summary>
public sealed class WallTests : EngineTest
{
    private static readonly string _folder = Path.Combine(AppContext.BaseDirectory, "shipped");

    // In a town a wall leads along the whole road.
    [Fact]
    public void WhoOnlyHoldsTheThrottleIsLast()
    {
        AssetsBuilder.Build(_folder);
        GameLoop.Stop();
        GameLoop.Start(new GameOptions { DataFolder = DataFolder, ContentFolder = _folder });
        DriversField.ProvideSettings();
        ShippedCars.Provide();
        Scenes.Load("TestDrive", additive: true);
        var drive = Scenes.FindComponent<TestDrive>()!;
        (drive._circuit, drive._rivalCount) = ("PortLanterne", 7);
        for (int i = 0; i < 900 && drive.Car is null; i++) GameLoop.Step();
        drive.Begin();
        CarDynamics car = drive.Car!.Dynamics;
        car.Inputs = new Driver { Throttle = 1f };
        for (int i = 0; i < 45 * 60; i++) GameLoop.Step();
        var standing = new Standing(car);
        standing.Update();
        Assert.Equal((8, 8), (standing.Position, standing.CarCount));
    }
}
