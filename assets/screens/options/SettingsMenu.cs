using Zorvik.Assets.Ui;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>The settings that are shown beside a paused race.</summary>
internal static class SettingsMenu
{
    private const float HalfWidth = (SideFrame.Width - UiStyle.Gap) * 0.5f;

    /// <param name="aids">The template of the screen for the driving aids.</param>
    public static UIGameParametersMenu Make(IUIAssistancesMenu aids, ContentOutput content)
    {
        var menu = UiKit.Root<UIGameParametersMenu>("Game parameters");
        var side = new SideFrame(menu, "PAUSE_PARAMETERS");
        // There are more rows than in other menus.
        side.Column.Spacing = 8f;

        DropDown choice = side.Choice("OPTIONS_LANGUAGE", "English");
        side.SelectFirst(choice);
        var languages = choice.SceneObject.AddComponent<LanguageChoice>();
        languages._choice = choice;
        choice.ValueChanged.Bind(languages.OnChosen);

        RacePanel race = AddRace(side.Column);
        race._controlsMenu = ControlsMenu.AddLoader(menu);
        AudioPanel audio = SoundSettings.Add(side.Column);

        HorizontalLayout senses = UiKit.Row(side.Column).Sized(height: UiStyle.ButtonHeight);
        AddPage(senses, "OPTIONS_DEFAULT_VOLUMES", HalfWidth, audio.OnDefaultValueButton);
        AddVibration(AddSwitch(senses, "OPTIONS_VIBRATION"));

        HorizontalLayout more = UiKit.Row(side.Column).Sized(height: UiStyle.ButtonHeight);
        race._controlsButton = AddPage(more, "CONTROLS_TITLE", HalfWidth, race.OnControlsButtonPressed);
        race._assistancesButton = AddPage(more, "OPTIONS_AIDS", HalfWidth, race.OnAssistancesButtonPressed);
        race._assistancesMenuTemplate = aids;
        var help = side.Column.SceneObject.AddComponent<HelpPanel>();
        help._category = UIOptionMenu.OptionCategory.Help;
        HorizontalLayout pages = UiKit.Row(side.Column).Sized(height: UiStyle.ButtonHeight);
        help._buttons =
        [
            AddPage(pages, "EULA_TITLE", HalfWidth, help.ReadTerms),
            AddPage(pages, "EULA_PRIVACY", HalfWidth, help.ReadPrivacyPolicy),
        ];
        LegalTexts.AddReader(menu, help, content);
        side.Button("COMMON_BACK", menu.Hide, isMain: true);
        side.Column.ConnectRows();
        menu._panels = [race, audio, help];
        return menu;
    }

    /// <summary>Adds the display settings, such as the speed unit, the racing line and full screen.</summary>
    public static RacePanel AddRace(VerticalLayout column)
    {
        HorizontalLayout units = SideFrame.Row(column, "OPTIONS_SPEED_UNIT");
        var race = column.SceneObject.AddComponent<RacePanel>();
        race._category = UIOptionMenu.OptionCategory.Race;
        var group = units.SceneObject.AddComponent<ToggleGroup>();
        race._kmh = AddUnit("km/h", isOn: true);
        race._mph = AddUnit("mph", isOn: false);
        HorizontalLayout shown = UiKit.Row(column).Sized(height: UiStyle.ButtonHeight);
        race._racingLine = AddSwitch(shown, "OPTIONS_RACING_LINE");
        race._ghostName = AddSwitch(shown, "OPTIONS_DRIVER_NAMES");
        HorizontalLayout screen = UiKit.Row(column).Sized(height: UiStyle.ButtonHeight);
        AddFullScreen(screen);
        race._batterySaving = AddSwitch(screen, "OPTIONS_BATTERY_SAVING");
        race._panelBatteryEnergy = (UiRect)race._batterySaving.Transform.Parent!;
        return race;

        ButtonToggle AddUnit(string text, bool isOn) =>
            UiKit.Tab<ButtonToggle>(units, text, group, isOn).Sized((SideFrame.ChoiceWidth - UiStyle.Gap) * 0.5f, UiStyle.RowHeight);
    }

    private static void AddFullScreen(HorizontalLayout row)
    {
        Toggle toggle = AddSwitch(row, "OPTIONS_FULL_SCREEN");
        var choice = toggle.SceneObject.AddComponent<FullScreenChoice>();
        choice._choice = toggle;
        toggle.ValueChanged.Bind(choice.OnChosen);
    }

    public static void AddVibration(Toggle toggle)
    {
        var choice = toggle.SceneObject.AddComponent<VibrationChoice>();
        choice._choice = toggle;
        toggle.ValueChanged.Bind(choice.OnChosen);
    }

    /// <summary>Adds a switch that fills half a row.</summary>
    private static ButtonToggle AddSwitch(HorizontalLayout row, string text)
    {
        UiRect half = UiKit.Box(row).Sized(HalfWidth, UiStyle.ButtonHeight);
        UiKit
            .Fit(UiKit.Text(half, UiStyle.Action, ""))
            .At(UiAnchor.MiddleLeft, 0f, 0f, HalfWidth - UiKit.SwitchWidth - UiStyle.Gap, UiStyle.ButtonHeight)
            .WithText(text);
        return UiKit.Switch(half).At(UiAnchor.MiddleRight, 0f, 0f, UiKit.SwitchWidth, UiKit.SwitchHeight);
    }

    private static Button AddPage(HorizontalLayout row, string text, float width, Action pressed) =>
        UiKit.Button(row, "").Sized(width, UiStyle.ButtonHeight).OnClick(pressed).WithText(text);
}
