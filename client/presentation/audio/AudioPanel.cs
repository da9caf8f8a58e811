using MessageBoard;
using static AudioMixerManager;

namespace Zorvik.UI;

/// <summary>Volume settings of music, game and menus. The icon beside each slider mutes and unmutes.</summary>
public sealed class AudioPanel : OptionPanel
{
    private const string DefaultValueDialog = "OPTION_AUDIO_DEFAULT";

    [Authored]
    internal Slider _musicSlider = null!;

    [Authored]
    internal Slider _soundSlider = null!;

    [Authored]
    internal Slider _uiSoundSlider = null!;

    [Authored]
    internal Image _musicIcon = null!;

    [Authored]
    internal Image _soundIcon = null!;

    [Authored]
    internal Image _uiSoundIcon = null!;

    /// <summary>Samples that play at the new volume, also while a race is paused.</summary>
    [Authored]
    internal SoundSource _soundSample = null!;

    [Authored]
    internal SoundSource _uiSoundSample = null!;

    [Authored]
    internal Sprite _musicOff = null!;

    [Authored]
    internal Sprite _musicOn = null!;

    [Authored]
    internal Sprite _sfxOff = null!;

    [Authored]
    internal Sprite _sfxOn20 = null!;

    [Authored]
    internal Sprite _sfxOn40 = null!;

    [Authored]
    internal Sprite _sfxOn60 = null!;

    [Authored]
    internal Sprite _sfxOn80 = null!;

    [Authored]
    internal Sprite _sfxOn100 = null!;

    public Slider MusicSlider => _musicSlider;
    public Slider SoundSlider => _soundSlider;
    public Slider UISoundSlider => _uiSoundSlider;

    // Bound to the buttons and the sliders.

    public void OnMusicVolumeButtonPressed() => ToggleVolume(AudioMixerType.Music);

    public void OnSoundVolumeButtonPressed() => ToggleVolume(AudioMixerType.Sound);

    public void OnUIVolumeButtonPressed() => ToggleVolume(AudioMixerType.UI);

    public void OnMusicSliderChanged(float newValue)
    {
        if (PreferencesProfile is { } preferences)
            preferences.MusicVolume = newValue;
        SetCorrectMusicIcon(newValue);
        AudioMixerManager.TryGetInstance?.SetAudioMixerVolume(AudioMixerType.Music, newValue);
    }

    public void OnSoundSliderChanged(float newValue)
    {
        if (PreferencesProfile is { } preferences)
            preferences.SoundVolume = newValue;
        Apply(AudioMixerType.Sound, newValue, _soundIcon, _soundSample);
    }

    public void OnUISoundSliderChanged(float newValue)
    {
        if (PreferencesProfile is { } preferences)
            preferences.UISoundVolume = newValue;
        Apply(AudioMixerType.UI, newValue, _uiSoundIcon, _uiSoundSample);
    }

    public void OnDefaultValueButton() =>
        ConfirmDialogManager.TryGetInstance?.QueueDialog(
            DefaultValueDialog,
            OnDefaultValueConfirm,
            removeCloseButton: false,
            removeDefaultButton: false,
            shouldCloseMessageBoardAfterClick: true
        );

    public override void InitializePanel()
    {
        base.InitializePanel();
        _musicSlider.SetWithoutNotify(PreferencesProfile?.MusicVolume ?? 1f);
        _soundSlider.SetWithoutNotify(PreferencesProfile?.SoundVolume ?? 1f);
        _uiSoundSlider.SetWithoutNotify(PreferencesProfile?.UISoundVolume ?? 1f);
        SetCorrectMusicIcon(_musicSlider.Value);
        SetCorrectSoundIcon(_soundIcon, _soundSlider.Value);
        SetCorrectSoundIcon(_uiSoundIcon, _uiSoundSlider.Value);
        if (AudioMixerManager.TryGetInstance is { } manager)
            manager.MixerVolumeChanged += OnMixerVolumeChanged;
    }

    public override void TerminatePanel()
    {
        base.TerminatePanel();
        if (AudioMixerManager.TryGetInstance is { } manager)
            manager.MixerVolumeChanged -= OnMixerVolumeChanged;
        StoredPrefsHelper.Save();
    }

    public override SceneObject GetFirstSelectable() => _soundIcon.GetComponentInParent<Button>()!.SceneObject;

    public void ToggleVolume(AudioMixerType type)
    {
        if (AudioMixerManager.TryGetInstance is not { } manager || FindSlider(type) is not { } slider)
            return;
        float volume = slider.NormalizedValue;
        float old = manager.GetOldVolumeValue(type);
        // If the old volume was 0, too, unmute at full volume.
        slider.NormalizedValue =
            volume > 0f ? 0f
            : old > 0f ? old
            : 1f;
        manager.SetOldVolumeValue(type, volume);
    }

    /// <summary>Shows the volume without storing it, because a paused race only mutes the sounds for a while.</summary>
    private void OnMixerVolumeChanged(AudioMixerType type, float normalizedValue) => FindSlider(type)?.SetWithoutNotify(normalizedValue);

    private Slider? FindSlider(AudioMixerType type) =>
        type switch
        {
            AudioMixerType.Music => _musicSlider,
            AudioMixerType.Sound => _soundSlider,
            AudioMixerType.UI => _uiSoundSlider,
            _ => null,
        };

    private void OnDefaultValueConfirm(MessageBoardButton button)
    {
        // Setting a slider also calls the handler that changes its volume.
        if (button.Result == DialogButtonResult.Confirm)
        {
            _uiSoundSlider.NormalizedValue = 1f;
            _soundSlider.NormalizedValue = 1f;
            _musicSlider.NormalizedValue = 1f;
        }
    }

    private void Apply(AudioMixerType type, float volume, Image icon, SoundSource sample)
    {
        SetCorrectSoundIcon(icon, volume);
        AudioMixerManager.TryGetInstance?.SetAudioMixerVolume(type, volume);
        if (!sample.IsPlaying)
            sample.Play();
    }

    private void SetCorrectMusicIcon(float volumeMultiplier) => _musicIcon.Sprite = volumeMultiplier == 0f ? _musicOff : _musicOn;

    private void SetCorrectSoundIcon(Image icon, float volumeMultiplier) =>
        icon.Sprite = volumeMultiplier switch
        {
            0f => _sfxOff,
            <= 0.2f => _sfxOn20,
            <= 0.4f => _sfxOn40,
            <= 0.6f => _sfxOn60,
            <= 0.8f => _sfxOn80,
            _ => _sfxOn100,
        };
}
