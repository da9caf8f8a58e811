using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>Where the player chooses circuit, car and kind of a single race.</summary>
internal sealed class SingleRacePage : IScreenTexts
{
    /// <summary>The lowest row stands above the bar of pages.</summary>
    private const float Bottom = PageBar.Height + 28f, Step = UiStyle.ButtonHeight + UiStyle.SmallGap;

    public static GameText[] Texts =>
    [
        new("MENU_GRAND_PRIX", "Grand prix", "Grand prix", "Grand Prix", "Gran premio", "Gran premio"),
        new("MENU_GRAND_PRIX_QUALIFYING", "GP: qualifying", "GP : qualifs", "GP: Qualifying", "GP: clasificación", "GP: qualifiche"),
        new("MENU_GRAND_PRIX_RACE", "GP: the race", "GP : la course", "GP: das Rennen", "GP: la carrera", "GP: la gara"),
        new("SINGLE_EASY", "Easy", "Facile", "Leicht", "Fácil", "Facile"),
        new("SINGLE_MEDIUM", "Medium", "Moyen", "Mittel", "Medio", "Medio"),
        new("SINGLE_HARD", "Hard", "Difficile", "Schwer", "Difícil", "Difficile"),
    ];

    /// <summary>Answers the rows of controls, from top to bottom.</summary>
    public static Transform[] Add(UIMainMenu menu, Image background)
    {
        UiRect box = UiKit.Box(menu, "Single race").Fill();
        var panel = box.SceneObject.AddComponent<SinglePlayerMenuPanel>();
        menu._singlePlayerPreviewPanel = panel;
        panel._preview = background;
        panel._trackData = TrackPanel.Add(UiKit.Box(box, "Facts").Fill(bottom: 64f, top: -64f), out _);
        panel._trackData._trackShapeImage.At(UiAnchor.TopRight, -UiStyle.Margin - 20f, -MenuHeader.Height - 104f, 360f, 360f);

        HorizontalLayout choices = AddChoices(box, panel).At(UiAnchor.BottomLeft, UiStyle.Margin + 40f, Bottom + 2f * Step, 1100f, UiStyle.ButtonHeight);
        HorizontalLayout cars = UiKit.Row(box).At(UiAnchor.BottomLeft, UiStyle.Margin + 20f, Bottom + Step, 1100f, UiStyle.ButtonHeight);
        panel._carName = UiKit.Text(UiKit.Panel(cars, UiStyle.Panel, UiStyle.Slant, name: "Car").Sized(420f, UiStyle.ButtonHeight), UiStyle.Action, "",
            alignment: UiAnchor.MiddleCenter).Fill(20f, right: 20f);
        AddArrow(cars, panel.ShowPreviousCar, turned: 180f);
        AddArrow(cars, panel.ShowNextCar, turned: 0f);

        HorizontalLayout row = UiKit.Row(box).At(UiAnchor.BottomLeft, UiStyle.Margin, Bottom, 1100f, UiStyle.ButtonHeight);
        panel._race = UiKit.Button(row, "", isMain: true).Sized(420f, UiStyle.ButtonHeight).Calls(panel.Race).Says("MENU_RACE");
        AddArrow(row, panel.ShowPrevious, turned: 180f);
        AddArrow(row, panel.ShowNext, turned: 0f);
        Button grandPrix = UiKit.Button(row, "").Sized(360f, UiStyle.ButtonHeight).Calls(panel.RaceGrandPrix).Says("MENU_GRAND_PRIX");
        panel._grandPrix = grandPrix.SceneObject.AddComponent<GrandPrixEntry>();
        (panel._grandPrix._button, panel._grandPrix._text) = (grandPrix, grandPrix.GetComponentInChildren<LocalizedRichText>(includeInactive: true)!);
        panel._defaultSelectable = panel._race.SceneObject;
        return [choices.Transform, cars.Transform, row.Transform];
    }

    private static HorizontalLayout AddChoices(Component box, SinglePlayerMenuPanel panel)
    {
        HorizontalLayout row = UiKit.Row(box, UiStyle.SmallGap);
        panel._raceTypeToggle = row.Steps("COMMON_GAME_MODE_RACESTART", "COMMON_GAME_MODE_OVERTAKING", "COMMON_GAME_MODE_QUALIFYING");
        panel._lapNumbers = [1, 2, 3, 5, 8, 10];
        panel._lapsNumberToggle = row.Steps(["SINGLE_LAP_CHOICE_1", .. Enumerable.Repeat("SINGLE_LAP_CHOICE_X", panel._lapNumbers.Count - 1)]);
        panel._lapsNumberToggle.OnStateChanged.Bind(panel.OnCurrentLapsNumberChanged);
        panel._difficultyToggle = row.Steps("SINGLE_EASY", "SINGLE_MEDIUM", "SINGLE_HARD");
        return row;
    }

    private static void AddArrow(Component row, Action pressed, float turned)
    {
        Button button = UiKit.Button(row, "").Sized(110f, UiStyle.ButtonHeight).Calls(pressed);
        UiKit.Shape(button, UiShapes.Next, UiStyle.Text, "Arrow").At(UiAnchor.MiddleCenter, 0f, 0f, 42f, 42f)
            .Transform.LocalEulerAngles = new Vector3(0f, 0f, turned);
    }
}
