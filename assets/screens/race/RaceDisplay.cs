using Zorvik.Assets.Sounds;
using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.Inputs;
using Zorvik.Kivo.Race.UI;
using Zorvik.UI;
using Zorvik.UI.RaceHUD;

namespace Zorvik.Assets.Screens;

/// <summary>The display during a race. Most races show positions on the left and sectors on the right.</summary>
internal sealed partial class RaceDisplay : IScreenTexts
{
    private const float Checker = 8f;
    private const float Edge = 60f;
    private const float RowHeight = 42f;
    private const float RowStep = 46f;
    private const float PlacesWidth = 330f;

    public static GameText[] Texts =>
        [
            new(
                "RACE_DISPLAY_LAP",
                "Lap %%lapNumber%%",
                "Tour %%lapNumber%%",
                "Runde %%lapNumber%%",
                "Vuelta %%lapNumber%%",
                "Giro %%lapNumber%%"
            ),
            new("RACE_DISPLAY_CLUTCH", "Clutch", "Embrayage", "Kupplung", "Embrague", "Frizione"),
            new(
                "RACE_DISPLAY_HOLD_CLUTCH",
                "Hold, then release on green",
                "Tenez, relâchez au feu",
                "Halten, bei Grün loslassen",
                "Mantén y suelta con el semáforo",
                "Tieni, rilascia al verde"
            ),
            new("RACE_DISPLAY_PERFECT_START", "Perfect start", "Départ parfait", "Perfekter Start", "Salida perfecta", "Partenza perfetta"),
            new("RACE_DISPLAY_GOOD_START", "Good start", "Bon départ", "Guter Start", "Buena salida", "Buona partenza"),
            new("RACE_MESSAGE_CORNER_CUT", "Corner cut", "Virage coupé", "Kurve abgekürzt", "Curva recortada", "Curva tagliata"),
            new("RACE_MESSAGE_CONTACT", "Contact", "Contact", "Berührung", "Contacto", "Contatto"),
            new(
                "RACE_MESSAGE_DRS",
                "DRS in the next zone",
                "DRS dans la zone suivante",
                "DRS in der nächsten Zone",
                "DRS en la próxima zona",
                "DRS nella prossima zona"
            ),
            new("RACE_MESSAGE_MANUAL_GEARS", "Manual gearbox", "Boîte manuelle", "Handschaltung", "Cambio manual", "Cambio manuale"),
            new(
                "RACE_MESSAGE_AUTOMATIC_GEARS",
                "Automatic gearbox",
                "Boîte automatique",
                "Automatik",
                "Cambio automático",
                "Cambio automatico"
            ),
            new(
                "RACE_MESSAGE_SPEED_TRAP",
                "Speed trap",
                "Contrôle de vitesse",
                "Tempomessung",
                "Control de velocidad",
                "Rilevamento velocità"
            ),
            new(
                "RACE_MESSAGE_RIVAL_OUT",
                "Rival out: finish and you win",
                "Rival éliminé : finissez et gagnez",
                "Gegner raus: ankommen und siegen",
                "Rival fuera: termina y ganas",
                "Rivale fuori: arriva e vinci"
            ),
            new(
                "RACE_MESSAGE_RIVAL_UNHEARD",
                "Connection lost: times decide",
                "Connexion perdue : temps décisifs",
                "Verbindung weg: Zeiten zählen",
                "Sin conexión: deciden los tiempos",
                "Senza rete: decidono i tempi"
            ),
            new(
                "RACE_MESSAGE_RIVAL_LEFT",
                "Rival left: nothing to lose",
                "Rival parti : rien à perdre",
                "Gegner weg: nichts zu verlieren",
                "Sin rival: nada que perder",
                "Senza rivale: niente da perdere"
            ),
            new(
                "RACE_MESSAGE_STUCK",
                "Stuck? Press %%reset%%",
                "Bloqué ? Appuyez sur %%reset%%",
                "Festgefahren? Drücke %%reset%%",
                "¿Atascado? Pulsa %%reset%%",
                "Bloccato? Premi %%reset%%"
            ),
            new(
                "RACE_DISPLAY_BEST_LAP",
                "Personal best",
                "Record personnel",
                "Persönliche Bestzeit",
                "Mejor marca personal",
                "Record personale"
            ),
            new(
                "RACE_DISPLAY_BATTLE",
                "Battle for %%currentRanking%%",
                "Lutte pour la %%currentRanking%% place",
                "Kampf um den %%currentRanking%% Platz",
                "Lucha por el %%currentRanking%% puesto",
                "Lotta per il %%currentRanking%% posto"
            ),
            new("RACE_DISPLAY_ENGINE_PENALTY", "Power reduced", "Moteur bridé", "Motor gedrosselt", "Motor limitado", "Motore limitato"),
            new(
                "RACE_DISPLAY_GHOST_RIVAL",
                "Your rival can't hit you",
                "Votre rival ne peut pas vous toucher",
                "Dein Gegner kann dich nicht berühren",
                "Tu rival no puede tocarte",
                "Il rivale non può toccarti"
            ),
            new(
                "RACE_DISPLAY_GHOST_RETURN",
                "Back on track: no contact",
                "Retour en piste : sans contact",
                "Zurück auf der Strecke: kein Kontakt",
                "De vuelta a la pista: sin contacto",
                "Di nuovo in pista: nessun contatto"
            ),
            new(
                "RACE_DISPLAY_WAITING",
                "Waiting for your rival",
                "En attente de votre rival",
                "Warte auf deinen Gegner",
                "Esperando a tu rival",
                "In attesa del tuo rivale"
            ),
            new("RACE_DISPLAY_WRONG_WAY", "Wrong way", "Mauvais sens", "Falsche Richtung", "Sentido contrario", "Contromano"),
        ];

    /// <summary>Creates the inactive template that each player's view clones.</summary>
    public static SceneObject Make(SceneObject holder, RaceModeType type = RaceModeType.Single)
    {
        // These races have no list of positions and no sectors.
        if (type is RaceModeType.TimeAttack or RaceModeType.RaceDebug or RaceModeType.Sandbox or RaceModeType.Derby)
        {
            return MakeTimeAttack(
                holder,
                hasRivals: type is RaceModeType.Sandbox or RaceModeType.Derby,
                mayBeShared: type == RaceModeType.Derby
            );
        }
        bool isGrandPrix = type == RaceModeType.GrandPrix;
        SceneObject root = holder.Child("RaceDisplay");
        Canvas screen = UiKit.Screen("Screen");
        screen.Transform.SetParent(root.Transform, keepWorldPlace: false);
        var frame = screen.SceneObject.AddComponent<IUIRaceHud>();
        frame._defaultSelectable = Keys(screen);
        UiRect series = UiKit.Box(screen, "Series").Fill();
        series.SceneObject.AddComponent<CanvasGroup>();
        UIKivoHUD hud = isGrandPrix ? series.SceneObject.AddComponent<UIKivoGrandPrixHUD>() : series.SceneObject.AddComponent<UIKivoHUD>();
        frame._specializedHud = hud;

        hud._positionPanel = type == RaceModeType.Duel ? AddDuelPositions(series) : Places(series, isGrandPrix);
        hud._lapCounterWidget = Laps(series, hud._positionPanel);
        hud._sectorPanel = Sectors(series, isGrandPrix);
        hud._speedometer = Dashboard(series);
        var scaler = screen.SceneObject.AddComponent<RaceHudScaler>();
        scaler._scaler = screen.GetComponent<CanvasScaler>()!;
        scaler._speedometer = (UiRect)hud._speedometer.Transform;
        hud._speedometer3D = WheelDisplay(series);
        hud._specialCommand = Command(series);
        hud._commandShift = DashboardRoom;
        hud._startMiniGame = hud.SceneObject.AddComponent<UIKivoStartMiniGame>();
        frame._map = Map(root);
        AddLights(series);
        AddCountdown(series);
        StartMessages(series);
        Warning(series);
        AddMessages(series);
        if (type == RaceModeType.Duel)
        {
            AddGhostNotice(series);
            AddSessionInfo(series);
        }
        hud._bestLapPanel = BestLap(series);
        AddPedals(series);
        frame._pauseButton = PauseButton(series, frame);
        hud._pauseButton = frame._pauseButton.SceneObject;
        // Other races can't be rewound.
        if (type == RaceModeType.Single)
            frame._rewindButton = RewindButton(series, frame);
        return root;
    }

    /// <summary>
    /// Adds the control that receives the keys while the player drives. It is outside the screen, so that its focus frame stays hidden.
    /// </summary>
    private static SceneObject Keys(Component screen)
    {
        SceneObject keys = UiKit.Box(screen, "Keys").At(UiAnchor.TopLeft, -100f, 100f, 1f, 1f).SceneObject;
        keys.AddComponent<EventForwarderSelectable>()._navigation = new Navigation { Mode = NavigationMode.None };
        return keys;
    }

    /// <summary>
    /// Adds the pause button inside an extra parent. The display activates its direct children whenever it is shown, which would also show the button
    /// in races that can't be paused.
    /// </summary>
    private static Button PauseButton(Component series, IUIRaceHud frame, float left = Edge + 386f)
    {
        Button pause = Corner(series, left, frame.PauseGame);
        foreach (float x in new[] { -9f, 9f })
            UiKit.Panel(pause, UiStyle.Text, UiStyle.Slant, name: "Bar").At(UiAnchor.MiddleCenter, x, 0f, 9f, 26f);
        return pause;
    }

    /// <summary>Adds the rewind button beside the pause button, for touch and mouse.</summary>
    private static Button RewindButton(Component series, IUIRaceHud frame)
    {
        Button rewind = Corner(series, Edge + 458f, frame.StartRewind);
        foreach (float x in new[] { -8f, 8f })
        {
            UiKit
                .Shape(rewind, UiShapes.Next, UiStyle.Text, "Arrow")
                .At(UiAnchor.MiddleCenter, x, 0f, 32f, 32f)
                .Transform.LocalEulerAngles = new Vector3(0f, 0f, 180f);
        }
        return rewind;
    }

    private static Button Corner(Component series, float left, Action pressed)
    {
        UiRect place = UiKit.Box(series, "Corner").At(UiAnchor.TopLeft, left, -34f, 66f, 54f);
        Button button = UiKit.Button(place, "").Fill().OnClick(pressed).WithSound(UISoundManager.UISoundAction.Confirm);
        button._navigation = new Navigation { Mode = NavigationMode.None };
        return button;
    }

    /// <summary>Adds the lap counter. It shows the flag of the circuit's country, or a chequered flag in the last lap.</summary>
    private static LapCounterWidget Laps(Component screen, UIKivoPositionPanel places)
    {
        Image panel = screen.DisplayPanel(UiAnchor.TopLeft, Edge - 8f, -34f, 184f, 54f, "Laps");
        var laps = panel.SceneObject.AddComponent<LapCounterWidget>();
        places._currentTrackFlag = UiKit.Shape(panel, null, Color.White.WithAlpha(0f), "Flag").At(UiAnchor.MiddleLeft, 18f, 0f, 30f, 20f);
        laps._lapText = UiKit
            .Fit(UiKit.Text(panel, UiStyle.Plain, "", alignment: UiAnchor.MiddleCenter))
            .Fill(60f, right: 10f)
            .WithText("RACE_DISPLAY_LAP")
            .Localized();
        laps._checkeredFlagPanel = Checkers(panel).At(UiAnchor.MiddleLeft, 18f, 0f, Checker * 4f, Checker * 3f).SceneObject;
        laps._checkeredFlagPanel.SetActive(false);
        return laps;
    }

    /// <summary>Adds the message about a best lap, which slides in from the top.</summary>
    private static UIKivoMessagePanel BestLap(Component screen)
    {
        Image panel = UiKit.Panel(screen, UiStyle.Panel, UiStyle.Slant, name: "Best lap").At(UiAnchor.TopCenter, 0f, 140f, 560f, 92f);
        UiKit.Panel(panel, UiStyle.Gold, UiStyle.Slant, name: "Mark").At(UiAnchor.MiddleLeft, 22f, 0f, 12f, 60f);
        var banner = panel.SceneObject.AddComponent<UIKivoMessagePanel>();
        UiKit.Text(panel, UiStyle.Small, "", UiStyle.Gold).At(UiAnchor.TopLeft, 56f, -10f, 200f, 30f).WithText("RACE_DISPLAY_BEST_LAP");
        banner._teamText = UiKit
            .Fit(UiKit.Text(panel, UiStyle.Small, "", UiStyle.Muted, UiAnchor.MiddleRight))
            .At(UiAnchor.TopRight, -26f, -10f, 270f, 30f);
        banner._nameText = UiKit.Fit(UiKit.Text(panel, UiStyle.Action, "")).At(UiAnchor.BottomLeft, 48f, 8f, 290f, 44f);
        banner._chronoText = Digits(panel, 40f, UiAnchor.MiddleRight).At(UiAnchor.BottomRight, -30f, 8f, 190f, 44f);
        banner._translator = panel.SceneObject.AddComponent<RectTranslator>();
        banner._translator._rect = panel.UiRect;
        banner._translator._totalTime = 0.3f;
        banner._translator._endRelativePosition = new Vector3(0f, -174f, 0f);
        banner._translator._audioOnPlay = MenuSounds.Of(UISoundManager.UISoundAction.TxtInfoSlideIn);
        banner._translator._audioOnPlayBack = MenuSounds.Of(UISoundManager.UISoundAction.TxtInfoSlideOut);
        return banner;
    }

    private static Image Checkers(Component parent)
    {
        Image cloth = UiKit.Shape(parent, null, UiStyle.Ink, "Chequered");
        for (int i = 0; i < 12; i++)
            if ((i / 4 + i) % 2 == 0)
            {
                UiKit
                    .Shape(cloth, null, UiStyle.Text, "Square")
                    .At(UiAnchor.TopLeft, i % 4 * Checker, -(i / 4) * Checker, Checker, Checker);
            }
        return cloth;
    }

    private static UISinglePositionPanel Places(Component screen, bool isGrandPrix)
    {
        UiRect holder = UiKit.Box(screen, "Places").At(UiAnchor.TopLeft, Edge, -34f, PlacesWidth + 200f, 460f);
        var places = holder.SceneObject.AddComponent<UISinglePositionPanel>();
        places._racePositionPanel = Field(holder, isGrandPrix);
        places._qualifyingPositionPanel = MakeDuelPositions(holder, isGrandPrix);
        return places;
    }

    private static UIGrandPrixPositionPanel Field(Component holder, bool isGrandPrix)
    {
        UiRect root = UiKit.Box(holder, "Field").Fill();
        UIGrandPrixPositionPanel field = isGrandPrix ? SessionField(root) : root.SceneObject.AddComponent<UIGrandPrixPositionPanel>();
        field._oddRanksBackgroundColor = UiStyle.Panel;
        field._evenRanksBackgroundColor = UiStyle.Panel;
        field._timeRaceDisplay = Clock(root);
        UiRect podium = UiKit.Box(root, "Podium").At(UiAnchor.TopLeft, 0f, -68f, PlacesWidth, RowStep * 3f);
        field._battleGridTransform = UiKit.Box(root, "Battle").At(UiAnchor.TopLeft, 0f, -68f - RowStep * 3f, PlacesWidth, RowStep * 3f);
        field._splitSpacing = 46;
        Image battle = UiKit
            .Panel(field._battleGridTransform, UiStyle.Panel, UiStyle.Slant, name: "Fight")
            .At(UiAnchor.TopLeft, 9f, 38f, PlacesWidth, 32f);
        field._rankBattlePanel = battle.SceneObject;
        field._rankBattleText = UiKit
            .Fit(UiKit.Text(battle, UiStyle.Small, "", UiStyle.Gold, UiAnchor.MiddleCenter))
            .Fill(20f, right: 20f)
            .WithText("RACE_DISPLAY_BATTLE")
            .Localized();
        field._positionPanelItems = Enumerable
            .Range(0, 6)
            .Select(row => Place(row < 3 ? podium : field._battleGridTransform, row % 3))
            .ToList();
        return field;
    }

    private static UIDuelPositionPanel MakeDuelPositions(Component holder, bool isGrandPrix)
    {
        UiRect root = UiKit.Box(holder, "Two").Fill();
        UIDuelPositionPanel two = isGrandPrix ? QualifyingField(root) : root.SceneObject.AddComponent<UIDuelPositionPanel>();
        two._oddRanksBackgroundColor = UiStyle.Panel;
        two._evenRanksBackgroundColor = UiStyle.Panel;
        two._timeRaceDisplay = Clock(root);
        UiRect rows = UiKit.Box(root, "Rows").At(UiAnchor.TopLeft, 0f, -68f, PlacesWidth, RowStep * 2f);
        two._positionPanelItems = [Place(rows, 0), Place(rows, 1)];
        return two;
    }

    private static Label Clock(Component parent)
    {
        Image panel = UiKit.Panel(parent, UiStyle.Panel, UiStyle.Slant, name: "Clock").At(UiAnchor.TopLeft, 186f, 0f, 190f, 54f);
        return Digits(panel, 34f, UiAnchor.MiddleCenter).Fill();
    }

    private static UIPositionPanelItem Place(Component parent, int row)
    {
        Image ground = UiKit
            .Panel(parent, UiStyle.Panel, UiStyle.Slant, name: "Place")
            .At(UiAnchor.TopLeft, -row * 9f, -row * RowStep, PlacesWidth, RowHeight);
        var place = ground.SceneObject.AddComponent<UIPositionPanelItem>();
        place._background = ground;
        // The background stays visible as a frame around the banner. The frame's colour marks the player's own row.
        place._gamertagBanner = UiKit.Shape(ground, null, new Color(0.7f, 0.7f, 0.7f), "Banner").Fill(7f, 4f, 7f, 4f);
        place._gamertagBanner.Enabled = false;
        place._rankText = Digits(ground, 28f, UiAnchor.MiddleRight).At(UiAnchor.MiddleLeft, 14f, 0f, 40f, RowHeight);
        place._teamColorImage = UiKit.Panel(ground, UiStyle.Accent, UiStyle.Slant, name: "Team").At(UiAnchor.MiddleLeft, 66f, 0f, 12f, 28f);
        place._tagText = UiKit.Text(ground, UiStyle.Action, "").At(UiAnchor.MiddleLeft, 92f, 0f, 100f, RowHeight);
        place._gamertagBadge = UiKit.Shape(ground, null, Color.White, "Badge").At(UiAnchor.MiddleRight, 37f, 0f, 32f, 32f);
        place._gamertagBadge.Enabled = false;
        place._chronoText = Digits(ground, 26f, UiAnchor.MiddleRight).At(UiAnchor.MiddleRight, -20f, 0f, 140f, RowHeight);
        place._defaultBackgroundColor = UiStyle.Panel;
        place._playerBackgroundColor = UiStyle.Accent.WithAlpha(0.9f);
        place._textDarkColor = UiStyle.Text;
        place._textLightColor = UiStyle.Text;
        return place;
    }

    private static UIKivoSectorPanel Sectors(Component screen, bool isGrandPrix)
    {
        UiRect root = UiKit.Box(screen, "Sectors").At(UiAnchor.TopRight, -Edge, -34f, 420f, 200f);
        UIKivoSectorPanel panel = isGrandPrix
            ? root.SceneObject.AddComponent<UIKivoGPeventSectorPanel>()
            : root.SceneObject.AddComponent<UIKivoSectorPanel>();
        Image names = UiKit.Panel(root, UiStyle.Panel, UiStyle.Slant, name: "Names").At(UiAnchor.TopRight, 0f, 0f, 360f, 40f);
        (panel._playerTeamImage, panel._playerTagText) = Driver(names, 20f);
        (panel._rivalTeamImage, panel._rivalTagText) = Driver(names, 190f);
        // In grand prix races, the rival's column shows the player's own best times.
        if (isGrandPrix)
            panel._rivalTagText.WithText("GP_OWN_BEST");
        panel._sectors = [.. Enumerable.Range(0, 3).Select(row => Sector(root, row))];
        return panel;
    }

    private static (Image Team, Label Tag) Driver(Component parent, float x) =>
        (
            UiKit.Panel(parent, UiStyle.Accent, UiStyle.Slant, name: "Team").At(UiAnchor.MiddleLeft, x, 0f, 12f, 24f),
            UiKit.Text(parent, UiStyle.Plain, "").At(UiAnchor.MiddleLeft, x + 24f, 0f, 120f, 36f)
        );

    private static UIKivoSectorPanelItem Sector(Component parent, int row)
    {
        Image ground = UiKit
            .Panel(parent, UiStyle.Panel, UiStyle.Slant, name: "Sector")
            .At(UiAnchor.TopRight, -(row + 1) * 9f, -(row + 1) * RowStep, 360f, RowHeight);
        var sector = ground.SceneObject.AddComponent<UIKivoSectorPanelItem>();
        sector._playerBackground = UiKit
            .Panel(ground, UiStyle.Line, UiStyle.Slant, name: "Own")
            .At(UiAnchor.MiddleLeft, 10f, 0f, 160f, 32f);
        sector._playerChronoText = Digits(sector._playerBackground, 26f, UiAnchor.MiddleCenter).Fill();
        sector._flashAnim = UiKit.Panel(sector._playerBackground, Color.White.WithAlpha(0f), UiStyle.Slant, name: "Flash").Fill();
        sector._rivalChronoText = Digits(ground, 26f, UiAnchor.MiddleCenter).At(UiAnchor.MiddleLeft, 184f, 0f, 160f, 32f);
        sector._backgroundDefaultColor = UiStyle.Line;
        sector._goodColor = UiStyle.Good;
        sector._badColor = UiStyle.Accent;
        sector._defaultTextColor = UiStyle.Text;
        sector._goodTextColor = UiStyle.Ink;
        sector._badTextColor = UiStyle.Text;
        return sector;
    }

    private static Label Digits(Component parent, float size, UiAnchor alignment) =>
        UiKit.Text(parent, new TypeStyle(UiStyle.Digits, size), "", alignment: alignment);
}
