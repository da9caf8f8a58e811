using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.Kivo.Leaderboards;
using Zorvik.Kivo.Race.UI;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>The screen with the result of a single race.</summary>
internal sealed class ResultScreen : IScreenTexts
{
    private const float Left = 96f;
    private const float ListWidth = 860f;
    private const float RowHeight = 50f;
    private const float CardScale = 0.7f;

    public static GameText[] Texts =>
        [
            new(
                "RACE_END_PLACE",
                "%%currentRanking%% place",
                "%%currentRanking%% place",
                "%%currentRanking%% Platz",
                "%%currentRanking%% puesto",
                "%%currentRanking%% posto"
            ),
            new("RACE_END_GAVE_UP", "Retired", "Abandon", "Ausgeschieden", "Abandono", "Ritirato"),
            new("RACE_END_DID_NOT_FINISH", "Did not finish", "Non classé", "Nicht im Ziel", "Sin terminar", "Non arrivato"),
            new("RACE_END_BEST_LAP", "Best lap", "Meilleur tour", "Beste Runde", "Mejor vuelta", "Giro migliore"),
            new("RACE_END_TOP_SPEED", "Top speed", "Vitesse max", "Höchsttempo", "Velocidad máx.", "Velocità max"),
            new("RACE_END_SECTOR_1", "Sector 1", "Secteur 1", "Sektor 1", "Sector 1", "Settore 1"),
            new("RACE_END_SECTOR_2", "Sector 2", "Secteur 2", "Sektor 2", "Sector 2", "Settore 2"),
            new("RACE_END_SECTOR_3", "Sector 3", "Secteur 3", "Sektor 3", "Sector 3", "Settore 3"),
            new("RACE_END_AGAIN", "Race again", "Recommencer", "Noch einmal", "Correr de nuevo", "Corri di nuovo"),
            new(
                "RACE_END_MISSION_DONE",
                "Mission complete",
                "Mission accomplie",
                "Mission erfüllt",
                "Misión cumplida",
                "Missione compiuta"
            ),
            new(
                "RACE_END_MISSION_FAILED",
                "Mission failed",
                "Mission échouée",
                "Mission gescheitert",
                "Misión fallida",
                "Missione fallita"
            ),
            new(
                "SINGLE_LAP_CHOICE_1",
                "%%lapNumber%% lap",
                "%%lapNumber%% tour",
                "%%lapNumber%% Runde",
                "%%lapNumber%% vuelta",
                "%%lapNumber%% giro"
            ),
            new(
                "SINGLE_LAP_CHOICE_X",
                "%%lapNumber%% laps",
                "%%lapNumber%% tours",
                "%%lapNumber%% Runden",
                "%%lapNumber%% vueltas",
                "%%lapNumber%% giri"
            ),
        ];

    /// <summary>Creates an inactive template, which is cloned for each race.</summary>
    public static SceneObject Make(SceneObject holder)
    {
        Canvas screen = UiKit.Screen("RaceEnd", order: 1);
        screen.Transform.SetParent(holder.Transform, keepWorldPlace: false);
        var display = screen.SceneObject.AddComponent<KivoRaceModeUI>();
        UiRect root = UiKit.Box(screen, "Panel").Fill();
        var panel = root.SceneObject.AddComponent<SingleModeEndRacePanel>();
        display._endRacePanel = panel;

        UiRect parent = UiKit.Box(root, "Result").Fill();
        panel._panelParent = parent.SceneObject;
        ShadeSide(parent, 1160f);
        panel._leaderboardHeaderText = Header("RACE_END_PLACE", UiStyle.Gold);
        panel._gaveUpText = Header("RACE_END_GAVE_UP", UiStyle.Accent);
        panel._missionCompleteFeedback = Mission("RACE_END_MISSION_DONE", UiStyle.Gold);
        panel._missionFailedFeedback = Mission("RACE_END_MISSION_FAILED", UiStyle.Accent);
        panel._leaderboard = Board(parent);
        panel._leaderboardPart = panel._leaderboard.SceneObject;
        AddFacts(parent, panel);
        panel._playerPresentation = DriverCard
            .Add(parent, "Player")
            .At(UiAnchor.BottomRight, -60f, 64f, DriverCard.Width, DriverCard.Height);
        panel._playerPresentation.Transform.LocalScale = Vector3.One * CardScale;

        Button again = UiKit
            .Button(parent, "", isMain: true)
            .At(UiAnchor.BottomLeft, Left, 64f, 400f, UiStyle.ButtonHeight)
            .OnClick(display.OnRetryButtonPressed)
            .WithText("RACE_END_AGAIN");
        UiKit
            .Button(parent, "")
            .At(UiAnchor.BottomLeft, Left + 424f, 64f, 400f, UiStyle.ButtonHeight)
            .OnClick(display.OnQuitButtonPressed)
            .WithText("PAUSE_MAIN_MENU")
            .PressedByBackKey();
        parent.SceneObject.AddComponent<FocusKeeper>()._main = again;
        parent.SceneObject.SetActive(false);
        return screen.SceneObject;

        SceneObject Mission(string text, Color color)
        {
            Image ground = UiKit
                .Panel(parent, color, UiStyle.Slant, name: text)
                .At(UiAnchor.TopLeft, Left + ListWidth - 400f, -76f, 400f, 52f);
            UiKit.Fit(UiKit.Text(ground, UiStyle.Plain, "", UiStyle.Ink, alignment: UiAnchor.MiddleCenter)).Fill().WithText(text);
            ground.SceneObject.SetActive(false);
            return ground.SceneObject;
        }

        LocalizedRichText Header(string text, Color color) =>
            UiKit.Text(parent, UiStyle.WindowTitle, "", color).At(UiAnchor.TopLeft, Left, -64f, 800f, 76f).WithText(text).Localized();
    }

    /// <summary>Darkens the left side of the screen behind a result. The car remains visible on the right.</summary>
    public static void ShadeSide(Component parent, float width)
    {
        const float outside = 320f;
        Image side = UiKit
            .Shape(parent, null, UiStyle.Ink.WithAlpha(0.88f), "Side")
            .At(UiAnchor.MiddleLeft, -outside, 0f, width + outside, 1600f);
        side.Slant = UiStyle.Slant;
        parent.GetComponentInParent<Canvas>(includeInactive: true)!.SceneObject.GetOrAdd<RaceViewShifter>()._panels.Add(side.UiRect);
    }

    private static KivoUISingleModeLeaderboard Board(Component parent) =>
        FillBoard(UiKit.Box(parent, "Board").At(UiAnchor.TopLeft, Left, -160f, ListWidth, 560f), RowHeight);

    /// <summary>Adds the list of drivers. Many drivers only fit with a smaller row height.</summary>
    public static KivoUISingleModeLeaderboard FillBoard(UiRect place, float rowHeight, bool hasPoints = false)
    {
        var board = place.SceneObject.AddComponent<KivoUISingleModeLeaderboard>();
        ScrollRectList list = UiKit.ItemList(place, streams: false).Fill();
        board._scroller = UiKit.AddSmoothScrolling(list);
        board._scroller._translationParameters._duration = 1.2f;
        board._scroller._translationParameters._delay = 0.8f;
        board._appearance = list.Content!.ShowsChildrenInTurn();
        board._appearance._onlySelectedObjects = true;
        board._appearance._startActivationOnEnable = false;
        board._scrollRect = list;
        board._leaderboardItemTemplate = Row(list, rowHeight, hasPoints);
        board._didNotFinish = UiKit.Text(place, UiStyle.Small, "").WithText("RACE_END_DID_NOT_FINISH").Localized();
        board._didNotFinish.SceneObject.SetActive(false);
        return board;
    }

    private static KivoUISingleModeLeaderboardItem Row(ScrollRectList list, float height, bool hasPoints)
    {
        UiRect place = UiKit.ItemTemplate(list, height * 1.12f);
        // The rows can't be pressed, so keyboard navigation skips them.
        var row = place.SceneObject.AddComponent<KivoUISingleModeLeaderboardItem>();
        row.Interactable = false;
        row.Navigation = default;
        Image ground = UiKit.Panel(place, UiStyle.Panel, UiStyle.Slant, name: "Ground").Fill(bottom: 0.12f * height);
        row._background = ground;
        row._ownLight = ground.WithColorPulse(Color.White);
        row._rankText = Digits(30f, UiAnchor.MiddleRight).At(UiAnchor.MiddleLeft, 10f, 0f, 46f, height);
        row._teamColor = UiKit
            .Panel(ground, UiStyle.Accent, UiStyle.Slant, name: "Team")
            .At(UiAnchor.MiddleLeft, 70f, 0f, 12f, 0.64f * height);
        row._racerName = UiKit.Fit(UiKit.Text(ground, UiStyle.Plain, "")).At(UiAnchor.MiddleLeft, 98f, 0f, 290f, height);
        row._racerTeam = UiKit.Text(ground, UiStyle.Small, "", UiStyle.Muted).At(UiAnchor.MiddleLeft, 396f, 0f, 110f, height);
        row._deltaRaceTime = Digits(24f, UiAnchor.MiddleRight).At(UiAnchor.MiddleRight, -200f, 0f, 150f, height);
        row._raceTime = Digits(28f, UiAnchor.MiddleRight).At(UiAnchor.MiddleRight, -24f, 0f, 170f, height);
        if (hasPoints)
        {
            row._points = Digits(24f, UiAnchor.MiddleRight).At(UiAnchor.MiddleRight, -360f, 0f, 130f, height);
            row._points.Color = UiStyle.Gold;
        }
        row._oddBackground = UiStyle.Panel;
        row._evenBackground = UiStyle.Raised;
        row._playerBackground = UiStyle.Accent.WithAlpha(0.9f);
        return row;

        Label Digits(float size, UiAnchor alignment) =>
            UiKit.Text(ground, new TypeStyle(UiStyle.Digits, size * height / RowHeight), "", alignment: alignment);
    }

    private static void AddFacts(Component parent, SingleModeEndRacePanel panel)
    {
        UiRect place = UiKit.Box(parent, "Own").At(UiAnchor.TopLeft, Left, -740f, ListWidth, 130f);
        panel._bestLapTimeText = Fact("RACE_END_BEST_LAP", 0, UiStyle.Gold);
        panel._topSpeedText = Fact("RACE_END_TOP_SPEED", 1, UiStyle.Text);
        panel._sectorTimesTexts =
        [
            Fact("RACE_END_SECTOR_1", 2, UiStyle.Text),
            Fact("RACE_END_SECTOR_2", 3, UiStyle.Text),
            Fact("RACE_END_SECTOR_3", 4, UiStyle.Text),
        ];

        Label Fact(string name, int column, Color color)
        {
            // The column of the top speed is wider, because speeds have a unit.
            ReadOnlySpan<float> edges = [0f, 0.2f, 0.43f, 0.62f, 0.81f, 1f];
            float left = edges[column] * ListWidth;
            float width = edges[column + 1] * ListWidth - left - 16f;
            UiKit.Fit(UiKit.Text(place, UiStyle.Small, "", UiStyle.Muted)).At(UiAnchor.TopLeft, left, 0f, width, 34f).WithText(name);
            return UiKit.Fit(UiKit.Text(place, UiStyle.Number, "", color)).At(UiAnchor.TopLeft, left, -36f, width, 48f);
        }
    }
}
