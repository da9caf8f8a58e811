using System.Collections;

namespace Zorvik.Common;

/// <summary>What the serializer needs of a set whose item type it doesn't know.</summary>
public interface IDtdHashSet
{
    int Count { get; }

    /// <summary>False when the item was there already.</summary>
    bool Add(object? item);
    void Clear();
    IEnumerator GetEnumerator();
}

/// <summary>A hash set that stored object graphs can hold.</summary>
public class DtdHashSet<T> : HashSet<T>, IDtdHashSet
{
    public DtdHashSet()
    {
    }

    public DtdHashSet(IEqualityComparer<T> comparer) : base(comparer)
    {
    }

    public DtdHashSet(IEnumerable<T> items) : base(items)
    {
    }

    public DtdHashSet(IEnumerable<T> items, IEqualityComparer<T> comparer) : base(items, comparer)
    {
    }

    bool IDtdHashSet.Add(object? item) => Add((T)item!);
    IEnumerator IDtdHashSet.GetEnumerator() => GetEnumerator();
}
