using System.Text;

namespace Zorvik.Savegame;

// Settings that belong to the save game instead of the device.
public static partial class Savegame
{
    private static string StoredPrefsPath => Path.Combine(Device.PersistentFolder, "storedprefs.json");

    /// <summary>An empty object when none was saved. One that can't be read is put aside.</summary>
    public static JSONClass LoadStoredPrefs()
    {
        if (!FileUtils.TryReadBytesFromDisk(StoredPrefsPath, out byte[]? content)) return [];
        if (JSONNode.Parse(Encoding.UTF8.GetString(content!)) is JSONClass prefs) return prefs;
        SafeFile.SetAside(StoredPrefsPath, "no JSON object");
        return [];
    }

    public static void SaveStoredPrefs(JSONClass prefs) =>
        FileUtils.SaveBytesToDisk(StoredPrefsPath, Encoding.UTF8.GetBytes(prefs.ToString()));

    public static void ClearStoredPrefs() => File.Delete(StoredPrefsPath);
}
