namespace Engine;

/// <summary>Runs work that other threads post to the main thread.</summary>
public static class MainThread
{
    private static readonly Lock _lock = new();
    private static List<Action> _posted = [];
    private static List<Action> _running = [];
    private static int _threadId = Environment.CurrentManagedThreadId;

    public static bool IsCurrent => Environment.CurrentManagedThreadId == _threadId;

    /// <summary>Whether the main thread is currently running a worker's code.</summary>
    public static bool IsActingAsWorker => _threadId == 0;

    /// <summary>Runs an action later on the main thread, in the order of posting.</summary>
    public static void Post(Action work)
    {
        lock (_lock)
            _posted.Add(work);
    }

    /// <summary>Runs a worker's code on the main thread. The code must still post its engine calls, as on a worker thread.</summary>
    public static void RunAsWorker(Action work)
    {
        int thread = _threadId;
        _threadId = 0;
        try
        {
            work();
        }
        finally
        {
            _threadId = thread;
        }
    }

    internal static void Claim() => _threadId = Environment.CurrentManagedThreadId;

    internal static void RunPosted()
    {
        lock (_lock)
            (_posted, _running) = (_running, _posted);
        foreach (Action work in _running)
        {
            try
            {
                work();
            }
            catch (Exception error)
            {
                Log.Exception(error);
            }
        }
        _running.Clear();
    }

    internal static void Clear()
    {
        lock (_lock)
            _posted.Clear();
    }
}
