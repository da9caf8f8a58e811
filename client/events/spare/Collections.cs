/// <summary>Compares collections element by element.</summary>
public static class Collections
{
    public static bool AreEqual<T>(List<T> a, List<T> b) => a.SequenceEqual(b);

    public static bool AreEqual<T>(DirtyList<T> a, DirtyList<T> b) => AreEqual(a._list, b._list);

    public static bool AreEqual<T>(T[] a, T[] b) => a.SequenceEqual(b);

    /// <summary>Compares two dictionaries. Ignores the order of keys.</summary>
    public static bool AreEqual<K, V>(Dictionary<K, V> a, Dictionary<K, V> b)
        where K : notnull
    {
        return a.DtdEquals(b);
    }
}
