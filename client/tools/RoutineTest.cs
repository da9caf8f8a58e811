/*
 * Starts sample routines on the RoutineManager and logs each step, so that a developer can check
 * the order. The yielded value decides the wait: null for the next update, an int for frames, a
 * float for seconds, and another routine until that one ends. The first button runs Test1 and
 * Test2 side by side; the second runs a load between two transitions.
 */
using System.Collections;

/// <summary>For developers: runs routines that wait for each other, for frames and for seconds. The log shows their order.</summary>
public sealed class RoutineTest : DebugPanel
{
    private const float LoadingSeconds = 0.1f;

    private protected override void Fill(DeveloperWindow window) =>
        window.Buttons((nameof(Test1), Begin), (nameof(TestLoad), static () => RoutineManager.Start(TestLoad())));

    internal static void Begin()
    {
        Log.Info($"===={nameof(RoutineManager.Start)} {nameof(Test1)}====");
        RoutineManager.Start(Test1());
        Log.Info($"===={nameof(RoutineManager.Start)} {nameof(Test2)}====");
        // Starts without waiting for Test1 to end, so the log shows how the two interleave.
        RoutineManager.Start(Test2());
    }

    internal static IEnumerator TestLoad()
    {
        yield return Transition();
        yield return Load();
        yield return Transition();
    }

    /// <summary>
    /// The inner routines are created here, but their code runs only when they are advanced, so
    /// "SubTest1:0" comes after "Test1:1".
    /// </summary>
    private static IEnumerator Test1() => WaitAndGoOn(nameof(Test1), 1, SubTest1());

    private static IEnumerator SubTest1() => WaitAndGoOn(nameof(SubTest1), 0, SubSubTest1());

    private static IEnumerator SubSubTest1() => WaitAndGoOn(nameof(SubSubTest1), 3, null);

    private static IEnumerator Test2() => WaitAndGoOn(nameof(Test2), null, null);

    /// <param name="frames">Null waits for the next update.</param>
    private static IEnumerator WaitAndGoOn(string name, int? frames, IEnumerator? next)
    {
        Log.Info($"{name}:0");
        // Boxing an int? gives a plain int or null, so the manager sees the same as for a literal.
        yield return frames;
        Log.Info($"{name}:1");
        if (next is not null)
            yield return next;
    }

    private static IEnumerator Transition()
    {
        Log.Info("Begin transition");
        for (int i = 0; i < 3; i++)
        {
            yield return null;
            Log.Info($"fade {i}");
        }
        Log.Info("End transition");
    }

    private static IEnumerator Load()
    {
        Log.Info("Begin load");
        // Has to stay a float, because an int would mean frames.
        yield return LoadingSeconds;
        Log.Info("End load");
    }
}
