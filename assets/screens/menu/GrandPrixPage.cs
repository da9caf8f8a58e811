using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.Event.UI;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.UI;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>The page of the grands prix, and what there is to drive in each.</summary>
internal sealed class GrandPrixPage : IScreenTexts
{
    private const float Bottom = PageBar.Height + 28f, SmallButton = 58f, SessionWidth = 560f, SessionHeight = 68f, BandWidth = 780f;

    public static GameText[] Texts =>
    [
        new("GP_PAGE", "Grands prix", "Grands prix", "Grands Prix", "Grandes premios", "Gran premi"),
        new("GP_PROGRESS", "%%done%% of %%all%% driven", "%%done%% sur %%all%% courus", "%%done%% von %%all%% gefahren", "%%done%% de %%all%% corridos",
            "%%done%% di %%all%% corsi"),
        new("GPEVENTS_QUALIF_BEST_TITLE", "Qualifying", "Qualifications", "Qualifying", "Clasificación", "Qualifiche"),
        new("GPEVENTS_RACE_BEST_TITLE", "Race", "Course", "Rennen", "Carrera", "Gara"),
        new("GPEVENTS_QUALIF_OBJECTIVE_SUBTITLE", "One fast lap decides your place on the grid.", "Un tour rapide décide de votre place sur la grille.",
            "Eine schnelle Runde entscheidet über deinen Startplatz.", "Una vuelta rápida decide tu puesto en la parrilla.", "Un giro veloce decide il tuo posto in griglia."),
        new("GPEVENTS_RACE_OBJECTIVE_SUBTITLE", "Every place that you gain brings points.", "Chaque place gagnée rapporte des points.", "Jeder Platz nach vorn bringt Punkte.",
            "Cada puesto que ganas da puntos.", "Ogni posto guadagnato porta punti."),
        new("GPEVENTS_SERIE_OBJECTIF", "Goal:", "Objectif :", "Ziel:", "Objetivo:", "Obiettivo:"),
        new("GP_GRID_PLACE", "Place %%currentRanking%% on the grid", "Place %%currentRanking%% sur la grille", "Startplatz %%currentRanking%%", "Puesto %%currentRanking%% en la parrilla",
            "Posto %%currentRanking%% in griglia"),
        new("GP_GRID_LIKELY", "So far: place %%currentRanking%% on the grid", "Pour l'instant : place %%currentRanking%% sur la grille", "Bisher: Startplatz %%currentRanking%%",
            "Por ahora: puesto %%currentRanking%% en la parrilla", "Per ora: posto %%currentRanking%% in griglia"),
        new("GP_IMPROVE", "You can still improve it", "Vous pouvez encore l'améliorer", "Du kannst es noch verbessern", "Aún puedes mejorarlo", "Puoi ancora migliorarlo"),
        new("GP_NO_SEASON", "The next season will be announced here.", "La prochaine saison sera annoncée ici.", "Die nächste Saison wird hier angekündigt.",
            "Aquí se anunciará la próxima temporada.", "La prossima stagione sarà annunciata qui."),
        new("GP_ENDS", "Ends in %%time%%", "Fin dans %%time%%", "Endet in %%time%%", "Termina en %%time%%", "Finisce tra %%time%%"),
        new("GP_STARTS", "Starts in %%time%%", "Début dans %%time%%", "Beginnt in %%time%%", "Empieza en %%time%%", "Inizia tra %%time%%"),
        new("GP_SEASON_STARTS", "Season in %%time%%", "Saison dans %%time%%", "Saison in %%time%%", "Temporada en %%time%%", "Stagione tra %%time%%"),
    ];

    /// <summary>Keys find their way through its screens by themselves.</summary>
    public static void Add(UIMainMenu menu, ContentOutput content)
    {
        UiRect box = UiKit.Box(menu, "Grands prix").Fill();
        var panel = box.SceneObject.AddComponent<GPEventMainMenuPanel>();
        menu._gpEventPanel = panel;
        DuelPages.ShadeLeft(box);
        GPEventUISeasonOverviewSubPanel seasons = SeasonsPage.Add(box, content);
        GPEventUISeasonSubPanel season = SeasonPage.Add(box, seasons._seasonOverviewItemTemplate._eventColorPalette, content);
        AddSeries(box, out GPEventUISeriesSubPanel series);
        panel._subPanels = [seasons, SeasonsPage.AddWait(box), season, series, RanksPage.Add(box, content), RewardBand.AddPage(box, content)];
        box.SceneObject.SetActive(false);
    }

    /// <summary>On the page's button: whose track it is, and above it how long that lasts.</summary>
    public static void AddInfos(MainMenuNavigatorButton button)
    {
        var infos = button.SceneObject.AddComponent<KivoEventButtonInfos>();
        (infos._endLocalizedUID, infos._previewLocalizedUID, infos._previewSeasonLocalizedUID) = (new("GP_ENDS"), new("GP_STARTS"), new("GP_SEASON_STARTS"));
        infos._flag = UiKit.Shape(button, null, Color.White.WithAlpha(0f), "Flag").At(UiAnchor.TopRight, -8f, 12f, 36f, 24f);
        Label banner = UiKit.Fit(UiKit.Text(button, UiStyle.Small, "", UiStyle.Gold, UiAnchor.MiddleCenter)).At(UiAnchor.TopCenter, 0f, 30f, 236f, 30f);
        button._bannerHighlightedText = banner.Says("GP_ENDS").Localized();
        banner.SceneObject.SetActive(false);
        UiKit.SaidTexts.Add("GP_STARTS");
        UiKit.SaidTexts.Add("GP_SEASON_STARTS");
    }

    private static void AddSeries(UiRect box, out GPEventUISeriesSubPanel panel)
    {
        UiRect place = UiKit.Box(box, "Series").Fill();
        panel = place.SceneObject.AddComponent<GPEventUISeriesSubPanel>();
        panel._trackData = TrackPanel.Add(UiKit.Box(place, "Facts").Fill(bottom: 64f, top: -64f), out _);
        panel._trackData._trackShapeImage.At(UiAnchor.TopRight, -UiStyle.Margin - 40f, -MenuHeader.Height - 104f, 320f, 320f);

        VerticalLayout rows = UiKit.Column(place, 8f).At(UiAnchor.BottomRight, -UiStyle.Margin, Bottom + UiStyle.ButtonHeight + 28f, SessionWidth, 3f * SessionHeight + 16f);
        panel._sessions = [.. new[] { "GPEVENTS_SERIES_TYPE_QUALIF", "GPEVENTS_SERIES_TYPE_RACE_START", "GPEVENTS_SERIES_TYPE_RACE_END" }.Select(name => AddSession(rows, name))];

        Button drive = UiKit.Button(place, "", isMain: true).At(UiAnchor.BottomRight, -UiStyle.Margin, Bottom, SessionWidth, UiStyle.ButtonHeight)
            .Calls(panel.Drive).Says("MENU_GRAND_PRIX");
        panel._entry = drive.SceneObject.AddComponent<GrandPrixEntry>();
        (panel._entry._button, panel._entry._text) = (drive, drive.Localized());
        panel._defaultSelectable = drive.SceneObject;
        HorizontalLayout others = UiKit.Row(place, UiStyle.Gap).At(UiAnchor.BottomRight, -UiStyle.Margin, Bottom - SmallButton - 16f, SessionWidth, SmallButton);
        others.ExpandsWidth = true;
        UiKit.Button(others, "").Sized(height: SmallButton).Calls(panel.ShowRanks).Says("GP_TOP_RANKS");
        UiKit.Button(others, "").Sized(height: SmallButton).Calls(panel.ShowRewards).Says("GP_REWARDS");
        panel._scoreTier = AddPoints(place);
        panel._objective = AddObjective(place);
        panel._rewardFrieze = RewardBand.Add(place, BandWidth, isPressed: true).At(UiAnchor.TopLeft, UiStyle.Margin + 20f, -668f, BandWidth, RewardBand.Height);
    }

    /// <summary>Over the sessions, in the colour of the tier that is reached.</summary>
    private static GPEventScoreTierUI AddPoints(UiRect place)
    {
        Image ground = UiKit.Panel(place, Color.Black, UiStyle.Slant, name: "Points").At(UiAnchor.BottomRight, -UiStyle.Margin, Bottom + UiStyle.ButtonHeight + 3f * SessionHeight + 60f, 260f, 64f);
        var points = ground.SceneObject.AddComponent<GPEventScoreTierUI>();
        (points._currentScoreBackgroundImage, points._currentScoreValue) = (ground, UiKit.Fit(UiKit.Text(ground, UiStyle.Number, "", alignment: UiAnchor.MiddleCenter)).Fill(20f, 0f, 20f));
        points._rewardQualityInfos = [.. new[] { RewardQuality.BRONZE, RewardQuality.SILVER, RewardQuality.GOLD }
            .Select(static quality => new RewardQualityInfo { _rewardQuality = quality, _color = Color.Lerp(GPEventHelper.GetRewardQualityColor(quality), Color.Black, 0.25f) })];
        return points;
    }

    private static GPEventSerieObjectiveUI AddObjective(UiRect place)
    {
        const float width = 480f, height = 200f;
        UiRect block = UiKit.Box(place, "Objective").At(UiAnchor.BottomLeft, UiStyle.Margin + 20f, 50f, 2f * width, height);
        // What is asked for, and beside it what has been reached.
        VerticalLayout asked = UiKit.Column(block, 4f).At(UiAnchor.TopLeft, 0f, 0f, width, height), reached = UiKit.Column(block, 4f).At(UiAnchor.TopLeft, width + 20f, 0f, width - 140f, height);
        var objective = block.SceneObject.AddComponent<GPEventSerieObjectiveUI>();
        objective._canvasGroup = block.SceneObject.AddComponent<CanvasGroup>();
        objective._completedColor = UiStyle.Good;
        objective._serieObjectiveTitleText = Line(asked, UiStyle.Heading, UiStyle.Gold, 52f);
        objective._serieObjectiveSubTitleLocalizedText = Line(asked, UiStyle.Plain, UiStyle.Text, 38f).Says("GPEVENTS_QUALIF_OBJECTIVE_SUBTITLE").Localized();
        objective._serieObjectiveBestScoreText = Line(reached, UiStyle.WindowTitle, UiStyle.Text, 66f);
        objective._currentSessionText = Line(asked, UiStyle.Small, UiStyle.Quiet, 32f);
        objective._currentSessionPointValueText = Line(reached, UiStyle.Number, UiStyle.Gold, 44f);
        objective._currentSessionObjectiveText = Line(asked, UiStyle.Heading, UiStyle.Text, 52f);
        objective._gridPositionText = Line(asked, UiStyle.Plain, UiStyle.Text, 38f).Says("GP_GRID_PLACE").Localized();
        objective._estimatedGridPositionText = Line(asked, UiStyle.Plain, UiStyle.Text, 38f).Says("GP_GRID_LIKELY").Localized();
        objective._serieObjectiveImproveLocalizedText = Line(reached, UiStyle.Small, UiStyle.Quiet, 32f).Says("GP_IMPROVE").Localized();
        objective._reachNextGridPositionText = Line(reached, UiStyle.Small, UiStyle.Gold, 32f);
        foreach (string said in (ReadOnlySpan<string>)["GPEVENTS_QUALIF_BEST_TITLE", "GPEVENTS_RACE_BEST_TITLE", "GPEVENTS_RACE_OBJECTIVE_SUBTITLE", "GPEVENTS_SERIE_OBJECTIF"]) UiKit.SaidTexts.Add(said);
        return objective;

        static Label Line(VerticalLayout column, TypeStyle style, Color color, float height) => UiKit.Fit(UiKit.Text(column, style, "", color)).Sized(height: height);
    }

    private static GPEventSessionRow AddSession(VerticalLayout rows, string name)
    {
        Image row = UiKit.Panel(rows, UiStyle.Ink.WithAlpha(0.66f), UiStyle.Slant, name: name).Sized(SessionWidth, SessionHeight);
        var session = row.SceneObject.AddComponent<GPEventSessionRow>();
        Image light = UiKit.Shape(row, null, Color.Clear, "Light").At(UiAnchor.MiddleLeft, 14f, 0f, 10f, SessionHeight - 16f);
        light.Slant = UiStyle.Slant;
        session._light = light.Colors(UiStyle.Accent, Color.Clear);
        UiKit.Fit(UiKit.Text(row, UiStyle.Action, "")).Fill(44f, 0f, 180f).Says(name);
        session._best = UiKit.Text(row, UiStyle.Number, "", UiStyle.Gold, UiAnchor.MiddleRight).At(UiAnchor.MiddleRight, -26f, 0f, 150f, 44f);
        session._lockedMark = UiKit.Shape(row, UiShapes.Lock, UiStyle.Quiet, "Locked").At(UiAnchor.MiddleRight, -28f, 0f, 32f, 32f).SceneObject;
        return session;
    }
}
