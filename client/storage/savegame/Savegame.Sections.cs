namespace Zorvik.Savegame;

// A saved object has one section for each of its parts. The key of a section is the name of type T.
public static partial class Savegame
{
    /// <summary>Fills an object from a saved node.</summary>
    public delegate bool LoadFromJSONDlg(JSONNode json);

    public sealed class Param(object? obj)
    {
        public readonly object? _obj = obj;
    }

    internal static string GetKey<T>(T? obj) => typeof(T).Name;

    internal static string GetKey<T>(T[] obj) => typeof(T).Name;

    internal static string GetKey<T>(List<T> obj) => typeof(T).Name;

    internal static string GetKey<T>(DirtyList<T> obj) => typeof(T).Name;

    // If optionalRootKey is set, the part is stored under this key within its section.

    internal static JSONClass SaveObjectToJSON<T>(JSONClass save, T obj, Param? param = null, string? optionalRootKey = null)
        where T : ISavable
    {
        return AddSection(save, GetKey(obj), obj.SaveToJSON(param), optionalRootKey);
    }

    internal static JSONClass SaveArrayToJSON<T>(JSONClass save, T[] obj, Param? param = null, string? optionalRootKey = null)
        where T : ISavable
    {
        return AddSection(save, GetKey(obj), ToArray(obj, param), optionalRootKey);
    }

    internal static JSONClass SaveListToJSON<T>(JSONClass save, List<T> obj, Param? param = null, string? optionalRootKey = null)
        where T : ISavable
    {
        return AddSection(save, GetKey(obj), ToArray(obj, param), optionalRootKey);
    }

    internal static JSONClass SaveDirtyListToJSON<T>(JSONClass save, DirtyList<T> obj, Param? param = null, string? optionalRootKey = null)
        where T : ISavable
    {
        return AddSection(save, GetKey(obj), ToArray(obj.ToArray(), param), optionalRootKey);
    }

    // If the save lacks the section, these methods change nothing.

    internal static void LoadFromJSON<T>(JSONClass save, T obj)
        where T : ISavable
    {
        Read(save, GetKey(obj), json => obj.LoadFromJSON(json, null));
    }

    internal static void LoadObjectFromJSON<T>(JSONClass save, T? obj, LoadFromJSONDlg del) => Read(save, GetKey(obj), del);

    internal static void LoadListFromJSON<T>(JSONClass save, List<T> obj, LoadFromJSONDlg del) => Read(save, GetKey(obj), del);

    internal static void LoadDirtyListFromJSON<T>(JSONClass save, DirtyList<T> obj, LoadFromJSONDlg del) => Read(save, GetKey(obj), del);

    internal static void LoadArrayFromJSON<T>(JSONClass save, T[] obj, LoadFromJSONDlg del) => Read(save, GetKey(obj), del);

    private static JSONArray ToArray<T>(IEnumerable<T> parts, Param? param)
        where T : ISavable
    {
        return new(parts.Select(part => part.SaveToJSON(param)));
    }

    private static JSONClass AddSection(JSONClass save, string key, JSONNode section, string? rootKey)
    {
        if (save.HasKey(key))
            Logger.LogError(nameof(Savegame), $"JSON already contains the following key : {key}");
        save[key] = string.IsNullOrWhiteSpace(rootKey) ? section : new JSONClass { [rootKey] = section };
        return save;
    }

    private static void Read(JSONClass save, string key, LoadFromJSONDlg reader)
    {
        if (save[key] is { } section)
            reader(section);
    }
}
