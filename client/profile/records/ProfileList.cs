namespace QuorProfile;

/// <summary>Common functions for lists of records.</summary>
internal static class ProfileList
{
    public static bool IsDirty<T>(DirtyList<T> list)
        where T : IProfile
    {
        return list.IsDirty() || list.Exists(static entry => entry.IsDirty());
    }

    public static void CleanDirty<T>(DirtyList<T> list)
        where T : IProfile
    {
        list.CleanDirty();
        foreach (T entry in list)
            entry._CleanDirty();
    }

    /// <summary>Writes the entries. Omits those without content.</summary>
    public static JSONArray Write<T>(DirtyList<T> list, bool ignoreDirty)
        where T : IProfile
    {
        return new(list.ConvertAll(entry => entry.ToJSONString(ignoreDirty)).Where(static json => json is not null));
    }

    /// <summary>Reads the entries, and returns whether all could be read. An empty array changes nothing.</summary>
    /// <param name="isKnown">Whether an entry can be used.</param>
    public static bool Read<T>(DirtyList<T> list, JSONNode? node, Predicate<T> isKnown)
        where T : IProfile, new()
    {
        if (node is not JSONArray array)
            return false;
        if (array.Count == 0)
            return true;
        bool areRead = ReadEach(array, isKnown, out List<T> entries);
        list.Clear();
        entries.ForEach(list._CleanAdd);
        return areRead;
    }

    /// <summary>Reads the usable entries of an array. Returns false if any entry had errors.</summary>
    /// <param name="isKnown">Whether an entry can be used.</param>
    public static bool ReadEach<T>(JSONArray array, Predicate<T> isKnown, out List<T> entries)
        where T : IProfile, new()
    {
        bool areRead = true;
        entries = [];
        foreach (JSONNode? element in array)
        {
            var entry = new T();
            areRead &= entry.SetFromJSON(element);
            if (isKnown(entry))
                entries.Add(entry);
        }
        return areRead;
    }

    public static bool AreEqual<T>(DirtyList<T> list, DirtyList<T> other) => list.ToArray().SequenceEqual(other.ToArray());
}
