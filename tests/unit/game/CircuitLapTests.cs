using Zorvik.Assets;
using Zorvik.Assets.Series;
using Zorvik.Driving;
using Zorvik.Tests.Vehicle;

namespace Zorvik.Tests.Game;

/// <summary>Every circuit of the calendar as it ships.</summary>
public sealed class CircuitLapTests : EngineTest
{
    private static readonly string _folder = Path.Combine(AppContext.BaseDirectory, "shipped");

    public static TheoryData<string> Circuits => [.. SeriesCircuits.All.Select(static circuit => circuit.LevelName)];

    // A hole or a step in the road, a wall across it or a bend that nobody gets round would all end this lap.
    [Theory]
    [MemberData(nameof(Circuits))]
    public void ADriverFindsRoundIt(string level)
    {
        AssetsBuilder.Build(_folder);
        GameLoop.Stop();
        GameLoop.Start(new GameOptions { DataFolder = DataFolder, ContentFolder = _folder });
        Scenes.Load("TestDrive");
        var drive = Scenes.FindComponent<TestDrive>()!;
        drive._circuit = level;
        for (int i = 0; i < 600 && drive.Car is null; i++) GameLoop.Step();
        drive.Begin();
        var pilot = new LineDriver(drive.Car!.Dynamics);
        drive.Car.Dynamics.Inputs = pilot;
        float widest = 0f;
        for (int i = 0; i < 60 * 240 && drive.Laps!.Lap < 2; i++)
        {
            pilot.Think();
            GameLoop.Step();
            // From the grid he has to find to his line first.
            if (drive.Laps.Time > 10f) widest = MathF.Max(widest, pilot.Aside);
        }
        float record = SeriesCircuits.All.Single(circuit => circuit.LevelName == level).LapRecord;
        Assert.InRange(drive.Laps!.LastTime, record, record * 1.15f);
        Assert.True(widest < 3f, $"{widest} m off the line");
    }
}
