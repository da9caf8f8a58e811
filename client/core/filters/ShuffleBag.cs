namespace Zorvik.Common;

/// <summary>Draws every value once before any comes again.</summary>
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

    /// <summary>
    /// Raised with the number of finished cycles, by the draw that begins a new one. A handler is called once, however often it was added.
    /// </summary>
    public event Action<int> CycleFinishedEvent { add => _cycleFinishedEvent.Add(value); remove => _cycleFinishedEvent.Remove(value); }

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

    /// <summary>Whether a value belongs to the set, drawn or not.</summary>
    public bool Contains(T item) => Array.IndexOf(_shuffleValues, item) >= 0;
}
