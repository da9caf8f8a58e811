namespace Zorvik.TrackNetwork;

/// <summary>
/// A heap of small numbers, ordered by what its owner says of them. It knows where each number lies, so an order that changes is mended in
/// place.
/// </summary>
public sealed class IndexedPriorityQueue
{
    private const int Gone = -1;

    private readonly Func<int, int, int> _compareFunction;
    private int _count;

    /// <summary>The heap, from slot 1 on: below slot i lie 2i and 2i + 1.</summary>
    private int[] _keys;

    /// <summary>The slot of each key.</summary>
    private int[] _indexs;

    /// <param name="compareFunction">Negative when the first of two keys comes out first.</param>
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
        if (_count + 1 >= _keys.Length) Array.Resize(ref _keys, 2 * _count + 2);

        // Some keys never come here, so the next one may lie further on.
        if (key >= _indexs.Length) Array.Resize(ref _indexs, Math.Max(key + 1, 2 * _indexs.Length));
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
        int slot = _indexs[key], last = _keys[_count--];
        if (slot <= _count)
        {
            SetSlot(slot, last);
            Update(last);
        }
        _indexs[key] = Gone;
    }

    /// <summary>The key's order changed, either way.</summary>
    public void Update(int key)
    {
        Decrease(key);
        Increase(key);
    }

    /// <summary>The key comes out earlier than before.</summary>
    public void Decrease(int key) => Swim(_indexs[key], key);

    /// <summary>The key comes out later than before.</summary>
    public void Increase(int key) => Sink(_indexs[key]);

    public void Clear() => _count = 0;

    /// <summary>A key never passes an equal one on its way up.</summary>
    private void Swim(int slot, int key)
    {
        for (; slot > 1 && _compareFunction(key, _keys[slot / 2]) < 0; slot /= 2) SetSlot(slot, _keys[slot / 2]);
        SetSlot(slot, key);
    }

    /// <summary>On its way down a key lets equal ones pass; of two equal ones below, the right one.</summary>
    private void Sink(int slot)
    {
        int key = _keys[slot];
        while (2 * slot <= _count)
        {
            int child = 2 * slot;
            if (child < _count && _compareFunction(_keys[child], _keys[child + 1]) >= 0) child++;
            if (_compareFunction(key, _keys[child]) < 0) break;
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
