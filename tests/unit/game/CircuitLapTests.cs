using Zorvik.Assets.Series;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Game;

/// <summary>Every circuit of the calendar as it ships.</summary>
public sealed class CircuitLapTests : ShippedGameTest
{
    /// <summary>Rivals drive in the simpler simulation; once is enough for it.</summary>
    public static TheoryData<string, DynamicsSimulationMode> Circuits => new(
        [.. SeriesCircuits.All.Select(static circuit => (circuit.LevelName, DynamicsSimulationMode.Normal)),
            ("Larkmoor", DynamicsSimulationMode.Simplified)]);

    // A hole or a step in the road, a wall across it or a bend that nobody gets round would all end this lap.
    [Theory]
    [MemberData(nameof(Circuits))]
    public void ADriverFindsRoundIt(string level, DynamicsSimulationMode mode)
    {
        Racer racer = DriveAlone(level).MainRacer!;
        var car = (CarDynamics)racer.Actor!.Dynamics;
        racer.Actor.IsAutomatic = true;
        car.ForceSimulationMode(mode);
        float widest = 0f, time = 0f;
        for (int i = 0; i < 60 * 240 && !racer.Progression!.GetLapTime(0, out time); i++)
        {
            GameLoop.Step();
            // From the grid he has to find to his line first.
            if (racer.Progression.LapTimeInSeconds > 10f) widest = MathF.Max(widest, MathF.Abs(car.RacingLineAnalyzer!.LateralDeviation));
        }
        float record = SeriesCircuits.All.Single(circuit => circuit.LevelName == level).LapRecord;
        Assert.InRange(time, record, record * 1.15f);
        Assert.True(widest < 5f, $"{widest} m off the line");
    }
}
