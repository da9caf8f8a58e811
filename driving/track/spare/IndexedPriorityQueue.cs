using System.Collections;

namespace Zorvik.TrackNetwork;

/// <summary>A priority queue that returns the smallest value first. Keys count up from 0 in the order of insertion.</summary>
public sealed class IndexedPriorityQueue<T> : IEnumerable<T>
    where T : IComparable<T>
{
    private readonly IndexedPriorityQueue _heap;
    private readonly List<T> _values;

    public IndexedPriorityQueue(int maxSize)
    {
        _values = new List<T>(maxSize);
        _heap = new IndexedPriorityQueue(maxSize, Compare);
    }

    public IndexedPriorityQueue(IndexedPriorityQueue<T> source)
    {
        _values = [.. source._values];
        _heap = new IndexedPriorityQueue(source._heap, Compare);
    }

    public int Count => _heap.Count;
    public T Min => _values[_heap.Min];

    public T this[int key]
    {
        get => _values[key];
        set
        {
            int order = value.CompareTo(_values[key]);
            _values[key] = value;
            if (order <= 0)
                _heap.Decrease(key);
            else
                _heap.Increase(key);
        }
    }

    public void Add(T value)
    {
        _values.Add(value);
        _heap.Add(_values.Count - 1);
    }

    public T ExtractMin() => _values[_heap.ExtractMin()];

    /// <summary>Removes a value from the queue. The keys of the others don't change.</summary>
    public void RemoveAt(int key) => _heap.RemoveAt(key);

    /// <summary>Empties the queue. Keys that were already assigned aren't reused.</summary>
    public void Clear() => _heap.Clear();

    /// <summary>Returns the values in ascending order without changing the queue.</summary>
    public IEnumerator<T> GetEnumerator()
    {
        var rest = new IndexedPriorityQueue<T>(this);
        while (rest.Count > 0)
            yield return rest.ExtractMin();
    }

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    private int Compare(int a, int b) => _values[a].CompareTo(_values[b]);
}
