using Zorvik.Assets;
using Zorvik.Driving;
using Zorvik.Tests.Ai;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Game;

/// <summary>A race of the test drive against cars that drive by themselves.</summary>
public sealed class RivalTests : EngineTest
{
    private static readonly string _folder = Path.Combine(AppContext.BaseDirectory, "shipped");

    [Theory]
    [InlineData("Larkmoor")]
    [InlineData("PortLanterne")]
    public void RivalsGoWithThePlayerAndComeRound(string level)
    {
        AssetsBuilder.Build(_folder);
        GameLoop.Stop();
        GameLoop.Start(new GameOptions { DataFolder = DataFolder, ContentFolder = _folder });
        DriversField.ProvideSettings();
        ShippedCars.Provide();
        Scenes.Load("TestDrive", additive: true);
        var drive = Scenes.FindComponent<TestDrive>()!;
        (drive._circuit, drive._rivalCount) = (level, 7);
        for (int i = 0; i < 600 && drive.Car is null; i++) GameLoop.Step();
        drive.Begin();
        CarDynamics own = drive.Car!.Dynamics;
        Dynamics[] rivals = [.. DynamicsManager.Instance.DynamicsList.Where(car => !ReferenceEquals(car, own))];
        var standing = new Standing(own);
        standing.Update();
        Assert.Equal((8, 8), (standing.Position, standing.CarCount));

        Vector3[] places = [.. rivals.Select(static car => car.Position)];
        StepFrames(120);
        Assert.All(rivals.Zip(places), static pair => Assert.True(Vector3.Distance(pair.First.Position, pair.Second) < 0.2f));

        var driver = new LineDriver(own);
        own.Inputs = driver;
        int rescues = 0;
        foreach (Dynamics car in rivals) car.EventHandler += (_, type) => rescues += type == EventType.BackOnTrack ? 1 : 0;
        for (int i = 0; i < 60 * 240 && drive.Laps!.Lap < 3; i++)
        {
            driver.Think();
            GameLoop.Step();
        }
        standing.Update();
        Assert.All(rivals, car => Assert.InRange(car.RacingLineDistance, own.RaceLapLength * 1.5f, own.RaceLapLength * 3f));
        Assert.True(standing.Position < 8 && rescues <= 1, $"place {standing.Position}, {rescues} rescues");
    }
}
