using Zorvik.Savegame;
using Zorvik.Savegame.Internal;

/// <summary>Small settings that are stored on the device by key. The Try methods return false if there is no usable value.</summary>
public sealed class StoredPrefsHelper : TrueSingleton<StoredPrefsHelper>
{
    private IStoredPrefsHelper _internal = null!;

    private static IStoredPrefsHelper Store => Instance._internal;

    public static bool TryGetString(string key, out string value) => Store.TryGetString(key, out value);

    public static bool TryGetFloat(string key, out float value) => Store.TryGetFloat(key, out value);

    public static bool TryGetInt(string key, out int value) => Store.TryGetInt(key, out value);

    public static bool TryGetBool(string key, out bool value) => Store.TryGetBool(key, out value);

    public static void SetString(string key, string value) => Store.SetString(key, value);

    public static void SetFloat(string key, float value) => Store.SetFloat(key, value);

    public static void SetInt(string key, int value) => Store.SetInt(key, value);

    public static void SetBool(string key, bool value) => Store.SetBool(key, value);

    /// <summary>
    /// Replaces a stored text with an empty one. After <see cref="DeleteKey"/>, the text would still count towards the size limit of all settings.
    /// </summary>
    public static void EmptyString(string key)
    {
        if (TryGetString(key, out _))
            SetString(key, "");
    }

    public static void DeleteKey(string key) => Store.DeleteKey(key);

    public static bool HasKey(string key) => Store.HasKey(key);

    public static void ResetAll() => Store.ResetAll();

    public static void Save() => Store.Save();

    protected override void OnEnable() => _internal = new StoredPrefsHelper_pprefs();

    protected override void OnNullify()
    {
        _internal = null!;
        base.OnNullify();
    }
}
