namespace Zorvik.Multithreading;

/// <summary>A function and its argument.</summary>
public record struct TaskInfo(Action<object?> callback, object? args);

/// <summary>The game's own worker threads. They process one queue in order. Callers wait while the queue is full.</summary>
public sealed class ThreadPool
{
    private const int DefaultQueueSize = 128;
    private const int DefaultThreadCount = 10;

    private static readonly Lock _instanceLock = new();
    private static volatile ThreadPool? _instance;

    private readonly Thread[] _threadPool;

    // A ring buffer. Its lock also guards the pointers and the count.
    private readonly TaskInfo[] _taskQueue;
    private readonly object _queueLock = new();
    private int _putPointer;
    private int _getPointer;
    private int _taskCount;

    private readonly SemaphoreSlim _freeSlots;

    /// <summary>Creates a pool. Its threads aren't bound to processors: the mask is ignored.</summary>
    public ThreadPool(int queueSize, int threadCount, long cpuMask)
    {
        _ = cpuMask;
        if (threadCount == 0)
            threadCount = Environment.ProcessorCount;
        _taskQueue = new TaskInfo[queueSize];
        _freeSlots = new SemaphoreSlim(queueSize, queueSize);
        _threadPool = new Thread[Math.Max(1, threadCount)];
        for (int i = 0; i < _threadPool.Length; i++)
        {
            _threadPool[i] = new Thread(ThreadFunc) { IsBackground = true };
            if (!IsSingle)
                _threadPool[i].Priority = ThreadPriority.Highest;
            _threadPool[i].Start();
        }
    }

    public static bool HasInstance => _instance is not null;

    private bool IsSingle => _threadPool.Length == 1;

    /// <summary>Creates the pool with the default settings. Returns false if it already exists.</summary>
    public static bool TryInitInstance() => TryInitInstance(DefaultQueueSize, DefaultThreadCount, (1L << Environment.ProcessorCount) - 2);

    /// <summary>Creates the pool. Returns false and changes nothing if it already exists.</summary>
    public static bool TryInitInstance(int queueSize, int threadCount, long cpuMask)
    {
        lock (_instanceLock)
        {
            if (_instance is not null)
                return false;
            _instance = new ThreadPool(queueSize, threadCount, cpuMask);
            return true;
        }
    }

    /// <summary>Queues a function for the worker threads. Creates the default pool if there is none.</summary>
    public static void QueueUserWorkItem(Action<object?> callback, object? state)
    {
        if (_instance is null)
            TryInitInstance();
        _instance!.EnqueueTask(callback, state);
    }

    /// <summary>Queues a function. Returns false instead of waiting if the queue is full.</summary>
    internal static bool TryQueueUserWorkItem(Action<object?> callback, object? state)
    {
        if (_instance is null)
            TryInitInstance();
        if (!_instance!._freeSlots.Wait(0))
            return false;
        _instance.Enqueue(callback, state);
        return true;
    }

    public void EnqueueTask(Action<object?> callback, object? state)
    {
        _freeSlots.Wait();
        Enqueue(callback, state);
    }

    private void Enqueue(Action<object?> callback, object? state)
    {
        lock (_queueLock)
        {
            _taskQueue[_putPointer] = new TaskInfo(callback, state);
            _putPointer = Next(_putPointer);
            _taskCount++;
            Monitor.Pulse(_queueLock);
        }
    }

    private void ThreadFunc()
    {
        while (true)
        {
            TaskInfo task = Dequeue();
            try
            {
                task.callback(task.args);
            }
            catch (Exception error)
            {
                LogException(task.callback, error);
            }
        }
    }

    /// <summary>
    /// Takes a function from the queue, or waits for one. Uses a monitor, because waiting for a semaphore would cost more processor time.
    /// </summary>
    private TaskInfo Dequeue()
    {
        TaskInfo task;
        lock (_queueLock)
        {
            while (_taskCount == 0)
                Monitor.Wait(_queueLock);
            _taskCount--;
            task = _taskQueue[_getPointer];
            _taskQueue[_getPointer] = default;
            _getPointer = Next(_getPointer);
        }
        _freeSlots.Release();
        return task;
    }

    private int Next(int pointer) => pointer + 1 == _taskQueue.Length ? 0 : pointer + 1;

    private void LogException(Action<object?> callback, Exception error)
    {
        string kind = IsSingle ? "singlethreaded" : "multithreaded";
        object? owner = IsSingle ? callback.Target : callback.Target?.GetType().Name;
        Log.Error($"An exception was met while executing {kind} task {owner}::{callback.Method} : \nDetails : {error}");
    }
}
