using Zorvik.Vehicle;

namespace Zorvik.Assets.Cars;

/// <summary>Measures how a car accelerates and slows down on a straight line. AI drivers use the measurements to decide when to brake.</summary>
internal static class StraightLineTable
{
    private const float SpacingInKmph = 10f;

    /// <summary>In m/s². With a lower acceleration, the car has reached its top speed.</summary>
    private const float MinAcceleration = 0.05f;

    /// <summary>The interval at which the acceleration is checked. Must be longer than a gear shift, which interrupts the acceleration.</summary>
    private const float SecondsWithoutGain = 2f;

    private const float MaxRunSeconds = 90f;

    /// <summary>In m/s.</summary>
    private const float Standstill = 0.1f;

    /// <summary>The car's state when it passed one of the table's speeds.</summary>
    private readonly record struct Passing(float Time, float Distance, float Velocity);

    /// <summary>Returns the measurements by increasing speed, up to the car's top speed.</summary>
    public static LinearMotionData[] Measure(CarTestBench bench)
    {
        List<Passing> speedingUp = SpeedUp(bench);
        Passing[] braking = SlowDown(bench, speedingUp, brakePedal: 1f);
        Passing[] rolling = SlowDown(bench, speedingUp, brakePedal: 0f);
        var table = new LinearMotionData[speedingUp.Count];
        for (int i = 0; i < table.Length; i++)
        {
            int next = Math.Min(i + 1, table.Length - 1);
            int previous = Math.Max(i - 1, 0);
            table[i] = new LinearMotionData
            {
                LongitudinalVelocity = speedingUp[i].Velocity,
                UnloadedEngineDeceleration = Acceleration(rolling[next], rolling[previous]),
            };
            Fill(table[i].LoadedEngineMeasure, speedingUp[i], speedingUp[next], Acceleration(speedingUp[previous], speedingUp[next]));
            Fill(table[i].MaxBrakingMeasure, braking[i], braking[0], Acceleration(braking[next], braking[previous]));
        }
        return table;
    }

    /// <summary>Accelerates from a standstill to the top speed.</summary>
    private static List<Passing> SpeedUp(CarTestBench bench)
    {
        var passings = new List<Passing> { default };
        bench.Place();
        float time = 0f;
        Passing last = default;
        while (time < MaxRunSeconds)
        {
            bench.Step(enginePedal: 1f, brakePedal: 0f, steering: 0f);
            time += bench.TimeStep;
            if (bench.VelocityInKmph >= passings.Count * SpacingInKmph)
                passings.Add(RecordPassing(bench, time));
            if (time - last.Time < SecondsWithoutGain)
                continue;
            Passing now = RecordPassing(bench, time);
            if (last.Velocity > 0f && Acceleration(last, now) < MinAcceleration)
                break;
            last = now;
        }
        Passing top = RecordPassing(bench, time);
        if (top.Velocity > passings[^1].Velocity)
            passings.Add(top);
        return passings;
    }

    /// <summary>Slows the car down from its top speed to a standstill. Returns the time and distance at which it passed each speed.</summary>
    private static Passing[] SlowDown(CarTestBench bench, List<Passing> velocities, float brakePedal)
    {
        var passings = new Passing[velocities.Count];
        bench.Place(velocities[^1].Velocity * Constants.MpsToKmph);
        float time = 0f;
        int next = passings.Length - 1;
        passings[next--] = RecordPassing(bench, time);
        while (next >= 0 && time < MaxRunSeconds)
        {
            bench.Step(enginePedal: 0f, brakePedal, steering: 0f);
            time += bench.TimeStep;
            if (bench.Car.LongitudinalVelocity <= MathF.Max(velocities[next].Velocity, Standstill))
                passings[next--] = RecordPassing(bench, time);
        }
        // If the car rolls for too long, the last measurements are extrapolated.
        for (; next >= 0; next--)
        {
            Passing after = passings[next + 1];
            Passing before = passings[next + 2];
            passings[next] = new Passing(
                after.Time * 2f - before.Time,
                after.Distance * 2f - before.Distance,
                after.Velocity * 2f - before.Velocity
            );
        }
        return passings;
    }

    private static Passing RecordPassing(CarTestBench bench, float time) => new(time, bench.Car.Distance, bench.Car.LongitudinalVelocity);

    private static void Fill(LinearMotionMeasure measure, Passing start, Passing end, float acceleration)
    {
        measure.ElapsedTime = end.Time - start.Time;
        measure.InitialLongitudinalVelocity = start.Velocity;
        measure.LongitudinalVelocity = end.Velocity;
        measure.Distance = end.Distance - start.Distance;
        measure.LocalAcceleration = new Vector3(0f, 0f, acceleration);
    }

    private static float Acceleration(Passing earlier, Passing later) => (later.Velocity - earlier.Velocity) / (later.Time - earlier.Time);
}
