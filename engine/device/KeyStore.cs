using System.Text.Json;

namespace Engine;

/// <summary>Stores secrets such as the player's login in a file that only the current user can read. Each change is written immediately.</summary>
public static class KeyStore
{
    private const string LossMarker = "Lost";

    private static ChecksummedFile? _file;
    private static Dictionary<string, string>? _secrets;

    /// <summary>Whether the last write failed. The write is repeated with the next change, or when the game ends.</summary>
    private static bool _isUnsaved;

    /// <summary>Whether stored secrets were lost because their file was damaged. Stays true until it is reset.</summary>
    public static bool HasLostSecrets
    {
        get => Get(LossMarker) is not null;
        set
        {
            if (value)
                Set(LossMarker, "1");
            else
                Delete(LossMarker);
        }
    }

    private static Dictionary<string, string> Loaded => _secrets ?? Load();

    /// <summary>Returns the secret, or null if there is none.</summary>
    public static string? Get(string name) => Loaded.GetValueOrDefault(name);

    public static void Set(string name, string secret)
    {
        if (Get(name) == secret)
            return;
        Loaded[name] = secret;
        Save();
    }

    public static void Delete(string name)
    {
        if (Loaded.Remove(name))
            Save();
    }

    /// <summary>Throws if there are secrets that can't be read at the moment.</summary>
    public static void ThrowIfUnreadable()
    {
        _ = Loaded;
        if (!_file!.IsInaccessible)
            return;
        _file.ThrowIfInaccessible();
        _file = null;
        _secrets = null;
        _isUnsaved = false;
    }

    internal static void Close()
    {
        if (_isUnsaved)
            Save();
        _file = null;
        _secrets = null;
        _isUnsaved = false;
    }

    private static void Save()
    {
        try
        {
            _file!.Write(JsonSerializer.SerializeToUtf8Bytes(_secrets));
            _isUnsaved = false;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            if (!_isUnsaved)
                Log.Error($"KeyStore can't be saved: {error.Message}", error);
            _isUnsaved = true;
        }
    }

    private static Dictionary<string, string> Load()
    {
        _file = new ChecksummedFile(Path.Combine(Device.PersistentFolder, "keys.json"));
        _secrets = _file.Read(static content => JsonSerializer.Deserialize<Dictionary<string, string>>(content)) ?? [];
        if (_file.IsLost)
            HasLostSecrets = true;
        return _secrets;
    }
}
