/*
 * Checks when routines resume, in which order they run and how they end. The tests start iterators
 * through RoutineManager and drive the game loop with Step, which raises _frame before each pass.
 * Record puts that number in front of its entry in _calls, so the lists show both the order and
 * the pass. An entry that starts with 0 ran inside the call to Start, before any pass.
 */
using System.Collections;

namespace Zorvik.Tests.Core;

public sealed class RoutineTests : GameTest
{
    private readonly List<string> _calls = [];
    private int _frame;

    private void Record(string what) => _calls.Add($"{_frame} {what}");

    private void Step(int frames = 1)
    {
        for (int i = 0; i < frames; i++)
        {
            _frame++;
            GameLoop.Step();
        }
    }

    private IEnumerator Waits(object? wait, string name = "over")
    {
        yield return wait;
        Record(name);
    }

    /// <summary>
    /// An int counts passes, and 0 waits one pass just like 1 and null. A float counts seconds:
    /// 0.5f takes 30 passes, which makes 60 passes a second. The double 5.0 is not treated as
    /// seconds and waits a single pass.
    /// </summary>
    [Theory]
    [InlineData(null, 1)]
    [InlineData(0, 1)]
    [InlineData(1, 1)]
    [InlineData(3, 3)]
    [InlineData(0.5f, 30)]
    [InlineData(5.0, 1)]
    public void RoutineWaitsForYieldedFramesOrSeconds(object? wait, int passes)
    {
        // Game time stands still here, so the 0.5f case also shows that waits in seconds ignore
        // the time scale.
        Clock.TimeScale = 0f;
        RoutineEx routine = RoutineManager.Start(Waits(wait));
        Step(passes - 1);
        Assert.False(routine.IsDone);
        Step();
        Assert.True(routine.IsDone);
        Assert.Equal([$"{passes} over"], _calls);
    }

    [Fact]
    public void NestedRoutinesRunInOrder()
    {
        RoutineEx handle = RoutineManager.Start(Outer());
        // Start runs a routine up to its first real wait. Short ends without waiting, so Outer
        // goes on at once and no pass is lost.
        Assert.Equal(["0 outer", "0 short", "0 after short"], _calls);
        _calls.Clear();
        RoutineEx waiting = RoutineManager.Start(Waits(handle, "follower"));
        Step(2);
        // The inner wait ends in pass 2, and both the outer routine and the one waiting for its
        // handle go on in that same pass.
        Assert.Equal(["2 inner", "2 end", "2 follower"], _calls);
        Assert.True(waiting.IsDone);

        IEnumerator Outer()
        {
            Record("outer");
            yield return Short();
            Record("after short");
            yield return Waits(2, "inner");
            Record("end");
        }

        IEnumerator Short()
        {
            Record("short");
            yield break;
        }
    }

    [Fact]
    public void RoutineStartedByAnotherIsSteppedTwiceInThatFrame()
    {
        RoutineManager.Start(Starter());
        Step();
        // The new routine runs to its yield inside Start and is stepped again later in the same
        // pass, so its wait for null ends in pass 1 and not in pass 2.
        Assert.Equal(["1 started"], _calls);

        IEnumerator Starter()
        {
            yield return null;
            RoutineManager.Start(Waits(null, "started"));
        }
    }

    [Fact]
    public void RoutineContinuesAfterItsNestedRoutineFails()
    {
        RoutineManager.Start(Outer());
        RoutineEx other = RoutineManager.Start(Waits(null, "other"));
        Step();
        ExpectError("bad body");
        // The exception is logged and ends only the nested routine. Outer resumes as if it had
        // finished, and the unrelated routine is still stepped in that pass.
        Assert.Equal(["1 went on", "1 other"], _calls);
        Assert.True(other.IsDone);

        IEnumerator Outer()
        {
            yield return Failing();
            Record("went on");
        }

        static IEnumerator Failing()
        {
            yield return null;
            throw new InvalidOperationException("bad body");
        }
    }

    [Fact]
    public void StoppedRoutineAbortsItsOperationAndRunsFinally()
    {
        var operation = new IAsyncOperation(Waits(1000), "nested");
        RoutineEx own = null!;
        RoutineEx stopped = RoutineManager.Start(Holds());
        RoutineEx follower = RoutineManager.Start(Waits(stopped, "follower"));
        Step();
        Assert.True(operation.IsRunning);
        RoutineManager.Stop(stopped);
        // Stopping a finished routine or null does nothing, which the single "freed" entry
        // confirms.
        RoutineManager.Stop(stopped);
        RoutineManager.Stop(null);
        // Stop takes effect before it returns: the yielded operation is ended too, and the finally
        // block runs in pass 1. The follower notices only in the next pass.
        Assert.True(stopped.IsDone && operation is { IsRunning: false, IsDone: true });
        Step();
        Assert.True(follower.IsDone);
        Assert.Equal(["1 freed", "2 follower"], _calls);

        _calls.Clear();
        own = RoutineManager.Start(StopsItself());
        Step(2);
        Assert.Equal(["3 still here", "3 left"], _calls);

        IEnumerator Holds()
        {
            try
            {
                yield return operation;
            }
            finally
            {
                Record("freed");
            }
        }

        IEnumerator StopsItself()
        {
            try
            {
                // This wait lets Start return and assign own. Without it, the routine would pass
                // null to Stop.
                yield return null;
                RoutineManager.Stop(own);
                // A routine that stops itself still runs to its next yield. Only then does its
                // finally block run, in the same pass, and the code after that yield is skipped.
                Record("still here");
                yield return null;
                Record("never");
            }
            finally
            {
                Record("left");
            }
        }
    }

    [Fact]
    public void LongWaitLogsRepeatedWarnings()
    {
        var warnings = new List<string>();
        Log.LineHandler listen = (message, _, level) =>
        {
            if (level == LogLevel.Warning)
                warnings.Add(message);
        };
        Log.Written += listen;
        bool holds = true;
        RoutineEx routine = RoutineManager.Start(RoutineTools.CustomWhile(() => holds, "Test", "Waiting...", 0.95f));
        for (int i = 0; i < 25; i++)
            GameLoop.Step(10.0);
        // The handler is removed before the first assertion, since a failing one would leave it
        // attached to the static event.
        Log.Written -= listen;
        Assert.Equal(["[Test + CustomWhile] Waiting...", "[Test + CustomWhile] Waiting..."], warnings);
        holds = false;
        Step();
        Assert.True(routine.IsDone);
        // The condition stays true forever, yet this variant is done as soon as it is started.
        Assert.True(RoutineManager.Start(RoutineTools.EditorCustomWhile(() => true, "Test", "", 1f)).IsDone);
    }
}
