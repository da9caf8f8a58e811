using System.Collections;
using Zorvik.Serialization;

namespace Zorvik.TrackNetwork;

/// <summary>A read-only list of nodes or arcs.</summary>
public abstract class IndexedCollection<T> : IEnumerable<T>
    where T : class
{
    [DtdSerializeField]
    private protected readonly List<T> _list = [];

    public int Count => _list.Count;
    public T this[int index] => _list[index];
    public T First => _list[0];
    public T Last => _list[^1];
    public bool IsEmpty => _list.Count == 0;

    public bool Contains(T item) => _list.Contains(item);

    /// <summary>Returns the index of an item, or -1 if it isn't in the list.</summary>
    public int IndexOf(T item) => _list.IndexOf(item);

    public List<T> ToList() => [.. _list];

    public List<T>.Enumerator GetEnumerator() => _list.GetEnumerator();

    IEnumerator<T> IEnumerable<T>.GetEnumerator() => _list.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => _list.GetEnumerator();
}
