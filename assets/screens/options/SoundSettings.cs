using Zorvik.Assets.Sounds;
using Zorvik.Assets.Ui;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>A slider and a mute button for each kind of sound.</summary>
internal static class SoundSettings
{
    private const float IconSize = 44f;

    public static AudioPanel Add(VerticalLayout column)
    {
        var panel = column.SceneObject.AddComponent<AudioPanel>();
        panel._musicOff = VolumeIcons.MusicOff;
        panel._musicOn = VolumeIcons.MusicOn;
        panel._sfxOff = VolumeIcons.Off;
        panel._sfxOn20 = VolumeIcons.On20;
        panel._sfxOn40 = VolumeIcons.On40;
        panel._sfxOn60 = VolumeIcons.On60;
        panel._sfxOn80 = VolumeIcons.On80;
        panel._sfxOn100 = VolumeIcons.On100;

        (panel._musicSlider, panel._musicIcon) = AddRow(column, "OPTIONS_MUSIC", panel.OnMusicVolumeButtonPressed);
        panel._musicSlider.ValueChanged.Bind(panel.OnMusicSliderChanged);

        (panel._soundSlider, panel._soundIcon) = AddRow(column, "OPTIONS_RACE_SOUNDS", panel.OnSoundVolumeButtonPressed);
        panel._soundSlider.ValueChanged.Bind(panel.OnSoundSliderChanged);
        panel._soundSample = MenuSounds.AddSource(panel._soundSlider, SoundMixers.Game, MenuSounds.Throttle);

        (panel._uiSoundSlider, panel._uiSoundIcon) = AddRow(column, "OPTIONS_MENU_SOUNDS", panel.OnUIVolumeButtonPressed);
        panel._uiSoundSlider.ValueChanged.Bind(panel.OnUISoundSliderChanged);
        panel._uiSoundSample = MenuSounds.AddSource(panel._uiSoundSlider, SoundMixers.Menus, MenuSounds.Press);
        return panel;
    }

    private static (Slider, Image) AddRow(VerticalLayout column, string text, Action mute)
    {
        HorizontalLayout row = SideFrame.Row(column, text);
        Button button = UiKit.Button(row, "").Sized(UiStyle.RowHeight, UiStyle.RowHeight);
        button.Clicked.Bind(mute);
        Image icon = UiKit.Shape(button, VolumeIcons.On100, UiStyle.Text, "Icon").At(UiAnchor.MiddleCenter, 0f, 0f, IconSize, IconSize);
        Slider slider = UiKit.Slider(row, 1f).Sized(SideFrame.ChoiceWidth - UiStyle.RowHeight - UiStyle.Gap, UiStyle.RowHeight);
        return (slider, icon);
    }
}
