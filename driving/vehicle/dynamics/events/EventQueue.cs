namespace Zorvik.Vehicle;

/// <summary>Passes events from any thread to the main thread. Listeners may use the queue themselves.</summary>
internal sealed class EventQueue<T>
{
    /// <summary>More than the usual number of events in a step.</summary>
    private const int Capacity = 8;

    private readonly Lock _locker = new();
    private List<T> _waiting = new(Capacity);
    private List<T>? _pool = new(Capacity);

    public bool IsEmpty
    {
        get
        {
            lock (_locker)
                return _waiting.Count == 0;
        }
    }

    /// <param name="deliver">Delivers all queued items. Posted to the main thread if the queue was empty before. Null to post nothing.</param>
    public void Add(T item, Action? deliver)
    {
        lock (_locker)
        {
            _waiting.Add(item);
            if (_waiting.Count > 1)
                return;
        }
        if (deliver is not null)
            global::Engine.MainThread.Post(deliver);
    }

    /// <summary>Adds an item unless it is already queued.</summary>
    public void AddOnce(T item, Action deliver)
    {
        lock (_locker)
        {
            if (_waiting.Contains(item))
                return;
            _waiting.Add(item);
            if (_waiting.Count > 1)
                return;
        }
        global::Engine.MainThread.Post(deliver);
    }

    /// <summary>Removes and returns all queued items in order. Pass the list to <see cref="Recycle"/> afterwards.</summary>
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
        lock (_locker)
            _pool = items;
    }

    public void Clear()
    {
        lock (_locker)
            _waiting.Clear();
    }
}
