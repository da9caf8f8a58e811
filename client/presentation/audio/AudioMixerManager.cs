using Zorvik.Common.Player;

/// <summary>Controls the mixers of music, sounds and menus. Volumes are amplitudes from 0 (silent) to 1 (the mixer's authored volume).</summary>
public sealed class AudioMixerManager : Singleton<AudioMixerManager>
{
    public enum AudioMixerType
    {
        Music = 0,
        Sound = 1,
        UI = 2,
    }

    public const float MINIMALDB = SoundMixer.Silence;
    public const string MASTERVOLUMEKEY = SoundMixer.MasterVolume;

    private static readonly AudioMixerType[] _types = Enum.GetValues<AudioMixerType>();

    [Authored]
    internal SoundMixer _musicAudioMixer = null!;

    [Authored]
    internal SoundMixer _soundAudioMixer = null!;

    [Authored]
    internal SoundMixer _uiAudioMixer = null!;

    private float _baseMusicVolume = MINIMALDB;
    private float _baseSoundVolume = MINIMALDB;
    private float _baseUIVolume = MINIMALDB;
    private bool _isDisabled;
    private Listeners<Action<AudioMixerType, float>> _mixerVolumeChangedEvent;

    /// <summary>Raised with the new volume when a volume changes.</summary>
    public event Action<AudioMixerType, float> MixerVolumeChanged
    {
        add => _mixerVolumeChangedEvent.Add(value);
        remove => _mixerVolumeChangedEvent.Remove(value);
    }

    public SoundMixer MusicAudioMixer
    {
        get => _musicAudioMixer;
        set => _musicAudioMixer = value;
    }

    public SoundMixer SoundAudioMixer
    {
        get => _soundAudioMixer;
        set => _soundAudioMixer = value;
    }

    public SoundMixer UIAudioMixer
    {
        get => _uiAudioMixer;
        set => _uiAudioMixer = value;
    }

    private static PreferencesProfile? Preferences => GameManager.TryGetInstance?.PlayerProfile?.PreferencesProfile;

    /// <summary>Sets a mixer's volume. The change isn't saved for the next start.</summary>
    public void SetAudioMixerVolume(AudioMixerType type, float normalizedValue)
    {
        if (GetAudioMixerByType(type, out _) is not { } mixer)
            return;
        mixer.Set(MASTERVOLUMEKEY, ComputeVolumeFromLinearSlider(type, normalizedValue));
        _mixerVolumeChangedEvent.Alive?.Invoke(type, normalizedValue);
    }

    public float GetAudioMixerVolume(AudioMixerType type)
    {
        GetAudioMixerByType(type, out float volume);
        return volume;
    }

    public SoundMixer? GetAudioMixerByType(AudioMixerType type, out float normalizedCurrentVolume)
    {
        SoundMixer? mixer = type switch
        {
            AudioMixerType.Music => _musicAudioMixer,
            AudioMixerType.Sound => _soundAudioMixer,
            AudioMixerType.UI => _uiAudioMixer,
            _ => null,
        };
        if (mixer is null)
            Log.Error("[AudioMixerManager] Trying to get an audiomixer from an unknown type. Abort.");
        normalizedCurrentVolume = mixer is null ? 0f : ComputeLinearSliderFromVolume(type, VolumeOf(mixer));
        return mixer;
    }

    /// <summary>Mutes all mixers until <see cref="EnableBackAllAudio"/> is called.</summary>
    public void DisableAllAudio()
    {
        // A second call would store the muted volumes as the old ones.
        if (_isDisabled)
            return;
        _isDisabled = true;
        foreach (AudioMixerType type in _types)
        {
            SetOldVolumeValue(type, GetAudioMixerVolume(type));
            SetAudioMixerVolume(type, 0f);
        }
    }

    public void EnableBackAllAudio()
    {
        _isDisabled = false;
        Preferences?.RetrieveOldSoundValues();
        foreach (AudioMixerType type in _types)
            SetAudioMixerVolume(type, GetOldVolumeValue(type));
    }

    /// <summary>Returns the volume from before it was muted.</summary>
    public float GetOldVolumeValue(AudioMixerType type) =>
        type switch
        {
            AudioMixerType.Music => Preferences?.OldMusicVolume ?? 1f,
            AudioMixerType.Sound => Preferences?.OldSoundVolume ?? 1f,
            AudioMixerType.UI => Preferences?.OldUISoundVolume ?? 1f,
            _ => throw new NotImplementedException($"There is no mixer {type}"),
        };

    public void SetOldVolumeValue(AudioMixerType type, float value)
    {
        if (Preferences is not { } preferences)
            return;
        switch (type)
        {
            case AudioMixerType.Music:
                preferences.OldMusicVolume = value;
                break;
            case AudioMixerType.Sound:
                preferences.OldSoundVolume = value;
                break;
            case AudioMixerType.UI:
                preferences.OldUISoundVolume = value;
                break;
            default:
                throw new NotImplementedException($"There is no mixer {type}");
        }
    }

    /// <summary>Returns the mixer's authored volume, in decibels.</summary>
    public float GetBaseVolumeByType(AudioMixerType type) =>
        type switch
        {
            AudioMixerType.Music => _baseMusicVolume,
            AudioMixerType.Sound => _baseSoundVolume,
            AudioMixerType.UI => _baseUIVolume,
            _ => MINIMALDB,
        };

    public float ComputeVolumeFromLinearSlider(AudioMixerType type, float normalizedSliderValue)
    {
        double floor = ToAmplitude(MINIMALDB);
        return (float)(20.0 * Math.Log10(floor + normalizedSliderValue * (ToAmplitude(GetBaseVolumeByType(type)) - floor)));
    }

    public float ComputeLinearSliderFromVolume(AudioMixerType type, float volumeInDB)
    {
        double floor = ToAmplitude(MINIMALDB);
        return (float)((ToAmplitude(volumeInDB) - floor) / (ToAmplitude(GetBaseVolumeByType(type)) - floor));
    }

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
    }

    protected override void Initialize()
    {
        base.Initialize();
        _baseMusicVolume = VolumeOf(_musicAudioMixer);
        _baseSoundVolume = VolumeOf(_soundAudioMixer);
        _baseUIVolume = VolumeOf(_uiAudioMixer);
        GameManager.Instance.GameStarted += OnGameStarted;
    }

    private void OnGameStarted()
    {
        GameManager.Instance.GameStarted -= OnGameStarted;
        if (Preferences is not { } preferences)
            return;
        SetAudioMixerVolume(AudioMixerType.Music, preferences.MusicVolume);
        SetAudioMixerVolume(AudioMixerType.Sound, preferences.SoundVolume);
        SetAudioMixerVolume(AudioMixerType.UI, preferences.UISoundVolume);
    }

    private static float VolumeOf(SoundMixer mixer) => mixer.TryGet(MASTERVOLUMEKEY, out float volume) ? volume : MINIMALDB;

    private static double ToAmplitude(float decibels) => Math.Pow(10.0, decibels / 20.0);
}
