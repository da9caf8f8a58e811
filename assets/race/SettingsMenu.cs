/*
 * Assembles a side menu with a language choice, a speed unit, and buttons for controls, legal
 * texts and going back. Make creates each control first, then gives it to the component that
 * handles it, and finally registers the option panels with the menu.
 */
using Zorvik.UI;

namespace Zorvik.Assets.Race;

/// <summary>The player's settings, for the pause menu and the main menu.</summary>
internal static class SettingsMenu
{
    public static UIGameParametersMenu Make()
    {
        UIGameParametersMenu menu = SideMenu.Make<UIGameParametersMenu>("Game parameters", "PAUSE_PARAMETERS", 340f);
        // The menu stays hidden when its object is enabled, until something shows it.
        menu._defaultBehaviourOnEnable = MenuEnableBehaviour.Hide;
        VerticalLayout column = SideMenu.AddColumn(menu);

        DropDown choice = SideMenu.AddChoice(column, "OPTIONS_LANGUAGE", "English");
        var languages = choice.SceneObject.AddComponent<LanguageChoice>();
        // The component gets its drop-down before the event is bound, so its handler finds the
        // reference set.
        languages._choice = choice;
        choice.ValueChanged.Bind(languages.OnChosen);

        DropDown unit = SideMenu.AddChoice(column, "OPTIONS_SPEED_UNIT", "km/h", "mph");
        var race = unit.SceneObject.AddComponent<RaceOptionPanel>();
        (race._category, race._speedUnit) = (UIOptionMenu.OptionCategory.Race, unit);
        race._controlsMenu = ControlsMenu.AddLoader(menu);
        unit.ValueChanged.Bind(race.OnSpeedUnitChosen);
        SideMenu.AddButton(column, "CONTROLS_TITLE", race.ShowControls);

        var help = column.SceneObject.AddComponent<HelpOptionPanel>();
        help._category = UIOptionMenu.OptionCategory.Help;
        SideMenu.AddButton(column, "EULA_TITLE", help.ShowTerms);
        SideMenu.AddButton(column, "EULA_PRIVACY", help.ShowPrivacy);
        SideMenu.AddButton(column, "COMMON_BACK", menu.Hide, isMain: true);
        // Only these two are option panels with a category. LanguageChoice works through its own
        // event and isn't listed.
        menu._panels = [race, help];
        return menu;
    }
}
