using Zorvik.Assets.Sounds;
using Zorvik.Assets.Startup;
using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.Common.MainMenu;
using Zorvik.Graphics;
using Zorvik.Kivo.Customization.UI;
using Zorvik.Kivo.MainMenu;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>The screen between the races: a header, a panel for each page, and the bar that leads to them.</summary>
internal sealed class MainMenuScreen : ContentPiece, IScreenTexts
{
    public static GameText[] Texts =>
    [
        new("QUIT_TITLE", "Leave the game?", "Quitter le jeu ?", "Spiel beenden?", "¿Salir del juego?", "Uscire dal gioco?"),
    ];

    public override void Build(ContentOutput content)
    {
        SceneObject level = LevelRoot.Make<MainMenu>(SceneNames.MainMenu);
        QualityProfiles.Apply(level, GraphicsLevelType.DeduzazovudIrad);
        Canvas screen = LevelRoot.Screen(level);
        var races = level.Child("Races").AddComponent<MainMenuRaceSelector>();

        UiRect backgrounds = UiKit.Box(screen, "Backgrounds").Fill();
        UiRect usual = UiKit.Box(backgrounds, "Usual").Fill(), search = UiKit.Box(backgrounds, "Search").Fill();

        var menu = UiKit.Root<UIMainMenu>("Menu");
        menu.Transform.SetParent(screen.Transform, keepWorldPlace: false);
        MainMenu mode = level.GetComponent<MainMenu>()!;
        (mode._mainMenu, mode._gameModeMusics) = (menu, [content.From<GameMusic, SoundClip>(GameMusic.Menu)]);
        Image touchArea = UiKit.Shape(menu, null, Color.Clear, "Car").Fill();
        touchArea.CatchesPointers = true;
        menu._backgroundSwitcher = backgrounds.SceneObject.AddComponent<MainMenuBackgroundSwitcher>();
        (menu._backgroundSwitcher._default, menu._backgroundSwitcher._matchMaker) = (usual.SceneObject, search.SceneObject);

        Transform[] single = SingleRacePage.Add(menu, content.From<LoadingPictures, Sprite>(LoadingPictures.Grid)), duel = DuelPages.AddHome(menu);
        Transform[] garage = GaragePage.Add(menu, out CustoPanelPreviewer cars, out GarageCloseUpPanel closeUp);
        (Transform[] season, Transform[] series) = GrandPrixPage.Add(menu);
        RaceListPage.Add(menu, races);
        DuelPages.AddSearch(menu);
        Showroom.Add(level, menu, touchArea.SceneObject.AddComponent<InputPanel>(), closeUp, content);

        var quit = screen.SceneObject.AddComponent<QuitGamePopup>();
        Transform header = MenuHeader.Add(menu, quit);
        var bar = new PageBar(menu);
        ConnectPage(header, duel, bar.Add(MainMenuPage.Duel, "COMMON_GAME_MODE_DUEL", menu._initialPanel));
        ConnectPage(header, single, bar.Add(MainMenuPage.Single, "COMMON_GAME_MODE_SINGLE", menu._singlePlayerPreviewPanel!));
        MainMenuNavigatorButton events = bar.Add(MainMenuPage.Event, "GP_PAGE", menu._gpEventPanel!);
        ConnectPage(header, season, events);
        ConnectPage(header, series, events);
        GrandPrixPage.AddInfos(events);
        ConnectPage(header, garage, bar.Add(MainMenuPage.Custo, "GARAGE_TITLE", cars));
        GaragePage.ConnectCards(cars);

        ShowroomFilms.Add(menu);

        UiRect popups = UiKit.Box(screen, "Popups").Fill();
        popups.SceneObject.AddComponent<PopupManager>();
        menu._header!._playerInfosModifier = PlayerPage.Add(popups);
        SeasonPopups.AddEliteReward(level, popups);
        SettingsMenuPanel settings = menu._menuOptionPanel!._settingsMenuPanel = SettingsPages.Make(menu, out VerticalLayout outside);
        settings.Transform.SetParent(screen.Transform, keepWorldPlace: false);
        NewsletterForm.Add(screen, outside);
        AddWayBack(screen, menu, quit);
        content.Scene(SceneNames.MainMenu, level);
    }

    /// <summary>Keys lead from the header through the panel to its own button on the bar. Header and bar look for the way themselves.</summary>
    private static void ConnectPage(Transform header, Transform[] rows, MainMenuNavigatorButton page)
    {
        UiKit.ConnectRows([header, .. rows, page.Transform]);
        foreach (Selectable control in header.GetComponentsInChildren<Selectable>().Append(page._button))
            control.Navigation = new Navigation { Mode = NavigationMode.Automatic };
    }

    /// <summary>Panels bring the button; without one the back key asks whether to quit.</summary>
    private static void AddWayBack(Canvas screen, UIMainMenu menu, QuitGamePopup popup)
    {
        var question = UiKit.Root<BaseUIHandler>("Quit");
        question.Transform.SetParent(screen.Transform, keepWorldPlace: false);
        popup._root = question.SceneObject;
        var dialog = new DialogFrame(question);
        dialog.Title.Says("QUIT_TITLE");
        dialog.Answer(popup.OnConfirm).Says("COMMON_QUIT");
        dialog.Answer(popup.OnCancel, isMain: true).Says("COMMON_CANCEL");

        var back = screen.SceneObject.AddComponent<BackButton>();
        back._quitGamePopup = popup;
        Button button = UiKit.Button(screen, "").At(UiAnchor.TopLeft, UiStyle.Margin, -16f, 200f, 60f)
            .Calls(back.OnClick).Says("COMMON_BACK");
        back._buttonUI = button.SceneObject;
        back._toHideDuringDisplay = [menu._header!._playerNameText.Transform.Parent!.SceneObject];
    }
}
