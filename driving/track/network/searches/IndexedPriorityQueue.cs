namespace Zorvik.TrackNetwork;

/// <summary>A priority queue of integer keys. The order of the keys may change while they are in the queue.</summary>
public sealed class IndexedPriorityQueue
{
    private const int Gone = -1;

    private readonly Func<int, int, int> _compareFunction;
    private int _count;

    /// <summary>The heap, starting at slot 1. The children of slot i are 2i and 2i + 1.</summary>
    private int[] _keys;

    /// <summary>The slot of each key.</summary>
    private int[] _indexs;

    /// <param name="compareFunction">Returns a negative value if the first of two keys has to be extracted first.</param>
    public IndexedPriorityQueue(int maxSize, Func<int, int, int> compareFunction)
    {
        _compareFunction = compareFunction;
        _keys = new int[maxSize + 1];
        _indexs = new int[maxSize];
    }

    public IndexedPriorityQueue(IndexedPriorityQueue source, Func<int, int, int> compareFunction)
    {
        _compareFunction = compareFunction;
        _count = source._count;
        _keys = [.. source._keys];
        _indexs = [.. source._indexs];
    }

    public int Count => _count;
    public int Min => _keys[1];

    public bool Contains(int key) =>
        (uint)key < (uint)_indexs.Length && _indexs[key] is > 0 and var slot && slot <= _count && _keys[slot] == key;

    public void Add(int key)
    {
        if (_count + 1 >= _keys.Length)
            Array.Resize(ref _keys, 2 * _count + 2);

        // Keys may be skipped, so the new one may be far beyond the current size.
        if (key >= _indexs.Length)
            Array.Resize(ref _indexs, Math.Max(key + 1, 2 * _indexs.Length));
        Swim(++_count, key);
    }

    public int ExtractMin()
    {
        int key = _keys[1];
        RemoveAt(key);
        return key;
    }

    public void RemoveAt(int key)
    {
        int slot = _indexs[key];
        int last = _keys[_count--];
        if (slot <= _count)
        {
            SetSlot(slot, last);
            Update(last);
        }
        _indexs[key] = Gone;
    }

    /// <summary>Moves a key whose order has changed in either direction.</summary>
    public void Update(int key)
    {
        Decrease(key);
        Increase(key);
    }

    /// <summary>Moves a key that has to be extracted earlier than before.</summary>
    public void Decrease(int key) => Swim(_indexs[key], key);

    /// <summary>Moves a key that has to be extracted later than before.</summary>
    public void Increase(int key) => Sink(_indexs[key]);

    public void Clear() => _count = 0;

    /// <summary>Moves a key up the heap, but not past equal keys.</summary>
    private void Swim(int slot, int key)
    {
        for (; slot > 1 && _compareFunction(key, _keys[slot / 2]) < 0; slot /= 2)
            SetSlot(slot, _keys[slot / 2]);
        SetSlot(slot, key);
    }

    /// <summary>Moves a key down the heap, also past equal keys.</summary>
    private void Sink(int slot)
    {
        int key = _keys[slot];
        while (2 * slot <= _count)
        {
            int child = 2 * slot;
            if (child < _count && _compareFunction(_keys[child], _keys[child + 1]) >= 0)
                child++;
            if (_compareFunction(key, _keys[child]) < 0)
                break;
            SetSlot(slot, _keys[child]);
            slot = child;
        }
        SetSlot(slot, key);
    }

    private void SetSlot(int slot, int key)
    {
        _keys[slot] = key;
        _indexs[key] = slot;
    }
}
