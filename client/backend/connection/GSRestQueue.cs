/*
 * Runs queued routines in the order of their arrival through a single executor routine, which
 * AddToQueue starts when none is running and which raises QueueFinished once the queue is empty.
 */
using System.Collections;

namespace Zorvik.Network;

/// <summary>Runs routines one after another.</summary>
public static class GSRestQueue
{
    private static readonly Queue<IEnumerator> _queue = [];
    private static RoutineEx? _queueExecutor;
    private static Listeners<Action> _queueFinished;

    /// <summary>
    /// Static state outlives a game loop, so leftover routines and listeners are dropped here.
    /// </summary>
    static GSRestQueue() =>
        GameLoop.Ended += static () =>
        {
            _queue.Clear();
            _queueExecutor = null;
            _queueFinished = default;
        };

    public static event Action QueueFinished
    {
        add => _queueFinished.Add(value);
        remove => _queueFinished.Remove(value);
    }

    public static void AddToQueue(IEnumerator routine)
    {
        _queue.Enqueue(routine);
        if (_queueExecutor is null or { IsDone: true })
            _queueExecutor = RoutineManager.Start(Execute());
    }

    private static IEnumerator Execute()
    {
        while (_queue.TryDequeue(out IEnumerator? routine))
            yield return routine;
        // Cleared before the event, so that a listener that queues a routine starts a new
        // executor.
        _queueExecutor = null;
        _queueFinished.Alive?.Invoke();
    }
}
