namespace Zorvik.Common;

/// <summary>Returns all values in random order before any of them repeats.</summary>
public class ShuffleBag<T>
{
    private readonly T[] _shuffleValues;
    private readonly List<T> _shuffleBag;
    private int _cycles;
    private Listeners<Action<int>> _cycleFinishedEvent;

    public ShuffleBag(IEnumerable<T> values)
    {
        _shuffleValues = [.. values];
        _shuffleBag = [.. _shuffleValues];
    }

    /// <summary>Raised when a new cycle starts, with the number of finished cycles.</summary>
    public event Action<int> CycleFinishedEvent
    {
        add => _cycleFinishedEvent.Add(value);
        remove => _cycleFinishedEvent.Remove(value);
    }

    public T[] ShuffleValues => _shuffleValues;
    public int Cycles => _cycles;

    public T GetNext()
    {
        if (_shuffleBag.Count == 0)
        {
            _shuffleBag.AddRange(_shuffleValues);
            _cycles++;
            _cycleFinishedEvent.Alive?.Invoke(_cycles);
        }
        return _shuffleBag.AcquireAt(SharedRandom.Range(0, _shuffleBag.Count));
    }

    /// <summary>Returns whether a value belongs to the set, drawn or not.</summary>
    public bool Contains(T item) => Array.IndexOf(_shuffleValues, item) >= 0;
}
