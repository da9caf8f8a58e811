using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace Zorvik.Common;

/// <summary>A dictionary that content can store, as two parallel lists. Each use needs a named subclass.</summary>
[Storable]
public abstract class SerializableDictionary<TKey, TValue> : IDictionary<TKey, TValue>, IBeforeStore, IAfterLoad
    where TKey : notnull
{
    private readonly Dictionary<TKey, TValue> _dictionary = [];

    // Stored content contains these names.
    [Authored]
    internal List<TKey> keysList = [];

    [Authored]
    internal List<TValue> valuesList = [];

    protected SerializableDictionary() { }

    public int Count => _dictionary.Count;
    public bool IsReadOnly => false;
    public ICollection<TKey> Keys => _dictionary.Keys;
    public ICollection<TValue> Values => _dictionary.Values;

    public TValue this[TKey key]
    {
        get => _dictionary[key];
        set => _dictionary[key] = value;
    }

    public void Add(TKey key, TValue value) => _dictionary.Add(key, value);

    public void Add(KeyValuePair<TKey, TValue> item) => _dictionary.Add(item.Key, item.Value);

    public bool ContainsKey(TKey key) => _dictionary.ContainsKey(key);

    public bool ContainsValue(TValue value) => _dictionary.ContainsValue(value);

    public bool TryGetValue(TKey key, [MaybeNullWhen(false)] out TValue value) => _dictionary.TryGetValue(key, out value);

    public bool Remove(TKey key) => _dictionary.Remove(key);

    public void Clear() => _dictionary.Clear();

    public bool Contains(KeyValuePair<TKey, TValue> item) =>
        _dictionary.TryGetValue(item.Key, out TValue? value) && EqualityComparer<TValue>.Default.Equals(value, item.Value);

    /// <summary>Removes an entry if both its key and its value match.</summary>
    public bool Remove(KeyValuePair<TKey, TValue> item) => Contains(item) && _dictionary.Remove(item.Key);

    public void CopyTo(KeyValuePair<TKey, TValue>[] array, int arrayIndex)
    {
        if (array is null)
            throw new ArgumentNullException(nameof(array), "Array is null");
        if (array.Length - arrayIndex < Count)
        {
            throw new ArgumentException(
                $"Not enough space available in array. Array size is {array.Length - arrayIndex} - Dictionary size is {Count}"
            );
        }
        foreach (KeyValuePair<TKey, TValue> entry in _dictionary)
            array[arrayIndex++] = entry;
    }

    public Dictionary<TKey, TValue>.Enumerator GetEnumerator() => _dictionary.GetEnumerator();

    IEnumerator<KeyValuePair<TKey, TValue>> IEnumerable<KeyValuePair<TKey, TValue>>.GetEnumerator() => GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    void IBeforeStore.BeforeStore() => OnBeforeSerialize();

    void IAfterLoad.AfterLoad() => OnAfterDeserialize();

    public void OnBeforeSerialize()
    {
        keysList.Clear();
        valuesList.Clear();
        keysList.AddRange(_dictionary.Keys);
        valuesList.AddRange(_dictionary.Values);
    }

    /// <summary>Fills the dictionary from the stored lists. For duplicate keys, the first value is used.</summary>
    public void OnAfterDeserialize()
    {
        _dictionary.Clear();
        for (int i = 0; i < Math.Min(keysList.Count, valuesList.Count); i++)
        {
            TKey key = keysList[i];
            TValue value = valuesList[i];
            if (key is null)
                LogError($"The key does not exists for value : {value}");
            else if (!_dictionary.TryAdd(key, value))
                LogError($"The key {key} is already contained in the Dictionary. Value : {value}");
        }

        void LogError(string message) => Logger.LogError(GetType().Name, message);
    }
}

/// <summary>Stored texts by key.</summary>
public class StringDictionary : SerializableDictionary<string, string>;
