namespace Zorvik.Common.Player;

/// <summary>What the player has set on this device. It belongs to the device, whoever plays on it.</summary>
public sealed class PreferencesProfile
{
    public const string MusicVolumeStoredPrefKey = "MusicVolume";
    public const string SoundVolumeStoredPrefKey = "SoundVolume";
    public const string UISoundVolumeStoredPrefKey = "UISoundVolume";

    /// <summary>Before the key of a volume: how loud it was before it was muted.</summary>
    public const string OldVolumeStoredPrefKeyModifier = "Old";
    public const string SpeedUnitStoredPrefKey = "SpeedUnit";

    private float _musicVolumePreference = 1f, _soundVolumePreference = 1f, _uiSoundVolumePreference = 1f;
    private float _oldMusicVolumePreference = 1f, _oldSoundVolumePreference = 1f, _oldUiSoundVolumePreference = 1f;
    private SpeedUnit? _speedUnitPreference;
    private Listeners<Action<SpeedUnit>> _speedUnitChangedEvent;

    public event Action<SpeedUnit> SpeedUnitChangedEvent
    {
        add => _speedUnitChangedEvent.Add(value);
        remove => _speedUnitChangedEvent.Remove(value);
    }

    // Volumes run from 0 to 1.

    public float MusicVolume
    {
        get => _musicVolumePreference;
        set => Keep(ref _musicVolumePreference, value, MusicVolumeStoredPrefKey);
    }

    public float SoundVolume
    {
        get => _soundVolumePreference;
        set => Keep(ref _soundVolumePreference, value, SoundVolumeStoredPrefKey);
    }

    public float UISoundVolume
    {
        get => _uiSoundVolumePreference;
        set => Keep(ref _uiSoundVolumePreference, value, UISoundVolumeStoredPrefKey);
    }

    public float OldMusicVolume
    {
        get => _oldMusicVolumePreference;
        set => StoredPrefsHelper.SetFloat(OldVolumeStoredPrefKeyModifier + MusicVolumeStoredPrefKey, _oldMusicVolumePreference = value);
    }

    public float OldSoundVolume
    {
        get => _oldSoundVolumePreference;
        set => StoredPrefsHelper.SetFloat(OldVolumeStoredPrefKeyModifier + SoundVolumeStoredPrefKey, _oldSoundVolumePreference = value);
    }

    public float OldUISoundVolume
    {
        get => _oldUiSoundVolumePreference;
        set => StoredPrefsHelper.SetFloat(OldVolumeStoredPrefKeyModifier + UISoundVolumeStoredPrefKey, _oldUiSoundVolumePreference = value);
    }

    public SpeedUnit SpeedUnitValue
    {
        get => _speedUnitPreference ??= StoredPrefsHelper.TryGetInt(SpeedUnitStoredPrefKey, out int unit) ? (SpeedUnit)unit : SpeedUnit.KMH;
        set
        {
            if (SpeedUnitValue == value) return;
            _speedUnitPreference = value;
            StoredPrefsHelper.SetInt(SpeedUnitStoredPrefKey, (int)value);
            _speedUnitChangedEvent.Alive?.Invoke(value);
        }
    }

    /// <summary>Takes what the device remembers; the rest stays as it is.</summary>
    public void Clear()
    {
        RetrieveSoundValues();
        RetrieveOldSoundValues();
    }

    public void RetrieveSoundValues()
    {
        Retrieve(ref _musicVolumePreference, MusicVolumeStoredPrefKey);
        Retrieve(ref _soundVolumePreference, SoundVolumeStoredPrefKey);
        Retrieve(ref _uiSoundVolumePreference, UISoundVolumeStoredPrefKey);
    }

    public void RetrieveOldSoundValues()
    {
        if (!(Retrieve(ref _oldMusicVolumePreference, OldVolumeStoredPrefKeyModifier + MusicVolumeStoredPrefKey)
            & Retrieve(ref _oldSoundVolumePreference, OldVolumeStoredPrefKeyModifier + SoundVolumeStoredPrefKey)
            & Retrieve(ref _oldUiSoundVolumePreference, OldVolumeStoredPrefKeyModifier + UISoundVolumeStoredPrefKey)))
            Logger.LogWarning(nameof(PreferencesProfile), "Can't retrieve old volume player from StoredPrefs.");
    }

    private static void Keep(ref float held, float value, string key)
    {
        if (held == value) return;
        held = value;
        StoredPrefsHelper.SetFloat(key, value);
    }

    private static bool Retrieve(ref float held, string key)
    {
        if (!StoredPrefsHelper.TryGetFloat(key, out float value)) return false;
        held = value;
        return true;
    }
}
