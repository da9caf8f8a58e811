namespace QuorProfile;

/// <summary>What records do with the lists of records that they hold.</summary>
internal static class ProfileList
{
    public static bool IsDirty<T>(DirtyList<T> list) where T : IProfile => list.IsDirty() || list.Exists(static entry => entry.IsDirty());

    public static void CleanDirty<T>(DirtyList<T> list) where T : IProfile
    {
        list.CleanDirty();
        foreach (T entry in list) entry._CleanDirty();
    }

    /// <summary>Without the entries that have nothing to say.</summary>
    public static JSONArray Write<T>(DirtyList<T> list, bool ignoreDirty) where T : IProfile =>
        new(list.ConvertAll(entry => entry.ToJSONString(ignoreDirty)).Where(static json => json is not null));

    /// <summary>Answers whether all could be read. An empty array changes nothing.</summary>
    /// <param name="isKnown">Whether an entry has become something.</param>
    public static bool Read<T>(DirtyList<T> list, JSONNode? node, Predicate<T> isKnown) where T : IProfile, new()
    {
        if (node is not JSONArray array) return false;
        if (array.Count == 0) return true;
        bool areRead = ReadEach(array, isKnown, out List<T> entries);
        list.Clear();
        entries.ForEach(list._CleanAdd);
        return areRead;
    }

    /// <summary>A bad entry costs no other one. What can be read in part stays.</summary>
    /// <inheritdoc cref="Read"/>
    public static bool ReadEach<T>(JSONArray array, Predicate<T> isKnown, out List<T> entries) where T : IProfile, new()
    {
        bool areRead = true;
        entries = [];
        foreach (JSONNode? element in array)
        {
            var entry = new T();
            areRead &= entry.SetFromJSON(element);
            if (isKnown(entry)) entries.Add(entry);
        }
        return areRead;
    }

    public static bool AreEqual<T>(DirtyList<T> list, DirtyList<T> other) => list.ToArray().SequenceEqual(other.ToArray());
}
