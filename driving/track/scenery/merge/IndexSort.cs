using System.Collections;

namespace Zorvik.TrackCommon;

/// <summary>An item for <see cref="IndexSort{T}"/>. It contains the sorter's links, so it can be in only one sorter at a time.</summary>
public interface IIndexSortable
{
    void SetPrevious(IIndexSortable? previous);
    IIndexSortable? GetPrevious();
    void SetNext(IIndexSortable? next);
    IIndexSortable? GetNext();
    int CompareTo(IIndexSortable other);

    /// <param name="dimension">The number of buckets.</param>
    int GetIndex(float dimension);

    /// <summary>Writes the item to the log.</summary>
    void DebugLog(float dimension);

    /// <summary>Returns the value by which the item is sorted.</summary>
    float GetValue();
}

/// <summary>Sorts items into buckets without allocating memory, because the items themselves contain the links.</summary>
public sealed class IndexSort<T>
    where T : class, IIndexSortable
{
    private float _dimension;

    /// <summary>The first item of each bucket.</summary>
    public T?[] HashMap { get; set; } = [];

    /// <summary>Sorts with the given buckets.</summary>
    /// <param name="safe">Whether to sort the items within each bucket. Otherwise the last one added comes first.</param>
    public void Sort(IReadOnlyList<T?> array, T?[] hashMap, bool safe)
    {
        if (array.Count == 0)
            return;
        HashMap = hashMap;
        _dimension = hashMap.Length;
        Insert(array, safe);
    }

    /// <summary>Sorts with the sorter's own buckets. Creates more of them if needed.</summary>
    public void Sort(IReadOnlyList<T?> array, int dimensionX, bool safe)
    {
        if (array.Count == 0)
            return;
        _dimension = dimensionX;
        if (HashMap.Length < dimensionX)
            HashMap = new T?[dimensionX];
        Insert(array, safe);
    }

    /// <summary>Sorts and waits one frame.</summary>
    public IEnumerator SortOperation(IReadOnlyList<T?> array, int dimensionX, bool safe)
    {
        Sort(array, dimensionX, safe);
        yield return null;
    }

    public void Clear()
    {
        HashMap = [];
        _dimension = 0f;
    }

    /// <summary>Writes a line for each bucket to a file, for debugging.</summary>
    public void DumpHashMapInFile(string filePath)
    {
        using var file = new StreamWriter(filePath);
        foreach (T? head in HashMap)
        {
            if (head is null)
                file.Write("null");
            for (IIndexSortable? item = head; item is not null; item = item.GetNext())
                file.Write($"{item.GetValue()} < ");
            file.WriteLine();
        }
    }

    private void Insert(IReadOnlyList<T?> array, bool safe)
    {
        Array.Clear(HashMap);
        for (int i = 0; i < array.Count; i++)
        {
            if (array[i] is not { } item)
                continue;
            ref T? head = ref HashMap[item.GetIndex(_dimension)];
            IIndexSortable? previous = null;
            IIndexSortable? next = head;
            while (safe && next is not null && item.CompareTo(next) > 0)
            {
                previous = next;
                next = next.GetNext();
            }
            item.SetPrevious(previous);
            item.SetNext(next);
            next?.SetPrevious(item);
            if (previous is null)
                head = item;
            else
                previous.SetNext(item);
        }
    }
}
