namespace Zorvik.Vehicle;

/// <summary>
/// Events on their way from any thread to the main one. Nothing is called while its lock is held, so listeners may do what they like.
/// </summary>
internal sealed class EventQueue<T>
{
    /// <summary>Room for more events than ever wait in a step.</summary>
    private const int Capacity = 8;

    private readonly Lock _locker = new();
    private List<T> _waiting = new(Capacity);
    private List<T>? _pool = new(Capacity);

    public bool IsEmpty
    {
        get
        {
            lock (_locker) return _waiting.Count == 0;
        }
    }

    /// <param name="deliver">Posted to the main thread with the first item that waits; it delivers all of them.</param>
    public void Add(T item, Action? deliver)
    {
        lock (_locker)
        {
            _waiting.Add(item);
            if (_waiting.Count > 1) return;
        }
        if (deliver is not null) global::Engine.MainThread.Post(deliver);
    }

    /// <summary>Leaves an item alone that waits already.</summary>
    public void AddOnce(T item, Action deliver)
    {
        lock (_locker)
        {
            if (_waiting.Contains(item)) return;
            _waiting.Add(item);
            if (_waiting.Count > 1) return;
        }
        global::Engine.MainThread.Post(deliver);
    }

    /// <summary>Takes everything that waits, in order. Hand the list back when it is told.</summary>
    public List<T> TakeAll()
    {
        lock (_locker)
        {
            List<T> items = _waiting;
            _waiting = _pool ?? new List<T>(Capacity);
            _pool = null;
            return items;
        }
    }

    public void Recycle(List<T> items)
    {
        items.Clear();
        lock (_locker) _pool = items;
    }

    public void Clear()
    {
        lock (_locker) _waiting.Clear();
    }
}
