using Vehicle;
using Zorvik.Assets.Cars;
using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.UI;
using Zorvik.UI.Animation;

namespace Zorvik.Assets.WorldMap;

/// <summary>Details about another player: a row that covers the player's row in a list, and a panel above it.</summary>
internal sealed class PlayerCard : ContentPiece, IScreenTexts
{
    // The size of a friend's row.
    private const float Width = 1080f;
    private const float Height = 76f;

    private const float DetailsWidth = 520f;
    private const float ViewHeight = 130f;

    private static readonly Sprite[] _roads = MakeRoads();

    public static GameText[] Texts =>
        [
            new("PLAYERCARD_LEGEND", "Legend points", "Points de légende", "Legendenpunkte", "Puntos de leyenda", "Punti leggenda"),
            new("PLAYERCARD_BEST", "Best season", "Meilleure saison", "Beste Saison", "Mejor temporada", "Miglior stagione"),
            new("PLAYERCARD_PREVIOUS", "Last season", "Saison précédente", "Letzte Saison", "Temporada anterior", "Stagione precedente"),
            new("PLAYERCARD_CAR", "View car", "Voir la voiture", "Auto ansehen", "Ver el coche", "Vedi l'auto"),
            new("PLAYERCARD_CHALLENGE", "Challenge", "Défier", "Herausfordern", "Desafiar", "Sfida"),
            new("PLAYERCARD_ROUNDS", "Rounds", "Manches", "Runden", "Rondas", "Turni"),
            new("PLAYERCARD_STAKE", "Stake", "Mise", "Einsatz", "Apuesta", "Posta"),
            new("PLAYERCARD_SEND", "Send challenge", "Envoyer le défi", "Herausforderung senden", "Enviar el desafío", "Invia la sfida"),
            new(
                "PLAYERCARD_NOCAR",
                "No details available for this car.",
                "On ne sait rien de cette voiture.",
                "Über dieses Auto ist nichts bekannt.",
                "No se sabe nada de este coche.",
                "Di quest'auto non si sa nulla."
            ),
            new("CARPART_ENGINE", "Engine", "Moteur", "Motor", "Motor", "Motore"),
            new("CARPART_GEARBOX", "Gearbox", "Boîte de vitesses", "Getriebe", "Caja de cambios", "Cambio"),
            new("CARPART_BRAKES", "Brakes", "Freins", "Bremsen", "Frenos", "Freni"),
            new("CARPART_TIRES", "Tyres", "Pneus", "Reifen", "Neumáticos", "Gomme"),
            new("CARPART_RALLYTIRES", "Rally tyres", "Pneus de rallye", "Rallyereifen", "Neumáticos de rally", "Gomme da rally"),
            new("CARPART_AERO", "Aerodynamics", "Aérodynamique", "Aerodynamik", "Aerodinámica", "Aerodinamica"),
            new("CARPART_WEIGHT", "Weight", "Poids", "Gewicht", "Peso", "Peso"),
            new("CARPART_TRANSMISSION", "Transmission", "Transmission", "Antrieb", "Transmisión", "Trasmissione"),
            new("CARPART_SUSPENSION", "Suspension", "Suspension", "Federung", "Suspensión", "Sospensioni"),
        ];

    public override void Build(ContentOutput content) => content.Bundle(PlayerInfoManager.PanelPath, Make(content).SceneObject);

    public static UIMapPlayerInfoPanel Make(ContentOutput? content = null)
    {
        var panel = UiKit.Root<UIMapPlayerInfoPanel>("Player");
        panel._defaultBehaviourOnEnable = MenuEnableBehaviour.Hide;
        // Opening the card may disable the menu around it. The card itself must still work.
        panel.GetComponent<CanvasGroup>()!.IgnoresParents = true;
        UiRect place = panel._waiterTransform = UiKit.Box(panel, "Place").At(UiAnchor.MiddleLeft, 0f, 0f, Width, Height);
        Image ground = UiKit.Panel(place, UiStyle.Line, UiStyle.Slant, throwsShadow: true, name: "Inside").Fill();
        panel._content = ground.SceneObject;
        panel._playerInfo = PlayerRow.Fill(UiKit.Box(ground, "Row").Fill(right: 72f));

        VerticalLayout details = ground.Card();
        details.GetComponent<Image>()!.Color = UiStyle.Panel.WithAlpha(1f);
        details.GetComponent<Image>()!.BlocksPointers = true;
        details.UiRect.Pivot = new Vector2(1f, 0f);
        details.UiRect.Set(Vector2.One, Vector2.One, new Vector2(0f, 14f), new Vector2(DetailsWidth, 0f));
        details.SceneObject.AddComponent<ContentFitter>().Vertical = FitMode.Preferred;
        panel._details = details.SceneObject;

        VerticalLayout player = UiKit.Column(details);
        VerticalLayout stats = UiKit.Column(player);
        panel._playerPanel = player.SceneObject;
        panel._playerStats = stats.SceneObject.AddComponent<UIPlayerStats>();
        panel._playerStats._disableIfNoStats = true;
        panel._playerStats._playerLegendPoints = Points(stats, "PLAYERCARD_LEGEND");
        panel._playerStats._bestSeasonText = Points(stats, "PLAYERCARD_BEST");
        panel._playerStats._previousSeasonText = Points(stats, "PLAYERCARD_PREVIOUS");
        panel._viewCarButton = UiKit
            .Button(player, "", isMain: true)
            .Sized(height: UiStyle.ButtonHeight)
            .OnClick(panel.OnButtonViewCarClicked)
            .WithText("PLAYERCARD_CAR")
            .SceneObject;
        panel._challengeButton = UiKit
            .Button(player, "")
            .Sized(height: UiStyle.ButtonHeight)
            .OnClick(panel.OnButtonChallengeClicked)
            .WithText("PLAYERCARD_CHALLENGE")
            .SceneObject;
        panel._carStats = AddCar(panel, details, content);
        panel._challengeSetup = AddChallenge(panel, details);
        return panel;
    }

    /// <summary>Adds the form for a challenge. New players can only bet small amounts.</summary>
    private static UIChallengeSetup AddChallenge(UIMapPlayerInfoPanel panel, VerticalLayout details)
    {
        VerticalLayout column = UiKit.Column(details);
        column.SceneObject.SetActive(false);
        var setup = column.SceneObject.AddComponent<UIChallengeSetup>();
        setup._betIncrement = 50;
        setup._betLimits = [Limit(5, 300), Limit(10, 1_000), Limit(20, 4_000), Limit(100, 16_000)];
        setup._textRounds = Line(
            "PLAYERCARD_ROUNDS",
            setup.DecreaseRounds,
            setup.IncreaseRounds,
            out setup._buttonDecreaseRounds,
            out setup._buttonIncreaseRounds
        );
        setup._textBet = Line(
            "PLAYERCARD_STAKE",
            setup.DecreaseBet,
            setup.IncreaseBet,
            out setup._buttonDecreaseBet,
            out setup._buttonIncreaseBet
        );
        UiKit
            .Button(column, "", isMain: true)
            .Sized(height: UiStyle.ButtonHeight)
            .OnClick(setup.CreateChallenge)
            .WithText("PLAYERCARD_SEND");
        UiKit.Button(column, "").Sized(height: UiStyle.ButtonHeight).OnClick(panel.SwitchToPlayerInfo).WithText("COMMON_BACK");
        return setup;

        static UIChallengeSetup.BetLimit Limit(int level, int most) => new() { _level = level, _maxBet = most };

        Label Line(string name, Action less, Action more, out Button fewer, out Button further)
        {
            UiRect row = UiKit.Box(column, name).Sized(height: UiStyle.RowHeight);
            UiKit.Text(row, UiStyle.Plain, "", UiStyle.Muted).At(UiAnchor.MiddleLeft, 0f, 0f, 150f, UiStyle.RowHeight).WithText(name);
            UiRect left = UiKit.Box(row, "Less").At(UiAnchor.MiddleRight, -230f, 0f, 60f, 60f);
            UiRect right = UiKit.Box(row, "More").At(UiAnchor.MiddleRight, 0f, 0f, 60f, 60f);
            fewer = UiKit.Arrow(left, isForward: false, less);
            further = UiKit.Arrow(right, isForward: true, more);
            return UiKit
                .Text(row, UiStyle.Plain, "", alignment: UiAnchor.MiddleCenter)
                .At(UiAnchor.MiddleRight, -65f, 0f, 160f, UiStyle.RowHeight);
        }
    }

    /// <param name="content">Provides the template for the 3D cars. Without it, the card can't show a car.</param>
    private static CarStatsMenu AddCar(UIMapPlayerInfoPanel panel, VerticalLayout details, ContentOutput? content)
    {
        VerticalLayout column = UiKit.Column(details);
        column.SceneObject.SetActive(false);
        var car = column.SceneObject.AddComponent<CarStatsMenu>();
        car._playerInfo = panel._playerInfo;
        UiRect header = UiKit.Box(column, "Header").Sized(height: 72f);
        car._headerContent = header.SceneObject;
        car._classBlazon = UiKit.Shape(header, null, Color.White, "Class").At(UiAnchor.MiddleLeft, 0f, 0f, 62f, 68f);
        Label name = UiKit.Fit(UiKit.Text(header, UiStyle.Heading, "")).Fill(left: 76f, right: 110f);
        car._IPText = UiKit
            .Text(header, UiStyle.Number, "", UiStyle.Gold, UiAnchor.MiddleRight)
            .At(UiAnchor.MiddleRight, 0f, 0f, 110f, 68f);

        VerticalLayout figures = UiKit.Column(column, 0f);
        car._mainPanel = figures.SceneObject;
        car._background = UiKit.Shape(figures, null, Color.White, "Road").Sized(height: ViewHeight);
        car._leagueBackground = UiKit.Shape(car._background, null, Color.White.WithAlpha(0.55f), "League").Fill();
        UiRect view = UiKit.Box(car._background, "View").Fill(4f, 4f, 4f, 4f);
        view.SceneObject.AddComponent<RawImage>();
        car._carTexture = view.SceneObject.AddComponent<PostEffectImage>();
        car._carTexture._superSamplingRatio = 2f;
        car._offroadLogo = UiKit
            .Shape(car._background, MapPictures.Secret, Color.White, "Off the road")
            .At(UiAnchor.TopRight, -10f, -10f, 48f, 48f)
            .SceneObject;
        Image turns = UiKit.Shape(car._background, null, Color.Clear, "Turns").Fill();
        turns.BlocksPointers = true;
        car._rotator = turns.SceneObject.AddComponent<UIObjectRotator>();

        UIVehicleSelector3D shown = car._vehicleSelector = figures.SceneObject.AddComponent<UIVehicleSelector3D>();
        if (content is not null)
            shown._vehicleActorTemplate = content.From<VehicleTemplates, SceneObject>(VehicleTemplates.Unnumbered).GetComponent<Actor>()!;
        shown._postEffectImage = car._carTexture;
        shown._textCarName = name;
        shown._textAnimatorSpeed = figures.RunningNumber("GARAGE_SPEED");
        shown._textAnimatorAcc = figures.RunningNumber("CHOOSERACE_ACCELERATION");
        shown._textAnimatorBrake = figures.RunningNumber("CHOOSERACE_BRAKES");
        shown._textAnimatorAgility = figures.RunningNumber("CHOOSERACE_AGILITY");
        AddParts(car, figures);
        car._leagueSprites = [.. Enum.GetValues<LeagueLevel>().Select(GroundOf)];
        car._roadTypeBackgrounds = [.. _roads];
        car._noDataText = column.Note("PLAYERCARD_NOCAR");
        UiKit.Button(column, "").Sized(height: UiStyle.ButtonHeight).OnClick(panel.SwitchToPlayerInfo).WithText("COMMON_BACK");
        return car;

        // Players without a league have a background of their own.
        static Sprite? GroundOf(LeagueLevel level) =>
            LeagueEmblems.Database.GetLeagueData(level != LeagueLevel.Count, level)?.LeagueBackgroundImage;
    }

    private static void AddParts(CarStatsMenu car, VerticalLayout figures)
    {
        MechanicalGauges gauges = car._gauges;
        MechanicalStatsSceneObjects rows = car._mechStatsObjects;
        (gauges._engine, rows._engine) = Part("CARPART_ENGINE");
        (gauges._gearbox, rows._gearbox) = Part("CARPART_GEARBOX");
        (gauges._brakes, rows._brakes) = Part("CARPART_BRAKES");
        (gauges._tires, rows._tires) = Part("CARPART_TIRES");
        (gauges._rallyTires, rows._rallyTires) = Part("CARPART_RALLYTIRES");
        (gauges._aero, rows._aero) = Part("CARPART_AERO");
        (gauges._weight, rows._weight) = Part("CARPART_WEIGHT");
        (gauges._transmission, rows._transmission) = Part("CARPART_TRANSMISSION");
        (gauges._suspension, rows._suspension) = Part("CARPART_SUSPENSION");

        (DynamicPointProgressBar Gauge, SceneObject Row) Part(string name)
        {
            UiRect row = UiKit.Box(figures, name).Sized(height: 36f);
            UiKit.Fit(UiKit.Text(row, UiStyle.Small, "", UiStyle.Muted)).At(UiAnchor.MiddleLeft, 0f, 0f, 190f, 36f).WithText(name);
            HorizontalLayout points = UiKit.Row(row, 5f, UiAnchor.MiddleRight).At(UiAnchor.MiddleRight, 0f, 0f, 240f, 36f);
            var gauge = points.SceneObject.AddComponent<DynamicPointProgressBar>();
            gauge._pointsParent = points.UiRect;
            gauge._pointImageTemplate = UiKit.Shape(points, null, Color.White, "Point").Sized(24f, 14f).AsTemplate();
            gauge._currentColor = UiStyle.Good;
            gauge._emptyColor = UiStyle.Line;
            gauge._addedPointsColor = UiStyle.Gold;
            gauge._removedPointsColor = UiStyle.Accent;
            return (gauge, row.SceneObject);
        }
    }

    /// <summary>Creates the single-coloured backgrounds behind the car, one for each type of road.</summary>
    private static Sprite[] MakeRoads()
    {
        var sheet = new SpriteAtlas("Roads behind cars", 128);
        foreach ((string name, uint color) in new (string, uint)[] { ("Normal", 0x2D8C6A), ("OffRoad", 0x8A5A2B), ("Circuit", 0x2A3350) })
            sheet.Add(name, 32, 32, canvas => canvas.DrawRect(0f, 0f, 32f, 32f, Picture.Fill(Color.FromHex(color))));
        return sheet.Build();
    }

    private static TextCounter Points(Component column, string name)
    {
        Label label = column.Fact(name);
        var counter = label.SceneObject.AddComponent<TextCounter>();
        counter._textLabel = label;
        counter._showUnit = false;
        return counter;
    }
}
