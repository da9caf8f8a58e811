namespace Engine;

/// <summary>Takes work that other threads leave for the game's own thread.</summary>
public static class MainThread
{
    private static readonly Lock _lock = new();
    private static List<Action> _posted = [];
    private static List<Action> _running = [];
    private static int _threadId = Environment.CurrentManagedThreadId;

    public static bool IsCurrent => Environment.CurrentManagedThreadId == _threadId;

    /// <summary>The game's own thread does a worker's part.</summary>
    public static bool IsActingAsWorker => _threadId == 0;

    /// <summary>Runs later, never inside this call, in the order of posting.</summary>
    public static void Post(Action work)
    {
        lock (_lock) _posted.Add(work);
    }

    /// <summary>
    /// Does here what workers do at other times. It finds the same as on their threads: it isn't current, and has to post what it wants of the engine.
    /// </summary>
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
        lock (_lock) (_posted, _running) = (_running, _posted);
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
        lock (_lock) _posted.Clear();
    }
}
