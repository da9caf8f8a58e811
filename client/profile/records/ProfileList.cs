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

    /// <summary>After an entry that can't be read, the others stay empty. An empty array changes nothing.</summary>
    public static bool Read<T>(DirtyList<T> list, JSONNode? node) where T : IProfile, new()
    {
        if (node is not JSONArray array) return false;
        if (array.Count == 0) return true;
        list.Clear();
        bool isRead = true;
        foreach (JSONNode? element in array)
        {
            var entry = new T();
            isRead = isRead && entry.SetFromJSON(element);
            list._CleanAdd(entry);
        }
        return isRead;
    }

    public static bool AreEqual<T>(DirtyList<T> list, DirtyList<T> other) => list.ToArray().SequenceEqual(other.ToArray());
}
