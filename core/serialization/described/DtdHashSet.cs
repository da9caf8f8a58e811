using System.Collections;

namespace Zorvik.Common;

/// <summary>Access to a set without knowing its item type.</summary>
public interface IDtdHashSet
{
    int Count { get; }

    /// <summary>Adds an item. Returns false if the set already contains it.</summary>
    bool Add(object? item);
    void Clear();
    IEnumerator GetEnumerator();
}

/// <summary>A hash set that can be serialized.</summary>
public class DtdHashSet<T> : HashSet<T>, IDtdHashSet
{
    public DtdHashSet() { }

    public DtdHashSet(IEqualityComparer<T> comparer)
        : base(comparer) { }

    public DtdHashSet(IEnumerable<T> items)
        : base(items) { }

    public DtdHashSet(IEnumerable<T> items, IEqualityComparer<T> comparer)
        : base(items, comparer) { }

    bool IDtdHashSet.Add(object? item) => Add((T)item!);

    IEnumerator IDtdHashSet.GetEnumerator() => GetEnumerator();
}
