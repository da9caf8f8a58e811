namespace Zorvik.Common;

public static class DictionaryExtensions
{
    /// <summary>The first value that matches, or the type's default.</summary>
    public static V? FindValue<K, V>(this Dictionary<K, V> dictionary, Predicate<V> match) where K : notnull
    {
        foreach ((_, V value) in dictionary)
        {
            if (match(value)) return value;
        }
        return default;
    }

    public static bool ContainsValue<K, V>(this Dictionary<K, V> dictionary, Predicate<V> match) where K : notnull
    {
        foreach ((_, V value) in dictionary)
        {
            if (match(value)) return true;
        }
        return false;
    }

    /// <summary>A new dictionary with the entries of all; the last one that has a key decides its value.</summary>
    public static Dictionary<K, V> MergeLeft<K, V>(this Dictionary<K, V> me, params Dictionary<K, V>[] others) where K : notnull
    {
        var merged = new Dictionary<K, V>(me);
        foreach (Dictionary<K, V> other in others)
        {
            foreach ((K key, V value) in other) merged[key] = value;
        }
        return merged;
    }

    /// <summary>Puts the entries back in order. A dictionary keeps the order of insertion until something is removed.</summary>
    public static void Sort<K, V>(this Dictionary<K, V> dictionary, Comparison<KeyValuePair<K, V>> comparison) where K : notnull
    {
        var entries = new List<KeyValuePair<K, V>>(dictionary);
        entries.Sort(comparison);
        dictionary.Clear();
        foreach ((K key, V value) in entries) dictionary.Add(key, value);
    }

    /// <summary>Removes an entry so that the next one to come is the last, and doesn't take the free place.</summary>
    public static bool RemoveInOrder<K, V>(this Dictionary<K, V> dictionary, K removed) where K : notnull
    {
        if (!dictionary.Remove(removed)) return false;
        KeyValuePair<K, V>[] entries = [.. dictionary];
        dictionary.Clear();
        foreach ((K key, V value) in entries) dictionary.Add(key, value);
        return true;
    }

    /// <summary>Equal values under the same keys, in any order. Two missing dictionaries are equal.</summary>
    public static bool DtdEquals<K, V>(this Dictionary<K, V>? dictionary, Dictionary<K, V>? other) where K : notnull =>
        dictionary is null || other is null ? dictionary is null && other is null : Utils.Equals(dictionary, other);
}
