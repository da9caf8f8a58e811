using Zorvik.Serialization;

namespace Zorvik.Common;

/// <summary>A short list of enumeration values with one byte each. JSON contains their names.</summary>
public abstract class IByteListAggregator<T>
    where T : struct, Enum
{
    [DtdSerializeField]
    protected List<T>? _bytes = [];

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

    /// <summary>Returns one entry as text.</summary>
    public abstract string GetString(int index);

    /// <summary>Copies the entries of another list. The <see cref="Bytes"/> object isn't replaced, because other objects may share it.</summary>
    public virtual void Clone(IByteListAggregator<T> source)
    {
        T[] entries = [.. source._bytes ?? []];
        _bytes ??= [];
        _bytes.Clear();
        _bytes.AddRange(entries);
    }
}
