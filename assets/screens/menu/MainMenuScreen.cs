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

/// <summary>The main menu: a header, a panel for each page, and the page bar.</summary>
internal sealed class MainMenuScreen : ContentPiece, IScreenTexts
{
    public static GameText[] Texts =>
        [
            new("QUIT_TITLE", "Quit the game?", "Quitter le jeu ?", "Spiel beenden?", "¿Salir del juego?", "Uscire dal gioco?"),
            new(
                "QUIT_GUESTS",
                "Friends are playing in your game. It will end for them, too.",
                "Des amis jouent dans votre partie. Elle s'arrêtera aussi pour eux.",
                "Freunde spielen gerade bei dir. Auch für sie ist dann Schluss.",
                "Tus amigos están jugando en tu partida. También terminará para ellos.",
                "Alcuni amici stanno giocando nella tua partita. Finirà anche per loro."
            ),
        ];

    public override void Build(ContentOutput content)
    {
        SceneObject level = LevelRoot.Make<MainMenu>(SceneNames.MainMenu);
        QualityProfiles.Apply(level, GraphicsLevelType.DeduzazovudIrad);
        Canvas screen = LevelRoot.Screen(level);
        var races = level.Child("Races").AddComponent<MainMenuRaceSelector>();

        UiRect backgrounds = UiKit.Box(screen, "Backgrounds").Fill();
        UiRect usual = UiKit.Box(backgrounds, "Usual").Fill();
        UiRect search = UiKit.Box(backgrounds, "Search").Fill();

        var menu = UiKit.Root<UIMainMenu>("Menu");
        menu.Transform.SetParent(screen.Transform, keepWorldPlace: false);
        MainMenu mode = level.GetComponent<MainMenu>()!;
        mode._mainMenu = menu;
        mode._gameModeMusics = [content.From<GameMusic, SoundClip>(GameMusic.Menu)];
        Image touchArea = UiKit.Shape(menu, null, Color.Clear, "Car").Fill();
        touchArea.BlocksPointers = true;
        menu._backgroundSwitcher = backgrounds.SceneObject.AddComponent<MainMenuBackgroundSwitcher>();
        menu._backgroundSwitcher._defaultBackground = usual.SceneObject;
        menu._backgroundSwitcher._matchMakerBackground = search.SceneObject;

        Transform[] single = SingleRacePage.Add(menu, content.From<LoadingPictures, Sprite>(LoadingPictures.Grid));
        Transform[] duel = DuelPages.AddHome(menu);
        Transform[] garage = GaragePage.Add(menu, out CustoPanelPreviewer cars, out GarageCloseUpPanel closeUp);
        GrandPrixPage.Add(menu, content);
        RaceListPage.Add(menu, races);
        DuelPages.AddSearch(menu);
        Showroom.Add(level, menu, touchArea.SceneObject.AddComponent<InputPanel>(), closeUp, content);
        level.GetComponentInChildren<MainMenuPlayerGarage>(includeInactive: true)!._loadingIndicator = GaragePage.AddWait(cars);

        var quit = screen.SceneObject.AddComponent<QuitGamePopup>();
        Transform header = MenuHeader.Add(menu, quit);
        UiRect popups = UiKit.Box(screen, "Popups").Fill();
        popups.SceneObject.AddComponent<PopupManager>();
        var parts = new MenuParts(content, level, screen, menu, popups);
        parts.AddPage(MenuParts.Duel, MainMenuPage.Duel, "COMMON_GAME_MODE_DUEL", menu._initialPanel, [duel]);
        parts.AddPage(MenuParts.Single, MainMenuPage.Single, "COMMON_GAME_MODE_SINGLE", menu._singlePlayerPreviewPanel!, [single]);
        parts.AddPage(
            MenuParts.GrandsPrix,
            MainMenuPage.Event,
            "GP_PAGE",
            menu._gpEventPanel!,
            [
                [],
            ],
            GrandPrixPage.AddInfos
        );
        parts.AddPage(MenuParts.Garage, MainMenuPage.Custo, "GARAGE_TITLE", cars, [garage]);
        AddAreas(parts);
        var bar = new PageBar(menu, parts.Pages.Count());
        foreach (MenuPage page in parts.Pages)
        {
            MainMenuNavigatorButton button = bar.Add(page.Page, page.Text, page.Panel);
            foreach (Transform[] rows in page.Rows)
                ConnectPage(header, rows, button);
            page.Then?.Invoke(button);
            page.Panel.SceneObject.AddComponent<SideBorder>();
            if (page.Page == MainMenuPage.Duel)
                DuelPages.AddSlide(menu, button);
        }
        foreach (Component strip in new Component[] { menu._header!, bar.Navigator })
            strip.SceneObject.AddComponent<SideBorder>();
        GaragePage.ConnectCards(cars);

        ShowroomFlights.Add(menu);
        Showroom.AddBackgroundBlur(menu, MainMenuPage.RnD, MainMenuPage.Shop, MainMenuPage.Challenges);

        menu._header!._playerInfosModifier = PlayerPage.Add(popups);
        SettingsMenuPanel settings = menu._menuOptionPanel!._settingsMenuPanel = SettingsPages.Make(menu, out VerticalLayout outside);
        settings.Transform.SetParent(screen.Transform, keepWorldPlace: false);
        NewsletterForm.Add(screen, outside);
        CreditsPage.Add(screen, menu, settings);
        AddBackButton(screen, menu, quit);
        content.Scene(SceneNames.MainMenu, level);
    }

    [Gathers(typeof(IMenuArea))]
    private static void AddAreas(MenuParts menu)
    {
        foreach (Type area in new GathersAttribute(typeof(IMenuArea)).Types)
            GathersAttribute.Call(area, nameof(IMenuArea.AddTo), menu);
    }

    /// <summary>Lets keys move between the header, the rows of a page and the page's button on the bar.</summary>
    private static void ConnectPage(Transform header, Transform[] rows, MainMenuNavigatorButton page)
    {
        UiKit.ConnectRows([header, .. rows, page.Transform]);
        foreach (Selectable control in header.GetComponentsInChildren<Selectable>(includeInactive: true).Append(page._button))
            control.Navigation = new Navigation { Mode = NavigationMode.Automatic };
    }

    /// <summary>Adds the back button and the dialog for quitting. If no panel is open, the back key opens this dialog.</summary>
    private static void AddBackButton(Canvas screen, UIMainMenu menu, QuitGamePopup popup)
    {
        var question = UiKit.Root<BaseUIHandler>("Quit");
        question.Transform.SetParent(screen.Transform, keepWorldPlace: false);
        popup._root = question.SceneObject;
        var dialog = new DialogFrame(question);
        dialog.Title.WithText("QUIT_TITLE");
        popup._guestsWarning = dialog.Body.WithText("QUIT_GUESTS").SceneObject;
        dialog.AddAnswer(popup.OnCancel, isMain: true).WithText("COMMON_CANCEL");
        dialog.AddAnswer(popup.OnConfirm).WithText("COMMON_QUIT");

        var back = screen.SceneObject.AddComponent<BackButton>();
        back._quitGamePopup = popup;
        Button button = UiKit
            .Button(screen, "")
            .At(UiAnchor.TopLeft, UiStyle.Margin, -16f, 200f, 60f)
            .OnClick(back.OnClick)
            .WithText("COMMON_BACK");
        back._buttonUI = button.SceneObject;
        back._toHideDuringDisplay = [menu._header!._playerNameText.Transform.Parent!.SceneObject];
    }
}
