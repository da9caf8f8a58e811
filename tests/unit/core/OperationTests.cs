/*
 * Checks asynchronous operations on their own, in the queue of the AsyncOperationManager, and in
 * groups that run one by one or in parallel. Make creates operations that note their start and
 * their Done event in _calls, so the content of this list shows which ones ran and in which order.
 * Stepping the game loop moves the operations on, one yield per frame. Errors are logged, and each
 * expected message is named with ExpectError.
 */
using System.Collections;

namespace Zorvik.Tests.Core;

public sealed class OperationTests : GameTest
{
    private readonly List<string> _calls = [];

    /// <summary>Creates an operation that runs for some frames and then succeeds, reports an error or throws.</summary>
    private IAsyncOperation Make(string name, int frames = 0, string? error = null, bool throws = false)
    {
        var operation = new IAsyncOperation();
        operation.Name = name;
        operation.Enumerator = Body();
        operation.Done += done => _calls.Add($"{done.Name} done");
        return operation;

        // The body runs when the operation is executed, not when it is created. With zero frames
        // it reaches its end without a pause. If it throws, the error isn't set here, and the
        // operation has to take it from the exception.
        IEnumerator Body()
        {
            _calls.Add(name);
            for (int i = 0; i < frames; i++)
                yield return null;
            if (throws)
                throw new InvalidOperationException("torn");
            operation._SetError(error);
        }
    }

    /// <summary>
    /// Never ends by itself and stays at half progress, so just Abort can finish it.
    /// </summary>
    private sealed class Half : IAsyncOperation
    {
        public override bool HasProgress => true;
        public override float Progress => 0.5f;

        public override IEnumerator OnExecute()
        {
            while (true)
                yield return null;
        }
    }

    [Fact]
    public void AsyncOperationEndsWithSuccessOrAnError()
    {
        var plain = new IAsyncOperation();
        int done = 0;
        AsyncOperationEvent count = _ => done++;
        plain.Done += count;
        // The same handler is added twice and must be called twice.
        plain.Done += count;
        plain.Execute();
        Assert.True(plain is { IsDone: true, IsRunning: false, IsSuccessFull: true });
        Assert.Equal(2, done);

        IAsyncOperation bad = Make("bad", error: "no luck");
        IAsyncOperation torn = Make("torn", frames: 1, throws: true);
        bad.Execute();
        torn.Execute();
        StepFrames(2);
        ExpectError("[bad] no luck");
        ExpectError("InvalidOperationException: torn");
        // An exception is logged twice: once as itself and once as the error of the operation.
        ExpectError("[torn] InvalidOperationException: torn");
        Assert.True(bad is { IsDone: true, IsSuccessFull: false } && torn is { IsDone: true, IsSuccessFull: false });
        // Neither name is followed by "done": Done isn't raised for an operation that failed.
        Assert.Equal(["bad", "torn"], _calls);

        // The operation keeps its error in a second run, until it is reset.
        bad.Execute();
        Assert.False(bad.IsSuccessFull);
        bad.Reset();
        Assert.True(bad is { IsDone: false, IsSuccessFull: true });
    }

    [Fact]
    public void QueuedOperationsRunOneAfterTheOther()
    {
        AsyncOperationManager manager = AsyncOperationManager.Instance;
        manager.ClearStats();
        IAsyncOperation slow = Make("slow", frames: 3);
        slow.AllowSceneActivation = true;
        foreach (IAsyncOperation operation in new[] { Make("a"), Make("b"), slow, Make("last") })
            manager.AddQueuedOperation(operation);
        GameLoop.Step();
        // Operations that end at once don't cost a frame each. The queue goes on within the same
        // step until it meets one that has to wait.
        Assert.Equal(["a", "a done", "b", "b done", "slow"], _calls);
        Assert.Same(slow, manager.CurrentQueuedOperation);
        Assert.True(manager.HasAllowSceneActivationOperations);

        IAsyncOperation urgent = Make("urgent");
        manager.AddFirstQueuedOperation(urgent);
        GameLoop.Step();
        // The urgent operation runs while the slow one is under way and takes its place as the
        // current one, which is empty afterwards. The slow one isn't held up: it pauses in steps
        // one to three and ends in the fourth.
        Assert.Equal(["urgent", "urgent done"], _calls[5..]);
        Assert.Null(manager.CurrentQueuedOperation);
        StepFrames(2);
        Assert.Equal(["slow done", "last", "last done"], _calls[7..]);
        Assert.False(manager.HasQueuedOperations || manager.HasAllowSceneActivationOperations);
        Assert.Equal(["a", "b", "last", "slow", "urgent"], manager.Stats.Keys.Order());
    }

    [Fact]
    public void AbortedOperationsAreRemovedFromTheQueue()
    {
        AsyncOperationManager manager = AsyncOperationManager.Instance;
        IAsyncOperation running = Make("running", frames: 5);
        running.AllowSceneActivation = true;
        IAsyncOperation waiting = Make("waiting");
        manager.AddQueuedOperation(running);
        manager.AddQueuedOperation(waiting);
        GameLoop.Step();
        waiting.Abort();
        running.Abort();
        // Aborting a running operation raises Done. One that was still waiting disappears without
        // having started and without an event.
        Assert.Equal(["running", "running done"], _calls);
        Assert.False(manager.HasAllowSceneActivationOperations);
        Assert.Null(manager.CurrentQueuedOperation);
        // Aborting again what has already left the queue must change nothing.
        manager.Aborts(waiting);
        StepFrames(5);
        Assert.Equal(["running", "running done"], _calls);
    }

    [Fact]
    public void QueuedGroupContinuesAfterAnError()
    {
        var group = new QueuedAsyncOperations();
        IAsyncOperation second = Make("second", frames: 2, error: "flat tyre");
        foreach (IAsyncOperation operation in new[] { Make("first"), second, Make("third") })
            group.AddOperation(operation);
        group.Done += _ => _calls.Add("group done");
        group.Execute();
        // The first operation ended during Execute and has left the group, so the second is now
        // the running one and has index 0.
        Assert.Equal("second", group.FormatName);
        // A running operation still runs to its end after it was removed.
        group.RemoveOperationAt(0);
        group.AddOperation(Make("fourth"));
        StepFrames(3);
        // The same message is expected twice, and the group also ends with this error as its own.
        // For that reason its Done handler adds nothing to the list below, although the remaining
        // operations still ran.
        ExpectError("[second] flat tyre");
        ExpectError("[second] flat tyre");
        Assert.Equal(["first", "first done", "second", "third", "third done", "fourth", "fourth done"], _calls);
        Assert.True(group is { IsDone: true, Error: "flat tyre", OperationCount: 0, FormatName: "", Progress: 0f });
    }

    [Fact]
    public void ParallelGroupReportsErrorsAndEndsWithItsLastOperation()
    {
        var group = new ParallelAsyncOperations { Name = "group" };
        var finished = new IAsyncOperation();
        finished.Execute();
        var complaining = new IAsyncOperation { Name = "complaining" };
        complaining.Enumerator = Complain();
        group.AddOperation(finished);
        group.AddOperation(complaining);
        group.AddOperation(Make("short", frames: 1));
        group.Execute();
        // The operation that was finished beforehand no longer counts once the group runs.
        Assert.Equal(2, group.OperationCount);
        StepFrames(6);
        ExpectError("[complaining] late");
        ExpectError("[group] late");
        Assert.True(group is { IsDone: true, Error: "late", OperationCount: 0 });

        IEnumerator Complain()
        {
            yield return null;
            // The error is set before the body ends. The group must keep it and still wait for its
            // last operation.
            complaining._SetError("late");
            yield return 3;
        }
    }

    [Fact]
    public void AbortingAnOperationGroupAbortsItsOperations()
    {
        var parallel = new ParallelAsyncOperations();
        IAsyncOperation half = parallel.AddOperation(new Half());
        parallel.AddOperation(Make("other", frames: 10));
        var queued = new QueuedAsyncOperations();
        IAsyncOperation current = queued.AddOperation(new Half());
        queued.AddOperation(Make("never"));
        parallel.Execute();
        queued.Execute();
        StepFrames(2);
        Assert.True(parallel.HasProgress);
        // Neither the operation running beside it nor the one waiting behind it changes the
        // reported half.
        Assert.Equal(0.5f, parallel.Progress);
        Assert.Equal(0.5f, queued.Progress);

        parallel.Abort();
        queued.Abort();
        // Twelve frames are more than the ten that the other operation would have taken. Its Done
        // event still appears just once, from the abort, and the waiting operation never starts.
        StepFrames(12);
        Assert.All((IAsyncOperation[])[parallel, half, queued, current], operation =>
            Assert.True(operation is { IsRunning: false, IsDone: true })
        );
        Assert.Equal(["other", "other done"], _calls);
    }
}
