using Zorvik.Assets.Series;
using Zorvik.Assets.Ui;
using Zorvik.Brenik.UI;
using Zorvik.Kivo.Catalogs;
using Zorvik.UI;
using HelpBarType = HelpBarSettings.HelpBarType;
using MainMenuBackgroundSwitcher = Zorvik.Kivo.MainMenu.UI.MainMenuBackgroundSwitcher;

namespace Zorvik.Assets.Screens;

/// <summary>The menu for the world map and for races on a shared screen. It opens from the page for single races.</summary>
internal sealed partial class ArcadeMenu : IMenuArea
{
    private const float CardWidth = 560f;
    private const float CardHeight = 400f;
    private const float PhotoChoiceWidth = 840f;
    private const float PhotoChoiceHeight = 660f;
    private const float TileWidth = 426f;
    private const float TileHeight = 300f;

    public static int Order => 40;

    public static void AddTo(MenuParts menu)
    {
        UiRect place = UiKit.Box(menu.Popups, "One screen").Fill();
        var screen = UiKit.Root<UIMainMenu>("Menu");
        screen.Transform.SetParent(place, keepWorldPlace: false);
        UiRect ground = UiKit.Box(screen, "Ground").Fill();
        UiKit.Shape(ground, null, UiStyle.Ink, "Catcher").Fill().BlocksPointers = true;
        UiKit.Backdrop(ground);
        screen._background = ground.SceneObject;
        screen._trackPictures = AddTrackPictures(ground);
        place.SceneObject.AddComponent<SharedScreenEntry>()._menu = screen;

        var main = Panel<MainMenuMainPanel>(screen, HelpBarType.DefaultMenu);
        var players = Panel<MainMenuPlayersPanel>(screen, HelpBarType.None);
        var kinds = Panel<MainMenuLocalMultiplayerPanel>(screen, HelpBarType.DefaultMenu);
        var classes = Panel<MainMenuSelectCategoryPanel>(screen, HelpBarType.MainMenuChooseCarCategory);
        var cars = Panel<MainMenuSelectCarPanel>(screen, HelpBarType.None);
        var races = Panel<MainMenuSelectRacePanel>(screen, HelpBarType.MainMenuChooseArcadeRace);
        var settings = Panel<MainMenuSelectRaceSettingsPanel>(screen, HelpBarType.MainMenuLocalMultiplayer);
        var podium = Panel<ChampionshipPodiumPanel>(screen, HelpBarType.MainMenuChampionshipPodium);
        races._isAboutTrack = true;
        settings._isAboutTrack = true;
        screen._initialPanel = main;
        screen._selectRacePanel = races;
        screen._podiumPanel = podium;
        screen._panelFullStack = [main, kinds, classes, cars, races, settings];
        screen._raceThumbnails = screen._championshipThumbnails = new SpriteDictionary
        {
            _sprites = SeriesCircuits
                .All.Select(circuit => new SpriteDictionary.SpriteContainer
                {
                    Key = circuit.LevelName,
                    Value = menu.Content.From<CircuitPictures, Sprite>(
                        $"{KivoTrack.TRACKS_SHAPES_SPRITES_FOLDER}{circuit.Name}{KivoTrack.TRACK_SHAPES_SUFFIX}"
                    ),
                })
                .ToList(),
        };

        AddMain(main, players, menu.Content);
        AddPlayers(players, kinds, menu.Content);
        AddKinds(kinds, classes, menu.Content);
        AddClasses(classes, cars);
        ArcadeCarPanel.Add(menu, cars, races);
        AddRaces(races, settings);
        AddSettings(settings);
        AddPodium(podium, races);
        screen.SceneObject.SetActive(false);

        SingleRacePage.AddMoreRaces(menu.Menu, screen.Open);
    }

    /// <summary>Creates the panel's frame with a title and a back button.</summary>
    internal static PageFrame Frame(MainMenuPanel panel, string title, bool isFirst = false)
    {
        var page = new PageFrame(
            panel,
            title,
            isFirst ? panel._parentMenu.OnMainBackPressed : panel._parentMenu.OnBackPressed,
            Ground.Open
        );
        page.Back!.PressedByBackKey();
        return page;
    }

    /// <summary>Adds a control hint. Keys are named as on the player's device.</summary>
    internal static LocalizedRichText Hint(Component parent, string text, Color? color = null, UiAnchor alignment = UiAnchor.MiddleLeft)
    {
        LocalizedRichText hint = UiKit.Text(parent, UiStyle.Small, "", color ?? UiStyle.Muted, alignment).WithText(text).Localized();
        hint._textReplacerList = [hint.SceneObject.AddComponent<TextReplacer>()];
        return hint;
    }

    private static TrackPictures AddTrackPictures(Component ground)
    {
        UiRect box = UiKit.Box(ground, "Circuit").Fill();
        var pictures = box.SceneObject.AddComponent<TrackPictures>();
        var switcher = pictures._switcher = box.SceneObject.AddComponent<MainMenuBackgroundSwitcher>();
        switcher._slidingAwayBackground = Layer("Old");
        switcher._slidingOnBackground = Layer("New");
        switcher._mainBackground = Layer("Present");
        switcher._defaultBackground = UiKit.Box(box, "Usual").SceneObject;
        switcher._matchMakerBackground = UiKit.Box(box, "Other").SceneObject;
        switcher._transitionDuration = 0.25f;
        UiKit.Shape(box, null, UiStyle.Ink.WithAlpha(UiStyle.SideShade), "Shade").Fill();
        box.SceneObject.SetActive(false);
        return pictures;

        Image Layer(string name)
        {
            Image layer = UiKit.Shape(box, null, Color.White, name).Fill();
            layer.Covers = true;
            layer.Enabled = false;
            return layer;
        }
    }

    private static T Panel<T>(UIMainMenu screen, HelpBarType help)
        where T : MainMenuPanel, new()
    {
        UiRect box = UiKit.Box(screen, typeof(T).Name).Fill();
        box.SceneObject.AddComponent<CanvasGroup>();
        var panel = box.SceneObject.AddComponent<T>();
        panel._parentMenu = screen;
        panel._helpbarType = help;
        box.SceneObject.SetActive(false);
        return panel;
    }

    /// <summary>Adds a large button with an icon, a name and a description.</summary>
    private static ButtonClassic Choice(Component row, Sprite picture, string name, string about, Action pressed)
    {
        Image face = CardFace(row, CardWidth, CardHeight, name, about);
        UiKit.Shape(face, picture, UiStyle.Gold, "Picture").At(UiAnchor.TopCenter, 0f, -40f, 150f, 150f);
        return UiKit.Control<ButtonClassic>(face).OnClick(pressed);
    }

    /// <summary>Adds a larger button, with a photograph instead of an icon.</summary>
    private static ButtonClassic PhotoChoice(Component row, Sprite photograph, string name, string about, Action pressed)
    {
        const float words = 190f;
        Image face = CardFace(row, PhotoChoiceWidth, PhotoChoiceHeight, name, about);
        Image view = UiKit.Shape(face, photograph, Color.White, "Photograph").Fill(0f, words, 0f, 0f);
        view.Covers = true;
        UiKit.Shape(face, null, UiStyle.Accent, "Line").At(UiAnchor.BottomLeft, 0f, words, PhotoChoiceWidth, 6f);
        return UiKit.Control<ButtonClassic>(face).OnClick(pressed);
    }

    private static Image CardFace(Component row, float width, float height, string name, string about)
    {
        Image face = UiKit.Panel(row, UiStyle.Raised, name: name).Sized(width, height);
        UiKit
            .Text(face, UiStyle.Heading, "", alignment: UiAnchor.MiddleCenter)
            .At(UiAnchor.BottomCenter, 0f, 120f, width - 60f, 56f)
            .WithText(name);
        UiKit
            .Paragraph(face, UiStyle.Plain, UiStyle.Muted, UiAnchor.TopCenter)
            .At(UiAnchor.BottomCenter, 0f, 28f, width - 80f, 84f)
            .WithText(about);
        return face;
    }

    private static HorizontalLayout Middle(PageFrame page) => UiKit.Row(page.Body, 40f, UiAnchor.MiddleCenter).Fill();

    private static void AddMain(MainMenuMainPanel panel, MainMenuPanel players, ContentOutput content)
    {
        PageFrame page = Frame(panel, "MENUMULTIPLAYER_MORERACES", isFirst: true);
        HorizontalLayout row = Middle(page);
        panel._campaign = PhotoChoice(
            row,
            content.From<ArcadePhotographs, Sprite>(ArcadePhotographs.Island),
            "MENUMULTIPLAYER_MAP",
            "MENUMULTIPLAYER_MAP_ABOUT",
            panel.OnCampaignButtonPressed
        );
        panel._multiplayer = PhotoChoice(
            row,
            content.From<ArcadePhotographs, Sprite>(ArcadePhotographs.Cars),
            Title,
            "MENUMULTIPLAYER_ABOUT",
            panel.OnLocalMultiplayerButtonPressed
        );
        panel._multiplayerText = panel._multiplayer.GetComponentsInChildren<LocalizedRichText>(includeInactive: true).Last();
        panel._firstMultiplayerMenuPanel = players;
        page.SelectFirst(panel._multiplayer);
    }

    /// <summary>Adds a photograph of cars as the background of a panel.</summary>
    private static void AddCars(MainMenuPanel panel, ContentOutput content)
    {
        Image cars = UiKit.Shape(panel, content.From<ArcadePhotographs, Sprite>(ArcadePhotographs.Cars), Color.White, "Cars").Fill();
        cars.Covers = true;
        UiKit.Shape(panel, null, UiStyle.Ink.WithAlpha(UiStyle.SideShade), "Shade").Fill();
    }

    private static void AddPlayers(MainMenuPlayersPanel panel, MainMenuPanel next, ContentOutput content)
    {
        AddCars(panel, content);
        PageFrame page = Frame(panel, "MENUMULTIPLAYER_WHO");
        page.Hint("MENUMULTIPLAYER_WHO_HINT");
        HorizontalLayout row = Middle(page);
        Image card = UiKit.Panel(row, UiStyle.Panel, name: "Device").Sized(320f, 380f);
        var item = panel._itemTemplate = card.SceneObject.AddComponent<PlayersDeviceItem>();
        Image pad = UiKit.Shape(card, ArcadePictures.Pad, UiStyle.Muted, "Out").At(UiAnchor.TopCenter, 0f, -50f, 130f, 130f);
        Image ready = UiKit.Shape(card, UiShapes.Ticked, UiStyle.Good, "In").At(UiAnchor.TopCenter, 0f, -50f, 130f, 130f);
        item._notJoinedIcon = pad.SceneObject;
        item._joinedIcon = ready.SceneObject;
        item._picture = pad;
        item._keyboard = ArcadePictures.Keyboard;
        item._name = UiKit
            .Fit(UiKit.Text(card, UiStyle.Action, "", alignment: UiAnchor.MiddleCenter))
            .At(UiAnchor.BottomCenter, 0f, 110f, 280f, 46f);
        item._hint = Hint(card, "MENUMULTIPLAYER_JOIN", UiStyle.Gold, UiAnchor.MiddleCenter).At(UiAnchor.BottomCenter, 0f, 50f, 280f, 40f);
        item.AsTemplate();
        panel._continueButton = page.Action(panel.Continue, isMain: true).WithText("MENUMULTIPLAYER_GOON");
        panel._onPlayersChosen.Bind(next.Open);
    }

    private static void AddKinds(MainMenuLocalMultiplayerPanel panel, MainMenuPanel next, ContentOutput content)
    {
        AddCars(panel, content);
        PageFrame page = Frame(panel, Title);
        HorizontalLayout row = Middle(page);
        page.SelectFirst(
            Choice(
                row,
                ArcadePictures.Flag,
                "MENUMULTIPLAYER_GAMEMODE1TITLE",
                "MENUMULTIPLAYER_GAMEMODE1_ABOUT",
                panel.OnArcadeButtonPressed
            )
        );
        Choice(
            row,
            ArcadePictures.Cup,
            "MENUMULTIPLAYER_GAMEMODE2TITLE",
            "MENUMULTIPLAYER_GAMEMODE2_ABOUT",
            panel.OnChampionshipButtonPressed
        );
        panel._onCategoryChosen.Bind(next.Open);
    }

    private static void AddClasses(MainMenuSelectCategoryPanel panel, MainMenuPanel next)
    {
        PageFrame page = Frame(panel, "MENUMULTIPLAYER_CLASSES");
        Image card = UiKit.Panel(page.Body, UiStyle.Panel, name: "Classes").At(UiAnchor.MiddleCenter, 0f, 0f, 900f, 460f);
        panel._categoryPreviewImage = UiKit.Shape(card, null, Color.White, "Cars").Fill(20f, 130f, 20f, 20f);
        panel._categoryPreviewImage.KeepsAspectRatio = true;
        HorizontalLayout row = UiKit.Row(card, UiStyle.Gap, UiAnchor.MiddleCenter).At(UiAnchor.BottomCenter, 0f, 24f, 800f, 90f);
        panel._categoryABlazon = Blazon("A");
        panel._categoryBBlazon = Blazon("B");
        panel._categoryCBlazon = Blazon("C");
        panel._categoryDBlazon = Blazon("D");
        UiKit.Arrow(
            UiKit.Box(page.Body, "Before").At(UiAnchor.MiddleCenter, -530f, 0f, 80f, 80f),
            isForward: false,
            panel.OnCategoryLeftArrowPressed
        );
        UiKit.Arrow(
            UiKit.Box(page.Body, "Behind").At(UiAnchor.MiddleCenter, 530f, 0f, 80f, 80f),
            isForward: true,
            panel.OnCategoryRightArrowPressed
        );
        page.Action(panel.OnSubmitAction, isMain: true).WithText("MENUMULTIPLAYER_GOON");
        // All cars in the game belong to class A.
        panel._categories = [new CarCategoryContainer { _classes = [global::Vehicle.Class.A] }];
        panel._onCategorySelected.Bind(next.Open);

        SceneObject Blazon(string name)
        {
            Image ground = UiKit.Panel(row, UiStyle.Accent, UiStyle.Slant, name: name).Sized(90f, 90f);
            UiKit.Text(ground, UiStyle.Heading, name, alignment: UiAnchor.MiddleCenter).Fill();
            return ground.SceneObject;
        }
    }

    private static void AddRaces(MainMenuSelectRacePanel panel, MainMenuPanel next)
    {
        PageFrame page = Frame(panel, "");
        panel._categorySubTitle = page.Title;
        var arcade = panel._arcadePanel = List<ArcadeSelectRacePanel, ArcadeRaceItem>("Races");
        var cups = panel._championshipPanel = List<ChampionshipSelectRacePanel, ChampionshipRaceItem>("Championships");
        panel._arcadeSceneObjects = [arcade.SceneObject];
        panel._championshipSceneObjects = [cups.SceneObject];

        Image locked = UiKit
            .Shape(arcade._raceItemTemplate, UiShapes.Lock, UiStyle.Gold, "Lock")
            .At(UiAnchor.TopRight, -16f, -16f, 48f, 48f);
        ((ArcadeRaceItem)arcade._raceItemTemplate)._lock = locked.SceneObject;
        arcade._noOffroadText = UiKit
            .Text(arcade, UiStyle.Plain, "", UiStyle.Gold)
            .At(UiAnchor.BottomLeft, 8f, 0f, 1500f, 40f)
            .WithText("MENUMULTIPLAYER_NOOFFROAD")
            .Localized();

        cups._raceItemTemplate._thumbnail.At(UiAnchor.TopCenter, 0f, -18f, 150f, 150f);
        cups._raceItemTemplate._name!.At(UiAnchor.BottomCenter, 0f, 78f, TileWidth - 40f, 44f);
        Label tracks = UiKit
            .Paragraph(cups._raceItemTemplate, UiStyle.Small, UiStyle.Muted, UiAnchor.TopCenter)
            .At(UiAnchor.BottomCenter, 0f, 14f, TileWidth - 40f, 60f);
        ((ChampionshipRaceItem)cups._raceItemTemplate)._tracks = tracks;
        cups._nextRace = UiKit
            .Button(cups, "", isMain: true)
            .At(UiAnchor.BottomRight, 0f, 0f, 420f, UiStyle.ButtonHeight)
            .OnClick(cups.OnNextRacePressed)
            .WithText("MENUMULTIPLAYER_NEXTRACE");
        cups._nextRaceText = UiKit
            .Text(cups, UiStyle.Action, "", UiStyle.Gold, UiAnchor.MiddleRight)
            .At(UiAnchor.BottomRight, -450f, 0f, 1000f, UiStyle.ButtonHeight)
            .WithText("MENUMULTIPLAYER_NEXTRACE_WHERE")
            .Localized();

        TList List<TList, TItem>(string name)
            where TList : ILocalMultiplayerSelectRacePanel, new()
            where TItem : IRaceItem, new()
        {
            UiRect box = UiKit.Box(page.Body, name).Fill();
            var list = box.SceneObject.AddComponent<TList>();
            var grid = UiKit.Box(box, "Tiles").Fill().SceneObject.AddComponent<GridLayout>();
            grid.CellSize = new Vector2(TileWidth, TileHeight);
            grid.Spacing = new Vector2(UiStyle.Gap, UiStyle.Gap);
            list._gridLayout = grid.UiRect;
            Image face = UiKit.Panel(box, UiStyle.Raised, name: "Race").At(UiAnchor.TopLeft, 0f, 0f, TileWidth, TileHeight);
            var item = face.SceneObject.AddComponent<TItem>();
            UiKit.Control<ButtonClassic>(face).OnClick(item.OnItemPressed);
            item._thumbnail = UiKit.Shape(face, null, Color.White, "Course").At(UiAnchor.TopCenter, 0f, -24f, 180f, 180f);
            item._name = UiKit
                .Fit(UiKit.Text(face, UiStyle.Action, "", alignment: UiAnchor.MiddleCenter))
                .At(UiAnchor.BottomCenter, 0f, 36f, TileWidth - 40f, 44f);
            list._raceItemTemplate = item;
            item.AsTemplate();
            list._itemName = UiKit
                .Text(page.Title, UiStyle.Heading, "", UiStyle.Gold, UiAnchor.MiddleRight)
                .At(UiAnchor.TopLeft, 900f, -20f, 824f, 70f);
            list._itemName.Transform.SetParent(box, keepWorldPlace: true);
            list._selectedEvent.Bind(next.Open);
            return list;
        }
    }

    private static void AddSettings(MainMenuSelectRaceSettingsPanel panel)
    {
        PageFrame page = Frame(panel, "");
        panel._raceName = page.Title;
        VerticalLayout column = UiKit.Column(page.Body, UiStyle.Gap).At(UiAnchor.TopCenter, 0f, -20f, 1100f, 620f);
        panel._lapCount = UiKit.Picker(
            Row("MENUMULTIPLAYER_LAPS", out panel._lapPanel),
            [.. Enumerable.Range(1, 10).Select(static laps => $"{laps}")]
        );
        panel._lapCount._onIndexChanged.Bind(panel.OnLapCountChanged);
        panel._aiDifficulty = UiKit.Picker(
            Row("MENUMULTIPLAYER_RIVALS", out panel._aiPanel),
            "MENUMULTIPLAYER_RIVALS_NONE",
            "SINGLE_EASY",
            "SINGLE_MEDIUM",
            "SINGLE_HARD"
        );
        panel._aiDifficulty._onIndexChanged.Bind(panel.OnAIDifficultyChanged);
        panel._collisionToggle = UiKit.Switch(Row("MENUMULTIPLAYER_COLLISIONS", out _));
        panel._collisionToggle.ValueChanged.Bind(panel.OnCollisionToggleChanged);
        panel._reverseToggle = UiKit.Switch(Row("MENUMULTIPLAYER_REVERSE", out SceneObject reverse));
        panel._reverseToggle.ValueChanged.Bind(panel.OnReverseToggleChanged);
        panel._reversePanel = reverse;
        panel._showRacingLineToggle = UiKit.Switch(Row("MENUMULTIPLAYER_LINE", out _));
        panel._showRacingLineToggle.ValueChanged.Bind(panel.OnRacingLineToggleChanged);
        ButtonClassic unit = UiKit
            .Button(Row("OPTIONS_SPEED_UNIT", out SceneObject speed), "")
            .Sized(460f, UiStyle.RowHeight)
            .WithText("MENUOPTIONS_SPEED_DISPLAY_KMH");
        unit.GetComponent<Image>()!.Color = UiStyle.Ink;
        var units = speed.AddComponent<KivoUIGameParametersMenu>();
        units._buttonSpeedDisplay = unit;
        units._speedUnitLabel = unit.GetLabel().Localized();
        foreach (HorizontalNavigationSelectable picker in new[] { panel._lapCount, panel._aiDifficulty })
            picker.Sized(460f, UiStyle.RowHeight);
        page.Action(panel.OnStartRaceButtonPressed, isMain: true).WithText("HELP_STARTMULTIPLAYERRACE");

        HorizontalLayout Row(string name, out SceneObject whole)
        {
            HorizontalLayout row = column.ListRow(84f);
            UiKit.Text(row, UiStyle.Action, "").Sized(540f, UiStyle.RowHeight).WithText(name);
            whole = row.SceneObject;
            return row;
        }
    }

    private static void AddPodium(ChampionshipPodiumPanel panel, MainMenuPanel next)
    {
        PageFrame page = Frame(panel, "");
        panel._championshipName = page.Title;
        HorizontalLayout row = UiKit.Row(page.Body, 32f, UiAnchor.BottomCenter).Fill();
        panel._second = Place(470f, UiStyle.Text);
        panel._first = Place(600f, UiStyle.Gold);
        panel._third = Place(400f, UiStyle.AccentBright);
        page.Action(panel.OnValidation, isMain: true).WithText("MENUMULTIPLAYER_GOON");
        panel._onPodiumValidatedEvent.Bind(panel._parentMenu.PopMenuPanelToInitialPanel);

        ChampionshipPlayerItem Place(float height, Color color)
        {
            Image step = UiKit.Panel(row, UiStyle.Panel, name: "Place").Sized(540f, height);
            var place = step.SceneObject.AddComponent<ChampionshipPlayerItem>();
            UiKit.Shape(step, null, color, "Edge").At(UiAnchor.TopCenter, 0f, 0f, 520f, 8f);
            place._position = UiKit
                .Text(step, new TypeStyle(UiStyle.Display, 84f), "", color, UiAnchor.MiddleCenter)
                .At(UiAnchor.TopCenter, 0f, -20f, 500f, 96f);
            place._playerName = UiKit
                .Fit(UiKit.Text(step, UiStyle.Heading, "", alignment: UiAnchor.MiddleCenter))
                .At(UiAnchor.TopCenter, 0f, -118f, 500f, 54f);
            place._vehicleName = UiKit
                .Fit(UiKit.Text(step, UiStyle.Plain, "", UiStyle.Muted, UiAnchor.MiddleCenter))
                .At(UiAnchor.TopCenter, 0f, -172f, 500f, 36f);
            place._vehicle = UiKit.Shape(step, null, Color.White, "Car").Fill(20f, 10f, 20f, 210f);
            place._vehicle.KeepsAspectRatio = true;
            return place;
        }
    }
}
