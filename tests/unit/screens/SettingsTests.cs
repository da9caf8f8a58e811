/*
 * Checks the volume sliders, the mute buttons and the keyboard control of the settings menu that
 * the pause menu uses. OpenSettings launches the game, loads the pause menu's asset and shows a
 * copy of its settings in the main menu. The tests then compare CarStrength and PressStrength, the
 * gains of the game's sounds and of the interface sounds, to see that a control affects the right
 * group. Both need a launched game, so OpenSettings comes first.
 */
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Tests.Game;
using Zorvik.UI;
using static AudioMixerManager;
using static GameManager;

namespace Zorvik.Tests.Screens;

/// <summary>The player's settings in the shipped game, and their effect on the sound.</summary>
public sealed class SettingsTests : ShippedGameTest
{
    [Fact]
    public void VolumeSlidersChangeTheirOwnSoundsAndAreStored()
    {
        AudioPanel panel = OpenSettings();
        Assert.Equal((1f, 1f), (CarStrength, PressStrength));

        panel.SoundSlider.Value = 0.5f;
        Assert.Equal((0.5f, 1f), (CarStrength, PressStrength));
        // A race mutes its sounds while its simulation is paused. This doesn't change the setting.
        AudioMixerManager.Instance.SetAudioMixerVolume(AudioMixerType.Sound, 0f);
        Assert.Equal(0.5f, Manager.PlayerProfile!.PreferencesProfile.SoundVolume);
        AudioMixerManager.Instance.SetAudioMixerVolume(AudioMixerType.Sound, 0.5f);
        // The button mutes the interface sounds and moves their slider to 0, while the game's
        // sounds stay at 0.5.
        panel.OnUIVolumeButtonPressed();
        Assert.Equal((0.5f, 0f), (CarStrength, PressStrength));
        Assert.Equal(0f, panel.UISoundSlider.Value);

        // The second launch shows that the sliders and the gains both start from the stored
        // volumes.
        panel = OpenSettings();
        Assert.Equal((0.5f, 0f), (panel.SoundSlider.Value, panel.UISoundSlider.Value));
        Assert.Equal((0.5f, 0f), (CarStrength, PressStrength));
        panel.OnUIVolumeButtonPressed();
        Assert.Equal((0.5f, 1f), (CarStrength, PressStrength));

        // Unmuting restores the volume, or sets full volume if the slider itself was set to 0.
        panel.OnSoundVolumeButtonPressed();
        panel.OnSoundVolumeButtonPressed();
        Assert.Equal(0.5f, CarStrength);
        panel.SoundSlider.Value = 0f;
        panel.OnSoundVolumeButtonPressed();
        Assert.Equal(1f, CarStrength);
    }

    [Fact]
    public void UnmutingAllSoundRestoresTheVolumes()
    {
        OpenSettings();
        AudioMixerManager manager = AudioMixerManager.Instance;
        // The mixer takes decibels: -6 dB is a gain of 10^(-6/20), about 0.501.
        manager.SoundAudioMixer.Set(MASTERVOLUMEKEY, -6f);
        Assert.Equal(0.501f, manager.GetAudioMixerVolume(AudioMixerType.Sound), 1e-3f);
        // The second call finds the volumes at 0 already. It must not remember these zeros, or
        // enabling the sound again would restore silence.
        manager.DisableAllAudio();
        manager.DisableAllAudio();
        Assert.Equal((0f, 0f), (CarStrength, PressStrength));
        manager.EnableBackAllAudio();
        Assert.Equal((0.501f, 1f), (CarStrength, PressStrength));
        // The number 3 belongs to no mixer type. The call reports an error instead of throwing,
        // and ExpectError accounts for it.
        manager.SetAudioMixerVolume((AudioMixerType)3, 1f);
        ExpectError("unknown type");
    }

    [Fact]
    public void ArrowKeysReachEachRowOfTheSettings()
    {
        Transform rows = OpenSettings().Transform;
        // The first row has to be selected by itself within these frames, before any key is
        // pressed.
        StepFrames(3);
        for (int i = 0; i < rows.ChildCount; i++)
        {
            // After i presses the selection must lie within row i. A row that the arrow keys skip
            // makes this and the following rows fail.
            Assert.True(EventSystem.Current!.Selected!.Transform.IsChildOf(rows.GetChild(i)), $"row {i} is left out");
            InputDriver.Tap(Key.DownArrow);
            StepFrames(2);
        }
    }

    private static float CarStrength => StrengthOf(Resources.Load<SoundGroup>("Sounds/Game")!);

    private static float PressStrength => StrengthOf(UISoundManager.Instance.GetComponent<SoundSource>()!.Group!);

    /// <summary>
    /// Rounding to three digits allows exact comparisons, for example 0.50119 with 0.501.
    /// </summary>
    private static float StrengthOf(SoundGroup group) => MathF.Round(group.Gain, 3);

    /// <summary>Opens the settings as the pause menu of a race does.</summary>
    private AudioPanel OpenSettings()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        var pause = new IAsyncRef { FilePath = BundlePaths.PauseMenu };
        RoutineManager.Start(pause.LoadAsync());
        // Loading runs as a routine over several frames, and the asset can be instantiated only
        // when it has arrived.
        Await(() => pause.Asset != null, "the pause menu");
        UIGameParametersMenu template = pause.InstantiateAsset<SceneObject>()!.GetComponent<UIPauseMenu>()!._gameParametersMenuTemplate!;
        UIGameParametersMenu menu = EngineObject.Clone(template, Scenes.FindComponent<UIMainMenu>()!.Transform.Parent!);
        menu.Show(null);
        // The legal texts must stay hidden when the settings are opened this way.
        Assert.False(menu.GetComponentInChildren<HelpPanel>()!._legalTextsPanel!.SceneObject.ActiveInHierarchy);
        MenuContext.MenuContextManager.PushContext(new GameParametersUIMenuContext(menu, null));
        return menu.GetComponentInChildren<AudioPanel>()!;
    }
}
