namespace Engine;

/// <summary>Where other threads leave work for the game's own thread.</summary>
public static class MainThread
{
    private static readonly Lock _lock = new();
    private static List<Action> _posted = [];
    private static List<Action> _running = [];
    private static int _threadId = Environment.CurrentManagedThreadId;

    public static bool IsCurrent => Environment.CurrentManagedThreadId == _threadId;

    /// <summary>Runs later, never inside this call, in the order of posting.</summary>
    public static void Post(Action work)
    {
        lock (_lock) _posted.Add(work);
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
