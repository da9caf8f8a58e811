/*
 * Keeps settings in a JSONClass that the StoredPrefs property loads on first access. Until the
 * file can be read, that property hands out an interim object, and each further access tries to
 * load again. Setters change the object and set saveNeeded only when a key is missing or its value
 * differs. Save writes the object while that flag is set.
 */
using System.Globalization;

namespace Zorvik.Savegame.Internal;

/// <summary>Stores settings in a file of their own. Only <see cref="Save"/> writes the file.</summary>
public sealed class StoredPrefsHelper_savegame : IStoredPrefsHelper
{
    private JSONClass _storedPrefs = [];
    private bool saveNeeded;
    private bool _isLoaded;

    /// <summary>Loaded when it is first needed. If the file can't be read yet, new settings are kept and later override the loaded ones.</summary>
    private JSONClass StoredPrefs
    {
        get
        {
            if (_isLoaded)
                return _storedPrefs;
            LoadResult result = Savegame.LoadStoredPrefs(out JSONClass? saved);
            // _isLoaded stays false here, so the next access tries again and settings made
            // meanwhile collect in the interim object.
            if (result is LoadResult.NotMounted or LoadResult.NotAvailable)
                return _storedPrefs;
            _isLoaded = true;
            // Any other result counts as loaded; without saved data, the settings start out empty.
            saved ??= [];
            // If the file holds a=1 and b=2 and b was set to 3 before loading, the merged settings
            // are a=1 and b=3.
            foreach ((string key, JSONNode? value) in _storedPrefs)
                saved[key] = value;
            _storedPrefs = saved;
            return saved;
        }
    }

    public bool TryGetString(string key, out string value)
    {
        value = StoredPrefs[key].AsText;
        return HasKey(key);
    }

    public bool TryGetFloat(string key, out float value)
    {
        value = StoredPrefs[key].AsFloat;
        return HasKey(key);
    }

    public bool TryGetInt(string key, out int value)
    {
        value = StoredPrefs[key].AsInt;
        return HasKey(key);
    }

    public bool TryGetBool(string key, out bool value)
    {
        value = StoredPrefs[key].AsBool;
        return HasKey(key);
    }

    public void SetString(string key, string value)
    {
        if (!TryGetString(key, out string old) || old != value)
            Set(key, value);
    }

    public void SetFloat(string key, float value)
    {
        if (!TryGetFloat(key, out float old) || old != value)
            Set(key, value);
    }

    public void SetInt(string key, int value)
    {
        if (!TryGetInt(key, out int old) || old != value)
            Set(key, value);
    }

    public void SetBool(string key, bool value)
    {
        if (!TryGetBool(key, out bool old) || old != value)
            Set(key, value);
    }

    /// <summary>
    /// With |=, removing a missing key doesn't cancel a change that still waits to be saved.
    /// </summary>
    public void DeleteKey(string key) => saveNeeded |= StoredPrefs.Remove(key);

    public bool HasKey(string key) => StoredPrefs.HasKey(key);

    public void ResetAll()
    {
        Savegame.ClearStoredPrefs();
        _storedPrefs = [];
        _isLoaded = false;
        saveNeeded = false;
        // Reading the property tries to load at once instead of at the next access.
        _ = StoredPrefs;
    }

    /// <summary>Writes the settings if they have changed. If writing fails, the next call tries again.</summary>
    public void Save()
    {
        // The argument goes through the property, so a load that has become possible is merged
        // before anything is written.
        if (saveNeeded)
            saveNeeded = Savegame.SaveStoredPrefs(StoredPrefs) != SaveResult.Success;
    }

    private void Set<T>(string key, T value)
    {
        StoredPrefs[key] = Convert.ToString(value, CultureInfo.InvariantCulture);
        saveNeeded = true;
    }
}
