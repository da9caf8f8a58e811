using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.UI;
using Zorvik.UI.Animation;

namespace Zorvik.Assets.WorldMap;

/// <summary>Another player: one line over his row on a board or in a list of friends, and above its end what else there is to tell.</summary>
internal sealed class PlayerCard : ContentPiece, IScreenTexts
{
    /// <summary>Those of a friend's row.</summary>
    private const float Width = 1080f, Height = 76f;

    private const float DetailsWidth = 520f;

    public static GameText[] Texts =>
    [
        new("PLAYERCARD_LEGEND", "Legend points", "Points de légende", "Legendenpunkte", "Puntos de leyenda", "Punti leggenda"),
        new("PLAYERCARD_BEST", "Best season", "Meilleure saison", "Beste Saison", "Mejor temporada", "Miglior stagione"),
        new("PLAYERCARD_PREVIOUS", "Last season", "Saison précédente", "Letzte Saison", "Temporada anterior", "Stagione precedente"),
        new("PLAYERCARD_CAR", "See the car", "Voir la voiture", "Auto ansehen", "Ver el coche", "Vedi l'auto"),
        new("PLAYERCARD_CHALLENGE", "Challenge", "Défier", "Herausfordern", "Desafiar", "Sfida"),
        new("PLAYERCARD_ROUNDS", "Rounds", "Manches", "Runden", "Rondas", "Turni"),
        new("PLAYERCARD_STAKE", "Stake", "Mise", "Einsatz", "Apuesta", "Posta"),
        new("PLAYERCARD_SEND", "Send the challenge", "Envoyer le défi", "Herausforderung senden", "Enviar el desafío", "Invia la sfida"),
        new("PLAYERCARD_NOCAR", "Nothing is known of this car.", "On ne sait rien de cette voiture.", "Über dieses Auto ist nichts bekannt.", "No se sabe nada de este coche.",
            "Di quest'auto non si sa nulla."),
    ];

    public override void Build(ContentOutput content) => content.Bundle(PlayerInfoManager.PanelPath, Make().SceneObject);

    public static UIMapPlayerInfoPanel Make()
    {
        var panel = UiKit.Root<UIMapPlayerInfoPanel>("Player");
        (panel._defaultBehaviourOnEnable, panel._contextLess) = (MenuEnableBehaviour.Hide, true);
        UiRect place = panel._waiterTransform = UiKit.Box(panel, "Place").At(UiAnchor.MiddleLeft, 0f, 0f, Width, Height);
        Image ground = UiKit.Panel(place, UiStyle.Line, UiStyle.Slant, throwsShadow: true, name: "Inside").Fill();
        (panel._content, panel._playerInfo) = (ground.SceneObject, PlayerRow.Fill(UiKit.Box(ground, "Row").Fill(right: 48f)));

        VerticalLayout details = ground.Card();
        details.GetComponent<Image>()!.Color = UiStyle.Panel.WithAlpha(1f);
        details.GetComponent<Image>()!.CatchesPointers = true;
        details.UiRect.Pivot = new Vector2(1f, 0f);
        details.UiRect.Set(Vector2.One, Vector2.One, new Vector2(0f, 14f), new Vector2(DetailsWidth, 0f));
        details.SceneObject.AddComponent<ContentFitter>().Vertical = FitMode.Preferred;
        panel._details = details.SceneObject;

        VerticalLayout player = UiKit.Column(details), stats = UiKit.Column(player);
        panel._playerPanel = player.SceneObject;
        panel._playerStats = stats.SceneObject.AddComponent<UIPlayerStats>();
        panel._playerStats._disableIfNoStats = true;
        panel._playerStats._playerLegendPoints = Points(stats, "PLAYERCARD_LEGEND");
        panel._playerStats._bestSeasonText = Points(stats, "PLAYERCARD_BEST");
        panel._playerStats._previousSeasonText = Points(stats, "PLAYERCARD_PREVIOUS");
        panel._viewCarButton = UiKit.Button(player, "", isMain: true).Sized(height: UiStyle.ButtonHeight).Calls(panel.OnButtonViewCarClicked).Says("PLAYERCARD_CAR").SceneObject;
        panel._challengeButton = UiKit.Button(player, "").Sized(height: UiStyle.ButtonHeight).Calls(panel.OnButtonChallengeClicked).Says("PLAYERCARD_CHALLENGE").SceneObject;
        panel._carStats = AddCar(panel, details);
        panel._challengeSetup = AddChallenge(panel, details);
        return panel;
    }

    /// <summary>Who has only begun stakes little.</summary>
    private static UIChallengeSetup AddChallenge(UIMapPlayerInfoPanel panel, VerticalLayout details)
    {
        VerticalLayout column = UiKit.Column(details);
        column.SceneObject.SetActive(false);
        var setup = column.SceneObject.AddComponent<UIChallengeSetup>();
        setup._betLimits = [Limit(5, 300), Limit(10, 1_000), Limit(20, 4_000), Limit(100, 16_000)];
        setup._textRounds = Line("PLAYERCARD_ROUNDS", setup.DecreaseRounds, setup.IncreaseRounds, out setup._buttonDecreaseRounds, out setup._buttonIncreaseRounds);
        setup._textBet = Line("PLAYERCARD_STAKE", setup.DecreaseBet, setup.IncreaseBet, out setup._buttonDecreaseBet, out setup._buttonIncreaseBet);
        UiKit.Button(column, "", isMain: true).Sized(height: UiStyle.ButtonHeight).Calls(setup.CreateChallenge).Says("PLAYERCARD_SEND");
        UiKit.Button(column, "").Sized(height: UiStyle.ButtonHeight).Calls(panel.SwitchToPlayerInfo).Says("COMMON_BACK");
        return setup;

        static UIChallengeSetup.BetLimit Limit(int level, int most) => new() { _level = level, _maxBet = most };

        Label Line(string name, Action less, Action more, out Button fewer, out Button further)
        {
            UiRect row = UiKit.Box(column, name).Sized(height: UiStyle.RowHeight);
            UiKit.Text(row, UiStyle.Plain, "", UiStyle.Quiet).At(UiAnchor.MiddleLeft, 0f, 0f, 150f, UiStyle.RowHeight).Says(name);
            UiRect left = UiKit.Box(row, "Less").At(UiAnchor.MiddleRight, -230f, 0f, 60f, 60f), right = UiKit.Box(row, "More").At(UiAnchor.MiddleRight, 0f, 0f, 60f, 60f);
            (fewer, further) = (UiKit.Arrow(left, isForward: false, less), UiKit.Arrow(right, isForward: true, more));
            return UiKit.Text(row, UiStyle.Number, "", alignment: UiAnchor.MiddleCenter).At(UiAnchor.MiddleRight, -65f, 0f, 160f, UiStyle.RowHeight);
        }
    }

    private static CarStatsMenu AddCar(UIMapPlayerInfoPanel panel, VerticalLayout details)
    {
        VerticalLayout column = UiKit.Column(details), figures = UiKit.Column(column);
        var car = column.SceneObject.AddComponent<CarStatsMenu>();
        car._mainPanel = figures.SceneObject;
        UIVehicleSelector shown = car._vehicleSelector = figures.SceneObject.AddComponent<UIVehicleSelector>();
        shown._textCarName = UiKit.Fit(UiKit.Text(figures, UiStyle.Heading, "")).Sized(height: 56f);
        shown._textAnimatorIP = figures.RunningNumber("CHOOSERACE_INDEX");
        shown._textAnimatorSpeed = figures.RunningNumber("GARAGE_SPEED");
        shown._textAnimatorAcc = figures.RunningNumber("CHOOSERACE_ACCELERATION");
        shown._textAnimatorBrake = figures.RunningNumber("CHOOSERACE_BRAKES");
        shown._textAnimatorAgility = figures.RunningNumber("CHOOSERACE_AGILITY");
        car._noDataText = column.Empty("PLAYERCARD_NOCAR");
        UiKit.Button(column, "").Sized(height: UiStyle.ButtonHeight).Calls(panel.SwitchToPlayerInfo).Says("COMMON_BACK");
        column.SceneObject.SetActive(false);
        return car;
    }

    private static TextCounter Points(Component column, string name)
    {
        Label label = column.Fact(name);
        var counter = label.SceneObject.AddComponent<TextCounter>();
        (counter._textLabel, counter._useThousandSeparator, counter._showUnit) = (label, true, false);
        return counter;
    }
}
