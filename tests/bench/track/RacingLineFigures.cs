/*
 * Lays out a circuit, builds its track and times the creation of its racing lines, then sends
 * twenty cars along one of them. The steps of the setup depend on each other: checkpoints are
 * picked from the initialized line, and the cars' analyzers receive both. Follow is the step that
 * is measured afterwards. It moves one shared distance on and derives each car's place from it, so
 * calls continue where the last one stopped.
 */
using System.Diagnostics;
using Zorvik.Assets.Circuits;
using Zorvik.Tests.Vehicle;
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Benchmarks;

/// <summary>Measures computing the racing lines of a long circuit, and updating the race progress of twenty cars.</summary>
public sealed class RacingLineFigures : ILongMeasurement
{
    private const int Cars = 20;
    private const float MetresPerStep = 1.2f;

    /// <summary>Half of a 5 km circuit. The other half is identical.</summary>
    private static readonly Section[] _plan =
    [
        Section.Straight(1250f),
        Section.Corner(40f, 110f),
        Section.Straight(250f),
        Section.Corner(60f, -80f),
        Section.Straight(250f),
        Section.Corner(50f, 100f),
        Section.Straight(400f),
        Section.Corner(90f, 50f),
    ];

    private readonly List<CarDynamics> _cars = [];
    /// <summary>
    /// Set by Measure before the first call of Follow, which relies on it.
    /// </summary>
    private RacingLine _line = null!;
    private float _driven;

    public IEnumerable<Figure> Measure()
    {
        Road road = CircuitLayout.LayOut([.. _plan, .. _plan], startLine: 300f, free: (0, 2));
        var holder = new SceneObject("track");
        new TrackMaking(road, new Roadside(road, road.Length - 50f, road.Length)).Build(holder, blockPoints: 60);
        // Both clocks are read after the track is built, so building it counts in neither figure.
        // The processor time adds up all threads and can exceed the elapsed time.
        TimeSpan before = Environment.CpuUsage.TotalTime;
        long start = Stopwatch.GetTimestamp();
        RacingLineComponent lines = holder.AddRacingLines();
        yield return new Figure(
            $"Racing lines: compute for {road.Length / 1000f:0.0} km",
            Stopwatch.GetElapsedTime(start).TotalSeconds,
            "s"
        );
        yield return new Figure("Racing lines: processor time for both", (Environment.CpuUsage.TotalTime - before).TotalSeconds, "s");

        _line = lines.RacingLine!;
        _line.Initialize(isClosed: true);
        // Puts four checkpoints at the quarters of the line. Multiplying before dividing keeps the
        // rounding below one item: 1002 items give the indices 0, 250, 501 and 751.
        Checkpoint[] checkpoints =
        [
            .. Enumerable
                .Range(0, 4)
                .Select(i => _line.Item(i * _line.ItemCount / 4))
                .Select(static item => new Checkpoint(
                    item.Position,
                    new Plane(item.Forward, item.Position),
                    item.Index == 0,
                    false,
                    false
                )),
        ];
        for (int i = 0; i < Cars; i++)
        {
            // The cars start three items apart, from item 5 for the hero to item 62 for the last
            // car.
            CarDynamics car = RoadCar.Make(_line.Item(i * 3 + 5).Position, isHero: i == 0);
            car.Analyzer.CreateRacingLineAnalyzer(_line, lines.ReversedRacingLine, false, false, false, checkpoints, raceLapCount: 1000);
            car.RacingLineAnalyzer!.RaceLapIndexBegin = 0;
            car.RacingLineAnalyzer.TryInitialize(false, true, false, initializeRaceData: true, null);
            _cars.Add(car);
        }
        // Drives 3.6 km before measuring, so the costs of the first steps stay out of the figures.
        for (int i = 0; i < 3000; i++)
            Follow();
        yield return new Figure("Race progress: twenty cars, a step", Measuring.ProcessorMilliseconds(Follow, times: 5000), "ms");
        yield return new Figure("Race progress: allocated by a step", Measuring.AllocatedBytes(Follow, times: 5000), "bytes");
        yield return new Figure("Race progress: mean laps", _cars.Average(static car => car.RacingLineAnalyzer!.RaceLapIndex), "");
    }

    private void Follow()
    {
        _driven += MetresPerStep;
        for (int i = 0; i < Cars; i++)
        {
            // Turns metres into a fractional item index, wrapped at the end of the line. With 5000
            // m and 1000 items, 5012 m becomes 2.4: item 2, and 0.4 of the way to the next one.
            float way = (_driven + i * 12f) % _line.Length / _line.Length * _line.ItemCount;
            RacingLineItem item = _line.Item((int)way);
            CarDynamics car = _cars[i];
            // The fraction blends between two neighbouring items. The sine makes the car weave
            // across the line, and adding i keeps the cars from weaving in step.
            Vector3 place = Vector3.Lerp(item.Position, item.NextItem!.Position, way - item.Index) + item.Right * MathF.Sin(way * 0.3f + i);
            car.SetTransform(place, Quaternion.LookRotation(item.Forward), Vector3.Zero);
            // A step of 1.2 m at 60 steps a second is 72 m/s, which matches the distance the car
            // is moved.
            car.Velocity = item.Forward * (MetresPerStep * 60f);
            car.RacingLineAnalyzer!.TryUpdate(place, stayOnItemSeries: false, isGoingBackInTime: false, 500f);
            car.RaiseCheckpointCrossedEvents();
        }
    }
}
