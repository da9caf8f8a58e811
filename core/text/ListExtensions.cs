using System.Collections;
using Zorvik.Serialization;

namespace Zorvik.Common;

public static class ListExtensions
{
    public static T? GetFirst<T>(this List<T> list) => list.Count > 0 ? list[0] : default;

    public static T? GetLast<T>(this List<T> list) => list.Count > 0 ? list[^1] : default;

    public static T? RemoveFirst<T>(this List<T> list) => list.Count > 0 ? list.AcquireAt(0) : default;

    public static T? RemoveLast<T>(this List<T> list) => list.Count > 0 ? list.AcquireAt(list.Count - 1) : default;

    /// <summary>Removes and returns the last matching item.</summary>
    public static T? RemoveLast<T>(this List<T> list, Predicate<T> match)
    {
        int index = list.FindLastIndex(match);
        return index >= 0 ? list.AcquireAt(index) : default;
    }

    /// <summary>Removes and returns an item.</summary>
    public static T AcquireAt<T>(this List<T> list, int index)
    {
        T item = list[index];
        list.RemoveAt(index);
        return item;
    }

    public static void SetAll<T>(this List<T> list, T value)
    {
        for (int i = 0; i < list.Count; i++)
            list[i] = value;
    }

    /// <summary>Fills a list up to a size. Longer lists stay unchanged.</summary>
    public static void SetMaxSize<T>(this List<T> list, int maxSize, T defaultValue)
    {
        while (list.Count < maxSize)
            list.Add(defaultValue);
    }

    /// <summary>Truncates or fills a list to a size.</summary>
    public static void Resize<T>(this List<T> list, int newSize, T defaultValue)
    {
        if (newSize < list.Count)
            list.RemoveRange(newSize, list.Count - newSize);
        else
            list.SetMaxSize(newSize, defaultValue);
    }

    public static T[] ToArray<T>(this IList<T> list)
    {
        var array = new T[list.Count];
        list.CopyTo(array, 0);
        return array;
    }

    /// <summary>Returns the items of a type and its subclasses.</summary>
    public static List<T> ConvertAllSubClassOf<T>(this IList list)
    {
        var found = new List<T>();
        foreach (object? item in list)
        {
            if (item is T match)
                found.Add(match);
        }
        return found;
    }

    public static void Swap<T>(this IList<T> list, int indexA, int indexB) => (list[indexA], list[indexB]) = (list[indexB], list[indexA]);

    /// <summary>Moves an item. The new index refers to the list without the item.</summary>
    public static void Move<T>(this IList<T> list, int oldIndex, int newIndex)
    {
        ArgumentOutOfRangeException.ThrowIfGreaterThanOrEqual((uint)newIndex, (uint)list.Count, nameof(newIndex));
        T item = list[oldIndex];
        list.RemoveAt(oldIndex);
        list.Insert(newIndex, item);
    }

    /// <summary>Replaces the first item that equals the old one.</summary>
    public static void Replace<T>(this IList<T> list, T oldItem, T newItem)
    {
        int index = list.IndexOf(oldItem);
        if (index >= 0)
            list[index] = newItem;
    }

    public static void AddRangeDiscardingDuplicates<T>(this List<T> list, IEnumerable<T> collection)
    {
        foreach (T item in collection)
        {
            if (!list.Contains(item))
                list.Add(item);
        }
    }

    /// <summary>Returns whether both lists have equal items in the same order. Two null references are equal.</summary>
    public static bool DtdEquals<T>(this IList<T>? list, IList<T>? other)
    {
        if (list is null || other is null)
            return list is null && other is null;
        if (list.Count != other.Count)
            return false;
        for (int i = 0; i < list.Count; i++)
        {
            if (!EqualityComparer<T>.Default.Equals(list[i], other[i]))
                return false;
        }
        return true;
    }

    public static float Sum(this IList<float> list)
    {
        float sum = 0f;
        for (int i = 0; i < list.Count; i++)
            sum += list[i];
        return sum;
    }

    /// <summary>Writes the items without their count.</summary>
    public static void Serialize(this IList<float> list, SerializationWriter writer)
    {
        for (int i = 0; i < list.Count; i++)
            writer.Write(list[i]);
    }

    /// <summary>Reads a new value for each item. The number of items stays the same.</summary>
    public static void Deserialize(this IList<float> list, SerializationReader reader)
    {
        for (int i = 0; i < list.Count; i++)
            list[i] = reader.ReadSingle();
    }

    public static T GetRandomElement<T>(this IList<T> list) => list[SharedRandom.Range(0, list.Count)];

    /// <summary>Shuffles a list so that no item stays at its index.</summary>
    public static void Shuffle<T>(this IList<T> list)
    {
        for (int i = 0; i < list.Count - 1; i++)
            list.Swap(i, SharedRandom.Range(i + 1, list.Count));
    }

    /// <summary>
    /// Returns a random index, weighted by the selector. If all weights are 0, returns the last index. Returns -1 for an empty list.
    /// </summary>
    public static int RandomWeighted<T>(this IList<T> items, Func<T, float> weightSelector)
    {
        float sum = 0f;
        for (int i = 0; i < items.Count; i++)
            sum += weightSelector(items[i]);
        float rest = SharedRandom.Range(0f, sum);
        for (int i = 0; i < items.Count; i++)
        {
            float weight = weightSelector(items[i]);
            if (rest < weight)
                return i;
            rest -= weight;
        }

        // Only reached if the random number equals the sum of the weights, or if all weights are 0.
        for (int i = 0; i < items.Count; i++)
        {
            if (weightSelector(items[i]) != 0f)
                return i;
        }
        return items.Count - 1;
    }
}
