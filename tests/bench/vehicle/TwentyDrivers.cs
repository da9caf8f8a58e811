/*
 * Lets twenty AI drivers race on a generated circuit and measures the speed of the simulation and
 * its allocations, first on one thread and then on several. Begin makes a new field of cars, Drive
 * advances it by sixty steps and End removes the cars, so each part of the measurement starts from
 * the same grid. The settings of the shared DynamicsManager are changed for the run and set back
 * after the last figure.
 */
using Zorvik.Assets.Circuits;
using Zorvik.Kivo.Race;
using Zorvik.Tests.Ai;
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Benchmarks;

/// <summary>Measures the simulation of twenty AI drivers who race each other.</summary>
public sealed class TwentyDrivers : ILongMeasurement
{
    private const int Cars = 20;
    private const int StepsPerCall = 60;

    private static readonly Section[] _plan =
    [
        Section.Straight(600f),
        Section.Corner(40f, 90f),
        Section.Straight(200f),
        Section.Corner(60f, -60f),
        Section.Straight(150f),
        Section.Corner(60f, 60f),
        Section.Straight(200f),
        Section.Corner(110f, 90f),
    ];

    private DriversField _field = null!;

    public IEnumerable<Figure> Measure()
    {
        // The corners of the plan add up to 180 degrees, 90 - 60 + 60 + 90, so the plan is laid
        // twice to close the circuit.
        Road road = CircuitLayout.LayOut([.. _plan, .. _plan], startLine: 300f, free: (0, 2));
        var holder = new SceneObject("track");
        new TrackMaking(road, new Roadside(road, road.Length - 50f, road.Length)).Build(holder, blockPoints: 60);
        RacingLine line = holder.AddRacingLines().RacingLine!;
        line.Initialize(isClosed: true);
        DynamicsManager.Instance.BehaviourAnalyzerType = typeof(SafetyRating);
        DynamicsManager.Instance.BehaviourAnalyzerOnlyOnHero = false;
        Begin(line);
        // Drive for three minutes first, until the runtime has optimised the drivers' code.
        for (int i = 0; i < 180; i++)
            Drive();
        double seconds = Measuring.ProcessorMilliseconds(Drive, times: 60) / 1000.0;
        yield return new Figure("Twenty drivers: simulated", Cars / seconds, "car-seconds/s");
        yield return new Figure("Twenty drivers: mean speed", _field.Cars.Average(static car => car.Velocity.Length) * 3.6, "km/h");
        yield return new Figure("Twenty drivers: allocated by a step", CountBytes(), "bytes");
        End();
        DynamicsManager.Instance.IsMultiThreaded = true;
        Begin(line);
        // The new field drives for as long as the first one did, so both allocation figures are
        // taken at the same stage of a race.
        for (int i = 0; i < 180; i++)
            Drive();
        yield return new Figure("Twenty drivers: allocated by a step on several threads", CountBytes(), "bytes");
        End();
        DynamicsManager.Instance.IsMultiThreaded = false;
        DynamicsManager.Instance.BehaviourAnalyzerType = null;
        DynamicsManager.Instance.BehaviourAnalyzerOnlyOnHero = true;
    }

    /// <summary>
    /// Lines the cars up 8 m apart on alternating sides: car 3 starts at -34 m and -2.5 m to the
    /// side. The extra damping falls from 20 for the first car to 1 for the last, so no two cars
    /// are equal.
    /// </summary>
    private void Begin(RacingLine line)
    {
        _field = new DriversField(line);
        for (int i = 0; i < Cars; i++)
            _field.Add(-10f - 8f * i, i % 2 == 0 ? 2.5f : -2.5f).ExtraDampingCoefficient = Cars - i;
        _field.Begin();
    }

    private void End()
    {
        _field.End();
        // Without this, the cars of the first field would still exist beside those of the second.
        foreach (CarDynamics car in _field.Cars)
            EngineObject.DestroyNow(car.SceneObject);
    }

    /// <summary>
    /// Returns the mean number of bytes per step over 1200 steps. The counter covers all threads of
    /// the process, which the figure for several threads needs.
    /// </summary>
    private double CountBytes()
    {
        const int calls = 20;
        long before = GC.GetTotalAllocatedBytes(precise: true);
        for (int i = 0; i < calls; i++)
            Drive();
        return (GC.GetTotalAllocatedBytes(precise: true) - before) / (double)(calls * StepsPerCall);
    }

    private void Drive()
    {
        // Offers DRS to every driver once per call, so once in sixty steps.
        foreach (CarDynamics car in _field.Cars)
            DriversField.DriverOf(car).OnDRSAvailable();
        for (int i = 0; i < StepsPerCall; i++)
            _field.Step();
    }
}
