namespace Zorvik.Savegame;

/// <summary>Stores small settings by key. The Try methods return false if there is no usable value.</summary>
public interface IStoredPrefsHelper
{
    bool TryGetString(string key, out string value);
    bool TryGetFloat(string key, out float value);
    bool TryGetInt(string key, out int value);
    bool TryGetBool(string key, out bool value);
    void SetString(string key, string value);
    void SetFloat(string key, float value);
    void SetInt(string key, int value);
    void SetBool(string key, bool value);
    void DeleteKey(string key);
    bool HasKey(string key);
    void ResetAll();

    /// <summary>Writes changes that aren't on the disk yet.</summary>
    void Save();
}
