namespace Zorvik.Savegame;

/// <summary>What the game keeps of a player on this device.</summary>
public static partial class Savegame
{
    /// <summary>Fills something from a saved node.</summary>
    public delegate bool LoadFromJSONDlg(JSONNode json);

    public sealed class Param(object? obj)
    {
        public readonly object? _obj = obj;
    }

    // A section is found by the type as the caller names it. A save without it leaves everything as it is.

    internal static void LoadFromJSON<T>(JSONClass save, T obj) where T : ISavable => Read<T>(save, json => obj.LoadFromJSON(json, null));

    internal static void LoadObjectFromJSON<T>(JSONClass save, T obj, LoadFromJSONDlg del) => Read<T>(save, del);
    internal static void LoadListFromJSON<T>(JSONClass save, List<T> obj, LoadFromJSONDlg del) => Read<T>(save, del);
    internal static void LoadDirtyListFromJSON<T>(JSONClass save, DirtyList<T> obj, LoadFromJSONDlg del) => Read<T>(save, del);
    internal static void LoadArrayFromJSON<T>(JSONClass save, T[] obj, LoadFromJSONDlg del) => Read<T>(save, del);

    private static void Read<T>(JSONClass save, LoadFromJSONDlg reader)
    {
        if (save[typeof(T).Name] is { } section) reader(section);
    }
}
