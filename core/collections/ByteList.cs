using System.Runtime.CompilerServices;

namespace Zorvik.Common;

/// <summary>A short list of enumeration values. Lists with the same entries in the same order are equal.</summary>
public abstract class ByteList<T> : IByteListAggregator<T>
    where T : struct, Enum
{
    private List<T> Entries => _bytes ??= [];

    public void AddByte(T value) => Entries.Add(value);

    public T GetByte(int index) => Entries[index];

    public bool Contains(T value) => Entries.Contains(value);

    public void SetByte(int index, T value) => Entries[index] = value;

    public override string GetString(int index) => Entries[index].ToString();

    public override bool Equals(object? otherList) =>
        otherList is ByteList<T> other && Entries.SequenceEqual(other.Entries, EqualityComparer<T>.Default);

    /// <summary>Returns a hash that stays the same when the entries change. Equal lists may have different hashes.</summary>
    public override int GetHashCode() => RuntimeHelpers.GetHashCode(Entries);

    public override JSONArray ToJSONArray()
    {
        var names = new JSONArray();
        foreach (T entry in Entries)
            names.Add(entry.ToString());
        return names;
    }

    public override string ToString() => string.Join(" / ", Entries);
}
