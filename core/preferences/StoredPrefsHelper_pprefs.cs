namespace Zorvik.Savegame.Internal;

/// <summary>Stores settings in the engine's preferences, and writes each change immediately.</summary>
public sealed class StoredPrefsHelper_pprefs : IStoredPrefsHelper
{
    /// <summary>Key of the setting that contains the total size of all settings.</summary>
    private const string STORAGE_KEY = "ZV_STORAGE";
    private const int MAX_STORAGE_BYTES = 512000;

    /// <summary>Warnings start when fewer bytes than this are left.</summary>
    private const int WARNING_STORAGE_BYTES = 307200;

    private const int NumberSize = 4;
    private const int BoolSize = 1;

    /// <summary>Gets a text. Returns false if the text is blank.</summary>
    public bool TryGetString(string key, out string value)
    {
        value = Preferences.GetText(key);
        return !string.IsNullOrWhiteSpace(value);
    }

    public bool TryGetFloat(string key, out float value)
    {
        value = Preferences.GetFloat(key);
        return Preferences.Has(key);
    }

    public bool TryGetInt(string key, out int value)
    {
        value = Preferences.GetInt(key);
        return Preferences.Has(key);
    }

    public bool TryGetBool(string key, out bool value)
    {
        value = Preferences.GetInt(key) != 0;
        return Preferences.Has(key);
    }

    /// <summary>Stores a text. The recorded total size can become too high, because every call adds the key's length.</summary>
    public void SetString(string key, string value)
    {
        AddToStorageSize(key.Length + value.Length - Preferences.GetText(key).Length);
        Preferences.SetText(key, value);
        Preferences.Save();
    }

    public void SetFloat(string key, float value)
    {
        AddSizeIfNew(key, NumberSize);
        Preferences.SetFloat(key, value);
        Preferences.Save();
    }

    public void SetInt(string key, int value) => SetInt(key, value, NumberSize);

    public void SetBool(string key, bool value) => SetInt(key, value ? 1 : 0, BoolSize);

    public void DeleteKey(string key)
    {
        Preferences.Delete(key);
        Preferences.Save();
    }

    public bool HasKey(string key) => Preferences.Has(key);

    public void ResetAll()
    {
        Preferences.DeleteAll();
        Preferences.Save();
    }

    /// <summary>Does nothing, as each change is written immediately.</summary>
    public void Save() { }

    private static void SetInt(string key, int value, int size)
    {
        AddSizeIfNew(key, size);
        Preferences.SetInt(key, value);
        Preferences.Save();
    }

    private static void AddSizeIfNew(string key, int size)
    {
        if (!Preferences.Has(key))
            AddToStorageSize(key.Length + size);
    }

    private static void AddToStorageSize(int bytes)
    {
        int total = Preferences.GetInt(STORAGE_KEY) + bytes;
        if (bytes > 0 && total > MAX_STORAGE_BYTES)
        {
            Logger.LogError(
                nameof(StoredPrefsHelper),
                $"You have reach the limit size of player prefs : {total} / {MAX_STORAGE_BYTES}. Your data may not be saved correctly."
            );
        }
        else if (bytes > 0 && MAX_STORAGE_BYTES - total < WARNING_STORAGE_BYTES)
        {
            Logger.LogWarning(
                nameof(StoredPrefsHelper),
                $"Be careful, you're approaching the size limit of player prefs : {total} / {MAX_STORAGE_BYTES}"
            );
        }
        Preferences.SetInt(STORAGE_KEY, total);
    }
}
