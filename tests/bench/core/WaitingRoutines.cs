using System.Collections;

namespace Zorvik.Benchmarks;

/// <summary>Measures the cost of waiting routines.</summary>
public sealed class WaitingRoutines : IMeasurement
{
    public IEnumerable<Figure> Measure()
    {
        for (int i = 0; i < 1000; i++)
            RoutineManager.Start(Wait(i));
        yield return new Figure("frame of 1,000 waiting routines", Measuring.Milliseconds(RoutineManager.UpdateRoutines), "ms");
        yield return new Figure("allocated by that frame", Measuring.AllocatedBytes(RoutineManager.UpdateRoutines), "bytes");

        // Half of the routines wait for a number of frames, an `int`, the others for seconds, a `float`.
        static IEnumerator Wait(int i)
        {
            while (true)
                yield return i % 2 == 0 ? (object)int.MaxValue : float.MaxValue;
        }
    }
}
