using Zorvik.Assets.Ui;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>The player's settings, for the pause menu and the main menu.</summary>
internal static class SettingsMenu
{
    public static UIGameParametersMenu Make()
    {
        var menu = UiKit.Root<UIGameParametersMenu>("Game parameters");
        var side = new SideFrame(menu, "PAUSE_PARAMETERS");
        // More rows than elsewhere.
        side.Column.Spacing = 8f;

        DropDown choice = side.Choice("OPTIONS_LANGUAGE", "English");
        side.BeginAt(choice);
        var languages = choice.SceneObject.AddComponent<LanguageChoice>();
        languages._choice = choice;
        choice.ValueChanged.Bind(languages.OnChosen);

        DropDown unit = side.Choice("OPTIONS_SPEED_UNIT", "km/h", "mph");
        var race = unit.SceneObject.AddComponent<RaceOptionPanel>();
        (race._category, race._speedUnit) = (UIOptionMenu.OptionCategory.Race, unit);
        race._controlsMenu = ControlsMenu.AddLoader(menu);
        unit.ValueChanged.Bind(race.OnSpeedUnitChosen);
        race._drivingAids = side.Choice("OPTIONS_AIDS", "Off");
        race._drivingAids.ValueChanged.Bind(race.OnDrivingAidsChosen);
        race._racingLine = AddSwitch(side, "OPTIONS_RACING_LINE");
        race._racingLine.ValueChanged.Bind(race.OnRacingLineToggleChanged);
        AddFullScreen(side);
        AudioPanel audio = SoundSettings.Add(side);

        HorizontalLayout more = UiKit.Row(side.Column).Sized(height: UiStyle.ButtonHeight);
        AddPage(more, "CONTROLS_TITLE", 340f, race.ShowControls);
        AddPage(more, "OPTIONS_DEFAULT_VOLUMES", SideFrame.Width - UiStyle.Gap - 340f, audio.OnDefaultValueButton);
        var help = side.Column.SceneObject.AddComponent<HelpPanel>();
        help._category = UIOptionMenu.OptionCategory.Help;
        HorizontalLayout pages = UiKit.Row(side.Column).Sized(height: UiStyle.ButtonHeight);
        AddPage(pages, "EULA_TITLE", 340f, help.ShowTerms);
        AddPage(pages, "EULA_PRIVACY", SideFrame.Width - UiStyle.Gap - 340f, help.ShowPrivacy);
        side.Button("COMMON_BACK", menu.Hide, isMain: true);
        side.Column.ConnectRows();
        menu._panels = [race, audio, help];
        return menu;
    }

    private static void AddFullScreen(SideFrame side)
    {
        Toggle toggle = AddSwitch(side, "OPTIONS_FULL_SCREEN");
        var choice = toggle.SceneObject.AddComponent<FullScreenChoice>();
        choice._choice = toggle;
        toggle.ValueChanged.Bind(choice.OnChosen);
    }

    private static Toggle AddSwitch(SideFrame side, string text)
    {
        HorizontalLayout row = side.Row(text);
        Toggle toggle = UiKit.Switch(row);
        UiKit.Box(row).Sized(SideFrame.ChoiceWidth - UiKit.SwitchWidth - UiStyle.Gap);
        return toggle;
    }

    private static void AddPage(HorizontalLayout row, string text, float width, Action pressed) =>
        UiKit.Button(row, "").Sized(width, UiStyle.ButtonHeight).Calls(pressed).Says(text);
}
