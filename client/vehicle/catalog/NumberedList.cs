namespace Vehicle;

/// <summary>Lists in which each number stands once.</summary>
internal static class NumberedList
{
    public static T? FindByID<T>(this List<T> items, int uniqueID) where T : class, INumbered =>
        items.Find(item => item.UniqueID == uniqueID);

    /// <summary>Adds an item at the end, in place of the one that had its number.</summary>
    public static void AddOrReplace<T>(this List<T> items, T item) where T : class, INumbered
    {
        items.RemoveByID(item.UniqueID);
        items.Add(item);
    }

    public static bool RemoveByID<T>(this List<T> items, int uniqueID) where T : class, INumbered
    {
        int place = items.FindIndex(item => item.UniqueID == uniqueID);
        if (place >= 0) items.RemoveAt(place);
        return place >= 0;
    }

    /// <summary>Whether both lists hold the same items, in any order.</summary>
    public static bool HasSameItems<T>(this List<T> items, List<T> others) where T : class, INumbered =>
        items.Count == others.Count && items.TrueForAll(item => others.FindByID(item.UniqueID) is { } other && other.Equals(item));
}
