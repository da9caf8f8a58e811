/*
 * Measures driving with and without research points and checks that each stat improves the
 * matching result. The constructor registers the research catalog. The theory then runs its local
 * Measure for zero, half and all points, and each run builds a new bench, applies the changed
 * stats and picks a manoeuvre from the table by its name. Drive and Turn return values where lower
 * is better, so an improvement is a drop.
 */
using Database;
using Zorvik.Assets.Cars;
using Zorvik.Assets.Catalogs;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Vehicle;
using static Zorvik.Kivo.ResearchAndDevelopment.RnDPerformanceStat;

namespace Zorvik.Tests.Vehicle;

/// <summary>How researched parts change a car's performance.</summary>
public sealed class ResearchedCarTests : EngineTest
{
    /// <summary>The points that a good deck of parts adds to one stat, such as power.</summary>
    private const int Points = 100;

    /// <summary>
    /// The keys must match the strings in the test's inline data exactly, because an unknown key
    /// throws when it is looked up.
    /// </summary>
    private static readonly Dictionary<string, Func<CarTestBench, float>> _measures = new()
    {
        ["seconds from 200 to 300 km/h"] = static bench => Drive(bench, from: 200f, to: 300f).Seconds,
        ["seconds from 0 to 150 km/h"] = static bench => Drive(bench, from: 0f, to: 150f).Seconds,
        ["metres from 300 to 100 km/h"] = static bench => Drive(bench, from: 300f, to: 100f).Metres,
        ["seconds through a fast bend"] = static bench => Turn(bench, velocityInKmph: 250f),
        ["seconds through a slow bend"] = static bench => Turn(bench, velocityInKmph: 90f),
    };

    public ResearchedCarTests()
    {
        var research = DataAsset.Create<KivoRnDCatalog>();
        research.SetDescription(ResearchRecords.Build().Description!);
        new SceneObject("database").AddComponent<DatabaseManager>().Catalogs.Add(research);
    }

    /// <summary>The last value is the minimum improvement, as a share.</summary>
    [Theory]
    [InlineData(Power, "seconds from 200 to 300 km/h", 0.08f)]
    [InlineData(Aero, "seconds through a fast bend", 0.012f)]
    [InlineData(Lightweight, "seconds from 200 to 300 km/h", 0.02f)]
    [InlineData(Lightweight, "seconds through a fast bend", 0.006f)]
    [InlineData(Brakes, "metres from 300 to 100 km/h", 0.03f)]
    [InlineData(Handling, "seconds through a slow bend", 0.012f)]
    [InlineData(Starter, "seconds from 0 to 150 km/h", 0.03f)]
    public void ResearchPointsImproveMatchingPerformance(RnDPerformanceStat kind, string measure, float least)
    {
        float none = Measure(0);
        float half = Measure(Points / 2);
        float all = Measure(Points);
        // With 10 s at no points and 9.2 s at all points, the share is 1 - 0.92 = 0.08. A positive
        // minimum also keeps the divisor of the next check above zero.
        Assert.True(1f - all / none >= least, $"{none}, then {half} and {all}");
        // Both halves of the points are worth about the same.
        Assert.InRange((none - half) / (none - all), 0.35f, 0.65f);

        float Measure(int points)
        {
            RuntimePerformanceStats stats = ResearchRecords.Build().Description!.GeneralSettings.BaseCarStats;
            stats[kind] += points;
            using var bench = new CarTestBench(RoadCar.Description, level: 0f);
            // The settings go on before the manoeuvre starts, so the whole run uses them.
            bench.Car.ApplyDynamicSettings(RnDHelpers.GenerateDynamicSettings(stats));
            return _measures[measure](bench);
        }
    }

    private static (float Seconds, float Metres) Drive(CarTestBench bench, float from, float to)
    {
        bench.Place(from);
        bool isBraking = to < from;
        float seconds = 0f;
        float metres = 0f;
        // Time advances in whole steps, so the result is the first multiple of the time step at
        // which the target speed is reached.
        for (; isBraking ? bench.VelocityInKmph > to : bench.VelocityInKmph < to; seconds += bench.TimeStep)
        {
            // Ends the loop with a failure if the car never reaches the target speed.
            Assert.True(seconds < 60f);
            bench.Step(isBraking ? 0f : 1f, isBraking ? 1f : 0f, 0f);
            metres += bench.Car.LongitudinalVelocity * bench.TimeStep;
        }
        return (seconds, metres);
    }

    /// <summary>Returns the seconds that the car needs for one metre of a bend. The given velocity determines the downforce.</summary>
    private static float Turn(CarTestBench bench, float velocityInKmph)
    {
        bench.Place(velocityInKmph);
        for (int i = 0; i < 10; i++)
            bench.Step(0.3f, 0f, 0f);
        // The inverse of a speed is the time for one metre: 50 m/s gives 0.02 s.
        return 1f / bench.Car.GetCurveMaxVelocity(50f, Vector3.Right, useSteeringControlAngle: false);
    }
}
