namespace Zorvik.Ai;

/// <summary>
/// The last events of a driver, starting with the oldest. Written on a worker thread, so read it only after the drivers' loop is complete.
/// </summary>
public sealed class AiDebugHistory
{
    private readonly Dictionary<Type, Stack<IAiDebugHistoryEvent>> _eventsPools = [];

    /// <summary>The events; a ring buffer once it is full.</summary>
    private IAiDebugHistoryEvent?[] _historyEvents = [];
    private int _firstEventIndex;
    private int _defaultPoolSize;
    private int _eventsCount;
    private Action<IAiDebugHistoryEvent>? _onEventAdded;

    public int EventsCount => _eventsCount;
    public Action<IAiDebugHistoryEvent>? OnEventAdded
    {
        set => _onEventAdded = value;
    }

    public void Init(int maxEventsCount, int defaultPoolSize)
    {
        _historyEvents = new IAiDebugHistoryEvent?[maxEventsCount];
        _defaultPoolSize = defaultPoolSize;
    }

    /// <summary>Returns an empty event to fill and add, reused if possible.</summary>
    public T GetEmptyHistoryEvent<T>()
        where T : IAiDebugHistoryEvent, new()
    {
        return _eventsPools.TryGetValue(typeof(T), out Stack<IAiDebugHistoryEvent>? pool) && pool.TryPop(out IAiDebugHistoryEvent? free)
            ? (T)free
            : new T();
    }

    public void AddEvent(IAiDebugHistoryEvent historyEvent)
    {
        if (_eventsCount < _historyEvents.Length)
            _historyEvents[_eventsCount++] = historyEvent;
        else
        {
            AddEventToPool(_historyEvents[_firstEventIndex]!);
            _historyEvents[_firstEventIndex] = historyEvent;
            _firstEventIndex = (_firstEventIndex + 1) % _historyEvents.Length;
        }
        if (Utils.IsActionValid(ref _onEventAdded))
            _onEventAdded(historyEvent);
    }

    /// <param name="eventIndex">0 is the oldest. Returns null if there are no events.</param>
    public IAiDebugHistoryEvent? GetEvent(int eventIndex) =>
        _eventsCount == 0 ? null : _historyEvents[(eventIndex + _firstEventIndex) % _eventsCount];

    public void Clear()
    {
        AddAllEventsToPool();
        _eventsCount = 0;
        _firstEventIndex = 0;
    }

    public void Delete()
    {
        _historyEvents = [];
        _eventsCount = 0;
        _firstEventIndex = 0;
        _eventsPools.Clear();
        _onEventAdded = null;
    }

    private void AddAllEventsToPool()
    {
        for (int i = 0; i < _eventsCount; i++)
        {
            AddEventToPool(_historyEvents[i]!);
            _historyEvents[i] = null;
        }
    }

    private void AddEventToPool(IAiDebugHistoryEvent historyEvent)
    {
        if (!_eventsPools.TryGetValue(historyEvent.GetType(), out Stack<IAiDebugHistoryEvent>? pool))
            _eventsPools.Add(historyEvent.GetType(), pool = new Stack<IAiDebugHistoryEvent>(_defaultPoolSize));
        pool.Push(historyEvent);
    }
}
