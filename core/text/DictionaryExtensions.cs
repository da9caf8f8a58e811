namespace Zorvik.Common;

public static class DictionaryExtensions
{
    /// <summary>Returns the first matching value, or the type's default.</summary>
    public static V? FindValue<K, V>(this Dictionary<K, V> dictionary, Predicate<V> match)
        where K : notnull
    {
        foreach ((_, V value) in dictionary)
        {
            if (match(value))
                return value;
        }
        return default;
    }

    public static bool ContainsValue<K, V>(this Dictionary<K, V> dictionary, Predicate<V> match)
        where K : notnull
    {
        foreach ((_, V value) in dictionary)
        {
            if (match(value))
                return true;
        }
        return false;
    }

    /// <summary>Merges the dictionaries into a new one. Later values replace earlier values with the same key.</summary>
    public static Dictionary<K, V> MergeLeft<K, V>(this Dictionary<K, V> me, params Dictionary<K, V>[] others)
        where K : notnull
    {
        var merged = new Dictionary<K, V>(me);
        foreach (Dictionary<K, V> other in others)
        {
            foreach ((K key, V value) in other)
                merged[key] = value;
        }
        return merged;
    }

    /// <summary>
    /// Sorts the entries. Entries that are added afterwards come last, unless an entry was removed without <see cref="RemoveInOrder{K, V}"/>.
    /// </summary>
    public static void Sort<K, V>(this Dictionary<K, V> dictionary, Comparison<KeyValuePair<K, V>> comparison)
        where K : notnull
    {
        var entries = new List<KeyValuePair<K, V>>(dictionary);
        entries.Sort(comparison);
        dictionary.Clear();
        foreach ((K key, V value) in entries)
            dictionary.Add(key, value);
    }

    /// <summary>Removes an entry and keeps the order. The next new entry comes last.</summary>
    public static bool RemoveInOrder<K, V>(this Dictionary<K, V> dictionary, K removed)
        where K : notnull
    {
        if (!dictionary.Remove(removed))
            return false;
        KeyValuePair<K, V>[] entries = [.. dictionary];
        dictionary.Clear();
        foreach ((K key, V value) in entries)
            dictionary.Add(key, value);
        return true;
    }

    /// <summary>Returns whether both dictionaries have the same entries, in any order. Two null references are equal.</summary>
    public static bool DtdEquals<K, V>(this Dictionary<K, V>? dictionary, Dictionary<K, V>? other)
        where K : notnull
    {
        if (dictionary is null || other is null)
            return dictionary is null && other is null;
        return Utils.Equals(dictionary, other);
    }
}
