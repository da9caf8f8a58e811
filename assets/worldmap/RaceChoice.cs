using Zorvik.Assets.Screens;
using Zorvik.Assets.Screens.Rewards;
using Zorvik.Assets.Sounds;
using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.Graphics;
using Zorvik.UI;
using Zorvik.UI.Animation;

namespace Zorvik.Assets.WorldMap;

/// <summary>The menu of a race on the map, with a description, the player's cars and the start button.</summary>
internal sealed class RaceChoice : IScreenTexts
{
    private const int CarLayer = SceneLayers.FirstSplit;
    private const int OtherCarLayer = SceneLayers.FirstSplit + 2;

    /// <summary>The layers that the map's own cameras render. The 3D objects in menus are on other layers.</summary>
    public const int MapMask = ~((1 << CarLayer) | (1 << OtherCarLayer) | (1 << ChallengeList.CarLayer) | (1 << SceneLayers.Track));

    private const float Top = SceneHeader.Height + 24f;
    private const float Strip = 56f;
    private const float Width = 924f;
    private const float CarHeight = RaceDescription.Height - Strip - UiStyle.ButtonHeight - 32f;
    private const float StarSize = 52f;
    private const float FiguresHeight = 84f;
    private const int Stars = 3;

    public static GameText[] Texts =>
        [
            new("MENUCHOOSERACE_LAPNUMBER", "1 lap", "1 tour", "1 Runde", "1 vuelta", "1 giro"),
            new(
                "MENUCHOOSERACE_LAPSNUMBER",
                "%%lapNumber%% laps",
                "%%lapNumber%% tours",
                "%%lapNumber%% Runden",
                "%%lapNumber%% vueltas",
                "%%lapNumber%% giri"
            ),
            new("CHOOSERACE_GO", "Start race", "Lancer la course", "Rennen starten", "Empezar la carrera", "Inizia la gara"),
            new("CHOOSERACE_PRACTICE", "Practice", "S'entraîner", "Üben", "Practicar", "Allenati"),
            new("CHOOSERACE_COMPETE", "Compete", "Concourir", "Antreten", "Competir", "Gareggia"),
            new("CHOOSERACE_FRIENDS", "Race friends", "Contre des amis", "Gegen Freunde", "Contra amigos", "Contro gli amici"),
            new("CHOOSERACE_REROLL", "New events", "Autres épreuves", "Andere Rennen", "Otros eventos", "Altri eventi"),
            new(
                "CHOOSERACE_REGISTERFIRST",
                "Join to make your times count.",
                "Participez pour que vos temps comptent.",
                "Nimm teil, damit deine Zeiten zählen.",
                "Participa para que cuenten tus tiempos.",
                "Partecipa perché i tuoi tempi contino."
            ),
            new(
                "CHOOSERACE_WINBEFORE",
                "Win a star in the previous race first.",
                "Gagnez d'abord une étoile dans la course précédente.",
                "Hol dir erst einen Stern im Rennen davor.",
                "Gana antes una estrella en la carrera anterior.",
                "Vinci prima una stella nella gara precedente."
            ),
            new(
                "CHOOSERACE_MORESTARS",
                "You need more stars.",
                "Il vous faut plus d'étoiles.",
                "Du brauchst mehr Sterne.",
                "Necesitas más estrellas.",
                "Ti servono più stelle."
            ),
            new(
                "CHOOSERACE_OVER",
                "This championship is over.",
                "Ce championnat est terminé.",
                "Diese Meisterschaft ist vorbei.",
                "Este campeonato ha terminado.",
                "Questo campionato è finito."
            ),
            new(
                "CHOOSERACE_NOTYET",
                "This championship hasn't started yet.",
                "Ce championnat n'a pas encore commencé.",
                "Diese Meisterschaft hat noch nicht begonnen.",
                "Este campeonato aún no ha empezado.",
                "Questo campionato non è ancora iniziato."
            ),
            new(
                "CHOOSERACE_WAIT",
                "Back in %%duration%%",
                "De nouveau dans %%duration%%",
                "Wieder in %%duration%%",
                "De nuevo en %%duration%%",
                "Di nuovo tra %%duration%%"
            ),
            new(
                "CHOOSERACE_NOCLASS",
                "You don't have a car of class %%carCategory%%. The dealer on the map sells them.",
                "Vous n'avez pas de voiture de classe %%carCategory%%. Le concessionnaire de la carte en vend.",
                "Du hast kein Auto der Klasse %%carCategory%%. Der Händler auf der Karte verkauft welche.",
                "No tienes coches de clase %%carCategory%%. El concesionario del mapa los vende.",
                "Non hai auto di classe %%carCategory%%. Il concessionario sulla mappa le vende."
            ),
            new(
                "CHOOSERACE_NOMODEL",
                "Only for: %%carName%%. The dealer on the map sells them.",
                "Ici, on roule en %%carName%%. Le concessionnaire de la carte en vend.",
                "Nur für: %%carName%%. Der Händler auf der Karte verkauft sie.",
                "Solo para: %%carName%%. El concesionario del mapa los vende.",
                "Solo per: %%carName%%. Il concessionario sulla mappa le vende."
            ),
            new(
                "CHOOSERACE_DEALER",
                "Go to dealer",
                "Voir le concessionnaire",
                "Zum Händler",
                "Ir al concesionario",
                "Vai al concessionario"
            ),
            new("CHOOSERACE_INDEX", "Rating", "Performance", "Stärke", "Rendimiento", "Prestazioni"),
            new("CHOOSERACE_ACCELERATION", "Acceleration", "Accélération", "Beschleunigung", "Aceleración", "Accelerazione"),
            new("CHOOSERACE_BRAKES", "Braking", "Freinage", "Bremsen", "Frenada", "Frenata"),
            new("CHOOSERACE_AGILITY", "Handling", "Maniabilité", "Handling", "Manejo", "Guidabilità"),
        ];

    public static UIChooseRaceMenu Add(Canvas screen, SceneObject level, ContentOutput content)
    {
        UiRect root = UiKit.Box(screen, "Race choice").Fill();
        root.SceneObject.SetActive(false);
        root.SceneObject.AddComponent<CanvasGroup>();
        var menu = root.SceneObject.AddComponent<UIChooseRaceMenu>();
        menu._defaultBehaviourOnEnable = MenuEnableBehaviour.Hide;
        menu._fadeDuration = UiStyle.FadeSeconds;
        menu._soundZoom = MenuSounds.Of(UISoundManager.UISoundAction.SlideIn);
        UiRect box = UiKit.Box(root, "Content").Fill();
        UiKit.Shape(box, null, UiStyle.Ink.WithAlpha(UiStyle.SideShade), "Shade").Fill();

        menu._racePanel = RaceDescription
            .Add(box)
            .At(UiAnchor.TopLeft, UiStyle.Margin, -Top, RaceDescription.Width, RaceDescription.Height);
        menu._racePanel.GetComponent<Image>()!.BlocksPointers = true;
        menu._ipDifficultyGauge = RaceDescription.AddGauge(menu._racePanel);
        menu._panelSuggestedIp = menu._ipDifficultyGauge._textChampionshipIp.Transform.Parent!.SceneObject;
        AddStrip(menu, box);
        AddCars(menu, box, content);
        AddButtons(menu, box);
        AddBoard(menu);
        FriendBoard.Add(menu);
        SceneObject stage = level.Child("Race choice");
        AddCourse(menu, stage);
        menu._carCamera = CarRow.AddCamera(stage, "Cars", CarLayer, angle: 46f).GetComponent<Camera>();
        menu._carLayer = CarLayer;
        SceneObject other = CarRow.AddCamera(level.Child("Other player"), "Car", OtherCarLayer, angle: 40f);
        menu._carCamera2 = other.GetComponent<Camera>();
        menu._carLayer2 = OtherCarLayer;
        other.SetActive(false);
        root.SceneObject.SetActive(true);
        return menu;
    }

    private static void AddStrip(UIChooseRaceMenu menu, UiRect box)
    {
        UiRect strip = UiKit.Box(box, "Strip").At(UiAnchor.TopRight, -UiStyle.Margin, -Top, Width, Strip);
        UiRect stars = UiKit.Box(strip, "Stars").Fill();
        menu._panelStars = stars.SceneObject;
        for (int i = 0; i < Stars; i++)
        {
            menu._starDisabledList.Add(Star(MapPictures.EmptyStar, i));
            menu._starList.Add(Star(MapPictures.Star, i));
        }
        menu._buttonToggleReward = MapBoard.RewardSwitch(strip).At(UiAnchor.MiddleCenter, 60f, 0f, UiKit.SwitchWidth, UiKit.SwitchHeight);
        menu._textLaps = UiKit
            .Text(strip, UiStyle.Heading, "", alignment: UiAnchor.MiddleRight)
            .At(UiAnchor.MiddleRight, 0f, 0f, 400f, Strip);

        SceneObject Star(Sprite look, int place) =>
            UiKit
                .Shape(stars, look, Color.White, look.Name)
                .At(UiAnchor.MiddleLeft, place * (StarSize + 8f), 0f, StarSize, StarSize)
                .SceneObject;
    }

    /// <summary>Adds a model of the circuit, below the name of the race.</summary>
    private static void AddCourse(UIChooseRaceMenu menu, SceneObject stage)
    {
        // This distance and field of view show even the largest circuit as a whole.
        const float Distance = 4f;
        const float Seen = 18.8f;
        SceneObject eye = Showroom.MakeCameraObject(stage.Child("Course", new Vector3(0f, 0.3f, -Distance)), nearPlane: 0.1f);
        var camera = eye.GetComponent<Camera>()!;
        camera.CullingMask = 1 << SceneLayers.Track;
        camera._background = UiStyle.Panel.WithAlpha(1f);
        camera._fieldOfView = Seen;
        var filmed = eye.GetComponent<ZorvikCamera>()!;
        filmed._presence = PostEffectPresence.Required;
        eye.SetActive(false);
        menu._raceCamera = eye;
        UiRect view = UiKit.Box(menu._racePanel, "Course").At(UiAnchor.TopRight, -24f, -104f, 430f, 268f);
        view.SceneObject.AddComponent<RawImage>();
        var picture = view.SceneObject.AddComponent<PostEffectImage>();
        picture._camera = filmed;
        picture._superSamplingRatio = 2f;
        menu._trackOrientation = -58f;
        menu._trackScale = 1.5f;
        menu._markersWidth = 46f;
        menu._directionWidth = 200f;
        menu._shadowOffset = 0.06f;
        UIRaceSubPanel[] subPanels =
        [
            menu._racePanel._timeAttackSubPanel,
            menu._racePanel._checkpointSubPanel,
            menu._racePanel._challengeSubPanel,
        ];
        foreach (UIRaceSubPanel below in subPanels)
            ((UiRect)below.Transform).AnchoredPosition -= new Vector2(0f, 84f);
        menu._trackMaterial = Look("Road", UiStyle.Text);
        menu._shadowMaterial = Look("Shade", Color.Black.WithAlpha(0.45f));
        menu._markerMaterial = Look("Lines", UiStyle.Accent);
        menu._directionMaterial = Look("Direction", UiStyle.Gold);

        static Material Look(string name, Color color)
        {
            var look = new Material(BuiltInShaders.UnlitTransparent) { Name = name };
            look.SetColor("_Color", color);
            return look;
        }
    }

    /// <summary>Adds the leaderboard of multiplayer races, in the lower part of the race's description.</summary>
    private static void AddBoard(UIChooseRaceMenu menu)
    {
        menu._panelLeaderboard = MapBoard.Add(menu._racePanel);
        ((UiRect)menu._panelLeaderboard.Transform).At(UiAnchor.BottomLeft, 48f, 24f, RaceDescription.Width - 96f, 148f);
        MapBoard.AddPlayer(
            menu._panelLeaderboard,
            UiKit.Box(menu._racePanel.Transform.Parent!, "Player").Fill(),
            RaceDescription.Width - 152f
        );
        UiRect place = UiKit.Box(menu._racePanel.Transform.Parent!, "All rewards").Fill();
        menu._panelBackground = UiKit.Shape(place, null, UiStyle.Ink.WithAlpha(UiStyle.DialogShade), "Shade").Fill().SceneObject;
        menu._panelBackground.SetActive(false);
        menu._panelRewardListPosition = place;
        menu._panelRewardListTemplate = RankedRewards.Add(place, 760f).AsTemplate().SceneObject;
    }

    private static void AddCars(UIChooseRaceMenu menu, UiRect box, ContentOutput content)
    {
        Image ground = UiKit
            .Panel(box, UiStyle.Panel, throwsShadow: true, name: "Cars")
            .At(UiAnchor.TopRight, -UiStyle.Margin, -Top - Strip - 16f, Width, CarHeight);
        ground.BlocksPointers = true;
        UiRect all = UiKit.Box(ground, "Choice").Fill();
        menu._panelCarBase = all.SceneObject;
        menu._carSelectionBasePanel = all;
        UiRect template = UiKit.Box(all, "Row").Fill();
        template.SceneObject.SetActive(false);
        UIVehicleSelector3D cars = CarRow.Add(template, content, takesKeys: true);
        menu._vehicleSelectorTemplate = cars;
        menu._defaultTextColor = UiStyle.Text;
        ((UiRect)cars._postEffectImage!.Transform).Fill(4f, FiguresHeight + 8f, 4f, 4f);
        cars._imageClassBlazon = UiKit.Shape(template, null, Color.White, "Class").At(UiAnchor.TopLeft, 28f, -14f, 56f, 61f);
        cars._textCarName = UiKit.Fit(UiKit.Text(template, UiStyle.Heading, "")).At(UiAnchor.TopLeft, 100f, -16f, 500f, 56f);
        cars._imageManufacturer = UiKit.Shape(template, null, UiStyle.Muted, "Maker").At(UiAnchor.TopLeft, 100f, -70f, 186f, 32f);
        cars._imageManufacturer.KeepsAspectRatio = true;
        UiRect index = UiKit.Box(template, "Index").At(UiAnchor.TopRight, -32f, -16f, 240f, 56f);
        cars._panelIP = index.SceneObject;
        UiKit.Text(index, UiStyle.Small, "", UiStyle.Muted).At(UiAnchor.MiddleLeft, 0f, 0f, 110f, 56f).WithText("CHOOSERACE_INDEX");
        cars._textAnimatorIP = UiKit
            .Text(index, new TypeStyle(UiStyle.Digits, 46f), "", alignment: UiAnchor.MiddleRight)
            .At(UiAnchor.MiddleRight, 0f, 0f, 140f, 56f)
            .AnimatesNumber();

        cars._wearBar = template.Wear<WearBarLight>(8f).At(UiAnchor.TopRight, -32f, -80f, 240f, 8f);
        HorizontalLayout figures = UiKit.Row(template, 0f).At(UiAnchor.BottomCenter, 0f, 0f, Width - 64f, FiguresHeight);
        figures.ExpandsWidth = true;
        cars._panelGauge = figures.UiRect;
        (cars._textAnimatorSpeed, cars._gaugeSpeed) = Figure("GARAGE_SPEED");
        (cars._textAnimatorAcc, cars._gaugeAcc) = Figure("CHOOSERACE_ACCELERATION");
        (cars._textAnimatorBrake, cars._gaugeBrake) = Figure("CHOOSERACE_BRAKES");
        (cars._textAnimatorAgility, cars._gaugeAgility) = Figure("CHOOSERACE_AGILITY");

        UiRect arrows = UiKit.Box(template, "Arrows").Fill(bottom: FiguresHeight);
        cars._panelToActiveWhenMoreThanOneItem = arrows;
        foreach (bool isForward in new[] { false, true })
        {
            UiRect place = UiKit
                .Box(arrows, isForward ? "Behind" : "Before")
                .At(isForward ? UiAnchor.MiddleRight : UiAnchor.MiddleLeft, isForward ? -16f : 16f, 0f, 72f, 72f);
            ButtonClassic arrow = UiKit.Arrow(
                place,
                isForward,
                isForward ? cars.OnScrollRightButtonPressed : cars.OnScrollLeftButtonPressed
            );
            arrow.Navigation = default;
        }
        cars._textNoCarClass = Missing("CHOOSERACE_NOCLASS");
        cars._textNoCarModel = Missing("CHOOSERACE_NOMODEL");
        cars._carDealersHub = AddDealers(template);

        (menu._panelLockByStars, UiRect needed) = Lock("CHOOSERACE_MORESTARS");
        menu._textNeededStarToUnlock = UiKit
            .Text(needed, new TypeStyle(UiStyle.Digits, 56f), "", UiStyle.Gold, UiAnchor.MiddleRight)
            .At(UiAnchor.MiddleCenter, -70f, -96f, 240f, 64f);
        UiKit.Shape(needed, MapPictures.Star, Color.White, "Star").At(UiAnchor.MiddleCenter, 90f, -96f, 56f, 56f);
        menu._panelLockByRace = Lock("CHOOSERACE_WINBEFORE").Panel;
        menu._panelLockPvpCompleted = Lock("CHOOSERACE_OVER").Panel;
        (menu._panelLockPvpNotStarted, UiRect notYet) = Lock("CHOOSERACE_NOTYET");
        menu._textPvpStartTimeRemaining = UiKit
            .Text(notYet, new TypeStyle(UiStyle.Digits, 48f), "", UiStyle.Gold, UiAnchor.MiddleCenter)
            .At(UiAnchor.MiddleCenter, 0f, -96f, 700f, 64f);

        (TextAnimator Number, Gauge Bar) Figure(string name)
        {
            UiRect figure = UiKit.Box(figures, name).Sized(200f, FiguresHeight, flexible: 1f);
            UiKit
                .Text(figure, UiStyle.Small, "", UiStyle.Muted, UiAnchor.MiddleCenter)
                .At(UiAnchor.TopCenter, 0f, -4f, 200f, 30f)
                .WithText(name);
            Image track = UiKit.Shape(figure, null, UiStyle.Line, "Scale").At(UiAnchor.BottomCenter, 0f, 10f, 150f, 5f);
            Image fill = UiKit.Shape(track, null, UiStyle.Accent, "Value").Fill();
            fill.Kind = ImageKind.Filled;
            var gauge = track.SceneObject.AddComponent<Gauge>();
            gauge._frontImage = fill;
            return (
                UiKit
                    .Fit(UiKit.Text(figure, UiStyle.Number, "", alignment: UiAnchor.MiddleCenter))
                    .At(UiAnchor.BottomCenter, 0f, 14f, 200f, 40f)
                    .AnimatesNumber(),
                gauge
            );
        }

        LocalizedRichText Missing(string text)
        {
            Label label = UiKit
                .Paragraph(template, UiStyle.Action, alignment: UiAnchor.MiddleCenter)
                .At(UiAnchor.MiddleCenter, 0f, 0f, 700f, 200f)
                .WithText(text);
            label.SceneObject.SetActive(false);
            return label.Localized();
        }

        (SceneObject Panel, UiRect Box) Lock(string reason)
        {
            UiRect locked = UiKit.Box(ground, reason).Fill();
            UiKit.Shape(locked, UiShapes.Lock, UiStyle.Muted, "Lock").At(UiAnchor.MiddleCenter, 0f, 90f, 110f, 110f);
            UiKit
                .Paragraph(locked, UiStyle.Action, alignment: UiAnchor.MiddleCenter)
                .At(UiAnchor.MiddleCenter, 0f, -16f, 760f, 90f)
                .WithText(reason);
            return (locked.SceneObject, locked);
        }
    }

    /// <summary>Adds the buttons for dealers, below the text about the missing car.</summary>
    private static UIVehicleSelectorCarDealersHub AddDealers(UiRect template)
    {
        UiRect place = UiKit.Box(template, "Dealers").Fill();
        var hub = place.SceneObject.AddComponent<UIVehicleSelectorCarDealersHub>();
        HorizontalLayout row = UiKit
            .Row(place, UiStyle.SmallGap, UiAnchor.MiddleCenter)
            .At(UiAnchor.MiddleCenter, 0f, -150f, Width - 64f, UiStyle.ButtonHeight);
        hub._hubTransform = row.UiRect;
        ButtonClassic way = UiKit.Button(row, "").Sized(460f, UiStyle.ButtonHeight).WithText("CHOOSERACE_DEALER").AsTemplate();
        Image sign = UiKit.Shape(way, MapPictures.Dealer, Color.White, "Sign").At(UiAnchor.MiddleLeft, 20f, 0f, 60f, 60f);
        way.GetComponentInChildren<Label>(includeInactive: true)!.Fill(left: 70f);
        MapIcons.AddFadingIcons(sign);
        hub._carDealerButtonTemplate = way.SceneObject;
        return hub;
    }

    private static void AddButtons(UIChooseRaceMenu menu, UiRect box)
    {
        HorizontalLayout row = UiKit
            .Row(box, UiStyle.SmallGap, UiAnchor.MiddleRight)
            .At(UiAnchor.TopRight, -UiStyle.Margin, -Top - RaceDescription.Height + UiStyle.ButtonHeight, Width, UiStyle.ButtonHeight);
        menu._textTicketCost = UiKit
            .Fit(UiKit.Text(row, UiStyle.Number, "", UiStyle.Gold, UiAnchor.MiddleRight))
            .Sized(120f, UiStyle.ButtonHeight);
        menu._textCooldown = UiKit
            .Fit(UiKit.Text(row, UiStyle.Plain, "", UiStyle.Muted, UiAnchor.MiddleRight))
            .Sized(200f, UiStyle.ButtonHeight)
            .WithText("CHOOSERACE_WAIT");
        menu._textLocInscription = UiKit
            .Fit(UiKit.Text(row, UiStyle.Plain, "", UiStyle.Muted, UiAnchor.MiddleRight))
            .Sized(380f, UiStyle.ButtonHeight)
            .WithText("CHOOSERACE_REGISTERFIRST");
        menu._buttonReroll = Button("CHOOSERACE_REROLL", 230f, isMain: false, menu.ButtonRerollPressed);
        menu._buttonVsFriends = Button("CHOOSERACE_FRIENDS", 280f, isMain: false, menu.ButtonVsFriendPressed);
        menu._buttonPractice = Button("CHOOSERACE_PRACTICE", 240f, isMain: false, menu.ButtonPracticePressed);
        menu._buttonCompete = Button("CHOOSERACE_COMPETE", 300f, isMain: true, menu.ButtonCompetePressed);
        menu._buttonInscription = Button("CHAMPIONSHIP_TAKEPART", 380f, isMain: true, menu.ButtonInscriptionPressed);
        menu._buttonInscription.GetComponentInChildren<Label>(includeInactive: true)!.Fill(right: 130f);
        menu._textInscriptionCost = UiKit
            .Fit(UiKit.Text(menu._buttonInscription, UiStyle.Action, "", UiStyle.Gold, UiAnchor.MiddleRight))
            .At(UiAnchor.MiddleRight, -24f, 0f, 130f, 50f);
        menu._buttonDefault = menu._buttonGo = Button("CHOOSERACE_GO", 420f, isMain: true, menu.ButtonGoPressed);

        ButtonClassic Button(string text, float width, bool isMain, Action pressed) =>
            UiKit.Button(row, "", isMain).Sized(width, UiStyle.ButtonHeight).OnClick(pressed).WithText(text);
    }
}
