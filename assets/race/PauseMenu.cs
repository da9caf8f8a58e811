/*
 * Builds three templates and ships them in one bundle: the pause menu, the game parameters and the
 * countdown before the race resumes. Side gives the first two their common frame, and AddChoice
 * and AddButton fill their columns. The pause menu holds references to the other two, which Build
 * sets once all three exist. Labels are given through Says as keys such as PAUSE_RESUME, not as
 * finished text.
 */
using Zorvik.Assets.Ui;
using Zorvik.UI;

namespace Zorvik.Assets.Race;

/// <summary>Lies over a race that waits.</summary>
internal sealed class PauseMenu : ContentPiece
{
    private const float Width = 620f;

    public override void Build(ContentOutput content)
    {
        UIResumeLogic countdown = Countdown();
        UIGameParametersMenu parameters = GameParameters();
        UIPauseMenu menu = Menu();
        (menu._resumeLogicTemplate, menu._gameParametersMenuTemplate) = (countdown, parameters);
        // All three go into the same bundle, because the menu refers to the other two.
        content.Bundle("GUI/Templates/Common/Pause/PauseMenuBundle", menu.SceneObject, countdown.SceneObject, parameters.SceneObject);
    }

    private static UIPauseMenu Menu()
    {
        UIPauseMenu menu = Side<UIPauseMenu>("Pause", "PAUSE_TITLE", 340f);
        VerticalLayout column = UiKit.Column(menu, UiStyle.Gap).At(UiAnchor.MiddleLeft, UiStyle.Margin + 20f, -40f, Width, 600f);
        AddButton(column, "PAUSE_RESUME", menu.Resume, isMain: true);
        AddButton(column, "PAUSE_RETRY", menu.Retry);
        AddButton(column, "PAUSE_PARAMETERS", menu.ShowGameParameters);
        DropDown choice = AddChoice(column, "OPTIONS_LANGUAGE", "English");
        // The component needs its drop-down before a choice can arrive, so _choice is set ahead of
        // the binding.
        var languages = choice.SceneObject.AddComponent<LanguageChoice>();
        languages._choice = choice;
        choice.ValueChanged.Bind(languages.OnChosen);
        AddButton(column, "PAUSE_MAIN_MENU", menu.GoToMainMenu);
        AddButton(column, "COMMON_QUIT", menu.QuitGame);
        return menu;
    }

    private static UIGameParametersMenu GameParameters()
    {
        UIGameParametersMenu menu = Side<UIGameParametersMenu>("Game parameters", "PAUSE_PARAMETERS", 300f);
        // Hides itself when enabled, so it doesn't cover the pause menu before it is asked for.
        menu._defaultBehaviourOnEnable = MenuEnableBehaviour.Hide;
        VerticalLayout column = UiKit.Column(menu, UiStyle.Gap).At(UiAnchor.MiddleLeft, UiStyle.Margin + 20f, -40f, Width, 500f);

        DropDown unit = AddChoice(column, "OPTIONS_SPEED_UNIT", "km/h", "mph");
        var race = unit.SceneObject.AddComponent<RaceOptionPanel>();
        (race._category, race._speedUnit) = (UIOptionMenu.OptionCategory.Race, unit);
        unit.ValueChanged.Bind(race.OnSpeedUnitChosen);

        var help = column.SceneObject.AddComponent<HelpOptionPanel>();
        help._category = UIOptionMenu.OptionCategory.Help;
        AddButton(column, "EULA_TITLE", help.ShowTerms);
        AddButton(column, "EULA_PRIVACY", help.ShowPrivacy);
        AddButton(column, "COMMON_BACK", menu.Hide, isMain: true);
        // Tells the menu which panels hold its options; a new panel has to be listed here too.
        menu._panels = [race, help];
        return menu;
    }

    /// <summary>A large number in the middle, over the waiting race.</summary>
    private static UIResumeLogic Countdown()
    {
        UiRect root = UiKit.Root("Countdown");
        var countdown = root.SceneObject.AddComponent<UIResumeLogic>();
        (countdown._defaultBehaviourOnEnable, countdown._contextLess) = (MenuEnableBehaviour.Hide, true);
        // Empty at first; UIResumeLogic reaches the label through _counter.
        countdown._counter = UiKit.Text(root, new TypeStyle(UiStyle.Display, 300f), "", UiStyle.Text, UiAnchor.MiddleCenter)
            .At(UiAnchor.MiddleCenter, 0f, 40f, 500f, 340f);
        countdown._counter.SceneObject.AddComponent<Shadow>().EffectDistance = new Vector2(8f, -8f);
        return countdown;
    }

    /// <summary>A menu on the left, in front of the dimmed race.</summary>
    private static T Side<T>(string name, string title, float titleHeight) where T : IMenu, new()
    {
        UiRect root = UiKit.Root(name);
        var menu = root.SceneObject.AddComponent<T>();
        menu._fadeDuration = 0.15f;
        // Shapes are added from back to front. The shade fills the screen and catches pointers, so
        // clicks beside the menu don't reach what lies behind.
        UiKit.Shape(root, null, UiStyle.Ink.WithAlpha(0.55f), "Shade").Fill().CatchesPointers = true;
        // Starts 320 beyond the left edge of the screen, which keeps the slanted left side out of
        // view.
        Image side = UiKit.Shape(root, null, UiStyle.Ink.WithAlpha(0.9f), "Side").At(UiAnchor.MiddleLeft, -320f, 0f, 1180f, 1600f);
        side.Slant = UiStyle.Slant;
        Image edge = UiKit.Shape(root, null, UiStyle.Accent, "Edge").At(UiAnchor.MiddleLeft, 872f, 0f, 12f, 1600f);
        edge.Slant = UiStyle.Slant;
        UiKit.Text(root, UiStyle.Title, "").At(UiAnchor.MiddleLeft, UiStyle.Margin + 18f, titleHeight, Width, 110f).Says(title);
        return menu;
    }

    private static DropDown AddChoice(VerticalLayout column, string text, params ReadOnlySpan<string> options)
    {
        HorizontalLayout row = UiKit.Row(column).Sized(height: UiStyle.ButtonHeight);
        // The label takes the spare width and pushes the drop-down to the right. Their 260 + 320 =
        // 580 has to stay within Width, 620.
        UiKit.Text(row, UiStyle.Action, "").Sized(260f, UiStyle.ButtonHeight, flexible: 1f).Says(text);
        return UiKit.Choice(row, 0, options).Sized(320f, UiStyle.RowHeight);
    }

    private static void AddButton(VerticalLayout column, string text, Action pressed, bool isMain = false) =>
        UiKit.Button(column, "", isMain).Sized(Width, UiStyle.ButtonHeight).Says(text).Clicked.Bind(pressed);
}
