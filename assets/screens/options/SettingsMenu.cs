using Zorvik.Assets.Ui;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>The player's settings, for the pause menu and the main menu.</summary>
internal static class SettingsMenu
{
    public static UIGameParametersMenu Make()
    {
        UIGameParametersMenu menu = SideMenu.Make<UIGameParametersMenu>("Game parameters", "PAUSE_PARAMETERS", 420f);
        menu._defaultBehaviourOnEnable = MenuEnableBehaviour.Hide;
        VerticalLayout column = SideMenu.AddColumn(menu);
        // More rows than elsewhere.
        (column.Spacing, column.UiRect.SizeDelta) = (16f, new Vector2(SideMenu.Width, 720f));

        DropDown choice = SideMenu.AddChoice(column, "OPTIONS_LANGUAGE", "English");
        var languages = choice.SceneObject.AddComponent<LanguageChoice>();
        languages._choice = choice;
        choice.ValueChanged.Bind(languages.OnChosen);

        DropDown unit = SideMenu.AddChoice(column, "OPTIONS_SPEED_UNIT", "km/h", "mph");
        var race = unit.SceneObject.AddComponent<RaceOptionPanel>();
        (race._category, race._speedUnit) = (UIOptionMenu.OptionCategory.Race, unit);
        race._controlsMenu = ControlsMenu.AddLoader(menu);
        unit.ValueChanged.Bind(race.OnSpeedUnitChosen);
        AddFullScreen(column);
        AudioPanel audio = SoundSettings.Add(column);
        SideMenu.AddButton(column, "CONTROLS_TITLE", race.ShowControls);

        var help = column.SceneObject.AddComponent<HelpPanel>();
        help._category = UIOptionMenu.OptionCategory.Help;
        HorizontalLayout pages = UiKit.Row(column).Sized(height: UiStyle.ButtonHeight);
        AddPage(pages, "EULA_TITLE", 340f, help.ShowTerms);
        AddPage(pages, "EULA_PRIVACY", SideMenu.Width - UiStyle.Gap - 340f, help.ShowPrivacy);
        SideMenu.AddButton(column, "COMMON_BACK", menu.Hide, isMain: true);
        SideMenu.ConnectRows(column);
        menu._panels = [race, audio, help];
        return menu;
    }

    private static void AddFullScreen(VerticalLayout column)
    {
        HorizontalLayout row = SideMenu.AddRow(column, "OPTIONS_FULL_SCREEN");
        Toggle toggle = UiKit.CheckBox(row).Sized(UiStyle.RowHeight, UiStyle.RowHeight);
        UiKit.Box(row).Sized(SideMenu.ChoiceWidth - UiStyle.RowHeight - UiStyle.Gap);
        var choice = toggle.SceneObject.AddComponent<FullScreenChoice>();
        choice._choice = toggle;
        toggle.ValueChanged.Bind(choice.OnChosen);
    }

    private static void AddPage(HorizontalLayout row, string text, float width, Action pressed) =>
        UiKit.Button(row, "").Sized(width, UiStyle.ButtonHeight).Says(text).Clicked.Bind(pressed);
}
