using System.Text.Json;
using System.Text.Json.Nodes;

namespace Zorvik.Savegame;

// Settings that belong to the save game instead of the device.
public static partial class Savegame
{
    private static string StoredPrefsPath => Path.Combine(Device.PersistentFolder, "storedprefs.json");

    /// <summary>An empty object when none was saved. One that can't be read is put aside.</summary>
    public static JsonObject LoadStoredPrefs()
    {
        if (!FileUtils.TryReadBytesFromDisk(StoredPrefsPath, out byte[]? content)) return [];
        try
        {
            if (JsonNode.Parse(content) is JsonObject prefs) return prefs;
            SafeFile.SetAside(StoredPrefsPath, "no object");
        }
        catch (JsonException error)
        {
            SafeFile.SetAside(StoredPrefsPath, error.Message);
        }
        return [];
    }

    public static void SaveStoredPrefs(JsonObject prefs) => FileUtils.SaveBytesToDisk(StoredPrefsPath, JsonSerializer.SerializeToUtf8Bytes(prefs));

    public static void ClearStoredPrefs() => File.Delete(StoredPrefsPath);
}
