namespace Vehicle;

/// <summary>Extensions for lists in which each id is unique.</summary>
internal static class NumberedList
{
    public static T? FindByID<T>(this List<T> items, int uniqueID)
        where T : class, INumbered
    {
        return items.Find(item => item.UniqueID == uniqueID);
    }

    /// <summary>Adds an item at the end. Removes the one with the same id.</summary>
    public static void AddOrReplace<T>(this List<T> items, T item)
        where T : class, INumbered
    {
        items.RemoveByID(item.UniqueID);
        items.Add(item);
    }

    public static bool RemoveByID<T>(this List<T> items, int uniqueID)
        where T : class, INumbered
    {
        int place = items.FindIndex(item => item.UniqueID == uniqueID);
        if (place >= 0)
            items.RemoveAt(place);
        return place >= 0;
    }

    /// <summary>Returns whether both lists contain the same items, in any order.</summary>
    public static bool HasSameItems<T>(this List<T> items, List<T> others)
        where T : class, INumbered
    {
        return items.Count == others.Count && items.TrueForAll(item => others.FindByID(item.UniqueID) is { } other && other.Equals(item));
    }
}
