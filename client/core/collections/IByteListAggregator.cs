using Zorvik.Serialization;

namespace Zorvik.Common;

/// <summary>A short list of enumeration values that are a byte each; the game sends it as the names of its entries.</summary>
public abstract class IByteListAggregator<T> where T : struct, Enum
{
    [DtdSerializeField] protected List<T>? _bytes = [];

    /// <summary>The list itself, not a copy.</summary>
    public List<T>? Bytes
    {
        get => _bytes;
        set => _bytes = value;
    }

    public int Count => _bytes?.Count ?? 0;

    public abstract override bool Equals(object? otherList);
    public abstract override int GetHashCode();
    public abstract JSONArray ToJSONArray();

    /// <summary>The text of one entry.</summary>
    public abstract string GetString(int index);

    /// <summary>Takes over the entries of another list. Whoever holds this one's own list sees them too.</summary>
    public virtual void Clone(IByteListAggregator<T> source)
    {
        T[] entries = [.. source._bytes ?? []];
        (_bytes ??= []).Clear();
        _bytes.AddRange(entries);
    }
}
