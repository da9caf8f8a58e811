using Zorvik.Assets;
using Zorvik.Assets.Series;
using Zorvik.Driving;
using Zorvik.Tests.Ai;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Game;

/// <summary>Every circuit of the calendar as it ships.</summary>
public sealed class CircuitLapTests : EngineTest
{
    private static readonly string _folder = Path.Combine(AppContext.BaseDirectory, "shipped");

    /// <summary>Rivals drive in the simpler simulation; once is enough for it.</summary>
    public static TheoryData<string, DynamicsSimulationMode> Circuits => new(
        [.. SeriesCircuits.All.Select(static circuit => (circuit.LevelName, DynamicsSimulationMode.Normal)),
            ("Larkmoor", DynamicsSimulationMode.Simplified)]);

    // A hole or a step in the road, a wall across it or a bend that nobody gets round would all end this lap.
    [Theory]
    [MemberData(nameof(Circuits))]
    public void ADriverFindsRoundIt(string level, DynamicsSimulationMode mode)
    {
        AssetsBuilder.Build(_folder);
        GameLoop.Stop();
        GameLoop.Start(new GameOptions { DataFolder = DataFolder, ContentFolder = _folder });
        Drivers.AddSettings();
        ShippedCars.Provide();
        Scenes.Load("TestDrive", additive: true);
        var drive = Scenes.FindComponent<TestDrive>()!;
        drive._circuit = level;
        for (int i = 0; i < 600 && drive.Car is null; i++) GameLoop.Step();
        drive.Begin();
        CarDynamics car = drive.Car!.Dynamics;
        (car.Inputs, car.IsAutomatic) = (null, true);
        car.ForceSimulationMode(mode);
        Drivers.TakeTheWheel(car);
        float widest = 0f;
        for (int i = 0; i < 60 * 240 && drive.Laps!.Lap < 2; i++)
        {
            GameLoop.Step();
            // From the grid he has to find to his line first.
            if (drive.Laps.Time > 10f) widest = MathF.Max(widest, MathF.Abs(car.RacingLineAnalyzer!.LateralDeviation));
        }
        float record = SeriesCircuits.All.Single(circuit => circuit.LevelName == level).LapRecord;
        Assert.InRange(drive.Laps!.LastTime, record, record * 1.15f);
        Assert.True(widest < 3f, $"{widest} m off the line");
    }
}
