using Zorvik.Assets.Sounds;
using Zorvik.Assets.Startup;
using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.Common.MainMenu;
using Zorvik.Kivo.MainMenu;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>Where the player chooses the next race.</summary>
internal sealed class MainMenuScreen : ContentPiece, IScreenTexts
{
    public static GameText[] Texts =>
    [
        new("QUIT_TITLE", "Leave the game?", "Quitter le jeu ?", "Spiel beenden?", "¿Salir del juego?", "Uscire dal gioco?"),
        new("MENU_GRAND_PRIX", "Grand prix", "Grand prix", "Grand Prix", "Gran premio", "Gran premio"),
        new("MENU_GRAND_PRIX_QUALIFYING", "GP: qualifying", "GP : qualifs", "GP: Qualifying", "GP: clasificación", "GP: qualifiche"),
        new("MENU_GRAND_PRIX_RACE", "GP: the race", "GP : la course", "GP: das Rennen", "GP: la carrera", "GP: la gara"),
        new("SINGLE_EASY", "Easy", "Facile", "Leicht", "Fácil", "Facile"),
        new("SINGLE_MEDIUM", "Medium", "Moyen", "Mittel", "Medio", "Medio"),
        new("SINGLE_HARD", "Hard", "Difficile", "Schwer", "Difícil", "Difficile"),
    ];

    public override void Build(ContentOutput content)
    {
        SceneObject level = LevelRoot.Make<MainMenu>(SceneNames.MainMenu);
        LevelRoot.PlainCamera(level);
        Canvas screen = LevelRoot.Screen(level);
        var menu = screen.SceneObject.AddComponent<UIMainMenu>();
        MainMenu mode = level.GetComponent<MainMenu>()!;
        (mode._mainMenu, mode._gameModeMusics) = (menu, [content.From<GameMusic, SoundClip>(GameMusic.Menu)]);

        // It stays when settings take the panel's place.
        Image preview = LoadingPictures.Show(UiKit.Box(screen, "Preview").Fill(),
            content.From<LoadingPictures, Sprite>(LoadingPictures.Grid));
        UiRect box = UiKit.Box(screen, "Single race").Fill();
        var panel = box.SceneObject.AddComponent<SinglePlayerMenuPanel>();
        menu._initialPanel = panel;
        panel._preview = preview;
        panel._trackData = TrackPanel.Add(box, out _);
        UiKit.Text(box, UiStyle.Heading, "", UiStyle.Gold).At(UiAnchor.TopLeft, UiStyle.Margin + 60f, -104f, 900f, 56f)
            .Says("COMMON_GAME_MODE_SINGLE");
        panel._player = DriverCard.Add(box).At(UiAnchor.BottomRight, -UiStyle.Margin - 20f, 200f, DriverCard.Width, DriverCard.Height);

        HorizontalLayout row = UiKit.Row(box).At(UiAnchor.BottomLeft, UiStyle.Margin, 64f, 1100f, UiStyle.ButtonHeight);
        Button race = UiKit.Button(row, "", isMain: true).Sized(420f, UiStyle.ButtonHeight).Says("MENU_RACE");
        race.Clicked.Bind(panel.Race);
        panel._race = race;
        AddArrow(row, panel.ShowPrevious, turned: 180f);
        AddArrow(row, panel.ShowNext, turned: 0f);
        Button grandPrix = UiKit.Button(row, "").Sized(360f, UiStyle.ButtonHeight).Calls(panel.RaceGrandPrix).Says("MENU_GRAND_PRIX");
        panel._grandPrix = grandPrix.SceneObject.AddComponent<GrandPrixEntry>();
        (panel._grandPrix._button, panel._grandPrix._text) = (grandPrix, grandPrix.GetComponentInChildren<LocalizedRichText>(includeInactive: true)!);
        HorizontalLayout cars = UiKit.Row(box).At(UiAnchor.BottomLeft, UiStyle.Margin + 20f, 64f + UiStyle.ButtonHeight + UiStyle.SmallGap, 1100f, UiStyle.ButtonHeight);
        panel._carName = UiKit.Text(UiKit.Panel(cars, UiStyle.Panel, UiStyle.Slant, name: "Car").Sized(420f, UiStyle.ButtonHeight), UiStyle.Action, "",
            alignment: UiAnchor.MiddleCenter).Fill(20f, right: 20f);
        AddArrow(cars, panel.ShowPreviousCar, turned: 180f);
        AddArrow(cars, panel.ShowNextCar, turned: 0f);
        HorizontalLayout choices = AddChoices(box, panel);
        level.Child("Races").AddComponent<MainMenuRaceSelector>();
        panel._defaultSelectable = race.SceneObject;
        HorizontalLayout others = UiKit.Row(box, 16f).At(UiAnchor.BottomRight, -UiStyle.Margin, 64f, 616f, UiStyle.ButtonHeight);
        UiKit.Button(others, "").Sized(300f, UiStyle.ButtonHeight).Says("PAUSE_PARAMETERS").Clicked.Bind(menu.ShowSettings);
        UiKit.Button(others, "").Sized(300f, UiStyle.ButtonHeight).Says("COMMON_QUIT").Clicked.Bind(panel.Quit);
        UiKit.ConnectRows(choices.Transform, cars.Transform, row.Transform);
        UiKit.Join(row, others);
        AddWayBack(screen);
        menu._settings = SettingsMenu.Make();
        menu._settings.Transform.SetParent(screen.Transform, keepWorldPlace: false);
        content.Scene(SceneNames.MainMenu, level);
    }

    /// <summary>Panels bring the button; without one the back key asks whether to quit.</summary>
    private static void AddWayBack(Canvas screen)
    {
        var popup = screen.SceneObject.AddComponent<QuitGamePopup>();
        var question = UiKit.Root<BaseUIHandler>("Quit");
        question.Transform.SetParent(screen.Transform, keepWorldPlace: false);
        popup._root = question.SceneObject;
        var dialog = new DialogFrame(question);
        dialog.Title.Says("QUIT_TITLE");
        dialog.Answer(popup.OnConfirm).Says("COMMON_QUIT");
        dialog.Answer(popup.OnCancel, isMain: true).Says("COMMON_CANCEL");

        var back = screen.SceneObject.AddComponent<BackButton>();
        back._quitGamePopup = popup;
        Button button = UiKit.Button(screen, "").At(UiAnchor.TopLeft, UiStyle.Margin, -28f, 200f, 60f)
            .Calls(back.OnClick).Says("COMMON_BACK");
        back._buttonUI = button.SceneObject;
    }

    private static HorizontalLayout AddChoices(Component box, SinglePlayerMenuPanel panel)
    {
        HorizontalLayout row = UiKit.Row(box).At(UiAnchor.BottomLeft, UiStyle.Margin + 40f, 64f + 2f * (UiStyle.ButtonHeight + UiStyle.SmallGap), 1100f,
            UiStyle.ButtonHeight);
        row.Spacing = UiStyle.SmallGap;
        panel._raceTypeToggle = row.Steps("COMMON_GAME_MODE_RACESTART", "COMMON_GAME_MODE_OVERTAKING", "COMMON_GAME_MODE_QUALIFYING");
        panel._lapNumbers = [1, 2, 3, 5, 8, 10];
        panel._lapsNumberToggle = row.Steps(["SINGLE_LAP_CHOICE_1", .. Enumerable.Repeat("SINGLE_LAP_CHOICE_X", panel._lapNumbers.Count - 1)]);
        panel._lapsNumberToggle.OnStateChanged.Bind(panel.OnCurrentLapsNumberChanged);
        panel._difficultyToggle = row.Steps("SINGLE_EASY", "SINGLE_MEDIUM", "SINGLE_HARD");
        return row;
    }

    private static void AddArrow(Component row, Action pressed, float turned)
    {
        Button button = UiKit.Button(row, "").Sized(110f, UiStyle.ButtonHeight);
        button.Clicked.Bind(pressed);
        UiKit.Shape(button, UiShapes.Next, UiStyle.Text, "Arrow").At(UiAnchor.MiddleCenter, 0f, 0f, 42f, 42f)
            .Transform.LocalEulerAngles = new Vector3(0f, 0f, turned);
    }
}
