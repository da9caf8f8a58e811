using System.Globalization;
using MessageBoard;
using Zorvik.Common.Player;
using Zorvik.Localization;
using Zorvik.UI;
using static AudioMixerManager;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>The volume settings, with one slider for the music and one for all other sounds.</summary>
public sealed class KivoAudioPanel : BaseUIHandler
{
    private const string DefaultValueDialog = "OPTION_AUDIO_DEFAULT";
    private const string Off = "COMMON_OPTION_OFF";

    [Authored]
    internal Slider _musicSlider = null!;

    [Authored]
    internal Slider _soundSlider = null!;

    [Authored]
    internal Label _musicValueLabel = null!;

    [Authored]
    internal Label _soundValueLabel = null!;

    /// <summary>Whether changing a slider plays a sound. False until the sliders show the stored volumes.</summary>
    private bool _initialized;

    public Slider MusicSlider => _musicSlider;
    public Slider SoundSlider => _soundSlider;

    private static PreferencesProfile? Preferences => GameManager.TryGetInstance?.PlayerProfile?.PreferencesProfile;

    public void OnMusicSliderChanged(float value)
    {
        PlaySound();
        float volume = _musicSlider.NormalizedValue;
        if (Preferences is { } preferences)
            preferences.MusicVolume = volume;
        ShowValue(_musicValueLabel, _musicSlider);
        AudioMixerManager.TryGetInstance?.SetAudioMixerVolume(AudioMixerType.Music, volume);
    }

    public void OnSoundSliderChanged(float value)
    {
        PlaySound();
        float volume = _soundSlider.NormalizedValue;
        if (Preferences is { } preferences)
        {
            preferences.UISoundVolume = volume;
            preferences.SoundVolume = volume;
        }
        ShowValue(_soundValueLabel, _soundSlider);
        AudioMixerManager.TryGetInstance?.SetAudioMixerVolume(AudioMixerType.Sound, volume);
        AudioMixerManager.TryGetInstance?.SetAudioMixerVolume(AudioMixerType.UI, volume);
    }

    public void OnMixerVolumeChanged(AudioMixerType type, float normalizedValue)
    {
        if (type == AudioMixerType.Music)
            Set(_musicSlider, _musicValueLabel, normalizedValue);
        else if (type == AudioMixerType.Sound)
            Set(_soundSlider, _soundValueLabel, normalizedValue);
    }

    // Bound to the button.
    public void OnDefaultValueButton() =>
        ConfirmDialogManager.TryGetInstance?.QueueDialog(
            DefaultValueDialog,
            OnDefaultValueConfirm,
            removeCloseButton: false,
            removeDefaultButton: false,
            shouldCloseMessageBoardAfterClick: true
        );

    public void OnDefaultValueConfirm(MessageBoardButton button)
    {
        if (button.Result != DialogButtonResult.Confirm)
            return;
        _musicSlider.SetWithoutNotify(_musicSlider.MaxValue);
        _soundSlider.SetWithoutNotify(_soundSlider.MaxValue);
        OnMusicSliderChanged(1f);
        OnSoundSliderChanged(1f);
    }

    /// <summary>Shows the stored volumes rounded to whole steps, without changing the stored values.</summary>
    protected override void OnEnable()
    {
        base.OnEnable();
        Set(_musicSlider, _musicValueLabel, Preferences?.MusicVolume ?? 1f);
        Set(_soundSlider, _soundValueLabel, Preferences?.SoundVolume ?? 1f);
        _musicSlider.ValueChanged.AddListener(OnMusicSliderChanged);
        _soundSlider.ValueChanged.AddListener(OnSoundSliderChanged);
        if (AudioMixerManager.TryGetInstance is { } mixers)
            mixers.MixerVolumeChanged += OnMixerVolumeChanged;
        _initialized = true;
    }

    protected override void OnDisable()
    {
        _initialized = false;
        base.OnDisable();
        _musicSlider.ValueChanged.RemoveListener(OnMusicSliderChanged);
        _soundSlider.ValueChanged.RemoveListener(OnSoundSliderChanged);
        if (AudioMixerManager.TryGetInstance is { } mixers)
            mixers.MixerVolumeChanged -= OnMixerVolumeChanged;
        StoredPrefsHelper.Save();
    }

    private static void Set(Slider slider, Label label, float volume)
    {
        slider.SetWithoutNotify(Maths.Lerp(slider.MinValue, slider.MaxValue, volume));
        ShowValue(label, slider);
    }

    /// <summary>Shows for example "7/10".</summary>
    private static void ShowValue(Label label, Slider slider)
    {
        int most = (int)slider.MaxValue;
        float value = slider.NormalizedValue;
        label.Text = value > 0f ? string.Create(CultureInfo.CurrentCulture, $"{most * value:0.##}/{most}") : LocalizationTools.GetText(Off);
    }

    private void PlaySound()
    {
        if (_initialized)
            UISoundManager.TryGetInstance?.PlayUIAction(UISoundManager.UISoundAction.Slider);
    }
}
