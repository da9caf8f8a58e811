using Zorvik.Graphics;

namespace Zorvik.Common.Player;

/// <summary>Settings that all players on this device share.</summary>
public sealed class PreferencesProfile
{
    public const string MusicVolumeStoredPrefKey = "MusicVolume";
    public const string SoundVolumeStoredPrefKey = "SoundVolume";
    public const string UISoundVolumeStoredPrefKey = "UISoundVolume";

    /// <summary>Prefix for the key that stores a volume from before it was muted.</summary>
    public const string OldVolumeStoredPrefKeyModifier = "Old";
    public const string SpeedUnitStoredPrefKey = "SpeedUnit";
    public const string TermsOfUseStoredPrefKey = "TermsOfUse";
    public const string BatteryEconomyStoredPrefKey = "BatteryEconomy";
    public const string HapticFeedbackStoredPrefKey = "HapticFeedback";

    /// <summary>The keys under which the device stores the settings.</summary>
    internal static readonly string[] StoredKeys =
    [
        MusicVolumeStoredPrefKey,
        SoundVolumeStoredPrefKey,
        UISoundVolumeStoredPrefKey,
        OldVolumeStoredPrefKeyModifier + MusicVolumeStoredPrefKey,
        OldVolumeStoredPrefKeyModifier + SoundVolumeStoredPrefKey,
        OldVolumeStoredPrefKeyModifier + UISoundVolumeStoredPrefKey,
        SpeedUnitStoredPrefKey,
        TermsOfUseStoredPrefKey,
        BatteryEconomyStoredPrefKey,
        HapticFeedbackStoredPrefKey,
    ];

    private float _musicVolumePreference = 1f;
    private float _soundVolumePreference = 1f;
    private float _uiSoundVolumePreference = 1f;
    private float _oldMusicVolumePreference = 1f;
    private float _oldSoundVolumePreference = 1f;
    private float _oldUiSoundVolumePreference = 1f;
    private SpeedUnit _speedUnitPreference = SpeedUnit.MPH;
    private bool _hasAcceptedTermsOfUse;
    private bool _useBatteryEconomy;
    private bool _useHapticFeedbacks = true;

    /// <summary>The mode that battery economy replaces.</summary>
    private IGraphicsQualityProfile.VSyncMode _originalSyncMode;
    private Listeners<Action<SpeedUnit>> _speedUnitChangedEvent;

    public event Action<SpeedUnit> SpeedUnitChangedEvent
    {
        add => _speedUnitChangedEvent.Add(value);
        remove => _speedUnitChangedEvent.Remove(value);
    }

    // Volumes range from 0 to 1.

    public float MusicVolume
    {
        get => _musicVolumePreference;
        set => StoreIfChanged(ref _musicVolumePreference, value, MusicVolumeStoredPrefKey);
    }

    public float SoundVolume
    {
        get => _soundVolumePreference;
        set => StoreIfChanged(ref _soundVolumePreference, value, SoundVolumeStoredPrefKey);
    }

    public float UISoundVolume
    {
        get => _uiSoundVolumePreference;
        set => StoreIfChanged(ref _uiSoundVolumePreference, value, UISoundVolumeStoredPrefKey);
    }

    public float OldMusicVolume
    {
        get => _oldMusicVolumePreference;
        set
        {
            _oldMusicVolumePreference = value;
            StoredPrefsHelper.SetFloat(OldVolumeStoredPrefKeyModifier + MusicVolumeStoredPrefKey, value);
        }
    }

    public float OldSoundVolume
    {
        get => _oldSoundVolumePreference;
        set
        {
            _oldSoundVolumePreference = value;
            StoredPrefsHelper.SetFloat(OldVolumeStoredPrefKeyModifier + SoundVolumeStoredPrefKey, value);
        }
    }

    public float OldUISoundVolume
    {
        get => _oldUiSoundVolumePreference;
        set
        {
            _oldUiSoundVolumePreference = value;
            StoredPrefsHelper.SetFloat(OldVolumeStoredPrefKeyModifier + UISoundVolumeStoredPrefKey, value);
        }
    }

    public SpeedUnit SpeedUnitValue
    {
        get => _speedUnitPreference;
        set
        {
            if (_speedUnitPreference == value)
                return;
            _speedUnitPreference = value;
            StoredPrefsHelper.SetInt(SpeedUnitStoredPrefKey, (int)value);
            _speedUnitChangedEvent.Alive?.Invoke(value);
        }
    }

    public bool HasAcceptedTermsOfUse
    {
        get => _hasAcceptedTermsOfUse;
        set => StoreIfChanged(ref _hasAcceptedTermsOfUse, value, TermsOfUseStoredPrefKey);
    }

    public bool UseHapticFeedbacks
    {
        get => _useHapticFeedbacks;
        set => StoreIfChanged(ref _useHapticFeedbacks, value, HapticFeedbackStoredPrefKey);
    }

    /// <summary>Whether to save energy by halving the frame rate.</summary>
    public bool UseBatteryEconomy
    {
        get => _useBatteryEconomy;
        set
        {
            if (_useBatteryEconomy == value)
                return;
            StoreSyncMode();
            StoreIfChanged(ref _useBatteryEconomy, value, BatteryEconomyStoredPrefKey);
            UpdateBatteryEconomy();
        }
    }

    private static IGraphicsQualityProfile? QualityProfile =>
        GraphicsQualityManager.HasQualityProfile ? GraphicsQualityManager.QualityProfile : null;

    /// <summary>Loads the stored settings. Without a stored value, the speed unit becomes miles per hour, and other settings don't change.</summary>
    public void Clear()
    {
        RetrieveSoundValues();
        RetrieveOldSoundValues();
        _speedUnitPreference =
            StoredPrefsHelper.TryGetInt(SpeedUnitStoredPrefKey, out int unit) && unit == (int)SpeedUnit.KMH ? SpeedUnit.KMH : SpeedUnit.MPH;
        LoadIfStored(ref _hasAcceptedTermsOfUse, TermsOfUseStoredPrefKey);
        StoreSyncMode();
        LoadIfStored(ref _useBatteryEconomy, BatteryEconomyStoredPrefKey);
        LoadIfStored(ref _useHapticFeedbacks, HapticFeedbackStoredPrefKey);
        UpdateBatteryEconomy();
    }

    public void UpdateBatteryEconomy()
    {
        if (QualityProfile is not { } quality)
            return;
        quality.VSyncCount = _useBatteryEconomy ? IGraphicsQualityProfile.VSyncMode.EverySecondVBlank : _originalSyncMode;
        GraphicsQualityManager.SetVSyncMode(quality.VSyncCount);
    }

    public void RetrieveSoundValues()
    {
        LoadIfStored(ref _musicVolumePreference, MusicVolumeStoredPrefKey);
        LoadIfStored(ref _soundVolumePreference, SoundVolumeStoredPrefKey);
        LoadIfStored(ref _uiSoundVolumePreference, UISoundVolumeStoredPrefKey);
    }

    public void RetrieveOldSoundValues()
    {
        if (
            !(
                LoadIfStored(ref _oldMusicVolumePreference, OldVolumeStoredPrefKeyModifier + MusicVolumeStoredPrefKey)
                & LoadIfStored(ref _oldSoundVolumePreference, OldVolumeStoredPrefKeyModifier + SoundVolumeStoredPrefKey)
                & LoadIfStored(ref _oldUiSoundVolumePreference, OldVolumeStoredPrefKeyModifier + UISoundVolumeStoredPrefKey)
            )
        )
            Logger.LogWarning(nameof(PreferencesProfile), "Can't retrieve old volume player from StoredPrefs.");
    }

    private void StoreSyncMode()
    {
        if (!_useBatteryEconomy && QualityProfile is { } quality)
            _originalSyncMode = quality.VSyncCount;
    }

    private static void StoreIfChanged(ref bool current, bool value, string key)
    {
        if (current == value)
            return;
        current = value;
        StoredPrefsHelper.SetBool(key, value);
    }

    private static void StoreIfChanged(ref float current, float value, string key)
    {
        if (current == value)
            return;
        current = value;
        StoredPrefsHelper.SetFloat(key, value);
    }

    private static bool LoadIfStored(ref float current, string key)
    {
        if (!StoredPrefsHelper.TryGetFloat(key, out float value))
            return false;
        current = value;
        return true;
    }

    private static void LoadIfStored(ref bool current, string key)
    {
        if (StoredPrefsHelper.TryGetBool(key, out bool value))
            current = value;
    }
}
