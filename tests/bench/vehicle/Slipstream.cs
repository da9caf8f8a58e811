/*
 * Places two equal cars one behind the other on a long straight, lets both drive at full throttle
 * and reports how much faster the second is when it has caught up. Measure lays out a closed
 * circuit, adds the cars to a DriversField, and steps the field until the gap has closed or the
 * steps run out.
 */
using Zorvik.Assets.Circuits;
using Zorvik.Common;
using Zorvik.Tests.Ai;
using Zorvik.Tests.Vehicle;
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Benchmarks;

/// <summary>Measures how much speed a car gains in the slipstream of an equal car. Both are at full throttle on a straight.</summary>
public sealed class Slipstream : IMeasurement
{
    /// <summary>
    /// In metres per second, so both cars start at 216 km/h.
    /// </summary>
    private const float Start = 60f;
    private const float Gap = 15f;
    private const float Length = 5.4f;

    public IEnumerable<Figure> Measure()
    {
        // The two corners turn by 180 degrees each, which closes the circuit with two parallel
        // straights.
        Road road = CircuitLayout.LayOut(
            [Section.Straight(1500f), Section.Corner(100f, 180f), Section.Straight(1500f), Section.Corner(100f, 180f)],
            startLine: 100f,
            free: (0, 2)
        );
        var holder = new SceneObject("track");
        new TrackMaking(road, new Roadside(road, road.Length - 50f, road.Length)).Build(holder, blockPoints: 60);
        RacingLine line = holder.AddRacingLines().RacingLine!;
        line.Initialize(isClosed: true);

        var field = new DriversField(line);
        CarDynamics first = field.Add(-Gap, isHero: true);
        CarDynamics second = field.Add(-2f * Gap);
        foreach (CarDynamics car in field.Cars)
        {
            car.IsAutomatic = false;
            car.Inputs = new Driver { Throttle = 1f };
        }
        field.Begin();
        // Both cars get the same speed after the field has begun, so any later difference comes
        // from the run itself.
        foreach (CarDynamics car in field.Cars)
            car.Velocity = car.ForwardVector * Start;
        // Stops when the cars' positions are 6.4 m apart, a car's length and one metre, or after
        // 900 steps if the second car never gets that close.
        for (int i = 0; i < 900 && (first.Position - second.Position).Length > Length + 1f; i++)
            field.Step();
        yield return new Figure(
            "Slipstream: gain on an equal car, from 15 m behind up to it",
            (second.LongitudinalVelocity - first.LongitudinalVelocity) * Constants.MpsToKmph,
            "km/h"
        );
        field.End();
        foreach (CarDynamics car in field.Cars)
            EngineObject.DestroyNow(car.SceneObject);
    }
}
