using System.Text.Json;

namespace Engine;

/// <summary>Keeps secrets such as the player's login in a file that only this user can read. Each change is written at once.</summary>
public static class KeyStore
{
    private static Dictionary<string, string>? _secrets;

    private static string FilePath => Path.Combine(Device.PersistentFolder, "keys.json");
    private static Dictionary<string, string> Loaded => _secrets ??= Load();

    /// <summary>The secret, or null when there is none.</summary>
    public static string? Get(string name) => Loaded.GetValueOrDefault(name);

    public static void Set(string name, string secret)
    {
        if (Get(name) == secret) return;
        Loaded[name] = secret;
        Save();
    }

    public static void Delete(string name)
    {
        if (Loaded.Remove(name)) Save();
    }

    internal static void Close() => _secrets = null;

    private static void Save()
    {
        try
        {
            SafeFile.Write(FilePath, JsonSerializer.SerializeToUtf8Bytes(_secrets), onlyForOwner: true);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error($"KeyStore can't be saved: {error.Message}");
        }
    }

    private static Dictionary<string, string> Load()
    {
        if (!File.Exists(FilePath)) return [];
        try
        {
            return JsonSerializer.Deserialize<Dictionary<string, string>>(File.ReadAllBytes(FilePath)) ?? [];
        }
        catch (JsonException)
        {
            // The parser's message could quote a secret.
            SafeFile.SetAside(FilePath, "not readable as JSON");
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error($"KeyStore can't be read: {error.Message}");
        }
        return [];
    }
}
