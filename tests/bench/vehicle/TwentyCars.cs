/*
 * Runs a race of twenty cars and derives all figures from it: the simulation rate, the
 * allocations, the mean speed and the laps of the slowest car. The speed and laps describe the
 * race after the timed calls.
 */
using Zorvik.Assets;
using Zorvik.Tests.Vehicle;

namespace Zorvik.Benchmarks;

/// <summary>Measures twenty complete cars on the circuit Larkmoor, on one thread, including physics.</summary>
public sealed class TwentyCars : ILongMeasurement
{
    private const int Cars = 20;
    private const int StepsPerCall = 60;

    /// <summary>
    /// Measure creates the race before the first call of Drive, which advances it.
    /// </summary>
    private CircuitRace _race = null!;

    public IEnumerable<Figure> Measure()
    {
        AssetsBuilder.Build(Device.ReadOnlyFolder);
        _race = CircuitRace.OnLarkmoor(Cars);
        // One call counts as one second of driving for each car: if it takes 0.5 s, the rate is 40
        // car-seconds per second.
        double seconds = Measuring.ProcessorMilliseconds(Drive, times: 90) / 1000.0;
        yield return new Figure("Twenty cars: simulated", Cars / seconds, "car-seconds/s");
        yield return new Figure("Twenty cars: allocated by a step", Measuring.AllocatedBytes(Drive, times: 20) / StepsPerCall, "bytes");
        yield return new Figure("Twenty cars: mean speed", _race.Racers.Average(static racer => racer.Car.Velocity.Length) * 3.6, "km/h");
        yield return new Figure("Twenty cars: laps of the slowest", _race.Racers.Min(_race.GetLaps), "");
    }

    private void Drive()
    {
        for (int i = 0; i < StepsPerCall; i++)
            _race.Step();
    }
}
