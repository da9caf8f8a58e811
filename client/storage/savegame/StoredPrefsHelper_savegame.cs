/*
 * Caches the settings in a JsonObject, which is loaded from the save game on first use. The typed
 * getters parse the stored text, and the typed setters call Set only if the key is missing or the
 * value differs. Changes stay in memory, marked by saveNeeded, until Save hands the whole object
 * over.
 */
using System.Globalization;
using System.Text.Json.Nodes;

namespace Zorvik.Savegame.Internal;

/// <summary>Keeps settings as one object in the save game, all of them as texts, and writes it only when asked.</summary>
public sealed class StoredPrefsHelper_savegame : IStoredPrefsHelper
{
    private JsonObject? _storedPrefs;
    private bool saveNeeded;

    private JsonObject StoredPrefs => _storedPrefs ??= Savegame.LoadStoredPrefs();

    public bool TryGetString(string key, out string value)
    {
        // A missing key and a null value give the same text, so HasKey decides the result.
        // GetValue throws if the node holds something other than a string.
        value = StoredPrefs[key]?.GetValue<string>() ?? "";
        return HasKey(key);
    }

    public bool TryGetFloat(string key, out float value)
    {
        bool isKept = TryGetString(key, out string text);
        // Uses the same culture as Set, so 1.5 is "1.5" on every system. Text that can't be parsed
        // gives 0, yet the result is still true because the key exists.
        float.TryParse(text, CultureInfo.InvariantCulture, out value);
        return isKept;
    }

    public bool TryGetInt(string key, out int value)
    {
        bool isKept = TryGetString(key, out string text);
        int.TryParse(text, CultureInfo.InvariantCulture, out value);
        return isKept;
    }

    public bool TryGetBool(string key, out bool value)
    {
        bool isKept = TryGetString(key, out string text);
        bool.TryParse(text, out value);
        return isKept;
    }

    public void SetString(string key, string value)
    {
        if (!TryGetString(key, out string old) || old != value) Set(key, value);
    }

    public void SetFloat(string key, float value)
    {
        if (!TryGetFloat(key, out float old) || old != value) Set(key, value);
    }

    public void SetInt(string key, int value)
    {
        // A missing key also reads as 0, so the check of the result is what lets a first 0 be
        // stored.
        if (!TryGetInt(key, out int old) || old != value) Set(key, value);
    }

    public void SetBool(string key, bool value)
    {
        if (!TryGetBool(key, out bool old) || old != value) Set(key, value);
    }

    public void DeleteKey(string key) => saveNeeded |= StoredPrefs.Remove(key);

    public bool HasKey(string key) => StoredPrefs.ContainsKey(key);

    public void ResetAll()
    {
        Savegame.ClearStoredPrefs();
        _storedPrefs = null;
        saveNeeded = false;
    }

    public void Save()
    {
        if (!saveNeeded) return;
        saveNeeded = false;
        Savegame.SaveStoredPrefs(StoredPrefs);
    }

    private void Set<T>(string key, T value)
    {
        StoredPrefs[key] = Convert.ToString(value, CultureInfo.InvariantCulture);
        saveNeeded = true;
    }
}
